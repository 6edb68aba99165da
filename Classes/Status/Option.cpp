#include "Classes/Status/Option.h"

#include "Classes/Status/StatusRules.h"
#include "Classes/Status/TextPanel.h"
#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/DatFileUtil.h"
#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Sound.h"
#include "GameLibs/Core/Sounds.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/UserData/ColumnNumbers.h"
#include "GameLibs/UserData/Notifications.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/Widgets/Bands.h"
#include "GameLibs/Widgets/ReturnButton.h"
#include "GameLibs/Widgets/ScreenTools.h"
#include "engine/Files.h"

using namespace engine;
using LayoutUtility::placeOn;

namespace {

constexpr struct OptionRow
{
    const char* key;
    int _UserSetting::* setting = nullptr;  // null: a heading
    int column = 0;
} kRows[] = {
    {"Sound"},
    {"BGM", &_UserSetting::music, SettingColumn::Music},
    {"SE", &_UserSetting::effects, SettingColumn::Effects},
    {"ViewSetting"},
    {"AlreadyReadDialogView", &_UserSetting::repeatDialogues, SettingColumn::RepeatDialogues},
    {"PushNotification"},
    {"MakeComplete", &_UserSetting::makeNotices, SettingColumn::MakeNotices},
    {"ActptRecoverAll", &_UserSetting::actionNotices, SettingColumn::ActionNotices},
    {"EventInfo", &_UserSetting::eventNotices, SettingColumn::EventNotices},
};

constexpr float kListBottom = 43;
constexpr Vec kHeadingPlace{-150, -16};  // from the middle of its row
constexpr Color kSwitchedOff{166, 166, 166};

// The payment record, as parts of the screen and of its panel
constexpr Vec kPanelPart{0.5f, 0.54f};
constexpr Vec kReturnPart{0.5f, 0.25f};
constexpr float kCaptionX = 0.2f;
constexpr float kCountX = 0.75f;
constexpr float kGivenY = 0.45f;
constexpr float kBoughtY = 0.55f;

constexpr float kPolicyTextSize = 11;

ColumnUpdate::Values columnsOf(const _UserSetting& settings)
{
    ColumnUpdate::Values values;
    for (const OptionRow& row : kRows) {
        if (row.setting) values[row.column] = settings.*row.setting ? "1" : "0";
    }
    return values;
}

}  // namespace

void Option::init()
{
    _game.hideHeader(this);
    _game.hideFooter(this);
    addHeadline(generalText("Option"))->setPosition(headlinePlace() + Vec{0, kHeaderHeight});

    const auto createRow = [this](std::size_t index) -> Ref<Node> {
        const OptionRow& row = kRows[index];
        if (!row.setting) {
            const auto heading = make<Node>();
            addLabel(*heading, generalText(row.key), whiteText(11), kHeadingPlace, pivot::kLeft);
            return heading;
        }
        const Ref<Sprite> button = createCaptionedRow(generalText(row.key));
        button->setTintsChildren(true);
        if (!(_user.settings.*row.setting)) button->setColor(kSwitchedOff);
        return button;
    };
    _list = add(RowList::create(
        this, {.count = [] { return std::size(kRows); },
               .create = createRow,
               .chosen = [this](std::size_t index) { toggle(kRows[index].setting); },
               .isEnabled = [](std::size_t index) { return kRows[index].setting != nullptr; },
               .space = {0, kListBottom, size().width, contentSpace(0).height}}));
    add(ReturnButton::create({this, [this] { pushReturnButton(); }}, ReturnButton::UpperCorner));
}

void Option::toggle(int _UserSetting::* setting)
{
    int& isOn = _user.settings.*setting;
    isOn = !isOn;
    playSound(sound::kPress);
    if (setting == &_UserSetting::music) {
        Sound& player = Sound::getInstance();
        isOn ? player.playBackgroundMusic(music::kHome, true) : player.stopBackgroundMusic();
    } else if (setting == &_UserSetting::makeNotices) {
        // Those that began while the notices were off aren't saved yet.
        DatFileUtil::writeMakeNotify(makingsUnderWay(_user.make.slots(), _game.getSystemTime()));
        rearmNotifications(_user);
    } else if (setting == &_UserSetting::actionNotices) {
        rearmNotifications(_user);
    }
    _user.settingUpdate.sendUnawaited(columnsOf(_user.settings));  // the game may end on this page
    _list->reload();
}

void Option::pushReturnButton()
{
    playSound(sound::kCancel);
    _user.settingUpdate.send(columnsOf(_user.settings));
    connecting(this).until([this] { return _user.settingUpdate.check(); }).then([this] {
        openScreen(place::kStatusOthers);
    });
}

void PaymentRecord::init()
{
    addHeadline(generalText("PaymentRecord"));
    Sprite& panel = *addPicture(*this, picture::kPanel, placeOn(*this, kPanelPart));
    addCentredText(panel, popupText("PaymentRecord"), middleOf(panel));

    const auto addRow = [&panel](const char* key, int stones, float y) {
        const TextStyle style = scarletText(11);
        addLabel(panel, generalText(key), style, placeOn(panel, {kCaptionX, y}), pivot::kLeft);
        addLabel(panel, "：", style, placeOn(panel, {0.5f, y}));
        addLabel(panel, CPPMyStd::createNumberWithComma(stones) + generalText("NumUnit"), style,
                 placeOn(panel, {kCountX, y}), pivot::kRight);
    };
    addRow("PaymentRecordGive", _user.me.freeStones, kGivenY);
    addRow("PaymentRecordBuy", _user.me.paidStones, kBoughtY);
    addButtonColumn({{generalText("Return"), [this] { returnScene(place::kStatusOthers); }}},
                    placeOn(*this, kReturnPart), 0);
}

void UsePolicy::init()
{
    addHeadline(generalText("UsePolicy"));
    addReturnButton(place::kStatusOthers);
    addTextPanel(*this, splitLines(files::readResource("use_policy.txt").value_or(""), "\n"),
                 kPolicyTextSize);
}
