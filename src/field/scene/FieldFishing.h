#pragma once
#include "core/input/KeyInputUIPriorityManager.h"
#include "engine/Event.h"
#include "field/scene/FishingCharacters.h"
#include "masterdata/Forward.h"
#include "models/ServerListener.h"
#include "protocol/fishing_fish_struct.h"
#include "protocol/stack_item_struct.h"
#include "world/effects/HeldEffect.h"

namespace NorwendData {
struct FishBaitTableData;
struct FishExpData;
struct FishRodTableData;
}  // namespace NorwendData

namespace Norwend::Zoz {

// Fishing, while its window is open: a tap on the water throws the line, the server says when a fish bites and how long
// it fights, and what it was.
class FieldFishing : public Models::ServerListener, public IKeyInputPriorityInfo {
public:
    enum class FishState { Idle, Throw, Wait, Cancel, Hit, Atk, Up };
    using Fish = Network::mission_protocol::fishing_fish_struct;
    using Rewards = std::vector<Network::mission_protocol::stack_item_struct>;

    explicit FieldFishing(FieldManager& field);
    ~FieldFishing() override;
    static Ref<FieldFishing> GetInstance();  // null outside of the field

    void ActivateFishingMode(bool active);
    Event<bool> OnEnterLeaveFishingMode;
    void OnTapInFishMode(Vector2 positionOnScreen);
    void DeleteFishEffect();  // all that is shown of it

    FishState CurrentFishState() const { return state_; }
    float CurrentMotionTime() const { return motionTime_; }  // seconds that the last movement takes

    // ---- What the player fishes with, and how well
    Ptr<const NorwendData::FishRodTableData> GetFishRodTableData() const;
    Ptr<const NorwendData::FishBaitTableData> GetFishBaitTableData() const;
    void UpdateFishingRodCode(std::uint64_t rodCode);
    void UpdateFishingBaitCode(std::uint64_t baitCode);
    Ptr<const NorwendData::FishExpData> CurrentFishExpData, NextFishExpData;  // the level that is reached, and the next
    void UpdateFishExp();
    Event<> onUpdateFishExp;

    // ---- For the window of the fight
    // Where it bites, phase, begin, end, gauge, what the fish has left, and what the player's hits are worth.
    Event<std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, std::uint32_t, float, float>
        OnRequestFishingRodactionStart;
    Event<std::uint32_t, const Fish&, const Fish&, const Rewards&> OnResponseFishingResultImediatly;
    void SendFishingRodactionGaugePointAt(std::uint32_t gauge);
    void SendRequestCancelFishing();
    void DeleteFishingHitingEffect() { hit_.End(); }

    FishingCharacters Characters;

private:
    void LookAtFish() const;
    void RequestFishingState(FishState state, const Callback<>& onDone = {});
    void Throw();
    void OnThrown();
    std::optional<Vector3> FindTarget(Vector2 positionOnScreen);
    void Act(std::uint32_t action);
    void WaitFor(float seconds, const Callback<>& onDone);
    void WaitForAction(std::uint32_t action, const Callback<>& onDone);
    void OnSelfReady();
    void LayLine(std::optional<Vector3> end);
    void TellCatch();  // to the server, once

    void A2C_change_fishing_mode(std::uint32_t objectid, std::uint64_t charactercode, std::uint64_t rodcode,
                                 std::uint64_t costumecode);
    void A2C_player_fishing_start(std::uint32_t objectid, std::uint64_t lodcode, std::uint64_t feedcode,
                                  const Network::mission_protocol::vector3_struct& target);
    void A2CResponseFishingStart(std::uint32_t result);
    void A2CRequestFishingRodactionStart(std::uint32_t hitspotid, std::uint32_t phase, std::uint32_t starttime,
                                         std::uint32_t endtime, std::uint32_t gaugecode, float lasthp,
                                         float damagerate);
    void A2CFishingResult(std::uint32_t result, const Fish& new_fish, const Fish& old_fish, const Rewards& reward,
                          const std::vector<std::uint32_t>& avchievements, std::uint64_t before_exp,
                          std::uint64_t after_exp);
    void A2CResponseFishingCancel(std::uint32_t result);

    // All keys but those for chat and pictures.
    std::vector<FieldActionType> UsingKeyCodes() const override;
    void ClearKeys() override {}
    void AddPressedKey(FieldActionType) override {}

    FieldManager& field_;
    FishState state_ = FishState::Idle;
    double restsUntil_ = 0;  // once he has lost a fish
    float motionTime_ = 0;
    Vector3 target_;                // where the line goes in
    std::uint64_t untoldFish_ = 0;  // which the player has caught
    HeldEffect float_, tap_, drop_, hit_, transform_;
};

}  // namespace Norwend::Zoz
