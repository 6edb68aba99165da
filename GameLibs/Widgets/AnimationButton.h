#pragma once

#include <map>
#include <optional>

#include "engine/Call.h"
#include "engine/Sprite.h"

// A button made of pictures that move for ever. The pictures stand still while the button is
// pressed or disabled.
class AnimationButton : public engine::Node
{
public:
    explicit AnimationButton(engine::Call<> press);

    // Adds a picture with the action that it repeats, replacing the picture with the same key. The
    // first picture's size is that of the button, whose middle lies at its position.
    void addAnimatonItem(int key, const engine::Ref<engine::Sprite>& picture,
                         const std::optional<engine::Action>& action = {}, int z = 0);
    // Resumes the pictures' actions after allActionPause().
    void allActionStart();
    void allActionPause();

    // A locked button ignores these two.
    void setEnable();
    void setDisable();
    void setLocked(bool locked) { _locked = locked; }

    bool touchBegan(const engine::Touch& touch) override;
    void touchMoved(const engine::Touch& touch) override;
    void touchEnded(const engine::Touch& touch) override;
    void touchCancelled(const engine::Touch& touch) override;

private:
    bool reaches(engine::Vec point) const;
    void tint(engine::Color color);
    void letGo();

    const engine::Call<> _press;
    std::map<int, engine::Sprite*> _items;
    bool _enabled = true;
    bool _locked = false;
    std::optional<int> _finger;  // the finger that presses the button
};
