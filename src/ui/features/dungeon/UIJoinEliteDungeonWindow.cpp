/*
 * Sells time in an elite dungeon for mana. Setup takes the price, the minutes for each payment and
 * the callback, and from then on a change of the count runs UpdateLabelAndButton, which works out
 * time, total price and the state of the button. OnFrame keeps the mana and the time left current.
 * The callback waits until OnClickConfirm gives it the count; the other two answers stop the
 * autopilot and don't call it.
 */
#include "UIJoinEliteDungeonWindow.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/EliteDungeonData.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/dungeon/EliteDungeonModel.h"
#include "models/guild/GrowthPrice.h"
#include "ui/features/norwend/parts/ManaDisplay.h"
#include "ui/features/norwend/parts/UIManaRecoverySelectCell.h"
#include "ui/widgets/UICountChooser.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIJoinEliteDungeonWindow);

void UIJoinEliteDungeonWindow::Setup(Ptr<const NorwendData::EliteDungeonData> dungeon, bool isContinue,
                                     const Callback<std::uint32_t>& onConfirm) {
    constexpr std::uint64_t kMinute = 60;
    const auto& row = OrEmpty(dungeon);
    FieldManager::ForceSelfMoveStop(false);
    onClickConfirm_ = onConfirm;
    requireMana_ = GuildManaPrice(row.mana);
    // The division is in whole numbers, so a rest below a minute is dropped: 3600 gives 60
    // minutes, 90 gives 1.
    effectTime_ = StackedItemTableHelper::GetStackItem(row.buffItemCode, true)->effectParam / kMinute;
    titleLabel->text = row.name.Str();
    confirmationLabel->text =
        TextOf(isContinue ? "DIC_ELITE_DUNGEON_CONTINUE_CONFIRMATION" : "DIC_ELITE_DUNGEON_JOIN_CONFIRMATION");
    isThere_ = isContinue;
    shownMaximum_ = MaxJoinCount();
    // The price and the minutes must be set before this, since UpdateLabelAndButton reads both.
    joinCount->OnChange = {this, [this](int) { UpdateLabelAndButton(); }};
    joinCount->Setup(0, std::max(1, static_cast<int>(shownMaximum_)), 1);  // one is shown also to who can't pay it
    UpdateLabelAndButton();
    ShowMana();
}

// How many whole payments the present mana covers, at most 9999: 50 mana at a price of 20 gives 2.
// A price of 0 gives 0, which avoids dividing by it.
std::uint32_t UIJoinEliteDungeonWindow::MaxJoinCount() const {
    constexpr std::uint32_t kMost = 9999;
    return requireMana_ ? std::min(SelfMana().Now() / requireMana_, kMost) : 0;
}
void UIJoinEliteDungeonWindow::UpdateLabelAndButton() {
    const auto count = static_cast<std::uint32_t>(joinCount->Count());
    timeLabel->text = FormatText(TextOf("DIC_NORWEND_MULTI_TICKET_LIMIT_TIME_FORMAT1"), count * effectTime_);
    requireManaLabel->text = AmountText(requireMana_ * count);
    // With 10 mana and a price of 20 the maximum is 0 while the chooser still starts at 1, so the
    // button is grey for want of mana. A count of 0 is grey too, but for the other reason.
    WhyGrey::EnableButton(decideButton, count && count <= MaxJoinCount(),
                          count ? "DIC_WHY_NO_MANA" : "DIC_WHY_CHOOSE_COUNT");
}

// ---- The Norwend's mana, which comes back meanwhile

void UIJoinEliteDungeonWindow::ShowMana() {
    const NorwendMana mana = SelfMana();
    const std::uint32_t now = mana.Now(), most = mana.Max();
    manaValueLabel->text = AmountText(now);
    manaValueLabel->color = now > most ? manaValueOverflowColor : manaValueColor;
    manaValueMaxLabel->text = "/ " + AmountText(most);
    // Mana can exceed its maximum: 150 of 100 would be 1.5, so the share is capped at 1. A maximum
    // of 0 gives an empty bar instead of a division by zero.
    manaBar->SetValue(most ? std::min(static_cast<float>(now) / static_cast<float>(most), 1.0f) : 0);
    remainTimeLabel->text = TellWhenFull(mana);
    UIUtility::SetActive(manaRecovery, now < requireMana_);
}
void UIJoinEliteDungeonWindow::OnFrame() {
    ShowMana();
    const auto left = EliteDungeonModel::Get().SecondsLeft();
    UIUtility::SetActive(stay, isThere_ && left > 0);
    UIUtility::SetLabelText(stayLabel, RemainingTimeText("DIC_CMN_REMAINING_TIME_", left));
    if (InputField::selection)
        return;  // the player writes how often
    if (std::exchange(shownMaximum_, MaxJoinCount()) == shownMaximum_)
        return;
    joinCount->Setup(0, std::max(1, static_cast<int>(shownMaximum_)), joinCount->Count());
    UpdateLabelAndButton();
}

// ---- Answers

void UIJoinEliteDungeonWindow::OnClickConfirm() {
    // Tests the price of a single time only; larger counts are held back by the button. The window
    // stays open with its callback, so the player can still confirm after he has recovered mana.
    if (SelfMana().Now() < requireMana_) {
        CommonDialogManager::Open_OkCancel(TextOf("DIC_CMN_MANA_NOT_ENOUGH_CHARGE"),
                                           {this, &UIJoinEliteDungeonWindow::OnClickManaRecovery});
        return;
    }
    const auto count = static_cast<std::uint32_t>(joinCount->Count());
    // Count and callback are taken out before Close, so that the call needs nothing from a window
    // that is already closed.
    const auto confirm = std::exchange(onClickConfirm_, {});
    Close();
    confirm(count);
}
void UIJoinEliteDungeonWindow::OnClickManaRecovery() {
    AutopilotManager::StopAndTell();
    WindowManager::CreateAndOpen(WindowIndex::ManaRecoveryWindow);
}
// Whoever opened the window gets no call when the player declines.
void UIJoinEliteDungeonWindow::OnClickClose() {
    AutopilotManager::StopAndTell();
    Close();
}
