/*
 * Brings the server's news to the characters and gimmicks on the map. The constructor ties each
 * message to a method here, which looks up the object by its id. Arrivals go into coming_. Skills,
 * damage and conditions pass through news_, which delivers to an object once it is ready. Ways,
 * starts and deaths of somebody who can't be found are kept by id in containers of their own.
 * Messages may therefore come before their object does, and a new handler has to choose one of
 * these ways to wait.
 */
#include "battle/colosseum/ColosseumCharacters.h"
#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumInventoryController.h"
#include "battle/colosseum/ColosseumManager.h"
#include "battle/party/FightNotices.h"
#include "masterdata/lookups/Battles.h"
#include "protocol/DispatcherClient.h"
#include "protocol/battle_cancel_skill_struct.h"
#include "protocol/battle_characterinformation_struct.h"
#include "protocol/battle_condition_damage_struct.h"
#include "protocol/battle_condition_notify_struct.h"
#include "protocol/battle_damage_struct.h"
#include "protocol/battle_gimmick_struct.h"
#include "protocol/battle_object_skill_struct.h"
#include "protocol/battle_skill_retarget_struct.h"
#include "protocol/battle_skill_struct.h"
#include "protocol/battle_skillaction_struct.h"
#include "protocol/battle_stack_fluctuation_struct.h"
#include "protocol/colosseum_create_character_struct.h"
#include "ui/features/colosseum/battle/UIColosseumCharacterTimer.h"
#include "world/objects/RemoteObjectController.h"
#include "world/states/ConditionController.h"

// What the server tells of those on the map. All that is told of somebody who isn't there yet waits for him.

