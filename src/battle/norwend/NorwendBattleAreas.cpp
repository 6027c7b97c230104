/*
 * Builds the places of a battle from server records, switches them on and off, and reports who
 * enters or leaves them. InitializeEventLocation drops the old state and makes the places one per
 * frame. What the server tells meanwhile waits in early_: place records are applied at the end of
 * that coroutine, area owners in SetOwners. Later records go straight to the places. OnUpdate
 * compares each local character's position with the set of those inside and sends only the
 * changes; conquest areas keep their own sets and send through SendJoinInConquestArea.
 */
#include "NorwendBattleAreas.h"

#include <algorithm>

#include "battle/norwend/NorwendBattleConquestArea.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "core/WindowIndex.h"
#include "core/assets/ResourcesManager.h"
#include "engine/Assets.h"
#include "engine/Collider.h"
#include "engine/Scene.h"
#include "engine/Until.h"
#include "field/blocks/EventLocations.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_blockrect_type.h"
#include "protocol/enum_event_type.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/objects/Places.h"

using namespace Norwend::Zoz;
using Norwend::Models::DispatcherClient;
using Norwend::Models::SenderClient;
using Type = Norwend::Network::mission_protocol::enum_event_type;
using Shape = Norwend::Network::mission_protocol::enum_blockrect_type;

NorwendBattleAreas::NorwendBattleAreas(NorwendBattleManager& battle) : battle_(battle) {
    On(&DispatcherClient::T2C_norwendbattle_update_eventlocation, &NorwendBattleAreas::OnUpdateEventLocation);
    On(&DispatcherClient::T2C_norwendbattle_conquest_joinarea_notify, &NorwendBattleAreas::OnRecvJoinArea);
    On(&DispatcherClient::T2C_norwendbattle_conquest_conquestarea_notify, &NorwendBattleAreas::OnRecvConquest);
}
NorwendBattleAreas::~NorwendBattleAreas() = default;

void NorwendBattleAreas::Clear() {
    // The conquest areas go before root_, because their destructor destroys symbols that were made
    // below it. symbol_ is kept, so the next battle needn't load the prefab again.
    conquestAreas.clear();
    eventLocationList.clear();
    early_ = {};
    isInitialized_ = false;
    if (root_)
        root_->Destroy();
}

// ---- How they are made

Routine NorwendBattleAreas::InitializeEventLocation(std::vector<Record> records) {
    constexpr double kPatience = 5;  // a battle is fought without symbols, too
    bool isAnswered = static_cast<bool>(symbol_);
    // Clear empties early_ as well, so whatever was told before this call is taken out first and
    // put back afterwards.
    const auto early = std::move(early_);
    Clear();
    early_ = early;
    root_ = currentScene->Root().AddChild("NorwendBattleBlockEventLocationRoot");
    const Waiter waiter;
    // The callback writes to locals of this coroutine by reference, so it must not run once they
    // are gone; waiter is handed over as its owner for that reason.
    if (!symbol_)
        ResourcesManager::GetInstance().DataLoad(ResourceID::NorwendBattleConquestSymbolObj,
                                                 {&waiter, [&](Shared<Prefab> symbol) {
                                                      symbol_ = symbol;
                                                      isAnswered = true;
                                                  }});
    // With a symbol left from an earlier battle the condition holds from the start. If time runs
    // out, symbol_ is still null and the conquest areas are made without one.
    co_await Until([&] { return isAnswered; }, kPatience);
    for (const Record& record : records) {
        CreateEventLocationSingle(record);
        co_await NextFrame();
    }
    // This must be set before the replay, or OnUpdateEventLocation would put the records back into
    // early_.places. Records for places that exist by now update them, the others create them.
    // early_.areas stays for SetOwners.
    isInitialized_ = true;
    for (const auto& [id, record] : std::exchange(early_.places, {}))
        OnUpdateEventLocation({record});
}

