#pragma once
#include <vector>

#include "core/Instances.h"
#include "field/ways/AutopilotComponent.h"

namespace Norwend::Zoz {

// What the player has told the autopilot, for the component on his character that carries it out.
class AutopilotManager : public Game::Manager::ManagerBase<AutopilotManager> {
public:
    static constexpr std::size_t ExclusionMobListAllowableCount = 20;

    Ref<AutopilotComponent> Autopilot;  // null before it was first used
    bool IsAutopilotActive() const { return Autopilot && Autopilot->IsActive(); }
    bool IsBattleMode() const { return Autopilot && Autopilot->HasMode(AutopilotComponent::Battle); }
    void DeactivateAutopilot() {
        if (Autopilot)
            Autopilot->Deactivate();
    }

    bool autoPilotPlayVoice = false;                    // the character says so when it finds the next target
    std::vector<std::uint32_t> searchExclusionMobList;  // object ids of monsters that can't be fought now
    void ExcludeMob(std::uint32_t objectId) {           // one more; when there are many, it begins anew
        if (searchExclusionMobList.size() >= ExclusionMobListAllowableCount)
            searchExclusionMobList.clear();
        searchExclusionMobList.push_back(objectId);
        if (Autopilot)
            Autopilot->ResetFinders(true);
    }
};

}  // namespace Norwend::Zoz
