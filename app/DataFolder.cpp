#include "app/DataFolder.h"

#include <SDL.h>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>

#include "engine/Files.h"

namespace app {

namespace files = engine::files;

namespace {

// Two flags of four bytes each: this is the first launch, and the opening is still to come.
constexpr char kStartupFile[] = "6.dat";
constexpr std::size_t kStartupBytes = 8;

// Returns "" where the user has no home.
std::string homeFolder(const std::string& name)
{
    char* const home = SDL_GetPrefPath("tarnwick", "velnor");
    const std::string path = home ? home + name : "";
    SDL_free(home);
    return path;
}

// A player who begins with a past isn't led through the opening and the naming.
void markOpeningSeen()
{
    const std::string path = files::writableFolder() + kStartupFile;
    if (!files::size(path)) files::write(path, std::string(kStartupBytes, '\0'));
}

}  // namespace

DataFolder::DataFolder(const Options& options)
{
    std::string path = options.data;
    if (path.empty() && options.headless) {
        std::error_code error;
        std::string name = std::filesystem::temp_directory_path(error) / "velnor-XXXXXX";
        if (!error && mkdtemp(name.data())) path = _fresh = name;
    } else if (path.empty()) {
        // An account's number belongs to somebody else on another server.
        path = homeFolder(options.server.empty() ? options.player : options.server);
    }
    if (path.empty()) return;  // it would mean the current folder, whose files aren't the game's
    files::makeFolder(path);
    files::setWritableFolder(path);
    // The system lets go of the lock when the game ends, however it ends.
    _lock = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    _isInUse = _lock >= 0 && flock(_lock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
    if (_isInUse) return;
    const std::string trial = files::writableFolder() + "trial.txt";
    _isWritable = files::write(trial, "") && files::remove(trial);
    if (!options.player.empty() && options.player != "new") markOpeningSeen();
}

DataFolder::~DataFolder()
{
    if (_lock >= 0) close(_lock);
    std::error_code error;
    if (!_fresh.empty()) std::filesystem::remove_all(_fresh, error);
}

}  // namespace app
