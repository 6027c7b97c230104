/*
 * Keeps the player's quest list in step with the server and answers questions about it. Handlers
 * tied to server messages in the constructor change InfoDict and the three active codes, then
 * raise events with the new state; most request methods only send and leave the change to such a
 * message. Claiming a reward doesn't wait: ClearQuest marks the quest cleared at once and keeps
 * its former state in clearing_, so that OnCleared can put it back on a refusal. Quests that
 * aren't listed are judged by the user flags for cleared quests.
 */
#include "QuestModel.h"

#include <algorithm>
#include <set>

#include "app/GameMainObject.h"
#include "core/constants/UserFlagKey.h"
#include "engine/Contains.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ItemKinds.h"
#include "masterdata/MapRegionData.h"
#include "masterdata/QUEST_CONDITIONS_TYPE.h"
#include "masterdata/QuestBoardData.h"
#include "masterdata/QuestItemExtendRewardData.h"
#include "masterdata/QuestRewardData.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/TitleTableData.h"
#include "masterdata/WeeklyMissionData.h"
#include "masterdata/WeeklyMissionQuestData.h"
#include "masterdata/WorldAreaData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Quests.h"
#include "models/AttributionHandler.h"
#include "models/GameDateTimeManager.h"
#include "models/ResultTexts.h"
#include "models/TheField.h"
#include "models/dungeon/DungeonResultManager.h"
#include "models/guide/BeginnerMissionProgressModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/map/AutoMoveModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_quest_category.h"
#include "protocol/enum_result_state.h"
#include "protocol/quest_clear_type.h"
#include "protocol/quest_list_flag.h"
#include "ui/windows/CommonDialogManager.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Models {

using namespace Zoz;
using Category = Network::mission_protocol::enum_quest_category;
using State = Network::mission_protocol::quest_list_flag;
using Clear = Network::mission_protocol::quest_clear_type;
using Token = Network::mission_protocol::enum_item_code_token;

QuestModel::QuestModel() {
    On(&DispatcherClient::A2C_response_quest_list, &QuestModel::OnQuestList);
    On(&DispatcherClient::A2C_update_order_quest, &QuestModel::UpdateQuestInfos);
    On(&DispatcherClient::A2C_response_order_quest, &QuestModel::OnOrdered);
    On(&DispatcherClient::A2C_response_active_quest, &QuestModel::OnActive);
    On(&DispatcherClient::A2C_response_active_mission, &QuestModel::OnActiveMission);
    On(&DispatcherClient::A2C_response_active_daily, &QuestModel::OnActiveDaily);
    On(&DispatcherClient::A2C_achievement_quest, &QuestModel::UpdateAchievedQuest);
    On(&DispatcherClient::A2C_request_quest_order_window, &QuestModel::OpenQuestOrderWindow);
    On(&DispatcherClient::A2C_response_quest_clear, &QuestModel::OnCleared);
    On(&DispatcherClient::A2C_response_board_order_quest, &QuestModel::OnBoardOrdered);
}

// Repeats the present state to the listeners without changing it. The events for single categories
// aren't raised here, only by TellQuests().
void QuestModel::Refresh() {
    OnUpdateQuestInfos.Raise(InfoDict);
    OnUpdateActiveQuestCode.Raise(ActiveQuestCode, ActiveMissionQuestCode, ActiveDailyMissionQuestCode);
}

// ---- What the server lists

