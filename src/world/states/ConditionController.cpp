/*
 * Keeps the list of conditions on a fighter and derives from it what is seen and what he can do.
 * Notices and expiry change conditions_, which is ordered from oldest to newest;
 * ActiveConditionUpdate then rebuilds the sums by type, tells listeners and works out effects,
 * speeds, flags, looks and object state. These are reckoned from the whole list each time and not
 * adjusted, so whoever changes the list must have that update run afterwards. Where several
 * conditions compete, priority decides first and then the place in the list.
 */
#include "ConditionController.h"

#include <algorithm>

#include "characters/actions/ActionIds.h"
#include "core/constants/ConditionMotion.h"
#include "core/constants/ConditionOverlap.h"
#include "core/constants/ConditionReaction.h"
#include "core/constants/ConditionRecovery.h"
#include "core/settings/Config.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ConditionData.h"
#include "masterdata/ConditionEffectData.h"
#include "masterdata/lookups/Skills.h"
#include "protocol/battle_baseinformation_condition_struct.h"
#include "protocol/battle_condition_notify_struct.h"
#include "protocol/enum_battle_condition_type.h"
#include "world/TheBattle.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"
#include "world/effects/EffectTransformController.h"
#include "world/objects/NorwendObjectData.h"
#include "world/states/ConditionActions.h"
#include "world/states/ObjectStateController.h"

COMPONENT(ConditionController);

using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using Norwend::ConditionMotion;
using Norwend::ConditionOverlap;
using Norwend::ConditionReaction;
using Norwend::ConditionRecovery;
using Norwend::GameTime;
using Type = enum_battle_condition_type;
namespace TheBattle = Norwend::TheBattle;

// What a fighter says of it.
enum TalkKind { GoodCondition = 32, BadCondition = 33, RecoverMildDisease = 35, RecoverHeavyDisease = 36 };

// ---- One condition

static GameTime EndOf(std::uint64_t expiredAt) {
    // 0 from the server means that the condition has no end; it becomes an empty time, which the
    // code below tests with !EndTime.
    return expiredAt ? GameTime(expiredAt) : GameTime(nullptr);
}

// The code finds the single condition and the type finds its kind. The priority set below decides
// whose state and actions the fighter shows when several conditions want them.
ConditionController::ConditionInfo::ConditionInfo(const battle_condition_struct& record)
    : ConditionStruct(record),
      ConditionType(record.type),
      StackNumber(record.stack),
      BeginTime(record.started_at),
      EndTime(EndOf(record.expired_at)),
      MasterCondition(ConditionTableHelper::GetConditionData(static_cast<std::uint32_t>(record.code))),
      MasterConditionEffect(ConditionTableHelper::GetConditionEffectData(record.type)) {
    const std::uint32_t motion = OrEmpty(MasterConditionEffect).battleMotion;
    // A flinch has a start action but no loop or end, and gives way to each of the other cases.
    if (motion == ConditionMotion::Flinch) {
        ActionPriority = 1;
        startAction = ACTION_ID::B_DMG_F;
    } else if (motion == ConditionMotion::Stun) {
        constexpr std::uint32_t kStrong[] = {Type::freeze, Type::stone, Type::crystal};
        constexpr std::uint32_t kStrongest[] = {Type::be_predation, Type::missing};
        // Among stuns the kind decides: freeze gets 15, missing gets 20 and one in neither list
        // gets 10, so a frozen fighter doesn't fall back to a plain stun.
        ActionPriority = Contains(kStrongest, ConditionType) ? 20 : Contains(kStrong, ConditionType) ? 15 : 10;
        startAction = ACTION_ID::B_STUNNED_ST;
        loopAction = ACTION_ID::B_STUNNED_LP;
        // Outranks the stuns but sets no actions of its own. Without a param there is no body to
        // change into, so it gets no priority.
        endAction = ACTION_ID::B_STUNNED_ED;
    } else if (motion != ConditionMotion::None && Type::metamorphose == ConditionType && !record.param.empty()) {
        ActionPriority = 30;
    }
}

