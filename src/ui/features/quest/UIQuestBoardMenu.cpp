/*
 * Runs an event's quest board: it lists the notices of one category, shows the details of the
 * chosen one, gives back or reports its quest, and opens the order window for taking it. Setup
 * stores the category and clears the former state; CreateCells then filters, sorts and shows the
 * rows, and runs again whenever the quests, the sorting or the filter change. A click on a cell
 * sets the selection that the detail buttons work on. While the details are visible, OnFrame keeps
 * their state and time up to date.
 */
#include "UIQuestBoardMenu.h"

#include <algorithm>

#include "UIQuestExtendRewardWindow.h"
#include "UIQuestHead.h"
#include "UIQuestOrderWindow.h"
#include "UIQuestRewards.h"
#include "UIQuestSummary.h"
#include "UIQuestWindow.h"
#include "core/GameTime.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/QuestData.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Quests.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/quest/QuestTexts.h"
#include "models/quest/QuestTransitions.h"
#include "protocol/enum_quest_category.h"
#include "protocol/quest_list_flag.h"
#include "ui/features/formation/UIRegulationInfoWindow.h"
#include "ui/features/inventory/InventoryFilterPanels.h"
#include "ui/features/inventory/UIInventorySortButton.h"
#include "ui/widgets/UIFilterButton.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Conditions = ConditionalExpressionTableHelper;
using Category = Norwend::Network::mission_protocol::enum_quest_category;
using State = Norwend::Network::mission_protocol::quest_list_flag;
using SortKey = InventorySortKey;

COMPONENT(UIQuestBoardCell);
COMPONENT(UIQuestBoardFilter);
COMPONENT(UIQuestBoardRewards);
COMPONENT(UIQuestBoardMenu);

// The values go to SendQuestBoardOrder as they are, so the order of the names matters: 0, 1, 2.
enum BoardOrder : std::uint32_t { kTake, kGiveBack, kReport };

// If the limit is 5, four ordered quests leave room and five don't.
static bool HasRoom() {  // for another one
    return QuestModel::Get().OrderedQuestTotalNum(Category::board) < QuestModel::OrderNumLimit(Category::board);
}
// A notice that costs no stamina gets an empty text instead of a zero.
static std::string StaminaText(const NorwendData::QuestBoardData& row) {
    return row.useStamina ? FormatText(TextOf("DIC_QUEST_BOARD_USE_STAMINA"), row.useStamina) : "";
}

// ---- A notice

void UIQuestBoardCell::Setup(const Row& data, const Callback<const Row&>& onClick) {
    // Keeps the row's address, not a copy, so the row must still exist when the cell is clicked.
    mineData_ = &data;
    onClick_ = onClick;
    const auto& quests = QuestModel::Get();
    const bool isOrdered = quests.IsQuestState(data.questCode, State::order);
    const bool hasBounty = quests.IsQuestState(data.questCode, State::get_bounty);
    if (const auto quest = QuestTableHelper::GetQuest(data.questCode))
        head->Setup(*quest);
    staminaLabel->text = StaminaText(data);
    picture->Set(data.forcusIcon);
    UIUtility::SetActive(orderedMark, isOrdered);
    UIUtility::SetActive(bountyMark, hasBounty);
    // A quest that was cleared before and is now ordered, or waits for its bounty, shows only that
    // newer state.
    UIUtility::SetActive(clearedMark, !isOrdered && !hasBounty && quests.IsClearedQuest(data.questCode, false));
}
void UIQuestBoardCell::Light(bool isLit) {
    UIUtility::SetActive(lightFrame, isLit);
}
void UIQuestBoardCell::OnClickMe() {
    onClick_(*mineData_);
}

// ---- Which notices

