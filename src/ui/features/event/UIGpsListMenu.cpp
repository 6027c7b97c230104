/*
 * Leads the player from a list of location events down to their single rewards. UIGpsListMenu
 * lists the events whose viewing time is running, and a click on a cell opens a window that loads
 * the event's own page layout. From there the player gets to a web page, to UIGpsWindow or to the
 * hints. UIGpsHintWindow asks which gifts were already given and marks the matching cells, and a
 * click on one of those opens its description. The table row is handed on from window to window,
 * so each step works on the same event.
 */
#include "UIGpsListMenu.h"

#include "UIGpsWindow.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Device.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/GpsHintTableData.h"
#include "masterdata/GpsListTableData.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/TableTime.h"
#include "masterdata/TextOf.h"
#include "masterdata/eGpsListViewType.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Rewards.h"
#include "models/event/EventRequests.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIGpsListCell);
COMPONENT(UIGpsListMenu);
COMPONENT(UIGpsDetailInfo);
COMPONENT(UIGpsDetailInfoBase);
COMPONENT(UIGpsHintCell);
COMPONENT(UIGpsHintWindow);
COMPONENT(UIGpsHintInfoWindow);

using namespace Norwend::Zoz;
using Game::NewResources::ResourcesManager;
using NorwendData::eGpsListViewType;

// ---- The events

void UIGpsListMenu::Open() {
    WindowBase::Open();
    const auto now = TableTimeNow();
    const auto events = AllRows(Tables().PartialData->GpsListTable, [&](const NorwendData::GpsListTableData& event) {
        // Both ends count as inside. This is the time in which the event is listed, apart from
        // getStartAt and getEndAt, so an event can be listed before it begins or after it is over.
        return event.viewStartAt <= now && now <= event.viewEndAt;
    });
    cellList.Show(cellRoot, cellTemplate, events,
                  [](UIGpsListCell& cell, const UIGpsListCell::Data& event) { cell.SetUp(event); });
    UIUtility::SetActive(emptyDisplayRoot, events.empty());
}

void UIGpsListCell::SetUp(Data data) {
    gpsData = data;
    labelTitle->text = data->title.Str();
    const auto now = TableTimeNow();
    const bool isLimited = data->viewType == static_cast<std::uint32_t>(eGpsListViewType::Limit);
    labelTimeLimit->text = isLimited ? FormatText(TextOf("DIC_GPS_LISTCELL_TIME_LIMIT"), ToLocalTime(data->getStartAt),
                                                  ToLocalTime(data->getEndAt))
                                     : TextOf("DIC_GPS_LISTCELL_TIME_INFINITY");
    // Both limits still count as running. With a start at 10:00 and an end at 12:00, 9:59 shows
    // "before", 12:00 shows "now" and 12:01 shows "after". Events that aren't limited show "now"
    // whatever their times say.
    if (isLimited && now < data->getStartAt)
        ShowState("DIC_GPS_LISTCELL_INFO_BEFORE", spriteNameBefore, colorInfoBefore);
    else if (isLimited && now > data->getEndAt)
        ShowState("DIC_GPS_LISTCELL_INFO_AFTER", spriteNameAfter, colorInfoAfter);
    else
        ShowState("DIC_GPS_LISTCELL_INFO_NOW", spriteNameNow, colorInfoNow);
    // Clears the banner of an earlier SetUp, since the new one is added below the same root. If no
    // banner arrives, the root stays empty.
    UIUtility::DeleteChildren(bannerRoot, true);
    bannerLoad_ = LoadHandle<Prefab>::Make(Callback<Shared<Prefab>>(this, [this](const Shared<Prefab>& banner) {
        if (banner)
            banner->Make(*bannerRoot);
    }));
    ResourcesManager::GetInstance().LoadGpsBannerTemplate(data->bannerId, bannerLoad_);
}
void UIGpsListCell::ShowState(const char* info, const std::string& sprite, const Color& color) {
    labelInfo->text = TextOf(info);
    labelInfo->effectColor = color;
    UIUtility::SetSprite(spriteTime, sprite, true);
}
void UIGpsListCell::OnClickMe() {
    // The row is captured by value, so the setup of the window doesn't depend on this cell still
    // being there.
    WindowManager::CreateAndOpen<UIGpsDetailInfoBase>(
        [data = gpsData](UIGpsDetailInfoBase& window) { window.SetUp(data); });
}

// ---- One of them

