#include "engine/Java.h"

#include <algorithm>
#include <array>
#include <atomic>

#include "engine/Log.h"

namespace engine::java {

namespace {

std::atomic<JavaVM*> theMachine = nullptr;

// The class loader of the application. By itself a thread that Java hasn't started finds only the
// platform's classes.
std::atomic<jobject> theLoader = nullptr;

StandIn theStandIn;

Value askStandIn(const Method& method, Value otherwise, const std::vector<Value>& arguments)
{
    if (!theStandIn) return otherwise;
    Value result = theStandIn(method.name, arguments);
    return result.index() == otherwise.index() ? result : otherwise;
}

// A thread that is still attached when it ends would keep the machine from ending.
struct Attachment
{
    JavaVM* machine = nullptr;

    ~Attachment()
    {
        if (machine) machine->DetachCurrentThread();
    }
};

// Returns null on failure. The function's first parameter is a void** on desktops, and a JNIEnv**
// on Android.
template <class Env>
JNIEnv* attach(JavaVM& machine, jint (JavaVM::*function)(Env**, void*))
{
    Env* env = nullptr;
    return (machine.*function)(&env, nullptr) == JNI_OK ? static_cast<JNIEnv*>(env) : nullptr;
}

JNIEnv* environment()
{
    JavaVM* const machine = theMachine;
    void* known = nullptr;
    if (!machine || machine->GetEnv(&known, JNI_VERSION_1_4) == JNI_OK)
        return static_cast<JNIEnv*>(known);
    thread_local Attachment attachment;
    JNIEnv* const env = attach(*machine, &JavaVM::AttachCurrentThreadAsDaemon);
    if (env) attachment.machine = machine;
    return env;
}

// Frees the local references that are made while it lives.
class Frame
{
public:
    explicit Frame(JNIEnv* env) : _env(env) { _env->PushLocalFrame(16); }
    ~Frame() { _env->PopLocalFrame(nullptr); }
    Frame(const Frame&) = delete;
    Frame& operator=(const Frame&) = delete;

private:
    JNIEnv* _env;
};

std::string signature(const std::vector<Value>& arguments, const Value& result)
{
    static constexpr std::array kTypes{"V", "Z", "I", "J", "F", "Ljava/lang/String;"};
    std::string signature = "(";
    for (const Value& argument : arguments) {
        signature += kTypes[argument.index()];
    }
    return signature + ")" + kTypes[result.index()];
}

std::vector<jvalue> convert(JNIEnv* env, const std::vector<Value>& arguments)
{
    std::vector<jvalue> converted;
    for (const Value& argument : arguments) {
        jvalue& value = converted.emplace_back();
        if (const auto* flag = std::get_if<bool>(&argument)) value.z = *flag;
        if (const auto* number = std::get_if<std::int32_t>(&argument)) value.i = *number;
        if (const auto* number = std::get_if<std::int64_t>(&argument)) value.j = *number;
        if (const auto* number = std::get_if<float>(&argument)) value.f = *number;
        if (const auto* text = std::get_if<std::string>(&argument)) value.l = toJava(env, *text);
    }
    return converted;
}

// One call of one kind of result, for a class as for an object.
struct MethodCall
{
    JNIEnv* env;
    jclass type;
    jobject object;  // none for a static method
    jmethodID method;
    std::vector<jvalue> arguments;

