#include "GameLibs/UserData/Inquiry.h"

#include "GameLibs/Core/CPPMyStd.h"
#include "GameLibs/Core/Phone.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"

namespace {

constexpr int kKeyLength = 128;  // characters of the inquiry's random id

void openForm(const Reply& reply)
{
    const std::string player = ObjCMyStd::createSecretOwnID(UserData::getInstance().me.ownId);
    ObjCMyStd::openURL(getSiteURL() + "app/inquiry/index.php?unique=" +
                       CPPMyStd::urlEncode(player) + "&id=" + std::string(reply.text(2)));
}

}  // namespace

void Inquiry::begin(const std::string& fields)
{
    _registration.ask("&inquiry_id=" + CPPMyStd::createInquiryID(kKeyLength) + fields);
}

bool Inquiry::check()
{
    return _registration.check(openForm);
}
