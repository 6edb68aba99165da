#include "GameLibs/Pictures/SkillLabels.h"

#include "GameLibs/Core/DefineString.h"

using namespace engine;

namespace {

constexpr TextStyle kSkillStyle = scarletText(11);
constexpr TextStyle kCommandDetailStyle{11, kBlack, kWhite};
constexpr TextStyle kActionStyle{28, {240, 0, 0}, kWhite, 1.5f};
constexpr TextStyle kActionShadowStyle{28, kBlack, kBlack};

}  // namespace

Ref<ExLabel> createSkillNameLabel(const _SkillData& skill)
{
    return ExLabel::create(skill.name, kSkillStyle);
}

Ref<ExLabel> createUrSkillNameLabel(const _UrSkillData& skill)
{
    return ExLabel::create(skill.name, kSkillStyle);
}

Ref<ExLabel> createSkillNameLabel(const _AvatarData& avatar)
{
    const bool hasSkill = avatar.skillId != 0 && !avatar.skillName.empty();
    return ExLabel::create(hasSkill ? avatar.skillName : generalText("None"), kSkillStyle);
}

Ref<ExLabel> createSkillInfoLabel(const _SkillData& skill)
{
    return ExLabel::create(skill.info, kSkillStyle);
}

Ref<ExLabel> createUrSkillInfoLabel(const _UrSkillData& skill)
{
    return ExLabel::create(skill.info, kSkillStyle);
}

Ref<ExLabel> createCommandNameLabel(const _CommandData& command)
{
    return ExLabel::create(command.name, kSkillStyle);
}

Ref<ExLabel> createCommandDetailLabel(const _CommandData& command)
{
    return ExLabel::create(command.detail, kCommandDetailStyle);
}

Ref<ExLabel> createActionName(const std::string& name)
{
    return ExLabel::create(name, kActionStyle);
}

Ref<ExLabel> createActionNameBg(const std::string& name)
{
    return ExLabel::create(name, kActionShadowStyle);
}