void UIGpsDetailInfoBase::SetUp(UIGpsListCell::Data data) {
    // Drops the page of an earlier event first, the same way as when the window is hidden.
    OnHidden();
    pageLoad_ = LoadHandle<Prefab>::Make(Callback<Shared<Prefab>>(this, [this, data](const Shared<Prefab>& page) {
        if (!page)
            return;
        page_ = page->Make(*templateRoot);
        // A layout without this component is still shown, but nothing on it receives the event.
        if (auto* info = page_->FindBelow<UIGpsDetailInfo>())
            info->Setup(data);
    }));
    ResourcesManager::GetInstance().LoadGpsInfoTemplate(data->templateId, pageLoad_);
}
void UIGpsDetailInfoBase::OnHidden() {
    pageLoad_ = nullptr;
    UIUtility::DeleteObject(page_);
    page_ = nullptr;
}

void UIGpsDetailInfo::OnClickURL() {
    Device::OpenUrl(gpsData->zodoUrl.Str());
}
void UIGpsDetailInfo::OnClickGPS() {
    WindowManager::CreateAndOpen<UIGpsWindow>([data = gpsData](UIGpsWindow& window) { window.SetUp(data); });
}
void UIGpsDetailInfo::OnClickHint() {
    WindowManager::CreateAndOpen<UIGpsHintWindow>([data = gpsData](UIGpsHintWindow& window) { window.Setup(data); });
}

// ---- What it gives

void UIGpsHintWindow::Setup(UIGpsListCell::Data data) {
    gpsData = data;
    // Shows no cells until the answer is in, so that hints of an earlier event don't stand under
    // this one.
    listCreateObjs.Show(cellRoot, cellTemplate, std::vector<UIGpsHintCell::Data>(), [](auto&, const auto&) {});
    Start(LoadGifts());
}
Routine UIGpsHintWindow::LoadGifts() {
    const auto answer = Norwend::Models::EventRequests::AskGpsGifts();
    co_await answer;
    // A failed request leaves the list empty rather than showing hints whose gifts may wrongly
    // look open.
    if (answer.Worked())
        OnResponseGpsGaveList(std::get<0>(*answer));
}
void UIGpsHintWindow::OnResponseGpsGaveList(const std::vector<std::uint32_t>& gaveCodes) {
    const auto hints =
        AllRows(Tables().PartialData->GpsHintTable, &NorwendData::GpsHintTableData::gpsListCode, gpsData->code);
    listCreateObjs.Show(cellRoot, cellTemplate, hints, [&](UIGpsHintCell& cell, const UIGpsHintCell::Data& hint) {
        // The answer holds gift codes, so it is compared with gpsGiveCode and not with the code of
        // the hint.
        cell.SetUp(hint, Contains(gaveCodes, hint->gpsGiveCode));
    });
}

void UIGpsHintCell::ShowReward(UIItemDataIcon& icon, const NorwendData::GpsHintTableData& hint) {
    // Only the first item of the reward is shown, and the count beside it is the hint's own. A
    // reward without items hides the icon.
    const auto items = RewardItems(hint.rewardCode);
    UIUtility::SetActive(icon, !items.empty());
    if (items.empty())
        return;
    icon.SetupWithReceiveCount(ItemTableHelper::GetItemData(items[0].code, true), hint.count);
}
void UIGpsHintCell::SetUp(Data data, bool isGot) {
    gpsData = data;
    const auto now = TableTimeNow();
    const bool isBefore = now < data->getStartAt, isOutside = isBefore || now > data->getEndAt;
    const bool isLimited = data->viewType != 0;
    ShowReward(*icon, *data);
    UIUtility::SetActive(objGot, isGot);
    // A gift already received needs no time limit. Otherwise the label shows for limited hints,
    // and for others only outside their time.
    UIUtility::SetActive(labelLimit, (isOutside || isLimited) && !isGot);
    // A limited hint names its start while that lies ahead, and its end while it is running. What
    // remains gets the general text: a limited hint that is over, or an unlimited one outside its
    // time.
    labelLimit->text =
        isLimited && isBefore ? FormatText(TextOf("DIC_GPS_HINT_CELL_NOT_START_TIME"), ToLocalTime(data->getStartAt))
        : isLimited && !isOutside ? FormatText(TextOf("DIC_GPS_HINT_CELL_LIMIT_TIME"), ToLocalTime(data->getEndAt))
                                  : TextOf("DIC_GPS_HINT_CELL_LIMIT");
}
void UIGpsHintCell::OnClickMe() {
    WindowManager::CreateAndOpen<UIGpsHintInfoWindow>(
        [data = gpsData](UIGpsHintInfoWindow& window) { window.Setup(*data); });
}

// The hint is only read during this call. The window keeps no reference to it.
void UIGpsHintInfoWindow::Setup(const NorwendData::GpsHintTableData& hint) {
    UIGpsHintCell::ShowReward(*icon, hint);
    labelTileInfo->text = hint.infoTitle.Str();
    labelDescriptionInfo->text = hint.infoDescription.Str();
}
