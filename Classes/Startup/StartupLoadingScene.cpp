#include "Classes/Startup/StartupLoadingScene.h"

#include <algorithm>
#include <iterator>

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Widgets/Mascot.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Preloader.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr Vec kFramePart{0.5f, 0.25f};    // of the window's size
constexpr Vec kCaptionPart{0.5f, 0.75f};  // of the frame's size
constexpr Vec kCountPart{0.5f, 0.67f};

// The pictures that only this screen shows.
constexpr char kNotesPicture[] = "loadingNotes.png";
constexpr char kTroughPicture[] = "loadingGaugeBg2.png";
constexpr char kMeterPicture[] = "resourceDownloadMeter.png";

// The bar never jumps: it covers the remaining distance in this many steps, recalculated at each
// step or, for downloads, whenever a file has arrived.
constexpr float kLoadSteps = 75;
constexpr float kDownloadSteps = 15;
constexpr float kLastSpeed = 1;  // percent a step, once all is loaded

// The end: the full bar stays, the curtain closes, and "loading.png" fades in and stays.
constexpr float kFullSeconds = 0.5f;
constexpr float kCurtainSeconds = 0.3f;
constexpr float kFadeSeconds = 0.5f;
constexpr float kStaySeconds = 1.8f;
constexpr float kMascotXPart = 0.9f;  // of the window's width

// The home screen's largest pictures, which are read ahead while the curtain closes.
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
                                            picture::kPanel};
    Texture::loadAhead(pictures);
    const auto preloader = make<Preloader>(pictures);
    preloader->setVisible(false);
    preloader->run(sequence(wait(kReadSeconds), show()));
    return preloader;
}

StartupLoadingScene::StartupLoadingScene(Call<> done) : _done(std::move(done))
{
    viewInit();
    schedule(&StartupLoadingScene::step);
}

StartupLoadingScene::~StartupLoadingScene()
{
    for (const char* const picture : {kNotesPicture, kTroughPicture, kMeterPicture}) {
        Texture::forget(picture);
    }
}

void StartupLoadingScene::viewInit()
{
    addPicture(*this, "mainBackground.png", middleOf(*this));
    _introduction = add(make<CharacterIntroduction>());

    _frame = addPicture(*this, picture::kPanel, placeOn(*this, kFramePart));
    const auto notes = createPicture(kNotesPicture);
    addAt(*_frame, notes, {_frame->size().width / 2, notes->size().height});
    Sprite* const trough = addPicture(*_frame, kTroughPicture, middleOf(*_frame));
    _downloadMeter = addBar(*trough, kMeterPicture);
    _gauge = addBar(*trough, "loadingGauge.png");
    _caption = addLabel(*_frame, generalText("StartUpGame"), whiteText(11),
                        placeOn(*_frame, kCaptionPart));
    _count = addAt(*_frame, make<DownloadCount>(), placeOn(*_frame, kCountPart));
}

void StartupLoadingScene::step()
{
    if (_loading.canIntroduce()) _introduction->switchCharacterIntroductionStart();
    if (_loading.isDownloading()) {
        followDownload();
    } else {
        followLoading();
    }
    if (_shownPercent < 100 || !_thread.hasEnded()) return;
    unschedule(&StartupLoadingScene::step);
    run(sequence(wait(kFullSeconds), call(this, [this] { close(); })));
}

void StartupLoadingScene::followDownload()
{
    const auto progress = DownloadResources::getInstance().progress();
    const auto total = static_cast<float>(progress.total);  // 0 while a list is being checked
    const float target = total > 0 ? static_cast<float>(progress.done) / total * 100 : 0;
    if (progress != _download && !progress.text.empty()) {
        _download = progress;
        _caption->setString(progress.text);
        _count->show(progress.done, progress.total);
        _speed = std::max(target - _shownPercent, 0.0f) / kDownloadSteps;
    }
    fill(*_downloadMeter, target);
}

// Changes from the download's meter to the loading gauge.
void StartupLoadingScene::initLoadingCount()
{
    _downloadMeter->setVisible(false);
    _shownPercent = 0;
    _caption->setString(generalText("StartUpGame"));
    _count->show(0, 0);
}

void StartupLoadingScene::followLoading()
{
    if (_downloadMeter->isVisible()) initLoadingCount();
    const auto target = static_cast<float>(_loading.percent());
    _speed = target == 100 ? kLastSpeed : (target - _shownPercent) / kLoadSteps;
    fill(*_gauge, target);
}

void StartupLoadingScene::fill(ProgressBar& bar, float target)
{
    if (_shownPercent < target) _shownPercent += _speed;
    bar.setPercent(std::min(_shownPercent, 100.0f));
}

// Closes the curtain, and calls `done` after the closing animation.
void StartupLoadingScene::close()
{
    Texture::loadAhead({std::begin(kHomePictures), std::end(kHomePictures)});
    remove(_frame);
    _introduction->callFuncViewAnimeEnd();
    Sprite* const mascot = addJumpingMascot(*this, {}, CharacterIntroduction::kMascotJumpHeight);
    mascot->setPosition(size().width * kMascotXPart, mascot->size().height / 2);

    Sprite* const loading = addPicture(*this, "loading.png", middleOf(*this));
    loading->setOpacity(0);
    loading->run(sequence(wait(kCurtainSeconds), fadeIn(kFadeSeconds), wait(kStaySeconds),
                          call(this, [this] { _done(); })));
}
