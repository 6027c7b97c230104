/*
 * Keeps the places of the current block in step with the server and with the character who walks
 * among them. InitEventLocation turns the block's records into scene objects with colliders,
 * effects and models, and puts them in the BlockManager's list. RunEventLocations tests a
 * character against that list, and a first step inside leads through Enter to a report and an
 * event. Server messages go through WhenThere, which applies them at once or holds them until
 * InitEventLocation has built the places. Changes go to both the stored block record and the live
 * place, and timed erasures wait in their own list until UpdateEventlocationTimeErase finds them
 * due.
 */
#include "EventLocations.h"

#include <algorithm>
#include <cmath>

#include "app/GameMainObject.h"
#include "app/GraphicsConfig.h"
#include "app/NorwendSceneManager.h"
#include "core/GameTime.h"
#include "core/LayerUtility.h"
#include "core/assets/ResourcesManager.h"
#include "core/constants/EffectID.h"
#include "core/settings/Config.h"
#include "engine/Collider.h"
#include "engine/Scene.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "field/scene/FieldScene.h"
#include "field/scene/FieldTouch.h"
#include "field/scene/OfflineWorld.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/WeatherData.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/block_data_struct.h"
#include "protocol/enum_blockrect_type.h"
#include "protocol/enum_event_type.h"
#include "protocol/eventlocation_activa_struct.h"
#include "protocol/eventlocation_eventarg_struct.h"
#include "protocol/eventlocation_timeerase_struct.h"
#include "sound/SoundManager.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/WarpEffectController.h"
#include "world/objects/Places.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using Type = enum_event_type;
using Shape = enum_blockrect_type;

EventLocations::EventLocations(BlockManager& blocks) : blocks_(blocks) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_block_eventlocation_active, &EventLocations::OnRecvBlockEventlocationActive);
    On(&Server::A2C_block_eventlocation_change_eventarg, &EventLocations::OnRecvBlockEventLocationParameterUpdate);
    On(&Server::A2C_block_eventlocation_time_erase, &EventLocations::OnRecvBlockEventlocationTimeErase);
}

// The pointer is borrowed from the BlockManager's list, so it must not be kept beyond a change of
// that list. Null means no such place has been built, which callers treat as normal.
EventLocations::Location* EventLocations::Find(std::uint32_t locationId) const {
    for (const auto& location : blocks_.ActiveEventLocationList)
        if (location->location.eventlocid == locationId)
            return location.get();
    return nullptr;
}

// ---- Making them

void EventLocations::ExpectBlock() {
    // From here WhenThere holds back every change, even for an id that exists now, because that
    // place belongs to the block about to go. Clearing the queue drops changes meant for a block
    // that was never built.
    isNextExpected_ = true;
    early_.clear();
}
void EventLocations::InitEventLocation(const block_data_struct& block) {
    // The old places must go first: the duplicate check below uses Find, which would otherwise
    // meet ids of the previous block and skip new records.
    DestroyEventLocation();
    isNextExpected_ = false;
    root_ = currentScene->Root().AddChild("BlockEventLocationRoot");
    for (const auto& record : block.eventlocations) {
        // Ids must be unique in the list, since Find returns the first match. If two records carry
        // id 7, the first is built and the second is skipped.
        if (record.type == Shape::unkown || !Places::IsNumber(NetworkManager::s3cVector(record.position)) ||
            Find(record.eventlocid))
            continue;
        const auto location = CreateActiveBlockEventLocation(record);
        // The place joins the list before its event is raised, so a listener can already look it
        // up there.
        blocks_.ActiveEventLocationList.push_back(location);
        OnEventLocationAdd.Raise(*location);
        if (location->IsOfType(Type::material))
            FieldManager::MakeFieldMaterialUI(*location);
    }
    if (blocks_.OldAreaID != block.background.mapcode)
        blocks_.OldAreaID = blocks_.NowAreaID;
    // Held changes run last, when every place exists, and in order of arrival, so the latest one
    // wins. The exchange empties the queue beforehand, so anything queued meanwhile lands in a
    // fresh list and not in the one being walked.
    for (const auto& change : std::exchange(early_, {}))
        change();
}

