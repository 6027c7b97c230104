/*
 * Turns server records of a character into the values that the game shows and compares. Set copies
 * a record and finds its table row. Status values are then built on demand in steps, each on the
 * one before: grown by level, with equipment, with skills, and complete with checkpoints. The
 * steps are kept in cache_, so code that changes level, equipment, skills or checkpoints has to
 * call ClearParameterInfoCache, or old values remain. Rows for limit breaks and the favorability
 * are remembered in fields of their own.
 */
#include "CharacterInventoryInfo.h"

#include <algorithm>

#include "masterdata/CharacterData.h"
#include "masterdata/CharacterExpData.h"
#include "masterdata/ConversionEquipmentData.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/ItemData.h"
#include "masterdata/LimitBreakData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Skills.h"
#include "models/UITextAnalysis.h"
#include "models/character/CharacterFavorabilityModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/battlepower_characterbase_ranking_characer_struct.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_character_status_flag.h"
#include "protocol/enum_effecttype.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/field_players_character_information_struct.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Ability = AccessoryInventoryAbilityModel;
using Token = enum_item_code_token;
using Avatar = enum_avatar_index;
using Zoz::CharacterTableHelper;
using Zoz::OrEmpty;
using Zoz::PassiveSkillTableHelper;

// ---- Accessories

Ability::List WornAccessories::UnlockedAbilities() const {
    // Collected anew at each call, so an ability that has been unlocked meanwhile counts at once.
    // Empty slots are skipped.
    Ability::List unlocked;
    for (const auto& accessory : slots)
        if (accessory)
            for (const auto& ability : accessory->Abilities)
                if (ability->IsUnlocked())
                    unlocked.push_back(ability);
    return unlocked;
}
// A locked ability isn't over the limit, whatever the others are. For an unlocked one, the
// unlocked abilities of all worn accessories are judged together.
bool WornAccessories::IsOverLimit(const Ability& ability) const {
    return ability.IsUnlocked() && Ability::IsOverLimit(UnlockedAbilities(), ability.EffectType());
}
float WornAccessories::AvailableEffectValue(const Ability& ability) const {
    return AccessoryAbilityTotalEffectCalculationModel::GetAvailableEffectValue(UnlockedAbilities(), ability);
}

// An ability's limit depends on everything worn, so the set is made first and each accessory gets
// functions that ask it. They see the finished set, since they look it up when called and not
// while it is being filled.
static Shared<const WornAccessories> Worn(const std::vector<accessory_item_struct>& records, std::uint32_t wearer) {
    const auto worn = std::make_shared<WornAccessories>();
    // The functions hold a plain pointer. A shared one, kept by accessories that the set itself
    // owns, would form a ring that is never freed. In return they may be called only while the set
    // lives.
    const Ability::OverLimitPredicator isOverLimit(
        worn.get(), [worn = worn.get()](const Ability& ability) { return worn->IsOverLimit(ability); });
    const Ability::AvailableEffectValueCalculator available(
        worn.get(), [worn = worn.get()](const Ability& ability) { return worn->AvailableEffectValue(ability); });
    for (const auto& record : records) {
        // An empty slot stays in the list as null, so places match those of the records: item
        // codes 5, 0, 9 give an accessory, null and an accessory. Readers have to check for null.
        auto& slot = worn->slots.emplace_back();
        if (record.itemcode)
            slot = std::make_shared<AccessoryInventoryInfo>(record, isOverLimit, available, wearer);
    }
    return std::shared_ptr<const WornAccessories>(worn);
}

const std::vector<Shared<AccessoryInventoryInfo>>& CharacterInventoryInfo::Accessories() const {
    // The method returns a reference, so a character without accessories needs an empty list that
    // outlives the call.
    static const std::vector<Shared<AccessoryInventoryInfo>> nothing;
    return accessories_ ? accessories_->slots : nothing;
}
Ability::List CharacterInventoryInfo::AccessoryUnlockedAbilities() const {
    return accessories_ ? accessories_->UnlockedAbilities() : Ability::List();
}
std::vector<AccessoryAbilityTotalEffectModel> CharacterInventoryInfo::GetAccessoryAbilityTotalEffectModels() const {
    return AccessoryAbilityTotalEffectCalculationModel::GetAbilityTotalEffectModels(AccessoryUnlockedAbilities());
}

