#pragma once

#include <string>

#include "GameLibs/Scene.h"

// Stands where an area isn't built yet, and says so.
class Placeholder : public Scene
{
public:
    explicit Placeholder(std::string name) : _name(std::move(name)) {}

protected:
    engine::Ref<SubScene> createSubScene(int number) override;

private:
    const std::string _name;
};
