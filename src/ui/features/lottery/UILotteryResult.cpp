/*
 * Plays the result of a draw from the chest to the final table, then offers the ways onward.
 * Play() sorts the items and either opens the window, whose Opened() starts Present(), or starts
 * it at once if the window is already open. Present() is a coroutine that reveals the main items,
 * introduces new characters and shows the table; bonus windows and the follow-up buttons come
 * after it. isPlaying_ keeps a second Play() out until EndPresentation(), DrawAgain() or hiding
 * the window clears it. isAllSkip cuts the reveals short but not the introductions.
 */
#include "UILotteryResult.h"

#include "LotteryDraw.h"
#include "UIJoinDescription.h"
#include "UILotteryAnimaGauge.h"
#include "UILotteryFollowUp.h"
#include "UILotteryResultItemCell.h"
#include "UILotteryWindow.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/Until.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/LOTTERY_CATEGORY.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Shops.h"
#include "models/character/JoiningCharacter.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/lottery/LotteryModel.h"
#include "models/mail/PresentModel.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/shop/UIPackItemDetailWindow.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WaitUIProcessController.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UILotteryResult);

using namespace Norwend::Zoz;
using namespace Norwend::Models;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

// ---- Its beginning

void UILotteryResult::Play(std::uint64_t lotteryCode, Category category, const Items& items, const Items& overflowItems,
                           const std::string& title) {
    if (std::exchange(isPlaying_, true))
        return;
    mainItems_.clear();
    bonusItems_.clear();
    extraBonusItems_.clear();
    hiddenCounts_.clear();
    for (const auto& record : items) {
        const LotteryResultItem item(record);
        (item.isBouns ? bonusItems_ : item.isExtraBouns ? extraBonusItems_ : mainItems_).push_back(item);
        // Adds up per code what is still to be revealed, which ShowAnima() takes off again. Two
        // entries of 10 and 20 with the same code make 30.
        if (item.IsMain())
            hiddenCounts_[item.itemCode] += item.itemCount;
    }
    // Added to, not overwritten: after DrawAgain() an earlier overflow still waits for its message
    // in EndPresentation().
    hasOverflow_ |= !overflowItems.empty();
    lotteryCode_ = lotteryCode;
    category_ = category;
    titleLabel->text = title.empty() ? TextOf("DIC_LOTTERY_RESULT_TITLE") : title;
    const std::size_t rank = BackgroundRank();
    for (std::size_t i = 0; i < backGroundObjArray.size(); ++i)
        UIUtility::SetActive(backGroundObjArray[i], i == rank);
    // An open window gets no new Opened() call, so the show has to be started here when the player
    // draws again.
    if (IsOpend())
        Start(Present());  // once more
    else
        Open();
}

void UILotteryResult::OnShown() {
    LotteryResultBase::OnShown();
    CleanUp();
}
void UILotteryResult::OnHidden() {
    LotteryResultBase::OnHidden();
    // Without this reset, a window closed in the middle of the show would make the next Play()
    // return at once.
    isTutorial = isPlaying_ = false;  // whatever has closed it
    CleanUp();
}
void UILotteryResult::Opened() {
    WindowBase::Opened();
    // Opening the window without a Play() before it shows nothing.
    if (isPlaying_)
        Start(Present());
}
void UILotteryResult::CleanUp() {
    UIUtility::DeleteObjects(itemCells_);
    for (auto* part : {convertLabel.Get(), extraBonusRoot.Get(), resultTableRoot.Get(), openBonusButton.Get()})
        UIUtility::SetActive(part, false);
    UIUtility::SetActive(animaGauge, false);
    UIUtility::SetActive(resultName, false);
    if (followUp)
        followUp->Hide();
}

// Mostly it tells the truth.
std::size_t UILotteryResult::BackgroundRank() const {
    std::size_t rank = 0;
    for (const LotteryResultItem& drawn : mainItems_) {
        const std::int32_t token = DataUtility::ToCodeToken(drawn.DrawnCode());
        const auto item = ItemTableHelper::GetItemData(drawn.DrawnCode());
        if (!item || token == Token::anima || token == Token::anima2)
            continue;
        // The best item counts. Rarity 6 gives 3, a character of rarity 5 gives 2, another item of
        // rarity 5 gives 1, and anything lower 0. Anima and codes without item data were passed
        // over above.
        rank = std::max<std::size_t>(rank, item.Rarity > 5             ? 3
                                           : item.Rarity != 5          ? 0
                                           : token == Token::character ? 2
                                                                       : 1);
    }
    const int chance = UIUtility::Random(1, 100);
    if (chance <= backGroundProbabilityNone)
        return 0;
    return chance <= backGroundProbablilityLess && rank ? rank - 1 : rank;
}

// ---- The show

