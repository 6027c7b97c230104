/*
 * Turns the server's battle messages into deeds of the objects concerned, and sends the player's
 * wishes the other way. The constructor ties messages to handlers; these find the object by its id
 * and pass the record to its controllers, or let it go if the object lacks the controller. Moves
 * and health for an object that isn't there yet are kept in battle_.Objects, while skills,
 * conditions and barriers go through its News. Offline, a skill request loops back into the
 * handler that the server's notice would reach.
 */
#include "FightNotices.h"

#include "app/GameMainObject.h"
#include "battle/party/BattleManager.h"
#include "battle/party/BattleMarkers.h"
#include "battle/party/Fighters.h"
#include "battle/party/PreparationSkill.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "field/blocks/BlockManager.h"
#include "masterdata/CharacterData.h"
#include "masterdata/MOB_TYPE.h"
#include "masterdata/MobData.h"
#include "masterdata/SkillData.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/battle_barrier_notify_struct.h"
#include "protocol/battle_cancel_skill_struct.h"
#include "protocol/battle_condition_damage_struct.h"
#include "protocol/battle_condition_notify_struct.h"
#include "protocol/battle_damage_struct.h"
#include "protocol/battle_move_cancel_struct.h"
#include "protocol/battle_move_speed_struct.h"
#include "protocol/battle_object_skill_struct.h"
#include "protocol/battle_skill_retarget_struct.h"
#include "protocol/battle_skill_struct.h"
#include "protocol/battle_skillaction_struct.h"
#include "protocol/battle_stack_fluctuation_struct.h"
#include "protocol/enum_damage_type.h"
#include "protocol/enum_reaction.h"
#include "protocol/enum_result_state.h"
#include "world/objects/Places.h"
#include "world/objects/RemoteObjectController.h"
#include "world/states/BarrierController.h"
#include "world/states/ConditionController.h"

using namespace Norwend;
using namespace Norwend::Network::mission_protocol;
using Zoz::NetworkManager;

// A handler hears from the server only if it is tied to its message here.
FightNotices::FightNotices(BattleManager& battle) : battle_(battle) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_battle_move_notfiy, &FightNotices::OnRecvMoveNotify);
    On(&Server::A2C_battle_force_move_notify, &FightNotices::OnRecvForceMoveNotify);
    On(&Server::A2C_battle_skill_use, &FightNotices::OnRecvUseSkillNotify);
    On(&Server::A2C_battle_skillaction, &FightNotices::OnRecvSkillAction);
    On(&Server::A2C_battle_skill_retarget, &FightNotices::OnRecvSkillRetarget);
    On(&Server::A2C_battle_skillmove, &FightNotices::OnRecvSkillMoveNotify);
    On(&Server::A2C_battle_cancel_skill, &FightNotices::OnRecvCancelSkillNotify);
    On(&Server::A2C_battle_damage, &FightNotices::OnRecvDamageNotify);
    On(&Server::A2C_battle_condition_damage, &FightNotices::OnRecvConditionDamage);
    On(&Server::A2C_battle_stack_fluctuation, &FightNotices::OnRecvStackFluctuation);
    On(&Server::A2C_battle_move_cancel_notfiy, &FightNotices::OnRecvMoveCancelNotify);
    On(&Server::A2C_battle_move_speed_errors, &FightNotices::OnRecvMoveSpeedErrors);
    On(&Server::A2C_battle_update_skill, &FightNotices::OnRecvUpdateSkill);
    On(&Server::A2C_battle_cancel_pause_ai, &FightNotices::OnRecvCancelPauseAi);
    On(&Server::A2C_response_battle_invite_monster, &FightNotices::OnInviteAnswered);
    On(&Server::A2C_battle_deadobject, &FightNotices::OnRcvDeadObject);
    On(&Server::A2C_battle_update_condition, &FightNotices::OnRecvUpdateCondition);
    On(&Server::A2C_battle_update_barrier, &FightNotices::OnRecvUpdateBarrier);
}

// ---- Where they go

