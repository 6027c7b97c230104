/*
 * Runs the windows that edit quest filters. Setup takes a copy of the model's filter, the handlers
 * change only that copy, and OnClickOk writes it back. Each window draws its copy in ShowFilter,
 * which runs after Setup and after a reset. The window with places also keeps the species on view
 * in species_, apart from the one in the filter, and the window with events keeps a list of
 * banners in step with its buttons.
 */
#include "UIQuestFilterWindows.h"

#include <algorithm>

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/PopupList.h"
#include "engine/Toggle.h"
#include "masterdata/EventBannerTableData.h"
#include "masterdata/MapRegionData.h"
#include "masterdata/QuestData.h"
#include "masterdata/TextOf.h"
#include "masterdata/WorldAreaData.h"
#include "masterdata/lookups/Maps.h"
#include "models/hud/EventBanners.h"
#include "models/login/UserInfoModel.h"
#include "ui/features/inventory/InventoryFilterPanels.h"
#include "ui/widgets/UIButtonExtentions.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Choice = UIInventoryFilterBase;

COMPONENT(QuestFilterWindow);
COMPONENT(QuestGoalFilterWindow);
COMPONENT(UIQuestSortFilterWindow);
COMPONENT(UIQuestSortEventFilterWindow);
COMPONENT(UIQuestSortStoryFilterWindow);

// ---- A copy of the filter

void QuestFilterWindow::Setup(const Categories& categories, Model::FilterType type) {
    // Has to be set before ShowFilter, as the lists of places are drawn from the quests of these
    // categories.
    categories_ = categories;
    // The duplicate lives until the end of this statement, by when its content has been copied
    // into filter_. The cast is to a reference, so a filter of another type throws std::bad_cast.
    filter_ = dynamic_cast<const Model::QuestFilterInfo&>(*Model::Get().GetFilterInfo(type).Duplicate());
    ShowFilter();
}
void QuestFilterWindow::OnShown() {
    WindowBase::OnShown();
    Follow(WindowManager::GetInstance()->OnFieldMenuOpen, &QuestFilterWindow::OnFieldMenuOpen);
}
void QuestFilterWindow::OnClickReset() {
    // Resets the copy alone: the model keeps its filter until the player confirms.
    filter_.Reset();
    ShowFilter();
}
void QuestFilterWindow::OnClickOk() {
    // The copy's own Category says which of the model's filters is replaced.
    Model::Get().GetFilterInfo(filter_.Category) = filter_;
    Close();
}
void QuestFilterWindow::OnClickClose() {
    // Without a change there is nothing to ask. Otherwise yes saves and closes by way of
    // OnClickOk, and no closes without saving.
    if (filter_.Equal(Model::Get().GetFilterInfo(filter_.Category)))
        return Close();
    CommonDialogManager::Open_YesNo(TextOf("DIC_CHARACTER_FILTER_IS_SAVE"), {this, &QuestFilterWindow::OnClickOk},
                                    {this, &QuestFilterWindow::Discard});
}

// ---- Goals and states

void QuestGoalFilterWindow::ShowFilter() {
    // Each row of buttons belongs to one field. The handlers below have to use the same pairs, or
    // a tap would change what another row shows.
    Choice::Refresh(clearTypeButtons, filter_.clearTypeFilter);
    Choice::Refresh(questStateButtons, filter_.questStateFilter);
}
void QuestGoalFilterWindow::OnClickClearType() {
    Choice::Choose(clearTypeButtons, filter_.clearTypeFilter, 0);
}
void QuestGoalFilterWindow::OnClickQuestState() {
    Choice::Choose(questStateButtons, filter_.questStateFilter, 0);
}

// ---- Races and places

static constexpr std::int32_t kNoSpecies = QuestFilterModel::QuestFilterInfo::speciesNoneCode;
// The position is the toggle and the value the species: the second toggle stands for 4, the fourth
// for 2. It needs one entry for each of the nine toggles, in their order.
static constexpr std::int32_t kSpecies[] = {1, 4, 3, 2, 6, 5, 7, 8, 0};  // by toggle

void UIQuestSortFilterWindow::ShowFilter() {
    QuestGoalFilterWindow::ShowFilter();
    Choice::Refresh(raceButtons, filter_.raceFilter);
    // Starts from the saved species. ShowDestination reads species_, so this comes before it.
    species_ = filter_.selectedSpecies;
    ShowDestination();
}
void UIQuestSortFilterWindow::OnClickRaceIcon() {
    Choice::Choose(raceButtons, filter_.raceFilter, 0);
}

