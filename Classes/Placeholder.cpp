#include "Classes/Placeholder.h"

#include "GameLibs/Widgets/ExLabel.h"

using namespace engine;

namespace {

// Heights, as parts of the window's.
constexpr float kName = 0.45f;
constexpr float kNews = 0.35f;

class PlaceholderScreen : public SubScene
{
public:
    PlaceholderScreen(std::string name, int number) : _name(std::move(name)), _number(number) {}

    void init() override
    {
        write(_name, yellowText(18), kName);
        write("準備中", whiteText(14), kNews);
    }
    int proc() override { return _number; }

private:
    void write(const std::string& text, const TextStyle& style, float height)
    {
        add(ExLabel::create(text, style))->setPosition(size().width / 2, size().height * height);
    }

    const std::string _name;
    const int _number;
};

}  // namespace

Ref<SubScene> Placeholder::createSubScene(int number)
{
    return make<PlaceholderScreen>(_name, number);
}
