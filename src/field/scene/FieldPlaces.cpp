/*
 * Puts characters and followers at their places in the field. A point from the server first turns
 * the character, then goes as a plain vector to the other overload, which finds the ground.
 * Followers are placed by their TrackingTarget, and stay where they are as long as they have none.
 */
#include "app/GameMainObject.h"
#include "core/NetworkManager.h"
#include "field/scene/FieldScene.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/NorwendPlaces.h"
#include "world/objects/Places.h"
#include "world/objects/RemoteObjectController.h"
#include "world/objects/ServantFieldData.h"
#include "world/states/ObjectStateController.h"

// Where those who come into the field are put.

namespace Norwend::Zoz {

Vector3 FieldScene::RaycastGroundPosition(Vector3 basePos) {
    constexpr float kOverAll = 200;  // offline, texts without heights say who stands where
    // Offline the given height is ignored for the search: (3, 0, 5) is looked up from (3, 200, 5).
    // If no ground is found, the position comes back unchanged, with its own height.
    const auto ground =
        GameMainObject::IsOfflineMode() ? Places::Below({basePos.x, kOverAll, basePos.z}, 0) : Places::Below(basePos);
    return ground ? ground->point : basePos;
}

void FieldScene::SetUpStartPosition(NorwendObjectData& one, Vector3 position) {
    if (!Places::IsNumber(position))
        return;
    // The remote controller is told after the object has moved, so it finds the new position.
    one.GetObject().SetPosition(one.IsGravityNeglect ? position : RaycastGroundPosition(position));
    if (one.RemoteCtrl)
        one.RemoteCtrl->OnSetUpStartPosition();
}
void FieldScene::SetUpStartPosition(NorwendObjectData& one, const Point& position) {
    if (one.StateCtrl)
        one.StateCtrl->DirectRotate(static_cast<float>(position.direction));
    SetUpStartPosition(one, NetworkManager::s3cVector(position));
}

void FieldScene::SetUpNorwendPosition(NorwendFieldData& norwend) {
    constexpr float kBehind = 12, kHighest = 100;
    if (!norwend.TrackingTarget)
        return;
    const auto& owner = norwend.TrackingTarget->GetObject();
    // An owner at (0, 0, 20) who faces along z gets his follower at (0, 0, 8).
    Vector3 place = owner.Position() - owner.Forward().Flat() * kBehind;
    if (const auto room = NorwendPlaces::Near(owner.Position(), place, norwend.BodyRadius)) {
        place = *room;
    } else {
        // Without free room the spot behind the owner is kept and only its height changes. If
        // there is no ground either, a follower of height 4 at y 10 is lifted to 12.
        const auto ground = Places::Below(place, kHighest);
        place.y = ground ? ground->point.y : place.y + norwend.Height / 2;
    }
    norwend.GetObject().SetPosition(place);
    norwend.GetObject().SetAngles({0, Places::Yaw(place, owner.Position()).value_or(0), 0});
}
void FieldScene::SetUpServantPosition(ServantFieldData& servant) {
    if (servant.TrackingTarget)
        servant.GetObject().SetPosition(servant.TrackingTarget->GetObject().Position());
}

}  // namespace Norwend::Zoz
