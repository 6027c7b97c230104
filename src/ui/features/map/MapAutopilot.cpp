/*
 * Switches the map between its usual taps and choosing a place for the autopilot. Setup runs when
 * the map opens and sets the mode, SetAutopilotAreaTargetingMode keeps flag, buttons and hints in
 * step, and Activate starts the autopilot without leaving the mode. A trip to the options carries
 * the mode over in comesBack_.
 */
#include "MapAutopilot.h"

#include <optional>
#include <utility>

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "field/ways/AutopilotManager.h"
#include "models/TheField.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "ui/features/settings/UIOptionMenuWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(MapAutopilot);

void MapAutopilot::Setup() {
    const auto autopilot = AutopilotManager::GetInstance();
    autopilotContainer->SetActive(NorwendFacilityInstallModel::Get().IsEnableAutopilot());
    // The exchange stands left of || so that it runs each time and clears the flag; a return from
    // the options counts once.
    SetAutopilotAreaTargetingMode(std::exchange(comesBack_, false) || (autopilot && autopilot->IsAutopilotActive()));
}
void MapAutopilot::SetAutopilotAreaTargetingMode(bool state) {
    isTargeting_ = state;
    autopilotButton->SetActive(!state);
    autopilotAreaTargetingLabel->SetActive(state);
    autopilotAbortButton->SetActive(state);
    UIUtility::SetActive(walkHint, !state);
}

// In its new way it stays around the place that the player has chosen.
void MapAutopilot::Activate(Vector3 place) {
    const auto self = TheField::Self();
    const auto autopilot = AutopilotManager::GetInstance();
    if (!self || !autopilot)
        return;
    const bool isPinned = Config::GetGameConfig().IsAutopilotNewMode.value();
    autopilot->ForgetPin();  // that of where he was
    // Without the new mode no place is passed on.
    autopilot->ActivateAutopilot(self->GetObject(), isPinned ? std::optional(place) : std::nullopt);
}
void MapAutopilot::OnClickAutopilotAbort() {
    SetAutopilotAreaTargetingMode(false);
    if (const auto autopilot = AutopilotManager::GetInstance())
        autopilot->DeactivateAutopilot();
}
void MapAutopilot::OnClickOptionMenu() {
    // Remembered before the window closes, for the next Setup.
    comesBack_ = isTargeting_;
    WindowManager::Close(WindowIndex::ExpandMap);
    AutopilotManager::StopAndTell();
    UIOptionMenuWindow::Show(UIOptionMenuWindow::OptionTabType::AutoPilotSetting, WindowIndex::ExpandMap);
}
