#include "standin/server/Kinds.h"
#include "standin/server/Log.h"
#include "standin/server/Scripts.h"

namespace standin {

namespace {

// Logs the game's report of a faulty reply from this server.
Fields readErrorReport(Call& call)
{
    log("The game reports from %s:%s: %s", call.field("file").c_str(), call.field("line").c_str(),
        call.field("error").substr(0, 200).c_str());
    return {};
}

}  // namespace

Scripts newsScripts()
{
    const Joints master{.columns = "\t", .rows = "\n"};
    return {
        {"/define/index.php", fields("0 define")},
        {"/define/debug.php", fields("0 define-player")},
        {"/system/time.php", fields("time")},
        {"/error_report/insert.php", readErrorReport},
        // Statistics, and the device's address for push messages: no reply depends on either.
        {"/data_mining/aggregate_member_change.php", fields("")},
        {"/data_mining/create_item.php", fields("")},
        {"/data_mining/forget_num.php", fields("")},
        {"/data_mining/forget_num_free.php", fields("")},
        {"/data_mining/make_money_type.php", fields("")},
        {"/data_mining/tutorial_skip.php", fields("")},
        {"/user_setting/set_push_reg_id.php", fields("")},

        {"/setting/setting.php", fields("settings/{ini_no}")},
        {"/setting/setting_broadcast.php",
         tables("settings", "ini_no", {.columns = "@", .rows = "#-#"})},
        {"/gacha/setting.php", fields("summon-odds")},

        {"/info/info.php", fields("#notices notices")},
        {"/campaign/campaign.php", fields("0 campaigns")},
        {"/contents_banner/get_data.php", fields("#banners banners banner-carousel")},
        {"/mainte/get_data.php", fields("#maintenance-banners maintenance-banners")},
        {"/mainte/mainteResult.php", fields("#maintenance")},
        {"/settlement/get_ini_data.php", fields("#stone-prices stone-prices")},
        {"/settlement/get_app_pack.php", fields("#packs packs")},

        {"/csv/master.php", tables("master", "master_no", master)},
        {"/csv/master_broadcast.php", tables("master", "master_no", master)},
        {"/csv/csv.php", tables("levels", "csv_no", master)},
        {"/csv/csv_broadcast.php", tables("levels", "csv_no", master)},
    };
}

}  // namespace standin
