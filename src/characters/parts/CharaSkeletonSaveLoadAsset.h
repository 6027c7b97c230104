#pragma once
#include <string>
#include <vector>

#include "engine/Maths.h"

// How hair and clothes of a skeleton swing and how its feet stand on uneven ground, as it is kept in a file.
struct CharaSkeletonSaveLoadAsset {
    struct Info {  // of a bone
        std::string Name;
        bool HasColloder = false;
        float Collider_Radius = 0;
        bool HasBone = false;
        float Bone_Radius = 0;
        bool Bone_IsUseEachBoneForceSettings = false;
        float Bone_StiffnessForce = 0, Bone_DragForce = 0;
        Vector3 Bone_SpringForce;
        std::vector<std::string> Bone_Colliders;
        float Bone_Threshold = 0;
    };
    struct SpringManager {
        float DynamicRatio = 0, StiffnessForce = 0, DragForce = 0;
        std::vector<std::string> SpringBones;
    };
    struct RandomWindow {
        bool IsActive = false;
        Vector3 Direction;
    };
    struct GrounderIK {
        float maxStep = 0, heightOffset = 0, footSpeed = 0, footRadius = 0, prediction = 0;
        float footRotationWeight = 0, footRotationSpeed = 0, maxFootRotationAngle = 0;
        bool rotateSolver = false;
        float pelvisSpeed = 0, pelvisDamper = 0, lowerPelvisWeight = 0, liftPelvisWeight = 0, rootSphereCastRadius = 0;
    };

    std::vector<Info> Children;
    bool HasSpringManager = false, HasRandomWindow = false, HasGrounderIK = false;
    SpringManager SpringMgr;
    RandomWindow RandomWnd;
    GrounderIK GroundIK;

    static CharaSkeletonSaveLoadAsset Read(const std::string& text);  // empty for what is none
    std::string Write() const;
};
