#pragma once

#include <string>
#include <vector>

#include "GameLibs/UserData/UserTable.h"

// The player's own record. The server keeps it in three tables of numbered columns, which the game
// requests, reads and changes (see ColumnUpdate) by their numbers.

// Some columns of one table. The game doesn't read all that it requests.
class UserColumns : public UserTable
{
public:
    // The last `optional` columns may be missing in the reply.
    UserColumns(UserData& user, const char* path, const char* tag, std::vector<int> columns,
                std::size_t optional = 0);

protected:
    std::string fields() const override;
    // Reads a row in which each piece's index is its column number.
    virtual void readColumns(const Row& row) = 0;

private:
    void read(const Reply& reply) final;

    const std::vector<int> _columns;
};

// The columns of the player's possessions and achievements.
class UserDataColumns : public UserColumns
{
public:
    explicit UserDataColumns(UserData& user);

private:
    void readColumns(const Row& row) override;
};

// The few data columns that the server changes as a side effect of many other requests.
class UserStampColumns : public UserColumns
{
public:
    explicit UserStampColumns(UserData& user);

private:
    void readColumns(const Row& row) override;
};

// The columns of the paid and the free stones.
class UserStoneColumns : public UserColumns
{
public:
    explicit UserStoneColumns(UserData& user);

private:
    void readColumns(const Row& row) override;
};

// The player's gold, and the reward earned as another player's guest. Load them before an update of
// the gold, which replaces the server's sum: a late purchase or another player may have added to
// it.
class UserGoldColumns : public UserColumns
{
public:
    explicit UserGoldColumns(UserData& user);

private:
    void readColumns(const Row& row) override;
};

// The column of that reward alone.
class UserGuestRewardColumn : public UserColumns
{
public:
    explicit UserGuestRewardColumn(UserData& user);

    void select(bool ignoresCommonProcessing = false) override;

private:
    void readColumns(const Row& row) override;
};

// The columns of the player's profile.
class UserCharaColumns : public UserColumns
{
public:
    explicit UserCharaColumns(UserData& user);

private:
    void readColumns(const Row& row) override;
};

// The columns of the action points, as the server counts them.
class UserActionPointColumns : public UserColumns
{
public:
    explicit UserActionPointColumns(UserData& user);

private:
    void readColumns(const Row& row) override;
};

// The columns of the player's settings.
class UserSettingColumns : public UserColumns
{
public:
    explicit UserSettingColumns(UserData& user);

private:
    std::string fields() const override;
    void readColumns(const Row& row) override;
};
