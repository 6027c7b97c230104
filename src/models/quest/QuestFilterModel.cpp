/*
 * Narrows lists of quests by the filter the player has set for each kind of list. A filter holds
 * bit sets for race, goal and state, a destination and chosen events; what is left unset lets
 * every quest through. Events are checked against the running banners whenever they are read, so
 * comparing, copying and applying a filter ignore those that are over. The model owns one filter
 * for each listed kind and lends references to it, through which callers change it in place.
 */
#include "QuestFilterModel.h"

#include <algorithm>
#include <utility>

#include "engine/Contains.h"
#include "masterdata/EventBannerTableData.h"
#include "masterdata/EventBannerType.h"
#include "masterdata/MapRegionData.h"
#include "masterdata/QuestData.h"
#include "masterdata/WorldAreaData.h"
#include "models/hud/EventBanners.h"
#include "models/quest/QuestInfo.h"
#include "protocol/quest_clear_type.h"
#include "protocol/quest_list_flag.h"

namespace Norwend::Models {

using Info = QuestFilterModel::QuestFilterInfo;
using namespace Network::mission_protocol;

// ---- One filter

QuestFilterModel::QuestFilterInfo::QuestFilterInfo(FilterType category) : Category(category) {
    using Banner = NorwendData::EventBannerType;
    // Decides which banners count as running for this filter: an id of another type is dropped by
    // ValidateEventList.
    if (category == FilterType::ReproductionEvent)
        eventBannerType = {Banner::ReproductionEvent};
    else
        eventBannerType = {Banner::LimitedEvent, Banner::EventInfo};
}

void QuestFilterModel::QuestFilterInfo::RemoveEventFilter(std::uint64_t bannerId) {
    const auto found = std::find(eventId_.begin(), eventId_.end(), bannerId);
    // An event that was not chosen changes nothing.
    if (found != eventId_.end())
        eventId_.erase(found);
}
Info::EventIds QuestFilterModel::QuestFilterInfo::ValidateEventList(const EventIds& ids) const {
    // Spares the search for banners when no event is chosen.
    if (ids.empty())
        return {};
    const auto banners = EventBanners::InSession(eventBannerType, 0);
    EventIds valid;
    // Keeps the order of choice and drops repeats and events that are over: 7, 9, 7 becomes just 7
    // if 9 has ended.
    for (const std::uint64_t id : ids)
        if (!Contains(valid, id) &&
            std::any_of(banners.begin(), banners.end(), [id](const auto& banner) { return banner->bannerId == id; }))
            valid.push_back(id);
    return valid;
}

Shared<IFilter> QuestFilterModel::QuestFilterInfo::Duplicate() const {
    auto copy = std::make_shared<QuestFilterInfo>(*this);
    // The copy takes over only the events that still run; the original keeps its full list.
    copy->eventId_ = EventId();
    return copy;
}
bool QuestFilterModel::QuestFilterInfo::Equal(const IFilter& other) const {
    // Category is left out, so filters of two kinds can be equal. The events compare in order: 7,
    // 9 differs from 9, 7.
    const auto conditions = [](const QuestFilterInfo& info) {
        return std::tuple(info.raceFilter, info.clearTypeFilter, info.questStateFilter, info.selectedSpecies,
                          info.selectedRegionCode, info.selectedAreaCode, info.EventId());
    };
    // A filter of another class gives null here and counts as different.
    const auto* same = dynamic_cast<const QuestFilterInfo*>(&other);
    return same && conditions(*same) == conditions(*this);
}
bool QuestFilterModel::QuestFilterInfo::IsFiltering() const {
    // Measured against a fresh filter of the same kind, so the defaults stand in the class alone.
    // A filter whose chosen events have all ended is no longer filtering.
    return !Equal(QuestFilterInfo(Category));
}

// ---- What passes

static bool IsOfRace(std::int32_t filter, const NorwendData::QuestData& quest) {
    using M = QuestFilterModel;
    // The order is that of the bits, so moving an entry changes what a stored filter selects.
    static constexpr const char* icons[] = {
        M::RaceIconHumanIconName,  M::RaceIconOrkIconName,    M::RaceIconDwarfIconName,   M::RaceIconElfIconName,
        M::RaceIconFenlinIconName, M::RaceIconLizardIconName, M::RaceIconAncientIconName, M::RaceIconWajinIconName};
    // Set bits are alternatives: filter 5 has bits 0 and 2 and passes the first and the third
    // icon.
    for (std::size_t bit = 0; bit < std::size(icons); ++bit)
        if (filter >> bit & 1 && quest.useIconSpeciesName == icons[bit])
            return true;
    return false;
}

static QuestFilterModel::ClearType GoalOf(std::uint32_t clearType) {
    using Goal = QuestFilterModel::ClearType;
    switch (clearType) {
        case quest_clear_type::destory_enemy:
            return Goal::DestoryEnemy;
        case quest_clear_type::collection_item:
        case quest_clear_type::cumulative_collection_item:
            return Goal::CollectionItem;
        case quest_clear_type::talk:
        case quest_clear_type::recttouch:
            return Goal::RectTouch;
        // Goals without a group of their own fall under Other, which can be selected like the
        // rest.
        default:
            return Goal::Other;
    }
}
template <class E>
static bool IsSelected(std::int32_t filter, E value) {
    // None is ruled out first, as its value 0 would shift by -1. RectTouch is 3 and so bit 2:
    // filter 4 selects it, filter 3 doesn't.
    return value != E::None && filter >> (static_cast<int>(value) - 1) & 1;
}
static QuestFilterModel::QuestState StateOf(const QuestInfo& quest) {
    using State = QuestFilterModel::QuestState;
    // A quest in neither state becomes None, which IsSelected refuses, so it fails as soon as a
    // state filter is set.
    return quest.Stateflag() == quest_list_flag::order        ? State::Received
           : quest.Stateflag() == quest_list_flag::get_bounty ? State::Clear
                                                              : State::None;
}

// The conditions that are set must hold together, while the choices within one are alternatives.
// The species and the region are those of the quest's destination, but the area is the one in its
// row. A quest without a destination area fails a chosen species.
static bool IsPassing(const QuestInfo& quest, const Info& filter, const Info::EventIds& events) {
    const auto& row = *quest.QuestData;
    const auto area = quest.DestinationArea();
    return (!filter.raceFilter || IsOfRace(filter.raceFilter, row)) &&
           (!filter.clearTypeFilter || IsSelected(filter.clearTypeFilter, GoalOf(row.clearType))) &&
           (!filter.questStateFilter || IsSelected(filter.questStateFilter, StateOf(quest))) &&
           (events.empty() || Contains(events, std::uint64_t{row.filter})) &&
           (!filter.IsSpeciesDestination() || (area && std::cmp_equal(area->species, filter.selectedSpecies))) &&
           (!filter.selectedRegionCode || OrEmpty(quest.DestinationRegion()).code == filter.selectedRegionCode) &&
           (!filter.selectedAreaCode || row.areaCode == filter.selectedAreaCode);
}

// ---- All filters

QuestFilterModel::QuestFilterModel() {
    using enum FilterType;
    // Default is not in the list, so GetFilterInfo answers it with the spare filter.
    for (const auto type : {Daily, Mission, Main, Sub, Event, EventMission, StoryHeroView, ReproductionEvent, Board})
        QuestFilterDic.emplace(type, type);
}
QuestFilterModel::QuestFilterInfo& QuestFilterModel::GetFilterInfo(FilterType category) {
    const auto found = QuestFilterDic.find(category);
    if (found != QuestFilterDic.end())
        return found->second;
    // Made anew at every such call, which keeps it empty. What a caller changes in it is lost at
    // the next call, and references from earlier calls lead to the same object.
    none_ = QuestFilterInfo(category);
    return none_;
}
void QuestFilterModel::ResetFilterState(FilterType category) {
    GetFilterInfo(category).Reset();
}
void QuestFilterModel::ResetQuestFilterDic() {
    // Resets in place, so references handed out before stay valid.
    for (auto& [category, info] : QuestFilterDic)
        info.Reset();
}
QuestFilterModel::Quests QuestFilterModel::ApplyFilter(const Quests& infos, FilterType category) {
    const QuestFilterInfo& filter = GetFilterInfo(category);
    // Read once for the list, since each EventId call looks through the running banners again.
    const auto events = filter.EventId();
    Quests passing;
    for (const auto& info : infos)
        if (IsPassing(*info, filter, events))
            passing.push_back(info);
    return passing;
}

}  // namespace Norwend::Models
