#include "standin/server/Log.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

constexpr const char* kPaths[] = {
    // beginners

    // adventure

    // battle

    // land

    // picture book

    // summons

    // purchases
    "/settlement/google_play/create_dev_payload.php",
    "/settlement/google_play/delete_dev_payload.php",

    // slots

    // serial codes

    // cheers
};

}  // namespace

Scripts laterScripts()
{
    Scripts scripts;
    for (const std::string path : kPaths) {
        scripts[path] = [path](Call&) {
            log("%s isn't built yet: it answers success", path.c_str());
            return Fields();
        };
    }
    return scripts;
}

}  // namespace standin