void FightNotices::OnRecvMoveNotify(const List<Move>& moves) {
    // The branches differ on purpose: a missing object has its move kept for later, while one that
    // is there but has no RemoteCtrl ignores it.
    for (const auto& move : moves)
        if (const auto one = battle_.GetBattleData(move.objectid); !one)
            battle_.Objects->KeepMove(move);
        else if (one->RemoteCtrl)
            one->RemoteCtrl->OnRecvMoveNotify(move.time, move.states, move.positions, true, false);
}
void FightNotices::OnRecvSkillMoveNotify(const List<Move>& moves) {
    // Shares OnRecvMoveNotify with ordinary moves, but passes no states and false where those pass
    // true.
    for (const auto& move : moves)
        if (const auto one = battle_.GetBattleData(move.objectid); !one)
            battle_.Objects->KeepMove(move);
        else if (one->RemoteCtrl)
            one->RemoteCtrl->OnRecvMoveNotify(move.time, {}, move.positions, false, false);
}
void FightNotices::OnRecvForceMoveNotify(const List<Stop>& positions) {
    for (const Stop& stop : positions) {
        const auto& [id, position] = stop;
        const auto one = battle_.GetBattleData(id);
        // The object keeps its own height: if it stands at y 2 and the server says y 0, it goes to
        // y 2. The server's y counts only in the check below when the object is missing.
        const Vector3 place(position.x, one ? one->GetObject().Position().y : position.y, position.z);
        // Checked before the place is used or kept, so that a coordinate that isn't a number can't
        // reach the object. The other records of the list still go through.
        if (!Places::IsNumber(place)) {
            Log::Warning("the server moves " + std::to_string(id) + " to a place that is none");
            continue;
        }
        if (!one) {
            battle_.Objects->KeepPlace(stop);
            continue;
        }
        one->GetObject().SetPosition(place);
        // Comes after the new place is set, so that the controller drops the move and turn it was
        // busy with and doesn't carry on from the old place.
        if (one->RemoteCtrl)
            one->RemoteCtrl->ResetMoveAndRotate();
    }
}
void FightNotices::OnRecvMoveCancelNotify(const List<Stop>& stops) {
    for (const Stop& stop : stops)
        if (const auto one = battle_.GetBattleData(stop.objectid); !one)
            battle_.Objects->KeepPlace(stop);
        else if (one->RemoteCtrl)
            one->RemoteCtrl->OnRecvMoveCancelNotify(stop.position);
}
void FightNotices::OnRecvMoveSpeedErrors(const List<battle_move_speed_struct>& moves) {
    // Marks just the last position of a move. The test for an empty list is needed, since back()
    // on one is undefined.
    for (const auto& move : moves)
        if (!move.positions.empty())
            battle_.Markers->CreateMoveErrorEffect(NetworkManager::s3cVector(move.positions.back()));
}

// ---- Skills

void FightNotices::OnRecvUseSkillNotify(const List<Skill>& skills) {
    // Tell pairs each record with its object through the member given here, so this handler does
    // no lookup of its own.
    battle_.Objects->News.Tell(skills, &Skill::objectid,
                               [this](BattleObjectData& one, const Skill& skill) { RecvUseSkillNotify(one, skill); });
}

// The name is shown of what isn't an everyday attack.
void FightNotices::RecvUseSkillNotify(BattleObjectData& user, const Skill& skill) {
    const std::uint8_t slot = user.GetSkillSlotFromServerId(skill.skillcode);
    BattleSkillParam* param = slot == BattleObjectData::kNoSlot ? nullptr : user.GetSkill(slot);
    const auto mob = user.mobData();
    // For a monster the everyday attack is the first skill of its master data; for others it is a
    // skill in a slot below 9. So slot 3 shows no name, but slot 9 does, and so does a skill found
    // in no slot. This must be worked out before param is replaced below, because a null param is
    // what tells that no slot holds the skill.
    const bool isUsual =
        mob ? !mob->skilSlot.empty() && mob->skilSlot.front().id == skill.skillcode : param && slot < 9;
    // A skill outside the slots still needs an entry of its own to hold its cooldown. From here on
    // param is set.
    if (!param)
        param = &user.GetAnotherSkill(skill.skillcode);
    // The skill is now in use, so its preparation is over. Another skill being prepared is left
    // alone.
    if (battle_.Preparation->IsPreparing(user, *param))
        battle_.Preparation->CancelPreparationSkill(0);
    param->OnUseSkill(skill.cooltime.availabletime, skill.cooltime.skillcooltime);
    const auto row = param->GetSkillData();
    // The name needs both the block manager and the skill's row. Without them just the balloon is
    // left out; the use itself still goes on.
    if (const auto blocks = Zoz::BlockManager::GetInstance(); blocks && row && !isUsual)
        blocks->ShowMessageBalloon(user.ObjectID, row->name.Str(), false, 2);
    if (user.RemoteCtrl)
        user.RemoteCtrl->OnRecvUseSkillNotify(skill, battle_.GetBattleData(skill.targetid).Get());
}