void QuestModel::UpdateQuestInfos(const Records& quests) {
    // Merges the records into the list. Quests that the message doesn't name stay as they are, so
    // a quest leaves the list here only through a record of its own.
    for (const auto& record : quests) {
        clearing_.erase(record.code);  // the server knows best
        const auto row = QuestTableHelper::GetQuest(record.code);
        if (!row)
            continue;
        auto* listed = InfoDict.Find(record.code);
        // A blank state ends any quest. A cleared one ends a quest that was listed, except a daily
        // mission, which stays in the list as cleared. Cleared quests that weren't listed yet are
        // added with that state.
        const bool isOver = record.stateflag == State::blank ||
                            (listed && record.stateflag == State::cleared && row->category != Category::daily);
        if (isOver)
            InfoDict.Erase(record.code);
        else if (listed)
            (*listed)->UpdateInfo(record, *row);
        else
            InfoDict[record.code] = Shared<QuestInfo>::Make(record, *row);
    }
    // Raised once after the whole batch, so that listeners never see a half merged list.
    TellQuests();
}
// The events by category carry every listed quest of their categories, whatever its state;
// listeners have to pick those with a waiting reward themselves. Board quests are in none of them
// and reach listeners only through OnUpdateQuestInfos.
void QuestModel::TellQuests() {
    OnUpdateQuestInfos.Raise(InfoDict);
    OnUpdateReceivableRewardMainQuest.Raise(GetInfoByCategories({Category::main_quest}));
    OnUpdateReceivableRewardQuest.Raise(
        GetInfoByCategories({Category::story_quest, Category::sub_quest, Category::reproduction}));
    OnUpdateReceivableRewardMission.Raise(GetInfoByCategories({Category::mission}));
    OnUpdateReceivableRewardDaily.Raise(GetInfoByCategories({Category::daily}));
}

void QuestModel::OnQuestList(std::uint32_t active, std::uint32_t activeMission, std::uint32_t activeDaily,
                             const Records& quests) {
    // The list has to come before the active codes: SetActive() may look for a next mission, and
    // it finds only what InfoDict already holds.
    UpdateQuestInfos(quests);
    SetActive(ActiveQuestCode, active, Category::main_quest);
    SetActive(ActiveMissionQuestCode, activeMission, Category::mission);
    SetActive(ActiveDailyMissionQuestCode, activeDaily, Category::daily);
}

// Where none is followed any more, the next mission of the kind takes its place.
void QuestModel::SetActive(std::uint32_t& active, std::uint32_t questCode, std::uint32_t category) {
    // `active` refers to one of the three members that the event passes on, so it must be set
    // before the event is raised.
    active = questCode;
    OnUpdateActiveQuestCode.Raise(ActiveQuestCode, ActiveMissionQuestCode, ActiveDailyMissionQuestCode);
    // A main quest isn't replaced, because 0 is a valid choice there: StopFollowing() asks for
    // exactly that.
    if (questCode || category == Category::main_quest)
        return;
    if (const std::uint32_t next = NextMission(category))
        SendActiveQuestRequest(next);
}
// 0: there is no other.
std::uint32_t QuestModel::NextMission(std::uint32_t category, std::uint32_t before) const {
    // Takes the first match in the order of the list and passes over missions whose reward waits
    // or that are cleared. With missions 7 (get_bounty), 8 and 9 (both order) and `before` 8, the
    // answer is 9. The default `before` of 0 leaves none out, since 0 stands for no quest.
    for (const auto& [code, info] : InfoDict)
        if (code != before && info->Category() == category && info->Stateflag() == State::order)
            return code;
    return 0;
}

void QuestModel::OnOrdered(std::uint32_t result, std::uint32_t questCode) {
    OnRecvQuestOrderStatus.Raise(questCode, result == 0);
}
void QuestModel::OnBoardOrdered(std::uint32_t result, std::uint32_t boardCode, std::uint32_t type) {
    Answered();
    TellRefusal(result, {}, "DIC_QUEST_BOARD_SV_ERROR");  // wherever it was asked for
    // Raised after a refusal too, so listeners have to look at the result themselves.
    OnBoardOrder.Raise(result, boardCode, type);
}
void QuestModel::OnActive(std::uint32_t result, std::uint32_t questCode) {
    // A refused request leaves the followed quest as it was and raises nothing; the same goes for
    // missions and daily missions below.
    if (result == 0)
        SetActive(ActiveQuestCode, questCode, Category::main_quest);
}
void QuestModel::OnActiveMission(std::uint32_t result, std::uint32_t questCode) {
    if (result == 0)
        SetActive(ActiveMissionQuestCode, questCode, Category::mission);
}
void QuestModel::OnActiveDaily(std::uint32_t result, std::uint32_t questCode) {
    if (result == 0)
        SetActive(ActiveDailyMissionQuestCode, questCode, Category::daily);
}

