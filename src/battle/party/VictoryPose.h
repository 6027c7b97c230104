#pragma once
#include "battle/party/BattleObjectData.h"

// The player's people after a battle that is won: they stand before the camera, where the map says.
class VictoryPose {
public:
    void Take();
    void MakeWay(std::uint64_t monsterCode);  // a beaten monster lies in their place
    void LetRise() const;                     // it gets up: it wants to join them
    void SendAway() const;
    static void PlayCamera(const std::string& clip);  // none: the camera stands still
    static void StopCamera();
    static bool IsCameraPlaying();

private:
    static constexpr std::uint32_t kJoiningId = 0x80000060;
    std::vector<Ref<BattleObjectData>> people_;
    float ground_ = 0;
};
