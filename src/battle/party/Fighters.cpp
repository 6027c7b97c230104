/*
 * Makes the objects of a battle from the server's records and holds back what is told of an object
 * until it is there. While the battle is built, the block routines await most of the making
 * themselves; what comes later runs through the queues that OnUpdate steps. Monsters, gimmicks and
 * norwends are preloaded, checked with IsNew, made, hidden until their advent, and then handed to
 * Enter, which puts them into the battle's list. Health and moves that came too early lie in maps
 * by object id and are taken out in Enter and StartEarlyMove, deaths wait for PlayDeath, and whole
 * calls wait in News.
 */
#include "Fighters.h"

#include <algorithm>

#include "battle/party/BattleCourse.h"
#include "battle/party/BattleManager.h"
#include "battle/party/BattleMarkers.h"
#include "battle/party/BattlePlayers.h"
#include "battle/party/FightNotices.h"
#include "battle/party/GimmickBattleData.h"
#include "battle/party/MobBattleData.h"
#include "battle/party/NorwendBattleData.h"
#include "battle/party/PlayerBattleData.h"
#include "characters/looks/BattleCharacters.h"
#include "characters/looks/BattleNorwendCharacter.h"
#include "characters/looks/CharacterObjectRootController.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "characters/parts/MobPartObjectController.h"
#include "core/FrameBudget.h"
#include "core/Utility.h"
#include "core/constants/CharacterMaterialColorID.h"
#include "engine/Log.h"
#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "masterdata/BattleItemData.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/MOB_TYPE.h"
#include "masterdata/MobData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Maps.h"
#include "protocol/DispatcherClient.h"
#include "ui/features/battle/UIBattleMarks.h"
#include "world/objects/RemoteObjectController.h"
#include "world/states/ConditionController.h"
#include "world/states/ObjectStateController.h"

using namespace Norwend;
using namespace Norwend::Zoz;
using ObjectState::OBJECT_STATE;

// News is declared before battle_ and so is built before it. That does no harm, because the lambda
// reads battle_ only when somebody is looked up, which the constructor of News doesn't do.
Fighters::Fighters(BattleManager& battle)
    : News([this](std::uint32_t objectId) { return FindReady(objectId); }), battle_(battle) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_battle_pop_character, &Fighters::OnRecvPopCharacter);
    On(&Server::A2C_battle_pop_monster, &Fighters::OnRecvPopMonster);
    On(&Server::A2C_battle_pop_gimmick, &Fighters::OnRecvPopGimmick);
    On(&Server::A2C_battle_pop_item, &Fighters::OnRecvPopItem);
    On(&Server::A2C_battle_remove_item, &Fighters::OnRecvRemoveItem);
    battle_.OnDeleteObject.Add(this, &Fighters::OnDeleteObject);
}

// The queues go before the news, so that whoever becomes ready in a step hears what waits for him
// in the same frame.
void Fighters::OnUpdate() {
    characters_.Step();
    others_.Step();
    News.OnUpdate();
}
// itemLooks_ is left as it is: the things made from its rows keep pointers to them.
void Fighters::Clear() {
    characters_.Clear();
    others_.Clear();
    // The map is emptied before the first deletion, so that whatever a deletion sets off can't
    // change the map this loop walks over.
    for (const auto& [id, item] : std::exchange(items_, {}))
        if (item)
            item->DeleteThisObject();
    News.Clear();
    moves_.clear();
    health_.clear();
    dead_.clear();
    parts_.clear();
    if (const auto marks = UIBattleMarks::GetInstance())
        marks->Clear();
}

// Should he come back, he hears nothing of before.
void Fighters::Remove(std::uint32_t objectId) {
    // The queues come first, so that no routine still under way makes him after the rest about him
    // is forgotten.
    characters_.Remove(objectId);
    others_.Remove(objectId);
    News.Forget(objectId);
    moves_.erase(objectId);
    health_.erase(objectId);
    std::erase(dead_, objectId);
    battle_.RequestDestoryCharacter(objectId);
}

// ---- What all kinds share