void QuestModel::UpdateAchievedQuest(std::uint32_t questCode, bool isAchieved) {
    const auto info = GetQuestInfo(questCode);
    if (!info)
        return;
    // Achievement can be taken back: with isAchieved false the quest returns to order, and
    // listeners hear of it through TellQuests() but get no notice.
    info->UpdateState(isAchieved ? State::get_bounty : State::order);
    TellQuests();  // the server needn't list it anew
    if (!isAchieved)
        return;
    // The row is queued before AnnounceProgress(), which works on what the queue holds. It is the
    // row and not the info, so the entry doesn't depend on the quest staying in the list.
    NotificationQueue.push_back(info->QuestData);
    AnnounceProgress();
    OnUpdateAchievedQuest.Raise(*info);
}

void QuestModel::OpenQuestOrderWindow(std::uint32_t questCode) {
    // A code without a row opens nothing. The rewards shown are those of the quest's group, which
    // may stand in another row than this one.
    if (const auto row = QuestTableHelper::GetQuest(questCode))
        OnOpenQuestOrder.Raise(*row, GetGroupQuestRewards(row->groupCode));
}

void QuestModel::OnCleared(std::uint32_t result, std::uint32_t questCode, const ExtendRecords& extended,
                           const Items& presents) {
    // Without a code the refusal is put down to the first pending claim, the one with the lowest
    // code, as the map is sorted. If only 120 is pending, a refusal with code 0 is handled as one
    // for 120.
    if (result && !questCode && !clearing_.empty())
        questCode = clearing_.begin()->first;  // a refusal needn't say which one
    // Takes the entry out whatever the result, so a success forgets the former state. The handle
    // is empty when no claim was pending.
    const auto claim = clearing_.extract(questCode);
    const auto info = GetQuestInfo(questCode);
    // Undoes what ClearQuest() did in advance, for example from cleared back to get_bounty. If a
    // record for this quest came in meanwhile, UpdateQuestInfos() has dropped the claim and the
    // state from that record stands.
    if (result && claim && info) {
        info->UpdateState(claim.mapped());  // its reward can still be had
        TellQuests();
        // Offers the quest to listeners as achieved again, but without a new entry in
        // NotificationQueue.
        OnUpdateAchievedQuest.Raise(*info);
    }
    switch (result) {
        case Network::mission_protocol::enum_result_state::success:
            ResponceQuestClear(questCode, extended, presents);
            AttributionHandler::TrackEvent(AttributionHandler::AttributionEventType::QuestClear,
                                           std::to_string(questCode));
            break;
        // A full inventory has its own event, so whoever listens decides what the player sees;
        // other failures end in the general dialog.
        case Network::mission_protocol::enum_result_state::error_inventory_limit_over:
            OnRcvOverflowReward.Raise();
            break;
        default:
            CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_QUEST_FAIL_MSG"));
    }
    // Must come after the switch, because ResponceQuestClear() still looks the code up. It runs on
    // failure as well, so one entry covers one answer, good or bad.
    RemoveIgnoreWaitCode(questCode);
}

// What a sub quest gives counts among the spoils of the dungeon; of the extended rewards, each thing once.
static void SendQuestRewardDungeonResult(const QuestModel::Row& row, const QuestModel::Rewards& rewards,
                                         const QuestModel::ExtendRewards& extended) {
    // Without a result manager there is nothing to add the spoils to, and quests of other
    // categories are left out.
    const auto spoils = DungeonResultManager::GetInstance();
    if (row.category != Category::sub_quest || !spoils)
        return;
    const auto add = [&](const NorwendData::QuestRewardData& reward) {
        if (const auto item = ItemTableHelper::GetItemData(reward.itemCode))
            spoils->SetItem(item, reward.count);
    };
    for (const auto& reward : rewards)
        add(reward);
    // Only extended rewards are compared with each other, and the first count wins: if two of them
    // give item 500, once 1 and once 3, then 1 is added. An item that is also among the ordinary
    // rewards is counted there as well.
    std::set<std::uint64_t> added;
    for (const auto& extendedReward : extended)
        for (const auto& reward : QuestRewardTableHelper::GetRewards(extendedReward->rewardsCode))
            if (added.insert(reward.itemCode).second)
                add(reward);
}

