#pragma once
#include "battle/party/BattleObjectData.h"

// The player's people after a battle that is won: they stand before the camera, where the map says.
class VictoryPose {
public:
    void Take();
    void Hide() const;  // somebody else is to be seen there
    static void PlayCamera(const std::string& clip);  // none: the camera stands still
    static void StopCamera();
    static bool IsCameraPlaying();

private:
    std::vector<Ref<BattleObjectData>> people_;
};
