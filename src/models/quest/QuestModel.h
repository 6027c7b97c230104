#pragma once
#include <deque>
#include <map>

#include "core/constants/UIFieldMapIconType.h"
#include "masterdata/QuestData.h"
#include "models/Model.h"
#include "models/OrderedMap.h"
#include "models/quest/QuestInfo.h"
#include "protocol/itemextend_reward_struct.h"
#include "protocol/stack_item_struct.h"

namespace Norwend::Models {

// The player's quests: those that the server lists, which of them is followed in each category, and what else asks
// about them. What a quest's button leads to stands in QuestTransitions.h.
// What opens windows stands in ui/features/quest/QuestModelWindows.cpp.
class QuestModel : public Model<QuestModel> {
public:
    using Quests = OrderedMap<std::uint32_t, Shared<QuestInfo>>;  // by code
    using Row = NorwendData::QuestData;
    using Rewards = NorwendData::List<NorwendData::QuestRewardData>;
    using ExtendRewards = std::vector<Ptr<const NorwendData::QuestItemExtendRewardData>>;
    using Items = std::vector<Network::mission_protocol::stack_item_struct>;
    using Categories = std::vector<std::uint32_t>;

    QuestModel();
    static QuestModel& GetQuestModel() { return Get(); }

    Quests InfoDict;
    std::deque<Ptr<const Row>> NotificationQueue;  // achieved, and not yet told to the player
    std::uint32_t ActiveQuestCode = 0, ActiveMissionQuestCode = 0, ActiveDailyMissionQuestCode = 0;  // 0: none

    Event<std::uint32_t, bool> OnRecvQuestOrderStatus;  // whether a quest could be taken
    Event<const Quests&> OnUpdateQuestInfos;
    // The same for those who follow some categories: the listed quests of these.
    Event<const std::vector<Shared<QuestInfo>>&> OnUpdateReceivableRewardMainQuest, OnUpdateReceivableRewardQuest,
        OnUpdateReceivableRewardMission, OnUpdateReceivableRewardDaily;
    Event<std::uint32_t, std::uint32_t, std::uint32_t> OnUpdateActiveQuestCode;
    Event<> OnRcvOverflowReward;  // no room for a reward
    Event<QuestInfo&> OnUpdateAchievedQuest;
    Event<const Row&, const Rewards&> OnOpenQuestOrder;
    Event<std::uint32_t, std::uint32_t, std::uint32_t> OnBoardOrder;  // result, code of the board's row, what was asked
    Event<const Row&, const Rewards&, bool /*nobody waits*/, const Items&, const ExtendRewards&> OnResponseQuestClear;

    void Refresh() override;

    // ---- Questions
    Shared<QuestInfo> GetQuestInfo(std::uint32_t code) const;  // null when it isn't listed
    bool IsQuestAccepted(std::uint32_t code) const { return InfoDict.Contains(code); }
    // A repeatable quest is never cleared for those who `canRepeat`.
    bool IsClearedQuest(std::uint32_t code, bool canRepeat) const;
    bool IsClearedQuest(const Row& row, bool canRepeat) const;
    bool IsQuestState(std::uint32_t code, std::uint32_t flag) const;
    bool IsQuestStateOrMore(std::uint32_t code, std::uint32_t flag) const;
    bool IsQuestAccept(const Row& row) const;  // its conditions are met
    std::vector<Shared<QuestInfo>> GetActiveQuestInfo() const;
    std::uint32_t GetActiveCodeByQuestCategory(std::uint32_t category) const;
    std::vector<Shared<QuestInfo>> GetInfoByCategories(const Categories& categories) const;

