/*
 * Shows the reward for uncovering a block and asks for it when the player confirms. Play opens the
 * window, lists the items and sets the texts from the current MapFog, which is looked up anew for
 * each use and may be null. The answer to a request comes through the events followed in OnShown,
 * which renew the texts or close the window.
 */
#include "UIMapFogRewardWindow.h"

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "field/blocks/BlockManager.h"
#include "field/blocks/MapFog.h"
#include "masterdata/BlockData.h"
#include "masterdata/TextOf.h"
#include "ui/features/inventory/UISimpleGetItemCell.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;

COMPONENT(UIMapFogRewardWindow);

static MapFog* Fog() {
    const auto blocks = BlockManager::GetInstance();
    return blocks ? blocks->Fog.get() : nullptr;
}
static bool CanReceive(const MapFog* fog) {
    // Label and click both ask this, so the button does what it says.
    return fog && fog->IsFogRewardExist() && !fog->IsReceivedFogReward && fog->IsCanReceiveFogReward();
}

void UIMapFogRewardWindow::Play() {
    Open();
    const MapFog* fog = Fog();
    const auto& block = OrEmpty(fog && fog->IsFogRewardExist() ? fog->CurrentRewardBlockData : nullptr);
    ItemCellList.Show(itemTable, itemCellTemplate, block.fogRewardList,
                      [](UISimpleGetItemCell& cell, const auto& reward) {
                          cell.IsEnableClick = true;
                          cell.Setup(reward.itemCode, reward.count);
                      });
    // Cells first, then their layout, then the scroll position: each step builds on the one
    // before.
    itemTable->Reposition();
    if (auto* view = itemTable->GetObject().FindAbove<ScrollView>())
        view->ResetPosition();
    UpdateReceiveInfo();
}
void UIMapFogRewardWindow::OnShown() {
    if (auto* fog = Fog()) {
        Follow(fog->OnMapFogRewardUpdate, &UIMapFogRewardWindow::OnMapFogRewardUpdate);
        Follow(fog->OnRewardRefused, &UIMapFogRewardWindow::OnClickClose);
    }
}
void UIMapFogRewardWindow::UpdateReceiveInfo() {
    const MapFog* fog = Fog();
    // The order matters: a missing or received reward is ruled out first, so the last text is left
    // for one that can't be had yet.
    descriptionLabel->text = TextOf(!fog || !fog->IsFogRewardExist() ? "DIC_UIMAP_FOG_REWARD_MSG_NONREWARD"
                                    : fog->IsReceivedFogReward       ? "DIC_UIMAP_FOG_REWARD_MSG_RECEIVED"
                                    : CanReceive(fog)                ? "DIC_UIMAP_FOG_REWARD_MSG_RECEIVE"
                                                                     : "DIC_UIMAP_FOG_REWARD_MSG_UNOPENED");
    buttonLabel->text = TextOf(CanReceive(fog) ? "DIC_UIMAP_FOG_REWARD_RECEIVE_BUTTON_LABEL"
                                               : "DIC_UIMAP_FOG_REWARD_CLOSE_BUTTON_LABEL");
}
void UIMapFogRewardWindow::OnClickConfirm() {
    // After sending, the window stays open until an event answers.
    if (auto* fog = Fog(); !CanReceive(fog))
        Close();
    else
        fog->SendMapFogRewardGet();
}
void UIMapFogRewardWindow::OnMapFogRewardUpdate() {
    UpdateReceiveInfo();
    CommonDialogManager::Open_Ok(TextOf("DIC_UIMAP_FOG_REWARD_RECEIVE_MSG"));
}
