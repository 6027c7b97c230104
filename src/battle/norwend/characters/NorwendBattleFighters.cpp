/*
 * Brings fighters into the battle, passes on what the server tells of them and takes them out
 * again. Begin sorts the first records, which the CreateAll routines make in turn; later arrivals
 * queue in norwend_ and mob_, from which the update calls start them. coming_ holds ids that are
 * announced but haven't entered yet, and news_ keeps what is told of them until Enter delivers it.
 * The computer's fighters can go to a pool and are picked again by AI code. The lists of who is
 * there belong to the battle manager.
 */
#include "NorwendBattleFighters.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleDropItems.h"
#include "battle/norwend/NorwendBattleEffects.h"
#include "battle/norwend/NorwendBattleManager.h"
#include "battle/norwend/NorwendBattleRound.h"
#include "battle/norwend/NorwendBattleSystemNotifyInfo.h"
#include "battle/norwend/ai/NorwendBattleAIBase.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterController.h"
#include "battle/norwend/characters/NorwendBattleFieldPartsController.h"
#include "characters/looks/CharacterObjectRootController.h"
#include "characters/parts/CharacterFootController.h"
#include "characters/parts/MobPartObjectController.h"
#include "core/GameTime.h"
#include "core/settings/Config.h"
#include "engine/Log.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "masterdata/NorwendBattleAICharacterData.h"
#include "masterdata/NorwendBattleAIMobSetData.h"
#include "masterdata/NorwendBattleAINorwendSetData.h"
#include "masterdata/NorwendBattleBodyData.h"
#include "masterdata/NorwendBattleCharacterType.h"
#include "masterdata/NorwendBattleNorwendPartsSlot.h"
#include "masterdata/NorwendBattleRoleData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_norwendbattle_attribute_type.h"
#include "protocol/enum_norwendbattle_object_update_type.h"
#include "protocol/norwendbattle_command_use_skill_struct.h"
#include "protocol/norwendbattle_object_position_sturct.h"
#include "protocol/norwendbattle_update_object_condition_struct.h"
#include "protocol/norwendbattle_update_objectflag_struct.h"
#include "ui/features/norwendbattle/battle/NorwendBattleFieldMenu.h"
#include "ui/features/norwendbattle/battle/UINorwendBattleFieldObjInfo.h"
#include "ui/features/norwendbattle/battle/UINorwendBattleFieldUIControllPanel.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/Places.h"

using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;
using Norwend::Models::DispatcherClient;
using Attribute = enum_norwendbattle_attribute_type;
using Table = NorwendBattleTableHelper;

// news_ gets a way to look fighters up instead of a list, so it finds whoever has an id at the
// moment of delivery.
NorwendBattleFighters::NorwendBattleFighters(NorwendBattleManager& battle)
    : battle_(battle), news_([this](std::uint32_t objectId) { return battle_.GetFieldCharacter(objectId); }) {
    using Self = NorwendBattleFighters;
    On(&DispatcherClient::T2C_norwendbattle_update_object, &Self::OnRecvUpdateObject);
    On(&DispatcherClient::T2C_norwendbattle_pop_norwendobject, &Self::OnRecvPopObject);
    On(&DispatcherClient::T2C_norwendbattle_object_destruction, &Self::OnRecvDestruction);
    On(&DispatcherClient::T2C_norwendbattle_update_ai, &Self::OnRecvUpdateAI);
    On(&DispatcherClient::T2C_norwendbattle_aicommand_skill_use, &Self::OnRecvSkills);
    On(&DispatcherClient::T2C_norwendbattle_aicommand_skill_use_count, &Self::OnRecvSkillCount);
    On(&DispatcherClient::T2C_norwendbattle_update_object_condition, &Self::OnRecvConditions);
    On(&DispatcherClient::T2C_norwendbattle_update_objectflag, &Self::OnRecvFlags);
    On(&DispatcherClient::T2C_norwendbattle_join_battleplayer, &Self::OnRecvJoin);
    On(&DispatcherClient::T2C_norwendbattle_leave_battleplayer, &Self::OnRecvLeave);
}

