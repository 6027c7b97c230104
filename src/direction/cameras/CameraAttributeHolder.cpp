#include "CameraAttributeHolder.h"

#include "field/blocks/MapAttributeDataReader.h"

using Norwend::Zoz::MapAttributeDataReader;

namespace {

template <class T>
struct Entry {
    const char* key;
    float T::*value;
};
constexpr Entry<CameraAttributeHolder> kEntries[] = {
    {"Camera.MaxNear", &CameraAttributeHolder::MaxNear},
    {"Camera.MaxFar", &CameraAttributeHolder::MaxFar},
    {"Camera.Depth", &CameraAttributeHolder::Depth},
    {"Camera.DepthMax", &CameraAttributeHolder::DepthMax},
    {"Camera.DepthMin", &CameraAttributeHolder::DepthMin},
    {"Camera.HeightOffset", &CameraAttributeHolder::HeightOffset},
    {"Camera.LookAtOffsetHeight", &CameraAttributeHolder::LookAtOffsetHeight},
    {"Camera.LookAtOffsetHeightMin", &CameraAttributeHolder::LookAtOffsetHeightMin},
    {"Camera.LookAtOffsetAffectedDepth", &CameraAttributeHolder::LookAtOffsetAffectedDepth},
    {"Camera.PositionLerpSpeed", &CameraAttributeHolder::PositionLerpSpeed},
    {"Camera.RotationLerpSpeed", &CameraAttributeHolder::RotationLerpSpeed},
    {"Camera.MoveLerpSpeed", &CameraAttributeHolder::MoveLerpSpeed},
    {"Camera.ZoomLerpSpeed", &CameraAttributeHolder::ZoomLerpSpeed},
    {"Camera.VerticalAngle", &CameraAttributeHolder::VerticalAngle},
    {"Camera.VerticalAngleMax", &CameraAttributeHolder::VerticalAngleMax},
    {"Camera.VerticalAngleMin", &CameraAttributeHolder::VerticalAngleMin},
    {"Camera.VerticalAngleEnigma", &CameraAttributeHolder::VerticalAngleEnigma},
    {"Camera.FieldOfView", &CameraAttributeHolder::FieldOfView},
    {"Camera.FieldOfViewMax", &CameraAttributeHolder::FieldOfViewMax},
    {"Camera.FieldOfViewMin", &CameraAttributeHolder::FieldOfViewMin},
    {"Camera.AngleCorrectionDelayTime", &CameraAttributeHolder::AngleCorrectionDelayTime},
    {"Camera.HorizontalMoveSpeedRatio", &CameraAttributeHolder::HorizontalMoveSpeedRatio},
    {"Camera.ZoomSpeedRatio", &CameraAttributeHolder::ZoomSpeedRatio},
    {"Camera.VerticalAngleMoveSpeedRatio", &CameraAttributeHolder::VerticalAngleMoveSpeedRatio},
    {"Camera.HorizontalAngleMoveSpeedRatio", &CameraAttributeHolder::HorizontalAngleMoveSpeedRatio},
    {"Camera.HeightLimit", &CameraAttributeHolder::HeightLimit},
    {"Camera.ColliderRadius", &CameraAttributeHolder::ColliderRadius},
    {"Camera.CollisionAvoidanceSpeedRate", &CameraAttributeHolder::CollisionAvoidanceSpeedRate},
    {"Camera.MomentumScrollThreshold", &CameraAttributeHolder::MomentumScrollThreshold},
    {"Camera.MomentumScrollDurationMin", &CameraAttributeHolder::MomentumScrollDurationMin},
    {"Camera.MomentumScrollDurationMax", &CameraAttributeHolder::MomentumScrollDurationMax},
};
constexpr Entry<CameraDirectAttributeHolder> kDirectEntries[] = {
    {"Camera.PositionLerpSpeed", &CameraDirectAttributeHolder::PositionLerpSpeed},
    {"Camera.RotationLerpSpeed", &CameraDirectAttributeHolder::RotationLerpSpeed},
    {"Camera.MoveLerpSpeed", &CameraDirectAttributeHolder::MoveLerpSpeed},
    {"Camera.ColliderRadius", &CameraDirectAttributeHolder::ColliderRadius},
};

}  // namespace

CameraAttributeHolder::CameraAttributeHolder(const MapAttributeDataReader& reader) {
    reader.Read_EnumFromString("ControlType", {"Field", "Battle", "Rail", "NorwendBattle"}, ControlType);
    reader.Read_Bool("BattleMode", IsBattleMode);
    for (const auto& [key, value] : kEntries)
        reader.Read_Float(key, this->*value);
    reader.Read_Int("Camera.HorizontalAngleLimit", HorizontalAngleLimit);
}

CameraDirectAttributeHolder::CameraDirectAttributeHolder(const MapAttributeDataReader& reader) {
    for (const auto& [key, value] : kDirectEntries)
        reader.Read_Float(key, this->*value);
}