void QuestModel::ResponceQuestClear(std::uint32_t questCode, const ExtendRecords& extended, const Items& presents) {
    const auto row = QuestTableHelper::GetQuest(questCode);
    if (!row)
        return;
    ExtendRewards extendRewards;
    // The server names an extended reward by its code and item together; pairs without a row in
    // the master data are dropped.
    for (const auto& record : extended)
        if (const auto data = QuestItemExtendRewardTableHelper::GetQuestItemExtendRewardData(
                static_cast<std::uint32_t>(record.code), record.item_code))
            extendRewards.push_back(data);
    // Ends the auto move that belongs to this quest; one that heads for another quest goes on.
    if (auto& walk = AutoMoveModel::Get(); walk.autoQuestId() == questCode)
        walk.Clear(false);
    BeginnerMissionProgressModel::Get().CheckBeginnerMissionAchieved(questCode);
    const Rewards rewards = QuestRewardTableHelper::GetRewards(row->rewardCode);
    SendQuestRewardDungeonResult(*row, rewards, extendRewards);
    // What stands above happens for each cleared quest that has a row. What follows, the event for
    // the result included, is only for rows with showResult, so bookkeeping that all quests need
    // belongs above this line.
    if (!row->showResult)
        return;
    if (const auto info = GetQuestInfo(questCode)) {
        // After ClearQuest() the state is cleared already. It still has to be set here for a clear
        // request sent directly through SendQuestClearRequest(), which doesn't touch the state.
        info->UpdateState(State::cleared);
        TellQuests();
    }
    const bool nobodyWaits = Contains(ignoreWaitQuestCodes_, questCode);
    OnResponseQuestClear.Raise(*row, rewards, nobodyWaits, presents, extendRewards);
}

void QuestModel::RemoveIgnoreWaitCode(std::uint32_t questCode) {
    // Removes a single entry. AddIgnoreWaitCode() doesn't look for duplicates, so a code that was
    // added twice lasts for two answers.
    const auto found = std::find(ignoreWaitQuestCodes_.begin(), ignoreWaitQuestCodes_.end(), questCode);
    if (found != ignoreWaitQuestCodes_.end())
        ignoreWaitQuestCodes_.erase(found);
}

// ---- Requests

void QuestModel::SendQuestListRequest() {
    if (!GameMainObject::IsOfflineMode())
        Send([](SenderClient& sender) { sender.C2A_request_quest_list(0); });
}
void QuestModel::SendActiveQuestRequest(std::uint32_t questCode) {
    // No server answers in offline mode, so the code takes effect at once, and listeners get the
    // same event as after an answer.
    if (GameMainObject::IsOfflineMode())
        SetActive(ActiveQuestCode, questCode, Category::main_quest);
    else
        Send([=](SenderClient& sender) { sender.C2A_request_active_quest(questCode); });
}
// 0 asks for no quest, but no number asks for no mission: another one takes its place, if there is any.
bool QuestModel::CanStopFollowing(const QuestInfo& info) const {
    // A followed mission can only be exchanged for another. If 8 is followed and 9 is in state
    // order, 8 may be left; if 8 is the only one, it may not. Its own code is passed along because
    // it could otherwise be found as its own successor.
    const bool isMission = info.IsMission() || info.IsDailyMission();
    return info.IsActive() && (!isMission || NextMission(info.Category(), info.Code()));
}
void QuestModel::StopFollowing(const QuestInfo& info) {
    const bool isMission = info.IsMission() || info.IsDailyMission();
    // Ask CanStopFollowing() first: without another mission NextMission() gives 0, which the
    // server takes as a wish to follow no quest, not no mission.
    SendActiveQuestRequest(isMission ? NextMission(info.Category(), info.Code()) : 0);
}
void QuestModel::SendOrderQuestRequest(std::uint32_t questCode) {
    Send([=](SenderClient& sender) { sender.C2A_request_order_quest(questCode); });
}
void QuestModel::SendReplyQuestOder(std::uint32_t questCode, std::uint32_t result) {
    Send([=](SenderClient& sender) { sender.C2A_response_quest_order_window(questCode, result); });
}
bool QuestModel::SendQuestBoardOrder(std::uint32_t boardCode, std::uint32_t type) {
    return AskOnce([=](SenderClient& sender) { sender.C2A_request_board_order_quest(boardCode, type); });
}
void QuestModel::SendQuestDestroyRequest(std::uint32_t questCode) {
    Send([=](SenderClient& sender) { sender.C2A_request_destroy_quest(questCode); });
}
void QuestModel::SendQuestClearRequest(std::uint32_t questCode) {
    Send([=](SenderClient& sender) { sender.C2A_request_quest_clear(questCode); });
}
void QuestModel::ClearQuest(QuestInfo& info) {
    if (info.Stateflag() == State::cleared)
        return;  // the player has its reward, or has asked for it
    constexpr std::uint32_t kReport = 2;
    // A board quest that has a row on the board is reported through the board. Its state stays
    // untouched and no claim is noted, since the answer arrives in OnBoardOrdered() and not in
    // OnCleared(). A board quest without such a row takes the ordinary way below.
    const auto notice = FirstRow(Tables2().QuestBoardTable, &NorwendData::QuestBoardData::questCode, info.Code());
    if (info.Category() == Category::board && notice) {
        SendQuestBoardOrder(notice->code, kReport);
        return;
    }
    // Has to be checked before the state changes: without a sender no answer would come, and the
    // quest would stay marked as cleared with nothing to undo it.
    if (!NetworkManager::ExistSender())
        return;
    // The former state must be saved before UpdateState() overwrites it, as it is what OnCleared()
    // restores on a refusal.
    clearing_.try_emplace(info.Code(), info.Stateflag());
    info.UpdateState(State::cleared);
    SendQuestClearRequest(info.Code());
}

