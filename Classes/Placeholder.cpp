#include "Classes/Placeholder.h"

#include "GameLibs/Widgets/ExLabel.h"
#include "GameLibs/Widgets/Headline.h"

using namespace engine;

namespace {

// Heights, as parts of the window's.
constexpr float kName = 0.45f;
constexpr float kNews = 0.35f;

class PlaceholderScreen : public SubScene
{
public:
    explicit PlaceholderScreen(std::string name) : _name(std::move(name)) {}

    void init() override
    {
        const float middle = size().width / 2;
        add(Headline::create(_name))->setPosition(middle, size().height * kName);
        add(ExLabel::create("準備中", whiteText(14)))->setPosition(middle, size().height * kNews);
    }

private:
    const std::string _name;
};

}  // namespace

Ref<SubScene> Placeholder::createSubScene(int)
{
    return make<PlaceholderScreen>(_name);
}