// 0 is nobody, and whoever comes twice is there already.
bool Fighters::IsNew(std::uint32_t objectId) const {
    // Only characters_ is asked. Characters are checked before they are queued, but monsters,
    // gimmicks and norwends call this from inside their own routine, where an id found in others_
    // could be the caller's own.
    const bool isThere = battle_.GetBattleData(objectId) || characters_.Contains(objectId);
    if (!objectId)
        Log::Warning("an object of the battle without an id");
    else if (isThere)
        Log::Warning("the battle has an object " + std::to_string(objectId) + " already");
    return objectId && !isThere;
}

// Somebody unknown and somebody not ready both give null, so News and PlayDeath go on waiting in
// either case. An object without a RemoteCtrl counts as ready.
Ref<BattleObjectData> Fighters::FindReady(std::uint32_t objectId) const {
    const auto one = battle_.GetBattleData(objectId);
    return one && (!one->RemoteCtrl || one->RemoteCtrl->IsReady()) ? one : nullptr;
}

// Callers set IsSummon and SummonParentObjectId before this, since the count at the end reads
// them. StartEarlyMove comes after it, because it needs the RemoteCtrl that is set here.
void Fighters::Enter(BattleObjectData& one) {
    one.RemoteCtrl = one.GetObject().Require<RemoteObjectController>();
    one.IsEnable = true;
    // Health told early replaces what the record brought: with 100 in the record and 40 kept, he
    // enters with 40. extract also takes the entry out, so it can't be used for a later object of
    // the same id.
    if (const auto left = health_.extract(one.ObjectID))
        one.SetNowHp(static_cast<std::int32_t>(left.mapped()));
    // The summons are counted from the battle's list, so he has to be in it before the count is
    // raised.
    battle_.AddCharacterList(one);
    if (one.IsSummon)
        UpdateSummonCharacterCount(one);
}
static void Mark(BattleObjectData& one) {
    if (const auto marks = UIBattleMarks::GetInstance())
        marks->Follow(one);
}
// Reads IsSummon, which has to be set by then: a summoned monster gets POP_ADVENT, a summoned
// gimmick ADVENT.
void Fighters::HideUntilAdvent(BattleObjectData& one) {
    one.StateCtrl->HideStateCharacter(true);
    const bool isCalled = one.IsSummon && !one.IsGimmick();  // things have no such state
    one.StateCtrl->FirstState = isCalled ? OBJECT_STATE::POP_ADVENT : OBJECT_STATE::ADVENT;
}

// Called after SetUpStartPosition, or the start position would overwrite the place the kept move
// leads to. Without a kept move nothing happens.
void Fighters::StartEarlyMove(BattleObjectData& one) {
    if (const auto early = moves_.extract(one.ObjectID))
        one.RemoteCtrl->OnRecvMoveNotify(early.mapped().time, early.mapped().states, early.mapped().positions, true,
                                         false);
}

void Fighters::OnDeleteObject(BattleObjectData& one) {
    if (one.IsSummon)
        UpdateSummonCharacterCount(one);
}
// The number is counted anew each time instead of being kept, so it can't drift. Two living
// summons and a dead one of the same parent give 2. Nothing is raised when the parent is gone or
// isn't the player's own.
void Fighters::UpdateSummonCharacterCount(const BattleObjectData& summoned) {
    const std::uint32_t id = summoned.SummonParentObjectId;
    const auto parent = battle_.GetBattleData(id);
    if (!parent || !parent->IsSelf())
        return;
    const auto all = battle_.CharacterList.Select(
        [&](const auto& one) { return one && one->IsSummon && !one->IsDead() && one->SummonParentObjectId == id; });
    OnChangeSummonCharacterCount.Raise(id, static_cast<int>(all.size()));
}

// A stop is kept as a move from a place to the same place. It goes through KeepMove and so
// replaces a walk that was kept for him before.
void Fighters::KeepPlace(const Network::mission_protocol::battle_move_cancel_struct& stop) {
    const Network::mission_protocol::vector3_struct place{stop.position.x, stop.position.y, stop.position.z};
    KeepMove(
        {.objectid = stop.objectid, .time = GameTime::BattleNow().ConvertToServerTime(), .positions = {place, place}});
}
// Whoever is there already gets the value at once; for others the last value told overwrites
// earlier ones until Enter takes it.
void Fighters::KeepHealth(std::uint32_t objectId, std::uint32_t hp) {
    if (const auto one = battle_.GetBattleData(objectId))
        one->SetNowHp(static_cast<std::int32_t>(hp));
    else
        health_[objectId] = hp;
}

