#pragma once
#include "world/objects/BattleObjectData.h"

// The player's people after a battle that is won: they stand before the camera, where the map says.
class VictoryPose {
public:
    void Take();
    static void Invite(std::uint64_t monsterCode);  // a beaten monster lies behind the camera, which turns round to it
    void LetRise() const;                           // it gets up, and is alone: it wants to join them
    static void SendAway();
    static void PlayCamera(const std::string& clip);  // none: the camera stands still
    static void StopCamera();
    static bool IsCameraPlaying();

private:
    static constexpr std::uint32_t kJoiningId = 0x80000060;
    std::vector<Ref<BattleObjectData>> people_;
};