    template <class OfClass, class OfObject>
    auto operator()(OfClass ofClass, OfObject ofObject) const
    {
        return object ? (env->*ofObject)(object, method, arguments.data())
                      : (env->*ofClass)(type, method, arguments.data());
    }
};

Value run(const MethodCall& call, const Value& otherwise)
{
    if (std::holds_alternative<bool>(otherwise)) {
        return call(&JNIEnv::CallStaticBooleanMethodA, &JNIEnv::CallBooleanMethodA) == JNI_TRUE;
    }
    if (std::holds_alternative<std::int32_t>(otherwise)) {
        return call(&JNIEnv::CallStaticIntMethodA, &JNIEnv::CallIntMethodA);
    }
    if (std::holds_alternative<std::int64_t>(otherwise)) {
        return call(&JNIEnv::CallStaticLongMethodA, &JNIEnv::CallLongMethodA);
    }
    if (std::holds_alternative<float>(otherwise)) {
        return call(&JNIEnv::CallStaticFloatMethodA, &JNIEnv::CallFloatMethodA);
    }
    if (std::holds_alternative<std::string>(otherwise)) {
        const auto text = call(&JNIEnv::CallStaticObjectMethodA, &JNIEnv::CallObjectMethodA);
        if (!text || call.env->ExceptionCheck()) return otherwise;
        return fromJava(call.env, static_cast<jstring>(text));
    }
    call(&JNIEnv::CallStaticVoidMethodA, &JNIEnv::CallVoidMethodA);
    return {};
}

// Whether Java has thrown something; a thrown object must be gone before the next call.
bool clearThrown(JNIEnv* env, bool describe)
{
    if (!env->ExceptionCheck()) return false;
    if (describe) env->ExceptionDescribe();
    env->ExceptionClear();
    return true;
}

jobject loaderOf(JNIEnv* env, jclass type)
{
    const jmethodID getLoader =
        env->GetMethodID(env->GetObjectClass(type), "getClassLoader", "()Ljava/lang/ClassLoader;");
    return env->CallObjectMethod(type, getLoader);
}

// Returns null for a missing class; Java has thrown an exception then.
jclass findClass(JNIEnv* env, std::string path)
{
    const jobject loader = theLoader;
    if (!loader) return env->FindClass(path.c_str());
    std::replace(path.begin(), path.end(), '/', '.');
    const jmethodID loadClass = env->GetMethodID(env->GetObjectClass(loader), "loadClass",
                                                 "(Ljava/lang/String;)Ljava/lang/Class;");
    return static_cast<jclass>(env->CallObjectMethod(loader, loadClass, toJava(env, path)));
}

Value invoke(JNIEnv* env, jclass type, jobject object, const std::string& error,
             const Method& method, Value otherwise, const std::vector<Value>& arguments)
{
    jmethodID id = nullptr;
    if (type) {
        const std::string form = signature(arguments, otherwise);
        id = object ? env->GetMethodID(type, method.name.c_str(), form.c_str())
                    : env->GetStaticMethodID(type, method.name.c_str(), form.c_str());
    }
    if (!id) {
        clearThrown(env, false);
        warn("%s%s", error.c_str(), method.loggedAs.c_str());
        return otherwise;
    }
    Value result = run({env, type, object, id, convert(env, arguments)}, otherwise);
    return clearThrown(env, true) ? otherwise : result;
}

// Returns a global reference, or null.
jobject newObject(JNIEnv* env, jclass type, const std::vector<Value>& arguments)
{
    const std::string form = signature(arguments, {});
    const jmethodID id = type ? env->GetMethodID(type, "<init>", form.c_str()) : nullptr;
    const jobject object = id ? env->NewObjectA(type, id, convert(env, arguments).data()) : nullptr;
    return clearThrown(env, id != nullptr) ? nullptr : env->NewGlobalRef(object);
}

void release(jobject object)
{
    JNIEnv* const env = object ? environment() : nullptr;
    if (env) env->DeleteGlobalRef(object);
}

}  // namespace

void setMachine(JavaVM* machine, const std::string& application)
{
    theMachine = machine;
    JNIEnv* const env = environment();
    if (!env) return;
    const Frame frame(env);
    const jclass type = env->FindClass(application.c_str());
    const jobject loader = type ? loaderOf(env, type) : nullptr;
    if (!clearThrown(env, true)) theLoader = env->NewGlobalRef(loader);
}

void setStandIn(StandIn standIn)
{
    theStandIn = std::move(standIn);
}

Value Class::invoke(const Method& method, Value otherwise,
                    const std::vector<Value>& arguments) const
{
    JNIEnv* const env = environment();
    if (!env) {
        if (!theStandIn) warn("%s%s", _error.c_str(), method.loggedAs.c_str());
        return askStandIn(method, std::move(otherwise), arguments);
    }
    const Frame frame(env);
    return java::invoke(env, findClass(env, _path), nullptr, _error, method, std::move(otherwise),
                        arguments);
}

Object Class::construct(const std::vector<Value>& arguments) const
{
    Object made;
    made._error = _error;
    if (JNIEnv* const env = environment()) {
        const Frame frame(env);
        made._object = {newObject(env, findClass(env, _path), arguments), release};
    } else {
        made._standsIn = theStandIn != nullptr;
    }
    if (!made) warn("%s%s", _error.c_str(), _path.c_str());
    return made;
}

Value Object::invoke(const Method& method, Value otherwise,
                     const std::vector<Value>& arguments) const
{
    if (_standsIn) return askStandIn(method, std::move(otherwise), arguments);
    JNIEnv* const env = _object ? environment() : nullptr;
    if (!env) return otherwise;
    const Frame frame(env);
    return java::invoke(env, env->GetObjectClass(_object.get()), _object.get(), _error, method,
                        std::move(otherwise), arguments);
}

// Converts in Java: JNI's "modified UTF-8" breaks at an emoji and at a zero byte.
std::string fromJava(JNIEnv* env, jstring text)
{
    if (!text) return {};
    const Frame frame(env);
    const jmethodID getBytes =
        env->GetMethodID(env->GetObjectClass(text), "getBytes", "(Ljava/lang/String;)[B");
    const auto bytes =
        static_cast<jbyteArray>(env->CallObjectMethod(text, getBytes, env->NewStringUTF("UTF-8")));
    if (clearThrown(env, true)) return {};
    const jsize size = env->GetArrayLength(bytes);
    std::string converted(static_cast<std::size_t>(size), '\0');
    env->GetByteArrayRegion(bytes, 0, size, reinterpret_cast<jbyte*>(converted.data()));
    return converted;
}

jstring toJava(JNIEnv* env, const std::string& text)
{
    const auto size = static_cast<jsize>(text.size());
    const jbyteArray bytes = env->NewByteArray(size);
    env->SetByteArrayRegion(bytes, 0, size, reinterpret_cast<const jbyte*>(text.data()));
    const jclass type = env->FindClass("java/lang/String");
    const jmethodID create = env->GetMethodID(type, "<init>", "([BLjava/lang/String;)V");
    return static_cast<jstring>(env->NewObject(type, create, bytes, env->NewStringUTF("UTF-8")));
}

}  // namespace engine::java
