#pragma once

#include <string>

#include "GameLibs/Scene.h"

// Stands where an area isn't built yet, and says so. An area that is being built derives from it,
// and makes the screens that it has already: see Classes/Status/Status.cpp.
class Placeholder : public Scene
{
public:
    explicit Placeholder(std::string name) : _name(std::move(name)) {}

protected:
    engine::Ref<SubScene> createSubScene(int number) override;

private:
    const std::string _name;
};
