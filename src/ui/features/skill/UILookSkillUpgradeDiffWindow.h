#pragma once
#include "engine/Ptr.h"
#include "ui/windows/PlainWindow.h"

namespace NorwendData {
struct PassiveSkillData;
}

// A passive skill beside its next level.
class UILookSkillUpgradeDiffWindow : public PlainWindow {
public:
    void Setup(Ptr<const NorwendData::PassiveSkillData> skill, std::uint64_t code, int animaEnhancedTimes);
};
