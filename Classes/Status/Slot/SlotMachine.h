#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>

#include "Classes/Status/Slot/SlotRules.h"
#include "engine/Sprite.h"

// A slot machine with wings, a lever and one reel, placed by its middle.
class SlotMachine : public engine::Node
{
public:
    using CreateSymbol = std::function<engine::Ref<engine::Node>(std::size_t index)>;

    SlotMachine(const std::string& body, std::size_t symbols, CreateSymbol createSymbol);

    // Pulls the lever. `stopped` is called when the reel rests on the symbol `stopIndex`.
    void viewRouletteRollAnimation(std::size_t stopIndex, engine::Call<> stopped);
    void requestStop() { _reel.requestStop(); }

    // Sparkles and flashes, until removeSparkle().
    void viewRouletteStopAnimation();
    void removeSparkle();

private:
    struct ReelPlace
    {
        engine::Node* holder = nullptr;
        std::optional<std::size_t> symbol;
    };

    void addLever();
    void addButtonEffect(engine::Node& ball);
    void addReel();
    void turnReel();
    void drawReel();
    void addRollTexture(ReelPlace& place, std::size_t symbol);
    void celebrate();
    void addStarEffect();
    void swingWings();
    void viewRouletteStopAnimationRoop();

    const CreateSymbol _createSymbol;
    SlotReel _reel;
    std::array<ReelPlace, 3> _places;
    engine::Call<> _stopped;

    engine::Node* _cabinet = nullptr;  // the body with the reel
    engine::Sprite* _lights = nullptr;
    engine::Sprite* _beam = nullptr;
    engine::Sprite* _leftWing = nullptr;
    engine::Sprite* _rightWing = nullptr;
    engine::Sprite* _lever = nullptr;
    engine::Node* _sparkle = nullptr;
};
