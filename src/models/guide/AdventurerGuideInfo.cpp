/*
 * Judges on the client whether a guide goal is met, from what the player's models hold at that
 * moment. Judge picks a test by the row's category and answers with met, not met or nothing to
 * say; UpdateCleared turns that into IsClear, where nothing to say keeps the earlier value. A
 * received reward overrules the judgement and is therefore read before it. Nothing here watches
 * the models, so IsClear and IsVisible are as old as the last UpdateCleared.
 */
#include "AdventurerGuideInfo.h"

#include <algorithm>

#include "core/constants/UserFlagKey.h"
#include "masterdata/AdventurerGuideData.h"
#include "masterdata/BattleFormationTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/EquipmentBoardEffectData.h"
#include "masterdata/ItemData.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Quests.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/guide/AdventurerGuideModel.h"
#include "models/guild/GuildModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "models/login/UserFlagModel.h"
#include "models/map/WarpPointModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/enum_adventure_category.h"

namespace Norwend::Models {

using Goal = Network::mission_protocol::enum_adventure_category;
using Row = AdventurerGuideInfo::Row;

// Keeps the address of the row and no copy, so the row must outlive this object.
AdventurerGuideInfo::AdventurerGuideInfo(const Row& data) : Data(&data) {
    UpdateRewardRecived();  // what has been rewarded stays cleared
    // Needs IsRewardRecived from the step before: with it set, IsClear becomes true even if the
    // player no longer has what the goal asked for.
    UpdateCleared();
    IsAlreadyLooked = UserFlagModel::GetCategory(UserFlagKey::CategoryAdventurerGuideLooked)
                          ->GetFlag(data.rewardIndex, data.rewardBitPosition);
}

AdventurerGuideInfo::TabType AdventurerGuideInfo::GetTabType() const {
    return Data->characterCode ? TabType::Character : static_cast<TabType>(Data->tabCategory);
}
NorwendData::List<NorwendData::QuestRewardData> AdventurerGuideInfo::GetRewardsData() const {
    return Zoz::QuestRewardTableHelper::GetRewards(Data->rewardCode);
}

// ---- Flags

bool AdventurerGuideInfo::UpdateRewardRecived() {
    // Goes one way: once true, the flag isn't read again and no event is raised. While it is
    // false, each call raises the event, changed or not.
    if (IsRewardRecived)
        return true;
    IsRewardRecived = UserFlagModel::GetCategory(UserFlagKey::CategoryAdventurerGuideReward)
                          ->GetFlag(Data->rewardIndex, Data->rewardBitPosition);
    OnUpdateValueAboutBadge.Raise();
    return IsRewardRecived;
}
void AdventurerGuideInfo::RewardRecived() {
    if (IsRewardRecived)
        return;
    UserFlagModel::GetCategory(UserFlagKey::CategoryAdventurerGuideReward)
        ->UpdateBit(Data->rewardIndex, Data->rewardBitPosition, true);
    UpdateRewardRecived();
}
void AdventurerGuideInfo::SetAlreadyLookedFlag() {
    if (IsAlreadyLooked)
        return;
    UserFlagModel::UpdateBit(UserFlagKey::CategoryAdventurerGuideLooked, Data->rewardIndex, Data->rewardBitPosition,
                             true);
    // Must be set before the model is told, as UpdateBadgeState counts the goals by
    // NeedsAttention, which reads this field.
    IsAlreadyLooked = true;
    OnUpdateValueAboutBadge.Raise();
    AdventurerGuideModel::Get().UpdateBadgeState(*this);
}

// ---- Whether a goal is met

namespace {

using Characters = std::vector<Shared<CharacterInventoryInfo>>;

Characters Owned(std::uint64_t baseCode) {
    return ItemInventoryModel::Get().GetCharactersFromBase(baseCode);
}
// For goals that stay met: "not met" becomes none, which UpdateCleared replaces by the earlier
// IsClear. A goal of 3 open runes, met once, stays clear when 2 are left. This lasts as long as
// the info object; a new one starts from false.
std::optional<bool> StaysMet(bool isMet) {
    return isMet ? std::optional(true) : std::nullopt;
}
template <class List, class F>
bool Any(const List& list, F condition) {
    return std::any_of(list.begin(), list.end(), condition);
}
// The highest value among the characters that a goal is about, 0 without any.
template <class F>
std::uint32_t Highest(const Characters& characters, F value) {
    // Starting from 0 means that a goal needing 0 is met even without such a character.
    std::uint32_t highest = 0;
    for (const auto& character : characters)
        highest = std::max(highest, static_cast<std::uint32_t>(value(*character)));
    return highest;
}
// The rarity must equal the condition code exactly; a higher one doesn't count. The list is this
// function's own, so erasing from it leaves the inventory alone.
Characters OwnedOfRarity(const Row& row) {
    Characters characters = Owned(row.characterCode);
    std::erase_if(characters, [&](const auto& character) {
        return static_cast<std::uint64_t>(Zoz::OrEmpty(character->Data).rarity) != row.conditionCode;
    });
    return characters;
}

// One facility of the base code at the needed level or above is enough: level 4 meets a goal for
// 3. Items without facility data are passed over.
bool HasFacility(const Row& row) {
    return Any(NorwendFacilityInstallModel::GetFacilityInventory(), [&](const auto& item) {
        const auto facility = NorwendFacilityInstallModel::GetFacilityData(item->ItemCode);
        return facility && facility->baseFacilityCode == row.conditionCode &&
               std::int64_t{facility->level} >= row.conditionValue;
    });
}
// Counts copies, at whatever level: a condition value of 2 needs two installed facilities of the
// same base code.
bool HasInstalled(const Row& row) {
    const auto installed = NorwendFacilityInstallModel::GetInstalledFacilityDataList();
    return std::count_if(installed.begin(), installed.end(), [&](const auto& facility) {
               return facility->baseFacilityCode == row.conditionCode;
           }) >= std::int64_t{row.conditionValue};
}
// Each comparison adds 0 or 1 to the count. Rarer pieces than the one asked for don't count.
bool HasEquipmentOfRarity(const Row& row) {
    std::uint32_t count = 0;
    for (const auto& [code, equipment] : ItemInventoryModel::Get().EquipmentInventoryInfoDic)
        count += static_cast<std::uint64_t>(Zoz::OrEmpty(equipment->Data).rarity) == row.conditionCode;
    return count >= row.conditionValue;
}

// Sums over all the character's equipment: 2 open slots on one piece and 1 on another make 3.
// Pieces without a board add nothing.
std::uint32_t OpenRunes(const CharacterInventoryInfo& character) {
    std::uint32_t count = 0;
    for (const auto& equipment : character.EquipmentInventoryInfos())
        if (equipment->equipmentBoardInfo)
            count += equipment->equipmentBoardInfo->GetOpenedSlotNum();
    return count;
}
bool HasOpenRune(const CharacterInventoryInfo& character, std::uint32_t boardCode) {
    return Any(character.EquipmentInventoryInfos(), [=](const auto& equipment) {
        return equipment->equipmentBoardInfo &&
               Any(equipment->equipmentBoardInfo->slotInfoDict(), [=](const auto& slot) {
                   return slot.open && slot.equipmentBoardEffectData &&
                          slot.equipmentBoardEffectData->equipmentBoardCode == boardCode;
               });
    });
}
// The last decimal digit of a skill code is taken as its level: a code ending in 3 meets 2 or 3,
// but not 4. A needed level of 10 or more is therefore never reached. A default skill code of 0
// means that there is none.
bool HasSkillOfLevel(const CharacterInventoryInfo& character, std::uint32_t level) {
    const auto& skills = character.Skill;
    const auto isReached = [=](std::uint64_t code) { return code % 10 >= level; };
    return skills && ((skills->defaultSkillCode && isReached(skills->defaultSkillCode)) ||
                      Any(skills->activeSkillCodeList, isReached) || Any(skills->passiveSkillCodeList, isReached));
}
std::uint32_t AuxiliaryPlaces(const CharacterInventoryInfo& character) {
    std::size_t count = 0;
    for (const auto& equipment : character.Equipments)
        count += equipment.aux_equipment.size();
    return static_cast<std::uint32_t>(count);
}

// The condition code is an index into the character's equipment, from 0, so the bounds check must
// come first. Without characters nothing is said and IsClear stays; with some, the answer is plain
// and the goal can become unmet again.
std::optional<bool> HasAwakenedEquipment(const Row& row) {
    const auto& owned = ItemInventoryModel::Get().CharacterInventoryInfoDic;
    if (owned.empty())
        return std::nullopt;
    return Any(owned, [&](const auto& entry) {
        const auto& equipment = entry.second->EquipmentInventoryInfos();
        return row.conditionCode < equipment.size() &&
               equipment[row.conditionCode]->CurrentAwakeningValue() >= row.conditionValue;
    });
}
std::uint32_t EquipmentLimitBreaks(const CharacterInventoryInfo& character, std::uint64_t slot) {
    return slot < character.Equipments.size() ? character.Equipments[slot].limitbreakcount : 0;
}
std::optional<bool> HasFoundEquipment(const Row& row) {
    // Without the character the answer is a firm false, which takes an earlier IsClear back. With
    // the character, an item found once keeps the goal met.
    if (Owned(row.characterCode).empty())
        return false;
    const auto items = Zoz::ItemTableHelper::GetCharacterEquippableItems(row.characterCode,
                                                                         static_cast<std::uint32_t>(row.conditionCode));
    // The item must have exactly the needed rarity and be open in the library; whether the player
    // still holds it isn't asked.
    return StaysMet(Any(items, [&](const auto& item) {
        return static_cast<std::uint32_t>(item->rarity) == row.conditionValue &&
               Zoz::CharacterLibraryManager::IsOpen(item->code);
    }));
}

// The condition code chooses whose power counts: 1 the active party, 2 the Norwend, 3 the
// strongest owned character of the row's character code. Other codes give 0, which meets nothing
// but a needed value of 0.
std::uint32_t BattlePowerOf(const Row& row) {
    using Zoz::BattlePowerUtility;
    switch (row.conditionCode) {
        case 1:
            return BattlePowerUtility::GetPartyBattlePower(
                BattleFormationModel::GetBattleFormationModel().GetActiveFormationTeam());
        case 2:
            return BattlePowerUtility::GetNorwendBattlePower();
        case 3:
            return Highest(Owned(row.characterCode), [](const auto& character) {
                return BattlePowerUtility::GetCharacterBattlePower(&character);
            });
        default:
            return 0;
    }
}
// The group must match and the level be at least the needed one. Rows with code 0 are passed over.
bool HasFormation(const Row& row) {
    return Any(BattleFormationModel::GetBattleFormationModel().OwnBattleFormationList, [&](std::uint64_t code) {
        const auto& formation = Zoz::DatabaseAsset::GetInstance().GetBattleFormationData(code);
        return formation.code && formation.formationGroup == row.conditionCode && formation.level >= row.conditionValue;
    });
}

}  // namespace

// A plain false takes IsClear back, a result through StaysMet can't, and none leaves it as it is.
// The field that names the character depends on the category: someOwned looks up conditionCode,
// other tests use characterCode. A new category needs its own case, or its goals become clear by a
// received reward alone.
std::optional<bool> AdventurerGuideInfo::Judge() const {
    const Row& row = *Data;
    const std::uint32_t needed = row.conditionValue;
    const auto& guild = GuildModel::Get();
    // For goals about any character of the base code that the condition names.
    const auto someOwned = [&](auto condition) {
        return Any(Owned(row.conditionCode), [&](const auto& character) { return condition(*character); });
    };
    switch (row.category) {
        case Goal::collect_stack_item:
        case Goal::collect_norwend_parts:
            return ItemInventoryModel::Get().GetPossessionCount(row.conditionCode) >= std::int64_t{needed};
        case Goal::facility_reinforce:
            return StaysMet(HasFacility(row));
        case Goal::character_rarity:
            return someOwned([=](const auto& character) {
                return character.Data && character.Data->rarity >= std::int64_t{needed};
            });
        case Goal::facility_installed:
            return HasInstalled(row);
        case Goal::collect_equipment_rarity:
            return HasEquipmentOfRarity(row);
        case Goal::rune_count_installed:
            return StaysMet(someOwned([=](const auto& character) { return OpenRunes(character) >= needed; }));
        case Goal::character_skill_level:
            return StaysMet(someOwned([=](const auto& character) { return HasSkillOfLevel(character, needed); }));
        case Goal::rune_type_installed:
            // The condition value is no amount here but the code of the board that the open rune
            // belongs to.
            return StaysMet(someOwned([=](const auto& character) { return HasOpenRune(character, needed); }));
        case Goal::equipment_arousal:
            return HasAwakenedEquipment(row);
        case Goal::character_auxiliary:
            return StaysMet(someOwned([=](const auto& character) { return AuxiliaryPlaces(character) >= needed; }));
        case Goal::battlepower:
            return BattlePowerOf(row) >= needed;
        case Goal::formation_level:
            return StaysMet(HasFormation(row));
        case Goal::join_guild:
            return guild.IsBelongingGuild();
        case Goal::push_attendees_button:
            // Done once the guild no longer offers the login. Outside a guild nothing can be said,
            // so leaving it doesn't undo the goal.
            return guild.IsBelongingGuild() ? std::optional(!guild.CanGuildLogin()) : std::nullopt;
        case Goal::perform_help:
            return AdventurerGuideModel::Get().IsHelpSupported;
        case Goal::request_item:
            return guild.IsBelongingGuild() ? std::optional(!guild.CanItemRequest()) : std::nullopt;
        case Goal::join_enigma:
            return UserFlagModel::GetCategory(UserFlagKey::CategorySnario)
                       ->GetValue(UserFlagKey::IndexSinarioContentsEnigmaAllyProduct) != 0;
        case Goal::warp_post:
            return WarpPointModel::Get().IsActiveWarpPoint(static_cast<std::uint32_t>(row.conditionCode));
        case Goal::character_limit_break:
            return Highest(OwnedOfRarity(row), [](const auto& character) { return character.LimitBreakCount; }) >=
                   needed;
        case Goal::equipment_limit_break:
            return Highest(Owned(row.characterCode), [&](const auto& character) {
                       return EquipmentLimitBreaks(character, row.conditionCode);
                   }) >= needed;
        case Goal::collected_equipment:
            return HasFoundEquipment(row);
        case Goal::character_level:
            return Highest(OwnedOfRarity(row), [](const auto& character) { return character.Level; }) >= needed;
        case Goal::anima_enhance_checkpoints:
            return Highest(OwnedOfRarity(row),
                           [](const auto& character) { return character.OpenedCheckPointsDic.size(); }) >= needed;
        default:
            return std::nullopt;
    }
}

bool AdventurerGuideInfo::UpdateCleared() {
    // Goals with character code 0 belong to nobody and stay visible; the others show while a
    // character of that base code is owned.
    IsVisible = !Data->characterCode || !Owned(Data->characterCode).empty();
    // With IsClear true, none leaves it true and false makes it false; after a received reward
    // Judge isn't called at all. No event is raised here, so the caller has to bring the badges up
    // to date, as OnBounty does.
    return IsClear = IsRewardRecived || Judge().value_or(IsClear);
}

}  // namespace Norwend::Models