void NorwendBattleFighters::Begin(const std::vector<NorwendRecord>& norwends, const std::vector<NpcRecord>& npcs) {
    norwends_ = norwends;
    npcs_ = npcs;
    const auto isOwn = [this](const NorwendRecord& norwend) {
        return norwend.baseinformation.objectid == battle_.SelfObjectID;
    };
    const auto isBoss = [](const NpcRecord& npc) { return npc.baseinformation.attributetype == Attribute::boss; };
    // The own Norwend is made first and the others keep their order: ids 4, 7 and 9 with 7 as the
    // own become 7, 4, 9. Bosses are moved to the front in the same way.
    std::stable_partition(norwends_.begin(), norwends_.end(), isOwn);
    std::stable_partition(npcs_.begin(), npcs_.end(), isBoss);
    // All ids are announced before the first is made, since Tell drops news of anybody who is
    // neither coming nor there.
    for (const auto& norwend : norwends)
        coming_.insert(norwend.baseinformation.objectid);
    // Items are no fighters and never enter coming_. They do stay in npcs_, where
    // TryGetInitalizeInfo turns them down.
    for (const auto& npc : npcs)
        if (npc.baseinformation.attributetype == Attribute::item)
            battle_.DropItems->AddWaitingDropItem(npc);
        else
            coming_.insert(npc.baseinformation.objectid);
    Config::GetGameConfig().NorwendBattleDecorationDisplayMode.OnChange.Add(
        this, &NorwendBattleFighters::OnDecorationDisplayModeChanged);
}
void NorwendBattleFighters::End() {
    // Drops those who wait and forgets who is being made. A routine that still runs compares ids
    // before it clears the slot, so it does no harm to a later one.
    norwend_ = mob_ = {};
    coming_.clear();
    news_.Clear();
    // Makes the next battle look for targets in its first update.
    untilHate_ = 0;
    for (const auto& one : battle_.Everybody()) {
        one->DeleteEffectAll();
        if (one->AIBase)
            one->AIBase->StopAI();
    }
}

// ---- What the tables know of them

const NorwendBattleFighters::BaseRecord& NorwendBattleFighters::Info::Base() const {
    // An Info carries one of two records. The other is left at its defaults, so an id of 0 in the
    // Norwend's means that the npc's counts.
    return norwend.baseinformation.objectid ? norwend.baseinformation : npc.baseinformation;
}
bool NorwendBattleFighters::IsThere(std::uint32_t objectId) const {
    // Who is being made right now counts as there; who only waits in a queue doesn't.
    return battle_.GetFieldCharacter(objectId) || norwend_.objectId == objectId || mob_.objectId == objectId;
}

static Ptr<const NorwendData::NorwendBattleAICharacterData> AIRow(std::uint32_t code) {
    constexpr std::uint64_t kAnybody = 1;
    const auto row = Table::GetAICharacterData(code);
    // An unknown code falls back to the row with code 1, so null is left only if that is missing
    // too.
    return row ? row : Table::GetAICharacterData(kAnybody);
}
// Goes through two tables: the battle's body row only names the code of the general Norwend row. A
// miss in either gives null.
static Ptr<const NorwendData::NorwendTableData> BodyRow(std::uint64_t code) {
    const auto row = Table::GetNorwendBattleBodyData(code);
    return row ? Tables().NorwendTable.Find(row->norwendTableCode) : nullptr;
}

