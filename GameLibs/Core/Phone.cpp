#include "GameLibs/Core/Phone.h"

#include "engine/Files.h"
#include "engine/Java.h"
#include "engine/Log.h"

using engine::java::Class;
using std::string;

namespace {

constexpr char kSite[] = "http://velnor.example/";
constexpr char kStorePage[] = "http://store.example/velnor";
constexpr char kVersion[] = "4.3.0";

constexpr char kActivity[] = "jp/ne/tarnwick/googleplay_velnor/Velnor";

// Most methods belong to the activity. The second argument prefixes the log line of a missing one.
const Class activity(kActivity, "JniError: ");
const Class device(kActivity, "JniError: objCMyStdJni_");
const Class advertising(kActivity, "JniError: noahMyStdJni_");
const Class community(kActivity, "JniError: LobiJni_");
const Class measurement("jp/ne/tarnwick/ad_sdk/PartyTrack", "JniError: partyTrack_");

string callWithOwnId(std::uint32_t ownId, const char* method)
{
    engine::log("own_id = %u", ownId);
    return device.call<string>(method, ownId);
}

}  // namespace

// Left unformatted, so that most calls take one line.
// clang-format off

bool sendTwitterTextWeb(const string& text)
{
    return activity.call<bool>("sendTwitterTextWeb", text);
}
bool isLineInstalled() { return activity.call<bool>("isLineInstalled"); }
bool sendLineText(const string& text) { return activity.call<bool>("sendLineText", text); }
void facebookSendDialog() { activity.call({"facebookSendDialog", "facebookSend"}); }
void facebookSendDialogWithDescription(const string& text)
{
    activity.call({"facebookSendDialogWithDescription", "facebookSend"}, text);
}
string getTwitterHash() { return "よとば"; }
string getSiteURL() { return kSite; }
string getStoreURL() { return kStorePage; }
string getAppVersion() { return activity.call<string>("getAppVersion"); }

void sendBuyRequest(int product) { activity.call("sendBuyRequest", product); }
int getPaymentState() { return activity.callOr(-1, "getPaymentState"); }
int getPaymentResult() { return activity.callOr(-1, "getPaymentResult"); }

namespace ObjCMyStd {

void openURL(const string& url)
{
    // The query is left out of the log: it may identify the player.
    engine::log("URL:%s", url.substr(0, url.find('?')).c_str());
    device.call("openURL", url);
}
string createUserAgent(std::uint32_t ownId) { return callWithOwnId(ownId, "createUserAgent"); }
string createSecretOwnID(std::uint32_t ownId) { return callWithOwnId(ownId, "createSecretOwnID"); }
string getPushRegID() { return device.call<string>("getPushRegID"); }
string getPList() { return kVersion; }

void setLocalNotification(int delay, const string& message, const string&, const string&)
{
    device.call("setStatusNotification", delay, message);
}
void cancelLocalNotification(const string&) { device.call("cancelStatusNotification"); }

void makeAlertDioalg(const string& title, const string& message)
{
    device.call("makeAlertDialog", title, message);
}
void makeEndAlertDioalg() { device.call("makeEndAlertDialog"); }
void setAppIdleTimerEnabled(bool keepOn)
{
    device.call(keepOn ? "disableScreenLock" : "enableScreenLock");
}
void makeDirectory(const string& relative)
{
    device.call("makeDirectory", engine::files::writableFolder() + relative);
}

void reportLTV1() { device.call("reportLTV1"); }
void reportFacebookEventFirstAppLaunch() { device.call("reportFacebookEventFirstAppLaunch"); }
void reportFacebookEventTutorial() { device.call("reportFacebookEventTutorial"); }

}  // namespace ObjCMyStd

namespace NoahMyStd {

void setStartUp(std::uint32_t ownId) { advertising.call("setStartUp", ownId); }
void setConnect() { advertising.call("setConnect"); }
void setBackGround() { advertising.call("setBackGround"); }
void setResume() { advertising.call("setResume"); }
void showBanner() { advertising.call("showBanner"); }
void closeBanner() { advertising.call("closeBanner"); }
bool getBannerFlg() { return advertising.call<bool>("getBannerFlg"); }
void showOffer() { advertising.call("showOffer"); }
bool getOfferFlg() { return advertising.call<bool>("getOfferFlg"); }

}  // namespace NoahMyStd

namespace Lobi {

void openLobi() { community.call("openLobi"); }

}  // namespace Lobi

namespace PartyTrack {

void eventTutorial() { measurement.call("eventTutorial"); }
void paymentMeasure(const string& itemName, float price)
{
    measurement.call("paymentMeasure", itemName, price);
}

}  // namespace PartyTrack
