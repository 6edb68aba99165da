#include "GameLibs/UserData/UserMonstersQuest.h"

namespace {

// The records of a field; a player without any is told as "0".
std::vector<Row> records(const Reply& reply, std::size_t field)
{
    return reply.number(field) == 0 ? std::vector<Row>() : reply.rows(field, "_", "@");
}

}  // namespace

void UserMonstersQuest::read(const Reply& reply)
{
    _progress.clear();
    for (const Row& record : records(reply, 1)) {
        const unsigned tribe = record.id(1);
        _progress[tribe] = {tribe, record.id(2), record.flag(3)};
    }
    _stages.clear();
    for (const Row& record : records(reply, 2)) {
        const unsigned tribe = record.id(1);
        const unsigned difficulty = record.id(2);
        _stages[tribe][difficulty] = {tribe, difficulty, record.id(3), record.id(4)};
    }
}

bool UserMonstersQuest::checkCheckMonstersQuestReleaseData()
{
    return _release.check([](const Reply&) {});
}