void NorwendBattleAreas::CreateEventLocationSingle(const Record& record) {
    const Vector3 centre(record.position.x, record.position.y, record.position.z);
    // An id that is already there isn't made twice, and a position that isn't a number is refused
    // before any object is created.
    if (Find(record.eventlocid) || !Places::IsNumber(centre))
        return;
    const auto place = Shared<Location>::Make();
    place->location = record;
    place->rectInfo.eventID = record.eventlocid;
    place->rectInfo.isActive = record.active;
    auto& object =
        root_->AddChild("eventloc_" + std::to_string(record.locationtype) + "_" + std::to_string(record.eventlocid));
    object.SetPosition(centre);
    object.SetAngles({0, static_cast<float>(record.position.direction), 0});
    object.SetActive(record.active);
    place->rectInfo.gameObj = object;
    eventLocationList.push_back(place);
    // A conquest area stands in both lists. Here it gets no collider, so RunEventLocations passes
    // over it and the area measures the distance itself.
    if (place->IsOfType(Type::conquestarea))
        return AddConquestArea(record);
    if (place->IsOfType(Type::select_respawn))
        return;
    // A place with any other shape gets no collider, and RunEventLocations then never reports
    // anybody for it. The second branch relies on the order of the enum values from rect to srect.
    if (record.type == Shape::pole || record.type == Shape::circle) {
        auto& capsule = object.Add<CapsuleCollider>();
        capsule.isTrigger = true;
        capsule.radius = record.scale.x;
        capsule.height = record.scale.y;
        place->rectInfo.collider = capsule;
    } else if (record.type >= Shape::rect && record.type <= Shape::srect) {
        auto& box = object.Add<BoxCollider>();
        box.isTrigger = true;
        box.size = Vector3(record.scale.x, record.scale.y, record.scale.z);
        place->rectInfo.collider = box;
    }
    CreateEventLocationEffect(*place);
}
// Shows an effect only for active places of type buffarea or effect whose first argument, the
// effect id, isn't 0. It doesn't end an earlier effect; UpdateEventLocationSingle does so before
// it calls this.
void NorwendBattleAreas::CreateEventLocationEffect(Location& place) {
    const bool isBuff = place.IsOfType(Type::buffarea);
    if ((!isBuff && !place.IsOfType(Type::effect)) || !place.rectInfo.isActive || !place.Argument(0))
        return;
    const auto& scale = place.location.scale;
    // For a buffarea the record's scale is reduced to fit the effect: 8, 10, 8 becomes 2, 1, 2.
    // The type effect takes the scale as it is.
    const Vector3 size = isBuff ? Vector3(scale.x / 4, scale.y / 10, scale.z / 4) : Vector3(scale.x, scale.y, scale.z);
    const auto& object = *place.rectInfo.gameObj;
    place.effect.Play({.id = place.Argument(0), .loop = true, .position = object.Position()},
                      {&place, [size, rotation = object.Rotation()](EffectController& effect) {
                           effect.GetObject().SetRotation(rotation);
                           effect.GetObject().SetLocalScale(size);
                       }});
}
void NorwendBattleAreas::AddConquestArea(const Record& record) {
    const auto area =
        Shared<NorwendBattleConquestArea>::Make(battle_, record, symbol_ ? &symbol_->Make(*root_) : nullptr);
    // The area is in the list before the event is raised, so a listener can already find it with
    // FindConquestArea.
    conquestAreas.push_back(area);
    battle_.onAddConquestArea.Raise(*area);
}

// ---- How they change

Ref<NorwendBattleAreas::Location> NorwendBattleAreas::Find(std::uint32_t id) const {
    for (const auto& place : eventLocationList)
        if (place->location.eventlocid == id)
            return place.get();
    return nullptr;
}
Ref<NorwendBattleConquestArea> NorwendBattleAreas::FindConquestArea(std::uint32_t id) const {
    for (const auto& area : conquestAreas)
        if (area->El.eventlocid == id)
            return area.get();
    return nullptr;
}

// Until the places are ready, only the latest record for each id is kept: if place 7 is switched
// off and on again during the loading, just the second record is applied.
void NorwendBattleAreas::OnUpdateEventLocation(const std::vector<Record>& records) {
    for (const Record& record : records)
        if (!isInitialized_)
            early_.places[record.eventlocid] = record;
        else if (const auto place = Find(record.eventlocid))
            UpdateEventLocationSingle(*place, record);
        else
            CreateEventLocationSingle(record);
}
void NorwendBattleAreas::UpdateEventLocationSingle(Location& place, const Record& record) {
    if (const auto area = FindConquestArea(record.eventlocid)) {
        area->OnEventLocationUpdate(record);
        // The area has just emptied its own list, so CheckCharacter will not report that the
        // player's character has left. It is sent from here instead.
        if (!record.active)
            SendJoinInConquestArea(false, battle_.SelfObjectID, record.eventlocid);
    }
    if (place.IsOfType(Type::select_respawn))
        place.location = record;
    if (place.IsOfType(Type::movestop))
        return;  // for as long as the battle lasts
    // Stores the new flag and compares the old one with it. Without a change, those inside and the
    // running effect stay untouched.
    if (std::exchange(place.rectInfo.isActive, record.active) == record.active)
        return;
    // Everybody inside is reported as gone, and the set is emptied. Whoever still stands there
    // when the place comes back is then reported as entering again.
    for (const std::uint32_t id : std::exchange(place.rectInfo.contains, {}))
        Tell(place, id, false);
    place.rectInfo.gameObj->SetActive(record.active);
    place.effect.End();
    CreateEventLocationEffect(place);
}