NorwendBattleFighters::MaybeInfo NorwendBattleFighters::TryGetInitalizeInfo(const NorwendRecord& record) const {
    Info info{.norwend = record};
    // Any AI code but 0 marks one that the computer drives, even though the record is a Norwend's.
    if (const auto ai = record.baseinformation.ai_information.ai_charactercode) {
        info.ai = AIRow(ai);
        // The type decides which table presetCode belongs to; for a monster it is a code of the
        // mob sets, so it mustn't be looked up here.
        if (info.ai && info.ai->characterType == NorwendData::NorwendBattleCharacterType::Norwend)
            info.norwendSet = Table::GetAINorwendSetData(info.ai->presetCode);
        if (!info.norwendSet)
            return {};
        // Role and body come from the set, not from the record's own codes as in the branch below.
        info.role = Table::GetNorwendBattleRoleData(info.norwendSet->baseCode);
        info.body = BodyRow(info.norwendSet->bodyCode);
    } else {
        info.role = Table::GetNorwendBattleRoleData(record.rolecode);
        info.body = BodyRow(record.bodycode);
    }
    // An id of 0 is refused, because 0 stands for nobody in the making slots and in Base.
    return info.role && info.body && info.Id() ? MaybeInfo(info) : std::nullopt;
}
NorwendBattleFighters::MaybeInfo NorwendBattleFighters::TryGetInitalizeInfo(const NpcRecord& record) const {
    Info info{.npc = record};
    if (record.baseinformation.attributetype == Attribute::item)
        return {};
    // Each step needs the row of the one before: AI row, mob set, monster. A gap anywhere leaves
    // mob null, and the record is refused below.
    info.ai = AIRow(record.baseinformation.ai_information.ai_charactercode);
    info.mobSet = info.ai ? Table::GetAIMobSetData(info.ai->presetCode) : nullptr;
    info.mob = info.mobSet ? MobTableHelper::GetMobData(static_cast<std::uint32_t>(info.mobSet->mobCode)) : nullptr;
    return info.mob && info.Id() ? MaybeInfo(info) : std::nullopt;
}

// ---- While the battle is being built

Routine NorwendBattleFighters::CreateAllNorwend(Callback<int, int> onLoadOne) {
    return CreateAll(norwends_, &NorwendBattleFighters::CreateOneNorwend, onLoadOne);
}
Routine NorwendBattleFighters::CreateAllMobs(Callback<int, int> onLoadOne) {
    return CreateAll(npcs_, &NorwendBattleFighters::CreateOneMob, onLoadOne);
}
// Takes the list by value, since the routine goes on across waits while norwends_ or npcs_ may be
// filled anew.
template <class Record>
Routine NorwendBattleFighters::CreateAll(std::vector<Record> all, Maker make, Callback<int, int> onLoadOne) {
    // IsThere is asked anew for each, as somebody may have come in through the queues during a
    // wait. Progress is the index in the whole list, so who is skipped leaves a gap: with the
    // second of four unusable, onLoadOne gets 0, 2 and 3 of 4.
    for (std::size_t i = 0; i < all.size(); ++i)
        if (const auto info = TryGetInitalizeInfo(all[i]); info && !IsThere(info->Id())) {
            co_await (this->*make)(*info);
            onLoadOne(static_cast<int>(i), static_cast<int>(all.size()));
        }
}

// ---- Later

void NorwendBattleFighters::OnRecvPopObject(const std::vector<NorwendRecord>& norwends,
                                            const std::vector<NpcRecord>& npcs) {
    for (const auto& norwend : norwends)
        AddWaiting(norwend_, norwend);
    // Items take the same way as in Begin, past the queue and coming_.
    for (const auto& npc : npcs)
        if (npc.baseinformation.attributetype == Attribute::item)
            battle_.DropItems->AddWaitingDropItem(npc);
        else
            AddWaiting(mob_, npc);
}
template <class Record>
void NorwendBattleFighters::AddWaiting(Making& making, const Record& record) {
    // The id goes into coming_ together with the queue entry, so that news is kept from now on.
    // Without the table rows it gets into neither.
    if (const auto info = TryGetInitalizeInfo(record))
        coming_.insert(making.waiting.emplace_back(*info).Id());
    else
        Log::Warning("Nobody knows who comes into the battle as " + std::to_string(record.baseinformation.objectid));
}