void Fighters::PlayDeath() {
    if (!battle_.IsBattleInitializeFinished)
        return;
    // Takes the first who is ready, not the first in the queue: with 7 still being made and 9
    // ready, 9 dies now and 7 stays. One call plays one death at most.
    const auto found = std::find_if(dead_.begin(), dead_.end(), [this](std::uint32_t id) { return FindReady(id); });
    if (found == dead_.end())
        return;
    // Looked up before the erase, which makes the iterator invalid.
    const auto one = FindReady(*found);
    dead_.erase(found);
    // FindReady also lets through those without a RemoteCtrl, hence the check. Whoever is dead
    // already is only struck from the queue.
    if (one->RemoteCtrl && !one->IsDead())
        one->RemoteCtrl->Dead(*one, one->GetObject().Position());
}

// ---- Players' characters

Routine Fighters::CreateBattleBlockCharacter(std::vector<Character> infos) {
    // The player's own characters are awaited here and so exist when this routine ends; those of
    // others are only queued. Once the budget is spent the rest waits for the next frame with a
    // new budget.
    FrameBudget budget;
    for (const auto& info : infos) {
        const std::uint32_t id = info.baseinformation.battleobjectid;
        if (!IsNew(id))
            continue;
        if (info.baseinformation.ownerid != BattleManager::SelfPlayerID()) {
            characters_.Add(id, CreateInTurn(info));
            continue;
        }
        co_await CreateBattleBlockCharacterOne(info);
        if (budget.IsSpent()) {
            co_await NextFrame();
            budget = FrameBudget();
        }
    }
}
// IsNew also knows the ids waiting in characters_, so a record that is told twice is queued once.
void Fighters::PopBattleCharacter(const std::vector<Character>& infos) {
    for (const auto& info : infos)
        if (const std::uint32_t id = info.baseinformation.battleobjectid; IsNew(id))
            characters_.Add(id, CreateInTurn(info));
}

// A crowd that joins at once comes one after the other.
Routine Fighters::CreateInTurn(Character info) {
    // The record is taken by value, as in the other routines here: a coroutine keeps that copy
    // while it waits, whereas a reference could outlive the caller's list.
    co_await Until([this] { return characters_.TakeTurn(); });
    co_await CreateBattleBlockCharacterOne(info);
}
// Time may have passed in the queue, so the owner is looked up again. An owner id of 0 and the
// player's own id skip that check.
Routine Fighters::CreateBattleBlockCharacterOne(Character info) {
    const auto& base = info.baseinformation;
    if (base.ownerid && base.ownerid != BattleManager::SelfPlayerID() && !battle_.Players->IsPlayerExist(base.ownerid))
        co_return;  // he has left meanwhile
    auto& one = CreateBattleCharacter(info, true, false);
    one.SetPlayerLayer();
    FieldScene::SetUpStartPosition(one, base.position);
    Utility::AppearCharachter(one.GetObject(), true, one.ModelScale);
    if (one.IsSummon)
        one.StateCtrl->FirstState = OBJECT_STATE::POP_ADVENT;
    if (!one.IsSelf() && BattleManager::IsMyTeammate(one.TeamId))
        battle_.Markers->CreateAnotherCharacterEffect(one);
    battle_.Markers->ShowSides();
    StartEarlyMove(one);
}

BattleObjectData& Fighters::CreateBattleCharacter(const Character& info, bool isJoin, bool isBeastJoin) {
    auto& one = BattlePlayerCharacter::MakePlayerCharacter(info, isJoin, isBeastJoin);
    const auto& order = info.player_order;
    one.IsSummon = info.baseinformation.summons;
    // Only the id is kept, as the target may not be made yet; SearchBattleTargetFromPlayers turns
    // it into Target.
    one.TargetId = order.targetobjectid;
    one.IsActiveTarget = order.target_set;
    one.CanSetTarget = order.can_set_target;
    if (one.IsSummon)
        one.SummonParentObjectId = info.baseinformation.modelsocket.parentobjectid;
    battle_.characterRoot->AddPlayerCharacter(one.GetObject());
    Enter(one);
    if (!isBeastJoin)
        Mark(one);
    return one;
}