namespace Norwend::Zoz {

using namespace Network::mission_protocol;

// The lookup given to news_ returns an object only if its RemoteCtrl exists and is ready; one that
// is found but still loading counts as absent. That is why the callbacks below use RemoteCtrl
// without a check. Handlers that call Find directly don't have this promise and must test it
// themselves.
ColosseumInventoryController::ColosseumInventoryController()
    : news_([this](std::uint32_t objectId) -> Ref<BattleObjectData> {
          const auto one = Find(objectId);
          return one && one->RemoteCtrl && one->RemoteCtrl->IsReady() ? one : nullptr;
      }) {
    using Server = Models::DispatcherClient;
    using Me = ColosseumInventoryController;
    On(&Server::B2C_colosseum_create_characters, &Me::SetObjectIDMatchingCardSlotNumber);
    On(&Server::B2C_response_start_character, &Me::StartCharacter);
    On(&Server::A2C_battle_pop_character, &Me::PopBattleCharacter);
    On(&Server::A2C_battle_pop_gimmick, &Me::PopBattleGimmicks);
    On(&Server::A2C_battle_move_notfiy, &Me::MoveCharacterMatchingObjectID);
    On(&Server::A2C_battle_move_cancel_notfiy, &Me::CancelMoveCharacterMatchingObjectID);
    On(&Server::A2C_battle_skillmove, &Me::UseSkillMoveMatchingObjectID);
    On(&Server::A2C_battle_skill_use, &Me::UseSkillCharacterMatchingObjectID);
    On(&Server::A2C_battle_skillaction, &Me::UseSkillActionMatchingObjectID);
    On(&Server::A2C_battle_skill_retarget, &Me::UpdateSkillTarget);
    On(&Server::A2C_battle_cancel_skill, &Me::CancelSkillActionMatchingObjectID);
    On(&Server::A2C_battle_update_skill, &Me::UpdateSkillMatchingObjectID);
    On(&Server::A2C_battle_damage, &Me::DamageMatchingObjectID);
    On(&Server::A2C_battle_condition_damage, &Me::ConditionDamageMatchingObjectID);
    On(&Server::A2C_battle_update_condition, &Me::UpdateCondition);
    On(&Server::A2C_battle_stack_fluctuation, &Me::StackFluctuation);
    On(&Server::A2C_battle_deadobject, &Me::DeadObjects);
    OnSetupReceiver();
    InitializeElixir();
}

// ---- Who comes

static battle_baseinformation_struct BaseOf(const colosseum_create_character_struct& record) {
    // The record has a single number for health, used for both hp and maxhp, so whoever comes this
    // way starts at full health.
    return {.battleobjectid = record.objectid,
            .teamid = record.teamid,
            .name = record.character.name,
            .hp = record.character.hp,
            .maxhp = record.character.hp,
            .position = record.position};
}

// Whom the player has put there stands there already. Where he only looks on, his side comes as the other one does.
void ColosseumInventoryController::SetObjectIDMatchingCardSlotNumber(const List<Created>& all) {
    // Only a real player's own cards are matched with characters that stand there already. Records
    // without a slot, those of the other team, and all records in a replay or for a watcher are
    // brought in as new objects.
    const auto& match = *ColosseumManager::GetInstance()->IDAndFlag;
    const bool plays = ColosseumManager::Role() == ColosseumManager::Viewer::Player;
    for (const Created& record : all) {
        if (plays && record.slot_id && record.teamid == match.TeamID) {
            // The same slot may have been used more than once, so one that has an ObjectID already
            // is passed over. If two stand there from slot 3 and the first has its id, the record
            // confirms the second. The break keeps one record from confirming several.
            for (const auto& one : CreatedCharacterInventory)
                if (one && one->CardSlotId == record.slot_id && !one->ObjectID) {
                    Confirm(*one, record);
                    break;
                }
        } else if (GimmickTableHelper::GetGimmickData(record.character.code)) {
            coming_.Add(record.objectid, BringGimmick(record.character.code, BaseOf(record), true));
        } else {
            coming_.Add(record.objectid, BringCharacter(record.character, ColosseumCharacter::LookOf(record.character),
                                                        BaseOf(record), record.slot_id));
        }
    }
}
// The cast gives null both for nobody and for an object of another type. In those cases, and when
// there is no timer yet, the id is kept in started_ so that the start isn't lost.
void ColosseumInventoryController::StartCharacter(std::uint32_t objectId) {
    const auto one = dynamic_cast<ColosseumObjectData*>(Find(objectId).Get());
    if (one && one->CharacterTimer)
        one->CharacterTimer->DeleteTimer(true);
    else
        started_.insert(objectId);
}
// These characters come from no card, so they carry no slot number, unlike those of
// SetObjectIDMatchingCardSlotNumber.
void ColosseumInventoryController::PopBattleCharacter(const List<battle_characterinformation_struct>& infos) {
    for (const auto& info : infos)
        coming_.Add(info.baseinformation.battleobjectid,
                    BringCharacter(ColosseumCharacter::ConvertStruct(info), ColosseumCharacter::LookOf(info),
                                   info.baseinformation, std::nullopt));
}
void ColosseumInventoryController::PopBattleGimmicks(const List<battle_gimmick_struct>& infos) {
    for (const auto& info : infos) {
        const auto& costume = info.override_costume;
        // A costume counts only if its charactercode is set. With charactercode 7 and gimmickcode
        // 9 the result is 9; with 7 and 0 it is 7; with charactercode 0 it is info.code, whatever
        // gimmickcode says.
        const std::uint64_t code = costume.gimmickcode ? costume.gimmickcode : costume.charactercode;
        coming_.Add(info.baseinformation.battleobjectid,
                    BringGimmick(costume.charactercode ? code : info.code, info.baseinformation, false));
    }
}

// ---- Ways

void ColosseumInventoryController::MoveCharacterMatchingObjectID(const List<Move>& moves) {
    // For somebody absent only the latest way is kept, as each one overwrites the one before.
    // Erasing the stop keeps a rule: a stop that lies beside a way is newer than it. Somebody who
    // is there but has no RemoteCtrl misses the message.
    for (const Move& move : moves)
        if (const auto one = Find(move.objectid); !one) {
            cancelDictionary_.erase(move.objectid);  // he walks again
            moveDictionary_[move.objectid] = move;
        } else if (one->RemoteCtrl) {
            one->RemoteCtrl->OnRecvMoveNotify(move.time, move.states, move.positions, true, false);
        }
}
// A stop that has to wait leaves the stored way alone, so both may be present for one id, the stop
// being the later.
void ColosseumInventoryController::CancelMoveCharacterMatchingObjectID(const List<MoveCancel>& stops) {
    for (const MoveCancel& stop : stops)
        if (const auto one = Find(stop.objectid); !one)
            cancelDictionary_[stop.objectid] = stop;
        else if (one->RemoteCtrl)
            one->RemoteCtrl->OnRecvMoveCancelNotify(stop.position);
}

// To somebody present this goes without states and with the fourth argument false, which sets it
// apart from an ordinary way. If it has to wait, that difference is lost.
void ColosseumInventoryController::UseSkillMoveMatchingObjectID(const List<Move>& moves) {
    for (const Move& move : moves)
        if (const auto one = Find(move.objectid); !one)
            MoveCharacterMatchingObjectID({move});  // it waits for him as any other way does
        else if (one->RemoteCtrl)
            one->RemoteCtrl->OnRecvMoveNotify(move.time, {}, move.positions, false, false);
}

// ---- Skills

void ColosseumInventoryController::UseSkillCharacterMatchingObjectID(const List<battle_skill_struct>& skills) {
    // The target is looked up inside the callback, at delivery, because he too may arrive in the
    // meantime. He may still be missing then, and null is passed on.
    news_.Tell(skills, &battle_skill_struct::objectid, [this](BattleObjectData& one, const auto& skill) {
        one.RemoteCtrl->OnRecvUseSkillNotify(skill, Find(skill.targetid).Get());
    });
}
void ColosseumInventoryController::UseSkillActionMatchingObjectID(const List<battle_skillaction_struct>& actions) {
    news_.Tell(actions, &battle_skillaction_struct::objectid, [this](BattleObjectData& one, const auto& action) {
        one.RemoteCtrl->OnRecvSkillAction(action, Find(action.targetid).Get());
    });
}
void ColosseumInventoryController::UpdateSkillTarget(const List<battle_skill_retarget_struct>& changes) {
    // The id lies inside skill_action, so the form of Tell that takes a list and a member can't be
    // used. The change is captured by value because the callback may run after the message is
    // gone.
    for (const auto& change : changes)
        news_.Tell(change.skill_action.objectid, [this, change](BattleObjectData& one) {
            const auto& [action, time] = change;
            one.RemoteCtrl->OnRecvSkillRetarget(action, Find(action.targetid).Get(), time);
        });
}
// Only the id is used: the request to cancel doesn't say which skill is meant.
void ColosseumInventoryController::CancelSkillActionMatchingObjectID(const List<battle_cancel_skill_struct>& skills) {
    news_.Tell(skills, &battle_cancel_skill_struct::objectid,
               [](BattleObjectData& one, const auto&) { one.RemoteCtrl->RequestCancelSkill(); });
}
void ColosseumInventoryController::UpdateSkillMatchingObjectID(const List<battle_object_skill_struct>& skills) {
    news_.Tell(skills, &battle_object_skill_struct::objectid, [](BattleObjectData& one, const auto& changed) {
        for (const auto& skill : changed.skill)
            one.OnRecvUpdateSkill(skill);
    });
}

// ---- Harm and help

void ColosseumInventoryController::DamageMatchingObjectID(const List<Damage>& damages) {
    constexpr int kDying = 15;
    // The damage reaches the controller before it is talked of, so the notices come after the
    // object has taken it.
    news_.Tell(damages, &Damage::targetobjectid, [](BattleObjectData& one, const Damage& damage) {
        one.RemoteCtrl->OnRecvDamageNotify(damage);
        FightNotices::TalkOfDamage(one, damage, kDying);
    });
}
void ColosseumInventoryController::ConditionDamageMatchingObjectID(
    const List<battle_condition_damage_struct>& damages) {
    news_.Tell(damages, &battle_condition_damage_struct::targetobjectid,
               [](BattleObjectData& one, const auto& damage) { one.RemoteCtrl->OnRecvConditionDamage(damage); });
}
// A condition keeps its length, whenever it has been copied; a replay has a clock of its own.
void ColosseumInventoryController::UpdateCondition(const List<battle_condition_notify_struct>& updates) {
    // Times are moved by the span between copying and now. Copied at 1000, started at 900 and
    // expiring at 1500, a condition that arrives at 5000 gets 4900 and 5500: its length stays 600,
    // with 500 left. This is done on arrival and not in the callback, so time spent waiting in
    // news_ does count against the condition.
    const std::uint64_t now = ColosseumManager::Now().ConvertToServerTime();
    auto current = updates;
    for (auto& update : current)
        for (auto& condition : update.update_conditions) {
            condition.started_at += now - condition.copied_at;
            // Zero means no end. Adding the span to it would turn it into a real time and let the
            // condition run out.
            if (condition.expired_at)  // else it stays until it is taken away
                condition.expired_at += now - condition.copied_at;
        }
    news_.Tell(current, &battle_condition_notify_struct::objectid, [](BattleObjectData& one, const auto& update) {
        // The lookup of news_ vouches for RemoteCtrl only, so ConditionCtrl needs its own check,
        // here and in StackFluctuation.
        if (one.ConditionCtrl)
            one.ConditionCtrl->OnRecvUpdateCondition(update);
    });
}
void ColosseumInventoryController::StackFluctuation(const List<battle_stack_fluctuation_struct>& changes) {
    news_.Tell(changes, &battle_stack_fluctuation_struct::targetobjectid,
               [](BattleObjectData& one, const auto& change) {
                   if (one.ConditionCtrl)
                       one.ConditionCtrl->StackFluctuation(change.condition, change.fluctuation);
               });
}
// An unknown id is remembered in dead_. Somebody who is found but still loading gets his death
// through news_, as he does his damage.
void ColosseumInventoryController::DeadObjects(const List<std::uint32_t>& objectIds) {
    for (const std::uint32_t id : objectIds)
        if (const auto one = Find(id); !one)
            dead_.insert(id);
        else
            news_.Tell(id, [](BattleObjectData& dying) {
                // He may have died already by the time this is delivered, or be reported twice;
                // the check keeps Dead from running again. The position is read at delivery, so he
                // falls where he stands then.
                if (!dying.IsDead())
                    dying.RemoteCtrl->Dead(dying, dying.CollisionRootTransform().Position());
            });
}

}  // namespace Norwend::Zoz
