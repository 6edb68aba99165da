#include "Classes/Status/Notices.h"

#include "Classes/Status/StatusRules.h"
#include "Classes/Status/TextPanel.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Pictures/MonsterPictures.h"
#include "GameLibs/Widgets/AlterationSine.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;
using LayoutUtility::fitWidth;
using LayoutUtility::placeOn;

namespace {

// The list; places lie within a row's picture.
constexpr float kNoticeHeight = 70;
constexpr Vec kDatePlace{290, 10.5f};
constexpr Vec kNewMarkPlace{15, 53};

// The dialogue
constexpr float kTitleBelowTop = 130;
constexpr float kTitleMargin = 14;
constexpr float kSpeechHeight = 130;
constexpr float kBustWidth = 104;
constexpr float kBustAboveEdge = 5;
constexpr float kNameAboveEdge = 18;
constexpr Vec kNamePart{0.5f, 0.35f};  // of the tag's size
constexpr float kNameMargin = 8;       // to either side
constexpr float kBalloonInset = 10;
constexpr float kBalloonTail = 12;  // its width, on the speaker's side
constexpr float kBalloonMargin = 9;
// By character id, from 1; all others speak in black balloons.
constexpr Color kBalloonColors[] = {
    {187, 34, 4}, {30, 164, 122}, {120, 120, 120}, {144, 99, 62}, {86, 80, 132}};

// The page of text
constexpr Vec kTitleBarPart{0.5f, 0.75f};
constexpr float kPageLift = 20;
constexpr float kTallPageLift = 80;
constexpr float kPageInset = 5;
constexpr float kPageLineHeight = 20;
constexpr float kPageMargin = 12;
constexpr std::size_t kLeastPageLines = 9;

std::string shownDate(const Infomation::InfoData& notice)
{
    return CPPMyStd::strReplace(notice.date, ":", "/");
}

bool isNew(const Infomation::InfoData& notice, std::time_t since)
{
    const std::string midnight = CPPMyStd::strReplace(notice.date, ":", "-") + " 00:00:00";
    return !notice.wasOpened() && CPPMyStd::dateToUnixTime(midnight) > since;
}

void addSpeaker(Node& row, const _CharacterData& speaker, bool isOnRight)
{
    const float x = isOnRight ? row.size().width - kBustWidth / 2 : kBustWidth / 2;
    if (const Ref<Sprite> bust = createBust(speaker)) {
        addAt(row, bust, {x, kBustAboveEdge})->setAnchor(pivot::kBottom);
        bust->setFlipX(isOnRight);
        fitWidth(*bust, kBustWidth);
    }
    Sprite* const tag = addPicture(row, "nameFrame.png", {x, kNameAboveEdge});
    fitWidth(*addLabel(*tag, speaker.name, whiteText(10), LayoutUtility::placeOn(*tag, kNamePart)),
             tag->size().width - 2 * kNameMargin);
    fitWidth(*tag, kBustWidth);
}

void addBalloon(Node& row, const NoticeSpeech& speech)
{
    const auto [width, height] = row.size();
    const bool isMirrored = speech.isOnRight;
    Sprite* const balloon =
        addPicture(row, "statusBalloonBgWhite.png",
                   {isMirrored ? kBalloonInset : width - kBalloonInset, height - kBalloonInset},
                   isMirrored ? pivot::kTopLeft : pivot::kTopRight);
    const std::size_t color = speech.characterId - 1;
    balloon->setColor(color < std::size(kBalloonColors) ? kBalloonColors[color] : kBlack);
    balloon->setFlipX(isMirrored);
    Sprite* const light = addPicture(*balloon, "statusBalloonBg.png", middleOf(*balloon));
    light->setAdditive(true);
    light->setFlipX(isMirrored);

    const Vec beside{isMirrored ? -kBalloonTail / 2 : kBalloonTail / 2, 0};
    addLabel(*balloon, speech.text, inkText(12), middleOf(*balloon) + beside)
        ->fitDimensions({balloon->size().width - kBalloonTail - 2 * kBalloonMargin,
                         balloon->size().height - 2 * kBalloonMargin});
}

}  // namespace

// --- The list

void InfoList::init()
{
    addHeadline(generalText("NewInfo"));
    addReturnButtonToArea(place::kHome);
    const auto createRow = [this](std::size_t index) {
        const Infomation::InfoData& notice = _game.notices.infoList()[index];
        const Ref<Sprite> row = createCaptionedRow(notice.title);
        addLabel(*row, shownDate(notice), whiteText(11), kDatePlace, pivot::kRight);
        if (isNew(notice, _game.settings.infoNoticeTime))
            addAt(*row, make<AlterationSine>(), kNewMarkPlace);
        return row;
    };
    scrollTakeOver(addList({.count = [this] { return _game.notices.infoList().size(); },
                            .create = createRow,
                            .chosen = [this](std::size_t index) { openNotice(index); },
                            .rowHeight = kNoticeHeight}));
}

void InfoList::openNotice(std::size_t index)
{
    _visit.notice = index;
    _game.notices.readInfo(index);
    chooseScreen(_game.notices.infoList()[index].displayKind == 0 ? place::kInfoDetail
                                                                  : place::kBugInfo);
}

// --- One notice

void NoticeScreen::init()
{
    addHeadline(generalText("NewInfo"));
    addReturnButton(place::kInfoList);
    const auto& notices = _game.notices.infoList();
    if (_visit.notice < notices.size()) showNotice(notices[_visit.notice]);
}

void InfoDetail::showNotice(const Infomation::InfoData& notice)
{
    Sprite* const title = addPicture(*this, "statusInfoTitleBg.png",
                                     {size().width / 2, size().height - kTitleBelowTop});
    fitWidth(*addLabel(*title, notice.title, whiteText(18), middleOf(*title)),
             title->size().width - 2 * kTitleMargin);

    const auto createRow = [this, entries = notice.body](std::size_t index) {
        const NoticeSpeech speech = readNoticeSpeech(entries[index]);
        const Ref<Sprite> row = createPicture("statusDialogueBg.png");
        if (speech.characterId != 0)
            addSpeaker(*row, _master.monsters.find(speech.characterId), speech.isOnRight);
        addBalloon(*row, speech);
        return row;
    };
    addList({.count = [count = notice.body.size()] { return count; },
             .create = createRow,
             .rowHeight = kSpeechHeight},
            kTitleBelowTop + title->size().height / 2 - kHeaderHeight);
}

void BugInfo::showNotice(const Infomation::InfoData& notice)
{
    Sprite* const bar =
        addAt(*this, createCaptionedRow(notice.title), placeOn(*this, kTitleBarPart));
    bar->setAnchor(pivot::kTop);
    addLabel(*bar, shownDate(notice), whiteText(14), placeOn(*bar, pivot::kBottomRight),
             pivot::kTopRight);

    const float bottom = kFooterHeight + (isTallScreen() ? kTallPageLift : kPageLift);
    Sprite* const page =
        addPicture(*this, "statusBugInfoBg.png", {size().width / 2, bottom}, pivot::kBottom);
    const auto [width, height] = page->size();
    addTextLines(*page,
                 splitLines(notice.body.empty() ? "" : notice.body[0], "#n", kLeastPageLines),
                 {.space = {0, kPageInset, width, height - 2 * kPageInset},
                  .lineHeight = kPageLineHeight,
                  .style = inkText(12),
                  .margin = kPageMargin,
                  .rule = "statusMailPoint.png"});
}
