/*
 * Turns what the server tells of other players, avatar NPCs, NPCs and monsters into characters of
 * the field, then moves, changes and removes them. While somebody plays, a report has to pass
 * IsNew and goes into one of three queues that OnUpdate steps; after its waits a making asks
 * IsWanted again, and Enter puts the finished character into the field. Paths, states, targets and
 * looks told of somebody who isn't there yet are kept under his object id until he is. Leaving
 * puts the id into removed_, which blocks older lists and makings under way until a new report
 * takes it out.
 */
#include "ObjectsInView.h"

#include "app/GameMainObject.h"
#include "app/GraphicsConfig.h"
#include "characters/looks/CharacterObjectRootController.h"
#include "characters/looks/FieldMobCharacter.h"
#include "characters/looks/FieldPlayerCharacters.h"
#include "characters/parts/MobPartObjectController.h"
#include "core/FrameBudget.h"
#include "engine/Log.h"
#include "engine/Rendering.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "field/blocks/BlockArt.h"
#include "field/blocks/BlockManager.h"
#include "field/managers/RaidManager.h"
#include "field/scene/FieldFishing.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldServants.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarpPointData.h"
#include "models/login/UserInfoModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/map/WarpPointModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/block_move_stop_struct.h"
#include "protocol/blockobject_change_state_struct.h"
#include "protocol/blockobject_position_struct.h"
#include "protocol/enum_baseobject_type.h"
#include "ui/features/sharing/UISnsPhotoModeWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "world/effects/EffectTransformController.h"
#include "world/objects/AnotherPlayerFieldData.h"
#include "world/objects/AvatarNpcFieldData.h"
#include "world/objects/MobFieldData.h"
#include "world/objects/NpcFieldData.h"
#include "world/objects/Places.h"
#include "world/objects/RemoteObjectController.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using Kind = enum_baseobject_type;

// The field is kept by reference and has to outlive this object. Nothing is asked of the server
// here: the handlers tied below are called as the messages come in, in whatever order, so they
// have to cope with an id that isn't in the field yet.
ObjectsInView::ObjectsInView(FieldManager& field) : field_(field) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_area_pop_player, &ObjectsInView::OnRecvAreaPopPlayer);
    On(&Server::A2C_block_pop_object, &ObjectsInView::OnRecvBlockPopObject);
    On(&Server::A2C_block_pop_avatar_object, &ObjectsInView::OnRecvPopAvatarObject);
    On(&Server::A2C_block_move_notfiy, &ObjectsInView::OnRecvMoveNotify);
    On(&Server::A2C_block_update_position, &ObjectsInView::OnRecvUpdatePosition);
    On(&Server::A2C_block_move_stop, &ObjectsInView::OnRecvMoveStopNotify);
    On(&Server::A2C_block_remove_object, &ObjectsInView::OnRecvBlockRemoveObject);
    On(&Server::A2C_block_remove_objects, &ObjectsInView::OnRecvBlockRemoveObjects);
    On(&Server::A2C_blockobject_change_state, &ObjectsInView::OnUpdateBlockObject);
    // Heard from the field and not from the remove message, because characters are also taken away
    // without one, as in RequestDestoryCharacters.
    field_.OnDeleteObject.Add(this, &ObjectsInView::OnDeleteObject);
    Models::WarpPointModel::Get().OnReceiveAddWarpPoint.Add(this, &ObjectsInView::OnWarpPostAddNotify);
}

// Forgets who is still to be made and what was told of them, but doesn't touch characters already
// in the field. It has to run before the lists of the next place are read: afterwards it would
// drop what they have queued, and an id left in removed_ would make IsNew refuse somebody who
// stands in the new list.
void ObjectsInView::Clear() {
    anotherPlayers_.Clear();
    blockObjects_.Clear();
    avatarNpcs_.Clear();
    removed_.clear();
    temporaryMoves_.clear();
    changes_.clear();
    // The list belongs to the field, but OnUpdateBlockObject fills it together with
    // unusedStateTargets_, so the two are emptied together.
    field_.UnusedNewStateList.clear();
    unusedStateTargets_.clear();
}