bool CharacterInventoryInfo::IsOverLimitAccessoryAbility(const Ability& ability) const {
    return accessories_ && accessories_->IsOverLimit(ability);
}
float CharacterInventoryInfo::GetAccessoryAbilityAvailableEffectValue(const Ability& ability) const {
    return accessories_ ? accessories_->AvailableEffectValue(ability) : 0;
}

// ---- From the server

std::uint32_t CharacterInventoryInfo::LevelOf(std::uint64_t code, std::uint64_t experience, std::uint64_t gender) {
    // Code and gender choose the row, its expCode the table of levels, and the total experience
    // the level in it.
    const auto data = CharacterTableHelper::GetCharacterData(code, static_cast<NorwendData::GENDER>(gender));
    return OrEmpty(Zoz::CharacterExpTableHelper::GetCharacterLevelParamByNowTotalExp(OrEmpty(data).expCode, experience))
        .level;
}

CharacterInventoryInfo::CharacterInventoryInfo(const characterinformation_struct& record) {
    Set(record);
}
// Fills a full record from the ranking and sends it through Set, so both kinds of records are
// treated alike. What isn't copied here, such as the serial, keeps the default of the record.
CharacterInventoryInfo::CharacterInventoryInfo(const battlepower_characterbase_ranking_characer_struct& ranked) {
    characterinformation_struct record;
    record.code = ranked.code;
    record.name = UITextAnalysis::Analysis(ranked.name);
    record.level = ranked.level;
    // Overwrites the level just copied with the one that follows from the experience. An avatar
    // list without entries counts as gender 0, because indexing it would read past its end; any
    // other list has to reach as far as the gender.
    record.level.level =
        LevelOf(ranked.code, ranked.level.expericence, ranked.avatar.empty() ? 0 : ranked.avatar[Avatar::gender]);
    record.avatar = ranked.avatar;
    record.equipment = ranked.equipment;
    record.accessories = ranked.accessories;
    record.defaultskill = ranked.defaultskill;
    record.activeskill = ranked.activeskill;
    record.passiveskill = ranked.passiveskill;
    record.anima_enhance_checkpoints = ranked.anima_enhance_checkpoints;
    // Keeps the player's own costumes out of this character's values, see
    // CostumeParameterAdderInfo.
    IsLibrary = true;
    Set(record);
}
// Goes without Set, as the brief record has little to give. Skills, equipment and accessories keep
// their defaults, and the gender isn't passed to the lookup.
CharacterInventoryInfo::CharacterInventoryInfo(const field_players_character_information_struct& brief)
    : Level(brief.level),
      Data(CharacterTableHelper::GetCharacterData(brief.code)),
      IsMonster(Zoz::DataUtility::ToCodeToken(brief.code) == Token::monster) {
    Serial = brief.serial;
    ItemCode = brief.code;
    Name = OrEmpty(Data).name.Str();
}