bool QuestBoardFilter::IsPassing(const NorwendData::QuestBoardData& row) const {
    const auto& quests = QuestModel::Get();
    const auto is = [&](std::uint32_t flag) { return quests.IsQuestState(row.questCode, flag); };
    // Orderable means that the condition holds, the quest isn't cleared and there is room. A quest
    // that is already ordered or has its bounty waiting needs no further room, so a full list
    // doesn't hide it.
    if (isOrderable &&
        (!Conditions::IsConditionalExpression(row.cexpressCode) || quests.IsClearedQuest(row.questCode, true) ||
         !(HasRoom() || is(State::order) || is(State::get_bounty))))
        return false;
    // The row's type counts from 1, while the filter holds bits: type 3 is looked up in bit 2, so
    // a filter of 4 lets it pass. Type 0 fails every filter that is set. The bound of 31 keeps the
    // shift at 30 or less, within the 32 bits.
    if (clearType && !(row.clearType && row.clearType <= 31 && clearType >> (row.clearType - 1) & 1))
        return false;
    // One matching bit is enough: a state of 5 is 1 and 4, and passes both ordered and blank
    // quests.
    return !state || (state & 1 && is(State::order)) || (state & 2 && is(State::get_bounty)) ||
           (state & 4 && is(State::blank)) || (state & 8 && is(State::cleared));
}

void UIQuestBoardFilter::Open(const QuestBoardFilter& filter) {
    // The player edits filter_, while committed_ stays as it was, to tell on closing whether
    // anything has changed.
    filter_ = committed_ = filter;
    UIUtility::SetActive(*this, true);
    ShowFilter();
}
// Needed whenever filter_ is replaced as a whole, on opening and on reset, as the controls don't
// follow it by themselves.
void UIQuestBoardFilter::ShowFilter() {
    orderableToggle->Set(filter_.isOrderable, false);
    UIInventoryFilterBase::Refresh(btnClearTypes, filter_.clearType);
    UIInventoryFilterBase::Refresh(btnQuestStates, filter_.state);
}
// The limit is the index of the last button, so five buttons give AllUpTo(4).
static void Choose(const BoundList<Button>& buttons, std::int32_t& chosen) {
    UIInventoryFilterBase::Choose(buttons, chosen,
                                  UIInventoryFilterBase::AllUpTo(static_cast<int>(buttons.size()) - 1));
}
void UIQuestBoardFilter::OnClickClearType() {
    Choose(btnClearTypes, filter_.clearType);
}
void UIQuestBoardFilter::OnClickQuestState() {
    Choose(btnQuestStates, filter_.state);
}
void UIQuestBoardFilter::OnChangeOrderable() {
    filter_.isOrderable = orderableToggle->IsOn();
}
void UIQuestBoardFilter::OnClickFilterReset() {
    // Resets only the panel's copy; the board keeps its filter until the player decides.
    filter_ = {};
    ShowFilter();
}
void UIQuestBoardFilter::OnClickFilterDecide() {
    // Discard only hides the panel and leaves filter_ alone, so the edited choice is still there
    // to be handed over.
    Discard();
    onDecide(filter_);
}
void UIQuestBoardFilter::OnClickFilterClose() {
    // Without changes there is nothing to ask. Otherwise yes applies the edited filter just like
    // the decide button, and no only hides the panel.
    if (filter_ == committed_)
        return Discard();
    CommonDialogManager::Open_YesNo(TextOf("DIC_CHARACTER_FILTER_IS_SAVE"),
                                    {this, &UIQuestBoardFilter::OnClickFilterDecide},
                                    {this, &UIQuestBoardFilter::Discard});
}
// The edited filter_ stays behind, but the next Open overwrites it.
void UIQuestBoardFilter::Discard() {
    UIUtility::SetActive(*this, false);
}

// ---- What a notice brings

