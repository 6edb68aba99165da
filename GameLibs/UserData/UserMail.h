#pragma once

#include <atomic>
#include <string_view>
#include <vector>

#include "GameLibs/UserData/Records/UserMailData.h"
#include "GameLibs/UserData/UserTable.h"

// The player's mail, the newest first.
class UserMail : public UserTable
{
public:
    explicit UserMail(UserData& user)
        : UserTable(user, {.path = "/user_mail/select.php",
                           .tag = "_CreateMailData_",
                           .reply = Content::counted(3, 8)})
    {
    }

    const std::vector<UserMailData>& records() const { return _mails; }

    // A mail has come that this device hadn't seen. Later replies leave the flag, until home has
    // shown it or the player opens the list of mails.
    bool newMailFlag = false;
    // True after the player was away from the game: new mail may have arrived.
    std::atomic<bool> isOutdated = false;

    // False when the player would hold too many of the mail's items.
    bool hasRoom(const UserMailData& mail) const;

    // Opens one mail, which leaves the list at once. Poll the check once a frame: true when the
    // server has replied.
    void deleteMailData(unsigned mailId);
    bool checkDeleteMailDataResponse() { return checkOpening(_opening); }
    // The same for the first ten mails. A mail without room for its items stays.
    void deleteMailDataPlural();
    bool checkDeleteMailDataPluralResponse() { return checkOpening(_openingAll); }
    // Whether the server has then handed out what the mails held. It deletes old mails.
    bool wasOpened() const { return _wasOpened; }

private:
    void read(const Reply& reply) override;
    void checkForNewMail();
    bool checkOpening(Exchange& opening);

    std::vector<UserMailData> _mails;
    bool _wasOpened = false;
    static constexpr std::string_view kNoMail = "SERVER_RETURN_CODE_DATA_NONE";
    Exchange _opening{{.path = "/user_mail/open.php",
                       .tag = "_DeleteMailData_",
                       .reply = Content::none(),
                       .handles = {kNoMail}}};
    Exchange _openingAll{{.path = "/user_mail/open.php",
                          .tag = "_DeleteMailDataPlural_",
                          .reply = Content::none(),
                          .handles = {kNoMail}}};
};
