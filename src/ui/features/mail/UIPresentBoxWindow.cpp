#include "UIPresentBoxWindow.h"

#include <algorithm>

#include "UIPresentBoxFilterWindow.h"
#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "core/constants/EffectID.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ItemData.h"
#include "masterdata/TextOf.h"
#include "models/ResultTexts.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_present_request_status.h"
#include "protocol/enum_present_status.h"
#include "protocol/enum_result_state.h"
#include "ui/features/inventory/UIInventorySortButton.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"
#include "ui/widgets/UIFilterButton.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIRarityStars.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIPresentItemCell);
COMPONENT(UIPresentBoxWindow);
COMPONENT(UIPresentReceivedWindow);

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using Norwend::GameTime;
using Norwend::Models::PresentInfo;
using Filter = UIPresentBoxWindow::FilterContitions;

// Kept for as long as the game runs.
static Filter& Filters() {
    static Filter& filters = Instances::Slot<Filter>();
    return filters;
}

// ---- One present

void UIPresentItemCell::SetUp(const Present& info) {
    presentInfo = info;
    const bool isOpen = info->Status == enum_present_status::unreceived;
    UIUtility::SetActive(receiveButton, isOpen);
    UIUtility::SetActive(termLabel, isOpen && info->ReceiveLimitDate);
    UIUtility::SetActive(remainTimeLabel, isOpen && info->ReceiveLimitDate);
    UIUtility::SetActive(receivedDateLabel, !isOpen);
    if (isOpen)
        ShowRemainingTime();
    else if (info->Status == enum_present_status::expired)
        ShowEnd("DIC_PRESENT_BOX_DISCARDED_DATE_FORMAT", info->ReceiveLimitDate, disposedDateColor);
    else
        ShowEnd("DIC_PRESENT_BOX_RECEIVED_DATE_FORMAT", info->ReceivedDate, receivedDateColor);
    if (info->ItemData) {
        nameLabel->text = info->ItemData.Name.Str();
        itemIcon->Setup(info->ItemData);
    }
    const bool isAnima = itemIcon->ShowAnimaBackground || itemIcon->ShowAnima2Background;
    animaStars->SetRarity(isAnima ? info->ItemData.Rarity : 0);
    countLabel->text = AmountText(info->Count);
    descriptionLabel->text = info->Message;
}
void UIPresentItemCell::ShowRemainingTime() {
    WhyGrey::EnableButton(receiveButton, true, nullptr);
    if (!presentInfo->ReceiveLimitDate)
        return;
    constexpr int kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;
    const double seconds = presentInfo->ReceiveLimitDate->SecondsSince(GameTime::DateTimeNow());
    const auto left = static_cast<int>(std::clamp(seconds, 0.0, 1e9));
    remainTimeLabel->color = left / kDay > lessDay ? remainTimeColor : lessRemainTimeColor;
    remainTimeLabel->text = left >= kDay    ? FormatText(TextOf("DIC_PRESENT_BOX_REMAIN_DAY_FORMAT"), left / kDay)
                            : left >= kHour ? FormatText(TextOf("DIC_PRESENT_BOX_REMAIN_HOUR_FORMAT"), left / kHour)
                                            : FormatText(TextOf("DIC_PRESENT_BOX_REMAIN_MIN_FORMAT"), left / kMinute);
    WhyGrey::EnableButton(receiveButton, seconds > 0, "DIC_WHY_PRESENT_OVER");
}
void UIPresentItemCell::ShowEnd(const char* format, const std::optional<DateTime>& date, const Color& color) {
    receivedDateLabel->color = color;
    receivedDateLabel->text = date ? FormatText(TextOf(format), date->Year(), date->Month(), date->Day()) : "";
}
void UIPresentItemCell::OnClickReceiveButton() {
    Norwend::Models::PresentModel::Get().RequestGetPresents({presentInfo->Id});
}

// ---- The box

void UIPresentBoxWindow::OnWake() {
    using Key = UIInventorySortButton::InventorySortKey;
    WindowBase::OnWake();
    sortButton->Initialize({Key::Default, Key::Rarity, Key::Count});
}
void UIPresentBoxWindow::OnShown() {
    auto& model = PresentModel::Get();
    Follow(model.PresentListUpdated, &Me::OnPresentListUpdated);
    Follow(model.PresentReceived, &Me::OnPresentReceived);
    Follow(model.UpdatePresentBoxList, &Me::RefleshList);
}
void UIPresentBoxWindow::Open() {
    const bool isNew = !IsOpen();
    WindowBase::Open();
    if (isNew)
        SetUp();
}
void UIPresentBoxWindow::SetUp() {
    receiveModeTabs[0].Set(true, false);
    auto& model = PresentModel::Get();
    if (NetworkManager::ExistSender())
        waiting_.BeginForAnswer();
    answers_ = 0;
    model.RequestReceivableList();
    model.RequestLogList();
    RefleshList();
    UIUtility::SetActive(noPresentLabel, false);  // nobody knows yet
}

