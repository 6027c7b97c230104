#pragma once

// How the field feels. "Squared" lengths are compared with squared distances.
struct AttachFieldManagerInfo {
    void ReadSettings();  // what the servers tune: 0, every frame, where they don't say

    float DirectMoveRange = 10;          // from the player to where the stick sends him
    float DirectMovePlayAreaSize = 12;   // pixels that the stick doesn't count
    float DirectMoveInputAreaMax = 100;  // pixels of its full power
    float DirectMoveUpdateInterval = 0.066f;
    float C2AMoveUpdateInterval = 0.25f;  // seconds between reports of where the player is
    float C2AMoveUpdateLength = 0.1f;     // squared
    float DebugFieldSpeedScale = 1;

    double AnotherPlayerMoveSpeed = 1.25;  // seconds that a correction of a place takes
    float AnotherPlayerWarpLength = 225;   // squared; further ones are jumps
    float AnotherPlayerWarpMovePower = 0.5f;

    float TraceCameraLengthtMax = 35, TraceCameraLengthtMin = 20;  // squared, along the ground
    float DraggedCameraMoveRatio = 0.9f, DraggedCameraMoveLimit = 0.82f;
    float CameraFakeBoundRadius = 0.38f;  // whoever is nearer to the lens isn't seen

    int PhotoModeTouchCount = 3;
    float PhotoModeMoveSpeed = 0.2f, PhotoModeMoveCollision = 0.01f;
    float PhotoModeMoveLength = 80;  // squared
    float PhotoModeMoveBack = 0.1f, PhotoModeMoveHeight = 3;

    int CharaViewUpdateFixTime = 90;  // frames
    int FishingLineRayCastRange = 1000;

    float ServantLoveLength = 1;                                       // kept to the master
    float ServantWarpLimitLength = 900, ServantTraceStartLength = 49;  // squared
    float ServantMaterialMoveLength = 36, ServantLeaveLength = 0.01f;  // squared
    float ServantTraceTime = 2.5f, ServantSamePositionMoveTime = 0.5f, ServantWarpRestartTime = 0.2f;
    float ServantIdleMotionTime = 15;
    float ServantGravitySpeed = 0.48f;
    float ServantFavoritetPosAngle = 135;  // degrees from where the master looks
};