void ObjectsInView::OnUpdate() {
    const auto& self = field_.Self;
    if (!self)
        return;
    // The queues stand still while the field loads, so what was queued during the loading begins
    // here afterwards. Looks that wait for a character are tried again each time.
    if (self->IsEnable && !field_.IsFieldLoading) {
        blockObjects_.Step();
        anotherPlayers_.Step();
        avatarNpcs_.Step();
        ChangeLooks();
    }
    if (self->IsEnable)
        UpdateStackCheck();
    // Counts calls and not seconds: with a setting of 30 the view is looked at on the 30th call.
    // UpdateCharacterView sets the count back to 0 itself, so a call from elsewhere puts off the
    // next one here.
    if (++characterUpdateFixTime_ >= field_.ManagerInfo.CharaViewUpdateFixTime)
        UpdateCharacterView();
}

// ---- Who is to be made

ObjectsInView::Place ObjectsInView::PlayersPlace() {
    // Taken when a making begins and handed to IsWanted later, to notice that the player has gone
    // elsewhere in between.
    const auto& user = Models::UserInfoModel::Get();
    return {user.MasterAreaCode(), user.MasterAreaId, user.MasterAreaBlock};
}
// It may have left meanwhile, or the player.
bool ObjectsInView::IsWanted(const BaseInformation& info, const Place& began) const {
    const auto& user = Models::UserInfoModel::Get();
    // Two places have to match: the one the object was reported in and the one where the making
    // began. If the player walks into another block during a preload, the second no longer fits
    // and the making ends without a character.
    return !removed_.contains(info.objectid) && !field_.FindCharacter(info.objectid) &&
           user.IsSameAreaBlock(began.areaCode, info.position.areaid, info.position.blockid) &&
           user.IsSameAreaBlock(began.areaCode, began.areaId, began.block);
}

// The list of a place is older than what has been told since: who has left comes back only when he is reported anew.
bool ObjectsInView::IsNew(std::uint32_t objectId) const {
    if (!objectId)
        Log::Warning("an object of the field without an id");
    // The queues are asked as well as the field, since somebody may wait there for many frames
    // before FindCharacter knows him. Without that a second report in the meantime would make him
    // twice.
    return objectId && !removed_.contains(objectId) && !field_.FindCharacter(objectId) &&
           !anotherPlayers_.Contains(objectId) && !blockObjects_.Contains(objectId) && !avatarNpcs_.Contains(objectId);
}

void ObjectsInView::CreateAreaBlockAnotherPlayer(const Players& infos) {
    // Unlike OnRecvAreaPopPlayer this leaves removed_ alone, so a player who left after the list
    // was written isn't brought back by it.
    for (const auto& info : infos)
        if (const auto id = info.displayinfo.blockobject.baseinformatin.objectid; IsNew(id))
            anotherPlayers_.Add(id, CreateAnotherPlayer(info));
}
void ObjectsInView::OnRecvAreaPopPlayer(const Players& another) {
    // A fresh report outweighs an earlier leaving, so the ids come out of removed_ first;
    // otherwise IsNew would refuse whoever returns.
    for (const auto& info : another)
        removed_.erase(info.displayinfo.blockobject.baseinformatin.objectid);
    CreateAreaBlockAnotherPlayer(another);
}
void ObjectsInView::OnRecvBlockPopObject(const Inhabitants& blockobjects) {
    // Without a self player the distance is taken from the largest float on each axis, so that no
    // newcomer counts as near.
    constexpr float kNobodyNear = std::numeric_limits<float>::max();
    const Vector3 from =
        field_.Self ? field_.Self->GetObject().Position() : Vector3(kNobodyNear, kNobodyNear, kNobodyNear);
    for (const auto& info : blockobjects) {
        const auto id = info.baseinformatin.objectid;
        removed_.erase(id);
        if (IsNew(id))
            blockObjects_.Add(id, CreateBlockObject(info, from, true));
    }
}
void ObjectsInView::OnRecvPopAvatarObject(const AvatarNpcs& infos) {
    for (const auto& info : infos) {
        const auto id = info.base_info.baseinformatin.objectid;
        removed_.erase(id);
        if (IsNew(id))
            avatarNpcs_.Add(id, CreateAvatarNpc(info));
    }
}