bool ConditionController::ConditionInfo::IsImportantCondition() const {
    constexpr std::uint32_t kBarriers = Type::barrier_none / 100;  // whose numbers they have for themselves
    // Whole division puts a hundred types in one group: 1200 to 1299 would all give 12. Conditions
    // in the group of the barriers are shown even where the player has turned effects off.
    return OrEmpty(MasterCondition).effectType / 100 == kBarriers;
}
// The single condition's own effect goes before that of its kind; 0 means that it has none.
std::uint32_t ConditionController::ConditionInfo::ConditionStartEffectID() const {
    const std::uint32_t own = OrEmpty(MasterCondition).startBattleEffectID;
    return own ? own : OrEmpty(MasterConditionEffect).battleConditionStartEffectId;
}
std::uint32_t ConditionController::ConditionInfo::LoopEffectID() const {
    const std::uint32_t own = OrEmpty(MasterCondition).battleEffectID;
    return own ? own : OrEmpty(MasterConditionEffect).battleEffectId;
}

// ---- Its life

ConditionController::ConditionController() = default;
// Stands here because the looks can only be destroyed where ConditionActionBase is a complete
// type.
ConditionController::~ConditionController() = default;

void ConditionController::OnWake() {
    objectData_ = GetObject().Find<NorwendObjectData>();
}

// One a frame, by the clock of the replay while one is shown.
void ConditionController::OnFrame() {
    if (conditions_.empty())
        return;
    // Two conditions that end together go in two successive frames, each with its own update.
    const GameTime now = TheBattle::Now();
    const auto over = std::ranges::find_if(conditions_, [&](const auto& info) { return now >= info->EndTime; });
    if (over == conditions_.end())
        return;
    conditions_.erase(over);
    ActiveConditionUpdate();
}

// ---- What the server tells

void ConditionController::OnRecvUpdateCondition(const battle_condition_notify_struct& notify) {
    // Removal comes first, so a type that is in both lists of one notice is there afterwards.
    RevokeCondition(notify.remove_conditions);
    InvokeCondition(notify.update_conditions);
    ActiveConditionUpdate();
}

// Turns the conditions of a base information into single records. Each stack becomes a record with
// its own number and times and the shared param: three stacks give three records. A condition
// without stacks gives one record with a stack of 1.
void ConditionController::InvokeCondition(const std::vector<battle_baseinformation_condition_struct>& conditions) {
    std::vector<battle_condition_struct> records;
    for (const auto& condition : conditions) {
        battle_condition_struct record{.code = condition.code,
                                       .type = condition.type,
                                       .started_at = condition.started_at,
                                       .expired_at = condition.expired_at,
                                       .from_battleobjectid = condition.from_battleobjectid,
                                       .stack = 1,
                                       .param = condition.param};
        if (condition.stack.empty())
            records.push_back(record);
        for (const auto& stack : condition.stack) {
            record.stack = stack.stack;
            record.started_at = stack.started_at;
            record.expired_at = stack.expired_at;
            records.push_back(record);
        }
    }
    if (records.empty())
        return;
    // The other overload only fills the list and leaves the update to its caller.
    InvokeCondition(records);
    ActiveConditionUpdate();
}

// Players choose how much they want to see of conditions.
static bool IsSeen(const NorwendObjectData& data, bool isOn) {
    // The fighter's own effects need just the one setting; those of others need the setting for
    // other players too.
    return isOn && (Config::GetGameConfig().BattleAnotherPlayerEffect.value() || data.IsSelf());
}

void ConditionController::InvokeCondition(const std::vector<battle_condition_struct>& conditions) {
    // Conditions brought in before the battle has begun get no start effect, except important
    // ones.
    const bool plays =
        TheBattle::HasBegun() && IsSeen(*objectData_, Config::GetGameConfig().BattleConditionEnableEffect.value());
    // One remark for the whole batch: the last good or bad condition decides what is said.
    std::uint32_t talk = 0;
    for (const auto& record : conditions) {
        if (record.regist)  // the object has resisted
            continue;
        const auto info = Shared<ConditionInfo>::Make(record);
        AddRecievedConditionList(info);
        // Plays even when the list has kept an older condition in place of this one.
        if (plays || info->IsImportantCondition())
            PlayStartEffect(*info);
        const std::uint32_t reaction = OrEmpty(info->MasterConditionEffect).realTimeTalkReactionType;
        const bool isGood = reaction == ConditionReaction::Good;
        if (!isGood && reaction != ConditionReaction::Bad)
            continue;
        const auto character = objectData_->charaData();
        // A fighter who brought it on himself has his own lines for it. Otherwise, or without
        // character data, the general ones serve.
        if (character && record.from_battleobjectid == objectData_->ObjectID)
            talk = isGood ? character->mineBuffTalkid : character->mineDebuffTalkid;
        else
            talk = isGood ? GoodCondition : BadCondition;
    }
    if (talk)
        RealTimeTalkManager::Request(talk, *objectData_, false);
}

