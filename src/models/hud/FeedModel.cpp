/*
 * Holds the running entries of the feed by id and numbers some kinds in the order that the player
 * chose. A full list from the server replaces the entries; an update takes out those that have
 * ended, then adds or refreshes the running ones, and both finish with ForceUpdateFeedInfo.
 * Entries get their OrderNum from DisplayOrderList as they are added, and saving an order numbers
 * them again. The order and the open state are kept in the player's preferences and read by the
 * constructor.
 */
#include "FeedModel.h"

#include <algorithm>

#include "app/GameMainObject.h"
#include "core/settings/NorwendPlayerPrefs.h"
#include "core/settings/StoredJson.h"
#include "masterdata/DataUtility.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_feed_category.h"
#include "protocol/enum_feed_status.h"
#include "protocol/enum_feed_type.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Type = enum_feed_type;
using Zoz::DataUtility;
using Zoz::NorwendPlayerPrefs;

FeedModel::FeedModel() {
    On(&DispatcherClient::A2C_send_feed_info, &FeedModel::OnFeeds);
    On(&DispatcherClient::A2C_update_feed, &FeedModel::OnFeedsUpdated);
    On(&DispatcherClient::A2C_update_feed_auto, &FeedModel::UpdateSelectedAutoFeed);
    On(&DispatcherClient::A2C_request_select_feed, &FeedModel::UpdateSelectedAutoFeed);
    LoadFeedDisplayOrder();
    // Only 1 up to Max - 1 is taken over. With any other number FeedOpenState keeps its initial
    // value, so a stray preference never becomes a state that doesn't exist.
    if (const int size = NorwendPlayerPrefs::GetInt(FeedSizeKey);
        size > 0 && size < static_cast<int>(eFeedOpenState::Max))
        FeedOpenState = static_cast<eFeedOpenState>(size);
}

// ---- Requests

void FeedModel::RequestFeedInfo() {
    if (!GameMainObject::IsOfflineMode())
        Send([](SenderClient& sender) { sender.C2A_request_feed_info(1); });
}
void FeedModel::SendSelectFeed(std::uint32_t feedId, std::uint32_t feedStatus) {
    if (!GameMainObject::IsOfflineMode())
        Send([=](SenderClient& sender) { sender.C2A_select_feed(feedId, feedStatus); });
}
void FeedModel::RequestSupportFeed() {
    if (!GameMainObject::IsOfflineMode())
        Send([](SenderClient& sender) { sender.C2A_support(1); });
}
void FeedModel::Refresh() {
    // The entries are gone until OnFeeds brings the new list. In offline mode nothing is
    // requested, so they stay empty.
    FeedBaseInfos.Clear();
    AutoFeedId = 0;
    RequestFeedInfo();
}

// ---- Entries

static std::uint32_t TypeOf(const feed_struct& feed) {
    return DataUtility::FeedIdToType(feed.feed_base.id);
}

// The type within the id decides the class. Null means that the record isn't to be listed, because
// its type has no entry here or its quest wasn't found.
static Shared<FeedBaseInfo> MakeFeed(const feed_struct& feed) {
    switch (TypeOf(feed)) {
        case Type::active_quest:
        case Type::active_mission:
        case Type::active_daily:
        case Type::active_main: {
            const auto quest = Shared<FeedQuestInfo>::Make(feed);
            return quest->questInfo ? quest : nullptr;
        }
        case Type::info_raid_get_bounty:
        case Type::info_raid_appearance:
        case Type::info_doom_raid_appearance:
        case Type::info_event_raid_appearance:
            return Shared<FeedInformationInfo>::Make(feed);
        case Type::strength_norwend_facility:
            return Shared<FeedTimeFacilityInfo>::Make(feed);
        case Type::strength_norwend_parts:
            return Shared<FeedTimeExteriorInfo>::Make(feed);
        case Type::equip_product:
            return Shared<FeedTimeEquipmentProductInfo>::Make(feed);
        case Type::educate_character:
            return Shared<FeedTimeTrainingInfo>::Make(feed);
        case Type::support_strength_norwend_facility:
        case Type::support_strength_norwend_parts:
        case Type::support_equip_product:
        case Type::support_educate_character:
            return Shared<FeedSupportInfo>::Make(feed);
        case Type::info_war_start_entry:
        case Type::info_war_end_matching:
        case Type::info_war_round_interval_result:
        case Type::info_war_round_result:
        case Type::info_war_season_result:
        case Type::info_war_start:
        case Type::info_war_round_start:
        case Type::info_enigma_result:
            // These have only the base fields and give no label lines, so whoever shows them needs
            // a text of their own for each type.
            return Shared<FeedBaseInfo>::Make(feed);
        default:
            return nullptr;
    }
}