    std::optional<std::uint32_t> GetAchievementCount(const QuestInfo& info) const;  // of what the quest asks for
    static std::optional<std::uint64_t> GetAchievementMaxCount(const QuestInfo& info);
    std::uint32_t OrderedQuestTotalNum(std::uint32_t category) const;
    static std::uint32_t OrderNumLimit(std::uint32_t category);
    bool IsQuestOder(std::uint32_t code) const;  // one more of its kind may be taken
    static UIFieldMapIconType GetFieldMapIconType(const Row& row);
    Shared<QuestInfo> GetRectNpcCodeQuest(std::uint32_t areaCode, std::uint32_t blockId, std::uint32_t code) const;
    // Those that lead to a place of this species. Region 0: any.
    std::vector<Shared<QuestInfo>> GetDestinationDataList(const Categories& categories, std::int32_t species,
                                                          std::uint32_t regionCode) const;
    std::vector<std::uint64_t> GetRequestItemCodeInOrderedQuests() const;
    static Rewards GetGroupQuestRewards(std::uint32_t groupCode);
    // How much of the time that ends at `time`, by the clock of the game's world, is left for a choice of rewards.
    static std::optional<float> GetRewardSelectlimitTime(std::uint32_t code, std::uint64_t time);
    static std::string GetQuestClearString(std::uint32_t category);
    static bool IsClearExtendReward(const NorwendData::QuestItemExtendRewardData& reward);  // the player has it
    static std::int64_t GetCurrentWeeklyMissionAchievedCount(std::uint32_t missionCategory);
    // How much is missing for the next mission of its ladder.
    static std::int64_t GetUntilNextWeeklyMission(const NorwendData::WeeklyMissionQuestData& mission);

    // ---- Requests
    void InitializeData() { SendQuestListRequest(); }
    void SendQuestListRequest();
    void SendActiveQuestRequest(std::uint32_t questCode);
    bool CanStopFollowing(const QuestInfo& info) const;
    void StopFollowing(const QuestInfo& info);
    void SendOrderQuestRequest(std::uint32_t questCode);
    void SendReplyQuestOder(std::uint32_t questCode, std::uint32_t result);
    bool SendQuestBoardOrder(std::uint32_t boardCode, std::uint32_t type);  // false: not sent
    void SendQuestDestroyRequest(std::uint32_t questCode);                  // the player gives it up
    void SendQuestClearRequest(std::uint32_t questCode);
    void ClearQuest(QuestInfo& info);  // counts as cleared from now on
    static void AnnounceProgress();    // what the queues of this model and of the Enigmas hold
    void AddIgnoreWaitCode(std::uint32_t questCode) { ignoreWaitQuestCodes_.push_back(questCode); }
    void RemoveIgnoreWaitCode(std::uint32_t questCode);

private:
    using Records = std::vector<QuestInfo::Record>;
    void OnQuestList(std::uint32_t active, std::uint32_t activeMission, std::uint32_t activeDaily,
                     const Records& quests);
    void UpdateQuestInfos(const Records& quests);
    void TellQuests();
    void OnOrdered(std::uint32_t result, std::uint32_t questCode);
    void OnBoardOrdered(std::uint32_t result, std::uint32_t boardCode, std::uint32_t type);
    void OnActive(std::uint32_t result, std::uint32_t questCode);
    void OnActiveMission(std::uint32_t result, std::uint32_t questCode);
    void OnActiveDaily(std::uint32_t result, std::uint32_t questCode);
    void UpdateAchievedQuest(std::uint32_t questCode, bool isAchieved);
    void OpenQuestOrderWindow(std::uint32_t questCode);
    using ExtendRecords = std::vector<Network::mission_protocol::itemextend_reward_struct>;
    void OnCleared(std::uint32_t result, std::uint32_t questCode, const ExtendRecords& extended, const Items& presents);
    void ResponceQuestClear(std::uint32_t questCode, const ExtendRecords& extended, const Items& presents);
    void SetActive(std::uint32_t& active, std::uint32_t questCode, std::uint32_t category);
    std::uint32_t NextMission(std::uint32_t category, std::uint32_t before = 0) const;
    bool IsQuestConditions(const Row::QuestReleaseConditions& condition) const;

    std::vector<std::uint32_t> ignoreWaitQuestCodes_;
    std::map<std::uint32_t, std::uint32_t> clearing_;  // the former states of those that wait for the server's word
};

}  // namespace Norwend::Models
