#pragma once

#include <string>

class ServerTable;
class UserData;

// The player's table to reload after the server has granted a reward. The kind is one of the
// defines USER_MAIL_DISTRIBUTION_TYPE_…. Returns null for money and for an unknown kind.
ServerTable* findRewardTable(UserData& user, int kind);

// True when `kind` is the define USER_MAIL_DISTRIBUTION_TYPE_ with this ending, such as "MONSTER".
bool isRewardKind(int kind, const std::string& ending);
