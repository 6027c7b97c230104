#pragma once
#include <optional>
#include <vector>

#include "core/Instances.h"
#include "engine/Event.h"
#include "field/ways/AutopilotComponent.h"

namespace Norwend::Zoz {

// What the player has told the autopilot. The component on his character carries it out; the server hears of each
// change.
class AutopilotManager : public Game::Manager::ManagerBase<AutopilotManager> {
public:
    using AutopilotMode = AutopilotComponent::AutopilotMode;
    static constexpr std::size_t ExclusionMobListAllowableCount = 20;

    AutopilotManager();
    void FinalizeManager() { RemoveInstance(); }

    // ---- On and off. `go` is the player's character; it stays around the pin, if there is one.
    void ActivateAutopilot(SceneObject& go, std::optional<Vector3> pin = {}) {
        ActivateAutopilot(go, GetAutopilotModeConfig(), pin);
    }
    void ActivateAutopilot(SceneObject& go, std::uint32_t mode, std::optional<Vector3> pin);
    void DeactivateAutopilot();
    static void StopAndTell();  // the player, who hasn't asked for it, reads so once he sees the field again
    void Rest();                // while he is taught something
    void GoOn();                // unless he has told it something else since
    void ForgetPin() { pinPoint_.reset(); }
    Event<> OnStateChange;
    Event<> OnWaitingChange;  // there is nothing for it near him any more, or something again

    Ref<AutopilotComponent> Autopilot;  // null before it was first used
    std::uint32_t Mode() const { return mode_; }
    bool IsAutopilotActive() const { return mode_ != AutopilotComponent::None; }
    bool IsAutopilotModeBattle() const { return mode_ & AutopilotComponent::Battle; }
    bool IsAutopilotModeMaterial() const { return mode_ & AutopilotComponent::Material; }

    // Behind a window nobody sees what it does, and a monster would throw him out of it.
    static bool IsHeld();

    // ---- Which mode the player likes best
    static std::uint32_t GetAutopilotModeConfig();
    static void SaveAutopilotModeConfig();

    // ---- For the component
    bool autoPilotPlayVoice = false;                    // the character says so when it finds the next target
    std::vector<std::uint32_t> searchExclusionMobList;  // object ids of monsters that can't be fought now
    void ExcludeMob(std::uint32_t objectId);            // one more; when there are many, it begins anew
    void ResetFinders() {                               // it looks around anew
        if (Autopilot)
            Autopilot->ResetFinders(false);
    }
    bool IsUIDelete = false;  // the display has hidden itself for a view of photos

private:
    void OnOption();  // the player has chosen another mode while it runs
    std::uint32_t mode_ = AutopilotComponent::None;
    std::optional<Vector3> pinPoint_;
    struct Task {
        std::uint32_t mode = AutopilotComponent::None;
        std::optional<Vector3> pin{};
    };
    Task resting_;                      // what it goes on with
    bool isSaveAutoPilotMode_ = false;  // it has changed since it was kept
};

}  // namespace Norwend::Zoz