UIPresentBoxWindow::ListMode UIPresentBoxWindow::CurrentListListMode() const {
    for (std::size_t i = 0; i < receiveModeTabs.size(); ++i)
        if (receiveModeTabs[i].IsOn())
            return static_cast<ListMode>(i);
    return ListMode::ALL;
}
void UIPresentBoxWindow::OnChangeTab() {
    if (Toggle::current && Toggle::current->IsOn())
        RefleshList();
}
void UIPresentBoxWindow::OnPresentListUpdated(std::uint32_t status) {
    constexpr int kLists = 2;
    const bool isRefused = status != enum_present_request_status::receivable && ++answers_ == kLists;
    if (status == enum_present_request_status::receivable || isRefused)
        waiting_.End();
    if (isRefused)  // an answer without presents says no more than that
        Norwend::Models::TellRefusal(enum_result_state::error_invalid);
    RefleshList();
}

// ---- What it lists

bool Filter::Passes(const PresentInfo& present) const {
    if (!IsAllRarity && !Contains(Rarity, present.ItemData.Rarity))
        return false;
    if (present.ItemCodeToken != enum_item_code_token::equipment)
        return IsAllOther;
    const auto equipment = present.ItemData.As<NorwendData::ItemData>();
    return IsAllEquipment || (equipment && Contains(EquipmentRaces, static_cast<UIRaceIconRace>(equipment->species)));
}

std::vector<UIPresentBoxWindow::Present> UIPresentBoxWindow::PresentsOf(ListMode mode) const {
    const auto& model = PresentModel::Get();
    std::vector<Present> list;
    if (mode == ListMode::LOG) {
        constexpr double kDay = 86'400;
        for (const auto& [id, present] : model.PresentInfoLogDic)
            if (present->ReceivedDate && GameTime::DateTimeNow().SecondsSince(*present->ReceivedDate) <
                                             GameSettingsHelper::PresentLogMaxShowDayCount() * kDay)
                list.push_back(present);
        return list;
    }
    for (const auto& [id, present] : model.PresentInfoDic)
        if (mode == ListMode::UNLIMITED ? !present->ReceiveLimitDate
                                        : present->Status != enum_present_status::expired &&
                                              (mode == ListMode::ALL || present->ReceiveLimitDate))
            list.push_back(present);
    return list;
}
void UIPresentBoxWindow::SortPresentList(std::vector<Present>& list) const {
    using Key = UIInventorySortButton::InventorySortKey;
    const auto by = [&](auto value, bool isDown) {
        std::stable_sort(list.begin(), list.end(), [=](const Present& a, const Present& b) {
            return isDown ? value(*b) < value(*a) : value(*a) < value(*b);
        });
    };
    const auto rarity = [](const PresentInfo& present) { return present.ItemData.Rarity; };
    const auto count = [](const PresentInfo& present) { return present.Count; };
    const auto id = [](const PresentInfo& present) { return present.Id; };
    switch (sortButton->SortKey()) {
        case Key::Rarity:
        case Key::RarityDesc:
            return by(rarity, sortButton->SortKey() == Key::RarityDesc);
        case Key::Count:
        case Key::CountDesc:
            return by(count, sortButton->SortKey() == Key::CountDesc);
        default:
            return by(id, !sortButton->IsDesc());  // the newest first
    }
}

void UIPresentBoxWindow::RefleshList() {
    const ListMode mode = CurrentListListMode();
    const bool isLog = mode == ListMode::LOG;
    currentPresentList = PresentsOf(mode);
    const bool hasAny = !currentPresentList.empty();
    if (Filters().IsFiltering()) {
        std::erase_if(currentPresentList, [](const Present& present) { return !Filters().Passes(*present); });
        std::stable_partition(currentPresentList.begin(), currentPresentList.end(), [](const Present& present) {
            return present->ItemCodeToken == enum_item_code_token::equipment;
        });
    }
    SortPresentList(currentPresentList);
    const bool isEmpty = currentPresentList.empty();
    messageLabel->text = isLog ? TextOf("DIC_PRESENT_BOX_WARN_2") : isEmpty ? "" : TextOf("DIC_PRESENT_BOX_WARN_1");
    countLabel->text = FormatText(TextOf("DIC_PRESENT_BOX_COUNT_FORMAT"), currentPresentList.size());
    UIUtility::SetActive(receiveAllButton, !isLog && !isEmpty);
    noPresentLabel->text = hasAny                  ? UIFilterButton::kNothingLeft
                           : isLog                 ? TextOf("DIC_PRESENT_BOX_NONE_CLAIMED")
                           : mode == ListMode::ALL ? TextOf("DIC_PRESENT_BOX_NONE")
                                                   : TextOf("DIC_PRESENT_BOX_NONE_OF_KIND");
    UIUtility::SetActive(noPresentLabel, isEmpty);
    rows_.Show(
        *presentTable, itemCellBase, currentPresentList,
        [](UIPresentItemCell& cell, const Present& present) { cell.SetUp(present); },
        ListOf(mode, sortButton->SortKey(), sortButton->IsDesc()));
    filterButton->UpdateButtonView(Filters().IsFiltering());
}
void UIPresentBoxWindow::OnSortButtonChange() {
    sortButton->OnChange();
    RefleshList();
}
void UIPresentBoxWindow::OnClickSortOrderChange() {
    sortButton->OnChangeSortOrder();
    RefleshList();
}

