#pragma once

#include "Classes/MasterData/EffectData.h"
#include "GameLibs/Widgets/MySuperAnimNode.h"
#include "engine/Sprite.h"

// Effects that play once and then remove themselves. They can be added to any node:
//
//     popup->add(Effect::create(Effect::kSparkle, place), 20);
//
// An effect without pictures shows nothing, and the log says so.

// A flip-book (EffectMaster), centred on its position.
class Effect : public engine::Sprite
{
public:
    static constexpr unsigned kBlast = 1;
    static constexpr unsigned kSplash = 2;
    static constexpr unsigned kCrumbs = 4;
    static constexpr unsigned kSparkle = 6;

    static engine::Ref<Effect> create(unsigned id, engine::Vec at, bool flip = false);
    // Reads an effect's sheet beside the main thread.
    static void loadAhead(unsigned id);

    Effect(engine::Ref<engine::Texture> picture, const EffectData& data);

private:
    void showCell(int cell);

    const EffectData _data;
};

// A larger effect, played from an animation file. It is drawn to surround the character that stands
// at its place.
class EffectSac : public MySuperAnimNode
{
public:
    static engine::Ref<EffectSac> create(unsigned id, engine::Vec at, bool flip = false);
    // The downloaded picture of an effect's frame, counted from 1.
    static std::string framePath(unsigned id, std::size_t frame);
    // Reads an effect's pictures beside the main thread: some are as large as the stage.
    static void loadAhead(unsigned id);

    using MySuperAnimNode::MySuperAnimNode;

private:
    void effectImageReplace(unsigned id);
    void playEffect(const std::string& section, bool flip);
};