// exchange sets TargetId back to 0, so each order is used once, and one whose target can't be
// found is dropped without touching Target.
void Fighters::SearchBattleTargetFromPlayers() {
    for (const auto& [id, one] : battle_.CharacterList)
        if (one && one->IsPlayer())
            if (const std::uint32_t target = std::exchange(one->TargetId, 0); battle_.GetBattleData(target))
                one->Target = battle_.GetBattleData(target);
}

// ---- Monsters

Routine Fighters::CreateBattleBlockMob(std::vector<Monster> infos) {
    for (const auto& info : infos) {
        // Those before the unknown one in the list have been made by then; those after it are not
        // made, and no boss bar is created.
        if (!MobTableHelper::GetMobData(info.code)) {
            FieldScene::OnLoadError("CreateNpc failed " + std::to_string(info.code));
            co_return;
        }
        co_await CreateBattleMob(info);
        co_await NextFrame();
    }
    // Done once for all of them: CreateBattleMob does it itself only after the battle's
    // initialization has finished.
    battle_.Course->CreateBossHpBar();
}
// others_ is asked here because CreateBattleMob calls IsNew only after its preload, too late to
// keep a second routine for the same id out of the queue.
void Fighters::OnRecvPopMonster(const std::vector<Monster>& infos) {
    for (const auto& info : infos)
        if (!others_.Contains(info.baseinformation.battleobjectid))
            others_.Add(info.baseinformation.battleobjectid, CreateBattleMob(info));
}

void Fighters::DebugPopMonster(std::uint32_t code, Vector3 place) {
    Monster info;
    info.code = code;
    auto& base = info.baseinformation;
    // Picks an id above all in the list: with 3 and 8 there, it becomes 9.
    for (const auto& [id, one] : battle_.CharacterList)
        base.battleobjectid = std::max(base.battleobjectid, id + 1);
    base.name = "dammy monster";
    // Puts it on the other side: if team 1 is the player's it gets 2, otherwise 1.
    base.teamid = BattleManager::IsMyTeammate(1) ? 2 : 1;
    base.hp = base.maxhp = 100;
    base.scale = 1;
    constexpr std::uint32_t kDirection = 135;
    base.position = {place.x, place.y, place.z, kDirection};
    OnRecvPopMonster({info});
}

// Who is adorned for this battle serves no other one.
bool Fighters::IsAllowedToUseObjectPool(const NorwendData::MobData& mob) {
    const auto person = PersonTableHelper::GetPersonData(mob.personCode);
    const auto battle = BattleManager::GetInstance()->TableData;
    return GameSettingsHelper::UseMobPoolManager() && !(person && person->ShouldCheckForInventory()) &&
           !(battle && FieldNpcEffectTableHelper::GetFieldNpcEffectData(mob.personCode, battle->code));
}

MobBattleData* Fighters::CreateMobBattleData(const Monster& info) {
    const auto row = MobTableHelper::GetMobData(info.code);
    auto& pool = battle_.ObjectPoolControl;
    // A parent id also comes with a summoned monster, so that one is made anew too, not only a
    // part.
    const bool isPart = info.baseinformation.modelsocket.parentobjectid;
    if (!row || isPart || !IsAllowedToUseObjectPool(*row))
        return BattleMobCharacter::MakeCharacter(info);
    pool.CreatePool(row->code);
    // When the pool yields no object, or one without MobBattleData, a new monster is made instead.
    auto* known = pool.Spawn(row->code);
    auto* mob = known ? known->Find<MobBattleData>() : nullptr;
    if (!mob)
        return BattleMobCharacter::MakeCharacter(info);
    // A body from the pool has served another monster. It is reset before Initialize, which would
    // otherwise have its new values wiped.
    mob->Reset();
    mob->Restart();
    mob->Initialize(ObjectType::Mob, *row, info);
    return mob;
}

