#pragma once

#include <source_location>
#include <string>
#include <vector>

#include "GameLibs/Core/HttpConnection.h"
#include "GameLibs/GameData/Records.h"
#include "GameLibs/GameData/ServerTable.h"

class MasterData;
class UserData;

// A part of the player's data. A new table passes its request to this constructor, overrides
// read(), and becomes a member of UserData. A table that needs several replies keeps an Exchange
// for each further one, and overrides select() and checkSelect().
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
    const std::source_location _caller;  // where the table is declared, for error reports
    Exchange _exchange;
};

// Tells the server of a change that the game has made already; no screen waits for the reply. After
// a failure, Retry sends only the latest request of each tag again.
void sendUnawaited(Request request);

// Tells the server's script of this path to delete things that the game has removed already.
void sendDeletion(const std::string& path, const std::string& tag,
                  const std::vector<unsigned>& ids);

// Formats several values as numbered fields: "&param0=…&param1=…".
std::string numbered(const std::string& name, const std::vector<std::string>& values);
