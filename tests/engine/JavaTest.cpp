#include "engine/Java.h"

#include <gtest/gtest.h>

using namespace engine;

// tests/app/java tests the calls that reach a Java machine.
TEST(JavaTest, WithoutAMachineEveryCallLogsAndReturnsItsDefault)
{
    const java::Class activity("jp/ne/tarnwick/googleplay_velnor/Velnor", "JniError: ");
    testing::internal::CaptureStderr();
    activity.call("openURL", "http://localhost/");
    activity.call({"facebookSendDialog", "facebookSend"});
    EXPECT_FALSE(activity.call<bool>("sendLineText", std::string("text")));
    EXPECT_EQ(activity.call<std::string>("createUserAgent", 4'000'000'000u), "");
    EXPECT_EQ(activity.callOr(-1, "getPaymentState"), -1);
    const java::Object page = activity.create();
    EXPECT_FALSE(page);
    page.call("setMargins", 0, 0, 320, 480);
    EXPECT_EQ(testing::internal::GetCapturedStderr(),
              "JniError: openURL\n"
              "JniError: facebookSend\n"
              "JniError: sendLineText\n"
              "JniError: createUserAgent\n"
              "JniError: getPaymentState\n"
              "JniError: jp/ne/tarnwick/googleplay_velnor/Velnor\n");
}
