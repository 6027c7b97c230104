#pragma once
#include <optional>

#include "engine/Maths.h"

// What developers change in battles between Norwends, for the rest of the run (NorwendBattleDebugFieldMenu.h).
struct NorwendBattleTuning {
    static inline bool useCameraFovRecoil = true, userCameraZRecoil = true;
    static inline bool showDistance = false;          // beside the names of those who fight
    static inline bool showDebugFieldUIInfo = false;  // also of whom the player wouldn't see
    static inline float AllyDebugDamageRate = 1, EnemyDebugDamageRate = 1;
    static inline float max_auto_fire_change_interval = 2;  // seconds
    static inline std::optional<Vector2> rotationSpeed;     // of the camera, in place of the usual one
};