// ---- How they are made

void ObjectsInView::Enter(FieldObjectData& one) {
    // The steps shared by all kinds. RemoteCtrl is set before the character joins the list,
    // because from then on the move handlers find it there and pass over whoever has no
    // RemoteCtrl. The start position comes from BaseInfo, so a held back position has to be
    // written into the info before the character is made.
    one.RemoteCtrl = one.GetObject().Require<RemoteObjectController>();
    one.IsEnable = true;
    field_.AddCharacterList(one);
    FieldScene::SetUpStartPosition(one, one.BaseInfo().position.position);
    field_.MakeFieldCharacterUI(one);
}

Routine ObjectsInView::CreateAnotherPlayer(field_another_playerinformation_struct info) {
    // The routine owns its copy of info, so this reference stays good across the waits below, when
    // the list from the message may be long gone.
    auto& base = info.displayinfo.blockobject.baseinformatin;
    const Place began = PlayersPlace();
    if (!IsWanted(base, began))
        co_return;
    co_await FieldAnotherPlayerCharacter::PreloadAsync(info);
    // The order of the two tests matters: for somebody no longer wanted the wait ends at once and
    // TakeTurn isn't called, so he uses up no turn. As the wait ends for either reason, IsWanted
    // is asked once more below.
    co_await Until([&] { return !IsWanted(base, began) || anotherPlayers_.TakeTurn(); });
    if (!IsWanted(base, began))
        co_return;
    // Read after the last wait, so that what was told during the preload counts too. The entry is
    // used up by this; from now on moves go straight to the character.
    base.position.position = GetTemporaryMovePosition(base.objectid, base.position.position);
    // A target that came with a later change of state replaces the one in the report, which is
    // older.
    if (const auto target = unusedStateTargets_.extract(base.objectid))
        info.displayinfo.blockobject.state_target_objectid = target.mapped();
    auto& player = FieldAnotherPlayerCharacter::MakePlayerCharacter(info);
    field_.characterRoot->AddPlayerCharacter(player.GetObject());
    Enter(player);
    player.SetPlayerLayer();
    field_.MakeCharacterIndicator(player);
    // Decides at once whether he is near enough to be seen, instead of at the next regular look
    // some frames later.
    UpdateCharacterView();
    field_.Norwends->ShowAnotherNorwend(base.objectid, info.norwendinfo);
    field_.Servants->ShowServant(base.objectid, info.servantinfo);
}

Routine ObjectsInView::CreateAvatarNpc(block_avatar_object_struct info) {
    auto& base = info.base_info.baseinformatin;
    const Place began = PlayersPlace();
    if (!IsWanted(base, began))
        co_return;
    // CreateAreaAvatarNpc also waits for this routine directly, without the queue, so the player
    // may have left or the NPC been removed by the time the preload is done.
    co_await FieldAvatarNpcCharacter::PreloadAsync(info);
    if (!IsWanted(base, began))
        co_return;
    base.position.position = GetTemporaryMovePosition(base.objectid, base.position.position);
    auto& npc = FieldAvatarNpcCharacter::MakePlayerCharacter(info);
    field_.characterRoot->AddPlayerCharacter(npc.GetObject());
    Enter(npc);
    npc.SetPlayerLayer();
    // Players take their turn before they are made, while avatar NPCs and block objects tell their
    // queue afterwards. Whoever is given up on the way tells it nothing.
    avatarNpcs_.OnMade();
}

Routine ObjectsInView::CreateBlockObject(blockobject_struct info, Vector3 rangeTargetPosition, bool isAdvent) {
    const Place began = PlayersPlace();
    const std::uint32_t holder = info.baseinformatin.modelsocket.parentobjectid;
    // A parent id of 0 means that it hangs on nobody, and then just the root has to be shown.
    // Otherwise the holder must be in the field first, because PutBlockObject uses it without
    // asking whether it was found.
    co_await Until([&] { return (!holder || field_.FindCharacter(holder)) && field_.characterRoot->IsShown(); });
    if (!IsWanted(info.baseinformatin, began))
        co_return;
    PutBlockObject(info, rangeTargetPosition, isAdvent);
    blockObjects_.OnMade();
}