// Norwends and monsters have a slot each, so a slow one of one kind doesn't hold up the other.
void NorwendBattleFighters::OnUpdateCheckNorwend() {
    StartNext(norwend_, &NorwendBattleFighters::CreateOneNorwend);
}
void NorwendBattleFighters::OnUpdateCheckMob() {
    StartNext(mob_, &NorwendBattleFighters::CreateOneMob);
}
void NorwendBattleFighters::StartNext(Making& making, Maker make) {
    constexpr double max_waiting_create_time = 10;
    // One at a time, but not for ever: with a making begun at 100 the queue still waits at 109 and
    // goes on at 110. The slow one isn't stopped and may still enter later.
    if (making.waiting.empty() || (making.objectId && Time::Now() - making.since < max_waiting_create_time))
        return;
    // Moved out before pop_front destroys the entry.
    const Info info = std::move(making.waiting.front());
    making.waiting.pop_front();
    // Cleared before IsThere is asked, so one that took too long no longer counts. It also leaves
    // the slot free if the newcomer turns out to be there already.
    making.objectId = 0;
    if (IsThere(info.Id()))
        return;  // told twice
    // Set before the routine starts, because one from the pool needs no waiting and its end clears
    // the slot again.
    making.objectId = info.Id();
    making.since = Time::Now();
    battle_.Run((this->*make)(info));
}

// ---- How they are made

Routine NorwendBattleFighters::CreateOneNorwend(Info info) {
    // Done before the fighter is made, so his team has been looked at by the time he enters.
    battle_.Round->CheckTeam(info.Base().teamid);
    if (info.ai)
        co_await CreateOneAINorwend(info);
    else
        co_await CreateOnePlayerNorwend(info);
    // Reached also when the making came to nothing, or the queue would stand still until the time
    // limit. After that limit the slot may belong to somebody else, hence the comparison.
    if (norwend_.objectId == info.Id())
        norwend_.objectId = 0;
}

void NorwendBattleFighters::Place(Character& one, const BaseRecord& info) {
    Vector3 place = NetworkManager::s4cVector3(info.position);
    // A position that isn't a number becomes the origin, so that no such value gets into the
    // movement.
    if (!Places::IsNumber(place))
        place = {};
    // One that floats starts at its full height above the place told: y 2 and a height of 3 give
    // 5.
    if (one.BattleData->FloatingInfo)
        place.y += one.BattleData->FloatingInfo->MaxFloatingHeight;
    one.DefaultPos = place;
    one.BattleCharacterController->SetupDefualtPosition(place);
    // The w of the position carries the yaw. Applied at once, so that nobody sees him move there
    // from where he was made.
    one.BattleCharacterController->SyncPositionAndRotation(place, info.position.w, true);
}

// What was told of him before he was there.
void NorwendBattleFighters::Enter(Character& one) {
    // The caller has to have put him into the battle's list and placed him before.
    one.BattleData->IsEnable = true;
    one.BattleData->SetSideLayer();
    coming_.erase(one.ObjectId);
    // Finds him through the battle's list. As the record of his making has been applied by now,
    // whatever was told later overrides it.
    news_.OnUpdate();
    // Only one of the computer that comes in during a round gets the effect; who is built before
    // it just stands there.
    if (battle_.IsRoundStart() && one.AICharacterData)
        NorwendBattleEffects::CreatePopEnemyEffect(*one.BattleData);
    // Raised last, so that listeners see him with all kept news applied.
    battle_.onAddCharacter.Raise(one);
}