// The kind's overlapType decides what a second condition of a type does. Keep drops the newcomer
// while an older one is in force, Replace puts it in the place of the older ones, and other values
// let both stand. One that has run out but hasn't been taken off by OnFrame yet doesn't block a
// newcomer.
void ConditionController::AddRecievedConditionList(const Shared<ConditionInfo>& info) {
    const auto& effect = info->MasterConditionEffect;
    const bool isInForce = std::ranges::any_of(conditions_, [&](const auto& other) {
        return other->ConditionType == info->ConditionType &&
               (!other->EndTime || other->EndTime > objectData_->NowTime());
    });
    if (effect && effect->overlapType == ConditionOverlap::Keep && isInForce)
        return;
    if (effect && effect->overlapType == ConditionOverlap::Replace)
        RemoveConditionByType(info->ConditionType);
    conditions_.push_back(info);
    UpdateStackedConditionDictionary();
}

void ConditionController::RemoveConditionByType(std::uint32_t type) {
    std::erase_if(conditions_, [=](const auto& info) { return info->ConditionType == type; });
}

void ConditionController::RevokeCondition(const std::vector<std::uint32_t>& types) {
    for (const std::uint32_t type : types) {
        // Nothing is said of a type the fighter doesn't have. One that he has is removed with all
        // its entries, though the remark is made once.
        const auto info = GetCondition(type);
        if (!info)
            continue;
        const std::uint32_t disease = OrEmpty(info->MasterConditionEffect).realTimeTalkRecoverReactionType;
        if (disease == ConditionRecovery::Mild)
            RealTimeTalkManager::Request(RecoverMildDisease, *objectData_, false);
        else if (disease == ConditionRecovery::Heavy)
            RealTimeTalkManager::Request(RecoverHeavyDisease, *objectData_, false);
        RemoveConditionByType(type);
    }
    UpdateStackedConditionDictionary();
}

void ConditionController::StackFluctuation(std::uint32_t type, int value) {
    // Changes the first entry of the type that still has a stack, not the sum of them.
    const auto stacked = std::ranges::find_if(
        conditions_, [=](const auto& info) { return info->ConditionType == type && info->StackNumber != 0; });
    if (stacked == conditions_.end())
        return;
    // Reckoned in 64 bits so that it can't wrap: 2 and a value of -5 give -3, which becomes 0. The
    // entry stays in the list even at 0.
    const std::int64_t number = std::int64_t{(*stacked)->StackNumber} + value;
    (*stacked)->StackNumber = static_cast<std::uint32_t>(std::max<std::int64_t>(number, 0));
    UpdateStackedConditionDictionary();
    OnStackFluctuation.Raise(*this);
}

void ConditionController::ClearCondition() {
    conditions_.clear();
    stacked_.clear();
    // With an empty list this ends the object state, releases the flags and sets both speeds back
    // to 1. Before OnWake there is no object to do it for. OnUpdateActiveCondition isn't raised
    // here.
    if (objectData_)
        UpdateEffectAndObjectState();
}

// ---- What others ask

Shared<ConditionController::ConditionInfo> ConditionController::GetCondition(std::uint32_t type) const {
    // With several of a type this is the oldest.
    const auto found = std::ranges::find_if(conditions_, [=](const auto& info) { return info->ConditionType == type; });
    return found == conditions_.end() ? nullptr : *found;
}
// Two points for each condition whose kind has an effect id from 500 to 598, both included; three
// of them give 6. Entries of the same type count separately.
int ConditionController::GetBadStatusPoints() const {
    return 2 * static_cast<int>(std::ranges::count_if(conditions_, [](const auto& info) {
               constexpr std::uint32_t kFirstBad = 500, kLastBad = 598;
               const std::uint32_t effect = OrEmpty(info->MasterConditionEffect).battleEffectId;
               return effect >= kFirstBad && effect <= kLastBad;
           }));
}