// May be called again on the same character, so what was remembered from the old record is dropped
// first. The order below matters: SetAvatars needs ItemCode, Worn needs Serial, and the name and
// the style need the row that SetAvatars finds.
void CharacterInventoryInfo::Set(const characterinformation_struct& record) {
    limitBreak_.reset();
    maxLimitBreak_.reset();
    ClearParameterInfoCache();
    Name = record.name;
    Serial = record.serial;
    ItemCode = record.code;
    Level = record.level.level;
    Expericence = record.level.expericence;
    ExpSaving = record.level.expericence_saving;
    SetAvatars(record.avatar);
    if (!record.equipment.empty()) {  // else it is as before
        Equipments = record.equipment;
        EquipmentIds.clear();
        for (const auto& equipment : Equipments)
            EquipmentIds.push_back(equipment.itemcode);
    }
    accessories_ = Worn(record.accessories, Serial);
    Stamina = CharacterStamina(record.stamina);
    HP = record.hp;
    LimitBreakCount = record.level.limitbreakcount;
    StatusFlag = record.statusflag;
    IndividualValue = record.individualvalue;
    IsMonster = Zoz::DataUtility::ToCodeToken(ItemCode) == Token::monster;
    Skill = Shared<SkillSet>::Make(SkillSet{record.defaultskill, record.activeskill, record.passiveskill});
    // The name in the record wins; the one from the table is used only when it is empty.
    if (Name.empty())
        Name = OrEmpty(Data).name.Str();
    OpenCheckPointsProcessing(record.anima_enhance_checkpoints);
    // Characters with the same originalBaseCode are styles of one, of which the player can choose
    // one.
    const std::uint32_t chosen =
        Data ? ItemInventoryModel::Get().GetCurrentStyleCharacterSerial(Data->originalBaseCode) : 0;
    // With no choice made, each style counts as current. If 12 is chosen, serial 12 is current and
    // serial 15 isn't.
    IsCurrentStyle = !chosen || chosen == Serial;
}

void CharacterInventoryInfo::SetAvatars(const std::vector<std::uint64_t>& avatar) {
    // Has to come before the lookup, which reads the gender from these parts.
    Avatars = avatar;
    Data =
        CharacterTableHelper::GetCharacterData(ItemCode, static_cast<NorwendData::GENDER>(AvatarPart(Avatar::gender)));
}

// Rebuilds all that follows from the checkpoints from nothing, so that a second call doesn't count
// them twice.
void CharacterInventoryInfo::OpenCheckPointsProcessing(
    const std::vector<anima_enhance_checkpoint_struct>& checkpoints) {
    ClearParameterInfoCache();
    OpenedCheckPointsDic.clear();
    AnimaEnhancedPassiveSkillIndexList.clear();
    ExtraEquipmentLimitBreakCount = 0;
    for (const auto& checkpoint : checkpoints) {
        const auto& skill = OrEmpty(PassiveSkillTableHelper::GetPassiveSkillData(checkpoint.passive_skill_code));
        // The number has two meanings: for an equipment limit break it is an amount to add up, for
        // a passive skill level-up the place of the skill in the list, counted from 1.
        const auto value = static_cast<std::int32_t>(skill.effectValue);
        if (skill.effectType == enum_effecttype::sp_equipment_limitbreak)
            ExtraEquipmentLimitBreakCount += value;
        if (skill.effectType == enum_effecttype::sp_passive_skill_levelup)
            AnimaEnhancedPassiveSkillIndexList.push_back(value);
        // Recorded even when the skill has no row. The order is that of the server, and WithSkills
        // adds up in it.
        OpenedCheckPointsDic.emplace_back(checkpoint.checkpoint_code, checkpoint.passive_skill_code);
    }
}

// ---- State

bool CharacterInventoryInfo::IsLocked() const {
    return IsStatusFlag(enum_character_status_flag::locked);
}
bool CharacterInventoryInfo::IsMercenary() const {
    return IsStatusFlag(enum_character_status_flag::mercenary);
}
bool CharacterInventoryInfo::IsFavorite() const {
    return IsStatusFlag(enum_character_status_flag::favorite);
}
bool CharacterInventoryInfo::IsWarDefense() const {
    return IsStatusFlag(enum_character_status_flag::wardefense);
}
bool CharacterInventoryInfo::IsArenaDefense() const {
    return IsStatusFlag(enum_character_status_flag::arenadefense);
}
bool CharacterInventoryInfo::IsTrade() const {
    return IsStatusFlag(enum_character_status_flag::trade);
}
bool CharacterInventoryInfo::IsSelectedFieldAvatar() const {
    return UserInfoModel::Get().IsSelectedFieldAvatar(Serial);
}
bool CharacterInventoryInfo::IsSelectedFieldServant() const {
    return UserInfoModel::Get().FieldDisplayServantSerial == Serial;
}
bool CharacterInventoryInfo::IsDontDischarge() const {
    // Without a table row nothing forbids the discharge.
    return Data && !Data->discharge;
}
bool CharacterInventoryInfo::CanDiscarded() const {
    return !IsInUse() && !IsSelectedFieldAvatar() && !IsSelectedFieldServant() && !IsDontDischarge();
}
bool CharacterInventoryInfo::IsEvolved() const {
    // Any single value that differs from the default is enough.
    return IndividualValue != individual_value_struct();
}
std::uint32_t CharacterInventoryInfo::Favorability() const {
    // Asked once and then remembered, 0 included. Later answers from the server come in through
    // SetFavorablity.
    if (!favorability_)
        favorability_ = CharacterFavorabilityModel::GetFavorablityFromInBeastFloor(OrEmpty(Data).baseCharacterCode);
    return *favorability_;
}

