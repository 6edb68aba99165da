#include "Classes/Adventure/Departure/EntryProtocol.h"

#include <algorithm>
#include <sstream>

#include "GameLibs/UserData/Rules/PartySkills.h"
#include "GameLibs/UserData/Rules/RunCode.h"
#include "GameLibs/UserData/UserData.h"
#include "engine/Log.h"

namespace {

// Effect types of skills. Each type's request fields are listed by sub-kind, from 1.
constexpr int kStageBonusSkill = 23;
constexpr const char* kStageBonusFields[] = {"skill_permil", "skill_exp", "skill_gold",
                                             "skill_drop",   "skill_atk", "skill_strength",
                                             "skill_gauge"};
constexpr int kRewardSkill = 25;
constexpr const char* kFactorFields[] = {"skill_exp_up", "skill_drop_up", "skill_gold_up"};

enum ReplyField : std::size_t { kEntryNumbers = 1, kHero, kStageBonus, kEntryCount, kFirstStage };

template <std::size_t N>
void combine(std::array<float, N>& values, const PartySkills& skills,
             PartySkills::Combination combination, int effect)
{
    int subKind = 0;
    for (float& value : values) {
        value = skills.getSkillProsessVariation(combination, effect, ++subKind)[0];
    }
}

template <std::size_t N>
void writeFields(std::ostream& out, const char* const (&names)[N],
                 const std::array<float, N>& values)
{
    for (std::size_t i = 0; i < N; ++i) {
        out << '&' << names[i] << '=' << values[i];
    }
}

}  // namespace

EntrySkills findEntrySkills(const PartySkills& skills)
{
    EntrySkills found;
    combine(found.stageBonus, skills, PartySkills::Sum, kStageBonusSkill);
    combine(found.factors, skills, PartySkills::Product, kRewardSkill);
    return found;
}

std::string entryFields(const UserAdventureData& run, const EntrySkills& skills)
{
    std::ostringstream out;
    out << "&param=" << run.selectDungeonId;
    if (run.guestData.friendFlag) out << "&union_own_id=" << run.guestData.ownId;
    out << "&guest_monster_id=" << run.guestData.leader.monsterId
        << "&monsters_quest_flg=" << (run.monstersQuestFlag ? 1 : 0)
        << "&tribe_id=" << (run.monstersQuestFlag ? run.monstersQuestTribe : 0);
    if (std::ranges::any_of(skills.stageBonus, [](float value) { return value != 0; }))
        writeFields(out, kStageBonusFields, skills.stageBonus);
    writeFields(out, kFactorFields, skills.factors);
    return out.str();
}

// After the stages, whose parts are joined by "_", comes the quest's field, which may be empty.
bool isWholeEntry(const Reply& reply)
{
    const std::size_t questField = reply.size() - 1;
    return questField > kFirstStage && reply.text(questField).find('_') == std::string_view::npos;
}

void readEntry(const Reply& reply, UserData& user)
{
    UserAdventureData& run = user.adventure.adventureData;
    const std::size_t questField = reply.size() - 1;

    std::string code(reply.text(kEntryNumbers));
    code.append(",").append(reply.text(kHero));
    for (std::size_t i = kFirstStage; i < questField; ++i) {
        code.append(",").append(reply.text(i));
    }
    engine::log("EntryReturnCode:%s", code.c_str());
    readRunCode(std::move(code), run);
    run.stageBonus = stageBonusOf(reply.number(kStageBonus));

    if (run.monstersQuestFlag) {
        const Row quest = reply.list(questField, "@");
        user.monstersQuest.setEntries(quest.id(0), quest.id(1), quest.id(2));
    } else if (user.master.areas.find(run.selectAreaId).entryLimit != 0) {
        user.adventure.adventureLimits[run.selectAreaId] = reply.number(kEntryCount);
    }
}
