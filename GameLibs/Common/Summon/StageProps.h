#pragma once

#include <string>
#include <vector>

#include "engine/Sprite.h"

// The nodes that a presentation has put on the stage, kept to be removed together. Each node
// is hidden until a cue shows it.
class StageProps
{
public:
    explicit StageProps(engine::Node& stage) : _stage(stage) {}

    template <class T>
    engine::Ref<T> add(engine::Ref<T> node, int z, engine::Vec place = {})
    {
        node->setPosition(place);
        node->setVisible(false);
        _stage.add(node, z);
        _nodes.push_back(node);
        return node;
    }
    engine::Ref<engine::Sprite> addPicture(const std::string& name, int z, engine::Vec place = {});
    // Adds a colour layer of opacity 0 over the whole stage.
    engine::Ref<engine::ColorLayer> addSheet(engine::Color color, int z);

    void hideAll();
    void removeAll();

private:
    engine::Node& _stage;
    std::vector<engine::Ref<engine::Node>> _nodes;
};