// Runs through without a wait, so the caller's checks still hold inside. Objects of other types
// than NPC, monster and raid are passed over, and so is one for which MakeCharacter gives nothing;
// neither reaches Enter.
void ObjectsInView::PutBlockObject(blockobject_struct info, Vector3 rangeTargetPosition, bool isAdvent) {
    auto& base = info.baseinformatin;
    auto& root = *field_.characterRoot;
    if (base.type == Kind::npccharacter) {
        auto* npc = FieldNpcCharacter::MakeCharacter(info, rangeTargetPosition);
        if (!npc)
            return;
        root.AddTalkNpcCharacter(npc->GetObject());
        Enter(*npc);
        npc->SetNpcLayer();
    } else if (base.type == Kind::monstercharacter || base.type == Kind::raid) {
        // Monsters and raids start where they were last told to be. An NPC stands where the report
        // puts it, whatever move is held for it.
        base.position.position = GetTemporaryMovePosition(base.objectid, base.position.position);
        auto* mob = FieldMobCharacter::MakeCharacter(info, rangeTargetPosition);
        if (!mob)
            return;
        // A part hangs on its holder and so isn't added to the lists of the root, where it would
        // count as a monster of its own.
        if (mob->MobPartObjectCtrl)
            mob->MobPartObjectCtrl->SetParent(*field_.FindCharacter(base.modelsocket.parentobjectid));
        else if (base.type == Kind::raid)
            root.AddRaidCharacter(mob->GetObject());
        else
            root.AddMobCharacter(mob->GetObject());
        Enter(*mob);
        mob->SetMobLayer();
        // Hidden before it gets its first state, so that it isn't seen standing there before its
        // arrival is played.
        if (isAdvent) {
            mob->StateCtrl->HideStateCharacter(true);
            mob->StateCtrl->FirstState = ObjectState::OBJECT_STATE::ADVENT;
        }
    }
}

// ---- While a place is being loaded

Routine ObjectsInView::CreateAreaBlockNpc(Inhabitants blockobjects, Vector3 rangeTargetPosition, bool isAdvent) {
    // Spreads the work over frames: when the budget is spent the routine goes on in the next frame
    // with a new one. The list is its own copy, as it has to last through these waits.
    FrameBudget budget;
    for (const auto& info : blockobjects) {
        const auto& base = info.baseinformatin;
        if (!IsNew(base.objectid))
            continue;
        // Nobody waits for plain monsters, nor for a part whose holder may come later.
        if ((base.type == Kind::monstercharacter && info.eventarg.empty()) || base.modelsocket.parentobjectid)
            blockObjects_.Add(base.objectid, CreateBlockObject(info, rangeTargetPosition, isAdvent));
        else
            PutBlockObject(info, rangeTargetPosition, isAdvent);
        if (budget.IsSpent()) {
            co_await NextFrame();
            budget = FrameBudget();
        }
    }
    // Done after the loop because the first of the list may look at the fifth, who doesn't exist
    // until then. Those who went into the queue may still be missing and are left as they are.
    FaceTargets(blockobjects);
}

void ObjectsInView::FaceTargets(const Inhabitants& blockobjects) {
    for (const auto& info : blockobjects) {
        const auto one = field_.FindCharacter(info.baseinformatin.objectid),
                   target = field_.FindCharacter(info.state_target_objectid);
        // Without both characters there is no angle, and whoever is concerned keeps the direction
        // he was made with. An angle therefore also proves that one was found, which the next line
        // relies on.
        const auto yaw =
            one && target ? Places::Yaw(one->GetObject().Position(), target->GetObject().Position()) : std::nullopt;
        if (yaw && one->StateCtrl)
            one->StateCtrl->SetFreeRotateAngle(*yaw);
    }
}

