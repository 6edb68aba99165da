#include "standin/server/Server.h"

#include <httplib.h>

#include <algorithm>
#include <iomanip>
#include <iterator>
#include <sstream>

#include "standin/server/Downloads.h"
#include "standin/server/Log.h"
#include "standin/server/Pages.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

constexpr const char* kHost = "127.0.0.1";
constexpr const char* kSettlements = "/settlement/google_play/";  // what a store reports to

// A replayable run sends its own time in the header "Date".
std::time_t timeOf(const httplib::Request& request)
{
    std::istringstream in(request.get_header_value("Date"));
    std::tm date{};
    in >> std::get_time(&date, "%a, %d %b %Y %H:%M:%S");
    return in.fail() ? std::time(nullptr) : timegm(&date);
}

// Promises the whole text and sends half of it.
void sendHalf(std::string text, httplib::Response& response)
{
    if (text.empty()) text = " ";
    const std::size_t size = text.size();
    response.set_content_provider(size, "text/plain",
                                  [text](std::size_t, std::size_t, httplib::DataSink& sink) {
                                      sink.write(text.data(), text.size() / 2);
                                      return false;
                                  });
}

// Ends the reply at any byte, or puts nonsense in place of one value.
void garble(std::string& reply, std::mt19937& random)
{
    constexpr const char* kNonsense[] = {"", "0", "-1", "x", "99999", "4294967295", ",", "@"};
    const std::size_t at = random() % (reply.size() + 1);
    if (random() % 2 == 0) return reply.resize(at);
    const std::size_t begin = reply.find_last_of(",@", at) + 1;  // 0 in the first value
    reply.replace(begin, reply.find_first_of(",@", begin) - begin,
                  kNonsense[random() % std::size(kNonsense)]);
}

// Leaves a bare "OK", or the result code with or without a comma.
void shorten(std::string& reply, std::mt19937& random)
{
    const std::string code = reply.substr(0, reply.find(','));
    const std::string rests[] = {"OK", code, code + ","};
    reply = rests[random() % std::size(rests)];
}

// A list is empty if all its fields are: its count, and zeros that no game reads. Settings stay
// whole, since the game skips the empty row that closes some of them.
void leaveOutEmpties(const std::string& path, Fields& fields)
{
    if (path.ends_with("/setting.php")) return;
    const bool isList = path.find("select") != path.npos || path.find("list") != path.npos;
    const auto isNothing = [](const std::string& field) { return field.empty() || field == "0"; };
    if (isList && std::ranges::all_of(fields, isNothing))
        fields.resize(std::min<std::size_t>(fields.size(), 1));
    for (std::string& field : fields) {
        field.resize(field.find_last_not_of('@') + 1);
    }
    while (fields.size() > 1 && fields.back().empty()) {
        fields.pop_back();
    }
}

// The scripts that stay open during maintenance: the game learns of it from the first two, and a
// store must still learn that its order was booked before.
bool isAlwaysOpen(const std::string& path)
{
    return path == "/define/index.php" || path.starts_with("/mainte/") ||
           path.starts_with(kSettlements);
}

}  // namespace

