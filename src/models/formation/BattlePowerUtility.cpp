/*
 * Turns characters, the Norwend and whole teams into single battle power numbers. Characters are
 * gathered into CharacterValues and rated by one formula; a team adds up its characters, corrects
 * the sum for its formation and adds the Norwend. The profile figures are built from these same
 * functions. Sums are reckoned in float and cut to whole numbers at the end of each stage. Apart
 * from GetUpdateCharacterBp, which remembers what it has already handed out, the functions store
 * no results.
 */
#include "BattlePowerUtility.h"

#include <algorithm>

#include "masterdata/ArmorParam.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettings.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/STATUS.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Norwend.h"
#include "models/TheField.h"
#include "models/character/SphereGrowth.h"
#include "models/colosseum/ColosseumFormation.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Zoz {

namespace {

// The role number is the index into these keys, so their order matters. Rate divides 5 by the
// result, so a higher rate means less power, and a role beyond the list gets 5, a factor of
// exactly 1.
float RoleRate(std::uint32_t role) {
    static constexpr const char* keys[] = {"ATTACKER", "MAGIC_KNIGHT", "SHOOTER", "MAGICIAN", "TANKER",
                                           "HEALER",   "BUFFER",       "JAMMER",  "TRICKSTER"};
    static TableCache<std::vector<float>> cache;
    const auto& rates = cache.Get([] {
        std::vector<float> result;
        for (const char* key : keys)
            result.push_back(GameSettings::Get<float>("BATTLE_POWER_ROLL_" + std::string(key), 0, "1"));
        return result;
    });
    return role < rates.size() ? rates[role] : 5;
}

// Hands out a reference, so the loops below don't copy the inventory's dictionary.
const auto& OwnedCharacters() {
    return Models::ItemInventoryModel::Get().CharacterInventoryInfoDic;
}

}  // namespace

// ---- Characters

std::uint32_t BattlePowerUtility::Rate(const CharacterValues& values) {
    // With 5000 Hp and 1500 attack and defense in all, the base is 5000 / 5 + 1500 = 2500.
    // Intellect 150 makes it 2625, damage rates of 20 make it 2887.5 and ten passive levels
    // 3176.25; with no summon rates and a role rate of 5 the result is 3176.
    const auto& p = values.parameters;
    const float base = static_cast<float>(p.Hp) / 5 + static_cast<float>(p.PhysicsAttack) +
                       static_cast<float>(p.MagicAttack) + static_cast<float>(p.PhysicsDefense) +
                       static_cast<float>(p.MagicDefense);
    // Signed, since intellect may be below 100: 80 gives a factor of 0.98, where an unsigned
    // difference would wrap to a huge one.
    const auto intellect = static_cast<std::int32_t>(values.intellect) - 100;
    const float intellectFactor = static_cast<float>(intellect) / 1000 + 1;
    const float damageFactor = static_cast<float>(values.damageRates) / 100 * 0.5f + 1;
    const float summonFactor = static_cast<float>(values.summonRates) / 100 * 0.5f + 1;
    const float passiveFactor = static_cast<float>(values.passiveSkillLevels) * 0.01f + 1;
    const float roleFactor = 5 / RoleRate(values.role);
    // Float products are rounded at each step, so another order of factors can shift the whole
    // number that is left after the cut.
    float power = base * intellectFactor;
    power = power * damageFactor;
    power = summonFactor * power;
    power = power * passiveFactor;
    power = power * roleFactor;
    // The test keeps negative values out of the cast, which is undefined for them.
    return power > 0 ? static_cast<std::uint32_t>(power) : 0;
}

// What equipment and skills add beside the parameters.
static void AddEquipment(BattlePowerUtility::CharacterValues& values, const Models::CharacterInventoryInfo& character) {
    for (const auto& equipment : character.EquipmentInventoryInfos()) {
        // Two kinds of damage status go into the same sum and so weigh the same.
        const NorwendData::ArmorParam& armor = equipment->NowArmorParam;
        values.damageRates += armor.Get(NorwendData::STATUS::DAMAGE_RATE);
        values.damageRates += armor.Get(NorwendData::STATUS::GAVE_DAMAGE_RATE);
        values.summonRates += armor.Get(NorwendData::STATUS::SUMMON_STATUS_UP_RATE);
    }
}
static std::uint32_t LevelsOf(const Models::CharacterInventoryInfo::PassiveSkills& skills) {
    std::uint32_t levels = 0;
    for (const auto& skill : skills)
        levels += skill->skillLevel;
    return levels;
}