// ---- States

Shared<QuestInfo> QuestModel::GetQuestInfo(std::uint32_t code) const {
    const auto* info = InfoDict.Find(code);
    return info ? *info : nullptr;
}

bool QuestModel::IsClearedQuest(std::uint32_t code, bool canRepeat) const {
    const auto row = QuestTableHelper::GetQuest(code);
    return row && IsClearedQuest(*row, canRepeat);
}
bool QuestModel::IsClearedQuest(const Row& row, bool canRepeat) const {
    // The flags, not the list, tell what has been cleared, so the answer also holds for quests
    // that have left the list. As long as there are no flags, nothing counts as cleared.
    const auto flags = UserFlagModel::GetCategory(UserFlagKey::CategoryQuestClear);
    return !(canRepeat && row.repeat) && flags &&
           flags->GetFlag(row.clearIndex, static_cast<std::uint32_t>(row.clearBitPosition));
}

bool QuestModel::IsQuestStateOrMore(std::uint32_t code, std::uint32_t flag) const {
    const auto info = GetQuestInfo(code);
    // Relies on the values of quest_list_flag rising with progress. An unlisted quest that was
    // cleared passes for any flag; a repeatable one doesn't, because its earlier clearance is
    // ignored here.
    return info ? info->Stateflag() >= flag : IsClearedQuest(code, true);
}
bool QuestModel::IsQuestState(std::uint32_t code, std::uint32_t flag) const {
    const auto info = GetQuestInfo(code);
    // An unlisted quest is either cleared or blank. A repeatable one counts as blank even after it
    // has been done, so it can be offered again.
    const std::uint32_t unlisted = IsClearedQuest(code, true) ? State::cleared : State::blank;
    return flag == (info ? info->Stateflag() : unlisted);
}

bool QuestModel::IsQuestAccept(const Row& row) const {
    // All conditions that are set must hold. Empty slots and those of type 0 are passed over, so a
    // quest without conditions is open to everyone.
    for (const auto& condition : {row.conditions1, row.conditions2, row.conditions3})
        if (condition && condition->conditionsType && !IsQuestConditions(*condition))
            return false;
    return true;
}