Server::Server(Options options)
    : _options(std::move(options)),
      _data(_options.data),
      _players(_options.players, _data, _options.newcomer),
      _random(_options.seed),
      _http(std::make_unique<httplib::Server>())
{
    _http->set_keep_alive_max_count(1);  // otherwise the server takes five seconds to stop
    _http->set_tcp_nodelay(true);
    // Without SO_REUSEPORT, by which httplib lets two servers share a port and its requests.
    _http->set_socket_options([](int socket) {
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    _http->Get(".*", [this](const httplib::Request& request, httplib::Response& response) {
        handle(request, "", response);
    });
    // The body is read by hand: httplib refuses forms as long as some error reports.
    _http->Post(".*", [this](const httplib::Request& request, httplib::Response& response,
                             const httplib::ContentReader& read) {
        std::string body;
        read([&body](const char* bytes, std::size_t size) {
            body.append(bytes, size);
            return true;
        });
        handle(request, body, response);
    });
    const int port = _options.port == 0                          ? _http->bind_to_any_port(kHost)
                     : _http->bind_to_port(kHost, _options.port) ? _options.port
                                                                 : -1;
    if (port < 0) return;
    _address = std::string(kHost) + ":" + std::to_string(port);
    _data.setAddress(_address);
    _thread = std::thread([this] { _http->listen_after_bind(); });
    while (!_http->is_running()) {  // stop() has no effect before that
        std::this_thread::yield();
    }
}

Server::~Server()
{
    {
        const std::lock_guard lock(_mutex);
        _ended = true;
        _ending.notify_all();
    }
    if (!_thread.joinable()) return;
    _http->stop();
    _thread.join();
}

void Server::spoil(const std::string& path, Trouble trouble)
{
    const std::lock_guard lock(_mutex);
    _troubles[path] = std::move(trouble);
}

void Server::heal(const std::string& path)
{
    const std::lock_guard lock(_mutex);
    _troubles.erase(path);
}

void Server::spoilAtRandom(unsigned oneIn, bool garbles)
{
    const std::lock_guard lock(_mutex);
    _spoilsOneIn = oneIn;
    _garbles = garbles;
}

void Server::writeSparingly()
{
    const std::lock_guard lock(_mutex);
    _writesSparingly = true;
}

std::vector<Request> Server::requests(const std::string& path) const
{
    const std::lock_guard lock(_mutex);
    std::vector<Request> found;
    std::copy_if(_requests.begin(), _requests.end(), std::back_inserter(found),
                 [&](const Request& request) { return path.empty() || request.path == path; });
    return found;
}

std::optional<std::string> Server::ask(const std::string& path, const std::string& form,
                                       std::time_t now)
{
    const std::lock_guard lock(_mutex);
    _requests.push_back({path, form});
    const Trouble trouble = takeTrouble(path);
    std::optional<std::string> body = spoiledBody(trouble);
    if (!body) body = runScript(path, form, now);
    if (body) spoilText(*body, trouble);
    return trouble.cut ? std::nullopt : body;
}

Table Server::table(const std::string& name, std::time_t now)
{
    const std::lock_guard lock(_mutex);
    if (!name.starts_with(kPlayersTable)) return _data.table(name, now);
    return _players.latest(now).table(name.substr(kPlayersTable.size()));
}

void Server::setTable(const std::string& name, Table rows, std::time_t now)
{
    const std::lock_guard lock(_mutex);
    rows = _data.workedOut(std::move(rows), now);
    if (!name.starts_with(kPlayersTable)) return _data.replace(name, std::move(rows));
    _players.latest(now).table(name.substr(kPlayersTable.size())) = std::move(rows);
    _players.save();
}

std::optional<std::string> Server::spoiledBody(const Trouble& trouble) const
{
    if (!trouble.refusal.code.empty()) return compose(trouble.refusal.code, trouble.refusal.fields);
    if (trouble.status != 200) return trouble.body.value_or("");
    return trouble.body;
}

Trouble Server::takeTrouble(const std::string& path)
{
    const bool isUnlucky =
        _spoilsOneIn != 0 && path.ends_with(".php") && _random() % _spoilsOneIn == 0;
    const auto found = _troubles.find(path);
    if (found == _troubles.end()) {
        Trouble trouble = isUnlucky ? anyTrouble() : Trouble();
        // A store takes a refusal for "not booked", so no server may refuse what it has booked.
        if (path.starts_with(kSettlements)) trouble.refusal = {};
        return trouble;
    }
    const Trouble trouble = found->second;
    if (trouble.times > 0 && --found->second.times == 0) _troubles.erase(found);
    return trouble;
}

Trouble Server::anyTrouble()
{
    const Trouble troubles[] = {{.refusal = {"PARAM_ERROR", {"busy"}}},
                                {.cut = true},
                                {.shortened = true},
                                {.clipped = true},
                                {.garbled = true}};
    return troubles[_random() % (std::size(troubles) - (_garbles ? 0 : 1))];
}

void Server::spoilText(std::string& reply, const Trouble& trouble)
{
    const std::string success = _data.define("SERVER_RETURN_CODE_SUCCESS");
    if (reply == success || reply.starts_with(success + ",")) {
        if (trouble.shortened) shorten(reply, _random);
        if (trouble.clipped) reply.resize(std::min(reply.rfind('@'), reply.size()));
    }
    if (trouble.garbled) garble(reply, _random);
}

void Server::handle(const httplib::Request& request, const std::string& form,
                    httplib::Response& response)
{
    std::unique_lock lock(_mutex);
    _requests.push_back({request.path, form});
    const Trouble trouble = takeTrouble(request.path);
    const bool isPage = request.method == "GET" && request.path.ends_with(".php");
    std::optional<std::string> body = spoiledBody(trouble);
    if (!body && request.method == "POST")
        body = runScript(request.path, form, timeOf(request));
    else if (!body && isPage)
        body = webPage(_data, request.path, request.get_param_value("id"),
                       request.get_param_value("beginner_flg") != "0", timeOf(request));
    else if (!body)
        body = download(_options.resources, request.path);
    if (body) spoilText(*body, trouble);
    response.status = body ? trouble.status : 404;

    _ending.wait_for(lock, trouble.delay, [this] { return _ended; });
    if (trouble.cut)
        sendHalf(body.value_or(""), response);
    else
        response.set_content(body.value_or(""), isPage ? "text/html" : "text/plain");
}

std::optional<std::string> Server::runScript(const std::string& path, const std::string& form,
                                             std::time_t now)
{
    const Table maintenance = _data.table("maintenance", now);
    if (!maintenance.empty() && !isAlwaysOpen(path)) return compose("MAINTENANCE", maintenance[0]);
    const auto script = scripts().find(path);
    if (script == scripts().end()) return std::nullopt;
    try {
        Call call(form, _data, _players, now, _random);
        Fields fields = script->second(call);
        _players.save();
        return write(path, std::move(fields));
    } catch (const Refusal& refusal) {
        _players.undo();
        return compose(refusal.code, refusal.fields);
    } catch (const std::exception& error) {  // a value that the script needs is missing
        _players.undo();
        log("%s: %s", path.c_str(), error.what());
        return compose("PARAM_ERROR", {"a value is missing"});
    }
}

std::string Server::write(const std::string& path, Fields fields) const
{
    if (!_writesSparingly) return compose("SUCCESS", fields);
    leaveOutEmpties(path, fields);
    return compose("SUCCESS", fields) + "\n";
}

std::string Server::compose(const std::string& code, const Fields& fields) const
{
    std::string reply = _data.define("SERVER_RETURN_CODE_" + code);
    for (const std::string& field : fields) {
        reply += "," + field;
    }
    return reply;
}

}  // namespace standin