// ---- Tables

CharacterInventoryInfo::LimitBreak CharacterInventoryInfo::LimitBreakData() const {
    // A row that wasn't found is remembered as well, so the search isn't repeated. The row depends
    // on LimitBreakCount and Data, which is why Set drops it.
    if (!limitBreak_)
        limitBreak_ = Zoz::LimitBreakTableHelper::GetLimitBreakData(OrEmpty(Data).limitBreakTableCode, LimitBreakCount);
    return *limitBreak_;
}
CharacterInventoryInfo::LimitBreak CharacterInventoryInfo::MaxLimitBreakData() const {
    if (!maxLimitBreak_)
        maxLimitBreak_ = Zoz::LimitBreakTableHelper::GetMaxLimitBreakData(OrEmpty(Data).limitBreakTableCode);
    return *maxLimitBreak_;
}
CharacterInventoryInfo::LimitBreak CharacterInventoryInfo::NextLimitBreakData() const {
    return Zoz::LimitBreakTableHelper::GetLimitBreakData(OrEmpty(Data).limitBreakTableCode, LimitBreakCount + 1);
}
std::uint32_t CharacterInventoryInfo::MaxLevel() const {
    return OrEmpty(LimitBreakData()).maxLevel;
}

std::uint64_t CharacterInventoryInfo::CostumeCode() const {
    return AvatarPart(Avatar::uniform);
}
bool CharacterInventoryInfo::IsInvisibleHeadPartModel() const {
    return AvatarPart(Avatar::head_invisible) != 0;
}
bool CharacterInventoryInfo::IsInvisibleAccessoryModel() const {
    return AvatarPart(Avatar::option_invisible) != 0;
}
// A worn costume that has a row decides. After it comes the person's model for the whole figure,
// and the body model when that is 0. Without a person the result is 0.
std::uint32_t CharacterInventoryInfo::ModelCode() const {
    const auto person = OrEmpty(Data).personData;
    if (!person)
        return 0;
    if (const auto costume = CostumeCode() ? Zoz::CostumeTableHelper::GetData(CostumeCode()) : nullptr)
        return costume->modelId;
    return person->defaultAllModel ? person->defaultAllModel : person->defaultBodyModel;
}
std::uint64_t CharacterInventoryInfo::AnimaCode() const {
    // The same character under another token: the token's part is simply added to the base code.
    return OrEmpty(Data).baseCharacterCode + Zoz::DataUtility::TokenToCode(Token::anima);
}
std::uint64_t CharacterInventoryInfo::Anima2Code() const {
    return OrEmpty(Data).baseCharacterCode + Zoz::DataUtility::TokenToCode(Token::anima2);
}

// ---- Equipment