Shared<EventLocations::Location> EventLocations::CreateActiveBlockEventLocation(const Record& record) {
    const auto location = Shared<Location>::Make();
    location->location = record;
    location->rectInfo.isActive = record.active;
    location->rectInfo.eventID = record.eventlocid;
    // Needed when a single place is made without InitEventLocation having created the root.
    if (!root_)
        root_ = currentScene->Root().AddChild("BlockEventLocationRoot");
    auto& object = root_->AddChild("eventloc_" + std::to_string(record.eventlocid));
    location->rectInfo.gameObj = object;
    object.SetPosition(GetEventLocationPoint(*location));
    object.SetLocalAngles({0, static_cast<float>(record.position.direction), 0});
    object.layer =
        location->IsOfType(Type::fishing_tap) ? LayerUtility::FishingTapHit.Layer() : LayerUtility::Default.Layer();
    // The scale is read by shape: a box takes it as full edge lengths, a round place takes x as
    // radius and y as height. With scale (4, 2, 6) a box reaches 2 to each side along x and 3
    // along z, while a circle has radius 4. CollisionDetection reads it the same way, so the two
    // must change together.
    const Vector3 size = NetworkManager::s3cVector(record.scale);
    switch (record.type) {
        case Shape::rect:
        case Shape::crect:
        case Shape::lrect:
        case Shape::srect: {
            auto& box = object.Add<BoxCollider>();
            box.size = size;
            location->rectInfo.collider = box;
            break;
        }
        case Shape::pole:
        case Shape::circle: {
            auto& pole = object.Add<CapsuleCollider>();
            pole.radius = size.x;
            pole.height = size.y;
            location->rectInfo.collider = pole;
            break;
        }
        default:;  // nobody can enter it
    }
    if (location->rectInfo.collider)
        location->rectInfo.collider->isTrigger = true;  // whoever walks goes through
    object.SetActive(record.active);
    // The effect and the model come last because they use the object, its pose and the collider
    // set up above.
    CreateEventLocationEffect(*location);
    CreateEventLocationModel(*location);
    return location;
}

// For warppost, material and wall the server's height is replaced by the ground found below. If
// there is none, the server's position is used as it is.
Vector3 EventLocations::GetEventLocationPoint(const Location& location) {
    const Vector3 place = NetworkManager::s3cVector(location.location.position);
    const bool isOnGround =
        location.IsOfType(Type::warppost) || location.IsOfType(Type::material) || location.IsOfType(Type::wall);
    const auto ground = isOnGround ? Places::Below(place) : std::nullopt;
    return ground ? ground->point : place;
}

// A gate stays where it is while nobody may pass, and shows it.
void EventLocations::CreateEventLocationEffect(Location& location) {
    const auto scene = FieldScene::GetInstance();
    if (!scene || scene->IsBattleScene())
        return;
    const int id = location.Argument(0);
    const bool isGate = location.IsOfType(Type::effect) && EffectID::IsWarpEffectID(id);
    const bool isActive = location.rectInfo.isActive;
    // A gate whose effect already exists is only told its new state. Returning here keeps the
    // effect from being started a second time.
    if (auto* effect = isGate ? location.effect.Get() : nullptr) {
        if (auto* gate = effect->GetObject().Find<WarpEffectController>()) {
            gate->IsPassable = isActive;
            gate->IsReset = true;
        }
        return;
    }
    // An id of 0 means no effect. An inactive place shows nothing, except a gate, which is shown
    // closed.
    if (!id || (!isActive && !isGate) ||
        !(location.IsOfType(Type::effect) || location.IsOfType(Type::material) ||
          location.IsOfType(Type::fishing_spawn)))
        return;
    // The effect may be ready only after the place has been removed, so the callback keeps a Ref
    // and checks it before use.
    const Ref<Location> held = location;
    location.effect.Play({.id = id, .loop = true, .position = location.rectInfo.gameObj->Position()},
                         {this, [held, isGate](EffectController& effect) {
                              if (!held || !held->rectInfo.gameObj)
                                  return;
                              auto& object = effect.GetObject();
                              const Vector3 size = NetworkManager::s3cVector(held->location.scale);
                              object.SetRotation(held->rectInfo.gameObj->Rotation());
                              // Only the ground plan is stretched: scale (4, 2, 6) gives the
                              // effect (4, 1, 6). A material keeps the effect's own size.
                              if (held->rectInfo.collider && !held->IsOfType(Type::material))
                                  object.SetLocalScale({size.x, 1, size.z});
                              if (auto* gate = object.Find<WarpEffectController>()) {
                                  gate->IsReset = true;
                                  // The state is read when the effect arrives, not when it was
                                  // requested, so a switch in between still counts. An effect that
                                  // isn't a gate's is passable whatever the place's state.
                                  gate->IsPassable = !isGate || held->rectInfo.isActive;
                              }
                          }});
}

