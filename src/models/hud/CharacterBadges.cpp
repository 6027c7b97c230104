/*
 * Decides the badges of characters by running a test over those the player owns. Counts go through
 * CountOwned, which gives 0 while others' characters are shown; the marks on the way into the menu
 * mostly go through HasOwned, which ignores that state. Seen characters are saved by base code, so
 * all copies of one character are seen together. The replay and campaign settings must be set
 * before the questions that depend on them.
 */
#include <algorithm>
#include <set>

#include "BadgeManager.h"
#include "core/Instances.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "masterdata/CampaignType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/ItemData.h"
#include "masterdata/LimitBreakData.h"
#include "masterdata/LimitBreakItemData.h"
#include "masterdata/StoryType.h"
#include "masterdata/lookups/Characters.h"
#include "models/guild/GrowthPrice.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/inventory/OwnedEquipment.h"
#include "models/login/UserFlagModel.h"
#include "models/promotion/CampaignModel.h"
#include "models/story/StoryModel.h"

namespace Norwend::Zoz {

using Models::CampaignModel;
using Models::GrowthPrice;
using Models::ItemInventoryModel;
using Models::OwnedEquipment;
using Models::StoryModel;
using Models::UserFlagKey;
using Models::UserFlagModel;
using NorwendData::CampaignType;

namespace {

// Shared by all the static methods, so it works without an instance of BadgeManager.
struct State {
    bool isReplay = false;
    CampaignType campaign = CampaignType::None;
};
State& Now() {
    // The reference is bound at the first call, and later calls change and read the same object.
    static State& state = Instances::Slot<State>();
    return state;
}

template <class F>
int CountOwned(F matches) {
    const auto& owned = ItemInventoryModel::Get().CharacterInventoryInfoDic;
    // During a replay the test isn't run at all. Otherwise it runs once for each character, which
    // NewCharactersCount relies on, as its test remembers codes.
    return Now().isReplay ? 0 : static_cast<int>(std::count_if(owned.begin(), owned.end(), [&](const auto& entry) {
        return matches(*entry.second);
    }));
}
template <class F>
bool HasOwned(F matches) {
    const auto& owned = ItemInventoryModel::Get().CharacterInventoryInfoDic;
    // Stops at the first match, so a test given here mustn't need to see every character.
    return std::any_of(owned.begin(), owned.end(), [&](const auto& entry) { return matches(*entry.second); });
}

std::uint64_t BaseCodeOf(const BadgeManager::Character& character) {
    // A character without master data takes the code of an empty entry instead of failing.
    return OrEmpty(character.Data).baseCharacterCode;
}

// Whom the player has seen, with those of his characters that match.
template <class F>
std::set<std::uint64_t> SeenWith(F matches) {
    // This is a copy: the caller decides whether to save it, as CheckOwned does, or only to
    // compare with it, as HasNewCharacter does.
    auto seen = Config::GetGameConfig().CheckedCharacters.value();
    for (const auto& [serial, character] : ItemInventoryModel::Get().CharacterInventoryInfoDic)
        if (matches(*character))
            seen.insert(BaseCodeOf(*character));
    return seen;
}
template <class F>
void CheckOwned(F matches) {
    // Saved first, because listeners count again as soon as they are told.
    Config::GetGameConfig().CheckedCharacters.SetValue(SeenWith(matches));
    BadgeManager::TellNewCharacters();
}
bool IsInUse(const BadgeManager::Character& character) {
    // Any one sign of use is enough, and through the base code it marks the unused copies as well.
    return character.Expericence || character.LimitBreakCount || character.IsChangedDefualtEquipItem() ||
           character.IsSkillLevelRisen() || character.IsOpenedEquipmentAnySlot() ||
           !character.OpenedCheckPointsDic.empty();
}

}  // namespace

void BadgeManager::SetReplay(bool isReplay) {
    Now().isReplay = isReplay;
}

// ---- Who is new

bool BadgeManager::ContainsCheckedCharacter(std::uint64_t baseCharacterCode) {
    return Config::GetGameConfig().CheckedCharacters.value().contains(baseCharacterCode);
}
void BadgeManager::CheckCharacter(std::uint64_t baseCharacterCode) {
    if (ContainsCheckedCharacter(baseCharacterCode))
        return;
    Config::GetGameConfig().CheckedCharacters.AddValue(baseCharacterCode);
    TellNewCharacters();
}
void BadgeManager::CheckAllCharacter() {
    CheckOwned([](const Character&) { return true; });
}
void BadgeManager::CheckUnnecessaryNewBadgeCharacter() {
    // Without anyone new there is nothing to save or tell. In a replay the count is 0, so nobody
    // is marked then.
    if (NewCharactersCount())
        CheckOwned(IsInUse);
}
int BadgeManager::NewCharactersCount() {
    // Counts characters, not copies: with two of code 7 and one of code 9, where 9 has been looked
    // at, the result is 1. The second 7 fails to insert and isn't counted.
    std::set<std::uint64_t> seen;
    return CountOwned([&](const Character& character) {
        const std::uint64_t code = BaseCodeOf(character);
        return !ContainsCheckedCharacter(code) && seen.insert(code).second;
    });
}

// ---- Who can grow

bool BadgeManager::IsEvolvableCharacter(const Character& character) {
    return ItemInventoryModel::Get().IsEvolvableCharacter(character.Serial);
}
int BadgeManager::EvolvableCharacteCount() {
    return CountOwned(IsEvolvableCharacter);
}

// Nobody is told of it before he has the page for it.
bool BadgeManager::CanLimitBreak(const Character& character) {
    const auto step = character.LimitBreakData(), last = character.MaxLimitBreakData();
    // Missing data or the last level means that no step is left. The flag, when set, hides the
    // page.
    if (!step || !last || step->limitBreakLevel == last->limitBreakLevel ||
        UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)->GetFlag(UserFlagKey::IndexMenuCharacterOverLimit))
        return false;
    const auto& inventory = ItemInventoryModel::Get();
    const auto items = LimitBreakTableHelper::GetNecessaryItem(step, character.AnimaCode(), character.Anima2Code());
    // A step that needs no items passes this test, and the gold alone decides. The price is worked
    // out for this base character, so that a campaign for it can count.
    return std::all_of(items.begin(), items.end(),
                       [&](const auto& item) { return inventory.HasEnoughItem(item.itemCode, item.count); }) &&
           inventory.HasEnoughGold(GrowthPrice(LimitBreakTableHelper::GetGold(step), CampaignType::CharacterLimitBreak,
                                               BaseCodeOf(character))
                                       .gold);
}
int BadgeManager::LimitBreakableCharacterCount() {
    return CountOwned(CanLimitBreak);
}