Routine UILotteryResult::Present() {
    // Needed here as well as in OnShown(), since a repeated draw may start in a window that never
    // closed.
    CleanUp();
    isAllSkip = false;
    UIUtility::SetActive(allSkipButton, true);
    UIUtility::SetActive(chest, true);
    if (category_ == Category::PRAY && !lotteryCode_)  // the player has turned the wheel of luck
        co_await SpinWheel();
    chest->Come();
    co_await Seconds(waitEffectStartTime);
    // With nothing to reveal, or once the player has skipped, there is no tap to wait for.
    if (!mainItems_.empty() && !isAllSkip)
        co_await UntilTap();
    co_await RevealAll();
    UIUtility::SetActive(allSkipButton, false);
    UIUtility::SetActive(chest, false);
    co_await IntroduceNewcomers();
    ShowTable();
    // Without any bonus the follow-up buttons come right away; otherwise openBonusButton leads to
    // them by way of the bonus windows.
    if (bonusItems_.empty() && extraBonusItems_.empty())
        ShowReturnButtonEtc();
    else
        UIUtility::SetActive(openBonusButton, true);
}

// A tap leads to its end.
Routine UILotteryResult::SpinWheel() {
    // Cleared first, or a tap from before the spin would end it at once.
    isTap = false;
    chest->Spin();
    co_await Until([this] { return isTap || isAllSkip || !chest->IsPlaying(); });
    chest->Finish();
    co_await NextFrame();
}

// What no table knows is only in the table at the end.
Routine UILotteryResult::RevealAll() {
    std::string best;
    int highest = -1;
    // The loop runs over a copy, because the coroutine is suspended between items and a change to
    // mainItems_ in the meantime would invalidate its iterators.
    for (const LotteryResultItem& drawn : LotteryResultItems(mainItems_)) {
        const auto item = ItemTableHelper::GetItemData(drawn.itemCode, true);
        if (!item)
            continue;
        // Strictly greater, so the first of equals stays: rarities 4, 5, 5 share the name of the
        // second item. It stands before the skip check, so skipped items count too.
        if (item.Rarity > highest) {
            highest = item.Rarity;
            best = item.Name.Str();
        }
        if (!isAllSkip)
            co_await RevealOne(drawn);
    }
    Share(best);
}

Routine UILotteryResult::RevealOne(LotteryResultItem item) {
    const auto pickUps = LotteryTableHelper::GetPickUpItemCodeList(lotteryCode_).value_or(std::vector<std::uint64_t>());
    const bool isPickUp = Contains(pickUps, item.DrawnCode());
    // The look is chosen by the drawn code, while the name and number shown belong to itemCode;
    // the two can differ when a draw was converted.
    co_await Reveal(item.itemCode, item.itemCount, LookOf(item.DrawnCode(), isPickUp), item.hasExtraBouns);
    UIUtility::SetActive(extraBonusRoot, item.hasExtraBouns);
    ShowAnima(item);
    co_await UntilTap();
    for (auto* part : {convertLabel.Get(), extraBonusRoot.Get(), resultName.Get()})
        UIUtility::SetActive(part, false);
    UIUtility::SetActive(animaGauge, false);
    chest->Close();
    co_await Until([this] { return !chest->IsPlaying(); }, 1);
}

// The player has all of them by now: he sees them come one after the other.
void UILotteryResult::ShowAnima(const LotteryResultItem& item) {
    std::uint32_t& hidden = hiddenCounts_[item.itemCode];
    // Both values are unsigned, so no more is taken off than is there. A code without an entry
    // starts at 0 and stays there.
    hidden -= std::min(hidden, item.itemCount);
    if (DataUtility::ToCodeToken(item.itemCode) != Token::anima)
        return;
    UIUtility::SetActive(convertLabel, item.convertedCode != 0);
    UIUtility::SetActive(animaGauge, true);
    const auto owned = static_cast<std::uint32_t>(ItemInventoryModel::Get().GetPossessionCount(item.itemCode));
    // The inventory already holds the whole draw, so what is still hidden is taken off. With 50
    // owned after draws of 10 and 20, the first reveal leaves 20 hidden and shows 30, the second
    // shows 50.
    animaGauge->SetupAnimaGauge(item.itemCode, owned - std::min(owned, hidden));
}

Routine UILotteryResult::IntroduceNewcomers() {
    std::vector<std::uint64_t> newcomers;
    std::string legend;
    for (const LotteryResultItem& item : mainItems_) {
        const auto character = DataUtility::ToCodeToken(item.itemCode) == Token::character
                                   ? CharacterTableHelper::GetCharacterData(item.itemCode)
                                   : nullptr;
        // Someone drawn twice is introduced once, and items that aren't characters are passed
        // over.
        if (!character || Contains(newcomers, item.itemCode))
            continue;
        newcomers.push_back(item.itemCode);
        // With several legends in one draw, the last one's name goes into the description.
        if (character->isLegendCharacter)
            legend = character->name.Str();
    }
    // The codes were gathered before the first wait, so this loop doesn't depend on mainItems_
    // staying as it is.
    for (const std::uint64_t code : newcomers)
        co_await ShowJoiningCharacter(code, TalkKind::Lottery);
    if (!legend.empty())
        co_await UIJoinDescription::ShowOnce(UIJoinDescription::DialogType::Legend, legend);
}

