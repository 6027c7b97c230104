#pragma once
#include <optional>

#include "UISkillDetailWindowBase.h"

// Raises a skill by one or more levels.
class UISkillUpgradeWindow : public UISkillDetailWindowBase {
public:
    using Container = std::optional<SkillContainer>;
    static constexpr std::uint32_t kMaxActiveSkillLevel = 5;

    void SetUpSkill(Skill selectedSkillData, std::uint32_t characterSerial, const Container& skillContainer);
    void SetUpPassiveSkill(PassiveSkill selectedSkillData, std::uint32_t characterSerial,
                           const Container& skillContainer);
};
