#pragma once

namespace Norwend::Zoz {

// What a key can be bound to.
enum class FieldActionType {
    None,
    Help,
    Chat1,
    Chat2,
    Menu,
    ScreenShot,
    ExpandMap,
    SnsPhotoMode,
    BullCharge,
    AutoMove,
    Emotion1,
    Emotion2,
    Emotion3,
    Emotion4,
    Emotion5,
    CharacterMoveForword,
    CharacterMoveLeft,
    CharacterMoveBack,
    CharacterMoveRight,
    CameraUp,
    CameraDown,
    CameraLeft,
    CameraRight,
    CloseWindow,
    SwitchDisplayHUD,
    DebugJump = 1000,
    DebugSummonLoginBonus,
    DebugReserveDuelHeldNotification,
    DebugIncreaseFieldSpeedScale,
    DebugChangeFieldSpeedScale,
    DebugDecreaseFieldSpeedScale,
};

}  // namespace Norwend::Zoz
