/*
 * Stages the scene after a won battle. Take places the camera and then the player's people, from
 * the map's result formation or, where that has no place, from a built-in photo arrangement.
 * Invite lays a monster behind the camera under a fixed id, by which LetRise and SendAway find it
 * again. LetRise also needs the people that Take has gathered. The camera clips are independent of
 * this and run on an Animation at the camera's object.
 */
#include "VictoryPose.h"

#include <algorithm>
#include <array>
#include <map>

#include "battle/party/BattleManager.h"
#include "battle/party/Fighters.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/LayerUtility.h"
#include "core/Utility.h"
#include "core/assets/ResourceStore.h"
#include "core/assets/ResourcesPath.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraRootComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Animation.h"
#include "engine/Interface.h"
#include "engine/Physics.h"
#include "masterdata/BattleResultFormationTable.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/MapInfo.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/Rows.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Maps.h"
#include "world/objects/Places.h"
#include "world/objects/RemoteObjectController.h"
#include "world/states/BarrierController.h"
#include "world/states/ConditionController.h"
#include "world/states/ObjectStateController.h"

using namespace Norwend::Zoz;
using Norwend::ObjectState::OBJECT_STATE;

namespace {

struct Place {
    Vector3 position, angles;
};
// Keys of a Formation, as the table's position ids give them. The players' ids 11 to 16 match the
// six places of a Photo: id 13 is place 2.
enum PositionId : std::uint32_t { kCamera = 1, kFirstPlayer = 11, kLastPlayer = 16, kNorwend = 21 };
using Formation = std::map<std::uint32_t, Place>;

// Needs a living BattleManager. The result is empty if the battle has no table row or its map is
// not found, and callers then fall back to the Photo. Of two rows with the same position id the
// first one counts.
Formation FormationOfMap() {
    Formation places;
    const auto battle = BattleManager::GetInstance()->TableData;
    const auto map = battle ? MapTableHelper::Get(battle->mapCode) : nullptr;
    if (map)
        for (const auto& row : Tables().BattleResultFormationTable.Find(map->resultId))
            places.try_emplace(row.position_id, Place{{row.position_x, row.position_y, row.position_z},
                                                      {row.rotate_x, row.rotate_y, row.rotate_z}});
    return places;
}

// Follows the eye's line of sight to the map, so the eye must already stand and look where it is
// meant to. Without a hit the ground is taken to be at 0.
float GroundBefore(const SceneObject& eye) {
    const auto hit = Physics::Raycast({eye.Position(), eye.Forward()}, Physics::kEndless, LayerUtility::MapCollision);
    return hit ? hit->point.y : 0;
}

// Of people without a place on the map. An upright screen has room for three side by side: of more, some stand behind
// the gaps between the others, and the eye looks down on all of them.
struct Photo {
    // A place holds x and, as its second number, the depth z; the height comes from the ground.
    Vector3 eye{0, 2, -5.5f}, angles{8, 0, 0};
    std::array<Vector2, 6> places{{{0, 0}, {1, 0.5f}, {-1, 0.5f}, {2, 0.5f}, {-2, 0.5f}, {3, 0.5f}}};
};
Photo PhotoOf(std::size_t people) {
    const bool isUpright = Display::IsUpright();
    if (!isUpright || people <= 3) {
        Photo photo;
        if (isUpright) {
            photo.eye.z = -7;
            photo.angles.x = 4;
        }
        // An even number fills one more place on the right: four people stand at x 0, 1, -1 and 2,
        // whose middle is 0.5, and the eye moves there.
        if (people && people % 2 == 0)
            photo.eye.x = photo.places[1].x / 2;  // the last one stands alone on his side
        return photo;
    }
    constexpr float kApart = 1.04f, kBehind = 3;
    // The front row stands at x -1.04, 0 and 1.04, the back row at -0.52, 0.52 and 1.56. As the
    // back row reaches further right, the eye stands at 0.13 instead of 0.
    return {.eye = {kApart / 8, 5, -7},
            .angles = {18.5f, 0, 0},
            .places = {{{0, 0},
                        {kApart, 0},
                        {-kApart, 0},
                        {kApart / 2, kBehind},
                        {-kApart / 2, kBehind},
                        {kApart * 3 / 2, kBehind}}}};
}

// Returns how high the ground lies on which they stand. A map without places of its own has a flat middle for them;
// where the eye has looked until now says nothing of it.
float PlaceEye(const Formation& places, const Photo& photo) {
    const auto root = CameraUtil::FindCameraRoot();
    if (!root || !root->NormalCameraRoot)
        return 0;
    if (const auto control = CameraUtil::GetCameraControl())
        control->EndFlights();  // at its end the eye would go elsewhere
    auto& eye = root->NormalCameraRoot->GetObject();
    // A camera place of the map goes before the photo, even if the map has no places for the
    // people.
    if (const auto camera = places.find(kCamera); camera != places.end()) {
        eye.SetPosition(camera->second.position);
        eye.SetAngles(camera->second.angles);
        return GroundBefore(eye);
    }
    // Looks for the ground below the world's origin, around which the photo's places lie; the
    // eye's height is counted from it.
    const auto middle = Places::Below({});
    const float ground = middle ? middle->point.y : 0;
    eye.SetPosition(photo.eye + Vector3(0, ground, 0));
    eye.SetAngles(photo.angles);
    return ground;
}

}  // namespace

