#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/Status/StatusScreen.h"
#include "GameLibs/PopUps/Connecting.h"
#include "GameLibs/PopUps/PopUpButton.h"

// The base of the union's screens: the load that precedes a look at other players, and the popups
// about one of them.
class UnionScreen : public StatusScreen
{
protected:
    // Other players may lead monsters that are newer than this device's pictures and tables.
    enum class Tables { OfUnion, All };
    // Updates the downloaded files and the master tables. `request` then continues that wait.
    void loadThen(Tables tables, std::function<void(Connecting&)> request);

    // --- Popups

    // The layouts of the popup with a player's leader.
    enum class DetailButtons { LowReturn, Return, ReturnCancel };
    struct PlayerPopup
    {
        std::vector<PopUpButton> buttons;  // Cancel is added
        std::function<void(PopUpButton)> pressed;
        DetailButtons detail = DetailButtons::LowReturn;
        bool hasSounds = false;  // on opening and cancelling
        bool isFirstEnabled = true;
    };
    // The player's status. Its detail button leads to the leader, and Return from there back.
    void showPlayerPopup(const _GuestUserData& player, const PlayerPopup& look);
    void showMonsterStatusPopup(const _GuestUserData& player, DetailButtons buttons,
                                std::function<void(PopUpButton)> pressed);
    // Show a popup text above a player's name: a notice about the union, and one about a cheer.
    // Add the buttons afterwards.
    static void showAboutPlayer(const char* key, const std::string& name);
    static void showAboutCheer(const char* key, const std::string& name);

    // Applies to the player, and calls `applied` once the confirmation is closed. With a full union
    // only says so, calls `returned` on that popup's Return, and returns false.
    bool applyTo(const _GuestUserData& player, std::function<void()> applied,
                 engine::Call<> returned = {});

    // --- Small parts

    // The buttons of the two searches for new members.
    std::vector<MenuButton> searchButtons();
    // `forInviter`: the typed id is also registered as that of the inviting friend.
    void pushIdButton(bool forInviter);

    // Adds a number in a badge to every face of a button, at a part of its size; nothing for 0.
    static void addButtonBadge(engine::MenuItem& button, int number, engine::Vec part,
                               engine::Vec anchor);

private:
    void showRequestSuccessPopup(const std::string& name, std::function<void()> closed);
};