void EventLocations::CreateEventLocationModel(Location& location) {
    // A model is built once, at the first time the wall is active. Switching the wall off leaves
    // the model set, and this check then prevents a second one when it is switched on again.
    if (!location.rectInfo.isActive || location.Argument(0) <= 0 || location.model ||
        !(location.IsOfType(Type::wall) || location.IsOfType(Type::wall2)))
        return;
    const auto look =
        ResourcesManager::GetInstance().LoadLocationWallModel(static_cast<std::uint32_t>(location.Argument(0)));
    if (!look)
        return;
    location.model = look->Make(*location.rectInfo.gameObj);
    location.model->SetLocalPose({{}, {}, NetworkManager::s3cVector(location.location.scale)});
}

void EventLocations::DestroyEventLocation() {
    // Places removed here never pass through Leave, so the balloon has to be switched off by hand.
    blocks_.SetSelfFishBalllonActive(false);
    // The list is emptied before the listeners run, so Find no longer returns these places, while
    // the exchanged copy keeps them alive until the loop ends.
    for (const auto& location : std::exchange(blocks_.ActiveEventLocationList, {})) {
        location->effect.End();
        OnEventLocationDelete.Raise(*location);
    }
    if (root_)
        root_->DestroyNow();
}

// ---- Whoever comes there

bool EventLocations::CollisionDetection(const NorwendObjectData& object, const Location& location) {
    // The test is pure arithmetic on the object's position, without asking the physics for
    // contacts. A place whose shape got no collider can't be entered.
    const auto& collider = location.rectInfo.collider;
    const auto& marker = location.rectInfo.gameObj;
    if (!collider || !marker)
        return false;
    const Vector3 point = object.GetObject().Position();
    // Height is tested first, against the collider's bounds: with the center at 10 and an extent
    // of 1, heights from 9 to 11 pass, both ends included.
    const Bounds bounds = collider->GetBounds();
    if (std::abs(point.y - bounds.center.y) > bounds.extents.y)
        return false;
    const Vector3 size = NetworkManager::s3cVector(location.location.scale);
    // The offset is turned into the marker's own axes, so the scale can be compared directly. For
    // a box of x 2 and z 10 turned by 90 degrees, a point 4 away along the world's x lies 4 along
    // the box's z, within its 5, and so is inside. Without the turn it would fail against 1.
    const Vector3 way = (marker->Rotation().Inverse() * (point - marker->Position())).Flat();
    if (dynamic_cast<CapsuleCollider*>(collider.Get()))
        return way.Length() <= size.x;
    return std::abs(way.x) <= size.x / 2 && std::abs(way.z) <= size.z / 2;
}

void EventLocations::RunEventLocations(NorwendObjectData& object) {
    // Without weather data the limit stays at the largest float, so no material effect is hidden
    // for distance. Otherwise a distance of 50 with a view scale of 0.5 gives 25.
    float materialDistance = std::numeric_limits<float>::max();
    if (const auto weather = WeatherManager::GetInstance(); weather && weather->nowWeatherData)
        materialDistance = weather->nowWeatherData->materialInvisibleDistance *
                           GraphicsConfig::GetViewLimitScale(static_cast<GraphicsConfig::ViewLimitDistance>(
                               Config::GetGameConfig().ViewLimitMaterial.value()));
    const auto locations = blocks_.ActiveEventLocationList;  // whom a report reaches may change them
    for (const auto& location : locations) {
        auto& rect = location->rectInfo;
        // An active material is never entered or reported from here; only the visibility of its
        // effect follows the distance.
        if (rect.isActive && location->IsOfType(Type::material)) {
            if (auto* effect = location->effect.Get(); effect && rect.gameObj)
                effect->SetEffectEnable(
                    Distance(object.GetObject().Position(), rect.gameObj->Position()) < materialDistance,
                    EffectController::HiddenByDistance);
        } else if (!rect.isActive || !CollisionDetection(object, *location)) {
            // A place that is switched off counts as left. If it is switched on again around a
            // standing character, that is a new entry and is reported again.
            Leave(object, *location);
        } else {
            Enter(object, *location);
        }
    }
}

