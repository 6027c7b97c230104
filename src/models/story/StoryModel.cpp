/*
 * Works out how far the player has come in the stories of characters by holding flag values from
 * UserFlagModel against the thresholds in the tables. A chain of chapters has one progress number,
 * read at the index of its first row, and a chapter runs from the value of the one before it up to
 * its own. Rewards have flags of another category, so a cleared chapter can still have a full
 * chest. Asking for a reward ends in OnReceiveStoryGetBounty, which marks the flag before it
 * raises the event and shows the windows. Conditions of stories come together in
 * GetAchievedStatus.
 */
#include "StoryModel.h"

#include <algorithm>

#include "core/constants/UserFlagKey.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterStoryBattleData.h"
#include "masterdata/CharacterStoryCondition.h"
#include "masterdata/CharacterStoryConditionData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/ItemData.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/QuestData.h"
#include "masterdata/StoryType.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/TableTime.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Maps.h"
#include "masterdata/lookups/Quests.h"
#include "models/ResultTexts.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "models/map/WarpPointModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/quest/QuestModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_quest_category.h"
#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Models {

using NorwendData::StoryType;
using Zoz::CharacterStoryActiveQuestTableHelper;
using Zoz::CharacterStoryTableHelper;
using Category = Network::mission_protocol::enum_quest_category;

// ---- One chapter

CharacterStoryInfo::CharacterStoryInfo(const Data& data, std::int64_t progressValue) : StoryData(&data) {
    UpdateStoryClear(progressValue);
    UpdateProgress(progressValue);
}
// The chapter's own value already clears it: with value 20, progress 19 doesn't and 20 does.
void CharacterStoryInfo::UpdateStoryClear(std::int64_t progressValue) {
    IsCleared = progressValue >= StoryData->value;
}
// The range leaves out its upper end. A chapter from 10 with value 20 is in progress at 10 to 19;
// at 20 it is cleared, and the one that starts at 20 takes over.
void CharacterStoryInfo::UpdateProgress(std::int64_t progressValue) {
    IsProgress = progressValue >= StartValue() && progressValue < StoryData->value;
}

// Chapters with the same orderNo keep the order in which they came, so the start values found from
// it stay the same from call to call.
static StoryModel::Stories InOrder(StoryModel::Stories chain) {
    std::stable_sort(chain.begin(), chain.end(), [](const auto& a, const auto& b) { return a->orderNo < b->orderNo; });
    return chain;
}

// Where the chapter before it ends. One that isn't in the chain comes after all others.
std::uint32_t CharacterStoryInfo::StartValue() const {
    // Sought once for each object and then kept, in a mutable field because the method is const.
    // The 0 stands for the first chapter, at which the loop stops before it has taken over a
    // value. With values 10, 20 and 30, the third chapter passes 10 and 20, stops at itself and
    // begins at 20.
    if (!startValue_) {
        startValue_ = 0;
        for (const auto& story :
             InOrder(CharacterStoryTableHelper::GetCharacterStories(StoryData->baseCharacterCode, StoryType::NORMAL))) {
            if (story->code == StoryData->code)
                break;
            startValue_ = story->value;
        }
    }
    return *startValue_;
}

// Chapters behind the player and those still ahead count as read, so the flag matters just for the
// one in progress.
bool CharacterStoryInfo::IsAlreadyRead() const {
    return !IsProgress || UserFlagModel::GetCategory(UserFlagKey::IndexStoryDisplay)
                              ->GetFlag(StoryData->rewardIndex, StoryData->rewardBitPotion);
}
void CharacterStoryInfo::SendAlreadyReadFlag() const {
    // Without a sender the local flag stays as it is too; otherwise the chapter would look read
    // here while the server had never been told.
    if (!IsProgress || !Zoz::NetworkManager::ExistSender())
        return;
    const auto category = UserFlagModel::GetCategory(UserFlagKey::IndexStoryDisplay);
    // The message carries the whole value of the index and not the single bit, so the bit has to
    // be set before the value is read for sending.
    category->UpdateBit(StoryData->rewardIndex, StoryData->rewardBitPotion, true);
    Zoz::NetworkManager::SenderCL([&](auto& sender) {
        sender.C2A_request_setflag(category->Category, StoryData->rewardIndex,
                                   category->GetValue(StoryData->rewardIndex));
    });
}

