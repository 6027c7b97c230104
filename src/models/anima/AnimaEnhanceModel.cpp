/*
 * Decides whether a character can open one checkpoint or several at once, puts names to the skills
 * that an effect improves, and sends the requests to open or change a checkpoint. Each check ends
 * in an Obstacle, from which both the error and its message are taken, so the two agree. The first
 * obstacle found is the one told: premises come before costs, and anima before gold. The answers
 * to requests are matched to their character by IsAbout.
 */
#include "AnimaEnhanceModel.h"

#include <algorithm>

#include "engine/TextFormat.h"
#include "masterdata/AnimaEnhanceData.h"
#include "masterdata/AnimaEnhancePremiseData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/SkillData.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Skills.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/anima_enhance_result_struct.h"
#include "protocol/enum_effecttype.h"
#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Models {

using Error = AnimaEnhanceModel::OpenCheckPointError;
using Checkpoint = AnimaEnhanceModel::Checkpoint;
using EffectType = Network::mission_protocol::enum_effecttype;
using Zoz::PassiveSkillTableHelper;
using Zoz::SkillTableHelper;
using Zoz::StringTableHelper;

// ---- What keeps a checkpoint shut

namespace {

// The first thing in the way, or NoError by default. An Obstacle made from an error alone has 0 as
// its needed value.
struct Obstacle {
    Error error = Error::NoError;
    std::uint32_t needed = 0;

    std::string Text() const {
        // Indexed by the number of the error, so the keys must stand in the order of
        // OpenCheckPointError's values. A new error needs its key at the same place. NoError is
        // caught before the array is read.
        static constexpr const char* keys[] = {"DIC_ANIMAENHANCE_ERROR_BEFOR_NOT_OPENED",
                                               "DIC_ANIMAENHANCE_ERROR_CHARACTER_LEVEL_NOT_ENOUGH",
                                               "DIC_ANIMAENHANCE_ERROR_CHARACTER_REALITY_NOT_ENOUGH",
                                               "DIC_ANIMAENHANCE_ERROR_CHARACTER_LIMITBREAK_NOT_ENOUGH",
                                               "DIC_ANIMAENHANCE_ERROR_FACILITY_LEVEL_NOT_ENOUGH",
                                               "DIC_ANIMAENHANCE_ERROR_CHECKPOINT_NOT_ENOUGH",
                                               "DIC_ANIMAENHANCE_ERROR_COST_NOT_ENOUGH",
                                               "DIC_CMN_NO_GOLD"};
        return error == Error::NoError ? "" : FormatText(StringTableHelper::Get(keys[static_cast<int>(error)]), needed);
    }
};

// The premiseType is the index into conditions: 0 opened checkpoints, 1 rarity, 2 limit breaks, 3
// level, 4 facility level. With type 3 and a requireValue of 40, level 35 gives
// CharacterLevelTooLow with 40 needed, and level 40 passes. Changing the order of the array would
// change what the table's rows mean.
Obstacle PremiseOf(const CharacterInventoryInfo& character, std::uint32_t premiseCode) {
    // Without an installed facility the value becomes INT64_MAX, so the facility premise passes
    // here. CheckAnimaEnhanceFacility is what tells the player that it is missing.
    const auto facility = NorwendFacilityInstallModel::Get().AnimaEnhanceFacilityLevel();
    // By type: what the character or the player has of it.
    const std::pair<std::int64_t, Error> conditions[] = {
        {static_cast<std::int64_t>(character.OpenedCheckPointsDic.size()), Error::CheckpointNotEnough},
        {Zoz::OrEmpty(character.Data).rarity, Error::CharacterRarityTooLow},
        {character.LimitBreakCount, Error::CharacterLimitBreakNotEnough},
        {character.Level, Error::CharacterLevelTooLow},
        {facility ? std::int64_t{*facility} : INT64_MAX, Error::FacilityLevelTooLow}};
    // The first unmet premise in the rows' order is returned. A type of 5 or more has no condition
    // and is skipped as if met.
    for (const auto& premise : Zoz::AnimaEnhanceTableHelper::GetAnimaEnhancePremiseData(premiseCode))
        if (premise.premiseType < std::size(conditions) &&
            conditions[premise.premiseType].first < std::int64_t{premise.requireValue})
            return {conditions[premise.premiseType].second, premise.requireValue};
    return {};
}

Obstacle CostOf(const CharacterInventoryInfo& character, std::uint64_t anima, std::uint64_t gold) {
    const auto& inventory = ItemInventoryModel::Get();
    // Having exactly the amount is enough. Anima is tested first, so a player short of both is
    // told about anima.
    if (inventory.GetAnimaCount(character.AnimaCode()) < anima)
        return {Error::NotEnoughAnima};
    return {inventory.HasEnoughGold(gold) ? Error::NoError : Error::NotEnoughGold};
}

Obstacle ObstacleOf(const CharacterInventoryInfo& character, const Checkpoint& checkpoint) {
    // Checkpoint 1 has none before it. For code 3, code 2 must be open, and this is told ahead of
    // any premise or cost.
    if (checkpoint.checkpointCode > 1 && !AnimaEnhanceModel::FindOpened(character, checkpoint.checkpointCode - 1))
        return {Error::BeforeNotOpened};
    const Obstacle premise = PremiseOf(character, checkpoint.premiseCode);
    return premise.error != Error::NoError ? premise
                                           : CostOf(character, checkpoint.requireAnimaCost, checkpoint.requireGoldCost);
}

// For several checkpoints the costs are added up and tested once at the end: 100 and 150 anima
// need 250 together. The premises are measured against the character as it is now, not as it would
// be after the earlier ones in the list. Whether the checkpoint before is open is not tested here.
Obstacle ObstacleOf(const CharacterInventoryInfo& character, const Zoz::Rows<Checkpoint>& checkpoints) {
    std::uint64_t anima = 0, gold = 0;
    for (const auto& checkpoint : checkpoints) {
        anima += checkpoint->requireAnimaCost;
        gold += checkpoint->requireGoldCost;
        // Returning from inside the loop is fine although the sums are unfinished then, as they
        // matter only once all premises are met.
        if (const Obstacle premise = PremiseOf(character, checkpoint->premiseCode); premise.error != Error::NoError)
            return premise;
    }
    return CostOf(character, anima, gold);
}

}  // namespace