// Lists each place once, in the order in which the quests first lead to it. Places count as the
// same by name, not by code: 11 "Harbour" and then 12 "Harbour" leave one entry with code 11.
template <class Quests, class Place>
static auto PlacesOf(const Quests& quests, Place placeOf) {
    std::vector<std::pair<std::uint32_t, std::string>> places;
    for (const auto& quest : quests)
        if (const auto place = placeOf(*quest);
            std::none_of(places.begin(), places.end(), [&](const auto& one) { return one.second == place.second; }))
            places.push_back(place);
    return places;
}
std::vector<UIQuestSortFilterWindow::Place> UIQuestSortFilterWindow::Regions() const {
    return PlacesOf(QuestModel::Get().GetDestinationDataList(categories_, species_, 0), [](const QuestInfo& quest) {
        return Place(quest.DestinationRegion()->code, quest.DestinationRegion()->name.Str());
    });
}
std::vector<UIQuestSortFilterWindow::Place> UIQuestSortFilterWindow::Areas() const {
    // Areas are offered only within a chosen region. The empty list makes Offer hide the popup.
    if (!filter_.selectedRegionCode)
        return {};
    const auto quests = QuestModel::Get().GetDestinationDataList(categories_, species_, filter_.selectedRegionCode);
    return PlacesOf(quests, [](const QuestInfo& quest) {
        return Place(quest.QuestData->areaCode, quest.DestinationArea()->name.Str());
    });
}

// The first entry is no place: where there is no other, there is nothing to choose. What no quest leads to any more
// isn't chosen, either.
static void Offer(PopupList& list, const std::vector<std::pair<std::uint32_t, std::string>>& places,
                  std::uint32_t& chosen) {
    const std::string none = TextOf("DIC_SORTKEY_DEFAULT");
    // Searched with the code as it came in, before it may be set to 0 below.
    const auto found = std::find_if(places.begin(), places.end(), [&](const auto& one) { return one.first == chosen; });
    list.GetObject().SetActive(!places.empty());
    list.Clear();
    // Stored as std::uint32_t because Chosen reads back exactly that type.
    list.AddItem(none, std::uint32_t{0});
    for (const auto& [code, name] : places)
        list.AddItem(name, code);
    // Writes through to the filter: with 12 chosen and only 11 and 13 on offer, the filter now
    // holds 0. A code other than 0 after this line was found, so the next line can read its name.
    chosen = found == places.end() ? 0 : chosen;
    list.SetValue(chosen ? found->second : none, false);
}
void UIQuestSortFilterWindow::ShowDestination() {
    for (std::size_t i = 0; i < speciesToggles.size(); ++i)
        speciesToggles[i].Set(kSpecies[i] == species_, false);
    UIButtonExtentions::ShowChosen(*destinationAllButton, species_ == kNoSpecies);
    // Regions come first, since Offer may set the region to 0. Areas then returns nothing, and the
    // area falls back to 0 too.
    Offer(*regionPopupList, Regions(), filter_.selectedRegionCode);
    Offer(*areaPopupList, Areas(), filter_.selectedAreaCode);
}

void UIQuestSortFilterWindow::ClearDestination() {
    filter_.selectedRegionCode = filter_.selectedAreaCode = 0;
}
// A species to whose places no quest leads leaves the filter as it was.
void UIQuestSortFilterWindow::SelectSpecies(std::int32_t species) {
    // The view follows every tap, the filter only if there are quests. With 4 saved and a tap on
    // 2, where no quest leads, species_ is 2 and both popups are hidden, but the filter keeps 4.
    // The region and the area are cleared in either case.
    species_ = species;
    ClearDestination();
    if (species == kNoSpecies || !QuestModel::Get().GetDestinationDataList(categories_, species, 0).empty())
        filter_.selectedSpecies = species;
    ShowDestination();
}
void UIQuestSortFilterWindow::OnChangeSpecies() {
    // One handler serves all the toggles, so the one that changed is looked for first.
    for (std::size_t i = 0; i < speciesToggles.size(); ++i)
        if (speciesToggles.Get(i) == Toggle::current.Get()) {
            // Choosing another species may also switch the old toggle off. If that is reported
            // after the new choice, species_ no longer matches it and nothing happens, so the new
            // choice isn't lost.
            if (speciesToggles[i].IsOn())
                SelectSpecies(kSpecies[i]);
            else if (species_ == kSpecies[i])  // another tap on the chosen one
                SelectSpecies(kNoSpecies);
            return;
        }
}
void UIQuestSortFilterWindow::OnClickResetDistribution() {
    SelectSpecies(kNoSpecies);
}
static std::uint32_t Chosen(const PopupList& list) {
    // The cast of a pointer gives null for an empty value or another type instead of throwing, and
    // null reads as no choice.
    const auto* code = std::any_cast<std::uint32_t>(&list.Data());
    return code ? *code : 0;
}
void UIQuestSortFilterWindow::OnChangeRegion() {
    filter_.selectedRegionCode = Chosen(*regionPopupList);
    // The old area belongs to the old region, so it is dropped before the lists are drawn anew.
    filter_.selectedAreaCode = 0;
    ShowDestination();
}
void UIQuestSortFilterWindow::OnChangeArea() {
    // Nothing else depends on the area, so no list has to be drawn again.
    filter_.selectedAreaCode = Chosen(*areaPopupList);
}
void UIQuestSortFilterWindow::OnClickCurrentLocation() {
    const std::uint32_t here = UserInfoModel::Get().MasterAreaCode();
    const auto area = WorldAreaTableHelper::Get(here);
    // Where the area or its region has no row, the filter stays untouched.
    if (!area || !MapRegionTableHelper::Get(area->mapRegionCode))
        return;
    // Comes before the two codes are set, because it clears both.
    SelectSpecies(static_cast<std::int32_t>(area->species));
    filter_.selectedRegionCode = area->mapRegionCode;
    filter_.selectedAreaCode = here;
    // Drops whichever code no quest leads to. If the region has quests but this area has none, the
    // region stays chosen and there is no message; that comes only when both are gone.
    ShowDestination();
    if (!filter_.selectedRegionCode && !filter_.selectedAreaCode)
        CommonDialogManager::Open_Ok(TextOf("DIC_QUEST_FILTER_RESULT_NONE"));
}

