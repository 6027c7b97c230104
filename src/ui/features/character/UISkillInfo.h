#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Event.h"

namespace Norwend::Models {
class CharacterInventoryInfo;
}

class UISkillInfoCell : public NorwendBehaviour {
public:
    bool IsSkillUpgradeButtonEnabled = true;
};

// The skills of a character.
class UISkillInfo : public NorwendBehaviour {
public:
    Event<const std::vector<Ref<UISkillInfoCell>>&> OnSetUpComplete;  // the cells are there
    void SetUp(const Norwend::Models::CharacterInventoryInfo& characterInfo, bool canUpgrade, bool isLibrary,
               bool isOperability);
};