// Does nothing without a battle. The eye is placed before the people, because the height of the
// ground on which they are put comes from PlaceEye.
void VictoryPose::Take() {
    const auto battle = BattleManager::GetInstance();
    if (!battle)
        return;
    people_ = battle->CharacterList.Select(
        [](const auto& one) { return one && one->IsSelf() && !one->IsSummon && !one->IsNorwendParts(); });
    // Places are handed out in this order, so it must not depend on the order of the battle's
    // list.
    std::sort(people_.begin(), people_.end(), [](const auto& a, const auto& b) { return a->ObjectID < b->ObjectID; });
    const Formation places = FormationOfMap();
    const auto isNorwend = [](const auto& one) { return one->IsNorwend(); };
    // Norwend has a place of his own and must not count here, or he would shift the eye and could
    // bring about the second row.
    const Photo photo = PhotoOf(people_.size() - static_cast<std::size_t>(std::ranges::count_if(people_, isNorwend)));
    const float ground = PlaceEye(places, photo);
    std::uint32_t next = kFirstPlayer;
    for (const auto& one : people_) {
        if (one->RemoteCtrl)
            one->RemoteCtrl->SetEnabled(false);
        if (one->ConditionCtrl)
            one->ConditionCtrl->ClearCondition();
        if (one->BarrierCtrl) {
            one->BarrierCtrl->ClearBarrier();
            one->BarrierCtrl->SetEnabled(false);  // nor does armour come back
        }
        if (one->ColorCtrl)
            one->ColorCtrl->Restart();
        one->StateCtrl->ForceChangeState(OBJECT_STATE::VICTORY);
        // Norwend does not use up a player's number, so the others stay without a gap wherever he
        // comes in the order.
        const std::uint32_t id = one->IsNorwend() ? std::uint32_t{kNorwend} : next++;
        // Decided for each one alone: a map that lists only some of the ids leaves the others to
        // the photo.
        if (const auto place = places.find(id); place != places.end()) {
            one->StateCtrl->DirectRotate(place->second.angles.y);
            one->GetObject().SetPosition(place->second.position);
            continue;
        }
        // Turns them towards the photo's eye, which stands at negative z.
        one->StateCtrl->DirectRotate(180);
        if (id == kNorwend)
            one->GetObject().SetPosition({0, ground, 7});
        else if (id <= kLastPlayer) {
            // The check against the last id keeps the index within the six places. Somebody beyond
            // it is turned and posed, but stays where he was.
            const Vector2 place = photo.places[id - kFirstPlayer];
            one->GetObject().SetPosition({place.x, ground, place.y});
        }
    }
}