void UIQuestBoardRewards::Open(const NorwendData::QuestBoardData& row) {
    // Without quest data the panel isn't opened at all, as the clear rewards and the extended ones
    // are both found through the quest.
    const auto quest = QuestTableHelper::GetQuest(row.questCode);
    if (!quest)
        return;
    UIUtility::SetActive(*this, true);
    clearRewards->Setup(QuestModel::GetGroupQuestRewards(quest->groupCode));
    // Without a second reward an empty set is passed, so this part is set up anew for every
    // notice.
    anotherRewards->Setup(row.anotherQuestRewardCode ? QuestRewardTableHelper::GetRewards(row.anotherQuestRewardCode)
                                                     : UIQuestRewards::Rewards());
    const auto extended = UIQuestExtendRewardCell::BestOf(
        QuestItemExtendRewardTableHelper::GetQuestItemExtendRewardDataList(quest->itemextendRewardCode));
    cells_.Show(extendTable, extendCell, extended,
                [](UIQuestExtendRewardCell& cell, const auto& reward) { cell.Setup(*reward, {}); });
    UIUtility::SetActive(extendArea, !extended.empty());
    // The cells are arranged before the scroll view goes back to its start, so that it works with
    // the new layout.
    extendTable->Reposition();
    extendScrollView->ResetPosition();
}
void UIQuestBoardRewards::OnClickRewardClose() {
    UIUtility::SetActive(*this, false);
}

// ---- The board

void UIQuestBoardMenu::Setup(std::uint32_t category, const std::string& title, const Callback<>& onClose) {
    // CreateCells below reads the category, the selection, the filter and the sort key, so all of
    // them have to be set before it.
    boardCategory_ = category;
    onClose_ = onClose;
    selected_ = nullptr;
    // Forgets the last automatic return, so that ControlProtection may act on that notice again.
    withdrawn_ = 0;
    filter_ = {};
    titleLabel->text = title;
    filterPanel->onDecide = {this, &UIQuestBoardMenu::OnFilter};
    UIUtility::SetActive(filterPanel, false);
    UIUtility::SetActive(rewardPanel, false);
    filterButton->UpdateButtonView(false);
    sortButton->Initialize({SortKey::Default, SortKey::BattlePower, SortKey::Expiration, SortKey::UseStamina});
    CreateCells();
    boardScrollView->ResetPosition();
}
void UIQuestBoardMenu::OnShown() {
    WindowBase::OnShown();
    // Both signals end in CreateCells, so the board also follows changes that were made elsewhere.
    Follow(QuestModel::Get().OnUpdateQuestInfos, &UIQuestBoardMenu::OnUpdateQuestInfos);
    Follow(QuestModel::Get().OnBoardOrder, &UIQuestBoardMenu::OnRecieveBoardOrder);
}

// Of a chain only the next one hangs there.
UIQuestBoardMenu::Rows UIQuestBoardMenu::Notices() const {
    const auto& quests = QuestModel::Get();
    Rows notices;
    for (const auto& row : AllRows(Tables2().QuestBoardTable, &Row::category, boardCategory_)) {
        // Finds the row that already stands for this chain. Rows with a groupId of 0 match nothing
        // and stand alone. Take A, B and C of one group: with A cleared, B replaces it, and with B
        // cleared too, C replaces B. If A isn't cleared, B and C are passed over. If all are
        // cleared, the last one stays. This relies on the table listing a chain in its order.
        const auto same = std::find_if(notices.begin(), notices.end(),
                                       [&](const auto& one) { return row->groupId && one->groupId == row->groupId; });
        if (same == notices.end())
            notices.push_back(row);
        else if (quests.IsClearedQuest((*same)->questCode, false)) {
            // Erasing makes the iterator invalid, so its quest has been checked before. The new
            // row goes to the end and not to the old one's position.
            notices.erase(same);
            notices.push_back(row);
        }
    }
    // The filter comes after the chains are settled. Filtering earlier could drop the current link
    // and let a later one hang in its place.
    std::erase_if(notices, [this](const auto& row) { return !filter_.IsPassing(*row); });
    return notices;
}

