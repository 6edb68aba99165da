#pragma once

#include <string>

#include "Classes/MasterData/AvatarData.h"
#include "Classes/MasterData/CommandData.h"
#include "Classes/MasterData/SkillData.h"
#include "Classes/MasterData/UrSkillData.h"
#include "GameLibs/Widgets/ExLabel.h"

// Names and explanations of battle skills and actions. A record that the table lacks gives an
// empty text.

engine::Ref<ExLabel> createSkillNameLabel(const _SkillData& skill);
engine::Ref<ExLabel> createUrSkillNameLabel(const _UrSkillData& skill);
engine::Ref<ExLabel> createSkillNameLabel(const _AvatarData& avatar);  // "なし" without a skill
engine::Ref<ExLabel> createSkillInfoLabel(const _SkillData& skill);
engine::Ref<ExLabel> createUrSkillInfoLabel(const _UrSkillData& skill);
engine::Ref<ExLabel> createCommandNameLabel(const _CommandData& command);
engine::Ref<ExLabel> createCommandDetailLabel(const _CommandData& command);

// The name that runs across the screen when an ultimate skill or an enemy's action begins, and the
// shadow behind it.
engine::Ref<ExLabel> createActionName(const std::string& name);
engine::Ref<ExLabel> createActionNameBg(const std::string& name);
