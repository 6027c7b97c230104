/*
 * Decides which cross story, if any, a character series can offer, and whether the hour suits it.
 * ChooseTalk goes through the series' talks, tests each one's conditions and draws its chance.
 * HasAchievableCrossStory keeps the outcome in AchivedCrossStoryDic, and CrossStoryTimeCheck only
 * reads it there, so the first must be called before the second can succeed. The hour is no part
 * of the choice: a talk may be chosen and still have to wait for its time.
 */
#include <algorithm>

#include "core/settings/Config.h"
#include "engine/Random.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/NorwendFacilityTalkData.h"
#include "masterdata/RegulationTeamTableData.h"
#include "masterdata/StoryType.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Norwend.h"
#include "masterdata/lookups/Quests.h"
#include "models/GameDateTimeManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/quest/QuestModel.h"
#include "models/story/StoryModel.h"

namespace Norwend::Models {

using Zoz::CharacterStoryTableHelper;
using Zoz::NorwendFacilityTalkTableHelper;

// ---- What is on offer

static bool IsOpen(const StoryModel::Talk& talk) {
    // A talk without a story code, or whose story has no row, is never open. A story whose reward
    // has been received is not offered again.
    const auto story =
        talk.storyTableCode ? CharacterStoryTableHelper::GetCharacterStory(talk.storyTableCode) : nullptr;
    return story && story->storyType() == NorwendData::StoryType::CROSS && !StoryModel::IsReceivedReward(*story) &&
           StoryModel::IsAchievedCrossStoryStatus(talk);
}

// The first open talk that its chance allows. The draw goes from 1 to 99: a chance of 99 is a certainty.
static std::uint32_t ChooseTalk(std::uint32_t series) {
    // Talks are tried in the order given, each with a draw of its own. A chance of 30 passes on
    // draws 1 to 30; on 31 or more the next talk gets its turn. A chance of 0 means no draw at
    // all, so the talk passes. The result 0 stands for no talk.
    for (const auto& talk : NorwendFacilityTalkTableHelper::GetNorwendFacilityTalkData(series, true))
        if (IsOpen(talk) && (!talk.random || static_cast<std::uint32_t>(Random::Inclusive(1, 99)) <= talk.random))
            return talk.code;
    return 0;
}

bool StoryModel::HasAchievableCrossStory(std::uint32_t baseCharacterSeries) {
    // A stored 0 is an answer too. Without it, every call would draw again and a failed chance
    // would soon come true.
    const auto known = AchivedCrossStoryDic.find(baseCharacterSeries);
    if (known != AchivedCrossStoryDic.end())
        return known->second != 0;
    return (AchivedCrossStoryDic[baseCharacterSeries] = ChooseTalk(baseCharacterSeries)) != 0;
}
bool StoryModel::HasAchievableCrossStoryIgnoreDictionary(std::uint32_t characterSeries) {
    // Draws afresh and stores nothing, so two calls may differ from each other and from what the
    // dictionary holds.
    return ChooseTalk(characterSeries) != 0;
}

void StoryModel::CheckCorossStory(std::uint64_t code) {
    auto& checked = Zoz::Config::GetGameConfig().CheckedCrossStories;
    // A code is added only once, and the event is raised only that first time.
    if (checked.value().contains(code))
        return;
    checked.AddValue(code);
    UpdateCheckedCrossStory.Raise(code);
}

// ---- Its conditions

std::int64_t StoryModel::GetUserFlagValue(const Talk::FlagSet& flag) {
    return UserFlagModel::GetCategory(flag.category)->GetValue(flag.index);
}
bool StoryModel::IsFlagMatched(Ptr<const Talk::FlagSet> flag) {
    // A talk without a flag sets no condition here.
    if (!flag)
        return true;
    const auto value = GetUserFlagValue(*flag);
    // Both bounds are inclusive, and a bound of 0 means that there is none. With 3 and 5 the
    // values 3, 4 and 5 match; with 0 and 5 everything up to 5 does.
    return (!flag->aboveValue || value >= flag->aboveValue) && (!flag->belowValue || value <= flag->belowValue);
}
bool StoryModel::IsClearedRegulationOpenDramaFlag(Ptr<const NorwendData::RegulationTeamTableData::OpenDramaFlag> flag) {
    // Only a lower bound is tested, and unlike in IsFlagMatched a 0 here is compared like any
    // other value.
    return !flag || UserFlagModel::GetCategory(flag->category)->GetValue(flag->index) >= flag->value;
}

bool StoryModel::IsCharacterStatusOk(const CharacterInventoryInfo& character,
                                     const Talk::CharacterCondition& condition) {
    // An asked rarity of 0 demands nothing. The comparison is made in signed 64 bits, so a
    // negative rarity stays below what is asked instead of wrapping to a huge number.
    const auto isRarityOk = [](std::int64_t rarity, std::uint32_t asked) { return !asked || rarity >= asked; };
    return isRarityOk(Zoz::OrEmpty(character.Data).rarity, condition.rarity) &&
           (!condition.level || character.Level >= condition.level) &&
           isRarityOk(EquipmentRarity(character, 0), condition.equipRightRarity) &&
           isRarityOk(EquipmentRarity(character, 1), condition.equipLeftRarity);
}

static bool IsOwnedAndOk(std::uint64_t baseCharacterCode, Ptr<const StoryModel::Talk::CharacterCondition> condition) {
    // The character must be in the inventory whatever the condition says. A missing condition
    // becomes an empty one, which leaves ownership as the only demand.
    const auto character = ItemInventoryModel::Get().GetCharacterFromBase(baseCharacterCode);
    return character && StoryModel::IsCharacterStatusOk(*character, Zoz::OrEmpty(condition));
}

bool StoryModel::IsAchievedCrossStoryStatus(const Talk& talk) {
    const auto& partners = talk.subCharacters;
    const auto isFlagOk = [](const Talk::SubCharacter& partner) { return IsFlagMatched(partner.flag); };
    const auto isPartnerOk = [](const Talk::SubCharacter& partner) {
        // A partner without a character code passes, but its flag is still tested by isFlagOk,
        // which runs over all partners.
        return !partner.characterBaseCode || IsOwnedAndOk(partner.characterBaseCode, partner.characterCondition);
    };
    const auto isQuestOk = [](std::uint32_t code) {
        const auto quest = code ? Zoz::QuestTableHelper::GetQuest(code) : nullptr;
        // Code 0 is an unused place and passes; a code whose quest has no row fails, so a gap in
        // the tables closes the talk rather than opening it.
        return !code || (quest && QuestModel::Get().IsClearedQuest(*quest, true));
    };
    const auto isStoryOk = [](std::uint64_t code) {
        const auto story = code ? CharacterStoryTableHelper::GetCharacterStory(code) : nullptr;
        // A required story counts as cleared once its reward has been received. Codes of 0 and
        // codes without a row are treated as for quests.
        return !code || (story && IsReceivedReward(*story));
    };
    const auto story = CharacterStoryTableHelper::GetCharacterStory(talk.storyTableCode);
    // Every condition must hold. The test of story has to stand before its baseCharacterCode is
    // read, since the lookup may have found nothing.
    return IsFlagMatched(talk.baseFlag) && std::all_of(partners.begin(), partners.end(), isFlagOk) &&
           IsFlagMatched(talk.sinarioFlag) && story &&
           IsOwnedAndOk(story->baseCharacterCode, talk.baseCharacterCondition) &&
           std::all_of(partners.begin(), partners.end(), isPartnerOk) &&
           std::all_of(talk.clearedQuests.begin(), talk.clearedQuests.end(), isQuestOk) &&
           std::all_of(talk.clearedCrossStories.begin(), talk.clearedCrossStories.end(), isStoryOk);
}

// ---- Hours of the game's world

bool StoryModel::CrossStoryTimeCheck(std::uint32_t baseCharacterSeries) const {
    const auto offered = AchivedCrossStoryDic.find(baseCharacterSeries);
    // False both when the series has not been asked about yet and when the stored answer is 0.
    // Nothing is chosen here.
    if (offered == AchivedCrossStoryDic.end() || !offered->second)
        return false;
    const auto talk = NorwendFacilityTalkTableHelper::GetNorwendFacilityTalkData(offered->second);
    return talk && CanAchieveByHour(talk->aboveHour, talk->belowHour);
}
bool StoryModel::CanAchieveByHour(std::uint32_t startHour, std::uint32_t endHour) {
    const auto clock = Zoz::GameDateTimeManager::GetInstance();
    // While there is no clock the hour cannot be tested, and the talk is allowed.
    return !clock || IsHourBetween(static_cast<std::uint32_t>(clock->NowHour()), startHour, endHour);
}
bool StoryModel::IsHourBetween(std::uint32_t hour, std::uint32_t startHour, std::uint32_t endHour) {
    // Equal hours mean the whole day; the comparison below would also accept every hour, but only
    // through its branch for spans over midnight.
    if (startHour == endHour)
        return true;
    // The start hour belongs to the span and the end hour does not. A span from 22 to 4 runs over
    // midnight: 23 and 3 are inside, 4 and 12 are outside. From 8 to 12, hour 8 is inside and 12
    // is not.
    return startHour < endHour ? startHour <= hour && hour < endHour : hour >= startHour || hour < endHour;
}

}  // namespace Norwend::Models