// Both directions of a key give the same value, as CreateCells handles the direction itself. Keys
// not named here sort by the notice's code.
static std::int64_t ValueOf(const NorwendData::QuestBoardData& row, SortKey key) {
    switch (key) {
        case SortKey::BattlePower:
        case SortKey::BattlePowerDesc:
            return QuestTableHelper::GetDifficulty(row.questCode);
        case SortKey::Expiration:
        case SortKey::ExpirationDesc:
            return Conditions::GetEndTime(row.cexpressCode).ticks;
        case SortKey::UseStamina:
        case SortKey::UseStaminaDesc:
            return row.useStamina;
        default:
            return row.code;
    }
}
void UIQuestBoardMenu::CreateCells() {
    const auto& quests = QuestModel::Get();
    Rows notices = Notices();
    // False sorts before true, so cleared quests go last, and among the others those with a bounty
    // come first, then the ordered ones, then the rest. The chosen key only decides within such a
    // group. Descending order negates the value: 10 and 30 become -10 and -30, which puts 30 first
    // and leaves the groups as they are.
    const auto place = [&](const Row& row) {
        const std::int64_t value = ValueOf(row, sortButton->SortKey());
        return std::tuple(quests.IsClearedQuest(row.questCode, false),
                          !quests.IsQuestState(row.questCode, State::get_bounty),
                          !quests.IsQuestState(row.questCode, State::order), sortButton->IsDesc() ? -value : value);
    };
    // Being stable, the sort keeps rows with equal places in the order in which Notices returned
    // them.
    std::stable_sort(notices.begin(), notices.end(),
                     [&](const auto& a, const auto& b) { return place(*a) < place(*b); });
    cells_.Show(boardTable, boardCell, notices, [this](UIQuestBoardCell& cell, const auto& row) {
        cell.Setup(*row, {this, &UIQuestBoardMenu::OnClickCell});
        cell.Light(row == selected_);
    });
    boardTable->Reposition();
    UIUtility::SetActive(noItemLabel, notices.empty());
    // The selection is kept even if the filter hides its notice, so the details come back once it
    // is listed again.
    const bool isListed = Contains(notices, selected_);
    UIUtility::SetActive(details, selected_ && isListed);
    if (selected_ && isListed)
        OnClickCell(*selected_);
}

void UIQuestBoardMenu::OnClickCell(const Row& data) {
    const auto quest = QuestTableHelper::GetQuest(data.questCode);
    // Has to come before ControlProtection and UpdateTime, which both read the selection.
    selected_ = &data;
    for (const auto& cell : cells_)
        cell->Light(cell->CellCode() == data.code);
    // Without quest data the details are hidden, which also keeps OnFrame from working on this
    // notice.
    UIUtility::SetActive(details, static_cast<bool>(quest));
    if (!quest)
        return;
    head->Setup(*quest);
    informationLabel->text = QuestTexts::Description(*quest);
    conditionLabel->text = data.conditionalInfo.Str();
    staminaLabel->text = StaminaText(data);
    detailPicture->Set(data.detailIcon);
    UIUtility::SetActive(enemyButton, data.battleCode != 0);
    // The order matters: ControlProtection writes the caption of the decide button, and UpdateTime
    // may replace it with the expired one.
    ControlProtection();
    UpdateTime();
}

// ---- What the player can do with it

UIQuestBoardMenu::QuestState UIQuestBoardMenu::StateOf(const Row& row) {
    const auto& quests = QuestModel::Get();
    return quests.IsQuestState(row.questCode, State::blank)        ? QuestState::Blank
           : quests.IsQuestState(row.questCode, State::order)      ? QuestState::Order
           : quests.IsQuestState(row.questCode, State::get_bounty) ? QuestState::Bounty
                                                                   : QuestState::Clear;
}
bool UIQuestBoardMenu::SendOrder(std::uint32_t type) {
    return QuestModel::Get().SendQuestBoardOrder(selected_->code, type);
}