Routine NorwendBattleFighters::CreateOnePlayerNorwend(Info info) {
    // A lookup instead of a kept player, as it is needed again after the wait. An account id of 0
    // means that there is no such player.
    const auto find = [this, info] { return battle_.GetFieldPlayer(info.Base().owner_accountid); };
    const auto player = find();
    if (!player.accountid)
        co_return;
    const auto one = Shared<NorwendBattleFieldCharacterNorwend>::Make();
    one->InitializeAsPlayer(player, info.norwend, info.role, info.body);
    co_await one->MakeCharacter();
    // The player may have left while his Norwend was loading, and OnRecvLeave couldn't remove what
    // wasn't in the list yet.
    const bool hasLeft = !find().accountid;
    if (hasLeft || !one->BattleData || battle_.GetFieldCharacter(info.Id()))
        co_return;
    // Has to come before ShowPlate and Enter, which both look him up by id.
    battle_.FieldNorwendCharacters[info.Id()] = one;
    battle_.CharacterRoot->AddNorwendCharacter(one->BattleData->GetObject());
    Place(*one, info.Base());
    one->IsSelfNorwend = one->IsLocalCharacter = info.Id() == battle_.SelfObjectID;
    // The own Norwend moves by itself and reports it; others follow what the server tells.
    one->BattleCharacterController->SetAsLocalUpdate(one->IsLocalCharacter);
    if (one->IsSelfNorwend)
        TakeSelf(*one);
    else
        battle_.Run(ShowPlate(one));
    // Needs the parts, which MakeCharacter has waited for, and IsSelfNorwend, by which the display
    // mode is judged.
    DisplayDecorationForNorwend(*one);
    one->UpdateConditions(info.Base().condition);
    Enter(*one);
}
void NorwendBattleFighters::TakeSelf(NorwendBattleFieldCharacterNorwend& self) {
    // From here on the battle has a self; the two ranges are copied from his role for whoever
    // searches targets or draws the radar.
    battle_.SelfBattleCharacter = self;
    battle_.SelfTargetSearchRange = static_cast<float>(self.RoleData->targetSearchRange);
    battle_.SelfRadarDisplayRange = static_cast<float>(self.RoleData->miniMapDisplayRange);
    self.BattleData->FootCtrl->SetAsSelfNorwend();
    // The menu may not be open, and then this step is left out.
    if (const auto menu = WindowManager::GetWindow<NorwendBattleFieldMenu>())
        menu->Setup(self);
}

Routine NorwendBattleFighters::CreateOneAINorwend(Info info) {
    // One with the same AI code is used again if the pool has one; that takes no loading, so the
    // routine goes on without a wait.
    auto one = PickOneCharacter(info.ai->code);
    if (one) {
        one->OnCharacterPickedOutFromPool(info.Base());
    } else {
        const auto made = Shared<NorwendBattleFieldCharacterAINorwend>::Make();
        made->InitializeAsAI(info.norwend, info.role, info.body, info.ai, info.norwendSet);
        co_await made->MakeCharacter();
        one = made;
    }
    // Asked only now, since another with this id may have entered during the wait.
    if (!one->BattleData || battle_.GetFieldCharacter(info.Id()))
        co_return;
    // The computer's Norwends share this list with the monsters, not with the players' Norwends.
    battle_.FieldAICharacters[info.Id()] = one;
    battle_.CharacterRoot->AddNorwendCharacter(one->BattleData->GetObject());
    Place(*one, info.Base());
    one->UpdateAIControllerId(info.Base().ai_information.ai_controller);
    // DefaultPos is set by Place, so the agent can't be made earlier.
    one->MakeAgent(one->DefaultPos);
    one->UpdateConditions(info.Base().condition);
    Enter(*one);
    battle_.Run(ShowPlate(one));
}

Routine NorwendBattleFighters::CreateOneMob(Info info) {
    battle_.Round->CheckTeam(info.Base().teamid);
    auto one = PickOneCharacter(info.ai->code);
    if (one) {
        one->OnCharacterPickedOutFromPool(info.Base());
    } else {
        const auto made = Shared<NorwendBattleFieldCharacterAIMob>::Make(info.npc, info.ai, info.mob, info.mobSet);
        co_await made->MakeCharacter();
        one = made;
    }
    // Nothing below waits, so the slot is freed here, ahead of the return that follows a failure.
    if (mob_.objectId == info.Id())
        mob_.objectId = 0;
    if (!one->BattleData || battle_.GetFieldCharacter(info.Id()))
        co_return;
    battle_.FieldAICharacters[info.Id()] = one;
    // A part hangs on its parent only if that is already in the battle. Otherwise it goes under
    // the common root like a monster of its own.
    const auto parent = battle_.FieldAICharacters.Get(one->ParentId);
    if (parent && parent->BattleData && one->BattleData->MobPartObjectCtrl)
        one->BattleData->MobPartObjectCtrl->SetParent(*parent->BattleData);
    else
        battle_.CharacterRoot->AddMobCharacter(one->BattleData->GetObject());
    Place(*one, info.Base());
    one->UpdateAIControllerId(info.Base().ai_information.ai_controller);
    one->MakeAgent(one->DefaultPos);
    // Applies the whole record, where the Norwends above only take the conditions from it.
    one->SyncPlayerInfo(info.Base());
    // Marks one that carries an extra reward, with a looping effect 2 above its origin.
    // OnObjectDestroyed announces who gets it.
    if (one->AICharacterData->extralRewardCode)
        one->PlayEffect(Character::chara_extral_effect_id, {.loop = true, .offset = {0, 2, 0}});
    Enter(*one);
    battle_.Run(ShowPlate(one));
}

