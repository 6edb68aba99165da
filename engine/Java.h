#pragma once

#include <jni.h>

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

// Calls of the application's Java part, from any thread. A method is looked up at every call; when
// it is missing, or throws, that is logged and the call returns its default.
namespace engine::java {

// To be called while Java loads the library, with the path of one of the application's classes:
// from then on every thread finds them all. Without a machine every method is missing.
void setMachine(JavaVM* machine, const std::string& application);

// A value passed to or from Java: nothing, boolean, int, long, float, String. The signature of a
// method follows from these. An unsigned number crosses as a long, a text as whole UTF-8.
using Value = std::variant<std::monostate, bool, std::int32_t, std::int64_t, float, std::string>;

// For tests: without a machine this function gets every call, by the method's name. When it returns
// a value of the wrong kind, the call has its default. Set it while no other thread calls.
using StandIn = std::function<Value(const std::string& method, const std::vector<Value>&)>;
void setStandIn(StandIn standIn);

struct Method
{
    std::string name;
    std::string loggedAs;  // when it is missing

    Method(const char* name) : Method(name, name) {}
    Method(const char* name, const char* loggedAs) : name(name), loggedAs(loggedAs) {}
};

// The target of a call: a class for static methods, or an object.
class Callable
{
public:
    virtual ~Callable() = default;

    // activity.call("openURL", url), or activity.call<bool>("sendLineText", text).
    template <class Result = void, class... Arguments>
    Result call(const Method& method, const Arguments&... arguments) const
    {
        if constexpr (std::is_void_v<Result>) {
            invoke(method, {}, {Value(arguments)...});
        } else {
            return callOr(Result(), method, arguments...);
        }
    }

    // The same with another default: store.callOr(-1, "getPaymentState").
    template <class Result, class... Arguments>
    Result callOr(Result otherwise, const Method& method, const Arguments&... arguments) const
    {
        return std::get<Result>(invoke(method, std::move(otherwise), {Value(arguments)...}));
    }

private:
    virtual Value invoke(const Method& method, Value otherwise,
                         const std::vector<Value>& arguments) const = 0;
};

// An object of the Java part, which lives until the last copy of this is dropped. Calls of one that
// couldn't be made do nothing.
class Object : public Callable
{
public:
    Object() = default;
    explicit operator bool() const { return _object != nullptr || _standsIn; }

private:
    friend class Class;
    Value invoke(const Method& method, Value otherwise,
                 const std::vector<Value>& arguments) const override;

    std::shared_ptr<_jobject> _object;
    bool _standsIn = false;  // its calls go to the stand-in
    std::string _error;
};

class Class : public Callable
{
public:
    // A path like "java/lang/String", and how the log line about a missing method begins.
    Class(std::string path, std::string error) : _path(std::move(path)), _error(std::move(error)) {}

    template <class... Arguments>
    Object create(const Arguments&... arguments) const
    {
        return construct({Value(arguments)...});
    }

private:
    Value invoke(const Method& method, Value otherwise,
                 const std::vector<Value>& arguments) const override;
    Object construct(const std::vector<Value>& arguments) const;

    std::string _path;
    std::string _error;
};

// For functions that Java calls.
std::string fromJava(JNIEnv* env, jstring text);
jstring toJava(JNIEnv* env, const std::string& text);

}  // namespace engine::java
