#pragma once

#include <string>
#include <vector>

#include "engine/Call.h"
#include "engine/KeyFrameNode.h"

// An animation that plays one section after the other:
//
//     MySuperAnimNode* const dragon = add(make<MySuperAnimNode>("Dragon.sam"));
//     dragon->startAnimation(false, {"rise", "roar"});
class MySuperAnimNode : public engine::KeyFrameNode
{
public:
    // Loads the file from the application, or else from the downloads. Without a file the node
    // shows nothing.
    explicit MySuperAnimNode(const std::string& file);

    // Plays these sections in order, once or in a loop. Labels that the animation lacks are
    // skipped.
    void startAnimation(bool loop, const std::vector<std::string>& labels);

    // Starts the section that follows the one just ended. After the last section the node stands
    // still.
    enum class Then { Nothing, NextSection, SameAgain };
    Then advanceAnimation();

    // Shows each picture in place of the sprite with the same index; a missing picture is skipped.
    void replaceAnimImage(const std::vector<std::string>& sprites,
                          const std::vector<std::string>& pictures);

    // Sets a callback for every section's end. The callback must then advance the animation itself.
    void onSectionEnd(engine::Call<> call) { _sectionEnd = std::move(call); }
    // Sets a callback for the events of registerTimeEvent(), which gets the event's number.
    void onTimeEvent(engine::Call<int> call) { _timeEvent = std::move(call); }

private:
    void OnAnimSectionEnd() override;
    void OnTimeEvent(int eventId) override { _timeEvent(eventId); }

    void playFirst();

    std::vector<std::string> _queue;
    bool _loops = false;
    engine::Call<> _sectionEnd;
    engine::Call<int> _timeEvent;
};
