/*
 * Shows how much of one item the player owns and keeps it up to date while visible. A change of
 * the stacks counts from nowValue to the new amount over several frames; being shown, a new token
 * or a facility change sets the amount at once. These triggers meet in the virtual DisplayUpdate,
 * so UIStoneCount has to override just that to show stones without counting.
 */
#include "UIStackItemCount.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "masterdata/DataUtility.h"
#include "masterdata/lookups/Items.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/shop/UIPurchaseWindow.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "world/effects/EffectRequest.h"

using namespace Norwend::Zoz;
using Norwend::Models::NorwendFacilityInstallModel;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

COMPONENT(UIStackItemCount);
COMPONENT(UIStoneCount);

void UIStackItemCount::OnShown() {
    Follow(Model::Get().OnUpdateStackItemInventoryInfo, &UIStackItemCount::OnUpdateStackItemInventoryInfo);
    // Warehouses change how much there is room for.
    Follow(NorwendFacilityInstallModel::Get().OnUpdateFacilityInstall, &UIStackItemCount::OnUpdateFacilityInstall);
    DisplayUpdate(false);
}

void UIStackItemCount::OnHidden() {
    effect.End();
}

void UIStackItemCount::OnUpdateStackItemInventoryInfo() {
    DisplayUpdate(true);
}

void UIStackItemCount::SetStackItemToken(int token) {
    stackItemToken = token;
    DisplayUpdate(false);
}

void UIStackItemCount::DisplayUpdate(bool animate) {
    if (!stackItemCountLabel)
        return;
    ShowPicture();
    const int owned = Model::Get().GetPossessionCount(DataUtility::TokenToCode(stackItemToken));
    const auto amount = static_cast<std::uint32_t>(std::max(owned, 0));
    // A count that still runs is stopped first, or two routines would write to the label in turn.
    routine.Stop();
    if (animate) {
        routine = Start(DisplayUpdateProcess(nowValue, amount));
    } else {
        nowValue = amount;
        Show(amount);
    }
}

void UIStackItemCount::ShowPicture() {
    // Token 0 leaves the picture as it is.
    if (stackItemIcon && stackItemToken)
        stackItemIcon->Set(ItemTableHelper::GetItemData(DataUtility::TokenToCode(stackItemToken), true).Icon);
}

// About `totalSec` for all of it, and one at least in each frame.
Routine UIStackItemCount::DisplayUpdateProcess(std::uint32_t startVal, std::uint32_t endVal) {
    // Widened to 64 bits with a sign, so that going from 50 to 20 gives -30 instead of wrapping
    // around.
    const std::int64_t difference = std::int64_t{endVal} - startVal;
    if (difference) {
        UIUtility::SetLabelText(addValue, FormatText("{0:+#;-#}", difference));
        if (addValueTween) {
            addValueTween->ResetToBeginning();
            addValueTween->PlayForward();
        }
    }
    for (std::int64_t shown = startVal; shown != endVal;) {
        // With totalSec 1 and a delta of 1/64 second this gives 64 frames: a difference of 6400
        // moves by 100 a frame, one of 30 by the minimum of 1. The lower bound on the delta
        // prevents a division by zero.
        const double frames = std::max(static_cast<double>(totalSec) / std::max(Time::Delta(), 1e-6f), 1.0);
        const auto step = std::max<std::int64_t>(1, static_cast<std::int64_t>(std::abs(difference) / frames));
        // Clamped to endVal, because the loop ends only on equality and a step past it would be
        // missed.
        shown = difference > 0 ? std::min<std::int64_t>(shown + step, endVal)
                               : std::max<std::int64_t>(shown - step, endVal);
        Show(static_cast<std::uint32_t>(shown));
        co_await NextFrame();
    }
    // Needed when start and end are equal, as the loop then never runs.
    Show(endVal);
    nowValue = endVal;
}

std::optional<std::uint32_t> UIStackItemCount::Limit() const {
    // Tokens other than these two have no limit, upon which Show hides the bar and keeps the
    // normal colour.
    if (stackItemToken == Token::gold)
        return Model::GoldLimit();
    if (stackItemToken == Token::crystal)
        return Model::CrystalLimit();
    return {};
}

void UIStackItemCount::Show(std::uint32_t amount) {
    stackItemCountLabel->text = AmountText(amount);
    const auto limit = Limit();
    // Reaching the limit exactly already counts as full. Below, a limit of 0 shows a full bar,
    // which avoids dividing by zero; 50 of 200 gives 0.25.
    stackItemCountLabel->color = limit && amount >= *limit ? maxColor : normalColor;
    UIUtility::SetActive(progressBar, limit.has_value());
    if (limit)
        UIUtility::SetProgressBarValue(progressBar,
                                       *limit ? static_cast<float>(amount) / static_cast<float>(*limit) : 1);
}

void UIStackItemCount::PlayEffectToSprite(int effectId) {
    const ObjectOrNull picture = ObjectOrNull(stackItemIcon);
    // Nothing starts while hidden, since OnHidden, which ends the effect, has then already run.
    if (picture && IsShown())
        effect.PlayOnScreen({.id = effectId, .target = *picture});
}

void UIStackItemCount::OnClickGoldPlus() {
    UIPurchaseWindow::OpenPurchaseWindow(UIPurchaseWindow::PurchaseLineupType::Gold);
}
void UIStackItemCount::OnClickAddStone() {
    UIPurchaseWindow::OpenPurchaseWindow(UIPurchaseWindow::PurchaseLineupType::Stone);
}

// ---- Stones

void UIStoneCount::DisplayUpdate(bool /*animate*/) {
    // Leaves the icon, the bar and nowValue untouched.
    if (stackItemCountLabel)
        stackItemCountLabel->text = AmountText(Norwend::Models::ItemInventoryModel::Get().GetStoneCount());
}