void FightNotices::OnRecvSkillAction(const List<battle_skillaction_struct>& actions) {
    // The target is looked up when the action is carried out, not when the list arrives.
    battle_.Objects->News.Tell(
        actions, &battle_skillaction_struct::objectid, [this](BattleObjectData& one, const auto& action) {
            if (one.RemoteCtrl)
                one.RemoteCtrl->OnRecvSkillAction(action, battle_.GetBattleData(action.targetid).Get());
        });
}
void FightNotices::OnRecvSkillRetarget(const List<battle_skill_retarget_struct>& changes) {
    // The id lies inside skill_action, where a pointer to a member of the record can't reach it,
    // so the changes are told one by one. The lambda holds a copy of the change and thus doesn't
    // depend on the list.
    for (const auto& change : changes)
        battle_.Objects->News.Tell(change.skill_action.objectid, [this, change](BattleObjectData& one) {
            const auto& [action, time] = change;
            if (one.RemoteCtrl)
                one.RemoteCtrl->OnRecvSkillRetarget(action, battle_.GetBattleData(action.targetid).Get(), time);
        });
}
void FightNotices::OnRecvCancelSkillNotify(const List<battle_cancel_skill_struct>& skills) {
    battle_.Objects->News.Tell(skills, &battle_cancel_skill_struct::objectid, [](BattleObjectData& one, const auto&) {
        if (one.RemoteCtrl)
            one.RemoteCtrl->RequestCancelSkill();
    });
}
void FightNotices::OnRecvUpdateSkill(const List<battle_object_skill_struct>& skills) {
    battle_.Objects->News.Tell(skills, &battle_object_skill_struct::objectid,
                               [](BattleObjectData& one, const auto& changed) {
                                   // One record can bring several skills of the same object.
                                   for (const auto& skill : changed.skill)
                                       one.OnRecvUpdateSkill(skill);
                               });
}
void FightNotices::OnRecvCancelPauseAi(std::uint32_t objectId) {
    // Just the object that is preparing may end the preparation; a notice for another id changes
    // nothing.
    if (const auto owner = battle_.Preparation->Owner(); owner && owner->ObjectID == objectId)
        battle_.Preparation->CancelPreparationSkill(0);
}

// ---- Harm and help

void FightNotices::OnRecvDamageNotify(const List<Damage>& damages) {
    // The order within a pass matters: the target's controller gets the damage first, then the
    // listeners of OnDamage, and the talk comes last because it reads the target's health as it is
    // after the hit.
    for (const auto& damage : damages) {
        const auto target = battle_.Objects->FindReady(damage.targetobjectid);
        // For a target that isn't ready, the outcome is kept instead of the hit. No health left or
        // a dead reaction counts as death; otherwise the health given by the server is kept as it
        // stands, not subtracted.
        if (!target && (!damage.targetobjecthp || damage.reaction.id == enum_reaction::dead))
            battle_.Objects->KeepDeath(damage.targetobjectid);
        else if (!target)
            battle_.Objects->KeepHealth(damage.targetobjectid, damage.targetobjecthp);
        if (target && target->RemoteCtrl)
            target->RemoteCtrl->OnRecvDamageNotify(damage);
        // Raised for a target that isn't ready as well, so listeners can't rely on finding it.
        battle_.OnDamage.Raise(damage);
        if (target)
            Talk(*target, damage);
    }
}

