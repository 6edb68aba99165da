#pragma once

#include <string>

#include "engine/TextBox.h"

// A box in which the player types a line, on a picture that is stretched to its size. `maxLength`
// counts characters.
engine::Ref<engine::TextBox> createInputBox(const std::string& picture, engine::Size size,
                                            int maxLength,
                                            engine::Keyboard keyboard = engine::Keyboard::Text,
                                            int priority = engine::priority::kMenu);
