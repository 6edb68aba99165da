#include <thread>

#include "GameLibs/Core/Phone.h"
#include "GameLibs/Core/Server.h"
#include "engine/Java.h"
#include "engine/Log.h"

using namespace engine;

namespace {

// Calls every method of the Java part that the game uses.
void askEverything()
{
    sendBuyRequest(1);
    getPaymentState();
    getPaymentResult();

    sendTwitterTextWeb("post");
    isLineInstalled();
    sendLineText("post");
    facebookSendDialog();
    facebookSendDialogWithDescription("post");
    if (getAppVersion() != ObjCMyStd::getPList())
        engine::warn("JniError: Velnor.java and Phone.cpp name different versions");

    ObjCMyStd::openURL("http://localhost/");
    ObjCMyStd::createUserAgent(4'000'000'000);
    ObjCMyStd::createSecretOwnID(4'000'000'000);
    ObjCMyStd::getPushRegID();
    ObjCMyStd::setLocalNotification(5, "ready", "open", "make0");
    ObjCMyStd::cancelLocalNotification("make0");
    ObjCMyStd::makeAlertDioalg("title", "message");
    ObjCMyStd::makeEndAlertDioalg();
    ObjCMyStd::setAppIdleTimerEnabled(true);
    ObjCMyStd::setAppIdleTimerEnabled(false);
    ObjCMyStd::makeDirectory("image");
    ObjCMyStd::reportLTV1();
    ObjCMyStd::reportFacebookEventFirstAppLaunch();
    ObjCMyStd::reportFacebookEventTutorial();

    NoahMyStd::setStartUp(1);
    NoahMyStd::setConnect();
    NoahMyStd::setBackGround();
    NoahMyStd::setResume();
    NoahMyStd::showBanner();
    NoahMyStd::closeBanner();
    NoahMyStd::getBannerFlg();
    NoahMyStd::showOffer();
    NoahMyStd::getOfferFlg();
    Lobi::openLobi();
    PartyTrack::eventTutorial();
    PartyTrack::paymentMeasure("stone", 120);
}

}  // namespace

// Calls three Java methods: one that returns, one that throws and one that is missing.
extern "C" JNIEXPORT jstring JNICALL Java_LibraryTest_askThroughGame(JNIEnv* env, jclass,
                                                                     jstring text, jlong number)
{
    const java::Class test("LibraryTest", "On purpose: ");
    const std::string echoed = test.call<std::string>("echo", java::fromJava(env, text), true, -5,
                                                      static_cast<std::uint32_t>(number), 0.5f);
    test.call("fail");
    return java::toJava(env, echoed + test.callOr<std::string>(" missing", "nowhere"));
}

// Makes the calls from Java's thread, and from one that the game has started itself.
extern "C" JNIEXPORT void JNICALL Java_LibraryTest_askEverything(JNIEnv*, jclass)
{
    setServerHost("127.0.0.1:1");  // no server listens there, so the purchase fails
    askEverything();
    std::thread(askEverything).join();
}