void FightNotices::Talk(BattleObjectData& target, const Damage& damage) const {
    using Talks = RealTimeTalkManager;
    using Type = enum_damage_type;
    const auto mob = target.mobData();
    // A death ends here, so that no cry of pain follows. In a raid, breaking a monster of type
    // PARTS also lets the killer speak, if it is still in the battle.
    if (damage.reaction.id == enum_reaction::dead) {
        Talks::Request(Talks::Dead, target, false);
        const auto killer = battle_.GetBattleData(damage.fromobjectid);
        if (killer && battle_.IsRaidBattle() && mob && mob->mobType == NorwendData::MOB_TYPE::PARTS)
            Talks::Request(Talks::RaidPartsBreak, *killer, false);
        return;
    }
    // Who heals himself says the line of his own character, or nothing if its id is 0. Healing by
    // somebody else goes on to the general line in TalkOfDamage.
    if (damage.damagetype == Type::recover && damage.fromobjectid == damage.targetobjectid) {
        if (const auto character = target.charaData(); character && character->mineRecoverTalkid)
            Talks::Request(character->mineRecoverTalkid, target, false);
        return;
    }
    constexpr int kDying = 10;
    TalkOfDamage(target, damage, kDying);
}
void FightNotices::TalkOfDamage(BattleObjectData& target, const Damage& damage, int dying) {
    using Talks = RealTimeTalkManager;
    if (damage.damagetype == enum_damage_type::recover)
        return Talks::Request(Talks::Recover, target, false);
    // Low health goes before a heavy blow. With 1000 at most and dying at 10, a target left with
    // 100 says DyingDamage however hard the hit was. Above that, a hit of 251 is critical and one
    // of 250 is not.
    Talks::Request(target.PercentageHP() <= dying           ? Talks::DyingDamage
                   : damage.damage.value > target.MaxHp / 4 ? Talks::CriticalDamage
                                                            : Talks::Damage,
                   target, false);
    const bool isHit =
        BattleManager::IsPhysicsDamage(damage.damagetype) || BattleManager::isMagicDamage(damage.damagetype);
    // The warning below is for Norwends hit by physical or magic damage. The test of MaxHp also
    // keeps the division from meeting zero.
    if (!target.IsNorwend() || !isHit || target.MaxHp <= 0)
        return;
    constexpr double kDanger = 0.3;
    // NowHp() is taken to be the health after the hit, so adding the damage gives the health
    // before it. The sum is made in double, where it can't overflow an integer.
    const double most = target.MaxHp, now = target.NowHp() / most,
                 before = (static_cast<double>(target.NowHp()) + damage.damage.value) / most;
    // Asks for the warning just when the hit crosses the line. With 1000 at most, a hit of 100
    // that leaves 250 goes from 0.35 to 0.25 and warns; a further 50 goes from 0.25 to 0.2 and
    // doesn't. Health of 0 is no danger but death.
    if (now > 0 && now <= kDanger && before > kDanger)
        Talks::Request(Talks::NorwendDangerous);
}