// ---- The model

StoryModel::StoryModel() {
    // The model hears answers and flag changes from its construction on, so it must exist before
    // the first of them matters.
    On(&DispatcherClient::A2C_response_story_quest_bounty, &StoryModel::OnReceiveStoryGetBounty);
    UserFlagModel::GetCategory(UserFlagKey::StoryProgressCategory)
        ->OnUpdateFlag.Add(this, &StoryModel::OnUpdateUserFlag);
}
StoryModel& StoryModel::GetStoryModel() {
    return Get();
}
// Subscribed to the progress category alone, so listeners of OnUpdateStoryProgress aren't woken by
// reward or display flags.
void StoryModel::OnUpdateUserFlag(std::uint64_t index, std::int64_t value) {
    OnUpdateStoryProgress.Raise(index, value);
}

void StoryModel::SendStoryGetBounty(std::uint64_t storyCode) {
    AskOnce(
        [=](SenderClient& sender) { sender.C2A_request_story_quest_bounty(static_cast<std::uint32_t>(storyCode)); });
}
void StoryModel::RequestInfo(std::uint64_t characterCode) {
    Send([=](SenderClient& sender) { sender.C2A_request_character_story(characterCode); });
}

// The chest is empty from now on, also before the server tells of its flags. A character that joins says so first; the
// reward is told once its window is gone, in whatever way.
void StoryModel::OnReceiveStoryGetBounty(std::uint32_t result, std::uint32_t storyCode, const Items& rewards,
                                         const Items& presents, std::uint64_t characterCode) {
    // Comes before the result is looked at, so that a refusal ends the wait for an answer as well.
    Answered();
    // After a refusal the flag stays unset and no event is raised, so the chest remains as it was.
    if (TellRefusal(result, {}, "DIC_MEMORIES_BOUNTY_RESULT_ERROR"))
        return;
    // A code that the table doesn't know skips the flag only; the rewards are still told below.
    if (const auto story = CharacterStoryTableHelper::GetCharacterStory(storyCode))
        UserFlagModel::GetCategory(UserFlagKey::CategoryStoryClear)
            ->UpdateBit(story->rewardIndex, story->rewardBitPotion, true);
    // Holds copies of the rewards and presents, because it may run long after this handler has
    // returned and its reference parameters are gone.
    const auto tell = [=, this, infos = std::vector<StackItemInventoryInfo>(rewards.begin(), rewards.end())] {
        OnReceiveCharacterStoryRewardInfo.Raise(storyCode, infos, presents);
        ShowReward(storyCode, infos, presents);
    };
    // A code without a character means that nobody joins, and the reward is told at once.
    if (const auto character = Zoz::CharacterTableHelper::GetCharacterData(characterCode))
        ShowJoining(*character, {this, tell});
    else
        tell();
}

// ---- Chapters

std::int64_t StoryModel::GetStoryProgressValue(std::uint64_t baseCharacterCode) {
    return GetStoryProgressValue(CharacterStoryTableHelper::GetCharacterStories(baseCharacterCode, StoryType::NORMAL));
}
// The first row speaks for the whole chain, so its chapters must share one flag index. An empty
// chain has progress 0, the same as one that isn't begun.
std::int64_t StoryModel::GetStoryProgressValue(const Stories& chain) {
    return chain.empty()
               ? 0
               : UserFlagModel::GetCategory(UserFlagKey::StoryProgressCategory)->GetValue(chain.front()->index);
}

std::vector<CharacterStoryInfo> StoryModel::GetStoriesByCharacterBaseCode(std::uint64_t baseCharacterCode,
                                                                          StoryType type) {
    const Stories chain = CharacterStoryTableHelper::GetCharacterStories(baseCharacterCode, type);
    // Read once for the whole chain, so that its chapters are judged by the same number and can't
    // contradict each other.
    const auto progress = GetStoryProgressValue(chain);
    std::vector<CharacterStoryInfo> infos;
    for (const auto& story : InOrder(chain))
        infos.emplace_back(*story, progress);
    return infos;
}

