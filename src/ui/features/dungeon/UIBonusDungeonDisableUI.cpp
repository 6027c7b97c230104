/*
 * Locks its buttons while the field has a time limit, and checks again whenever that limit is
 * updated.
 */
#include "UIBonusDungeonDisableUI.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldWarps.h"
#include "ui/windows/WhyGrey.h"

COMPONENT(UIBonusDungeonDisableUI);

using Norwend::Zoz::FieldScene;

void UIBonusDungeonDisableUI::OnShown() {
    if (const auto field = FieldScene::GetInstance())
        Follow(field->Warps->UpdateLimitTime, &UIBonusDungeonDisableUI::LockButtons);
    LockButtons();
}
void UIBonusDungeonDisableUI::LockButtons() {
    const auto field = FieldScene::GetInstance();
    // Without a field there is no limit either, so the buttons are enabled.
    for (Button& button : disabledButtons)
        WhyGrey::EnableButton(button, !field || !field->HasLimitTime(), "DIC_WHY_TIMED_AREA");
}
