#include "tests/app/played/RealGame.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <fstream>
#include <thread>

#include "standin/Paths.h"

namespace {

constexpr std::chrono::seconds kLongestRun{60};
constexpr int kKilled = -1;

// The path of a test's file beside the phone's folder, where the game can't touch it.
std::filesystem::path beside(const std::filesystem::path& phone, const char* name)
{
    return phone.string() + name;
}

int count(const std::string& text, const std::string& part)
{
    int found = 0;
    for (auto at = text.find(part); at != text.npos; at = text.find(part, at + part.size())) {
        ++found;
    }
    return found;
}

}  // namespace

RealGame::~RealGame()
{
    for (const char* file : {".taps", ".tree", ".console"}) {
        std::filesystem::remove(beside(phone, file));
    }
}

std::string RealGame::shot(const std::string& name)
{
    const std::string file = shotFile(name);
    return file.empty() ? "" : "0 shot " + file + "\n";
}

void RealGame::play(const std::string& taps, std::source_location caller)
{
    const testing::ScopedTrace played(caller.file_name(), static_cast<int>(caller.line()), taps);
    const auto script = beside(phone, ".taps");
    const auto tree = beside(phone, ".tree");
    std::ofstream(script) << taps;
    EXPECT_EQ(start({"--taps", script, "--tree", tree}), 0) << _console;
    _tree = standin::readFile(tree).value_or("");
}

void RealGame::playUntilKilled(const std::string& path, int signal)
{
    const int expected = signal == SIGKILL ? kKilled : 128 + signal;  // as Java ends
    EXPECT_EQ(start({"--frames", "1000000"}, path, signal), expected) << _console;
}

// Returns the program's exit code.
int RealGame::start(const std::vector<std::string>& options, const std::string& killedAt,
                    int signal)
{
    const std::pair<const char*, std::string> settings[] = {
        {"--server", server.address()},   {"--data", phone},
        {"--player", beginning().player}, {"--size", beginning().tall ? "640x1136" : "640x960"},
        {"--clock", beginning().clock},   {"--seed", std::to_string(beginning().seed)},
    };
    std::vector<std::string> words{paths::kStartScript, "--headless", "--verbose"};
    for (const auto& [name, value] : settings) {
        words.insert(words.end(), {name, value});
    }
    words.insert(words.end(), options.begin(), options.end());
    std::vector<char*> arguments;
    for (std::string& word : words) {
        arguments.push_back(word.data());
    }
    arguments.push_back(nullptr);

    const std::string console = beside(phone, ".console");
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, STDOUT_FILENO, console.c_str(),
                                     O_WRONLY | O_CREAT | O_TRUNC | O_APPEND, 0600);
    posix_spawn_file_actions_adddup2(&files, STDOUT_FILENO, STDERR_FILENO);
    pid_t game = 0;
    const int fault =
        posix_spawn(&game, paths::kStartScript, &files, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    if (fault != 0) return fault;

    const int before = killedAt.empty() ? 0 : asked(killedAt);
    const auto limit = std::chrono::steady_clock::now() + kLongestRun;
    int status = 0;
    while (waitpid(game, &status, WNOHANG) == 0) {
        const bool isDue = !killedAt.empty() && asked(killedAt) > before;
        const bool isLate = std::chrono::steady_clock::now() > limit;
        if (isDue || isLate) kill(game, isLate ? SIGKILL : signal);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    _console = standin::readFile(console).value_or("");
    return WIFEXITED(status) ? WEXITSTATUS(status) : kKilled;
}

int RealGame::sees(const std::string& caption) const
{
    return count(_tree, '"' + caption + '"');
}

int RealGame::said(const std::string& text) const
{
    return count(_console, text);
}
