#pragma once

#include <source_location>
#include <string>
#include <vector>

#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/Records.h"
#include "GameLibs/GameData/ServerTable.h"

class MasterData;
class UserData;

// A part of the player's data. A new one names the script that sends it and reads the reply, a
// line for each piece (see UserMonster); then it becomes a member of UserData. One that needs
// several replies keeps an Exchange for each further one, and asks and checks it in its own
// select() and checkSelect().
class UserTable : public ServerTable
{
public:
    UserTable(UserData& user, Request request);

    void select(bool ignoresCommonProcessing = false) override;
    bool checkSelect() override;

protected:
    // The request's extra fields, each "&name=value".
    virtual std::string fields() const { return {}; }
    // Replaces the table's whole content.
    virtual void read(const Reply& reply) = 0;

    UserData& _user;
    MasterData& _master;

private:
    const std::source_location _place;
    Exchange _exchange;
};

// Formats several values as numbered fields: "&param0=…&param1=…".
std::string numbered(const std::string& name, const std::vector<std::string>& values);