Routine Fighters::CreateBattleMob(Monster info) {
    const auto& base = info.baseinformation;
    const auto row = MobTableHelper::GetMobData(info.code);
    if (!row) {
        Log::Warning("the battle has no monster " + std::to_string(info.code));
        co_return;
    }
    co_await BattleMobCharacter::Preload(row);
    // Asked only after the preload, since an object with the same id may have entered while this
    // routine waited.
    MobBattleData* one = IsNew(base.battleobjectid) ? CreateMobBattleData(info) : nullptr;
    if (!one)
        co_return;
    one->IsSummon = base.summons;
    one->SummonParentObjectId = base.summons ? base.modelsocket.parentobjectid : 0;
    one->GetObject().SetLocalScale(Vector3(1, 1, 1) * one->ModelScale);
    // The parent id has two meanings: for a summoned monster it is the summoner, otherwise the
    // body that a part hangs on. Only the second is a holder.
    const auto holder = base.summons ? nullptr : battle_.GetBattleData(base.modelsocket.parentobjectid);
    if (one->MobPartObjectCtrl && holder)
        one->MobPartObjectCtrl->SetParent(*holder);
    else
        battle_.characterRoot->AddMobCharacter(one->GetObject());
    // The body isn't there yet, so the part waits under the body's id, attached to the root for
    // the time being.
    if (one->MobPartObjectCtrl && !holder && !base.summons)
        parts_.emplace(base.modelsocket.parentobjectid, one->MobPartObjectCtrl);
    // extract takes out one entry at a time, so the loop goes on until none is left. If parts 11
    // and 12 came before their body 10, both are hung on it when 10 is made.
    for (auto part = parts_.extract(base.battleobjectid); part; part = parts_.extract(base.battleobjectid))
        if (part.mapped())
            part.mapped()->SetParent(*one);
    HideUntilAdvent(*one);
    Enter(*one);
    Mark(*one);
    one->SetMobLayer();
    if (one->ColorCtrl && IsPartyHaveSameMonster(row->personCode))
        one->ColorCtrl->Add(CharacterMaterialColorID::BattlePartyHaveSameMonster);
    // A part gets neither a start position nor the effect of its coming, unless its type is MOB.
    if (!one->MobPartObjectCtrl || row->mobType == NorwendData::MOB_TYPE::MOB) {
        FieldScene::SetUpStartPosition(*one, base.position);
        battle_.Markers->CreatePopEnemyEffect(*one);
    }
    StartEarlyMove(*one);
    if (battle_.IsBattleInitializeFinished)
        battle_.Course->CreateBossHpBar();
}

// Its family, whatever its stage.
bool Fighters::IsPartyHaveSameMonster(std::uint32_t personCode) const {
    // The last two digits of the code don't count: 1201 and 1203 both give 12 and match, 1301
    // gives 13 and doesn't.
    for (const auto& [id, one] : battle_.CharacterList)
        if (one && one->IsSelfMob() && one->PersonCode() / 100 == personCode / 100)
            return true;
    return false;
}

// ---- Things

Routine Fighters::CreateBattleBlockGimmick(std::vector<Gimmick> infos) {
    for (const auto& info : infos)
        co_await CreateBattleGimmick(info);
}
void Fighters::OnRecvPopGimmick(const std::vector<Gimmick>& infos) {
    for (const auto& info : infos)
        if (!others_.Contains(info.baseinformation.battleobjectid))
            others_.Add(info.baseinformation.battleobjectid, CreateBattleGimmick(info));
}

Routine Fighters::CreateBattleGimmick(Gimmick info) {
    const auto& base = info.baseinformation;
    // A costume counts only if it has a charactercode, and then its gimmickcode goes first:
    // charactercode 5 with gimmickcode 8 gives 8, with gimmickcode 0 it gives 5. The change stays
    // in this routine's own copy, from which the gimmick is made.
    if (const auto& costume = info.override_costume; costume.charactercode)
        info.code = costume.gimmickcode ? costume.gimmickcode : costume.charactercode;
    const auto row = GimmickTableHelper::GetGimmickData(info.code);
    if (!row)
        co_return;
    co_await BattleGimmickCharacter::Preload(row);
    // Another object may have taken the id during the preload.
    if (!IsNew(base.battleobjectid))
        co_return;
    auto& one = BattleGimmickCharacter::MakeCharacter(*row, info);
    one.IsSummon = base.summons;
    if (one.IsSummon)
        one.SummonParentObjectId = base.modelsocket.parentobjectid;
    one.GetObject().SetLocalScale(Vector3(1, 1, 1) * one.ModelScale);
    battle_.characterRoot->AddGimmickCharacter(one.GetObject());
    HideUntilAdvent(one);
    Enter(one);
    Mark(one);
    FieldScene::SetUpStartPosition(one, base.position);
    StartEarlyMove(one);
}

