#include "Classes/Startup/StartupLoadingScene.h"

#include <algorithm>
#include <iterator>

#include "GameLibs/Core/DefineString.h"
#include "engine/Preloader.h"

using namespace engine;

namespace {

constexpr float kFrameHeight = 0.25f;    // of the window
constexpr float kCaptionHeight = 0.75f;  // of the frame
constexpr float kCountHeight = 0.67f;

// The pictures that only this screen shows.
constexpr char kNotes[] = "loadingNotes.png";
constexpr char kTrough[] = "loadingGaugeBg2.png";
constexpr char kMeter[] = "resourceDownloadMeter.png";

// The bar never jumps: it covers the remaining distance in this many steps, recalculated at each
// step or, for downloads, whenever a file has arrived.
constexpr float kLoadSteps = 75;
constexpr float kDownloadSteps = 15;
constexpr float kLastSpeed = 1;

constexpr float kFullSeconds = 0.5f;
constexpr float kCurtainSeconds = 0.3f;
constexpr float kFadeSeconds = 0.5f;
constexpr float kStaySeconds = 1.8f;
constexpr float kJumperPlace = 0.9f;  // of the window's width

// The largest pictures of the home screen, and no others.
constexpr const char* kHomePictures[] = {
    "protrusionCover.png", "landBg105_1.png",   "CampaignBanner_0.png", "CampaignBanner_1.png",
    "headerBg.png",        "footerBg.png",      "MenuBg.png",           "sh_event.png",
    "sh_quest.png",        "sh_status.png",     "sh_monster.png",       "sh_union.png",
    "sh_BBS.png",          "eventFrame.png",    "BoostEventButton.png", "footerButton1.png",
    "footerButton2.png",   "footerButton3.png", "footerButton5.png",    "footerButton6.png"};

ProgressBar* addBar(Node& trough, const char* picture)
{
    ProgressBar* const bar = trough.add(make<ProgressBar>(Texture::load(picture), Edge::Left));
    bar->setAnchor(0, 0.5f);
    bar->setPosition(0, trough.size().height / 2);
    return bar;
}

}  // namespace

Ref<Node> StartupLoadingScene::prepare()
{
    constexpr float kReadSeconds = 1;  // the pictures have been read by then
    const std::vector<std::string> pictures{"mainBackground.png", Curtain::kPicture,
                                            Curtain::kDraperyPicture, "landBg100_1.png",
                                            "popupBg.png"};
    Texture::loadAhead(pictures);
    const auto preloader = make<Preloader>(pictures);
    preloader->setVisible(false);
    preloader->run(sequence(wait(kReadSeconds), show()));
    return preloader;
}

StartupLoadingScene::StartupLoadingScene(Call<> done)
    : StartupLoadingScene(std::move(done), std::make_unique<StartupLoadingThread>())
{
}

StartupLoadingScene::StartupLoadingScene(Call<> done, std::unique_ptr<StartupLoadingThread> loading)
    : _done(std::move(done)), _loading(*loading), _thread(std::move(loading))
{
    add(make<Sprite>(Texture::load("mainBackground.png")))
        ->setPosition(size().width / 2, size().height / 2);
    _introduction = add(make<CharacterIntroduction>());
    addFrame();
    schedule(&StartupLoadingScene::step);
}

StartupLoadingScene::~StartupLoadingScene()
{
    for (const char* const picture : {kNotes, kTrough, kMeter}) {
        Texture::forget(picture);
    }
}

void StartupLoadingScene::addFrame()
{
    _frame = add(make<Sprite>(Texture::load("popupBg.png")));
    _frame->setPosition(size().width / 2, size().height * kFrameHeight);
    const auto [width, height] = _frame->size();
    Sprite* const notes = _frame->add(make<Sprite>(Texture::load(kNotes)));
    notes->setPosition(width / 2, notes->size().height);

    Sprite* const trough = _frame->add(make<Sprite>(Texture::load(kTrough)));
    trough->setPosition(width / 2, height / 2);
    _downloadMeter = addBar(*trough, kMeter);
    _gauge = addBar(*trough, "loadingGauge.png");

    _caption = _frame->add(ExLabel::create(generalText("StartUpGame"), whiteText(11)));
    _caption->setPosition(width / 2, height * kCaptionHeight);
    _count = _frame->add(make<DownloadCount>());
    _count->setPosition(width / 2, height * kCountHeight);
}

void StartupLoadingScene::step()
{
    if (_loading.canIntroduce()) _introduction->switchCharacterIntroductionStart();
    if (_loading.isDownloading()) {
        followDownload();
    } else {
        followLoading();
    }
    if (_shown < 100 || !_thread.hasEnded()) return;
    unschedule(&StartupLoadingScene::step);
    run(sequence(wait(kFullSeconds), call(this, [this] { close(); })));
}

void StartupLoadingScene::followDownload()
{
    const auto progress = DownloadResources::getInstance().progress();
    const auto total = static_cast<float>(progress.total);  // 0 while there is but a list
    const float target = total > 0 ? static_cast<float>(progress.done) / total * 100 : 0;
    if (progress != _download && !progress.text.empty()) {
        _download = progress;
        _caption->setString(progress.text);
        _count->show(progress.done, progress.total);
        _speed = std::max(target - _shown, 0.0f) / kDownloadSteps;
    }
    fill(*_downloadMeter, target);
}

void StartupLoadingScene::followLoading()
{
    if (_downloadMeter->isVisible()) {
        _downloadMeter->setVisible(false);
        _shown = 0;
        _caption->setString(generalText("StartUpGame"));
        _count->show(0, 0);
    }
    const auto target = static_cast<float>(_loading.percent());
    _speed = target == 100 ? kLastSpeed : (target - _shown) / kLoadSteps;
    fill(*_gauge, target);
}

void StartupLoadingScene::fill(ProgressBar& bar, float target)
{
    if (_shown < target) _shown += _speed;
    bar.setPercent(std::min(_shown, 100.0f));
}

// The curtain falls, and home is next.
void StartupLoadingScene::close()
{
    Texture::loadAhead({std::begin(kHomePictures), std::end(kHomePictures)});
    remove(_frame);
    _introduction->callFuncViewAnimeEnd();
    Node* const jumper = add(createJumper({}));
    jumper->setPosition(size().width * kJumperPlace, jumper->size().height / 2);

    Sprite* const loading = add(make<Sprite>(Texture::load("loading.png")));
    loading->setPosition(size().width / 2, size().height / 2);
    loading->setOpacity(0);
    loading->run(sequence(wait(kCurtainSeconds), fadeIn(kFadeSeconds), wait(kStaySeconds),
                          call(this, [this] { _done(); })));
}