// Needs a living BattleManager. The monster is built from a made-up record of level 1 with a
// single hit point, as it is only there to be looked at.
void VictoryPose::Invite(std::uint64_t monsterCode) {
    PlaceEye(FormationOfMap(), {});
    Fighters::Character monster;
    monster.characterinfo.code = monsterCode;
    monster.characterinfo.level.level = 1;
    auto& base = monster.baseinformation;
    // The fixed id is the only link to the later calls, since no reference to the monster is kept.
    base.battleobjectid = kJoiningId;
    base.level = base.hp = base.maxhp = 1;
    base.scale = 1;
    auto& one = BattleManager::GetInstance()->Objects->CreateBattleCharacter(monster, true, true);
    one.SetPlayerLayer();
    // Big monsters are shrunk to 1, while smaller ones keep their size.
    one.ModelScale = std::min(one.ModelScale, 1.0f);
    Norwend::Utility::AppearCharachter(one.GetObject(), true, one.ModelScale);
    const auto& monsterData = OrEmpty(CharacterTableHelper::GetCharacterData(monsterCode));
    const auto& look = OrEmpty(PersonTableHelper::GetPersonData(monsterData.personCode));
    Vector3 place;
    if (const auto eye = CameraUtil::FindMainCameraObject()) {
        // Turning about the upright axis keeps the downward tilt: a view along (0, -0.1, 1)
        // becomes (0, -0.1, -1), and so the ray can still meet the ground behind.
        const Vector3 behind = Quaternion::Euler(0, 180, 0) * eye->Forward();
        const auto ground = Physics::Raycast({eye->Position() + Vector3(0, 0, 10), behind}, Physics::kEndless,
                                             LayerUtility::MapCollision);
        // Without a hit, the place is counted from the world's origin.
        place = ground ? ground->point : Vector3();
        one.StateCtrl->DirectRotate(eye->Angles().y);
    }
    // The offset from the person's row is added along the world's axes, not along the eye's.
    one.GetObject().SetPosition(place + Vector3(look.confirmBeastJoinViewWidth, look.confirmBeastJoinViewHeight,
                                                look.confirmBeastJoinViewDepth));
    one.StateCtrl->ForceChangeState(OBJECT_STATE::DEAD_LOOP);
}
// The people are not switched off but sunk 100 below where they stand, so a second call would sink
// them further. References that have become empty are passed over, and so is a monster that is no
// longer there.
void VictoryPose::LetRise() const {
    for (const auto& one : people_)
        if (one)
            one->GetObject().SetPosition(one->GetObject().Position() - Vector3(0, 100, 0));
    if (const auto one = BattleManager::GetInstance()->GetBattleData(kJoiningId))
        one->StateCtrl->ForceChangeState(OBJECT_STATE::RESURRECTION);
}
void VictoryPose::SendAway() {
    BattleManager::GetInstance()->RequestDestoryCharacter(kJoiningId);
}

// ---- The camera's own movement

static Animation* Player(bool isNeeded) {
    const auto camera = CameraUtil::FindCameraComponent();
    if (!camera)
        return nullptr;
    return isNeeded ? &camera->GetObject().Require<Animation>() : camera->GetObject().Find<Animation>();
}
void VictoryPose::PlayCamera(const std::string& name) {
    const auto clip =
        std::dynamic_pointer_cast<AnimationClip>(Assets::Load(Norwend::Zoz::ResourcesPath::GetCameraAnimPath(name)));
    // The clip is looked at first, so a name that loads nothing does not touch the camera.
    auto* player = clip ? Player(true) : nullptr;
    if (!player)
        return;
    player->AddClip(clip, name);
    player->Play(name);
}
void VictoryPose::StopCamera() {
    auto* player = Player(false);
    if (!player)
        return;
    player->Stop();
    // Stopping leaves the joint where the clip had moved it, and the next view would start out of
    // place.
    if (auto* joint = player->GetObject().FindChild("CameraJoint"))
        joint->SetLocalPose({});
}
bool VictoryPose::IsCameraPlaying() {
    const auto* player = Player(false);
    return player && player->IsPlaying();
}