Routine ObjectsInView::CreateAreaAvatarNpc(AvatarNpcs infos) {
    constexpr double cCreateAvatarNpcLimitSeconds = 15;
    const double began = Time::UnscaledNow();
    FrameBudget budget;
    for (const auto& info : infos) {
        const std::uint32_t id = info.base_info.baseinformatin.objectid;
        if (!IsNew(id))
            continue;
        // The time is looked at before a making, not during it, and isn't slowed with the game. If
        // the seventh is done after 15.2 seconds, the eighth and those after it go into the queue,
        // and whoever waits for this routine isn't held up by them.
        if (Time::UnscaledNow() - began > cCreateAvatarNpcLimitSeconds)
            avatarNpcs_.Add(id, CreateAvatarNpc(info));
        else
            co_await CreateAvatarNpc(info);
        if (budget.IsSpent()) {
            co_await NextFrame();
            budget = FrameBudget();
        }
    }
}

// ---- How they look

void ObjectsInView::ChangeLook(std::uint32_t objectId, Look look, const Callback<>& change) {
    // A newer change of the same kind replaces the waiting one. Two changes of Character and one
    // of Servant told during the loading end in two calls, the second Character and the Servant.
    changes_[objectId][look] = change;
    ChangeLooks();
}
void ObjectsInView::ChangeLooks() {
    // The map is emptied before the loop, so a change that calls ChangeLook itself writes into a
    // fresh map and not into the one being walked through. Whoever can't be changed yet is put
    // back. For one object the order is Character, Norwend, Servant.
    for (auto& [id, changes] : std::exchange(changes_, {})) {
        if (field_.IsFieldLoading || !field_.FindCharacter(id))
            changes_[id] = std::move(changes);
        else
            for (const auto& [look, change] : changes)
                change();
    }
}

// ---- Where they go

vector3_direction_struct ObjectsInView::GetTemporaryMovePosition(std::uint32_t objectId, const Point& now) {
    // Takes the entry out, so it serves once. Of a path just the end counts, while the direction
    // stays that of the report: with (1,0,2) and (4,0,6) held and a direction of 90, the result is
    // (4,0,6) and 90.
    const auto held = temporaryMoves_.extract(objectId);
    if (!held || held.mapped().positions.empty())
        return now;
    const auto& last = held.mapped().positions.back();
    return {last.x, last.y, last.z, now.direction};
}

void ObjectsInView::OnRecvMoveNotify(const std::vector<block_move_struct>& moves) {
    for (const auto& move : moves) {
        const auto one = field_.FindCharacter(move.objectid);
        if (!one) {
            // Replaces what was held for him before, so the newest path wins.
            temporaryMoves_[move.objectid] = move;
        } else if (one->RemoteCtrl && !move.positions.empty()) {
            one->RemoteCtrl->IsUseCollision = true;
            one->RemoteCtrl->OnRecvMoveNotify(move.time, {}, move.positions, true, false);
        }
    }
}

// Whoever has fallen far behind jumps most of the way.
void ObjectsInView::OnRecvUpdatePosition(const std::vector<blockobject_position_struct>& moves) {
    const auto& tuning = field_.ManagerInfo;
    for (const auto& move : moves) {
        const auto one = field_.FindCharacter(move.objectid);
        const Vector3 target = NetworkManager::s3cVector(move.position);
        // An update for somebody who isn't there is dropped and not kept as a path would be. A
        // target that is no number is dropped too, or it would end up in his position.
        if (!one || !one->RemoteCtrl || !Places::IsNumber(target))
            continue;
        Vector3 from = one->GetObject().Position();
        // The setting is compared with the square of the distance. With 100 for
        // AnotherPlayerWarpLength and 2 for AnotherPlayerWarpMovePower, somebody at (0,0,0) with
        // the target (0,0,20) has 400, is put at (0,0,18) and walks the last 2.
        if ((target - from).SquaredLength() >= tuning.AnotherPlayerWarpLength) {
            from = target - Places::Direction(from, target).Flat() * tuning.AnotherPlayerWarpMovePower;
            one->GetObject().SetPosition(from);
        }
        // AnotherPlayerMoveSpeed is used as a duration: 0.5 sets the arrival 500 after the present
        // server time, however long the way is.
        const auto time =
            one->NowTime().ConvertToServerTime() + static_cast<std::uint64_t>(tuning.AnotherPlayerMoveSpeed * 1000);
        one->RemoteCtrl->IsUseCollision = false;
        one->RemoteCtrl->OnRecvMoveNotify(
            time, {}, {NetworkManager::c3sVector(from), NetworkManager::c3sVector(target)}, true, false);
        field_.Fishing->Characters.OnCheckFishCharacterMoved(move.objectid);  // who walks fishes no more
    }
}

