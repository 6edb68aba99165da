#include "Classes/MasterData/AvatarMaster.h"

AvatarMaster::AvatarMaster() : MasterTable("AvatarMaster", 10)
{
}

_AvatarData AvatarMaster::read(const Row& row) const
{
    return {
        .id = row.id(0),
        .name = std::string(row.text(1)),
        .text = row.lines(2),
        .rarity = row.number(3),
        .skillId = row.number(4),
        .power = row.number(5),
        .chargeSeconds = row.number(6),
        .skillName = std::string(row.text(7)),
        .urSkillId = row.number(8),
    };
}
