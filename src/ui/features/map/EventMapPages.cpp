#include "EventMapPages.h"

#include <algorithm>

#include "core/assets/ResourcesManager.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Grid.h"
#include "engine/ScrollView.h"
#include "masterdata/EventMapData.h"
#include "masterdata/EventMapGroupData.h"
#include "masterdata/MapRegionData.h"
#include "masterdata/lookups/Events.h"
#include "masterdata/lookups/Maps.h"
#include "models/UITextAnalysis.h"
#include "models/login/UserInfoModel.h"
#include "models/map/WarpPointModel.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/map/UIEventMap.h"
#include "ui/features/map/UIEventWarpWindow.h"
#include "ui/features/map/UIRegularEventMap.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(EventMapPages);

void EventMapPages::OnWake() {
    pages->OnUpdateSelectEffect.Add(this, &EventMapPages::OnPage);
    pages->centerSnap->onFinished = {this, &EventMapPages::OnArrival};
}

// ---- Which events

static bool IsOpenToday(std::uint32_t eventCode) {
    const auto schedule = EventMapTableHelper::EventMapRegularScheduleTable().Find(eventCode);
    return !schedule || UIRegularEventMap::IsOpenToday(*schedule);
}
// In the order of the pages.
static std::vector<std::uint32_t> OpenEvents(bool isRegular) {
    auto events = AllRows(EventMapTableHelper::EventMapTable(), [=](const NorwendData::EventMapGroupData& event) {
        return EventMapTableHelper::IsRegularEventMap(event.eventCode) == isRegular &&
               WarpPointModel::IsEventMapAvaliable(event.eventCode) && IsOpenToday(event.eventCode);
    });
    std::stable_sort(events.begin(), events.end(),
                     [](const auto& a, const auto& b) { return a->displayPriority < b->displayPriority; });
    std::vector<std::uint32_t> codes;
    for (const auto& event : events)
        codes.push_back(event->eventCode);
    return codes;
}

bool EventMapPages::IsOpen(std::uint32_t eventCode) {
    return Contains(OpenEvents(EventMapTableHelper::IsRegularEventMap(eventCode)), eventCode);
}

std::optional<std::uint32_t> EventMapPages::CurrentDestTransitionEventCode() {
    const std::uint32_t area = UserInfoModel::Get().MasterAreaCode();
    const auto region = MapRegionTableHelper::Get(WorldAreaTableHelper::GetRegionCode(area));
    const auto event =
        region && region->isDestTransitionEventMap ? EventMapTableHelper::GetEventMapData(area) : nullptr;
    return event ? std::optional(event->eventCode) : std::nullopt;
}

// ---- Pages

bool EventMapPages::OpenEventMap(std::optional<std::uint32_t> eventCode) {
    const auto codes = OpenEvents(eventCode && EventMapTableHelper::IsRegularEventMap(*eventCode));
    if (codes.empty())
        return false;
    GetObject().SetActive(true);
    if (!std::ranges::equal(pages_, codes, {}, &Page::eventCode))
        LoadEventMaps(codes);
    for (const Page& page : pages_)
        if (page.map)
            page.map->SetUp(page.eventCode);
    ShowPageOf(eventCode.value_or(codes[0]));
    GetObject().SetActive(!pages_.empty());
    return !pages_.empty();
}
void EventMapPages::ShowPageOf(std::uint32_t eventCode) {
    const auto page = FindPage(eventCode);
    const int index = page == pages_.end() ? 0 : static_cast<int>(page - pages_.begin());
    pages->SetSelectIndex(index);
    pages->ScrollToIndex(index);
}
std::vector<EventMapPages::Page>::iterator EventMapPages::FindPage(std::uint32_t eventCode) {
    return std::find_if(pages_.begin(), pages_.end(), [=](const Page& page) { return page.eventCode == eventCode; });
}

// Those that are there stay. One that didn't come the last time may have been lost on the way.
void EventMapPages::LoadEventMaps(const std::vector<std::uint32_t>& eventCodes) {
    std::vector<Page> before = std::exchange(pages_, {}), missing;
    for (const std::uint32_t code : eventCodes) {
        if (const auto known = std::ranges::find(before, code, &Page::eventCode); known != before.end()) {
            pages_.push_back(*known);
            before.erase(known);
        } else {
            const auto load = LoadHandle<Prefab>::Make();
            load->OnResult = {this, [this, code](Shared<Prefab> map) { OnMap(code, std::move(map)); }};
            missing.push_back(pages_.emplace_back(Page{code, eventMapGrid->GetObject().AddChild("Page"), load}));
        }
        pages_.back().cell->SetSiblingIndex(static_cast<int>(pages_.size()) - 1);
    }
    for (const Page& page : before)
        UIUtility::DeleteObject(page.cell);
    ResetPages();
    for (const Page& page : missing)  // some are there at once
        ResourcesManager::GetInstance().LoadEventMapTemplate(page.eventCode, page.load);
}
void EventMapPages::ResetPages() {
    std::vector<SceneObject*> cells;
    for (const Page& page : pages_)
        cells.push_back(page.cell.Get());
    firstMark_ = 0;
    eventMapGrid->Reposition();
    pages->Initialize(cells);
}

// An event without a map has no page.
void EventMapPages::OnMap(std::uint32_t eventCode, Shared<Prefab> map) {
    const auto page = FindPage(eventCode);
    if (page == pages_.end())
        return;
    page->map = map ? map->Make(*page->cell).Find<UIEventMap>() : nullptr;
    if (!page->map) {
        const std::uint32_t shown = pages_[index_].eventCode;
        UIUtility::DeleteObject(page->cell);
        pages_.erase(page);
        ResetPages();
        return ShowPageOf(shown);
    }
    page->map->SetScale(UITextureMapBase::MinScale);
    page->map->OnClickWarpPointAction.Add(this, &EventMapPages::OnClickEventMapnWarpPoint);
    page->map->SetUp(eventCode);
}

// Only so many marks are seen at a time: they move on with the page.
void EventMapPages::OnPage(int index, ScrollPaggerToCenter& mark) {
    index_ = static_cast<std::size_t>(index);
    firstMark_ = std::clamp(firstMark_, std::max(0, index - eventMapSelectPageMaxCountInScreen + 1), index);
    int number = 0;
    for (SceneObject* one : pages->pageUIGrid->GetObject().Children()) {
        one->SetActive(number >= firstMark_ && number < firstMark_ + eventMapSelectPageMaxCountInScreen);
        ++number;
    }
    pages->pageUIGrid->Reposition();
    pages->selectImage->SetPosition(mark.GetObject().Position());
    OnCenter.Raise();
}
void EventMapPages::OnArrival() {
    const std::uint32_t event = Event();
    if (std::exchange(seenEvent_, event) != event && EventMapTableHelper::IsReproductionEvent(event))
        TutorialManager::PlayTutorialReproductionEvent();
}

std::uint32_t EventMapPages::Event() const {
    return index_ < pages_.size() ? pages_[index_].eventCode : 0;
}
std::string EventMapPages::EventName() const {
    const auto event = EventMapTableHelper::GetEventGroupData(Event());
    return event ? UITextAnalysis::Analysis(event->eventName.Str()) : "";
}

void EventMapPages::OnClickEventMapnWarpPoint(std::uint32_t warpPoint, std::optional<std::uint32_t> regularEventCode) {
    UIEventWarpWindow::OpenEventWarpWindow(warpPoint, true, regularEventCode);
}