void ObjectsInView::OnRecvMoveStopNotify(const std::vector<block_move_stop_struct>& moves) {
    for (const auto& move : moves) {
        const auto& point = move.position;
        const auto one = field_.FindCharacter(move.objectid);
        // Kept as a path of one point, so that GetTemporaryMovePosition finds the stop as its end.
        // It also replaces a longer path told before, which he no longer walks to its end.
        if (!one)
            temporaryMoves_[move.objectid] = {.objectid = move.objectid, .positions = {{point.x, point.y, point.z}}};
        else if (one->RemoteCtrl)
            one->RemoteCtrl->OnRecvMoveCancelNotify(point);
    }
}

// ---- How they leave

void ObjectsInView::OnRecvBlockRemoveObjects(const std::vector<std::uint32_t>& objectIds) {
    for (const std::uint32_t id : objectIds)
        OnRecvBlockRemoveObject(id);
}
void ObjectsInView::OnRecvBlockRemoveObject(std::uint32_t objectId) {
    // While the raid manager says that this one is leaving, nothing is touched here and its id
    // doesn't enter removed_.
    if (const auto raid = RaidManager::GetInstance(); raid && raid->IsLeaving(objectId))
        return;
    for (auto* queue : {&anotherPlayers_, &blockObjects_, &avatarNpcs_})
        queue->Remove(objectId);
    // Noted even if nobody with this id was ever made: a list read later or a making under way may
    // still name him. What was held for him goes as well, so that it can't be applied if he
    // returns.
    removed_.insert(objectId);
    temporaryMoves_.erase(objectId);
    changes_.erase(objectId);
    field_.UnusedNewStateList.erase(objectId);
    unusedStateTargets_.erase(objectId);
    field_.RequestDestoryCharacter(objectId);
}

void ObjectsInView::OnDeleteObject(FieldObjectData& one) {
    field_.Norwends->DestroyNorwend(one.ObjectID);
    field_.Servants->DestroyServant(one.ObjectID);
    if (auto* mob = dynamic_cast<MobFieldData*>(&one))
        mob->OnRecycleState();  // others of its kind may take its models
}

void ObjectsInView::RequestDestoryCharacters(bool self, bool otherPlayer, bool mob, bool npc) {
    // The ids are gathered first, as a request may change CharacterList while it is being walked
    // through. The first kind that fits decides, so the self player goes by self alone. The ids
    // don't enter removed_, so the same objects can be made again from a list.
    std::vector<std::uint32_t> leaving;
    for (const auto& [id, one] : field_.CharacterList)
        if (one && (one->IsSelf() ? self : one->IsNpc() ? npc : one->IsMob() ? mob : one->IsAnother() && otherPlayer))
            leaving.push_back(id);
    if (self)
        field_.Self = nullptr;
    for (const std::uint32_t id : leaving)
        field_.RequestDestoryCharacter(id);
}

// ---- What they do

void ObjectsInView::OnUpdateBlockObject(const std::vector<blockobject_change_state_struct>& changes) {
    for (const auto& change : changes) {
        const auto one = field_.FindCharacter(change.objectid);
        if (!one) {
            // Later changes overwrite earlier ones. The state waits in the field's list, and the
            // target waits here until CreateAnotherPlayer picks it up.
            field_.UnusedNewStateList[change.objectid] = change.newstate;
            unusedStateTargets_[change.objectid] = change.statetarget;
            continue;
        }
        one->SetBlockObjectState(change.newstate);
        if (auto* player = dynamic_cast<AnotherPlayerFieldData*>(one.Get()))  // a tap on him leads to whom he fights
            player->PlayerInfo.displayinfo.blockobject.state_target_objectid = change.statetarget;
    }
}