const std::vector<Shared<EquipmentInventoryInfo>>& CharacterInventoryInfo::EquipmentInventoryInfos() const {
    // Built at the first question and kept until the cache is cleared. Each piece is told of this
    // character, so the list can't be shared with a copy.
    if (!cache_.equipment) {
        auto& worn = cache_.equipment.emplace();
        for (const auto& equipment : Equipments) {
            worn.push_back(std::make_shared<EquipmentInventoryInfo>(equipment.itemcode, 1));
            worn.back()->SetCharacterInfo(*this);
        }
    }
    return *cache_.equipment;
}
bool CharacterInventoryInfo::IsUnlockedAnyAuxiliaryEquipmentIndex() const {
    return std::any_of(Equipments.begin(), Equipments.end(),
                       [](const auto& equipment) { return !equipment.aux_equipment.empty(); });
}
bool CharacterInventoryInfo::IsOpenedEquipmentAnySlot() const {
    const auto& worn = EquipmentInventoryInfos();
    return std::any_of(worn.begin(), worn.end(), [](const auto& equipment) {
        return equipment->equipmentBoardInfo && equipment->equipmentBoardInfo->IsOpenAnySlot();
    });
}
bool CharacterInventoryInfo::IsEquippedLimitBreakingItem() const {
    const auto& worn = EquipmentInventoryInfos();
    return std::any_of(worn.begin(), worn.end(), [](const auto& equipment) { return equipment->Level != 0; });
}
// Which slot holds what doesn't matter. With 10 and 20 as initial items, wearing 20 and 10 is no
// change, while wearing 10 and 30 is one.
bool CharacterInventoryInfo::IsChangedDefualtEquipItem() const {
    const auto wears = [this](std::uint64_t code) {
        return std::any_of(Equipments.begin(), Equipments.end(),
                           [=](const auto& equipment) { return equipment.itemcode == code; });
    };
    const auto& initial = OrEmpty(Data);
    return !wears(initial.defaultSlot1EquipItem) || !wears(initial.defaultSlot2EquipItem);
}

// ---- Skills

template <class Codes>
static bool HasAnyOf(const NorwendData::List<typename Codes::value_type>& codes, const Codes& own) {
    // One code in common is enough.
    return std::any_of(own.begin(), own.end(), [&](const auto code) { return codes.Contains(code); });
}
// Compares with the skills that the character starts with. Another default skill means risen, and
// so does a list that shares no code with the initial one. With 1 and 2 at the start, 3 and 4 are
// risen, but 1 and 5 aren't, as 1 is still there. An empty list of its own counts as unchanged.
bool CharacterInventoryInfo::IsSkillLevelRisen() const {
    const auto& initial = OrEmpty(OrEmpty(Data).skill);
    if (!Skill)
        return false;
    if (Skill->defaultSkillCode != initial.defaultSkillCode ||
        (!Skill->activeSkillCodeList.empty() && !HasAnyOf(initial.activeSkillCodeList, Skill->activeSkillCodeList)))
        return true;
    return !Skill->passiveSkillCodeList.empty() && !HasAnyOf(initial.passiveSkillCodeList, Skill->passiveSkillCodeList);
}

// The first worn piece that names a skill for the slot wins, so the order of EquipmentIds decides.
// 0 means that no piece replaces it.
std::uint32_t CharacterInventoryInfo::GetOverridePassiveSkillID(std::size_t slotId) const {
    for (const std::uint64_t code : EquipmentIds) {
        const auto equipment = Zoz::ItemTableHelper::GetEquipment(code);
        const auto conversion =
            Zoz::ItemTableHelper::GetConversionEquipmentData(OrEmpty(equipment).conversionEquipmentId);
        if (const std::uint32_t skill = OrEmpty(conversion).equipPassiveSkillIds.Get(slotId))
            return skill;
    }
    return 0;
}

// Uses the character's own codes, or the initial ones when it has none. Without a skill set or an
// initial list in the table the result is empty.
CharacterInventoryInfo::PassiveSkills CharacterInventoryInfo::CharacterPassiveSkills() const {
    PassiveSkills skills;
    const auto& initial = OrEmpty(OrEmpty(Data).skill).passiveSkillCodeList;
    if (!Skill || initial.IsAbsent())
        return skills;
    std::vector<std::uint32_t> codes = Skill->passiveSkillCodeList;
    if (codes.empty())
        codes.assign(initial.begin(), initial.end());
    for (std::size_t i = 0; i < codes.size(); ++i) {
        // The place counts within the full list of codes. Skills without a row are left out only
        // afterwards, so they don't shift the slot that is asked for here.
        if (const std::uint32_t override = GetOverridePassiveSkillID(i))
            codes[i] = PassiveSkillTableHelper::OverrideSkillCode(codes[i], override);
        if (const auto skill = PassiveSkillTableHelper::GetPassiveSkillData(codes[i]))
            skills.push_back(skill);
    }
    return skills;
}

