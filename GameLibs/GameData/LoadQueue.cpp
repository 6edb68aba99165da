#include "GameLibs/GameData/LoadQueue.h"

void LoadQueue::start(const Tables& tables, bool ignoresCommonProcessing)
{
    _waiting.assign(tables.begin(), tables.end());
    _total = tables.size();
    _ignoresCommonProcessing = ignoresCommonProcessing;
    selectFirst();
}

bool LoadQueue::check()
{
    while (!_waiting.empty() && _waiting.front()->checkSelect()) {
        _waiting.pop_front();
        selectFirst();
    }
    return _waiting.empty();
}

void LoadQueue::selectFirst()
{
    if (!_waiting.empty()) _waiting.front()->select(_ignoresCommonProcessing);
}
