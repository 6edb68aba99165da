#include "engine/Java.h"

using namespace engine;

// Calls back into Java: what answers, then what throws and what isn't there.
extern "C" JNIEXPORT jstring JNICALL Java_LibraryTest_askThroughGame(JNIEnv* env, jclass,
                                                                     jstring text, jlong number)
{
    const java::Class test("LibraryTest", "JniError: ");
    const std::string answer = test.call<std::string>("answer", java::fromJava(env, text), true, -5,
                                                      static_cast<std::uint32_t>(number), 0.5f);
    test.call("fail");
    return java::toJava(env, answer + test.callOr<std::string>(" missing", "nowhere"));
}