// Works on its own copy of the list, so the caller's stays as it was. A place that is listed twice
// raises its skill two steps, as the second turn starts from the evolved one.
CharacterInventoryInfo::PassiveSkills CharacterInventoryInfo::GetPassiveSkillDataListAfterAnimaEnhance(
    PassiveSkills passiveSkills) const {
    for (const std::int32_t place : AnimaEnhancedPassiveSkillIndexList) {
        // Place 1 is index 0. Place 0 or a negative one wraps round to a huge index, which the
        // check below turns away like any place past the end.
        const auto index = static_cast<std::size_t>(place) - 1;
        // A skill without an evolution row stays as it is.
        if (index < passiveSkills.size())
            if (const auto evolved = PassiveSkillTableHelper::GetPassiveSkillData(passiveSkills[index]->evolutionCode))
                passiveSkills[index] = evolved;
    }
    return passiveSkills;
}
const CharacterInventoryInfo::PassiveSkills& CharacterInventoryInfo::GetPassiveSkillDataListAfterAnimaEnhance() const {
    if (!cache_.passiveSkills)
        cache_.passiveSkills = GetPassiveSkillDataListAfterAnimaEnhance(CharacterPassiveSkills());
    return *cache_.passiveSkills;
}
std::vector<std::uint32_t> CharacterInventoryInfo::GetPassiveSkillDataListAnimaEnhance() const {
    std::vector<std::uint32_t> codes;
    for (const auto& [checkpoint, skill] : OpenedCheckPointsDic)
        codes.push_back(skill);
    return codes;
}

// ---- Status values

const CharacterInventoryInfo::Parameters& CharacterInventoryInfo::ParameterInfo() const {
    // The cache separates not yet computed from computed without result, so a null is remembered
    // too and handed on through the later steps.
    if (!cache_.grown)
        cache_.grown = CharacterParameterInfo::GetCharacterParameterInfo(*this);
    return *cache_.grown;
}
// Adds what each worn piece gives to the grown values. Without grown values there is nothing to
// add to, and the result is null.
const CharacterInventoryInfo::Parameters& CharacterInventoryInfo::EquipedParameterInfo() const {
    if (!cache_.equipped) {
        const Parameters grown = ParameterInfo();
        std::vector<CharacterParameterAdderInfo> adders;
        if (grown)
            for (const auto& equipment : EquipmentInventoryInfos())
                adders.push_back(CharacterParameterInfo::GetEquipmentParameterAdderInfo(*equipment));
        cache_.equipped = grown ? Parameters::Make(CharacterParameterInfo::Add(*grown, adders)) : nullptr;
    }
    return *cache_.equipped;
}
// Skills that checkpoints have raised are already counted in their evolved form here. Only the
// effects of the checkpoints themselves are missing.
const CharacterInventoryInfo::Parameters& CharacterInventoryInfo::PassiveSkillInvokedParameterInfo() const {
    if (!cache_.withSkills)
        cache_.withSkills = WithSkills(false);
    return *cache_.withSkills;
}
const CharacterInventoryInfo::Parameters& CharacterInventoryInfo::AnimaEnhanceInvokedParameterInfo() const {
    if (!cache_.complete)
        cache_.complete = WithSkills(true);
    return *cache_.complete;
}
// What the checkpoints add by themselves: the complete values less those without them. Both rest
// on EquipedParameterInfo and are null together, so one check is enough.
const CharacterParameterInfo::Rises& CharacterInventoryInfo::AnimaEnhanceValueDic() const {
    if (!cache_.rises)
        cache_.rises = AnimaEnhanceInvokedParameterInfo()
                           ? *AnimaEnhanceInvokedParameterInfo() - *PassiveSkillInvokedParameterInfo()
                           : CharacterParameterInfo::Rises();
    return *cache_.rises;
}

