#include "tests/GameLibs/Above.h"

Situation situation()
{
    return above.situation;
}

void showServerNotice(Notice notice, int code, const std::string& text)
{
    above.shown.push_back({notice, code, text});
    if (notice == Notice::ConnectError) above.situation.errorShown = true;
    if (notice == Notice::VersionUp) above.situation.versionUpShown = true;
}

void endConnectError(bool)
{
    above.situation.errorShown = false;
}
