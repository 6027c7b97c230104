/*
 * Holds one facility of the interior: its record from the server, its place on the grid, its
 * model, its sign and its effects. Set fills it from a record and TempSet from a bare item; both
 * end in ResetPosition, which needs the row they have found. The model loads on its own time, so
 * OnLoadModel applies the state gathered until then. OnUpdate drives scaffold, actions, turning
 * and the hint that an evolution is possible, while the OnEdit methods and UpdateMove carry it
 * through a move that can be undone.
 */
#include "FacilityObjectData.h"

#include <algorithm>

#include "FacilityGrid.h"
#include "UINorwendFacilityObjectPartsInfo.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/GameTime.h"
#include "core/constants/CharacterMaterialColorID.h"
#include "core/constants/ClAction.h"
#include "core/constants/UserFlagKey.h"
#include "engine/Collider.h"
#include "engine/Random.h"
#include "engine/Rendering.h"
#include "engine/Time.h"
#include "masterdata/CampaignType.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/lookups/Norwend.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/login/UserFlagModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/promotion/CampaignModel.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "sound/SoundManager.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::ClAction;
using Norwend::EffectID;
using Norwend::GameTime;
using Type = Norwend::Network::mission_protocol::enum_norwendfacility_effect_type;

static constexpr int kBuilding = 0, kBuilt = 2, kBuildingEnds = 3;  // triggers of the scaffold

FacilityObjectData::FacilityObjectData(std::uint32_t serial, UIModelView& view, const FacilityGrid& grid)
    : PlacedModel("Facility" + std::to_string(serial)), SerialCode(serial), grid_(grid) {
    MakeRoot(view);
    // While something is being built the model is inactive, so this capsule takes its place;
    // ShowBuildUp switches it on and gives it its size.
    buildupCollider_ = Root->Add<CapsuleCollider>();
    buildupCollider_->SetEnabled(false);
}
FacilityObjectData::~FacilityObjectData() = default;

// ---- What it is

bool FacilityObjectData::IsKind(std::uint32_t effectType) const {
    return MasterData && MasterData->effectType == effectType;
}
std::uint32_t FacilityObjectData::Side() const {
    // Never less than 1, even without a row or with a row that says 0. ShowBuildUp subtracts 1
    // from it for an index, and the grid is asked for at least one block.
    return MasterData ? std::max<std::uint32_t>(MasterData->requiredBlock, 1) : 1;
}
bool FacilityObjectData::IsUsingTrainingFacility() const {
    // Training is tied to this very facility by its serial. The two checks below ask only whether
    // such work is in progress at all, so they hold for every facility of that kind.
    return IsKind(Type::auto_training) && AutoTrainingModel::Get().HasTrainingCharacter(SerialCode);
}
bool FacilityObjectData::IsEquipProductFacility() const {
    return IsKind(Type::product_equipment) && EquipSmithingModel::Get().InProgress;
}
bool FacilityObjectData::IsAnimaConverter() const {
    const auto& progress = AnimaConverterModel::Get().InProgressInfo;
    return IsKind(Type::anima_converter) && progress && progress->DstAnimaCode;
}

bool FacilityObjectData::IsBeside(const Collider& touched) const {
    // The outline is the box around the model, while the meshes have colliders of their own. A
    // touch on the box has therefore missed the body.
    return &touched == outline_.Get();
}
bool FacilityObjectData::IsBusy() const {
    return EvolutionCompleteTime || IsUsingTrainingFacility() || IsEquipProductFacility() || IsAnimaConverter();
}

// ---- As the server has it

void FacilityObjectData::Set(const Record& record, const Record* old) {
    Root->SetActive(true);
    // The record is stored first because UpdateInventoryInfo hands it to the sign and reads the
    // roulette's time from it.
    record_ = record;
    UpdateInventoryInfo(old);
    CheckCanEvolution();
    Floor = record.grid.floor;
    BlockX = record.grid.x;
    BlockY = record.grid.z;
    SetRot(static_cast<float>(record.grid.direction));
    IsTempSet = false;
    // This comes last, as the position depends on the block, and through Side on the row found
    // above.
    ResetPosition();
}
void FacilityObjectData::TempSet(std::uint64_t itemCode, std::uint32_t floor, std::uint32_t x, std::uint32_t y) {
    Root->SetActive(true);
    const auto row = NorwendFacilityTableHelper::GetItem(itemCode);
    if (!row)
        return;
    // Cleared before SetModel, which would otherwise keep the model hidden as if it were being
    // built.
    EvolutionCompleteTime = 0;
    SetModel(*row);
    Floor = floor;
    BlockX = x;
    BlockY = y;
    SetRot(0);
    IsTempSet = true;
    ResetPosition();
    UIUtility::SetActive(PartsUI, true);
    if (PartsUI)
        PartsUI->SetNew(*row);
}