void FightNotices::OnRecvConditionDamage(const List<battle_condition_damage_struct>& damages) {
    for (const auto& damage : damages) {
        // Raised before the target is dealt with, unlike OnDamage, so listeners run before the
        // target's controller has the record.
        battle_.OnConditionDamage.Raise(damage);
        // There is no reaction to look at here: for a target that isn't ready, zero health alone
        // means death. A ready target without RemoteCtrl is passed over, and nothing is kept for
        // it.
        if (const auto target = battle_.Objects->FindReady(damage.targetobjectid); target && target->RemoteCtrl)
            target->RemoteCtrl->OnRecvConditionDamage(damage);
        else if (!target && !damage.targetobjecthp)
            battle_.Objects->KeepDeath(damage.targetobjectid);
        else if (!target)
            battle_.Objects->KeepHealth(damage.targetobjectid, damage.targetobjecthp);
    }
}
void FightNotices::OnRecvStackFluctuation(const List<battle_stack_fluctuation_struct>& fluctuations) {
    // The owner's id is called targetobjectid in this record, while the updates of conditions and
    // barriers below use objectid.
    battle_.Objects->News.Tell(fluctuations, &battle_stack_fluctuation_struct::targetobjectid,
                               [](BattleObjectData& one, const auto& change) {
                                   if (one.ConditionCtrl)
                                       one.ConditionCtrl->StackFluctuation(change.condition, change.fluctuation);
                               });
}
void FightNotices::OnRecvUpdateCondition(const List<battle_condition_notify_struct>& updates) {
    battle_.Objects->News.Tell(updates, &battle_condition_notify_struct::objectid,
                               [](BattleObjectData& one, const auto& update) {
                                   if (one.ConditionCtrl)
                                       one.ConditionCtrl->OnRecvUpdateCondition(update);
                               });
}
void FightNotices::OnRecvUpdateBarrier(const List<battle_barrier_notify_struct>& updates) {
    battle_.Objects->News.Tell(updates, &battle_barrier_notify_struct::objectid,
                               [](BattleObjectData& one, const auto& update) {
                                   if (one.BarrierCtrl)
                                       one.BarrierCtrl->OnRecvUpdateBarrier(update);
                               });
}
void FightNotices::OnRcvDeadObject(const List<std::uint32_t>& objectIds) {
    // Deaths are handed on by id without a lookup, so it makes no difference here whether the
    // object is there.
    for (const std::uint32_t id : objectIds)
        battle_.Objects->KeepDeath(id);
}

// ---- What the player asks for

void FightNotices::SendUseSkillNotify(std::uint32_t objectId, std::uint64_t skillId, std::uint32_t targetId,
                                      Vector3 targetPos, bool autoTarget) {
    const vector3_struct place = NetworkManager::c3sVector(targetPos);
    // With a server this just asks: the cooldown and the balloon wait for the notice that reaches
    // OnRecvUseSkillNotify.
    if (!Zoz::GameMainObject::IsOfflineMode()) {
        Send([&](Models::SenderClient& sender) {
            sender.C2A_battle_request_use_skill(objectId, skillId, targetId, place, autoTarget);
        });
        return;
    }
    // Without a server it is used at once.
    const auto user = battle_.GetBattleData(objectId);
    if (!user)
        return;
    // Builds the record that a server would send and gives it to the same handler, so offline and
    // online use share the code from there on.
    Skill skill;
    skill.objectid = objectId;
    skill.skillcode = skillId;
    skill.actiontime = 1;
    skill.cooltime.availabletime = 3;
    skill.targetid = targetId;
    skill.targetpos = place;
    // The cast drops the fraction of the angle: 89.7 degrees become 89.
    skill.position = NetworkManager::c3sVectorDirection(user->GetObject().Position(),
                                                        static_cast<int>(user->GetObject().Angles().y));
    OnRecvUseSkillNotify(List<Skill>{skill});
}
void FightNotices::SendPauseAi(std::uint32_t objectId, bool pause) {
    Send([=](Models::SenderClient& sender) {
        pause ? sender.C2A_battle_pause_ai(objectId) : sender.C2A_battle_pause_ai_cancel(objectId);
    });
}
void FightNotices::SendInviteMonster(bool joins, const std::vector<std::uint32_t>& discharge) {
    // Set before anything is sent, so that a refusal from an earlier invitation doesn't linger.
    // Offline this is also the final result.
    InviteResult = enum_result_state::success;
    if (Zoz::GameMainObject::IsOfflineMode())
        return;
    const auto send = [&](Models::SenderClient& sender) { sender.C2A_request_battle_invite_monster(joins, discharge); };
    // Joining uses Ask, which waits for the server's answer. Declining uses Send and waits for
    // nothing.
    joins ? Ask(send) : Send(send);
}
void FightNotices::OnInviteAnswered(std::uint32_t result) {
    // Stored before Answered() ends the wait, so whoever sees the wait end finds the new result.
    InviteResult = result;
    Answered();
}
