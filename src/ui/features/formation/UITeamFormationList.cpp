/*
 * Builds the page of one team: a cell for each place it has, set on the grid of its formation and
 * marked with wounds, limits and use. Places flagged for it also send up a word that tells their
 * effect. SetUp clears the former team away, makes the cells and collects the effects; PlayEffects
 * then starts the words one by one, and each fades and deletes itself. The routine holds on to the
 * cells, so it is stopped before they are deleted.
 */
#include "UITeamFormationList.h"

#include <algorithm>
#include <map>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "masterdata/BattleFormationTableData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/TextOf.h"
#include "models/arena/ArenaModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/formation/ParameterRegulationHelper.h"
#include "models/war/WarModel.h"
#include "protocol/enum_effecttype.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using Norwend::Helper::ParameterRegulationHelper;
using Norwend::Zoz::TextOf;

COMPONENT(UITeamFormationEffectCell);
COMPONENT(UITeamFormationList);

// ---- What a place gives

// As the texts call it; empty where a place gives nothing that is told.
static std::string EffectName(std::uint32_t effect) {
    using Effect = Norwend::Network::mission_protocol::enum_effecttype;
    // Each name is the end of a text key: ADD_HP is looked up as DIC_TEAM_FORMATION_EFFECT_ADD_HP.
    // A new effect needs both its line here and its text.
    static const std::map<std::uint32_t, const char*> names = {
        {Effect::add_all_status_up, "ADD_ALL_STATUS_UP"},
        {Effect::add_ct, "ADD_CT"},
        {Effect::add_hit, "ADD_HIT"},
        {Effect::add_hp, "ADD_HP"},
        {Effect::add_intellect, "ADD_INTELLECT"},
        {Effect::add_magic_attack, "ADD_MAGIC_ATTACK"},
        {Effect::add_magic_defence, "ADD_MAGIC_DEFENCE"},
        {Effect::add_move_speed, "ADD_MOVE_SPEED"},
        {Effect::add_physics_attack, "ADD_PHYSICS_ATTACK"},
        {Effect::add_physics_defence, "ADD_PHYSICS_DEFENCE"},
        {Effect::add_reduce_ct, "ADD_REDUCE_CT"},
        {Effect::add_summon_boost_all, "ADD_SUMMON_BOOST_ALL"},
        {Effect::rate_all_status_up, "RATE_ALL_STATUS_UP"},
        {Effect::rate_hit, "RATE_HIT"},
        {Effect::rate_hp, "RATE_HP"},
        {Effect::rate_intellect, "RATE_INTELLECT"},
        {Effect::rate_magic_attack, "RATE_MAGIC_ATTACK"},
        {Effect::rate_magic_defence, "RATE_MAGIC_DEFENCE"},
        {Effect::rate_move_speed, "RATE_MOVE_SPEED"},
        {Effect::rate_physics_attack, "RATE_PHYSICS_ATTACK"},
        {Effect::rate_physics_defence, "RATE_PHYSICS_DEFENCE"},
        {Effect::rate_summon_boost_all, "RATE_SUMMON_BOOST_ALL"}};
    const auto found = names.find(effect);
    return found == names.end() ? "" : found->second;
}

void UITeamFormationEffectCell::SetUp(const std::string& text) {
    // The object must already stand in its place, because Rise reckons its goal from there.
    formationEffectLabel->text = text;
    Start(Rise());
}
Routine UITeamFormationEffectCell::Rise() {
    // Fades in for 0.3 s while it climbs 40 over 1.3 s, then fades out for 0.3 s: 1.6 s in all.
    constexpr float kRise = 40, kFade = 0.3f, kSeen = 1;
    auto& object = GetObject();
    // Starts out unseen, so that the word doesn't flash before it fades in.
    object.Require<TweenAlpha>().Set(0);
    TweenAlpha::Begin(object, kFade, 1);
    TweenPosition::Begin(object, kFade + kSeen, object.LocalPosition() + Vector3{0, kRise, 0});
    co_await Seconds(kFade + kSeen);
    TweenAlpha::Begin(object, kFade, 0);
    co_await Seconds(kFade);
    // The component goes with its object, so nothing of it may be used after this.
    UIUtility::DeleteObject(object);
}

Routine UITeamFormationList::PlayEffects(std::vector<Effect> effects) {
    // The effects are taken by value: the list made in SetUp is gone while this still waits
    // between two words.
    for (const Effect& effect : effects) {
        auto* word = UIUtility::Instantiate(cellRoot, formationEffectCellBase);
        UIUtility::SetActive(word, true);
        // Has to come before the word's SetUp, which starts the climb from this position.
        word->GetObject().SetLocalPosition(effect.cell->GetObject().LocalPosition());
        word->SetUp(effect.text);
        effects_.emplace_back(*word);
        effect.cell->ShowFormationEffect();
        // A pause between two starts. It doesn't wait for the word before to finish.
        co_await Seconds(formationEffectDelayTimeAddValue);
    }
}

// ---- The team

void UITeamFormationList::StopEffects() {
    // Stopped first, or the routine could add another word after the others were deleted.
    effectRoutine_.Stop();
    UIUtility::DeleteObjects(effects_);
}
void UITeamFormationList::CleanUp() {
    // The waiting effects refer to the cells, so they have to end before the cells do.
    StopEffects();
    UIUtility::DeleteObjects(cells_);
}