Error AnimaEnhanceModel::GetOpenCheckPointError(const CharacterInventoryInfo& character, const Checkpoint& checkpoint) {
    return ObstacleOf(character, checkpoint).error;
}
Error AnimaEnhanceModel::GetOpenCheckPointError(const CharacterInventoryInfo& character,
                                                const Zoz::Rows<Checkpoint>& checkpoints) {
    return ObstacleOf(character, checkpoints).error;
}
std::string AnimaEnhanceModel::GetOpenCheckPointErrorMessage(const CharacterInventoryInfo& character,
                                                             const Checkpoint& checkpoint) {
    return ObstacleOf(character, checkpoint).Text();
}
std::string AnimaEnhanceModel::GetOpenCheckPointErrorMessage(const CharacterInventoryInfo& character,
                                                             const Zoz::Rows<Checkpoint>& checkpoints) {
    return ObstacleOf(character, checkpoints).Text();
}

// Gives the passive skill chosen at an opened checkpoint. Callers should test whether there is a
// value, not the value itself, since no value is what marks a checkpoint as shut.
std::optional<std::uint32_t> AnimaEnhanceModel::FindOpened(const CharacterInventoryInfo& character,
                                                           std::uint32_t checkpointCode) {
    for (const auto& [code, skill] : character.OpenedCheckPointsDic)
        if (code == checkpointCode)
            return skill;
    return std::nullopt;
}

// ---- Skills

std::uint32_t AnimaEnhanceModel::SumSkillSelectedCount(std::uint32_t passiveSkillCode,
                                                       const CharacterInventoryInfo& character) {
    // Each opened checkpoint is paired with its chosen skill, so the count is how often that skill
    // was picked. With 1:50, 2:70 and 3:50, skill 50 gives 2.
    const auto& opened = character.OpenedCheckPointsDic;
    return static_cast<std::uint32_t>(std::count_if(
        opened.begin(), opened.end(), [=](const auto& checkpoint) { return checkpoint.second == passiveSkillCode; }));
}

bool AnimaEnhanceModel::IsSkillEnhanceType(const Effect& effect) {
    // A range test: it holds only while the skill level-up types lie side by side in the enum,
    // from the normal skill to the passive one.
    return effect.effectType >= EffectType::sp_normal_skill_levelup &&
           effect.effectType <= EffectType::sp_passive_skill_levelup;
}