// Uses the story's own index, so no chain is needed. An unknown code counts as not cleared.
bool StoryModel::IsCleardStory(std::uint64_t storyCode) {
    const auto story = CharacterStoryTableHelper::GetCharacterStory(storyCode);
    return story &&
           UserFlagModel::GetCategory(UserFlagKey::StoryProgressCategory)->GetValue(story->index) >= story->value;
}
// The same bit that OnReceiveStoryGetBounty sets; progress has no part in it.
bool StoryModel::IsReceivedReward(const Story& story) {
    return UserFlagModel::GetCategory(UserFlagKey::CategoryStoryClear)
        ->GetFlag(story.rewardIndex, story.rewardBitPotion);
}
Chest StoryModel::ChestOf(const CharacterStoryInfo& story) {
    // Tested first, so a chest once emptied stays open whatever the progress or the battles say
    // later.
    if (IsReceivedReward(*story.StoryData))
        return Chest::Open;
    // Progress alone isn't enough: a battle marked for another try keeps the chest closed even
    // when the chapter is cleared.
    if (!story.IsCleared || !IsBattleComplete(story.StoryData->code))
        return Chest::Closed;
    return story.StoryData->storyRewardCode ? Chest::Waiting : Chest::Open;  // some have nothing to take
}
bool StoryModel::IsSyncStory(const Story& story) {
    return UserFlagModel::GetCategory(UserFlagKey::CategorySyncStory)
        ->GetFlag(story.synchronousFlagIndex, story.synchronousBitPosition);
}

Ptr<const StoryModel::Story> StoryModel::GetStoryDataByQuestData(const NorwendData::QuestData& quest) {
    // Quests of other categories get code 0 without a look at the table, and 0 leads to null.
    const auto code = Category::story_quest == quest.category
                          ? CharacterStoryActiveQuestTableHelper::GetStoryCodeByQuestCode(quest.code)
                          : 0;
    return code ? CharacterStoryTableHelper::GetCharacterStory(code) : nullptr;
}

Shared<QuestInfo> StoryModel::GetQuest(const Story& story) {
    // Where the player has several of the story's quests, the first in the table's order is taken.
    for (const std::uint32_t code : CharacterStoryActiveQuestTableHelper::GetQuestCodeListByStoryCode(story.code))
        if (const auto quest = QuestModel::Get().GetQuestInfo(code))
            return quest;
    return nullptr;
}

// Characters with cross stories are left out.
bool StoryModel::IsExistNewStoryQuest() {
    for (const auto& [baseCode, chapters] : Zoz::Tables().CharacterStoryTable) {
        const Stories chain = Zoz::AllRows(chapters);
        // A single chapter of another type is enough to pass over the whole character, its normal
        // chapters included.
        if (std::any_of(chain.begin(), chain.end(),
                        [](const auto& story) { return story->storyType() != StoryType::NORMAL; }))
            continue;
        const auto progress = GetStoryProgressValue(chain);
        // The chain needn't be sorted here, since each chapter finds its own start value.
        for (const auto& story : chain)
            if (!CharacterStoryInfo(*story, progress).IsAlreadyRead())
                return true;
    }
    return false;
}