// Sums up conditions_ by type from nothing. The first entry of a type supplies the values; later
// ones are added only if their kind is Stack, and are otherwise passed over.
void ConditionController::UpdateStackedConditionDictionary() {
    stacked_.clear();
    for (const auto& info : conditions_) {
        const auto [entry, isFirst] = stacked_.try_emplace(
            info->ConditionType,
            StackedCondition{info->StackNumber, info->BeginTime, info->EndTime, info->MasterConditionEffect});
        if (isFirst || OrEmpty(info->MasterConditionEffect).overlapType != ConditionOverlap::Stack)
            continue;
        auto& all = entry->second;
        // The sum lasts as long as its longest part, and a part without an end outlasts one that
        // has an end.
        if (!info->EndTime || info->EndTime > all.EndTime)
            all.EndTime = info->EndTime;
        // The newest part gives the beginning.
        all.BeginTime = info->BeginTime;
        all.StackNumber += info->StackNumber;
        // The second param, if there is one and it isn't negative, is the highest sum: 3 and 4
        // with a limit of 5 give 5. The comparison is made in double, which holds each 32-bit
        // number exactly.
        if (const auto& param = info->ConditionStruct.param; param.size() > 1 && param[1] >= 0)
            all.StackNumber = static_cast<std::uint32_t>(std::min<double>(all.StackNumber, param[1]));
    }
}

// ---- What is seen of them

void ConditionController::ActiveConditionUpdate() {
    // The sums are rebuilt before listeners are told, so they find the new ones.
    UpdateStackedConditionDictionary();
    OnUpdateActiveCondition.Raise(*this);
    UpdateEffectAndObjectState();
}

void ConditionController::PlayStartEffect(const ConditionInfo& info) {
    const std::uint32_t id = info.ConditionStartEffectID();
    if (id == 0 || !objectData_->EffectRoot)
        return;
    const SceneObject& root = objectData_->CollisionRootTransform();
    // Half the height above the collision root. The effect starts there, turned the way the root
    // faces, and is then tied to the root by the callback so that it moves along.
    const Vector3 chest = root.Position() + Vector3(0, objectData_->Height / 2, 0);
    const auto follow = [data = objectData_.Get()](Ref<EffectController> effect) {
        if (effect && effect->myTransformCtrl)
            effect->myTransformCtrl->AttachTarget(
                {.targetObjectData = *data, .target = data->CollisionRootTransform()});
    };
    objectData_->EffectRoot->CreateEffectToController(
        {.id = static_cast<int>(id), .position = chest, .lookAt = chest + root.Forward()}, {objectData_.Get(), follow});
}

// Goes through the list once to gather flags, speeds and the condition to show, then applies the
// results. A condition without an effect row counts for nothing here.
void ConditionController::UpdateEffectAndObjectState() {
    bool isImmobilized = false, isOffVoice = false;
    int skillDisableFlag = 0;
    float attack = 0, move = 1;
    std::uint32_t topPriority = 0;
    const ConditionInfo* shown = nullptr;
    for (const auto& info : conditions_) {
        const auto& effect = info->MasterConditionEffect;
        if (!effect)
            continue;
        const auto& detail = OrEmpty(effect->actionEffectDetail);
        isImmobilized |= detail.immobilized;
        skillDisableFlag |= static_cast<int>(detail.skillDisableFlag);
        // A percentage, positive for what slows. A debuff of 30 gives 0.3, a buff of 50 gives
        // -0.5.
        const float value = effect->value1 / 100 * (effect->isDebuf ? 1.0f : -1.0f);
        attack += detail.changeAttackSpeed ? value : 0;
        move -= detail.changeMoveSpeed ? value : 0;
        isOffVoice |= effect->offVoice == 1;
        topPriority = std::max(topPriority, effect->battleEffectPriority);
        // Strictly greater, so at equal priority the older condition stays on show. A priority of
        // 0 isn't shown at all.
        if (info->ActionPriority > (shown ? shown->ActionPriority : 0))
            shown = info.get();
    }
    objectData_->IsOffVoice = isOffVoice;
    // Searched from the back, so the newest wins among those of the top priority; the state above
    // is chosen the other way round.
    const auto newest = std::find_if(conditions_.rbegin(), conditions_.rend(), [=](const auto& info) {
        return info->MasterConditionEffect && info->MasterConditionEffect->battleEffectPriority == topPriority;
    });
    ShowLoopEffect(newest == conditions_.rend() ? nullptr : newest->get());
    UpdateLooks();
    ShowState(shown);

    // Sets its own bit only, and only on a change.
    if (std::exchange(isImmobilized_, isImmobilized) != isImmobilized)
        objectData_->ImmobilizedFlag.Set(NorwendObjectData::ImmobilizedByCondition,
                                         isImmobilized ? NorwendObjectData::ImmobilizedByCondition : 0);
    if (const int old = std::exchange(skillDisableFlag_, skillDisableFlag); old != skillDisableFlag) {
        // Releases just the bits that no condition holds now: going from 3 to 6 turns off 1 and
        // then turns on 6.
        if (const int gone = old & ~skillDisableFlag)
            objectData_->DisableSkillFlag.Off(gone);
        if (skillDisableFlag)
            objectData_->DisableSkillFlag.On(skillDisableFlag);
    }
    // The sum stretches the time of an attack, and the speed is its inverse: 0.3 gives 1 / 1.3,
    // about 0.77, and -0.5 gives 2. The lower bound of 0.1 avoids a division by 0 and holds the
    // speed at 10 or less.
    AttackSpeed = attack == 0 ? 1 : 1 / std::max(1 + attack, 0.1f);
    // Falls in a straight line instead: a debuff of 30 leaves 0.7. A sum that reaches 0 or less
    // gives 0.1, so the fighter can still creep.
    MoveSpeed = move > 0 ? move : 0.1f;
}

