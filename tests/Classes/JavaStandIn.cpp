#include "tests/Classes/JavaStandIn.h"

#include <cstdlib>
#include <sstream>

#include "GameLibs/Core/Phone.h"
#include "GameLibs/UserData/Records/UserBaseData.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Clock.h"
#include "engine/Files.h"

using engine::java::Value;

namespace {

constexpr char kSettlement[] = "/settlement/google_play/settlement.php";

std::string joined(const std::vector<Value>& arguments)
{
    std::ostringstream text;
    for (const Value& argument : arguments) {
        if (&argument != &arguments.front()) text << ' ';
        std::visit(
            [&text](const auto& value) {
                if constexpr (requires { text << value; }) text << value;
            },
            argument);
    }
    return text.str();
}

}  // namespace

JavaStandIn::JavaStandIn(standin::Server& server) : _server(server)
{
    engine::java::setStandIn([this](const std::string& method, const std::vector<Value>& values) {
        const std::lock_guard lock(_mutex);
        return resultOf(method, _calls[method].emplace_back(joined(values)));
    });
}

JavaStandIn::~JavaStandIn()
{
    engine::java::setStandIn({});
}

std::vector<std::string> JavaStandIn::calls(const std::string& method) const
{
    const std::lock_guard lock(_mutex);
    const auto found = _calls.find(method);
    return found == _calls.end() ? std::vector<std::string>() : found->second;
}

Value JavaStandIn::resultOf(const std::string& method, const std::string& arguments)
{
    if (method == "makeDirectory") engine::files::makeFolder(arguments);
    if (method == "getAppVersion") return ObjCMyStd::getPList();
    if (method == "createUserAgent")
        return "Velnor/" + ObjCMyStd::getPList() + "(Test):" + arguments;
    if (method == "createSecretOwnID") return "S" + arguments;
    if (method == "sendBuyRequest") _bought = sell(arguments) ? std::stoi(arguments) : 0;
    if (method == "getPaymentState") return 1;
    if (method == "getPaymentResult") return _bought;
    if (method == "sendTwitterTextWeb" || method == "sendLineText" || method == "isLineInstalled" ||
        method == "getOfferFlg")
        return true;
    return {};
}

// Repeats the order until the server answers.
bool JavaStandIn::sell(const std::string& product)
{
    const std::string form = "own_id=" + std::to_string(UserData::getInstance().me.ownId) +
                             "&os_type=2&product=" + product +
                             "&order=" + std::to_string(_calls["sendBuyRequest"].size());
    int code = 0;
    while (code == 0) {
        const auto reply = _server.ask(kSettlement, form, engine::gameClock().now());
        code = reply ? std::atoi(reply->c_str()) : 0;
    }
    return code == 1;
}