// Begun, it goes on with a quest that the player has; else its first chapter must be open to him.
bool StoryModel::CanAdvanceStory(std::uint64_t baseCharacterCode) {
    const Stories chain = CharacterStoryTableHelper::GetCharacterStories(baseCharacterCode, StoryType::NORMAL);
    if (chain.empty())
        return false;
    // Once there is progress, the conditions below are no longer asked. What counts is that one of
    // the player's story quests belongs to some chapter of the chain.
    if (GetStoryProgressValue(chain) != 0) {
        const auto quests = QuestModel::Get().GetInfoByCategories({Category::story_quest});
        return std::any_of(chain.begin(), chain.end(), [&](const auto& story) {
            const auto codes = CharacterStoryActiveQuestTableHelper::GetQuestCodeListByStoryCode(story->code);
            return std::any_of(quests.begin(), quests.end(),
                               [&](const auto& quest) { return codes.Contains(quest->Code()); });
        });
    }
    for (const Condition& condition : Zoz::CharacterStoryCondtionTableHelper::GetCharacterStoryCondtions(
             chain.front()->characterStoryConditionCode)) {
        // A condition of place is also met by an active warp point, so the player needn't stand in
        // the area yet. GetAchievedStatus by itself asks for the area where he is.
        const bool canTravelThere =
            condition.conditionType == NorwendData::CharacterStoryCondition::IN_AREA &&
            WarpPointModel::Get().IsActiveWarpPoint(static_cast<std::uint32_t>(condition.conditionValues.Get(0)));
        if (!canTravelThere && !GetAchievedStatus(condition))
            return false;
    }
    return true;
}

// The number's digits are year, month, day, hour and minute. The limit itself is still in time; a
// number that can't be read as a date counts as too late.
static bool IsNotLaterThan(std::uint64_t date) {  // 202412312359
    try {
        return Zoz::TableTimeNow() <= Zoz::StringParseHelper::Read_DateTimeExact(std::to_string(date), "yyyyMMddHHmm");
    } catch (const std::invalid_argument&) {
        return false;
    }
}

// One facility must reach the level by itself, as levels aren't added up: installed levels 2 and 3
// meet a demand for 3 but not for 5. An effect type without an entry fails even for level 0.
static bool HasFacilityOfLevel(std::uint32_t effectType, std::uint64_t level) {
    const auto& levels = NorwendFacilityInstallModel::Get().Granted().InstalledEffectTypeLevel;
    const auto found = levels.find(effectType);
    return found != levels.end() && std::any_of(found->second.begin(), found->second.end(),
                                                [=](std::uint32_t installed) { return installed >= level; });
}

// A story with an empty list of conditions can be told. Unlike in CanAdvanceStory, an active warp
// point doesn't stand in for being in the area.
bool StoryModel::CanBeTold(const Story& story) {
    return std::ranges::all_of(
        Zoz::CharacterStoryCondtionTableHelper::GetCharacterStoryCondtions(story.characterStoryConditionCode),
        [](const auto& condition) { return GetAchievedStatus(condition); });
}