// An empty slot never counts.
bool BadgeManager::HasUpperRankEquipment(const Character& character, CharacterStats::EquipmentType slot) {
    const auto index = static_cast<std::uint8_t>(slot);
    // In a replay the slot is treated as empty, which gives no badge.
    const auto worn = Now().isReplay ? nullptr : OwnedEquipment::GetCharacterEquipedItem(character, index);
    if (!worn || !worn->Data)
        return false;
    const auto others = OwnedEquipment::GetCharacterSelectableEquipment(character, index, true);
    // Only a strictly higher rarity counts: with 3 worn, another 3 gives nothing and a 4 does.
    return std::any_of(others.begin(), others.end(),
                       [&](const auto& item) { return item->Data && item->Data->rarity > worn->Data->rarity; });
}
bool BadgeManager::HasUpperRankEquipment(const Character& character) {
    using enum CharacterStats::EquipmentType;
    return HasUpperRankEquipment(character, MAIN) || HasUpperRankEquipment(character, SUB);
}
bool BadgeManager::HavingUpperEquipmentCharacter() {
    // The lambda is needed because HasUpperRankEquipment is overloaded and its bare name wouldn't
    // tell which one is meant.
    return CountOwned([](const Character& character) { return HasUpperRankEquipment(character); }) > 0;
}

// ---- Stories

bool BadgeManager::HasCharacterStoryReward(std::uint64_t baseCharacterCode) {
    if (Now().isReplay)
        return false;
    const auto stories = StoryModel::GetStoriesByCharacterBaseCode(baseCharacterCode, NorwendData::StoryType::NORMAL);
    return std::any_of(stories.begin(), stories.end(), [](const auto& story) {
        // The mark lasts from clearing the story until its reward is received.
        return story.IsCleared && !StoryModel::IsReceivedReward(*story.StoryData);
    });
}
bool BadgeManager::HasNewCrossStory(std::uint64_t baseCharacterCode) {
    if (Now().isReplay)
        return false;
    const auto& checked = Config::GetGameConfig().CheckedCrossStories.value();
    const auto stories =
        CharacterStoryTableHelper::GetCharacterStories(baseCharacterCode, NorwendData::StoryType::CROSS);
    // Compares the table of stories with the codes already checked; whether the player can play a
    // story isn't asked.
    return std::any_of(stories.begin(), stories.end(),
                       [&](const auto& story) { return !checked.contains(story->code); });
}

// ---- Campaigns

void BadgeManager::UpdateCampaignTarget(CampaignType type) {
    Now().campaign = type;
}
bool BadgeManager::IsCharacterCampaignTarget(std::uint64_t baseCharacterCode) {
    // The answer is for the type given last to UpdateCampaignTarget, which is None at first.
    return CampaignModel::Get().IsCampaign(Now().campaign, baseCharacterCode);
}

// ---- The way to all of that, which is seen whoever is shown

bool BadgeManager::HasNewCharacter() {
    // Characters in use count as seen here without being saved, so the mark is right even before
    // CheckUnnecessaryNewBadgeCharacter has run.
    const auto seen = SeenWith(IsInUse);  // who isn't marked behind it, either
    return HasOwned([&](const Character& character) { return !seen.contains(BaseCodeOf(character)); });
}
bool BadgeManager::HasEvolvableCharacter() {
    return HasOwned(IsEvolvableCharacter);
}
bool BadgeManager::HasLimitBreakableCharacter() {
    return HasOwned(CanLimitBreak);
}
bool BadgeManager::CheckCharacterMenu() {
    // HavingUpperEquipmentCharacter is the one condition here that falls silent during a replay.
    return HasNewCharacter() || HavingUpperEquipmentCharacter() || HasEvolvableCharacter() ||
           HasLimitBreakableCharacter();
}

}  // namespace Norwend::Zoz