void FacilityObjectData::UpdateInventoryInfo(const Record* old) {
    const auto info = NorwendFacilityInstallModel::GetFacilityInfo(SerialCode);
    const auto row = info ? NorwendFacilityTableHelper::GetItem(info->ItemCode) : nullptr;
    // Without an entry in the inventory or a row for it, everything stays as it was.
    if (!row)
        return;
    // Set before SetModel and ShowBuildUp, which both decide by it whether the model or the
    // scaffold is to be seen.
    EvolutionCompleteTime = info->EvolutionExpirdAt;
    SetModel(*row);
    if (PartsUI) {
        PartsUI->GetObject().SetActive(true);
        PartsUI->Set(record_, EvolutionCompleteTime, *row, old);
    }
    if (IsKind(Type::pull_lottery))
        SetLotteryReceiver();
    if (IsKind(Type::daily_roulette))
        SetDailyRouletteEffect();
    // The sign has to be set by now, since it is asked whether the building is complete.
    ShowBuildUp();
}

// Another model has to be loaded first.
void FacilityObjectData::SetModel(const Facility& row) {
    // The models are compared and not the rows: an evolution to a row with the same model keeps
    // the one that is loaded.
    if (Model && MasterData && MasterData->facilityModel != row.facilityModel)
        DeleteModel();
    MasterData = &row;
    UIUtility::SetActive(Model, !EvolutionCompleteTime);
}
void FacilityObjectData::OnLoadModel(UIModelView& view, SceneObject& model) {
    PlacedModel::OnLoadModel(view, model);
    const auto bodies = model.FindAllBelow<MeshRenderer>();
    // A model without meshes has only its box to be touched. It gets no outline, so that a touch
    // on the box still counts as a touch on the facility.
    outline_ = bodies.empty() ? nullptr : model.Find<BoxCollider>();
    for (const auto* body : bodies)
        body->GetObject().Add<MeshCollider>().mesh = body->mesh;
    model.SetLocalAngles({0, rot_, 0});
    // At zero the action below is carried out at the next update and not up to a second later.
    actionUpdateTime_ = 0;
    requestActionCode_ = ClAction::NorwendFacilityIdleAction;
    model.SetActive(!EvolutionCompleteTime);
    // The facility may have been selected while its model was still loading, when there was
    // nothing to colour.
    if (IsSelected)
        OnSelected();
}
void FacilityObjectData::HangStatus(UINorwendFacilityObjectPartsInfo& status, UIModelView& view) {
    HangBalloon(status, view);
    PartsUI = status;
    status.eventBalloon->OnCollect.Add(this, &FacilityObjectData::OnCollect);
}
void FacilityObjectData::OnCollect() {
    requestActionCode_ = ClAction::NorwendFacilityExecutionAction;
}

void FacilityObjectData::Dormancy() {
    UIUtility::SetActive(Root, false);
    UIUtility::SetActive(PartsUI, false);
    // Without this, a change of the tutorial flags could bring the lottery effect back on a
    // facility that sleeps.
    lotteryFlags_.End();
    for (auto* effect : {&installPossibleEffect_, &installImpossibleEffect_, &editArrowEffect_,
                         &lotteryNewLineUpEffect_, &dailyRouletteEffect_, &buildUpEffect_})
        effect->Hide();
    // Empty means that no scaffold is followed, so OnUpdate doesn't trigger the hidden effect.
    buildUpEffectState_.reset();
}

// ---- Building it up

void FacilityObjectData::ShowBuildUp() {
    buildupCollider_->SetEnabled(EvolutionCompleteTime != 0);
    if (!EvolutionCompleteTime) {
        // The state is empty without a scaffold, false while building and true when complete. The
        // closing trigger is for a completed one only; one that disappears before that is just
        // hidden.
        if (buildUpEffectState_ == true)
            buildUpEffect_.Finish(kBuildingEnds);
        buildUpEffect_.Hide();
        return buildUpEffectState_.reset();
    }
    static constexpr int kBySide[] = {EffectID::NorwendFacilityBuildUp1, EffectID::NorwendFacilityBuildUp2,
                                      EffectID::NorwendFacilityBuildUp3};
    // The capsule stands on the ground because its centre is at half its height. For side 3 the
    // radius is 1.5, the height 4.5 and the centre at 2.25.
    const float radius = static_cast<float>(Side()) / 2;
    buildupCollider_->radius = radius;
    buildupCollider_->height = 3 * radius;
    buildupCollider_->center = {0, 1.5f * radius, 0};
    // Sides above 3 use the largest effect: for 4, the smaller of 4 and 3 less 1 gives index 2.
    buildUpEffect_.SetEffectID(kBySide[std::min<std::size_t>(Side(), std::size(kBySide)) - 1]);
    // The radius thus serves as the scale: side 2 gives 1, the size as drawn, and side 1 gives one
    // half.
    buildUpEffect_.Show(*Root, radius);  // all of them are drawn for two blocks
    buildUpEffectState_ = PartsUI && PartsUI->IsBuildUpComplete();
    buildUpEffect_.KickTrigger(*buildUpEffectState_ ? kBuilt : kBuilding);
}

