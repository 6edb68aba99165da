#pragma once

#include <string>

class ServerTable;
class UserData;

// The rewards that the server grants. Each has a kind, one of the defines
// USER_MAIL_DISTRIBUTION_TYPE_…, and a content: an amount of money, or the id of anything else.

// Books a reward that needs no table from the server. Returns false for any other.
bool credit(UserData& user, int kind, int content);

// The player's table to reload after the server has granted any other reward. Returns null for
// money and for an unknown kind.
ServerTable* findRewardTable(UserData& user, int kind);

// True when `kind` is the define USER_MAIL_DISTRIBUTION_TYPE_ with this ending, such as "MONSTER".
// "GAME_MONEY", "REAL_MONEY" and "LOGIN_MEDAL" cover their second names "GOLD", "STONE" and
// "MEDAL".
bool isRewardKind(int kind, const std::string& ending);