// A quest whose condition is gone is given back at once, and only once.
void UIQuestBoardMenu::ControlProtection() {
    static constexpr const char* kCaptions[] = {"DIC_QUEST_BOARD_DBTN_ORDER", "DIC_QUEST_BOARD_DBTN_CANCEL",
                                                "DIC_QUEST_BOARD_DBTN_BOUNTY", "DIC_QUEST_BOARD_DBTN_CLEAR"};
    const QuestState state = StateOf(*selected_);
    const bool isMet = Conditions::IsConditionalExpression(selected_->cexpressCode);
    const bool isBlank = state == QuestState::Blank;
    decideLabel->text = TextOf(kCaptions[static_cast<int>(state)]);
    // At most one of the two notices shows: an unmet condition goes before a full list. A quest
    // that is already taken gets neither.
    UIUtility::SetActive(conditionNotice, isBlank && !isMet);
    UIUtility::SetActive(limitNotice, isBlank && isMet && !HasRoom());
    const bool isProtected = isBlank && (!isMet || !HasRoom());
    UIUtility::SetActive(protection, isProtected);
    UIUtility::EnableButton(decideButton, state != QuestState::Clear && !isProtected);
    ShowWay(state);
    const bool isTaken = state == QuestState::Order || state == QuestState::Bounty;
    // Only a taken quest whose condition no longer holds gets past this. OnFrame comes here
    // repeatedly, and the quest counts as taken until its state changes, so withdrawn_ keeps the
    // order and the dialog from being repeated. If sending fails, withdrawn_ stays as it was and a
    // later call tries again.
    if (!isTaken || isMet || withdrawn_ == selected_->code || !SendOrder(kGiveBack))
        return;
    withdrawn_ = selected_->code;
    CommonDialogManager::Open_Ok(TextOf("DIC_QUEST_BOARD_FORCE_CANCEL"));
}

// An automatic move also needs the quest's own consent; any other kind leads somewhere unless it
// is Exception.
static bool HasWay(const QuestInfo& quest) {
    const auto kind = QuestTransitions::GetQuestTransitionType(quest);
    return kind == QuestTransitionType::AutoMove ? quest.QuestData->IsAutoMove()
                                                 : kind != QuestTransitionType::Exception;
}
// An ordered quest that leads somewhere swaps the decide button for the go and give-up buttons.
// Without an entry in InfoDict or without a way, the decide button stays, and its click gives the
// quest back.
void UIQuestBoardMenu::ShowWay(QuestState state) {
    const auto* quest = QuestModel::Get().InfoDict.Find(selected_->questCode);
    const bool leadsOn = state == QuestState::Order && quest && HasWay(**quest);
    UIUtility::SetActive(goButton, leadsOn);
    UIUtility::SetActive(giveUpButton, leadsOn);
    UIUtility::SetActive(decideButton, !leadsOn);
    if (leadsOn)
        UIQuestWindow::SetActiveButtonName(**quest, *goLabel);
}
void UIQuestBoardMenu::OnClickGo() {
    // Looked up again on the click, as the entry may have gone since the button was shown.
    if (const auto* quest = QuestModel::Get().InfoDict.Find(selected_->questCode))
        UIQuestSummary::GoOn(Shared(*quest));
}

// Fractions are cut off at each step. 93784 seconds are 1563 minutes, 26 hours and 1 day, and give
// the DAY text with 1, 2 and 3. Anything under a minute gives the MINUTE text with 0.
static std::string TimeText(const std::string& key, double seconds) {
    const auto minutes = static_cast<std::int64_t>(seconds / 60), hours = minutes / 60, days = hours / 24;
    return days    ? FormatText(TextOf(key + "DAY"), days, hours % 24, minutes % 60)
           : hours ? FormatText(TextOf(key + "HOUR"), hours, minutes % 60)
                   : FormatText(TextOf(key + "MINUTE"), minutes);
}
void UIQuestBoardMenu::UpdateTime() {
    const DateTime now = Norwend::GameTime::DateTimeNow();
    const DateTime start = Conditions::GetStartTime(selected_->cexpressCode),
                   end = Conditions::GetEndTime(selected_->cexpressCode);
    // A default DateTime means that this end of the period is not set, so it makes a notice
    // neither early nor late.
    const bool isEarly = start > DateTime() && start >= now, isLate = end > DateTime() && end < now;
    // An open or endless end hides the label, unless the start is still to come. The text below is
    // set in either case.
    UIUtility::SetActive(timeLabel, isEarly || (end > DateTime() && !IsEndless(end)));
    timeLabel->text = isEarly  ? TimeText("DIC_QUEST_BOARD_STIME_", start.SecondsSince(now))
                      : isLate ? TextOf("DIC_QUEST_BOARD_LTIME_END")
                               : TimeText("DIC_QUEST_BOARD_LTIME_", end.SecondsSince(now));
    // A taken quest keeps its caption for giving back or reporting; only an untaken one outside
    // its period has it replaced.
    if ((isEarly || isLate) && StateOf(*selected_) == QuestState::Blank)
        decideLabel->text = TextOf("DIC_QUEST_BOARD_DBTN_EXPIRED");
}
void UIQuestBoardMenu::OnFrame() {
    // A selection can outlive its place in the list. Hidden details stop the work here, so no
    // order is sent for a notice that the player doesn't see.
    if (!selected_ || !details->IsActive())
        return;
    ControlProtection();
    UpdateTime();
}