// What each place of conditionValues means depends on the type, so the tables and these cases must
// agree on the order. A type without a case here counts as not achieved, which keeps its story
// shut.
bool StoryModel::GetAchievedStatus(const Condition& condition) {
    using Type = NorwendData::CharacterStoryCondition;
    const auto value = [&](std::size_t place) { return condition.conditionValues.Get(place); };
    const auto number = [&](std::size_t place) { return static_cast<std::uint32_t>(value(place)); };
    // Looked up when called, so the inventory is asked just by the cases that need a character;
    // the result is null if the player has none of that base.
    const auto owned = [&] { return ItemInventoryModel::Get().GetCharacterFromBase(value(0)); };
    const auto& quests = QuestModel::Get();
    switch (condition.conditionType) {
        case Type::ACHIEVED_QUEST: {
            const auto quest = Zoz::QuestTableHelper::GetQuest(number(0));
            return quest && quests.IsClearedQuest(*quest, true);
        }
        case Type::ACHIEVED_STORY:
            return IsCleardStory(value(0));
        case Type::ACHIEVED_FLAG: {
            // Places 0 and 1 find the flag, 2 and 3 are its bounds, both included: with 10 and 20,
            // the values 10 and 20 pass and 21 doesn't.
            const auto flag = UserFlagModel::GetCategory(value(0))->GetValue(value(1));
            return static_cast<std::int64_t>(value(2)) <= flag && flag <= static_cast<std::int64_t>(value(3));
        }
        case Type::ACHIEVED_CROSS_STORY: {
            const auto story = CharacterStoryTableHelper::GetCharacterStory(value(0));
            // Here the reward must have been taken, whereas ACHIEVED_STORY is content with enough
            // progress.
            return story && IsReceivedReward(*story);
        }
        case Type::ORDERED_QUEST: {
            const auto quest = Zoz::QuestTableHelper::GetQuest(number(0));
            if (!quest)
                return false;
            const auto listed = quests.GetQuestInfo(quest->code);
            // Being listed is enough only in these three categories. A quest in another one must
            // be cleared, as must one that has left the list.
            const bool isOrdered =
                listed && (Category::main_quest == listed->Category() || Category::story_quest == listed->Category() ||
                           Category::sub_quest == listed->Category());
            return isOrdered || quests.IsClearedQuest(*quest, true);
        }
        case Type::IS_EVENT:
            // Places 0 to 2 find the flag and 4 is the time limit; place 3 isn't read. Both the
            // flag and the time must hold.
            return UserFlagModel::GetCategory(value(0))->GetFlag(value(1), number(2)) && IsNotLaterThan(value(4));
        case Type::CHARACTER_RARITY: {
            // Asks the active formation and not everything the player owns; without a formation
            // the condition fails.
            const auto& formation = BattleFormationModel::Get().BattleFormationInfo;
            const auto team = formation ? formation->GetActiveFormation() : nullptr;
            return team && team->HasRarity(static_cast<std::int32_t>(value(0)), number(1));
        }
        case Type::CHARACTER_CHARA_RARITY: {
            const auto character = owned();
            return character && Zoz::OrEmpty(character->Data).rarity >= static_cast<std::int64_t>(value(1));
        }
        case Type::CHARACTER_CHARA_LEVEL: {
            const auto character = owned();
            return character && character->Level >= value(1);
        }
        case Type::CHARACTER_CHARA_EQUIPMENT: {
            // Place 1 is the slot, and just 0 and 1 are accepted: slot 2 fails even if the rarity
            // asked for is 0. An empty slot has rarity 0 and so passes a demand for 0.
            const auto character = owned();
            return character && value(1) < 2 &&
                   EquipmentRarity(*character, value(1)) >= static_cast<std::int64_t>(value(2));
        }
        case Type::NORWEND_FACILITY:
            return HasFacilityOfLevel(number(0), value(1));
        case Type::IN_AREA: {
            // Compares areas and not positions, so anywhere in the warp point's area will do.
            const auto point = Zoz::WarpPointTableHelper::Get(number(0));
            return point && point->worldAreaCode == UserInfoModel::Get().MasterAreaCode();
        }
        case Type::FREE:
            return true;
    }
    return false;
}

std::int32_t StoryModel::EquipmentRarity(const CharacterInventoryInfo& character, std::size_t slot) {
    const auto& worn = character.EquipmentInventoryInfos();
    // The size is checked before the slot is read, since the list may be shorter than the slot
    // asked for.
    return slot < worn.size() && worn[slot] ? Zoz::OrEmpty(worn[slot]->Data).rarity : 0;
}

std::optional<StoryModel::Battles> StoryModel::GetRetryBattleList(std::uint64_t storyCode) {
    const auto& stories = Zoz::OrEmpty(Zoz::Tables().PartialData2).CharacterStoryBattleTable;
    const auto& table = Zoz::Tables().BattleTable;
    // No value says that the question can't be answered yet. An empty list says that no battle is
    // left, and IsBattleComplete depends on the difference.
    if (stories.IsAbsent() || table.IsAbsent())
        return {};
    const auto retries = UserFlagModel::GetCategory(UserFlagKey::CategoryBattleRetry);
    Battles battles;
    for (const auto& storyBattle : stories.Find(storyCode)) {
        const auto battle = table.Find(static_cast<std::uint32_t>(storyBattle.retryBattleCode));
        // A battle without a row is passed over, so it can't hold back the story's reward for
        // good.
        if (battle && retries->GetFlag(battle->retryIndex, battle->retryBitPotion))
            battles.push_back(battle);
    }
    return battles;
}
// Absent tables count as not complete, so ChestOf shows a closed chest and doesn't offer a reward
// too early.
bool StoryModel::IsBattleComplete(std::uint64_t storyCode) {
    const auto battles = GetRetryBattleList(storyCode);
    return battles && battles->empty();
}

}  // namespace Norwend::Models