static bool IsQuest(std::uint32_t type) {
    return type == Type::active_quest || type == Type::active_mission || type == Type::active_daily ||
           type == Type::active_main;
}

void FeedModel::AppendFeedBaseInfos(const std::vector<Record>& feeds) {
    for (const Record& feed : feeds) {
        // Records of ended entries are the business of RemoveFeedBaseInfos.
        if (feed.feed_base.status != enum_feed_status::running)
            continue;
        const auto* known = FeedBaseInfos.Find(feed.feed_base.id);
        // A known entry is kept, so that whoever holds it sees the new times. Quests are made anew
        // instead, as they have no Update of their own and their quest has to be looked up again.
        const bool isKept = known && !IsQuest(TypeOf(feed));
        const auto info = isKept ? *known : MakeFeed(feed);
        if (isKept)
            info->Update(feed);
        if (info)
            AppendFeedBaseInfo(info);
    }
}
void FeedModel::AppendFeedBaseInfo(const Shared<FeedBaseInfo>& info) {
    info->OrderNum = GetFeedOrderIndex(info->FeedType);
    if (info->FeedStatus == enum_feed_status::running)
        FeedBaseInfos[info->FeedId] = info;
}
void FeedModel::RemoveFeedBaseInfos(const std::vector<Record>& feeds) {
    for (const Record& feed : feeds)
        if (feed.feed_base.status == enum_feed_status::complete || feed.feed_base.status == enum_feed_status::deleted) {
            // End lets a timed entry mark its timer as completed before the map lets go of it.
            if (const auto* known = FeedBaseInfos.Find(feed.feed_base.id))
                (*known)->End();  // whoever shows it still has it
            FeedBaseInfos.Erase(feed.feed_base.id);
        }
}

void FeedModel::OnFeeds(const std::vector<Record>& feeds, std::uint32_t autoFeedId) {
    // Every entry is made anew from here, so one that is still held from before gets no more
    // updates.
    FeedBaseInfos.Clear();
    AutoFeedId = autoFeedId;
    AppendFeedBaseInfos(feeds);
    ForceUpdateFeedInfo();
}
void FeedModel::OnFeedsUpdated(const std::vector<Record>& updated, const std::vector<Record>& created) {
    // Ended entries go first. The updated records come last, so that when an id is in both lists,
    // a timed entry is created and then takes its times from the update.
    RemoveFeedBaseInfos(updated);
    AppendFeedBaseInfos(created);
    AppendFeedBaseInfos(updated);
    ForceUpdateFeedInfo();
}

FeedModel::Record FeedModel::MakeDummyQuestFeedInfo(const QuestInfo& quest, std::int32_t category,
                                                    std::int32_t activeFeed) {
    Record feed;
    // The status has to be running, or AppendFeedBaseInfos would pass over the record.
    feed.feed_base = {DataUtility::GenerateFeedId(category, activeFeed, 0), enum_feed_status::running};
    feed.code = quest.Code();
    return feed;
}