// Kept apart from the other adders because WithSkills puts it on last, after multiplying.
CharacterParameterAdderInfo CharacterInventoryInfo::EvolutionBonusParameterAdderInfo() const {
    CharacterParameterAdderInfo bonus;
    bonus.Hp = static_cast<float>(IndividualValue.hp);
    bonus.PhysicsAttack = IndividualValue.physics_attack;
    bonus.PhysicsDefense = IndividualValue.physics_defense;
    bonus.MagicAttack = IndividualValue.magic_attack;
    bonus.MagicDefense = IndividualValue.magic_defense;
    return bonus;
}
// Every costume of this character that the player owns counts, worn or not.
CharacterParameterAdderInfo CharacterInventoryInfo::CostumeParameterAdderInfo() const {
    CharacterParameterAdderInfo bonus;
    // Ownership is that of the player at this device, which says nothing about a character from
    // the ranking.
    if (IsLibrary)
        return bonus;
    // Added up as whole numbers and turned into float once at the end, so no fractions or rounding
    // build up on the way.
    std::uint32_t hp = 0, attack = 0, defense = 0, magicAttack = 0, magicDefense = 0;
    for (const auto& costume : Zoz::CostumeTableHelper::GetDataListFromBaseCode(OrEmpty(Data).baseCharacterCode)) {
        if (!ItemInventoryModel::Get().IsPossenssion(Token::costume, costume->flagIndex, costume->flagBitCount))
            continue;
        hp += costume->baseVitality;
        attack += costume->baseAtk;
        defense += costume->baseDef;
        magicAttack += costume->baseMatk;
        magicDefense += costume->baseMdef;
    }
    bonus.Hp = static_cast<float>(hp);
    bonus.PhysicsAttack = static_cast<float>(attack);
    bonus.PhysicsDefense = static_cast<float>(defense);
    bonus.MagicAttack = static_cast<float>(magicAttack);
    bonus.MagicDefense = static_cast<float>(magicDefense);
    return bonus;
}
// Takes the available value of each ability, not its plain one, so that limits across accessories
// are respected.
std::vector<PassiveSkillParameterInfo> CharacterInventoryInfo::AccessoryAvailableAbilityParameters() const {
    std::vector<PassiveSkillParameterInfo> parameters;
    for (const auto& ability : AccessoryUnlockedAbilities())
        parameters.push_back(CharacterParameterInfo::GetPassiveSkillParameterInfo(ability->EffectType(),
                                                                                  ability->AvailableEffectValue()));
    return parameters;
}