// ---- Events

void UIQuestSortEventFilterWindow::ShowFilter() {
    QuestGoalFilterWindow::ShowFilter();
    LoadBanners();
}
void UIQuestSortEventFilterWindow::LoadBanners() {
    auto events = EventBanners::InSession(filter_.eventBannerType, 0);
    // The highest priority comes first, and events of equal priority keep their order.
    std::stable_sort(events.begin(), events.end(),
                     [](const auto& a, const auto& b) { return a->priority > b->priority; });
    UIUtility::SetActive(eventBannerRoot, !events.empty());
    UIUtility::SetActive(eventFilterDisabledLabel, events.empty());
    // Empties banners_ before the new buttons are made, so that its size counts from 0 again and
    // matches their positions.
    for (const Banner& banner : std::exchange(banners_, {}))
        UIUtility::DeleteObject(banner.picture);
    eventBannerButtons.Show(eventBannerTable, eventBannerButton, events, [this](Button&, const auto& event) {
        // The size before the push is the index of the entry about to be added. The entry goes in
        // before the load starts, so OnBanner finds it even if the answer comes at once.
        const auto load = LoadHandle<Prefab>::Make(Callback<Shared<Prefab>>(
            this, [this, i = banners_.size()](const Shared<Prefab>& prefab) { OnBanner(i, prefab); }));
        banners_.push_back({event->bannerId, {}, load});
        ResourcesManager::GetInstance().LoadBannerTemplate(event->bannerId, load);
    });
}
void UIQuestSortEventFilterWindow::OnBanner(std::size_t index, const Shared<Prefab>& prefab) {
    // Without a prefab the picture stays empty, and OnClickBanner passes over such a button.
    if (!prefab)
        return;
    banners_[index].picture = prefab->Make(eventBannerButtons[index].GetObject());
    ShowChoice(index);
}
void UIQuestSortEventFilterWindow::ShowChoice(std::size_t index) {
    const auto chosen = filter_.EventId();
    UIButtonExtentions::ShowChosen(eventBannerButtons[index], Contains(chosen, banners_[index].id));
}
void UIQuestSortEventFilterWindow::OnClickBanner() {
    // Only a banner whose picture has arrived can be chosen. A tap adds or removes its own event
    // and leaves the others, so several can be chosen together.
    for (std::size_t i = 0; i < banners_.size(); ++i)
        if (&eventBannerButtons[i] == Button::current.Get() && banners_[i].picture) {
            const auto chosen = filter_.EventId();
            if (Contains(chosen, banners_[i].id))
                filter_.RemoveEventFilter(banners_[i].id);
            else
                filter_.AddEventFilter(banners_[i].id);
            ShowChoice(i);
        }
}

// ---- Stories

void UIQuestSortStoryFilterWindow::ShowFilter() {
    // The position of a button is the state it stands for. std::cmp_equal compares signed with
    // unsigned by value, so a negative filter matches no button.
    for (std::size_t i = 0; i < storyStateButtons.size(); ++i)
        UIButtonExtentions::ShowChosen(storyStateButtons[i], std::cmp_equal(filter_.questStateFilter, i));
}
// One of them, here: another tap on it chooses all.
void UIQuestSortStoryFilterWindow::OnClickQuestState() {
    // With state 2 chosen, a tap on button 2 gives 0 and a tap on button 1 gives 1. Button 0 gives
    // 0 either way.
    for (std::size_t i = 0; i < storyStateButtons.size(); ++i)
        if (storyStateButtons.Get(i) == Button::current.Get())
            filter_.questStateFilter = std::cmp_equal(filter_.questStateFilter, i) ? 0 : static_cast<std::int32_t>(i);
    ShowFilter();
}