void EventLocations::Leave(NorwendObjectData& object, Location& location) {
    // The erase finds something only at the step out, so calling this each frame for places far
    // away does nothing.
    if (location.rectInfo.contains.erase(object.ObjectID) && location.IsOfType(Type::fishing_spot))
        blocks_.SetSelfFishBalllonActive(false);
}

void EventLocations::Enter(NorwendObjectData& object, Location& location) {
    // This stands before the check for a first entry, so it is repeated for as long as the
    // character is inside. Where two fishing spots overlap, leaving one may switch the balloon
    // off, but the other switches it on again by the next call at the latest.
    if (location.IsOfType(Type::fishing_spot))
        blocks_.SetSelfFishBalllonActive(true);
    // The insert succeeds only for an id not yet inside, which limits everything below to once per
    // entry.
    if (!location.rectInfo.contains.insert(object.ObjectID).second)
        return;
    // The sound sits at a different argument for each type, and 0 stands for silence.
    const int sound = location.IsOfType(Type::blockmove)  ? location.Argument(2)
                      : location.IsOfType(Type::areamove) ? location.Argument(3)
                                                          : 0;
    if (sound > 0)
        SoundManager::OneShotSE(sound, location.rectInfo.gameObj->Position());
    const auto field = FieldManager::GetInstance();
    if (location.IsOfType(Type::movestop) && field && field->Self && field->Self->StateCtrl &&
        field->Self->StateCtrl->GetActiveState() == ObjectState::OBJECT_STATE::MOVE_REMOTE)
        FieldManager::ForceSelfMoveStop(false);
    Report(object, location);
    // Listeners hear of every entry, including the types that Report keeps from the server.
    OnBlockRectTouch.Raise(location);
}

// The assistant may tell the player something first, and reports it then.
void EventLocations::Report(const NorwendObjectData& object, const Location& location) {
    // Offline, every type goes to the offline world, before the filter below and without a notice.
    if (GameMainObject::IsOfflineMode())
        return FieldScene::GetInstance()->Offline->OnOfflineLocationEnter(location.rectInfo.eventID);
    // The types of the first group stay on the client. The type is compared as a number, so one
    // that has no case here falls to the default and is still reported.
    switch (static_cast<std::int32_t>(location.location.locationtype)) {
        case Type::effect:
        case Type::respawn:
        case Type::movestop:
        case Type::wall:
        case Type::raid:
        case Type::battlenpcrect:
        case Type::fishing_spawn:
        case Type::fishing_spot:
        case Type::fishing_tap:
        case Type::select_respawn:
            return;
        case Type::unkown:
            break;
        case Type::areamove:
        case Type::blockmove:
        case Type::dummy_areamove:
        case Type::dummy_blockmove:
            // True means the notice has taken over the report, so sending it here as well would
            // report the entry twice.
            if (UINorwendAlertDuvar::StackMoveDuvar(object.ObjectID, location.rectInfo.eventID))
                return;
            break;
        case Type::warppost:
            // The character already counts as inside by now, so this entry isn't tried again until
            // he has left and come back.
            if (!FieldNorwends::HasNorwend())
                return;
            [[fallthrough]];
        default:
            if (UINorwendAlertDuvar::StackEventDuvar(object.ObjectID, location.rectInfo.eventID))
                return;
    }
    FieldTouch::SendRectTouch(object.ObjectID, location.rectInfo.eventID);
}

// ---- What the server changes

void EventLocations::WhenThere(std::uint32_t locationId, std::function<void()> change) {
    const bool isLoading = NorwendSceneManager::isValid() && NorwendSceneManager::GetInstance()->IsLoading();
    // While loading, a change for an unknown id waits, as its place may be about to be built.
    // Outside loading it runs even for an unknown id, because the stored record may still need it.
    if (isNextExpected_ || (isLoading && !Find(locationId)))
        early_.push_back(std::move(change));
    else
        change();
}