// Sums of fractions depend on their order: skills, costumes, accessories, checkpoints.
CharacterParameterInfo CharacterInventoryInfo::WithSkills(const CharacterParameterInfo& info,
                                                          const PassiveSkills& skills, bool withCheckpoints) const {
    // Everything is collected first and applied in three steps: all adders, then all multipliers,
    // then the evolution bonus. Take 1000 with adders of 100, multipliers that make it a tenth
    // more and a bonus of 5: 1100, 1210, 1215. The bonus among the adders would be multiplied too
    // and give 1215.5.
    std::vector<CharacterParameterAdderInfo> adders;
    std::vector<CharacterParameterMultiplierInfo> multipliers;
    const auto take = [&](const PassiveSkillParameterInfo& change) {
        adders.push_back(change.Adder);
        multipliers.push_back(change.Multiplier);
    };
    for (const auto& skill : skills)
        take(CharacterParameterInfo::GetPassiveSkillParameterInfo(skill->code));
    // Costumes have no multiplier, so only this list grows and the two may differ in length.
    adders.push_back(CostumeParameterAdderInfo());
    for (const auto& ability : AccessoryAvailableAbilityParameters())
        take(ability);
    if (withCheckpoints)
        for (const auto& [checkpoint, code] : OpenedCheckPointsDic)
            take(CharacterParameterInfo::GetPassiveSkillParameterInfo(code));
    return CharacterParameterInfo::Add(
        CharacterParameterInfo::Multiply(CharacterParameterInfo::Add(info, adders), multipliers),
        EvolutionBonusParameterAdderInfo());
}
// Hands on the null of EquipedParameterInfo, so callers have to expect it.
CharacterInventoryInfo::Parameters CharacterInventoryInfo::WithSkills(bool withCheckpoints) const {
    const Parameters equipped = EquipedParameterInfo();
    return equipped
               ? Parameters::Make(WithSkills(*equipped, GetPassiveSkillDataListAfterAnimaEnhance(), withCheckpoints))
               : nullptr;
}
// For values other than the character's present ones. Equipment isn't added here, so info has to
// contain it already. Nothing is cached.
CharacterParameterInfo CharacterInventoryInfo::CalcAnimaEnhanceInvokedParameter(
    const CharacterParameterInfo& info) const {
    return WithSkills(info, GetPassiveSkillDataListAfterAnimaEnhance(), true);
}
// The skills are expected as they are before the checkpoints raise them. Ones already evolved
// would be raised once more.
CharacterParameterInfo CharacterInventoryInfo::CalcAnimaEnhanceInvokedParameter(
    const CharacterParameterInfo& info, const PassiveSkills& growPassiveSkills) const {
    return WithSkills(info, GetPassiveSkillDataListAfterAnimaEnhance(growPassiveSkills), true);
}

// Has to be called before the change that it is to be compared with, since the values are computed
// from the present state.
void CharacterInventoryInfo::BackupCharacterParameterAndSkills() {
    PreviousParameterInfo = AnimaEnhanceInvokedParameterInfo();
    PreviousPassiveSkillDataList = GetPassiveSkillDataListAfterAnimaEnhance();
    PreviousExtraEquipmentLimitBreakCount = ExtraEquipmentLimitBreakCount;
}

// ---- Trying out

Shared<CharacterInventoryInfo> CharacterInventoryInfo::Clone() const {
    auto copy = std::make_shared<CharacterInventoryInfo>(*this);
    copy->cache_.equipment.reset();  // it tells who wears it
    // The copied pointer would lead to the same set of skills, so a change in the copy would show
    // in the original.
    if (Skill)
        copy->Skill = Shared<SkillSet>::Make(*Skill);
    return copy;
}
std::vector<std::uint64_t> CharacterInventoryInfo::CloneAvatars() const {
    std::vector<std::uint64_t> avatars = Avatars;
    // Makes room for every part, so each index below the end can be written. Parts that were
    // missing become 0.
    avatars.resize(Avatar::end);
    return avatars;
}
// Changes only the item code in the slot and leaves the rest of its record. A slot that the
// character doesn't have makes at() throw.
void CharacterInventoryInfo::SetEquipment(const NorwendData::ItemData& data, CharacterStats::EquipmentType type) {
    Equipments.at(static_cast<std::size_t>(type)).itemcode = data.code;
    ClearParameterInfoCache();
}
// Moves the level within 1 and the highest that any limit break allows, not just the present one.
// From 5, a change of -10 gives 1; from 78 with a highest of 80, a change of 5 gives 80. The sum
// is taken in 64 signed bits, so it can go below zero without wrapping. Experience stays as it is.
bool CharacterInventoryInfo::AdjustLevel(std::int64_t change) {
    const auto highest = MaxLimitBreakData();
    if (!highest)
        return false;
    const auto level = static_cast<std::uint32_t>(
        std::clamp<std::int64_t>(Level + change, 1, std::max<std::uint32_t>(1, highest->maxLevel)));
    // At either end nothing moves: the caller gets false, and the computed values are kept.
    if (level == Level)
        return false;
    Level = level;
    ClearParameterInfoCache();
    return true;
}

}  // namespace Norwend::Models
