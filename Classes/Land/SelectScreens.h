#pragma once

#include "Classes/Land/LandParts.h"
#include "Classes/Land/MonsterPickScreen.h"

// The lists that choose a monster for fusion, evolution, a new skill or a new style. Each hands its
// choice over in UserLand.

// The base of a fusion: any monster below its plus cap.
class SelectBase : public MonsterListScreen
{
public:
    SelectBase();

private:
    void viewSelectMonster(unsigned uniqueId) override;
};

// The materials of a fusion: monsters of the base's rarity.
class SelectCompose : public MonsterPickScreen
{
public:
    SelectCompose();

private:
    bool isListed(const _UserMonsterData& monster) const override;
    bool isTaken(unsigned uniqueId) const override;
    SelectUtil::Marks marksOf(unsigned uniqueId) const override;
    std::int64_t goldOfPicks() const override;
    void pushOkButton() override;
    void pushReturnButton() override;
};

// The base of an evolution: a monster that has a recipe now.
class SelectEvol : public MonsterListScreen
{
public:
    SelectEvol();
    void init() override;

private:
    bool isListed(const _UserMonsterData& monster) const override;
    void viewSelectMonster(unsigned uniqueId) override;
    void pushReturnButton() override;
    SelectUtil::Marks marksOf(unsigned uniqueId) const override;
    std::vector<unsigned> recipesOf(const _UserMonsterData& monster) const;
};

// The monster that gets another special skill.
class SelectSpecial : public MonsterListScreen
{
public:
    SelectSpecial();

private:
    void viewSelectMonster(unsigned uniqueId) override;
};

// The monster that gets another style. The screen also reloads the log of obtained monsters, which
// decides the styles on offer.
class SelectStyle : public MonsterListScreen
{
public:
    SelectStyle();
    void init() override;
    void proc() override;

private:
    void viewSelectMonster(unsigned uniqueId) override;
    void openDetail(unsigned uniqueId) override;
    void pushReturnButton() override;
    bool isBusy() const override { return isCurtainClosing(); }
    bool waitsForLog();
};