void EventLocations::OnRecvBlockEventlocationActive(const Activations& events) {
    for (const auto& event : events)
        Switch(event.eventlocationid, event.flag);
}
void EventLocations::Switch(std::uint32_t locationId, bool flag) {
    WhenThere(locationId, [=, this] { SetBlockEventlocationActive(locationId, flag); });
}
// Whoever comes back finds it as it is now, and so does who sees another map meanwhile.
template <class F>
static void ChangeRecord(BlockManager& blocks, std::uint32_t locationId, F change) {
    // Nothing is written while the current block is unknown or has no server data. All records
    // with the id are changed, also duplicates that InitEventLocation left out.
    if (auto* block = blocks.FindAreaBlockData(Models::UserInfoModel::Get().MasterAreaBlock); block && block->svData)
        for (auto& record : block->svData->eventlocations)
            if (record.eventlocid == locationId)
                change(record);
}
void EventLocations::SetBlockEventlocationActive(std::uint32_t locationId, bool flag) {
    // The record is changed before the place is looked up, so the change is kept even when no such
    // place is built.
    ChangeRecord(blocks_, locationId, [=](auto& record) { record.active = flag; });
    auto* location = Find(locationId);
    if (!location)
        return;
    location->rectInfo.isActive = location->location.active = flag;
    if (!location->IsOfType(Type::warppost))
        location->rectInfo.gameObj->SetActive(flag);
    // A warp effect is kept, so that the call below can open or close the running gate. Other
    // effects end here, and that call starts them anew only if the place is now active.
    if (!EffectID::IsWarpEffectID(location->Argument(0)))
        location->effect.End();
    CreateEventLocationEffect(*location);
    CreateEventLocationModel(*location);
    FieldManager::UpdateFieldMaterialUI(*location);
    OnEventLocationChanged.Raise(*location);
}

void EventLocations::OnRecvBlockEventLocationParameterUpdate(const Arguments& events) {
    for (const auto& event : events)
        WhenThere(event.eventlocationid, [this, event] { ChangeArguments(event); });
}
void EventLocations::ChangeArguments(const eventlocation_eventarg_struct& event) {
    ChangeRecord(blocks_, event.eventlocationid, [&](auto& record) { record.typeargs = event.eventarg; });
    auto* location = Find(event.eventlocationid);
    if (!location)
        return;
    // The new arguments must be stored before the effect is made again from them. Only a
    // fishing_spawn gets a new effect at once; a running effect of another type is left as it is.
    location->location.typeargs = event.eventarg;
    if (location->IsOfType(Type::fishing_spawn)) {
        location->effect.End();
        CreateEventLocationEffect(*location);
    }
    OnEventLocationChanged.Raise(*location);
}

void EventLocations::OnRecvBlockEventlocationTimeErase(const Erasures& events) {
    for (const auto& event : events)
        WhenThere(event.eventlocationid, [this, event] { BeginErasure(event); });
}
void EventLocations::BeginErasure(const eventlocation_timeerase_struct& event) {
    constexpr int cEventlocationTimeEraseEffectTrigger = 2;
    const auto& user = Models::UserInfoModel::Get();
    // The area and block are noted with the erasure, since the character may be elsewhere when it
    // falls due. It is noted even if the place can't be found now.
    erasures_.push_back({user.MasterAreaCode(), user.MasterAreaBlock, event.eventlocationid, event.erasetime});
    auto* location = Find(event.eventlocationid);
    if (auto* effect = location ? location->effect.Get() : nullptr) {
        effect->KickTrigger(cEventlocationTimeEraseEffectTrigger);
        effect->SetFinishKickTrigger(std::nullopt);
    }
}
void EventLocations::UpdateEventlocationTimeErase() {
    if (erasures_.empty())
        return;
    const std::uint64_t now = GameTime::Now().ConvertToServerTime();
    const auto& user = Models::UserInfoModel::Get();
    // Erasures still to come move to the front and those due to the back. With now at 5000, times
    // 4000, 6000 and 5000 become 6000, then 4000 and 5000, and the last two are due.
    const auto due = std::stable_partition(erasures_.begin(), erasures_.end(),
                                           [now](const Erasure& erasure) { return erasure.time > now; });
    // The due ones are copied out and removed before any switch, because a switch raises events
    // whose listeners could add erasures and disturb the loop.
    const std::vector<Erasure> over(due, erasures_.end());
    erasures_.erase(due, erasures_.end());
    // An erasure for another block is dropped for good, not kept for a return.
    for (const auto& erasure : over)
        if (erasure.area == user.MasterAreaCode() && erasure.block == user.MasterAreaBlock)  // he is still there
            Switch(erasure.location, false);
}

}  // namespace Norwend::Zoz
