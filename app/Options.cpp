#include "app/Options.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <filesystem>
#include <iomanip>
#include <sstream>

#include "standin/Paths.h"

namespace app {

namespace {

template <class Number>
bool readNumber(const std::string& text, Number& number)
{
    const char* const end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, number);
    return error == std::errc() && rest == end;
}

bool readText(const std::string& text, std::string& value)
{
    value = text;
    return !text.empty();
}

bool readFolder(const std::string& text, std::string& folder)
{
    std::error_code error;
    folder = text;
    return std::filesystem::is_directory(text, error);
}

bool readServer(const std::string& text, std::string& server)
{
    const auto isPart = [](unsigned char c) { return std::isalnum(c) || c == '.' || c == '-'; };
    const auto colon = text.find(':');
    const std::string host = text.substr(0, colon);
    std::uint16_t port = 0;
    server = text;
    return !host.empty() && std::all_of(host.begin(), host.end(), isPart) &&
           (colon == std::string::npos || readNumber(text.substr(colon + 1), port));
}

bool readPlayer(const std::string& text, std::string& player)
{
    player = text;
    return text.find('/') == text.npos &&
           std::filesystem::exists(paths::kServerData + ("/players/" + text + ".txt"));
}

bool readSize(const std::string& text, std::optional<engine::Size>& size)
{
    const auto x = text.find('x');
    int width = 0;
    int height = 0;
    if (x == std::string::npos || !readNumber(text.substr(0, x), width) ||
        !readNumber(text.substr(x + 1), height))
        return false;
    size = {static_cast<float>(width), static_cast<float>(height)};
    constexpr int kLargest = 8192;
    return width > 0 && height > 0 && width <= kLargest && height <= kLargest;
}

bool readClock(const std::string& text, std::optional<std::time_t>& clock)
{
    std::tm date{};
    date.tm_isdst = -1;
    std::istringstream in(text);
    in >> std::get_time(&date, "%Y-%m-%d %H:%M:%S");
    if (in.fail() || in.peek() != EOF) return false;
    clock = std::mktime(&date);
    return true;
}

struct Choice
{
    const char* name;
    const char* value;  // nothing for a switch
    const char* meaning;
    bool (*read)(const std::string& text, Options& options);
};

constexpr Choice kChoices[] = {
    {"--server", "HOST[:PORT]", "the game server; one that stands in by default",
     [](const std::string& text, Options& o) { return readServer(text, o.server); }},
    {"--player", "NAME", "the template in standin/data/players; new by default",
     [](const std::string& text, Options& o) { return readPlayer(text, o.player); }},
    {"--resources", "DIR", "searched before the built resources",
     [](const std::string& text, Options& o) { return readFolder(text, o.resources); }},
    {"--data", "DIR",
     "the game's own files; by default the template's or server's folder, headless a fresh one",
     [](const std::string& text, Options& o) { return readText(text, o.data); }},
    {"--size", "WxH", "of the frame in pixels; by default 640x960, or what fits the screen",
     [](const std::string& text, Options& o) { return readSize(text, o.size); }},
    {"--headless", nullptr, "no window, and no waiting between frames",
     [](const std::string&, Options& o) { return o.headless = true; }},
    {"--verbose", nullptr, "prints all that the game does, not only warnings and errors",
     [](const std::string&, Options& o) { return o.verbose = true; }},
    {"--frames", "N", "ends after so many frames; a headless run after its taps, or a second",
     [](const std::string& text, Options& o) {
         return readNumber(text, o.frames) && o.frames > 0;
     }},
    {"--shot", "FILE.png", "a picture of the last frame",
     [](const std::string& text, Options& o) { return readText(text, o.shot); }},
    {"--tree", "FILE", "the last frame's visible nodes, a line each",
     [](const std::string& text, Options& o) { return readText(text, o.tree); }},
    {"--taps", "FILE", "fingers and keys from a file",
     [](const std::string& text, Options& o) { return readText(text, o.taps); }},
    {"--clock", "\"YYYY-MM-DD hh:mm:ss\"", "when a headless run begins, now by default",
     [](const std::string& text, Options& o) { return readClock(text, o.clock); }},
    {"--seed", "N", "where a headless run's random numbers start",
     [](const std::string& text, Options& o) { return readNumber(text, o.seed.emplace()); }},
    {"--help", nullptr, "prints this list",
     [](const std::string&, Options& o) { return o.help = true; }},
};

}  // namespace

std::string listOptions(const std::string& sentence)
{
    std::ostringstream out;
    out << sentence << "\n\nOptions:\n";
    for (const Choice& choice : kChoices) {
        const std::string usage =
            std::string(choice.name) + (choice.value ? std::string(" ") + choice.value : "");
        out << "  " << std::left << std::setw(33) << usage << choice.meaning << '\n';
    }
    return out.str();
}

std::optional<Options> readOptions(const std::vector<std::string>& arguments,
                                   std::string& complaint)
{
    Options options;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string& name = arguments[i];
        const auto* const choice = std::find_if(std::begin(kChoices), std::end(kChoices),
                                                [&](const Choice& c) { return name == c.name; });
        if (choice == std::end(kChoices)) {
            complaint = listOptions("There is no option " + name + ".");
            return std::nullopt;
        }
        std::string value;
        if (choice->value) {
            if (++i == arguments.size()) {
                complaint = listOptions(name + " needs a value: " + choice->value + ".");
                return std::nullopt;
            }
            value = arguments[i];
        }
        if (!choice->read(value, options)) {
            complaint = listOptions(name + " can't be \"" + value + "\": " + choice->value + ".");
            return std::nullopt;
        }
    }
    if (options.server.empty() && options.player.empty()) options.player = "new";
    return options;
}

}  // namespace app
