#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

Fields registerPlayer(Call& call)
{
    const std::uint32_t id = call.players.nextId();
    call.players.player(id, call.now);
    return {std::to_string(id)};
}

}  // namespace

Scripts playerScripts()
{
    return {
        {"/regist/regist.php", registerPlayer},
        {"/user_data/select.php", selectColumns("user_data")},
        {"/user_data/update.php", updateColumns("user_data")},
        {"/user_chara/select.php", selectColumns("user_chara")},
        {"/user_chara/update.php", updateColumns("user_chara")},
        {"/user_setting/select.php", selectColumns("user_setting")},
        {"/user_setting/update.php", updateColumns("user_setting")},
        {"/user_apppack/select.php", fields("#player/packs player/packs")},
    };
}

}  // namespace standin
