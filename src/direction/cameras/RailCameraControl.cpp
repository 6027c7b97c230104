/*
 * Follows the target from behind, gliding towards a place and a rotation worked out anew each
 * frame. The attributes and the map have to be set before InitializeCameraPosition, which puts the
 * camera in place at once and derives from them how far it may slide sideways.
 */
#include "RailCameraControl.h"

#include "masterdata/MapInfo.h"

void RailCameraControl::SetMapInfo(const NorwendData::MapInfo& map) {
    MapRect = {map.realOriginX, map.realOriginZ, map.realWidth, map.realHeight};
}

bool RailCameraControl::LoadCameraData(const CameraAttributeHolder& attributes) {
    Attribute = attributes;
    Depth = attributes.Depth;
    SetFieldOfView(attributes.FieldOfView);
    return true;
}

void RailCameraControl::InitializeCameraPosition() {
    const auto target = cameraTargetObject();
    if (!target)
        return;
    const Vector3 place = target->LocalPosition();
    const Vector3 eye = place + Vector3(0, Attribute.LookAtOffsetHeight, -Attribute.Depth);
    Root().SetLocalPosition(eye);
    Root().SetLocalRotation(Quaternion::Look(GetLookAtPosition(place) - eye));
    // Half of what is seen at the target's depth. With depth 10, 90 degrees and a map from 0 to
    // 100, the eye stays between 10 and 90.
    const float halfWidth = Attribute.Depth * std::tan(FieldOfView() / 2 * Maths::kDegreesToRadians);
    positionXMin_ = MapRect.x + halfWidth;
    positionXMax_ = MapRect.x + MapRect.width - halfWidth;
}

void RailCameraControl::OnUpdate() {
    const auto target = cameraTargetObject();
    if (!target)
        return;
    const Vector3 place = target->LocalPosition();
    // 0 at the near edge of the map and 1 at the far one; a map without height counts as near,
    // which avoids dividing by 0.
    const float farness = MapRect.height > 0 ? (place.z - MapRect.y) / MapRect.height : 0;
    const float y = place.y + Maths::Lerp(Attribute.LookAtOffsetHeightMin, Attribute.HeightLimit, farness);
    const float z = Maths::Clamp(place.z, Attribute.DepthMin, Attribute.DepthMax) - Depth;
    // Reckoned from the target's own x, not the limited one below, so the view does not swing
    // sideways when the eye stops at an end of the map.
    const auto wanted = Quaternion::Look(GetLookAtPosition(place) - Vector3(place.x, y, z));
    Root().SetLocalRotation(Slerp(Root().LocalRotation(), wanted, InThisFrame(Attribute.RotationLerpSpeed)));
    const Vector3 eye(Maths::Clamp(place.x, positionXMin_, positionXMax_), y, z);
    Root().SetLocalPosition(Lerp(Root().LocalPosition(), eye, InThisFrame(Attribute.PositionLerpSpeed)));
}
