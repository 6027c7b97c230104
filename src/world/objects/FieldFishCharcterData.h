#pragma once
#include "core/constants/MOTION_ID.h"
#include "world/objects/FieldObjectData.h"

namespace Norwend::Zoz {

// Somebody who fishes, in place of the player's own character.
class FieldFishCharcterData : public FieldObjectData {
public:
    bool IsSelfPlayer = true;
    std::uint64_t characterBaseCode = 0, costumeCode = 0;  // who it is, and what it wore when it was made
    std::vector<std::uint64_t> avatar;                     // the look of whoever has one of his own
    Ref<FieldObjectData> linkedFieldObjectData;            // that it stands for

    bool IsCostumeChanged() const;
    void UpdateFishCharacterRotation();  // as that one stands
    // One wait at a time: the next one takes its place, and `onEnd` of the first never comes. While the character is
    // hidden, as by a cutscene, no time passes.
    void WaitForMotion(float seconds, Callback<> onEnd);

    bool IsPlayer() const override { return true; }
    void LoadAllMotion() override;
    std::vector<MOTION_ID> GetAllMotionIds() const override;

private:
    void OnFrame() override;
    float waiting_ = 0;  // seconds that are left
    Callback<> onWaited_;
};

}  // namespace Norwend::Zoz
