#include "WanderingModel.h"

#include <algorithm>

#include "UINorwendObjectPartsInfo.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "characters/looks/CharacterModelData.h"
#include "characters/parts/CharaMaterialControl.h"
#include "core/Utility.h"
#include "engine/Collider.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/Rows.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/widgets/UIModelLoader.h"

using namespace Norwend;
using namespace Norwend::Zoz;

void WanderingModel::Load(UIModelLoader& loader, std::uint32_t index,
                          const Norwend::Models::CharacterInventoryInfo* owned) {
    UIModelLoader::Look look{.options = {.addActionPath = "Action/ACT_NORWEND_FACILITY_CHARA_COMMON"}};
    if (NpcActionId)
        look.options.additionalActionIds = {NpcActionId};
    coming_ = owned ? DressOf(*owned) : Dress();
    look.avatar = coming_.avatar;
    look.weapons = coming_.weapons;
    look.isHideWeponLeft = coming_.isLeftHidden;
    look.isHideWeponRight = coming_.isRightHidden;
    look.isHideWeapons = IsUnarmed;
    loader.LoadAvatar(index, character, look);
}
WanderingModel::Dress WanderingModel::DressOf(const Norwend::Models::CharacterInventoryInfo& owned) const {
    const HiddenWeapons hidden(owned.Avatars, owned.EquipmentIds);
    const auto isSwitchedOff = [this](SlotSwitchType slot) {
        return !Utility::GetCharacterSlotShowState(character->baseCharacterCode, slot);
    };
    return {owned.Avatars, owned.EquipmentIds, hidden.left || isSwitchedOff(SlotSwitchType::Sub),
            hidden.right || isSwitchedOff(SlotSwitchType::Main)};
}
bool WanderingModel::IsDressedAs(const Norwend::Models::CharacterInventoryInfo* owned) const {
    return !owned || worn_ == DressOf(*owned);
}

// However large he is, a finger finds him as easily.
void WanderingModel::OnLoadModel(UIModelView& view, SceneObject& model) {
    PlacedModel::OnLoadModel(view, model);
    worn_ = coming_;
    float scale = OrEmpty(OrEmpty(character).personData).modelScale *
                  GameSettingsHelper::NorwendFacilityInventoryCharacterScale();
    if (scale <= 0)
        scale = 1;
    model.SetLocalScale(Vector3::One() * scale);
    auto& body = model.Add<CapsuleCollider>();
    body.center = {0, 1 / scale, 0};
    body.height = 2 / scale;
    body.radius = 0.5f / scale;
    for (auto* colors : model.FindAllBelow<CharaMaterialControl>(true))
        colors->charaMaterialControlType = CharaMaterialControlType::UI_NorwendFacility;
    Rest();
}

void WanderingModel::HangBalloon(UINorwendObjectPartsInfo& balloon, UIModelView& view) {
    PlacedModel::HangBalloon(balloon, view);
    balloon.TargetObject = Model;
}

void WanderingModel::Act(std::uint32_t action) {
    RequestAction(NpcActionId ? NpcActionId : action);
}
void WanderingModel::Rest() {
    restTime_ = Random::Range(1.0f, 5.0f);
    Act(ACTION_ID::F_IDLE);
}
// His way always leads past his place, never far from it.
void WanderingModel::Walk() {
    const auto aside = [] { return Random::Range(0.5f, 1.2f) * (Random::Inclusive(0, 1) ? 1.0f : -1.0f); };
    const float x = aside(), z = aside();
    moveTarget_ = {x, 0, z};
    restTime_ = 0;
    isCheering_ = false;
    Act(ACTION_ID::F_WALK);
}

void WanderingModel::Cheer() {
    isCheering_ = true;
    RequestAction(ACTION_ID::F_CHEER);
    restTime_ = std::max(ActionCtrl ? ActionCtrl->GetMotionTime(ACTION_ID::F_CHEER) : 0.0f, 1.0f);
}

void WanderingModel::OnUpdate() {
    constexpr float kSpeed = 0.75f, kReached = 0.1f;
    if (!Model || !IsNpcMove)
        return;
    if (restTime_ > 0) {
        restTime_ -= Time::Delta();
        if (restTime_ <= 0)
            Walk();
        return;
    }
    const Vector3 place = Model->LocalPosition(), way = moveTarget_ - place;
    if (way.Length() < kReached)
        return Rest();
    Model->SetLocalRotation(Quaternion::Look(way, Vector3::Up()));
    Model->SetLocalPosition(MoveTowards(place, moveTarget_, kSpeed * Time::Delta()));
}