bool QuestModel::IsQuestConditions(const Row::QuestReleaseConditions& condition) const {
    // What conditionsCode means depends on the type: a quest for the first three cases, a base
    // character for the required level. The cases that ask for any character or for the player's
    // own level don't read it.
    const auto questCode = static_cast<std::uint32_t>(condition.conditionsCode);
    const auto isAbove = [&](const Shared<CharacterInventoryInfo>& character) {
        // The level must be higher than the value, not equal to it: with a value of 30, a
        // character of level 30 fails and one of level 31 passes.
        return character->Level > condition.conditionsValue;
    };
    const auto& inventory = ItemInventoryModel::Get();
    using enum NorwendData::QUEST_CONDITIONS_TYPE;
    switch (condition.GetConditionType()) {
        case QUEST_CLEAR:
            return IsClearedQuest(questCode, true);
        case QUEST_ABOVE_ACHIEVED:
            return IsQuestStateOrMore(questCode, State::get_bounty);
        case QUEST_ABOVE_CHALLENGING:
            return IsQuestStateOrMore(questCode, State::order);
        case SPECIFIC_CHARACTER_REQUIRED_LEVEL: {
            const auto owned = inventory.GetCharactersFromBase(condition.conditionsCode);
            return std::any_of(owned.begin(), owned.end(), isAbove);
        }
        case ABOVE_CERTAIN_LEVEL:
            for (const auto& [serial, character] : inventory.CharacterInventoryInfoDic)
                if (isAbove(character))
                    return true;
            return false;
        case NORWEND_ABOVE_CERTAIN_LEVEL: {
            // While there is no player object in the field the condition counts as unmet.
            const auto self = TheField::Self();
            return self && self->NorwendLevel > condition.conditionsValue;
        }
        // A type that isn't handled here counts as unmet, so IsQuestAccept() keeps such a quest
        // closed.
        default:
            return false;
    }
}

std::uint32_t QuestModel::GetActiveCodeByQuestCategory(std::uint32_t category) const {
    // Only missions and daily missions have a code of their own. All other categories share
    // ActiveQuestCode, so following a story quest replaces a followed main quest.
    return category == Category::daily     ? ActiveDailyMissionQuestCode
           : category == Category::mission ? ActiveMissionQuestCode
                                           : ActiveQuestCode;
}
std::vector<Shared<QuestInfo>> QuestModel::GetActiveQuestInfo() const {
    std::vector<Shared<QuestInfo>> active;
    // A code of 0 or one that isn't listed is left out, so the result has from none to three
    // entries and its positions don't tell the category.
    for (const auto code : {ActiveQuestCode, ActiveMissionQuestCode, ActiveDailyMissionQuestCode})
        if (const auto info = GetQuestInfo(code))
            active.push_back(info);
    return active;
}

std::vector<Shared<QuestInfo>> QuestModel::GetInfoByCategories(const Categories& categories) const {
    std::vector<Shared<QuestInfo>> infos;
    // The result shares the infos with InfoDict instead of copying them, so a later change of
    // state shows in both.
    for (const auto& [code, info] : InfoDict)
        if (Contains(categories, info->Category()))
            infos.push_back(info);
    return infos;
}

// ---- Counts

// Where the count is: in the inventory, in what the server tells of the quest, or nowhere, for all that is done at
// once.
std::optional<std::uint32_t> QuestModel::GetAchievementCount(const QuestInfo& info) const {
    // Only the item cases below use this as an item or rarity key; for other clear types it goes
    // unused.
    const auto item = info.QuestData->clearParam1;
    const auto& inventory = ItemInventoryModel::Get();
    switch (info.ClearType()) {
        case Clear::collection_item:
        case Clear::collection_item_no_use:
            return static_cast<std::uint32_t>(inventory.GetPossessionCount(item));
        case Clear::collection_item_character_rarity:
            return inventory.GetPossessionCountByRarity(item);
        case Clear::cumulative_collection_item:
            return inventory.GetCumulativeItemCount(item);
        default:
            break;
    }
    // The latter has a count, but no goal.
    const bool isCounted = GetAchievementMaxCount(info) || info.ClearType() == Clear::play_irregular_drama;
    // The server's first parameter is the count. With a goal of 5 and parameters {3} the answer is
    // 3; with no parameters, or without a goal, there is none, which is not the same as a count of
    // 0.
    return isCounted && !info.Param().empty() ? std::optional(info.Param()[0]) : std::nullopt;
}
std::optional<std::uint64_t> QuestModel::GetAchievementMaxCount(const QuestInfo& info) {
    return QuestDataExtensions::ClearParamCount(*info.QuestData);
}