// "Swift Cut > Swifter Cut", or "Swift Cut +1" where the better skill has the same name.
template <class Skill>
static std::string FromTo(Ptr<const Skill> skill, Ptr<const Skill> evolved) {
    // Both must exist for the short form. Otherwise a missing skill is shown with the name of an
    // empty row.
    if (skill && evolved && skill->name == evolved->name)
        return skill->name.Str() + " " + FormatText(StringTableHelper::Get("DIC_CMN_FORMAT_ADDITION"), 1);
    return FormatText(StringTableHelper::Get("DIC_ANIMAENHANCE_SELECT_SKILL_CELL"), Zoz::OrEmpty(skill).name,
                      Zoz::OrEmpty(evolved).name);
}
std::string AnimaEnhanceModel::GetAnimaEnhanceSkillName(Ptr<const CharacterInventoryInfo> character,
                                                        Ptr<const Effect> effect) {
    if (!character || !effect)
        return "";
    if (!IsSkillEnhanceType(*effect))
        return FormatText(StringTableHelper::Get("DIC_ANIMAENHANCE_SELECT_NORMAL_CELL"), effect->name);
    if (effect->effectType == EffectType::sp_passive_skill_levelup) {
        const auto skills = character->CharacterPassiveSkills();
        // effectValue counts the passive skills from 1, so 1 is skills[0]. A 0 wraps round to the
        // largest size_t, fails the test against the size and gives no skill, just like a value
        // past the end.
        const auto place = static_cast<std::size_t>(effect->effectValue) - 1;
        const auto skill = place < skills.size() ? skills[place] : nullptr;
        return FromTo(skill, skill ? PassiveSkillTableHelper::GetEnhancedPassiveSkillData(skill->code, 1) : nullptr);
    }
    const auto& skills = character->Skill;
    // The normal skill type takes the default skill; what else gets here takes the first active
    // one. The code is 0 when the character has no skills or the active list is empty, which keeps
    // front() from being called on an empty list.
    const std::uint64_t code = !skills                                                     ? 0
                               : effect->effectType == EffectType::sp_normal_skill_levelup ? skills->defaultSkillCode
                               : skills->activeSkillCodeList.empty()                       ? 0
                                                                     : skills->activeSkillCodeList.front();
    return FromTo(SkillTableHelper::GetSkillData(code), SkillTableHelper::GetEnhancedSkillData(code, 1));
}

Shared<StackItemInventoryInfo> AnimaEnhanceModel::GetChangeCheckPointEffectItemInventoryInfo() {
    // Null when the player's stacks have no such item. GetChangeCheckPointEffectItemData below
    // reads the table instead and does not depend on what is owned.
    const auto* item = ItemInventoryModel::Get().StackItemInventoryInfoDic.Find(kChangeEffectItem);
    return item ? *item : nullptr;
}
Ptr<const NorwendData::StackItem> AnimaEnhanceModel::GetChangeCheckPointEffectItemData() {
    return Zoz::StackedItemTableHelper::GetStackItem(kChangeEffectItem);
}

// ---- Windows

bool AnimaEnhanceModel::CheckAnimaEnhanceFacility() {
    // An empty level means not installed, which differs from any level, 0 included. The check also
    // opens a dialog in that case, so it belongs where the player has just asked for something.
    const bool isInstalled = NorwendFacilityInstallModel::Get().AnimaEnhanceFacilityLevel().has_value();
    if (!isInstalled)
        CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_ANIMAENHANCE_ERROR_FACILITY_NOT_INSTALLED"));
    return isInstalled;
}

// ---- Requests

static auto IsAbout(std::uint32_t serial) {
    // An answer fits if it names the character, or if it names none and its state is not 0.
    // Waiting for serial 7, an answer with serial 9 is passed over, while one with serial 0 and
    // state 3 is taken. Without the second case, an answer that names no character would never be
    // matched to its request.
    return [=](const Network::mission_protocol::anima_enhance_result_struct& result) {
        const std::uint32_t told = result.character_info.serial;
        return told == serial || (result.state && !told);
    };
}
AnimaEnhanceModel::Opening AnimaEnhanceModel::RequestOpenAnimaEnhanceCheckPoint(std::uint32_t characterSerial,
                                                                                std::uint32_t passiveSkillCode) {
    // The filter at the end keeps an answer about another character from ending this request. The
    // lambda copies its values, so it does not depend on the parameters still being there when it
    // runs.
    return AskFor(
        &DispatcherClient::A2C_response_anima_enhance_open_checkpoint,
        [=](SenderClient& sender) {
            sender.C2A_request_anima_enhance_open_checkpoint(characterSerial, passiveSkillCode);
        },
        IsAbout(characterSerial));
}
AnimaEnhanceModel::Opening AnimaEnhanceModel::RequestChangeCheckPointSkill(std::uint32_t characterSerial,
                                                                           std::uint32_t checkpointCode,
                                                                           std::uint32_t newPassiveSkillCode) {
    // Works like the opening above but listens to a different answer, and it also names the
    // checkpoint whose skill is to be replaced.
    return AskFor(
        &DispatcherClient::A2C_response_anima_enhance_change_effect,
        [=](SenderClient& sender) {
            sender.C2A_request_anima_enhance_change_effect(characterSerial, checkpointCode, newPassiveSkillCode);
        },
        IsAbout(characterSerial));
}

}  // namespace Norwend::Models