// The dead have none.
Routine NorwendBattleFighters::ShowPlate(Shared<Character> one) {
    // Compares the fighter himself and not just his id, which may belong to another by now. The
    // shared pointer keeps him alive meanwhile.
    const auto isGone = [&] { return battle_.GetFieldCharacter(one->ObjectId) != one.get(); };
    // Goes on as soon as he lives, or has left the list so that the wait can't last for ever.
    co_await Until([&] { return isGone() || !one->IsDead(); });
    if (isGone())
        co_return;
    const auto panel = WindowManager::GetWindow<UINorwendBattleFieldUIControllPanel>();
    // Without a panel he has no plate, and UIFieldInfo is null.
    one->UIFieldInfo = panel ? panel->GetNextCachedUIFieldObj() : nullptr;
    if (one->UIFieldInfo)
        one->UIFieldInfo->SetCharacter(*one);
    const auto menu = WindowManager::GetWindow<NorwendBattleFieldMenu>();
    if (menu && one->IsBoss())
        menu->InitializeHpBossBar(*one);
}

// ---- The pool

void NorwendBattleFighters::MoveAIToPool(std::uint32_t objectId) {
    // This copy keeps him alive while he is erased from one list and before he is in the other.
    const auto found = battle_.FieldAICharacters.Get(objectId);
    if (!found)
        return;
    battle_.Effects->RemovePartsBreakEffect(objectId);
    // From now on he isn't found by id: a plate that still waits gives up, and Tell drops news
    // meant for him.
    battle_.FieldAICharacters.Erase(objectId);
    battle_.FieldAINorwendCharactersPool.push_back(found);
    found->OnCharacterMovedToPool();
}
Shared<NorwendBattleFighters::Character> NorwendBattleFighters::PickOneCharacter(std::uint64_t aiCode) {
    auto& pool = battle_.FieldAINorwendCharactersPool;
    // The same AI code means the same rows, so body and parts fit without being made again. One
    // without battle data was never fully made and is passed over.
    const auto found = std::find_if(pool.begin(), pool.end(), [=](const auto& one) {
        return one->AICharacterData && one->AICharacterData->code == aiCode && one->BattleData;
    });
    if (found == pool.end())
        return nullptr;
    const auto one = *found;
    // Taken out of the pool, so that he can't be picked twice; the caller now has to put him into
    // the battle.
    pool.erase(found);
    return one;
}

// ---- What the server tells of them

// Also while he still gets up.
static bool Lives(const NorwendBattleFieldCharacterBase& one) {
    return one.BattleData && one.BattleData->NowHp() > 0;
}
// Who has been put away isn't meant any more: the next one may have his id.
template <class Record, class Act>
void NorwendBattleFighters::Tell(const std::vector<Record>& records, Act act) {
    // The call holds its own copy of the record, since it may be carried out long after the
    // message is gone.
    for (const Record& record : records)
        if (coming_.contains(record.objectid) || battle_.GetFieldCharacter(record.objectid))
            news_.Tell(record.objectid, [=](Character& one) { act(one, record); });
}
void NorwendBattleFighters::KeepHealth(std::uint32_t objectId, std::uint32_t hp) {
    // Serves only those on their way; for somebody already in the battle nothing happens here.
    if (coming_.contains(objectId))
        news_.Tell(objectId, [=](Character& one) { one.BattleData->SetNowHp(static_cast<std::int32_t>(hp)); });
}
void NorwendBattleFighters::KeepPlace(Position position) {
    if (!coming_.contains(position.objectid))
        return;
    // The position is a copy, so the type can be changed without touching the caller's.
    position.type = enum_norwendbattle_object_update_type::sync;  // nobody sees him drive there
    news_.Tell(position.objectid, [=](Character& one) {
        // Asked at delivery, because only then is it settled who drives him. One driven here knows
        // his place better than the server.
        if (!one.IsLocalCharacter)
            one.BattleCharacterController->OnRecvRemotePositionUpdate(position);
    });
}