std::uint32_t QuestModel::OrderedQuestTotalNum(std::uint32_t category) const {
    // Counts quests in every state. Daily missions that are cleared stay in the list, so they take
    // up room against the limit too.
    return static_cast<std::uint32_t>(GetInfoByCategories({category}).size());
}
std::uint32_t QuestModel::OrderNumLimit(std::uint32_t category) {
    // Holds functions and not values, so the settings are read on each call and not when the table
    // is built.
    static constexpr struct {
        std::uint32_t category;
        std::int32_t (*limit)();
    } limits[] = {{Category::main_quest, GameSettingsHelper::DefaultLimitMainQuest},
                  {Category::mission, GameSettingsHelper::DefaultLimitMission},
                  {Category::daily, GameSettingsHelper::DefaultLimitDailyMission},
                  {Category::story_quest, GameSettingsHelper::DefaultLimitStoryQuest},
                  {Category::sub_quest, GameSettingsHelper::DefaultLimitSubQuest},
                  {Category::reproduction, GameSettingsHelper::DefaultLimitReproductionQuest},
                  {Category::board, GameSettingsHelper::DefaultLimitBoardQuest}};
    // A negative setting is raised to 0 before the cast, as -1 would otherwise turn into
    // 4294967295 and lift the limit.
    for (const auto& one : limits)
        if (one.category == category)
            return static_cast<std::uint32_t>(std::max(one.limit(), 0));
    // A category without an entry in the table has no room, so IsQuestOder() refuses its quests.
    return 0;
}
bool QuestModel::IsQuestOder(std::uint32_t code) const {
    const auto row = QuestTableHelper::GetQuest(code);
    // With a limit of 5, four listed quests leave room for one more and five don't.
    return row && OrderedQuestTotalNum(row->category) < OrderNumLimit(row->category);
}

std::int64_t QuestModel::GetCurrentWeeklyMissionAchievedCount(std::uint32_t missionCategory) {
    const auto row = WeeklyMissionTableHelper::GetWeeklyMissionData(missionCategory);
    const auto counts = UserFlagModel::GetCategory(UserFlagKey::CategoryWeeklyMissionCount);
    // A missing row or missing flags count as no progress.
    return row && counts ? counts->GetValue(row->flagIndex) : 0;
}

std::int64_t QuestModel::GetUntilNextWeeklyMission(const NorwendData::WeeklyMissionQuestData& mission) {
    // The next mission begins one above upperValue: with 10 and a count of 7, 4 are missing, and
    // from 11 on the answer is 0. The value is widened before 1 is added, so the largest one can't
    // overflow.
    const std::int64_t next = std::int64_t{mission.upperValue} + 1;
    return std::max<std::int64_t>(next - GetCurrentWeeklyMissionAchievedCount(mission.category), 0);
}

// ---- Places and items

UIFieldMapIconType QuestModel::GetFieldMapIconType(const Row& row) {
    // The icons don't follow their names one to one: sub quests share that of missions, story
    // quests that of daily missions, and the rest use the default.
    switch (row.category) {
        case Category::mission:
        case Category::sub_quest:
            return UIFieldMapIconType::ActiveMission;
        case Category::daily:
        case Category::story_quest:
            return UIFieldMapIconType::ActiveDaily;
        default:
            return UIFieldMapIconType::ActiveQuest;
    }
}

Shared<QuestInfo> QuestModel::GetRectNpcCodeQuest(std::uint32_t areaCode, std::uint32_t blockId,
                                                  std::uint32_t code) const {
    constexpr std::uint32_t kStoryQuests = 99;
    // `code` may be that of a place or of an NPC, and either one is enough. If several quests fit,
    // the first in the list is returned.
    for (const auto& [questCode, info] : InfoDict) {
        const Row& row = *info->QuestData;
        if (row.areaCode == areaCode && row.blockid == blockId && row.seasonEventID == kStoryQuests &&
            (row.locationid == code || row.npcindexid == code))
            return info;
    }
    return nullptr;
}

std::vector<Shared<QuestInfo>> QuestModel::GetDestinationDataList(const Categories& categories, std::int32_t species,
                                                                  std::uint32_t regionCode) const {
    auto quests = GetInfoByCategories(categories);
    std::erase_if(quests, [=](const auto& quest) {
        // The check for a region has to stay first: only a quest with a region is sure to have an
        // area, which the next test reads without checking. The species are compared by value even
        // if one type is signed and the other isn't.
        const auto region = quest->DestinationRegion();
        return !region || std::cmp_not_equal(quest->DestinationArea()->species, species) ||
               (regionCode && region->code != regionCode);
    });
    return quests;
}