// Items don't enter the battle's list, so IsNew wouldn't find them; items_ and the queue are asked
// instead.
void Fighters::CreateBattleBlockItem(const std::vector<Item>& infos) {
    for (const auto& info : infos)
        if (info.battleobjectid && !items_.contains(info.battleobjectid) && !others_.Contains(info.battleobjectid))
            others_.Add(info.battleobjectid, CreateBattleItem(info));
}

// It looks like a thing of its person's kind, and belongs to nobody.
Routine Fighters::CreateBattleItem(Item info) {
    const auto item = BattleItemTableHelper::GetBattleItemData(info.code);
    const auto person = item ? PersonTableHelper::GetPersonData(item->personcode) : nullptr;
    if (!person)
        co_return;
    // The thing keeps a pointer to this row. A std::map leaves its elements in place when others
    // are added, so the pointer holds across the wait below and afterwards, and items of the same
    // person share one row.
    NorwendData::GimmickData& look = itemLooks_[item->personcode];
    look.personCode = item->personcode;
    look.personData = person;
    const Ptr<const NorwendData::GimmickData> row = &look;
    co_await BattleGimmickCharacter::Preload(row);
    auto& one = BattleGimmickCharacter::MakeCharacter(*row, info);
    one.ObjectType = ObjectType::Item;
    // Does what an item needs of Enter, which is not called because it would add the item to the
    // battle's list.
    one.IsEnable = true;
    one.RemoteCtrl = one.GetObject().Require<RemoteObjectController>();
    one.GetObject().SetLocalScale(Vector3(1, 1, 1) * one.ModelScale);
    FieldScene::SetUpStartPosition(one, info.position);
    battle_.characterRoot->AddItemCharacter(one.GetObject());
    HideUntilAdvent(one);
    if (const auto marks = UIBattleMarks::GetInstance()) {
        marks->ShowItem(one, info.code);
        marks->Follow(one);
    }
    // From here on OnRecvRemoveItem and Clear can delete it.
    items_[info.battleobjectid] = one;
}
void Fighters::OnRecvRemoveItem(const std::vector<std::uint32_t>& objectIds) {
    for (const std::uint32_t id : objectIds) {
        // The item may still be in the making or lie there already, so both places are cleared.
        others_.Remove(id);
        if (const auto item = items_.extract(id); item && item.mapped())
            item.mapped()->DeleteThisObject();
    }
}

// ---- Norwends

Routine Fighters::CreateBattleBlockNorwend(std::vector<NorwendRecord> infos) {
    for (const auto& info : infos)
        co_await CreateBattleNorwend(info);
}
void Fighters::PopBattleNorwend(const NorwendRecord& info) {
    if (!others_.Contains(info.baseinformation.battleobjectid))
        others_.Add(info.baseinformation.battleobjectid, CreateBattleNorwend(info));
}

Routine Fighters::CreateBattleNorwend(NorwendRecord info) {
    const auto& base = info.baseinformation;
    if (!BattleNorwendCharacter::CanMakeNorwend(info))
        co_return;
    co_await BattleNorwendCharacter::Preload(info);
    auto* one = IsNew(base.battleobjectid) ? BattleNorwendCharacter::MakeCharacter(info) : nullptr;
    if (!one)
        co_return;
    battle_.characterRoot->AddNorwendCharacter(one->GetObject());
    HideUntilAdvent(*one);
    Enter(*one);
    Mark(*one);
    // The parts go into the list without Enter, so health kept early isn't applied to them. A part
    // whose id is 0 or taken is left out.
    for (const auto& part : one->NorwendPartsData)  // each of them can be hit
        if (part && IsNew(part->ObjectID))
            battle_.AddCharacterList(*part);
    one->SetPlayerLayer();
    FieldScene::SetUpStartPosition(*one, base.position);
    StartEarlyMove(*one);
}