// One at a time: the newest of the most important ones.
void ConditionController::ShowLoopEffect(ConditionInfo* shown) {
    for (const auto& info : conditions_)
        if (info.get() != shown)
            info->effect.End();
    const std::uint32_t id = shown ? shown->LoopEffectID() : 0;
    // An effect that is already running is left alone, or it would start again with every update.
    if (id == 0 || shown->effect)
        return;
    if (shown->IsImportantCondition() ||
        IsSeen(*objectData_, Config::GetGameConfig().BattleConditionLoopEffect.value()))
        shown->effect.PlayOn({.id = static_cast<int>(id), .loop = true, .targetObjectData = *objectData_});
}

// Passes the chosen condition on to the object state. The action ids are written before a state is
// requested, so that a state which starts at once finds them.
void ConditionController::ShowState(const ConditionInfo* shown) {
    hasAction = shown;
    if (shown) {
        startActionID = shown->startAction;
        loopActionID = shown->loopAction;
        endActionID = shown->endAction;
    }
    std::optional<std::uint32_t> type;
    if (shown)
        type = shown->ConditionType;
    const auto before = std::exchange(ActiveObjectStateEffectType, type);
    // Compares types and not entries: when one stun takes over from another of the same type, the
    // state runs on and isn't started again.
    if (before == type || !objectData_->StateCtrl)
        return;
    const auto stateOf = [](std::uint32_t conditionType) {
        const auto effect = ConditionTableHelper::GetConditionEffectData(conditionType);
        return static_cast<ObjectStateController::OBJECT_STATE>(
            OrEmpty(OrEmpty(effect).actionEffectDetail).switchingObjectState);
    };
    using enum Norwend::ObjectState::OBJECT_STATE;
    // The old state is ended before the new one is requested. A type whose row names no state
    // skips its half.
    if (before && stateOf(*before) != NONE)
        objectData_->StateCtrl->RequestStateEnd(stateOf(*before));
    if (type && stateOf(*type) != NONE)
        objectData_->StateCtrl->RequestState(
            stateOf(*type), Norwend::ObjectState::ConditionExtend{shown->ConditionStruct.from_battleobjectid});
}

void ConditionController::OnResetModel() {
    for (const auto& look : looks_)
        if (look->IsActive())
            look->OnResetModel();
}
void ConditionController::UpdateLooks() {
    // Made when the first condition comes, since many objects may have none. They are kept when
    // the list empties, so that the loop below can still deactivate them.
    if (looks_.empty() && !conditions_.empty())
        looks_ = ConditionActionBase::MakeAll(*objectData_);
    for (const auto& look : looks_) {
        // The last match in the list is the newest. Handing it over again at each update does no
        // harm, because Activate ignores a record it already shows.
        const ConditionInfo* newest = nullptr;
        for (const auto& info : conditions_)
            if (look->Belongs(info->ConditionType) && look->CanActivate(*info))
                newest = info.get();
        if (newest)
            look->Activate(*newest);
        else
            look->Deactivate();
    }
}