Ref<MobFieldData> ObjectsInView::GetMobFieldData(std::uint32_t npcIndex) const {
    // An index of 0 finds nobody, even if a monster has 0 there itself.
    for (const auto& [id, one] : field_.CharacterList)
        if (auto* mob = dynamic_cast<MobFieldData*>(one.Get());
            mob && npcIndex && mob->BlockNpcTableIndex() == npcIndex)
            return mob;
    return nullptr;
}

void ObjectsInView::OnWarpPostAddNotify(const NorwendData::WarpPointData& point) {
    for (const auto& [id, one] : field_.CharacterList)
        if (auto* npc = dynamic_cast<NpcFieldData*>(one.Get());
            npc && npc->IsNorwendPost && npc->WarpPointId == point.id) {
            // His own walking is stopped before the automatic one is asked for; the other way
            // round the stop could end the walk just begun. The return ends the search at the
            // first matching post.
            FieldManager::ForceSelfMoveStop(false);
            Models::AutoMoveModel::Get().RequestAutoMove(*npc, false);
            return npc->StartWarpPointOpenAction();
        }
}

// ---- Now and then

void ObjectsInView::UpdateCharacterView() {
    // Set back before the early return, so during a picture the next try comes after a full
    // interval and not in the next frame.
    characterUpdateFixTime_ = 0;
    if (!field_.Self || UISnsPhotoModeWindow::IsPhotoMode())  // nobody comes or goes in the middle of a picture
        return;
    const float limit = GraphicsConfig::GetViewLimitAnotherPlayer();
    const Vector3 here = field_.Self->GetObject().Position();
    for (const auto& [id, one] : field_.CharacterList) {
        if (!one || !one->IsAnother())
            continue;
        const auto* player = dynamic_cast<const AnotherPlayerFieldData*>(one.Get());
        const bool isVisible =
            !(player && player->IsLeftOut) && (one->GetObject().Position() - here).SquaredLength() <= limit * limit;
        // The exchange stores the new value and gives the old one. Seen before and now: nothing to
        // do. Newly near: all is switched on. Out of sight: it is switched off on every pass, so
        // what he has put on since is hidden too.
        if (std::exchange(one->IsVisibleInField, isVisible) && isVisible)
            continue;  // some of what it wears may be hidden for another reason
        for (auto* renderer : one->GetObject().FindAllBelow<Renderer>(true))
            renderer->SetEnabled(isVisible);
        for (const auto& effect : one->AttachedEffectTransformCtrl)
            if (effect)
                effect->SetTemporaryHide(!isVisible);
    }
    field_.Fishing->Characters.UpdateOtherFishCharacter();
}

void ObjectsInView::UpdateStackCheck() {
    constexpr float cStackCheckInterval = 1, cStackCheckHeight = -150;
    // Counts down to the next check. OnUpdate has made sure that Self is there, which the check
    // below relies on.
    stackCheckTime_ -= Time::Delta();
    if (stackCheckTime_ >= 0)
        return;
    stackCheckTime_ = cStackCheckInterval;
    // Asked at a height of -150 or below, and not while a dialog is open, or a new question would
    // be opened on top each second.
    if (field_.Self->GetObject().Position().y <= cStackCheckHeight && !CommonDialogManager::IsCommonDialogOpened())
        CommonDialogManager::Open_YesNo(TextOf("DIC_STACK_CHECK_HEIGHT_ESC_DIALOG"),
                                        {this, &ObjectsInView::AskForRescue});
}
bool ObjectsInView::SendRescue() {
    return !GameMainObject::IsOfflineMode() && Send([](Models::SenderClient& sender) { sender.debugcommand("esc"); });
}
void ObjectsInView::AskForRescue() {
    constexpr float cStackCheckRespons = 3;
    // Three seconds instead of one until the next check, so that the server has time to move the
    // player before he is asked again.
    stackCheckTime_ = cStackCheckRespons;
    SendRescue();
    if (const auto blocks = BlockManager::GetInstance())
        blocks->Art->ForceReloadData = true;  // it may have had a hole
}

}  // namespace Norwend::Zoz
