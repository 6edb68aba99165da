#include "GameLibs/PopUps/ServerNotices.h"

#include "GameLibs/Core/DefineString.h"
#include "GameLibs/Core/Judgement.h"
#include "GameLibs/GameData/GameData.h"
#include "GameLibs/GameData/Places.h"
#include "GameLibs/PopUps/CommonPopUp.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"
#include "GameLibs/UserData/Rules/ExtensionRules.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Director.h"

using enum PopUpButton;

namespace {

constexpr engine::Vec kUnionTextPlace{0, 30};  // from the frame's middle

// The scene that has taken the game's place, while that scene lives.
struct Ending
{
    Notice notice = Notice::None;
    engine::Weak<engine::Node> scene;
};
Ending ending;

void replaceGame(Notice notice, engine::Ref<engine::Node> scene)
{
    ending = {notice, scene};
    engine::director().replaceWithFlip(std::move(scene));
}

bool mayExtendUnion(const GameData& game)
{
    return game.requested.scene == area::kStatus &&
           !isAtMaximum(UserData::getInstance(), ExtensionKind::Union);
}

void closeUnionNotice(PopUpButton pressed)
{
    UserData::getInstance().unions.giveUpRequests();
    if (pressed == Extension) GameData::getInstance().requestScene(place::kExtension);
}

// During the start-up load failures open the popup as they do in the game.
Situation::Phase phaseOf(const GameData& game)
{
    const Place place = game.requested;
    if (game.loading) return Situation::Playing;
    if (place == place::kBattle) return Situation::Battle;
    if (place.scene == area::kStartup) return Situation::Startup;
    return place.scene > area::kStartup ? Situation::Playing : Situation::Outside;
}

}  // namespace

Situation situation()
{
    const GameData& game = GameData::getInstance();
    const CommonPopUp& popup = CommonPopUp::getInstance();
    return {.phase = phaseOf(game),
            .loading = game.loading,
            .otherDevice = game.otherDevice,
            .mayExtendUnion = mayExtendUnion(game),
            .errorShown = popup.isErrorShown(),
            .versionUpShown = popup.isVersionUpShown(),
            .ending = ending.scene ? ending.notice : Notice::None};
}

void showServerNotice(Notice notice, int code, const std::string& text)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    const auto tell = [&popup](const char* key, const std::vector<PopUpButton>& buttons) {
        popup.cover();
        popup.createMessage(popupText(key), buttons, whiteText(11), kUnionTextPlace);
        popup.onPress({&popup, closeUnionNotice});
    };
    switch (notice) {
        case Notice::None:
            return;
        case Notice::ConnectError:
            popup.cover();
            return popup.createConnectError(code, text);
        case Notice::VersionUp:
            return popup.createNewVersion();
        case Notice::UnionFull:
            return tell("UnionFull", {Return});
        case Notice::UnionFullMayExtend:
            return tell("UnionFull", {Extension, Return});
        case Notice::FriendUnionFull:
            return tell("FriendUnionFull", {Return});
        case Notice::UnionApplyCancel:
            return tell("UnionApplyCancel", {Close});
        case Notice::UnionAlready:
            return tell("UnionAlready", {Close});
        case Notice::UnionApplyAlready:
            return tell("UnionApplyAlready", {Close});
        case Notice::PlayerGone:
            return tell("SearchNg", {Return});
        case Notice::Maintenance:
            return replaceGame(notice, createMainteScene(text));
        case Notice::LockOut:
            return replaceGame(notice, createPrisonScene());
        case Notice::BackToTitle:
            return GameData::getInstance().lockOut();
    }
}

void endConnectError(bool reopensConnecting)
{
    CommonPopUp& popup = CommonPopUp::getInstance();
    popup.errorIsOver();
    // The error has taken the place of a wait, or covers a popup that comes back by itself.
    if (reopensConnecting && !popup.covers()) Connecting::resume();
}
