#pragma once
#include <optional>

#include "FacilityZodoEffect.h"
#include "InteractiveLerp.h"
#include "PlacedModel.h"
#include "core/constants/EffectID.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "protocol/norwend_facility_struct.h"

class BoxCollider;
class CapsuleCollider;
class Collider;
class FacilityGrid;
class UINorwendFacilityObjectPartsInfo;

namespace NorwendData {
struct NorwendFacilityData;
}
namespace Norwend::Models {
class UserFlagCategory;
}

// A facility that stands on the floor that is shown, or is about to. It outlives a look at another floor.
class FacilityObjectData : public PlacedModel {
public:
    using Record = Norwend::Network::mission_protocol::norwend_facility_struct;
    using Facility = NorwendData::NorwendFacilityData;

    const std::uint32_t SerialCode;
    Ptr<const Facility> MasterData;  // null: nobody knows it
    std::uint32_t Floor = 0, BlockX = 0, BlockY = 0;
    std::uint64_t EvolutionCompleteTime = 0;  // 0: it isn't built up
    bool IsTempSet = false;                   // placed here alone: the server doesn't know yet
    bool IsEdited = false, IsSelected = false, IsCanEvolution = false;
    Ref<UINorwendFacilityObjectPartsInfo> PartsUI;

    FacilityObjectData(std::uint32_t serial, UIModelView& view, const FacilityGrid& grid);
    ~FacilityObjectData() override;

    void Set(const Record& record, const Record* old);  // as the server has it
    void TempSet(std::uint64_t itemCode, std::uint32_t floor, std::uint32_t x, std::uint32_t y);
    void UpdateInventoryInfo(const Record* old = nullptr);
    void CheckCanEvolution();
    void OnLoadModel(UIModelView& view, SceneObject& model) override;
    void HangStatus(UINorwendFacilityObjectPartsInfo& status, UIModelView& view);
    void OnUpdate(const TweenScale& canEvolutionTween);  // each frame
    void Dormancy();                                     // it isn't on this floor any more

    // ---- What it is
    const Record& FacilityStruct() const { return record_; }
    bool IsKind(std::uint32_t effectType) const;
    std::uint32_t Side() const;  // blocks that it takes, in both directions
    bool IsBusy() const;         // it is built up, or works at something that ends
    bool IsUsingTrainingFacility() const;
    bool IsEquipProductFacility() const;
    bool IsAnimaConverter() const;

    bool IsBeside(const Collider& touched) const;  // the box around it, and not what is drawn

    // ---- Selected, and moved
    void OnSelected();
    void OnUnselected();
    void BalloonEventExecution();
    void OnEditStart();
    void OnEditDecision();
    void OnEditCancel();
    void UpdateMove(std::uint32_t floor, std::uint32_t x, std::uint32_t y);
    void Turn(float degrees);
    float Rot() const { return rot_; }  // degrees
    bool CanStandHere() const;
    bool HasNewPlace() const;  // on the floor that is shown, other than the one where it was installed

private:
    void SetModel(const Facility& row);
    void SetRot(float degrees);
    void ResetPosition();
    void ShowEditEffects();
    void ShowBuildUp();
    void UpdateAction();
    void SetLotteryReceiver();
    void OnLotteryTutorialFlags(Norwend::Models::UserFlagCategory& flags);
    void SetDailyRouletteEffect();
    void OnCollect();

    const FacilityGrid& grid_;
    Record record_;
    float rot_ = 0;
    InteractiveLerp rotationLerp_;
    Ref<BoxCollider> outline_;  // none: its body is as it is touched
    struct Place {
        std::uint32_t floor, x, y;
        float rot;
    } editStart_{};
    std::optional<std::uint32_t> requestActionCode_;
    float actionUpdateTime_ = 0, canEvolutionWaitTime_ = 0;
    std::optional<bool> buildUpEffectState_;  // whether the time is over; none: nothing is built
    Ref<CapsuleCollider> buildupCollider_;    // in place of the model's, which is hidden
    Following lotteryFlags_;
    FacilityZodoEffect buildUpEffect_{Norwend::EffectID::NorwendFacilityBuildUp1},
        installPossibleEffect_{Norwend::EffectID::NorwendFacilityEditInstallPossible},
        installImpossibleEffect_{Norwend::EffectID::NorwendFacilityEditInstallImpossible},
        editArrowEffect_{Norwend::EffectID::NorwendFacilityEditArrow},
        lotteryNewLineUpEffect_{Norwend::EffectID::NorwendFacilityLotteryNewLineUp},
        dailyRouletteEffect_{Norwend::EffectID::NorwendFacilityDailyRoulette};
};
