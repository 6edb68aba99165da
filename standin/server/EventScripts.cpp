#include "standin/server/Kinds.h"
#include "standin/server/Scripts.h"

namespace standin {

Scripts eventScripts()
{
    return {
        {"/event_adventure/list.php", fields("#events/current events/current")},
        {"/event_adventure/all_list.php", fields("#events/all events/all")},
        {"/event_adventure/dialog.php", scenes("events/talks/{event_id}")},
        {"/user_event_adventure/check_event_entry.php", fields("")},
        {"/user_event_ranking/get_tradelist.php", fields("events/trades/{event_id}")},
    };
}

}  // namespace standin
