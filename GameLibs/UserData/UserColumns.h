#pragma once

#include <string>
#include <vector>

#include "GameLibs/UserData/UserTable.h"

class ColumnRow;

// The player's own record. The server keeps it in three tables of numbered columns, which the game
// requests, reads and changes (see ColumnUpdate) by their numbers.

// Some columns of one table; the others keep their values. The game doesn't read all that it
// requests.
class UserColumns : public UserTable
{
public:
    // The last `optional` columns may be missing in the reply.
    UserColumns(UserData& user, const char* path, const char* tag, std::vector<int> columns,
                std::size_t optional = 0);

protected:
    std::string fields() const override;
    // Reads all columns of the table that the row has.
    virtual void readColumns(const ColumnRow& row) = 0;

private:
    void read(const Reply& reply) final;

    const std::vector<int> _columns;
};

// The player's possessions and achievements: all columns, or some under a tag of their own.
class UserDataColumns : public UserColumns
{
public:
    explicit UserDataColumns(UserData& user);
    UserDataColumns(UserData& user, const char* tag, std::vector<int> columns,
                    std::size_t optional = 0);

private:
    void readColumns(const ColumnRow& row) override;
};

// The same for the player's profile.
class UserCharaColumns : public UserColumns
{
public:
    explicit UserCharaColumns(UserData& user);
    UserCharaColumns(UserData& user, const char* tag, std::vector<int> columns);

private:
    void readColumns(const ColumnRow& row) override;
};

// The player's settings.
class UserSettingColumns : public UserColumns
{
public:
    explicit UserSettingColumns(UserData& user);

private:
    std::string fields() const override;
    void readColumns(const ColumnRow& row) override;
};
