#include "GameLibs/Pictures/SkillLabels.h"

#include "GameLibs/Core/DefineString.h"

using namespace engine;

namespace {

constexpr TextStyle kText = scarletText(11);
constexpr TextStyle kDetail{11, kBlack, kWhite};
constexpr TextStyle kAction{28, {240, 0, 0}, kWhite, 1.5f};
constexpr TextStyle kActionShadow{28, kBlack, kBlack};

}  // namespace

Ref<ExLabel> createSkillNameLabel(const _SkillData& skill)
{
    return ExLabel::create(skill.name, kText);
}

Ref<ExLabel> createUrSkillNameLabel(const _UrSkillData& skill)
{
    return ExLabel::create(skill.name, kText);
}

Ref<ExLabel> createSkillNameLabel(const _AvatarData& avatar)
{
    const bool hasSkill = avatar.skillId != 0 && !avatar.skillName.empty();
    return ExLabel::create(hasSkill ? avatar.skillName : generalText("None"), kText);
}

Ref<ExLabel> createSkillInfoLabel(const _SkillData& skill)
{
    return ExLabel::create(skill.info, kText);
}

Ref<ExLabel> createUrSkillInfoLabel(const _UrSkillData& skill)
{
    return ExLabel::create(skill.info, kText);
}

Ref<ExLabel> createCommandNameLabel(const _CommandData& command)
{
    return ExLabel::create(command.name, kText);
}

Ref<ExLabel> createCommandDetailLabel(const _CommandData& command)
{
    return ExLabel::create(command.detail, kDetail);
}

Ref<ExLabel> createActionName(const std::string& name)
{
    return ExLabel::create(name, kAction);
}

Ref<ExLabel> createActionNameBg(const std::string& name)
{
    return ExLabel::create(name, kActionShadow);
}
