#include "Classes/PictureBook/EventPages.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/Widgets/ScreenTools.h"

using namespace engine;

namespace {

// In points.
constexpr float kRowHeight = 72;
constexpr float kCaptionScale = 0.75f;
constexpr TextStyle kNameStyle = purpleText(17 * kCaptionScale);
constexpr TextStyle kLockedStyle{20 * kCaptionScale, kBlack, kWhite};
constexpr float kNameWidth = 140;  // at most

}  // namespace

EventGallery openEventGallery(const MasterData& master, const UserData& user, const GameData& game)
{
    return {.events = game.allEvents.records(),
            .areas = master.areas.records(),
            .dungeonStates = user.adventure.adventureData.dungeonStates,
            .rareCharacters = game.settings.rareCharaList,
            .metCharacters = user.rareCharacters.records(),
            .hasLines = [&archive = game.allEvents](unsigned talk, int scene) {
                return !archive.getEventDialogData(talk, static_cast<unsigned>(scene)).empty();
            }};
}

// --- The events

void PictureBookEventList::init()
{
    _stage->resetBg(kCountryBackground);
    _stage->addHeadline(generalText(kGalleryHeadline));
    renewViewCharacter(Characters::Nobody);

    for (const auto& [id, event] : _gallery.events) {
        _events.push_back(id);
    }
    scrollTakeOver(addList(
        {.count = [this] { return _events.size(); },
         .create = [this](std::size_t index) { return createButton(_events[index]); },
         .chosen =
             [this](std::size_t index) {
                 _book.selectId = _events[index];
                 openScreen(place::kBookEventDialogList);
             },
         .isEnabled = [this](std::size_t index) { return _gallery.openCheck(_events[index]); },
         .columns = 2,
         .rowHeight = kRowHeight}));
    addReturnButton(place::kBookDialogList);
}

Ref<Node> PictureBookEventList::createButton(unsigned eventId) const
{
    const Ref<Sprite> button = createPicture(picture::kHalfButton);
    const Vec middle = middleOf(*button);
    if (_gallery.openCheck(eventId)) {
        const std::string& name = _master.areas.find(eventId).name;
        LayoutUtility::fitWidth(*addLabel(*button, name, kNameStyle, middle), kNameWidth);
    } else {
        addLabel(*button, generalText("QuestionMarks"), kLockedStyle, middle);
        addPicture(*button, kHalfButtonMask, middle);
    }
    return button;
}

// --- One event

void PictureBookEventDialogList::init()
{
    _stage->resetBg(kCountryBackground);
    _stage->addHeadline(generalText(kGalleryHeadline));

    std::vector<Entry> entries;
    for (const auto& [id, scene, isOpen] :
         openEventGallery(_master, _user, _game).listScenes(_book.selectId)) {
        const _DialogSubData& talk = valueAt(_master.dialogueTitles.eventTitles(scene), id);
        const auto& lines = _game.allEvents.getEventDialogData(id, static_cast<unsigned>(scene));
        entries.push_back(
            talkEntry(talk.title, isOpen, [this, talk, lines] { replay(talk, lines); }));
    }
    scrollTakeOver(addEntries(std::move(entries)));
    addReturnButton(place::kBookEventList);
}