void UIPresentBoxWindow::OnClickFIlter() {
    WindowManager::CreateAndOpen<UIPresentBoxFilterWindow>({this, [this](UIPresentBoxFilterWindow& window) {
                                                                window.SetUp(Filters());
                                                                window.ActionOnClose = {this, &Me::OnFilterClosed};
                                                            }});
}
void UIPresentBoxWindow::OnFilterClosed(WindowBase& window) {
    const auto& filter = dynamic_cast<UIPresentBoxFilterWindow&>(window);
    if (filter.Confirmed) {
        Filters() = filter.Chosen();
        rows_.StartOver();
    }
    window.ClearAction();
    RefleshList();
}

// ---- Taking

void UIPresentBoxWindow::OnReceiveAllButton() {
    std::vector<std::uint64_t> ids;
    for (const Present& present : currentPresentList)
        ids.push_back(present->Id);
    PresentModel::Get().RequestGetPresents(ids);
}
void UIPresentBoxWindow::OnPresentReceived(std::uint32_t result, const PresentModel::List& receivedList) {
    if (result == enum_result_state::error_inventory_limit_over)
        UIOverflowPopup::CreateOverflowPopup(GetObject(), UIOverflowPopup::Type::ITEM_GET);
    else if (result == enum_result_state::error_time_expired)
        CommonDialogManager::Open_Ok(TextOf("DIC_PRESENT_BOX_DISCARDED_MESSAGE"));
    else if (result || receivedList.empty())
        CommonDialogManager::Open_Ok(TextOf("DIC_PRESENT_BOX_RECEIVED_NOTHING_MESSAGE"));
    else
        TellReceived(receivedList);
    if (!receivedList.empty())
        RefleshList();
}
void UIPresentBoxWindow::TellReceived(const PresentModel::List& receivedList) {
    const auto countOf = [&](std::uint32_t status) {
        return std::count_if(receivedList.begin(), receivedList.end(),
                             [=](const Present& present) { return present->Status == status; });
    };
    const auto received = countOf(enum_present_status::received), expired = countOf(enum_present_status::expired);
    const auto tellExpired = [] { CommonDialogManager::Open_Ok(TextOf("DIC_PRESENT_BOX_DISCARDED_MESSAGE")); };
    if (receivedList.size() == 1 && expired)
        return tellExpired();
    if (receivedList.size() == 1)
        return WindowManager::CreateAndOpen<UIPresentReceivedWindow>(
            [present = receivedList.front()](UIPresentReceivedWindow& window) { window.SetUp(*present); },
            WindowIndex::PresentBoxWindow);
    if (!received)
        return CommonDialogManager::Open_Ok(TextOf("DIC_PRESENT_BOX_RECEIVED_NOTHING_MESSAGE"),
                                            expired ? Callback<>(this, tellExpired) : Callback<>());
    UISimpleGetItemWindow::Counts things;
    for (const Present& present : receivedList)
        if (present->Status == enum_present_status::received)
            things[present->ItemCode] += present->Count;
    UISimpleGetItemWindow::Show(things, TextOf("DIC_PRESENT_BOX_RECEIVED_TITLE"),
                                FormatText(TextOf("DIC_PRESENT_BOX_RECEIVED_MESSAGE_FORMAT"), received),
                                expired ? TextOf("DIC_PRESENT_BOX_DISCARDED_MESSAGE") : "",
                                Norwend::EffectID::QuestClearConfettiEffect);
}
void UIPresentBoxWindow::OnClickClose() {
    Close();
    OpenPreviousWindow();
}

void UIPresentReceivedWindow::SetUp(const PresentInfo& info) {
    countLabel->text = AmountText(info.Count);
    if (info.ItemData) {
        nameLabel->text = info.ItemData.Name.Str();
        itemIcon->Setup(info.ItemData);
    }
}
void UIPresentReceivedWindow::OnClickClose() {
    Close();
}