bool FeedModel::IsHaveSupportFeed() const {
    return std::any_of(FeedBaseInfos.begin(), FeedBaseInfos.end(),
                       [](const auto& entry) { return entry.second->FeedCategory == enum_feed_category::support; });
}
Shared<FeedBaseInfo> FeedModel::GetFeedInfo(std::uint32_t feed_type) const {
    // Several entries can have the same type; the first in the map's order is returned.
    for (const auto& [id, info] : FeedBaseInfos)
        if (info->FeedType == feed_type)
            return info;
    return nullptr;
}

// ---- The player's order, stored as {"target":[5,7,8]}

bool FeedModel::IsFeedDisplayOrder(std::uint32_t feedType) {
    // Only these kinds can be sorted by the player; UpdateFeedDisplayOrderList drops the others.
    return feedType == Type::strength_norwend_facility || feedType == Type::equip_product ||
           feedType == Type::educate_character;
}
std::int32_t FeedModel::GetFeedOrderIndex(std::uint32_t feedType) const {
    const auto found = std::find(DisplayOrderList.begin(), DisplayOrderList.end(), feedType);
    // Positions count from 1, as 0 means that the kind isn't in the list: with 5, 7, 8 the type 7
    // gives 2 and the type 6 gives 0.
    return found == DisplayOrderList.end() ? 0 : static_cast<std::int32_t>(found - DisplayOrderList.begin()) + 1;
}

bool FeedModel::UpdateFeedDisplayOrderList(Types feedTypeList) {
    // The parameter is a copy, so DisplayOrderList itself can be passed although it is cleared
    // here. A repeated kind is skipped without counting as removed; true is returned only when a
    // kind that can't be sorted was dropped. The entries aren't renumbered and nothing is stored
    // until SaveFeedDisplayOrder.
    DisplayOrderList.clear();
    bool isAnyRemoved = false;
    for (const std::uint32_t type : feedTypeList)
        if (!IsFeedDisplayOrder(type))
            isAnyRemoved = true;
        else if (GetFeedOrderIndex(type) == 0)
            DisplayOrderList.push_back(type);
    return isAnyRemoved;
}

namespace {

struct FeedOrder {
    // The field's name is the key in the stored text, so renaming it would lose the orders that
    // players have saved.
    FeedModel::Types target;
};
STORED_RECORD(FeedOrder, target)

}  // namespace

void FeedModel::SaveFeedDisplayOrder() {
    NorwendPlayerPrefs::SetString(FeedOrderKey, WriteRecord(FeedOrder{DisplayOrderList}));
    UpdateFeedOrderNum();
}
void FeedModel::SaveFeedOpenState() {
    NorwendPlayerPrefs::SetInt(FeedSizeKey, static_cast<std::int32_t>(FeedOpenState));
}
void FeedModel::UpdateFeedOrderNum() {
    for (const auto& [id, info] : FeedBaseInfos)
        info->OrderNum = GetFeedOrderIndex(info->FeedType);
}

// Lists from a time when these kinds had numbers higher by one are stored anew.
void FeedModel::LoadFeedDisplayOrder() {
    FeedOrder stored;
    const bool isStored = ReadRecord(NorwendPlayerPrefs::GetString(FeedOrderKey), stored);
    // The check also takes the list over, so a list with nothing dropped is already in use and
    // needs no saving.
    if (isStored && !UpdateFeedDisplayOrderList(stored.target))
        return;
    // This order applies when no stored one could be read.
    Types types{Type::strength_norwend_facility, Type::equip_product, Type::educate_character};
    if (isStored) {
        types = std::move(stored.target);
        // A stored 6, 8, 9 becomes 5, 7, 8. A 0 would wrap round to the largest number, which the
        // update below drops.
        for (std::uint32_t& type : types)
            --type;
    }
    UpdateFeedDisplayOrderList(types);
    // Stores the corrected or default list, so the next start reads one that passes the check
    // above.
    SaveFeedDisplayOrder();
}

}  // namespace Norwend::Models