void FacilityObjectData::CheckCanEvolution() {
    if (!MasterData)
        return;
    const std::uint32_t rate =
        CampaignModel::Get().GetRate(NorwendData::CampaignType::NorwendFacility, MasterData->effectType);
    const bool can = !EvolutionCompleteTime && MasterData->evolutionCode &&
                     OwnedNorwend::IsCanEvolutionNorwendParts(MasterData->evolutionCostCode, 0, rate);
    // The wait is reset only when the answer changes. A facility that can now evolve shows it at
    // the next update, while repeated news from the inventory doesn't disturb the rhythm.
    if (std::exchange(IsCanEvolution, can) != can)
        canEvolutionWaitTime_ = 0;
}

// ---- Signs

void FacilityObjectData::SetLotteryReceiver() {
    // This runs with each inventory update, so the old subscription ends first, or the handler
    // would be called several times for one change.
    lotteryFlags_.End();
    lotteryFlags_.Add(UserFlagModel::Get().OnUpdateTutorialFlags, this, &FacilityObjectData::OnLotteryTutorialFlags);
    // The handler is called once by hand, because the signal tells only of later changes.
    OnLotteryTutorialFlags(*UserFlagModel::GetCategory(UserFlagKey::CategoryTutorial));
}
void FacilityObjectData::OnLotteryTutorialFlags(UserFlagCategory& flags) {
    lotteryNewLineUpEffect_.Show(IsKind(Type::pull_lottery) && flags.GetFlag(UserFlagKey::IndexTutorialNewGacha),
                                 *Root);
}
void FacilityObjectData::SetDailyRouletteEffect() {
    dailyRouletteEffect_.Show(GameTime(record_.time) <= GameTime::Now(), *Root);
}

// ---- Each frame

void FacilityObjectData::OnUpdate(const TweenScale& canEvolutionTween) {
    // Completion comes with time and not with news, so the sign is asked each frame and a trigger
    // is sent only when its answer changes. It stands before the check for the model, as a
    // scaffold needs none.
    if (buildUpEffectState_ && PartsUI && PartsUI->IsBuildUpComplete() != *buildUpEffectState_) {
        buildUpEffectState_ = !*buildUpEffectState_;
        buildUpEffect_.KickTrigger(*buildUpEffectState_ ? kBuilt : kBuilding);
    }
    if (!Model)
        return;
    UpdateAction();
    if (rotationLerp_.Advance(Time::Delta()))
        Model->SetLocalAngles(rotationLerp_.Get());
    // A facility in the hand or selected is already marked in another way, so it doesn't bounce as
    // well.
    if (!IsCanEvolution || IsEdited || IsSelected)
        return;
    canEvolutionWaitTime_ -= Time::Delta();
    if (canEvolutionWaitTime_ > 0)
        return;
    PlaySelectTween(canEvolutionTween);
    // Between one and two seconds, drawn anew each time, so that several facilities don't bounce
    // in step.
    canEvolutionWaitTime_ = Random::Range(1.0f, 2.0f);
}

// What digs is looked at once a second.
void FacilityObjectData::UpdateAction() {
    actionUpdateTime_ -= Time::Delta();
    if (actionUpdateTime_ > 0)
        return;
    actionUpdateTime_ = 1;
    const bool isDigging = IsKind(Type::gold_digging_expansion) || IsKind(Type::crystal_digging_expansion);
    // A request that is already waiting goes first, so collecting is shown before the idle action
    // returns a second later. Other kinds act only on request.
    if (isDigging && PartsUI && !requestActionCode_) {
        const auto& balloon = *PartsUI->eventBalloon;
        requestActionCode_ = !balloon.IsEventActive()  ? ClAction::NorwendFacilityIdleAction
                             : balloon.IsEffectLimit() ? ClAction::NorwendFacilityMiningMaxcIdleAction
                                                       : ClAction::NorwendFacilityMiningcIdleAction;
    }
    // The exchange empties the request, so an action is started once and not every second.
    if (const auto action = std::exchange(requestActionCode_, {}))
        RequestAction(*action);
}

