#include "standin/server/Scripts.h"

namespace standin {

const Scripts& scripts()
{
    static const Scripts all = [] {
        Scripts scripts;
        for (Scripts area :
             {newsScripts(), eventScripts(), playerScripts(), monsterScripts(), workshopScripts(),
              adventureScripts(), dungeonScripts(), othersScripts(), giftScripts(), shopScripts(),
              summonScripts(), laterScripts()}) {
            scripts.merge(area);
        }
        return scripts;
    }();
    return all;
}

}  // namespace standin
