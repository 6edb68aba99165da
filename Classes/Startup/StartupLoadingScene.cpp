#include "Classes/Startup/StartupLoadingScene.h"

#include <algorithm>

#include "GameLibs/Widgets/ExLabel.h"

using namespace engine;

namespace {

constexpr Size kBar{220, 8};
constexpr float kBarHeight = 0.4f;  // of the window
constexpr float kTextAbove = 24;
constexpr Color kEmpty{64, 56, 84};
constexpr Color kFull{249, 255, 83};

constexpr float kPercentPerStep = 4;
constexpr float kFadeSeconds = 0.3f;

}  // namespace

StartupLoadingScene::StartupLoadingScene(Call<> done)
    : StartupLoadingScene(std::move(done), std::make_unique<StartupLoadingThread>())
{
}

StartupLoadingScene::StartupLoadingScene(Call<> done, std::unique_ptr<StartupLoadingThread> loading)
    : _done(std::move(done)), _loading(*loading), _thread(std::move(loading))
{
    setTintsChildren(true);  // fades as a whole
    add(make<ColorLayer>(kBlack, 255));
    const Vec corner{(size().width - kBar.width) / 2, size().height * kBarHeight};
    add(make<ColorLayer>(kEmpty, 255, kBar))->setPosition(corner);
    _bar = add(make<ColorLayer>(kFull, 255, Size{0, kBar.height}));
    _bar->setPosition(corner);
    add(ExLabel::create("読み込み中", whiteText(14)))
        ->setPosition(size().width / 2, corner.y + kTextAbove);
    schedule(&StartupLoadingScene::step);
}

void StartupLoadingScene::step()
{
    _percent = std::min(_percent + kPercentPerStep, static_cast<float>(_loading.percent()));
    _bar->setSize(kBar.width * _percent / 100, kBar.height);
    if (_percent < 100 || !_thread.hasEnded()) return;
    unschedule(&StartupLoadingScene::step);
    run(sequence(fadeOut(kFadeSeconds), call(this, [this] { _done(); })));
}
