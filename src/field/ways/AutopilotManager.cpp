#include "AutopilotManager.h"

#include "core/NetworkManager.h"
#include "core/settings/Config.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNotices.h"
#include "models/TheField.h"
#include "models/login/UserInfoModel.h"
#include "models/map/AutoMoveModel.h"
#include "protocol/SenderClient.h"
#include "ui/windows/InTheWay.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Zoz {

AutopilotManager::AutopilotManager() {
    Config::GetGameConfig().AutopilotTarget.OnChange.Add(this, &AutopilotManager::OnOption);
}
void AutopilotManager::OnOption() {
    if (Autopilot && IsAutopilotActive() && mode_ != GetAutopilotModeConfig())
        ActivateAutopilot(Autopilot->GetObject());
}

std::uint32_t AutopilotManager::GetAutopilotModeConfig() {
    constexpr std::uint32_t kBoth = AutopilotComponent::Battle | AutopilotComponent::Material;
    const int stored = Config::GetGameConfig().AutopilotTarget.value();
    return stored > 0 && stored <= static_cast<int>(kBoth) ? static_cast<std::uint32_t>(stored) : kBoth;
}
void AutopilotManager::SaveAutopilotModeConfig() {
    const auto manager = GetInstance();
    if (manager && std::exchange(manager->isSaveAutoPilotMode_, false) && manager->IsAutopilotActive())
        Config::GetGameConfig().AutopilotTarget.SetValue(static_cast<int>(manager->mode_));
}

bool AutopilotManager::IsHeld() {
    return WindowManager::IsActivedMenu() || WindowManager::IsFieldCovered() || WindowManager::IsActiveWindow(IsPage);
}

static void TellServer(std::uint32_t mode) {
    NetworkManager::SenderCL([&](auto& sender) { sender.C2A_request_change_autopilot_mode(mode); });
}

void AutopilotManager::ActivateAutopilot(SceneObject& go, std::uint32_t mode, std::optional<Vector3> pin) {
    if (pin)
        pinPoint_ = pin;
    if (!Autopilot)
        Autopilot = go.Require<AutopilotComponent>();
    const bool isNew = mode != mode_;
    autoPilotPlayVoice = autoPilotPlayVoice || isNew;
    isSaveAutoPilotMode_ = isNew;
    Autopilot->Activate(go, mode, pinPoint_);
    mode_ = mode;
    if (isNew) {
        Models::AutoMoveModel::Get().DropReserved();
        OnStateChange.Raise();
    }
    TellServer(Autopilot->Mode());
    Models::UserInfoModel::SetUserActiveStateAutoPilot(true);
}

void AutopilotManager::DeactivateAutopilot() {
    pinPoint_.reset();
    resting_ = {};
    const bool wasActive = std::exchange(mode_, AutopilotComponent::None) != AutopilotComponent::None;
    if (!Autopilot && !wasActive)
        return;
    if (wasActive || Autopilot->IsActive())
        OnStateChange.Raise();
    if (Autopilot)  // else it would have gone on with the player's new character
        Autopilot->Deactivate();
    if (Models::AutoMoveModel::Get().IsAutoMoving())
        FieldManager::ForceSelfMoveStop(false);
    TellServer(AutopilotComponent::None);
    Models::UserInfoModel::SetUserActiveStateAutoPilot(false);
}

void AutopilotManager::StopAndTell() {
    if (const auto manager = GetInstance(); manager && manager->IsAutopilotActive())
        FieldNotices::ShowMenuNotice("DIC_MENU_NOTIFICATION_AUTOPILOT_STOPPED");
    FieldManager::AbortAutopilot();
}

void AutopilotManager::Rest() {
    const auto mode = mode_;
    const auto pin = pinPoint_;
    FieldManager::AbortAutopilot();
    if (mode != AutopilotComponent::None)
        resting_ = {mode, pin};
}
void AutopilotManager::GoOn() {
    const auto [mode, pin] = std::exchange(resting_, {});
    const auto self = Models::TheField::Self();
    auto& ways = Models::AutoMoveModel::Get();
    const bool isSent = ways.IsAutoMoving() || ways.autoQuestId() || ways.IsReservedHabitatAutoMove();
    if (self && mode != AutopilotComponent::None && !isSent && !IsAutopilotActive())
        ActivateAutopilot(self->GetObject(), mode, pin);
}

void AutopilotManager::ExcludeMob(std::uint32_t objectId) {
    if (searchExclusionMobList.size() >= ExclusionMobListAllowableCount)
        searchExclusionMobList.clear();
    searchExclusionMobList.push_back(objectId);
    if (Autopilot)
        Autopilot->ResetFinders(true);
}

}  // namespace Norwend::Zoz