// Anything that can't be rated counts as 0, null included, so callers can pass an empty slot's
// pointer without asking first.
std::uint32_t BattlePowerUtility::GetCharacterBattlePower(Ptr<const Models::CharacterInventoryInfo> characterInfo) {
    if (!characterInfo || !characterInfo->Data || !characterInfo->ItemCode)
        return 0;
    const auto parameters = characterInfo->AnimaEnhanceInvokedParameterInfo();
    if (!parameters)
        return 0;
    CharacterValues values;
    values.parameters = *parameters;
    AddEquipment(values, *characterInfo);
    values.passiveSkillLevels = LevelsOf(characterInfo->GetPassiveSkillDataListAfterAnimaEnhance());
    // Without a status row the intellect stays at the default of CharacterValues.
    if (characterInfo->Data->statusParam)
        values.intellect = characterInfo->Data->statusParam->intellect;
    values.role = characterInfo->Data->roll;
    return Rate(values);
}

// The character that it would be is rated as any other, so that what is promised is what comes.
std::uint32_t BattlePowerUtility::GetCharacterBattlePower(Ptr<const Models::CharacterInventoryInfo> info,
                                                          Ptr<const NorwendData::ZuzeRevovaEffectData> effect,
                                                          int adjustLevelDiff) {
    if (!info || !info->Data || !effect || !info->ItemCode)
        return 0;
    // The grown character is a temporary that lives until the end of this statement, long enough
    // for the call. Only the number may leave it.
    return GetCharacterBattlePower(Models::SphereGrowth(*info, effect).Grown(*info, adjustLevelDiff).get());
}

// ---- The Norwend

std::uint32_t BattlePowerUtility::GetNorwendBattlePower() {
    const auto self = Models::TheField::Self();
    const auto level = self ? NorwendLevelTableHelper::GetNorwendLevelData(self->NorwendLevel) : nullptr;
    // Before the player is in the field, or at level 0, the Norwend counts as nothing.
    if (!level || !self->NorwendLevel)
        return 0;
    std::uint32_t hp = level->hp, physicsAttack = level->physicsAttack, magicAttack = level->magicAttack,
                  physicsDefense = level->physicsDefense, magicDefense = level->magicDefense;
    std::uint32_t weapons = 0, weaponLevels = 0;
    for (const auto& equipped : self->NorwendInfo.equipparts) {
        // A code that the tables don't know is passed over, and the other parts still count.
        const auto part = NorwendPartsTableHelper::GetItem(equipped.code);
        if (!part)
            continue;
        hp += part->hp;
        physicsAttack += part->physicsAttack;
        magicAttack += part->magicAttack;
        physicsDefense += part->physicsDefense;
        magicDefense += part->magicDefense;
        // Weapons give their parameters like other parts and also raise the factor at the end.
        if (part->IsWeapon()) {
            ++weapons;
            weaponLevels += part->level;
        }
    }
    const float base = static_cast<float>(hp) / 5 + static_cast<float>(physicsAttack) +
                       static_cast<float>(magicAttack) + static_cast<float>(physicsDefense) +
                       static_cast<float>(magicDefense);
    // Weapon levels and the number of weapons strengthen each other: two weapons with 30 levels
    // together give 30 * 0.01 * (2 / 5 + 1) + 1 = 1.42. Without weapons the factor is 1.
    return static_cast<std::uint32_t>(
        base * (static_cast<float>(weaponLevels) * 0.01f * (static_cast<float>(weapons) / 5 + 1) + 1));
}

// ---- Teams

float BattlePowerUtility::GetFormationCorrectionValue(std::uint64_t formationCode) {
    // Only the last two digits of the code matter: one ending in 03 gives 1.053. The range is from
    // 1.05 to 1.149, so every formation raises the sum.
    return (static_cast<float>(formationCode % 100) * 0.001f + 1) + 0.05f;
}

