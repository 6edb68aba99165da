#include <getopt.h>
#include <poll.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>

#include "standin/server/Log.h"
#include "standin/server/Server.h"

namespace {

constexpr option kOptions[] = {
    {"port", required_argument, nullptr, 'p'},
    {"players", required_argument, nullptr, 'f'},
    {"player", required_argument, nullptr, 'n'},
    {"seed", required_argument, nullptr, 's'},
    {},
};

bool readOptions(int count, char** arguments, standin::Server::Options& options)
{
    for (int found; (found = getopt_long(count, arguments, "", kOptions, nullptr)) != -1;) {
        switch (found) {
            case 'p':
                options.port = std::atoi(optarg);
                break;
            case 'f':
                options.players = optarg;
                break;
            case 'n':
                options.newcomer = optarg;
                break;
            case 's':
                options.seed = static_cast<std::uint32_t>(std::atol(optarg));
                break;
            default:
                return false;
        }
    }
    return optind == count;
}

// Waits until the process that reads the address has gone, so that the server ends with the game,
// however the game ends.
void waitForReader()
{
    pollfd output{STDOUT_FILENO, 0, 0};
    while (poll(&output, 1, -1) < 1 || !(output.revents & (POLLERR | POLLHUP))) {
    }
}

}  // namespace

int main(int count, char** arguments)
{
    standin::Server::Options options;
    if (!readOptions(count, arguments, options)) {
        std::fprintf(stderr, "Options: --port N, --players FOLDER, --player TEMPLATE, --seed N\n");
        return 2;
    }
    const standin::Server server(options);
    if (server.address().empty()) {
        standin::log("Can't listen on port %d", options.port);
        return 1;
    }
    std::puts(server.address().c_str());
    std::fflush(stdout);
    waitForReader();
    return 0;
}
