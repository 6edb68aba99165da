#pragma once

#include <string>
#include <vector>

#include "engine/Call.h"
#include "engine/KeyFrameNode.h"

// An animation that plays one section after the other:
//
//     MySuperAnimNode* const dragon = add(make<MySuperAnimNode>("Dragon.sam"));
//     dragon->startAnimation(false, {"rise", "roar"});
class MySuperAnimNode : public engine::KeyFrameNode, private engine::KeyFrameListener
{
public:
    // From the application, or else from what was downloaded. Without a file it shows nothing.
    explicit MySuperAnimNode(const std::string& file);

    // From now on only these, as far as the animation has them: once, or round and round.
    void startAnimation(bool loop, const std::vector<std::string>& labels);
    // After the others.
    void addAnimation(const std::string& label);

    // Goes on after a section's end; after the last one it stands still.
    enum class Then { Nothing, NextSection, SameAgain };
    Then advanceAnimation();

    // The sprites show these pictures, in the same order; a sprite without one shows its own.
    void replaceAnimImage(const std::vector<std::string>& sprites,
                          const std::vector<std::string>& pictures);

    // Who hears of every section's end also sees to it that the animation goes on.
    void onSectionEnd(engine::Call<> call) { _sectionEnd = std::move(call); }
    // Gets the number of the event (registerTimeEvent).
    void onTimeEvent(engine::Call<int> call) { _timeEvent = std::move(call); }

private:
    void OnAnimSectionEnd(int id, const std::string& label) override;
    void OnTimeEvent(int id, const std::string& label, int eventId) override;

    void playFirst();

    std::vector<std::string> _queue;
    bool _loops = false;
    engine::Call<> _sectionEnd;
    engine::Call<int> _timeEvent;
};