void UIQuestBoardMenu::OnClickDecide() {
    switch (StateOf(*selected_)) {
        case QuestState::Order:
            // Nothing is redrawn here; the board changes when the followed signals call
            // CreateCells.
            SendOrder(kGiveBack);
            return;
        case QuestState::Bounty:
            SendOrder(kReport);
            return;
        case QuestState::Clear:
            return;
        case QuestState::Blank:
            break;
    }
    // Row and quest are captured by value, so the window is filled for this notice even if the
    // selection has changed when the callback runs.
    const auto show = [row = selected_,
                       quest = QuestTableHelper::GetQuest(selected_->questCode)](UIQuestOrderWindow& window) {
        window.OpenQuestQrderWindow(*quest, QuestModel::GetGroupQuestRewards(quest->groupCode),
                                    UIQuestOrderWindow::QuestOrderType::Board);
        // The quest alone doesn't name the notice, so its code is passed on separately.
        window.BoardCode = row->code;
        if (row->useItemCode)
            window.SetLastInfoText(FormatText(TextOf("DIC_QUEST_BOARD_ITEM_USE"),
                                              ItemTableHelper::GetItemData(row->useItemCode, true).Name.Str(),
                                              row->useItemCount));
    };
    WindowManager::CreateAndOpen<UIQuestOrderWindow>(show);
}
// What has changed comes with the list of quests.
void UIQuestBoardMenu::OnRecieveBoardOrder() {
    CreateCells();
}

// ---- Other buttons

void UIQuestBoardMenu::OnClickRewardDetail() {
    rewardPanel->Open(*selected_);
}
void UIQuestBoardMenu::OnClickEnemyInfo() {
    const auto quest = QuestTableHelper::GetQuest(selected_->questCode);
    // OnClickCell hides the button for a battleCode of 0, so there is a code to look up here. A
    // missing quest only leaves the name empty.
    UIRegulationInfoWindow::OpenRegulationInfoWindow(&DatabaseAsset::GetInstance().GetBattleData(selected_->battleCode),
                                                     quest ? QuestTexts::Name(*quest) : "");
}
void UIQuestBoardMenu::OnClickHelp() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebView::UrlType::QuestBoard));
}
void UIQuestBoardMenu::OnChangeSortCharacter() {
    // The button has to take over the change first, because CreateCells asks it for key and
    // direction.
    sortButton->OnChange();
    CreateCells();
}
void UIQuestBoardMenu::OnClickSortDir() {
    sortButton->OnChangeSortOrder();
    CreateCells();
}
void UIQuestBoardMenu::OnClickFilter() {
    // The panel starts from the filter in force and hands its result to OnFilter.
    filterPanel->Open(filter_);
}
void UIQuestBoardMenu::OnFilter(const QuestBoardFilter& filter) {
    filter_ = filter;
    // The button is marked as soon as the filter differs from an empty one in a single field.
    filterButton->UpdateButtonView(!(filter == QuestBoardFilter()));
    CreateCells();
}
void UIQuestBoardMenu::OnClickClose() {
    // The callback from Setup runs while the window is still open.
    onClose_();
    Close();
}
