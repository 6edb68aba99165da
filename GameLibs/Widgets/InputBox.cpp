#include "GameLibs/Widgets/InputBox.h"

#include "GameLibs/Widgets/TextStyle.h"
#include "engine/NineSlice.h"

using namespace engine;

Ref<TextBox> createInputBox(const std::string& picture, Size size, int maxLength, Keyboard keyboard,
                            int priority)
{
    const auto frame = make<NineSlice>(Texture::load(picture), size);
    const auto box = make<TextBox>(size, frame, kGameFont, priority);
    box->setMaxLength(maxLength);
    box->setKeyboard(keyboard);
    return box;
}
