#pragma once
#include "NorwendBattleHUDPart.h"

class Animation;

// How a battle against a boss opens: the camera flies over whom he threatens, and turns to him.
class NorwendBattleStartShow : public NorwendBattleHUDPart {
public:
    void RequestBattleStartShow(NorwendBattleBattleData& raid, Ref<NorwendBattleBattleData> boss);

private:
    Routine Show(Ref<NorwendBattleBattleData> raid, Ref<NorwendBattleBattleData> boss);

    Bound<Animation> cameraAniObj{"cameraAniObj"};  // its clip is the way of the camera
    RoutineHandle show_;
};