void UILotteryResult::ShowTable() {
    UIUtility::SetActive(resultTableRoot, true);
    for (const LotteryResultItem& item : mainItems_) {
        auto& cell = *UIUtility::Instantiate(resultItemTable, resultItemCell);
        UIUtility::SetActive(cell, true);
        cell.IsEnableClick = true;
        cell.OnTapCell = LotteryModel::OpenDetailInfoWindow;
        cell.Setup(item.itemCode, item.itemCount, true, item.hasExtraBouns);
        // Kept so that CleanUp() can delete the cells before the next show.
        itemCells_.emplace_back(cell);
    }
}

// ---- What was given on top

void UILotteryResult::ShowBonus(const LotteryResultItems& items, const char* titleKey,
                                void (UILotteryResult::*next)()) {
    // An empty list goes straight to the next step, so the chain from bonus to extra bonus to the
    // return buttons also works when one or both are missing.
    if (items.empty())
        return (this->*next)();
    UIUtility::SetActive(openBonusButton, false);
    // The lambda captures by value, so the window is set up from a copy of the items. When it
    // closes, the chain goes on with `next`, or jumps to the return buttons if WayBack bars the
    // way.
    WindowManager::CreateAndOpen<UIPackItemDetailWindow>(
        {this, [=, this](UIPackItemDetailWindow& window) {
             window.SetUp(items, TextOf(titleKey));
             window.ActionOnClosed = {
                 this, [=, this](WindowBase& closed) {
                     closed.ClearAction();
                     (this->*(WayBack::IsBarred(closed) ? &UILotteryResult::ShowReturnButtonEtc : next))();
                 }};
         }});
}
void UILotteryResult::OnTapOpenBounusButton() {
    ShowBonus(bonusItems_, "DIC_LOTTERY_BONUS_TITLE", &UILotteryResult::OnTapOpenExtraBounusButton);
}
void UILotteryResult::OnTapOpenExtraBounusButton() {
    ShowBonus(extraBonusItems_, "DIC_LOTTERY_EXTRA_BONUS_TITLE", &UILotteryResult::ShowReturnButtonEtc);
}

// ---- What comes after it

bool UILotteryResult::IsLast() const {
    return isTutorial || category_ == Category::PRAY || category_ == Category::LOGIN;
}
void UILotteryResult::ShowReturnButtonEtc() {
    UIUtility::SetActive(openBonusButton, false);
    const auto lottery = WindowManager::GetWindow<UILotteryWindow>();
    // The lottery window may not exist, for instance when the result was opened from elsewhere;
    // the follow-up then gets no product.
    followUp->Show(lottery ? lottery->GetCurrentProductInfo() : std::nullopt, IsLast());
}

void UILotteryResult::StepNextProduction() {
    // Once the follow-up allows a return, the same step leaves the window; before that, it skips
    // the remaining reveals.
    if (followUp->CanReturn())
        return OnTapReturnButton();
    isAllSkip = true;
    LotteryResultBase::StepNextProduction();
}
void UILotteryResult::OnTapReturnButton() {
    // Results that can't be repeated don't lead back to the lottery.
    EndPresentation(!IsLast());
}

void UILotteryResult::OnTapOnceMoreButton() {
    const auto lottery = WindowManager::GetWindow<UILotteryWindow>();
    if (lottery && lottery->GetCurrentProductInfo())
        LotteryDraw::Confirm(*lottery->GetCurrentProductInfo(), true, {this, &UILotteryResult::DrawAgain});
}
void UILotteryResult::OnTapOpenNextStepButton() {
    if (followUp->Next())
        LotteryDraw::Confirm(*followUp->Next(), true, {this, &UILotteryResult::DrawAgain});
}
// The lottery hears the answer and plays it here.
void UILotteryResult::DrawAgain(const Info& info) {
    // A copy, because `info` may refer to something that the lottery window or the follow-up
    // changes during the new draw.
    const Info wanted = info;
    const auto lottery = WindowManager::GetWindow<UILotteryWindow>();
    if (!lottery || !lottery->Draw(wanted))
        return ReturnToTopMenu();
    OnFinish.Raise();
    // The new answer's Play() would be turned away if this stayed set. The window remains open, so
    // that Play() starts the show directly.
    isPlaying_ = false;
    CleanUp();
}

void UILotteryResult::EndPresentation(bool isReturnTop) {
    OnFinish.Raise();
    isPlaying_ = false;
    // The exchange clears the flag, so the message about the present box appears once, however
    // many draws led to it.
    if (std::exchange(hasOverflow_, false)) {
        PresentModel::Get().RequestUpdateReceivablePresentCount();
        CommonDialogManager::Open_Ok(TextOf("DIC_CMN_ITEM_GET_INVENTORY_SEND_GIFTBOX_MESSAGE2"));
    }
    // A tutorial or login result passes on isTutorial here, before OnHidden() resets it. A PRAY
    // result skips both branches and just closes.
    if (category_ != Category::PRAY && !isReturnTop)
        return WaitUIProcessController::CloseWindowsWhenEventStart(isTutorial);
    if (category_ != Category::PRAY)
        OnReturnToLotteryTop.Raise();
    Close();
}