void NorwendBattleFighters::OnRecvUpdateObject(const std::vector<BaseRecord>& infos) {
    // Goes to news_ directly, without the test for coming_ that Tell makes.
    news_.Tell(infos, &BaseRecord::objectid, [](Character& one, const BaseRecord& info) { one.SyncPlayerInfo(info); });
}
void NorwendBattleFighters::OnRecvConditions(const std::vector<norwendbattle_update_object_condition_struct>& infos) {
    Tell(infos, [](Character& one, const auto& info) {
        // Health is looked at on delivery, not on arrival of the message, so one who has died
        // meanwhile takes no new conditions.
        if (Lives(one))
            one.UpdateConditions(info.condition);
    });
}
void NorwendBattleFighters::OnRecvFlags(const std::vector<norwendbattle_update_objectflag_struct>& infos) {
    Tell(infos, [](Character& one, const auto& info) {
        if (Lives(one))
            one.UpdateFlags(info.privateflags);
    });
}

void NorwendBattleFighters::OnRecvDestruction(const std::vector<Destruction>& destructions) {
    news_.Tell(destructions, &Destruction::destruction_objectid,
               [this](Character& dead, const Destruction& destruction) { OnObjectDestroyed(dead, destruction); });
}
void NorwendBattleFighters::OnObjectDestroyed(Character& dead, const Destruction& destruction) {
    // Cuts off the fraction: a difference of 5500 gives 5. It is negative if the time has already
    // passed.
    const auto left = (Norwend::GameTime::ConvertFromServer(destruction.respawntime) - Norwend::GameTime::Now()) / 1000;
    const auto killer = battle_.GetFieldCharacter(destruction.from_objectid);
    // Raised to 0 before the cast, as a negative number would become a huge unsigned one and he
    // would seem to stay away for ages.
    dead.OnRecvDestoried(static_cast<std::uint64_t>(std::max<std::int64_t>(left, 0)));
    // The killer is null if he isn't in the battle, which listeners have to allow for.
    battle_.onRecvObjectDead.Raise(killer, dead);
    // Needs a killer to name, and a dead one of the computer whose row has a reward code.
    if (killer && dead.AICharacterData && dead.AICharacterData->extralRewardCode)
        battle_.onRecvSystemNotify.Raise(NorwendBattleSystemNotifyInfo(
            FormatText(TextOf("DIC_KVB_SYS_NOTIFY_EXTRAL_REWAD_GET"), killer->CharacterName())));
}

void NorwendBattleFighters::OnRecvJoin(const norwendbattle_player_struct& player,
                                       const std::vector<NorwendRecord>& norwends) {
    // The own player and anybody already known are ignored, so that a message told twice adds
    // nothing.
    if (player.accountid == battle_.SelfAccountID || battle_.GetFieldPlayer(player.accountid).accountid)
        return;
    // Has to come before his Norwends are made, since CreateOnePlayerNorwend gives up on one whose
    // player it can't find.
    battle_.Players.push_back(player);
    for (const auto& norwend : norwends)
        AddWaiting(norwend_, norwend);
}
void NorwendBattleFighters::OnRecvLeave(std::uint32_t playerId, const std::vector<std::uint32_t>& objects) {
    // erase_if gives the number removed; 0 means an unknown player, and then his objects aren't
    // touched either.
    if (!std::erase_if(battle_.Players, [=](const auto& player) { return player.accountid == playerId; }))
        return;
    // Fetched before the lists change, as the one watched may be among those who leave.
    const auto watched = battle_.IsVisitor ? battle_.GetCameraLookTargetObject() : nullptr;
    for (const std::uint32_t id : objects) {
        // Covers one still waiting or being made, who is in neither list yet.
        coming_.erase(id);
        news_.Forget(id);  // should he come back, he hears nothing of before
        // An id is in one of the two lists, so the second is tried only when the first had
        // nothing.
        if (!battle_.FieldNorwendCharacters.Erase(id))
            battle_.FieldAICharacters.Erase(id);
    }
    if (battle_.IsVisitor)
        battle_.GoOnWatching(watched);
}