void UITeamFormationList::SetUp(Team& team, const Options& options) {
    constexpr float kDistance = 140;
    CleanUp();
    const auto& formation = Norwend::Zoz::DatabaseAsset::GetInstance().GetBattleFormationData(team.FormationCode);
    std::vector<Effect> effects;
    for (int i = 0; i < static_cast<int>(Team::kSlots); ++i) {
        const auto slot = team[i];
        // Places that the team lacks get no cell. The others keep their own index, which is what a
        // tap reports, so it needn't be the position in cells_.
        if (!slot)
            continue;
        auto& cell = *UIUtility::Instantiate(cellRoot, formationCellBase);
        UIUtility::SetActive(cell, true);
        cells_.emplace_back(cell);
        // Before SetUp, which looks at it to decide whether the cell reacts to taps.
        cell.OnClickCellEvent = options.onClickSlot;
        // In the Tower nobody is marked as leader. The plus is hidden when the places can't be
        // tapped or the team takes no more members.
        cell.SetUp(
            i, *slot,
            {.isLeader = options.mode != TeamEditMode::Tower && !slot->IsEmpty() && slot->Serial == team.LeaderSerial,
             .hidesPlus = !options.onClickSlot || !team.CanAddMember(),
             .showsStamina = options.mode != TeamEditMode::WarAtk && options.mode != TeamEditMode::ArenaAtk,
             .parameterLimit = options.parameterLimit});
        const auto owned = slot->InventoryInfo();
        // 0 without a battle or an owned character.
        cell.ShowArrow(
            options.battleCode && owned
                ? ParameterRegulationHelper::GetRegulationInfo(owned.get(), options.battleCode).RestrictionState()
                : 0);
        // These two come after the cell's SetUp, which would wipe out what they show.
        ShowWounds(cell, options);
        ShowUse(cell, options.mode);
        if (options.mode == TeamEditMode::ArenaAtk || options.mode == TeamEditMode::ArenaDefense)
            cell.uiIcon->ShowLevel = static_cast<bool>(options.onClickSlot);  // only who chooses wants to know
        // The cell stays where it was made, without an effect, and the slot keeps its flag.
        if (static_cast<std::size_t>(i) >= formation.characterInfo.size())
            continue;  // a formation that isn't known any more
        const auto& place = formation.characterInfo[static_cast<std::size_t>(i)];
        // Grid place 1, 1 is the middle, and y grows upwards while gridY grows downwards: 0, 0
        // lands at -140, 140 and 2, 1 at 140, 0.
        cell.GetObject().SetLocalPosition(
            {(static_cast<float>(place.gridX) - 1) * kDistance, (1 - static_cast<float>(place.gridY)) * kDistance, 0});
        const std::string name = EffectName(place.effect);
        // The flag is cleared in the team itself, so an effect plays once and not at each SetUp.
        // The exchange stands first so that a place without a name loses its flag too.
        if (std::exchange(slot->ShouldPlayFormationEffect, false) && !name.empty())
            effects.push_back({cell, FormatText(TextOf("DIC_TEAM_FORMATION_EFFECT_" + name), place.effectValue)});
    }
    // On a hidden page the effects are dropped; their flags are already cleared, so they don't
    // come later.
    if (!effects.empty() && IsShown())
        effectRoutine_ = Start(PlayEffects(std::move(effects)));
}

void UITeamFormationList::ShowWounds(UITeamFormationCell& cell, const Options& options) {
    // Without wounds to show, the bar stays off as the cell's SetUp left it.
    if (!options.hpData || cell.SlotInfo.IsEmpty())
        return;
    const auto wounds = std::find_if(options.hpData->begin(), options.hpData->end(),
                                     [&](const auto& data) { return data.Serial == cell.SlotInfo.Serial; });
    const bool isKnown = wounds != options.hpData->end();
    const bool isInPercent = options.mode == TeamEditMode::Tower || options.mode == TeamEditMode::Enigma ||
                             options.mode == TeamEditMode::InstanceDungeonField;  // else from 0 to 1
    // Who has no record counts as unhurt. That is asked first, since the search then ended past
    // the last record and there is nothing to read.
    cell.SetupHp(!isKnown ? 1 : isInPercent ? wounds->HunderedFloorHPRate() : wounds->HpRate);
    cell.ShowNoHpMask(isKnown && wounds->IsDead());
}

// In an Enigma each may go a few times, in the war and the arena once. There some of them are worth more, too.
void UITeamFormationList::ShowUse(UITeamFormationCell& cell, TeamEditMode mode) {
    const bool isArena = mode == TeamEditMode::ArenaAtk || mode == TeamEditMode::ArenaDefense;
    // Set before the test for an owner, so somebody known only by his data can be marked too, and
    // it is turned off outside the arena.
    UIUtility::SetActive(cell.bonusObject, isArena && ArenaModel::Get().IsBonusChara(cell.SlotInfo.CharacterData()));
    const auto owned = cell.SlotInfo.InventoryInfo();
    // Uses are looked up by owned character, so other slots are done here.
    if (!owned)
        return;
    if (mode == TeamEditMode::Enigma) {
        if (const auto uses = EnigmaModel::Get().GetUseCount(*owned))
            cell.ShowEventStamina(
                FormatText(TextOf("DIC_ENIGMA_FORMATION_JOIN_LIMIT_COUNT_FORMAT"), uses->left, uses->max));
    } else if ((mode == TeamEditMode::WarAtk && WarModel::Get().IsCharacterUsed(owned->Serial)) ||
               (mode == TeamEditMode::ArenaAtk && ArenaModel::Get().IsCharacterUsed(owned->Serial))) {
        cell.SetupFrontLabel(TextOf("DIC_CMN_USED"));
    }
}

void UITeamFormationList::ShowLocked(bool isLocked, const std::string& description) {
    // The cells are only hidden with their root, not deleted, and come back when the team is
    // unlocked.
    UIUtility::SetActive(cellRoot, !isLocked);
    UIUtility::SetActive(diabledLabel, isLocked);
    UIUtility::SetLabelText(diabledLabel, description);
}
