#pragma once

#include "Classes/MasterData/MasterData.h"
#include "GameLibs/Common/Summon/SummonReveal.h"
#include "GameLibs/Core/DefineData.h"
#include "GameLibs/Stage/WalkIn.h"

// The cast, the timing and the rarity rules that the two source files of SummonReveal share.
namespace reveal {

// A ten-pull's monsters take the slots from kMonster on.
enum Slot { kHero = 1, kSteward, kMerchant, kMonster };

inline constexpr int kCharacterZ = 4;
inline constexpr Cast kHeroCast{
    .id = Cast::kHero, .slot = kHero, .at = {-183, 6}, .z = kCharacterZ};
inline constexpr Cast kStewardCast{.id = attendant::kSteward,
                                   .slot = kSteward,
                                   .at = {-199, 32},
                                   .z = kCharacterZ,
                                   .weapon = attendant::kStewardWeapon};
inline constexpr Cast kMerchantCast{.id = attendant::kMerchant,
                                    .slot = kMerchant,
                                    .at = {59, 6},
                                    .z = kCharacterZ,
                                    .facesLeft = true};
inline constexpr float kBackOffSpeed = 0.5f;  // points a frame

// The numbers of the pictures "throwItem4.png" and so on.
enum ThrownItem { kCoin = 4, kStone, kShiningStone, kEventToken };
// In points from the thrower's position.
inline constexpr engine::Vec kMerchantsHand{20, 10};
inline constexpr engine::Vec kHerosHand{100, 10};

inline constexpr int kThrowFrame = 30;
inline constexpr int kWindUpFrames = 10;  // from the start of a throw until the item flies
// The single and the ten-pull reveal count their frames anew from this one, half a second after the
// throw. The two below are of that second count.
inline constexpr int kAfterThrow = 45;
inline constexpr int kFlashFrame = 10;  // SummonLight's own frame 0
inline constexpr int kPillarFrame = 57;

inline const _CharacterData& monsterOf(const LotResult& result)
{
    return MasterData::getInstance().monsters.find(result.monsterId);
}

inline bool isHighRarity(int rarity)
{
    return rarity == define("MONSTER_RARITY_TYPE_SUPER_RARE") ||
           rarity >= define("MONSTER_RARITY_TYPE_ULTRA_RARE");
}

inline SummonLight::Hue hueOf(int rarity)
{
    if (rarity == define("MONSTER_RARITY_TYPE_RARE")) return SummonLight::Yellow;
    if (rarity == define("MONSTER_RARITY_TYPE_HIGH_RARE")) return SummonLight::Red;
    return isHighRarity(rarity) ? SummonLight::Rainbow : SummonLight::Blue;
}

}  // namespace reveal