// ---- Whom the computer drives

void NorwendBattleFighters::OnUpdateAITargetHate() {
    constexpr float update_ai_target_time_interval = 1.5f;
    untilHate_ -= Time::Delta();
    if (untilHate_ > 0)
        return;
    // Added rather than set, so that a late frame doesn't stretch the rhythm: at -0.1 the next
    // turn comes after 1.4 seconds. From 0 the very first call already acts.
    untilHate_ += update_ai_target_time_interval;
    for (const auto& one : battle_.Everybody())
        if (one->AIBase && !one->IsDead())
            one->AIBase->AnalyseTargetHate();
}
void NorwendBattleFighters::OnRecvUpdateAI(const std::vector<AIRecord>& infos) {
    Tell(infos, [](Character& one, const AIRecord& info) {
        if (!one.AICharacterData || !Lives(one))
            return;
        // The new controller is taken over before the order is looked at, so the order is judged
        // by who drives him now.
        if (one.AIControllerAccountId != info.ai_controller)
            one.UpdateAIControllerId(info.ai_controller);
        if (one.IsLocalCharacter)
            one.OnRecvOrder(info);
    });
}
void NorwendBattleFighters::OnRecvSkills(const std::vector<Skill>& commands) {
    for (const Skill& command : commands)
        OnRecvSkillCount(command, 1);
}
void NorwendBattleFighters::OnRecvSkillCount(const Skill& command, std::uint32_t useCount) {
    // Commands aren't kept like other news: one who hasn't entered yet misses them. Among several
    // clients only the one that drives him carries them out.
    const auto one = battle_.FieldAICharacters.Get(command.useobjectid);
    if (!one || !one->AIBase || !one->IsLocalCharacter || one->IsDead())
        return;
    if (useCount)
        one->AIBase->ReceiveFireTargetCommand(command.skillcode, useCount);
    else
        one->AIBase->ReceiveFireTargetCommand(command.skillcode, command.targetobjects,
                                              NetworkManager::s3cVector(command.position));
}

// ---- Decorations

void NorwendBattleFighters::DisplayDecorationForNorwend(const NorwendBattleFieldCharacterNorwend& norwend) const {
    // The order matters, as the setting is compared with these as a number: 0, 1, 2.
    enum Mode { None, OwnOnly, All };
    using Slot = NorwendBattleFieldPartsController::Slot;
    const int mode = Config::GetGameConfig().NorwendBattleDecorationDisplayMode.value();
    // With mode 1 the own Norwend shows its decorations, as 1 >= 1, and others don't, as 1 < 2.
    // The loop relies on the seven decoration slots following each other in the enum.
    if (auto* parts = norwend.BattleData->FieldPartsController.get())
        for (auto slot = static_cast<int>(Slot::Decoration_0); slot <= static_cast<int>(Slot::Decoration_6); ++slot)
            parts->ShowSlot(static_cast<Slot>(slot), mode >= (norwend.IsSelfNorwend ? OwnOnly : All));
}
void NorwendBattleFighters::OnDecorationDisplayModeChanged() {
    // Goes through the players' Norwends only; those of the computer get no decorations from
    // PartInfos.
    for (const auto& [id, norwend] : battle_.FieldNorwendCharacters)
        if (norwend->BattleData)
            DisplayDecorationForNorwend(*norwend);
}