// Call it when the areas have been made: early_.areas is emptied here, and an entry whose area
// isn't found is dropped.
void NorwendBattleAreas::SetOwners(const std::vector<AreaInfo>& infos) {
    for (const AreaInfo& info : infos)
        early_.areas.emplace(info.areaid, info);  // what has been told since then is newer
    for (const auto& [id, info] : std::exchange(early_.areas, {}))
        if (const auto area = FindConquestArea(id)) {
            area->OwnerTeamId = info.ownerteamid;
            area->UpdateConquestOwnerState();
            area->UpdateFieldUI(area->CurrentState(), 0);
            area->UpdateAreaTeamInfo(info);  // somebody may be about to take it
        }
}
void NorwendBattleAreas::Keep(const AreaInfo& info) {
    if (!isInitialized_)
        early_.areas[info.areaid] = info;
}
void NorwendBattleAreas::OnRecvJoinArea(const AreaInfo& info) {
    // Areas made so far hear the event below, but those still to be made can't, so the state is
    // also kept for SetOwners.
    Keep(info);
    battle_.onRecvConquestAreaUpdate.Raise(info);
}
void NorwendBattleAreas::OnRecvConquest(std::uint64_t shieldTime, const AreaInfo& info) {
    Keep(info);
    battle_.onRecvAreaDominated.Raise(shieldTime, info);
    battle_.onUpdateConquestSituation.Raise();
}

// ---- Who comes and goes

void NorwendBattleAreas::OnUpdate() {
    for (const auto& area : conquestAreas)
        area->CheckCharacter();
    for (const auto& one : battle_.Everybody())
        if (one->IsLocalCharacter && !one->IsDead())
            RunEventLocations(*one);
}
void NorwendBattleAreas::SendJoinInConquestArea(bool joinIn, std::uint32_t objectId, std::uint32_t areaId) {
    if (objectId == battle_.SelfObjectID)
        battle_.onSendSelfMovingToConquestArea.Raise(joinIn, areaId);
    // The values are captured by copy, so the message doesn't depend on this call's arguments
    // still existing when it is sent.
    Send([=](SenderClient& sender) { sender.C2T_norwendbattle_conquest_joinarea(joinIn, areaId, objectId); });
}

void NorwendBattleAreas::Tell(const Location& place, std::uint32_t objectId, bool isInside) {
    const std::uint32_t rect = place.rectInfo.eventID;
    Send([=](SenderClient& sender) {
        // Entering sends two messages, the touch before the join; leaving sends only the join
        // message, with false.
        if (isInside)
            sender.C2T_norwendbattle_recttouch(objectId, rect);
        sender.C2T_norwendbattle_rectjoin(objectId, rect, isInside);
    });
    if (place.IsOfType(Type::buffarea) && objectId == battle_.SelfObjectID)
        battle_.onRuningInToDeadZone.Raise(isInside);
}
void NorwendBattleAreas::RunEventLocations(NorwendBattleFieldCharacterBase& one) {
    for (const auto& place : eventLocationList) {
        if (!place->rectInfo.isActive || !place->rectInfo.collider ||
            !(place->IsOfType(Type::movestop) || place->IsOfType(Type::buffarea) || place->IsOfType(Type::effect)))
            continue;
        auto& inside = place->rectInfo.contains;
        const std::uint32_t id = one.ObjectId;
        // Only a change is reported. A character who walks in is inserted and told once, the
        // following frames find both sides equal and skip him, and the first frame outside erases
        // him and tells again.
        const bool isInside = EventLocations::CollisionDetection(*one.BattleData, *place);
        if (isInside == inside.contains(id))
            continue;
        if (isInside)
            inside.insert(id);
        else
            inside.erase(id);
        Tell(*place, id, isInside);
    }
}
