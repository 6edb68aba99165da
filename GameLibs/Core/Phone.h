#pragma once

#include <cstdint>
#include <string>

// Calls into the application's Java part: the phone, its store, and outside services. A call that
// the Java part lacks is logged, and returns nothing, false or "".

// --- Posts about the game

bool sendTwitterTextWeb(const std::string& text);
bool isLineInstalled();
bool sendLineText(const std::string& text);
void facebookSendDialog();
void facebookSendDialogWithDescription(const std::string& text);
std::string getTwitterHash();
// The product's web site.
std::string getSiteURL();
// The application's page in the store.
std::string getStoreURL();

// The version of the installed application.
std::string getAppVersion();

// --- The store

// Starts the purchase of a product, 1 to 8. On return the previous purchase must be forgotten: from
// the next frame on the game asks for the state, and would credit that purchase again.
void sendBuyRequest(int product);
// 1 once the purchase has ended, which takes the server's answer; -1 when its state is unknown.
int getPaymentState();
// The product that was bought; anything but 1 to 8 when surely none was.
int getPaymentResult();

namespace ObjCMyStd {

void openURL(const std::string& url);
// The user agent that the phone sends in requests to the server.
std::string createUserAgent(std::uint32_t ownId);
// The player's id as it is shown, for transfers and inquiries.
std::string createSecretOwnID(std::uint32_t ownId);
std::string getPushRegID();
// The game's version, as saved runs record it and the title shows it. The Java part's user agent
// must name the same one, or each launch sends the server a new user agent.
std::string getPList();

// Shows a notification after `delay` seconds; this platform shows only the message.
void setLocalNotification(int delay, const std::string& message, const std::string& action,
                          const std::string& key);
// This platform cancels all notifications, whatever the key.
void cancelLocalNotification(const std::string& key);

void makeAlertDioalg(const std::string& title, const std::string& message);
// Asks whether to quit the game.
void makeEndAlertDioalg();
// With `keepOn`, the screen stays on without being touched.
void setAppIdleTimerEnabled(bool keepOn);
// Creates one folder below the writable folder; its parent must exist.
void makeDirectory(const std::string& relative);

void reportLTV1();
void reportFacebookEventFirstAppLaunch();
void reportFacebookEventTutorial();

}  // namespace ObjCMyStd

// The advertising service.
namespace NoahMyStd {

void setStartUp(std::uint32_t ownId);
void setConnect();
void setBackGround();
void setResume();
void showBanner();
void closeBanner();
bool getBannerFlg();
void showOffer();
bool getOfferFlg();

}  // namespace NoahMyStd

// The community service.
namespace Lobi {

void openLobi();

}  // namespace Lobi

// The service that measures the success of advertising.
namespace PartyTrack {

void eventTutorial();
void paymentMeasure(const std::string& itemName, float price);

}  // namespace PartyTrack