std::vector<std::uint64_t> QuestModel::GetRequestItemCodeInOrderedQuests() const {
    std::vector<std::uint64_t> items;
    for (const auto& [code, info] : InfoDict) {
        // Each item is listed once, in the order of its first quest, whatever the state of the
        // quests. Quests of type cumulative_collection_item aren't included.
        const auto type = info->ClearType();
        const bool asksForItem = type == Clear::collection_item || type == Clear::collection_item_no_use ||
                                 type == Clear::collection_item_character_rarity;
        const auto item = info->QuestData->clearParam1;
        if (asksForItem && !Contains(items, item))
            items.push_back(item);
    }
    return items;
}

QuestModel::Rewards QuestModel::GetGroupQuestRewards(std::uint32_t groupCode) {
    // The first row with a reward speaks for the whole group: with reward codes 0, 301 and 302 the
    // rewards of 301 are returned.
    for (const auto& row : QuestTableHelper::GetQuestGroup(groupCode))
        if (row->rewardCode)
            return QuestRewardTableHelper::GetRewards(row->rewardCode);
    return {};
}
std::optional<float> QuestModel::GetRewardSelectlimitTime(std::uint32_t code, std::uint64_t time) {
    const auto rewards = QuestRewardTableHelper::GetRewards(code);
    // One reward with a group is enough to make the whole set a choice.
    const bool isChoice = std::any_of(rewards.begin(), rewards.end(), [](const auto& reward) { return reward.group; });
    const auto clock = GameDateTimeManager::GetInstance();
    if (!isChoice || !time || !clock)
        return std::nullopt;
    const std::uint64_t now = clock->MilliSeconds();
    // Both times are unsigned, so they are compared before subtracting, or a time that has passed
    // would wrap round to a huge rest. With `time` 5000 and the clock at 3500, 1500 milliseconds
    // are left. A result of 0 means that the time is up, no value that there is no limit to show.
    return time > now ? static_cast<float>(time - now) : 0;
}
std::string QuestModel::GetQuestClearString(std::uint32_t category) {
    return StringTableHelper::Get("DIC_QUEST_CATEGORY_" + std::to_string(category));
}

bool QuestModel::IsClearExtendReward(const NorwendData::QuestItemExtendRewardData& reward) {
    const auto& inventory = ItemInventoryModel::Get();
    const auto token = DataUtility::ToCodeToken(reward.itemCode);
    // Titles and costumes are owned through flags whose place stands in their row; without a row
    // the player counts as not having the thing.
    const auto isFlagged = [&](const auto& row) {
        return row && inventory.IsPossenssion(token, row->flagIndex, static_cast<std::int32_t>(row->flagBitCount));
    };
    const ItemKind kind = ItemKind::OfToken(token);
    const bool isPlain = kind.store == ItemKind::Stack && kind.isMaterial;
    // These are owned by number, so one piece is enough. This comes before the switch, whose
    // default would look for a character instead.
    if (isPlain || token == Token::explorer_point || token == Token::premium_iconframe)
        return ItemTableHelper::ExistItemData(reward.itemCode) && inventory.GetPossessionCount(reward.itemCode) > 0;
    switch (token) {
        case Token::title:
            return isFlagged(ItemTableHelper::GetItemData(reward.itemCode).As<NorwendData::TitleTableData>());
        case Token::costume:
            return isFlagged(CostumeTableHelper::GetData(reward.itemCode));
        case Token::character:
        case Token::monster: {
            const auto row = CharacterTableHelper::GetCharacterData(reward.itemCode);
            const auto owned = row ? inventory.GetCharacterFromBase(row->baseCharacterCode) : nullptr;
            // The same character in another rarity doesn't count: the rarity has to match that of
            // the reward exactly.
            return owned && owned->Data && owned->Data->rarity == row->rarity;
        }
        default:
            // Here the reward's code itself is taken as the base character's code, while the case
            // above first looks that up in the character's row.
            return inventory.GetCharacterFromBase(reward.itemCode) != nullptr;
    }
}

}  // namespace Norwend::Models
