#pragma once

namespace Norwend::Zoz {
class MapAttributeDataReader;
}

enum class CameraControlType { Field, Battle, Rail, NorwendBattle };

// How the camera of a map behaves. Lengths are in the world, angles in degrees, speeds are parts of the way a frame.
struct CameraAttributeHolder {
    CameraAttributeHolder() = default;
    explicit CameraAttributeHolder(const Norwend::Zoz::MapAttributeDataReader& reader);  // what the map says of it

    CameraControlType ControlType{};
    bool IsBattleMode = false;
    float MaxNear = 5, MaxFar = 15;
    float Depth = 8, DepthMax = 16, DepthMin = 1.6f;  // from the target
    float HeightOffset = 0, HeightLimit = 60;
    // The point that it looks at: how far above the target, from near and from as far as AffectedDepth or further.
    float LookAtOffsetHeight = 1.6f, LookAtOffsetHeightMin = 0.4f, LookAtOffsetAffectedDepth = 6;
    float PositionLerpSpeed = 0.05f, RotationLerpSpeed = 0.8f, MoveLerpSpeed = 0.88f, ZoomLerpSpeed = 0.88f;
    float VerticalAngle = 28, VerticalAngleMax = 89.9f, VerticalAngleMin = -89.9f;
    float VerticalAngleEnigma = -85;  // the lowest in a phase of a raid
    float FieldOfView = 45, FieldOfViewMax = 50, FieldOfViewMin = 40;
    float AngleCorrectionDelayTime = 0.1f;
    float HorizontalMoveSpeedRatio = 6, ZoomSpeedRatio = 1;
    float VerticalAngleMoveSpeedRatio = 0.4f, HorizontalAngleMoveSpeedRatio = 0.2f;  // a pixel
    float ColliderRadius = 0.5f, CollisionAvoidanceSpeedRate = 0.4f;
    float MomentumScrollThreshold = 0.25f, MomentumScrollDurationMin = 0.2f, MomentumScrollDurationMax = 1.5f;
    int HorizontalAngleLimit = 35;
};

// While the player steers by the stick.
struct CameraDirectAttributeHolder {
    CameraDirectAttributeHolder() = default;
    explicit CameraDirectAttributeHolder(const Norwend::Zoz::MapAttributeDataReader& reader);
    float PositionLerpSpeed = 0.3f, RotationLerpSpeed = 0.3f, MoveLerpSpeed = 0.3f, ColliderRadius = 0.5f;
};
