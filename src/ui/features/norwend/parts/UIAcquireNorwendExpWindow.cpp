/*
 * Runs the telling of gained experience as one chain of routines. Setup copies the player's
 * notification and starts Present, which fills the gauge and then either waits until the panel is
 * closed or goes on to ShowLevelUp and ShowUnlocked. Each step waits for the one before, so the
 * windows come one after another. Finish settles the notification in the player's data and closes
 * the window.
 */
#include "UIAcquireNorwendExpWindow.h"

#include "NorwendExpGauge.h"
#include "core/constants/EffectID.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "engine/Until.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/IconData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/Views.h"
#include "models/TheField.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "ui/features/character/UILevelUpResultDialog.h"
#include "ui/widgets/UIEffectPlace.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/UIUnlockMessageWindow.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(UIAcquireNorwendExpWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using NorwendData::NorwendTableData;

void UIAcquireNorwendExpWindow::Open() {
    // Hidden first, so that the panel does not show before Present has filled it in, or at all
    // when only a new level is told.
    UIUtility::SetActive(firstResultWindow, false);
    WindowBase::Open();
    if (!Setup())
        Close();
}

bool UIAcquireNorwendExpWindow::Setup() {
    const auto self = TheField::Self();
    if (!self || !self->NorwendExpNotification.IsNeedNotify())
        return false;
    FieldManager::ForceSelfMoveStop(false);
    // A copy, so that the totals told stay the same while the player's own notification may go on
    // changing.
    const auto notice = self->NorwendExpNotification;
    const auto body = FieldNorwends::NorwendBodyInfo();
    // Without an old total the new one stands for both, which gives a gain of 0 and no new level.
    Start(Present(body ? body->Data : nullptr, notice.OldExp.value_or(*notice.NewExp), *notice.NewExp));
    return true;
}

Routine UIAcquireNorwendExpWindow::Present(Ptr<const NorwendTableData> body, std::uint32_t oldExp,
                                           std::uint32_t afterExp) {
    const auto before = NorwendExpGauge::RowOf(oldExp), after = NorwendExpGauge::RowOf(afterExp);
    // Without a level row for both totals nothing can be shown, but the notification still has to
    // be settled and the window closed.
    if (!before || !after)
        co_return Finish(afterExp);
    const bool isLevelUp = before->level != after->level;
    resultNameLabel->text = OrEmpty(body).name.Str();
    if (body)
        resultNorwendIcon->Setup(*body);
    resultAddExpLabel->text = FormatText(TextOf("DIC_NORWEND_LEVEL_RESULT_ADD_EXP_FORMAT"), afterExp - oldExp);
    resultLevelLabel->text = std::to_string(before->level);
    resultAfterLevelLabel->text = std::to_string(after->level);
    resultExpGauge->SetValue(NorwendExpGauge::ShareOf(oldExp), false);
    // On a new level the button stays away, and with it the back action, because ShowLevelUp hides
    // the panel itself.
    UIUtility::SetActive(resultCloseButton, !isLevelUp);
    UIUtility::SetActive(resultLevelupAfterLevelObject, isLevelUp);
    if (isShowAddExpWindow) {
        UIUtility::SetActive(firstResultWindow, true);
        co_await Seconds(expGaugeStartWaitTime);
        co_await NorwendExpGauge::Fill(Ref(resultExpGauge.Get()), oldExp, afterExp, expGaugeSpeed);
    }
    // Without a new level, a panel that was closed during the fill or never shown ends the wait at
    // once.
    if (isLevelUp)
        co_await ShowLevelUp(body, before, after, afterExp - oldExp);
    else
        co_await Until([this] { return !firstResultWindow->IsActive(); });
    Finish(afterExp);
}

Routine UIAcquireNorwendExpWindow::ShowLevelUp(Ptr<const NorwendTableData> body, Ptr<const Level> before,
                                               Ptr<const Level> after, std::uint32_t addExp) {
    co_await Seconds(0.5f);
    resultLevelupEffectPosition->Play(Norwend::EffectID::NorwendLevelupEffect);
    co_await Seconds(levelupEffectWaitTime);
    UIUtility::SetActive(firstResultWindow, false);
    const auto row = body ? NorwendData::INorwendItemData(*body) : NorwendData::INorwendItemData();
    // The level rows are captured by value and are not null here, as Present has checked them.
    WindowManager::CreateAndOpen<UILevelUpResultDialog>([=](UILevelUpResultDialog& dialog) {
        dialog.SetUpNorwend(OrEmpty(row.Icon), row.Name.Str(), *before, *after, addExp);
    });
    BattlePowerNotificationModel::Get().NotifyNorwend();
    NorwendFacilityInstallModel::Get().UpdateNorwendBp();
    co_await WindowManager::UntilClosed(WindowIndex::LevelUpResultDialog);
    co_await ShowUnlocked(before, after);
}

// All facilities that can be bought or built up since then, one by one.
Routine UIAcquireNorwendExpWindow::ShowUnlocked(Ptr<const Level> before, Ptr<const Level> after) {
    for (const auto& facility : AllRows(Tables().NorwendFacilityTable)) {
        // Open below and closed above: from level 3 to 5 it takes what unlocks at 4 and 5, but not
        // at 3.
        if (facility->evolitionUnlockNorwendLevel <= before->level ||
            facility->evolitionUnlockNorwendLevel > after->level)
            continue;
        const std::string name = facility->name.Str();
        const std::string text = FormatText(TextOf(facility->level == 1 ? "DIC_NORWEND_LEVEL_RESULT_UNLOCK_FORMAT1"
                                                                        : "DIC_NORWEND_LEVEL_RESULT_UNLOCK_FORMAT2"),
                                            name, facility->level);
        WindowManager::CreateAndOpen<UIUnlockMessageWindow>(
            [=](UIUnlockMessageWindow& window) { window.Set(*facility, name, text); });
        // Waiting inside the loop keeps the next message from opening over this one.
        co_await WindowManager::UntilClosed(WindowIndex::UnlockMessageWindow);
    }
}

// What was gained meanwhile is told next time.
void UIAcquireNorwendExpWindow::Finish(std::uint32_t shownExp) {
    if (const auto self = TheField::Self()) {
        auto& notice = self->NorwendExpNotification;
        // If 500 was shown and the total has since become 700, OldExp becomes 500, and the next
        // telling starts there with 200 to add. If the total is still 500, or there is no new one,
        // the notification is cleared.
        if (notice.NewExp.value_or(shownExp) == shownExp)
            notice.Clear();
        else
            notice.OldExp = shownExp;
    }
    Close();
}
void UIAcquireNorwendExpWindow::OnClickClose() {
    // Only hides the panel; Present waits for that and then calls Finish. While the button is
    // hidden, nothing happens.
    if (resultCloseButton->GetObject().IsActive())
        UIUtility::SetActive(firstResultWindow, false);
}
