#include "Gallery.h"

#include <cstdio>
#include <cstring>
#include <vector>

#include "Classes/Launch.h"
#include "app/Run.h"

namespace {

constexpr engine::Color kWall{52, 44, 70};

std::vector<const Entry*>& entries()
{
    static std::vector<const Entry*> entries;
    return entries;
}

// An application that shows one entry in place of the game.
class Show : public engine::Application
{
public:
    explicit Show(const Entry& entry) : _entry(entry) {}

    bool launched() override
    {
        fitDisplay();
        const auto scene = engine::make<engine::Layer>();
        scene->add(engine::make<engine::ColorLayer>(kWall, 255));
        _entry.build(*scene);
        engine::director().replace(scene);
        return true;
    }
    void toBackground() override { engine::director().pause(); }
    void toForeground() override { engine::director().resume(); }

private:
    const Entry& _entry;
};

int show(const Entry& entry, const std::vector<std::string>& arguments)
{
    std::string complaint;
    auto options = app::readOptions(arguments, complaint);
    if (!options) {
        std::fputs(complaint.c_str(), stderr);
        return 2;
    }
    options->player = "gallery";  // leaves the player's own files alone
    Show show(entry);
    return app::run(*options, [&](int, int) -> engine::Application& {
        show.launched();
        return show;
    });
}

}  // namespace

// The sanitizer asks for the leaks that it shall not report: OpenSSL has some of its own.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libcrypto";
}

Entry::Entry(const char* name, void (*build)(engine::Layer& scene)) : name(name), build(build)
{
    entries().push_back(this);
}

int main(int count, char** arguments)
{
    for (const Entry* entry : entries()) {
        if (count > 1 && std::strcmp(arguments[1], entry->name) == 0)
            return show(*entry, {arguments + 2, arguments + count});
    }
    const bool lists = count == 2 && std::strcmp(arguments[1], "--list") == 0;
    if (!lists) std::fputs("Usage: gallery NAME [options of the game]. There are:\n", stderr);
    for (const Entry* entry : entries()) {
        std::puts(entry->name);
    }
    return lists ? 0 : 2;
}