std::uint32_t BattlePowerUtility::GetPartyBattlePower(Ptr<const Models::BattleFormationTeam> battleInfo) {
    return GetPartyBattlePower(battleInfo, GetNorwendBattlePower());
}
// Takes the Norwend's power from the caller, so that several teams can share one measurement or
// use an earlier one.
std::uint32_t BattlePowerUtility::GetPartyBattlePower(Ptr<const Models::BattleFormationTeam> battleInfo,
                                                      std::uint32_t norwendBp) {
    if (!battleInfo)
        return 0;
    std::uint32_t characters = 0;
    for (const auto& slot : battleInfo->FormationSlots)
        characters += GetCharacterBattlePower(slot.InventoryInfo().get());
    return GetPartyBattlePower(characters, norwendBp, battleInfo->FormationCode);
}

std::uint32_t BattlePowerUtility::GetPartyBattlePower(std::uint32_t totalCharaBp, std::uint32_t norwendBp,
                                                      std::uint64_t formationCode) {
    // The formation's factor applies to the characters only, and the Norwend is added as it is:
    // 10000 from characters with a code ending in 03 and 2000 from the Norwend give 12530.
    const float power =
        GetFormationCorrectionValue(formationCode) * static_cast<float>(totalCharaBp) + static_cast<float>(norwendBp);
    return static_cast<std::uint32_t>(std::clamp(power, 0.0f, 4294967040.0f));  // the greatest that both types have
}

// ---- The player

BattlePowerUtility::CharacterBattlePowerContainer BattlePowerUtility::GetCharacterBattlePowerForProfile() {
    CharacterBattlePowerContainer best;
    // Only a greater power replaces the best, so the first of equals stays. If nobody has any
    // power, the default container is returned.
    for (const auto& [serial, character] : OwnedCharacters())
        if (const std::uint32_t power = GetCharacterBattlePower(character.get()); power > best.BattlePower)
            best = {power, character};
    return best;
}

// Takes the strongest of all teams, whether or not it is the active one, and 0 when the teams
// aren't known yet.
std::uint32_t BattlePowerUtility::GetPartyBattlePowerForProfile() {
    const auto formation = Models::BattleFormationModel::GetBattleFormationModel().BattleFormationInfo;
    std::uint32_t best = 0;
    if (formation)
        for (const auto& team : formation->FormationTeams)
            best = std::max(best, GetPartyBattlePower(&team));
    return best;
}

// A plain sum over everyone owned, in a team or not, with the Norwend counted once and no
// formation factor.
std::uint32_t BattlePowerUtility::GetTotalBattlePowerForProfile() {
    std::uint32_t total = GetNorwendBattlePower();
    for (const auto& [serial, character] : OwnedCharacters())
        total += GetCharacterBattlePower(character.get());
    return total;
}

// Leaves out both the Norwend and the formation's factor, so it can't be compared directly with
// GetPartyBattlePower.
std::uint32_t BattlePowerUtility::GetTotalBattlePowerForColosseumNpc(const Models::ColosseumFormationTeam& deck) {
    std::uint32_t total = 0;
    for (const auto& slot : deck.FormationSlots)
        if (slot.InventoryInfo)
            total += GetCharacterBattlePower(slot.InventoryInfo.get());
    return total;
}

// Returns what is new or different since the last call and marks it as reported at once. If 1200
// was reported and the power is now 1300, this call returns 1300 and the next returns nothing, so
// a caller that drops the result loses the change.
std::map<std::uint32_t, std::uint32_t> BattlePowerUtility::GetUpdateCharacterBp() {
    struct Reported : Models::Model<Reported> {  // the next account begins anew
        std::map<std::uint32_t, std::uint32_t> powers;
    };
    auto& reported = Reported::Get().powers;
    std::map<std::uint32_t, std::uint32_t> changed;
    for (const auto& [serial, character] : OwnedCharacters()) {
        const std::uint32_t power = GetCharacterBattlePower(character.get());
        // For a known serial try_emplace leaves the old power in place, which is what the
        // comparison below needs. Characters that are gone keep their entries and aren't reported.
        const auto [known, isNew] = reported.try_emplace(serial, power);
        if (isNew || known->second != power)
            changed[serial] = known->second = power;
    }
    return changed;
}

}  // namespace Norwend::Zoz
