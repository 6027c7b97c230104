#pragma once
#include "engine/Ptr.h"
#include "ui/framework/WindowBase.h"

namespace NorwendData {
struct PassiveSkillData;
}

// A passive skill beside its next level.
class UILookSkillUpgradeDiffWindow : public WindowBase {
public:
    void Setup(Ptr<const NorwendData::PassiveSkillData> skill, std::uint64_t code, int animaEnhancedTimes);
};