// ---- Selected

void FacilityObjectData::OnSelected() {
    IsSelected = true;
    if (auto* colors = Model ? Model->Find<CharacterMaterialColorController>() : nullptr)
        colors->Add(Norwend::CharacterMaterialColorID::NorwendFacilitySelected);
}
void FacilityObjectData::OnUnselected() {
    IsSelected = false;
    if (auto* colors = Model ? Model->Find<CharacterMaterialColorController>() : nullptr)
        colors->Delete(Norwend::CharacterMaterialColorID::NorwendFacilitySelected);
}
void FacilityObjectData::BalloonEventExecution() {
    if (!PartsUI || !PartsUI->eventBalloon->IsEventActive())
        return;
    PartsUI->eventBalloon->EventExecution();
    // The digging kinds are left out here; they get this action through OnCollect.
    if (!IsKind(Type::gold_digging_expansion) && !IsKind(Type::crystal_digging_expansion))
        requestActionCode_ = ClAction::NorwendFacilityExecutionAction;
}

// ---- Moved

void FacilityObjectData::ResetPosition() {
    if (!MasterData)
        return;
    Root->SetLocalPosition(grid_.MiddleOf(BlockX, BlockY, Side()));
    if (PartsUI)
        PartsUI->UpdateCharacter();
}
void FacilityObjectData::SetRot(float degrees) {
    rot_ = degrees;
    // Sets the angle without a glide and drops a turn that is still running. Turn below glides to
    // its new angle instead.
    rotationLerp_.Reset({0, degrees, 0});
    if (Model)
        Model->SetLocalAngles(rotationLerp_.End);
}
void FacilityObjectData::Turn(float degrees) {
    // Full turns are dropped: 315 and 45 give 0. The sign stays, so a turn to the left from 0
    // gives -45 and not 315.
    rot_ = std::fmod(rot_ + degrees, 360.0f);
    rotationLerp_.Set({0, rot_, 0}, InteractiveLerp::kAtOnce);
}

bool FacilityObjectData::CanStandHere() const {
    // Its own serial is passed so that the blocks it holds itself don't count as taken.
    return grid_.CanInstalled(BlockX, BlockY, Side(), SerialCode);
}
bool FacilityObjectData::HasNewPlace() const {
    return std::ranges::any_of(grid_.Blocks(), [&](const auto& block) {
        // The place where the move began isn't a new one. For a facility that was just brought in
        // it does count, since that is only the first free place it was offered.
        const bool wasThere =
            !IsTempSet && block->Floor == editStart_.floor && block->X == editStart_.x && block->Y == editStart_.y;
        return !wasThere && grid_.CanInstalled(block->X, block->Y, Side(), SerialCode);
    });
}
void FacilityObjectData::ShowEditEffects() {
    const auto size = static_cast<float>(Side());
    const bool can = CanStandHere();
    installPossibleEffect_.Show(IsEdited && can, *Root, size);
    installImpossibleEffect_.Show(IsEdited && !can, *Root, size);
    editArrowEffect_.Show(IsEdited, *Root, size);
}
void FacilityObjectData::OnEditStart() {
    // Only the first call notes the place. StartInstallationMode and OpenMoveMenu both call this
    // for a new facility, and a later call mustn't replace the place that a cancel returns to.
    if (!IsEdited)
        editStart_ = {Floor, BlockX, BlockY, rot_};
    IsEdited = true;
    ShowEditEffects();
}
void FacilityObjectData::OnEditDecision() {
    IsEdited = false;
    ShowEditEffects();
}
void FacilityObjectData::OnEditCancel() {
    // Without an edit under way editStart_ may be out of date, so nothing is restored from it.
    if (!std::exchange(IsEdited, false))
        return;
    Floor = editStart_.floor;
    BlockX = editStart_.x;
    BlockY = editStart_.y;
    SetRot(editStart_.rot);
    ResetPosition();
    // Called with IsEdited already false, this hides all three effects.
    ShowEditEffects();
}
void FacilityObjectData::UpdateMove(std::uint32_t floor, std::uint32_t x, std::uint32_t y) {
    if (!IsEdited)
        return;
    // Compared before the new place is written. A change of floor alone makes no sound, as when
    // OnFacilityList carries the facility along at the same column and row.
    if (BlockX != x || BlockY != y)
        SoundManager::OneShotSE(Sound::SEID::FacilityInstallMove);
    Floor = floor;
    BlockX = x;
    BlockY = y;
    ResetPosition();
    ShowEditEffects();
}
