/*
 * Keeps a small map in step with the field by polling, and its buttons by events. OnFrame compares
 * the block's map and the view's size with those last used, loads and scales the map where either
 * differs, and then turns it with the camera unless north is locked. The shortcut buttons change
 * through UpdateShortcutButtons, which runs on showing and when the area, the autopilot or the
 * installed facilities report a change.
 */
#include "UIMiniMap.h"

#include "core/settings/Config.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/FieldCameraControl.h"
#include "engine/ComponentType.h"
#include "engine/Panel.h"
#include "engine/Sprite.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNotices.h"
#include "field/scene/SelfMovement.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/MapInfo.h"
#include "models/TheField.h"
#include "models/map/WarpPointModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/war/WarModel.h"
#include "ui/features/map/UIExpandMap.h"
#include "ui/features/map/UIFieldMap.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIMiniMap);

void UIMiniMap::OnWake() {
    fieldMap->isBaseOnMiniMap = true;
    fieldMap->EnableCenteringPlayer = true;
}
void UIMiniMap::OnShown() {
    if (const auto field = FieldManager::GetInstance())
        Follow(field->OnFinishInAreaChange, &UIMiniMap::UpdateShortcutButtons);
    if (const auto autopilot = AutopilotManager::GetInstance())
        Follow(autopilot->OnStateChange, &UIMiniMap::UpdateShortcutButtons);
    Follow(NorwendFacilityInstallModel::Get().OnUpdateNorwendFacilityInstallFlag, &UIMiniMap::UpdateShortcutButtons);
    // The events tell of later changes alone, so the present state is fetched once here.
    UpdateShortcutButtons();
}
// ---- The map

void UIMiniMap::OnFrame() {
    // The block may have changed while nobody saw it.
    const auto blocks = BlockManager::GetInstance();
    const std::uint32_t map = blocks ? blocks->NowBlockMapID : 0;
    const Vector2 size = mapClippingPanel->ViewSize();
    // With no block manager the map counts as 0: the old picture then stays, but a new view size
    // still renews the scale and the marker's place.
    if ((map && map != fieldMap->MapID()) || size != size_) {
        constexpr float kFromEdge = 18;
        size_ = size;
        if (map)
            fieldMap->SetMap(map);
        // Has to follow SetMap, since the radius and the plane are those of the map now shown.
        SetDispalyArea(fieldMap->GetMapInfo().minimapDisplayRadius);
        northMarkerSprite->SetLocalPosition({0, size.y / 2 - kFromEdge, 0});
    }
    fieldMap->EnableNorthLock = !Config::GetGameConfig().IsFreeFixMiniMap.value();
    const auto camera = fieldMap->EnableNorthLock ? nullptr : CameraUtil::FindCameraComponent();
    Quaternion turn;
    if (camera) {
        // The heading becomes the picture's up direction with x mirrored: a camera facing +x gives
        // (-1, 0, 0), a quarter turn that brings the right side of the picture to the top.
        const Vector3 heading = camera->GetObject().Forward();
        turn = Quaternion::Look(Vector3::Forward(), {-heading.x, heading.z, 0});
    }
    mapPivot->SetRotation(turn);
    northMarkerPivot->SetRotation(turn);
    // The pivot carries the marker round the edge; clearing its own turn afterwards keeps it
    // upright.
    northMarkerSprite->SetRotation({});
}

// A circle of that radius fills the width of the view.
void UIMiniMap::SetDispalyArea(float radiusWorld) {
    const MinimapPlane& plane = fieldMap->Plane();
    // The diameter in pixels of the unscaled picture. Radius 50 on a ground 1000 wide drawn with
    // 2000 pixels gives 200, so a view 150 wide gets scale 0.75. A radius of 0 leaves the scale at
    // 1.
    const float diameter = 2 * radiusWorld * plane.pixels.width / plane.ground.width;
    const float scale = diameter > 0 ? mapClippingPanel->ViewSize().x / diameter : 1;
    fieldMap->SetScale({scale, scale, 1});
}

void UIMiniMap::OnClickFrame() {
    UIExpandMap::OpenFromField();
}

// ---- Shortcuts

void UIMiniMap::UpdateShortcutButtons() {
    warpButtonObject->SetActive(WarpPointModel::IsWorldMapOpen());
    autopilotRootObject->SetActive(NorwendFacilityInstallModel::Get().IsEnableAutopilot() &&
                                   !WarModel::Get().IsNowWarMode());
    if (const auto autopilot = AutopilotManager::GetInstance()) {
        const bool fights = autopilot->IsAutopilotModeBattle(), gathers = autopilot->IsAutopilotModeMaterial();
        autopilotSprite->spriteName = fights && gathers ? autopilotBattleAndMaterialSpriteName.Get()
                                      : fights          ? autopilotBattleOnlySpriteName.Get()
                                      : gathers         ? autopilotMaterialOnlySpriteName.Get()
                                                        : autopilotOffSpriteName.Get();
    }
}
void UIMiniMap::OnClickWarp() {
    UIExpandMap::OpenMap(UIExpandMap::OpenMapType::Area);
    FieldManager::ForceSelfMoveStop(true);
}
void UIMiniMap::OnClickAutopilot() {
    const auto self = TheField::Self();
    const auto autopilot = AutopilotManager::GetInstance();
    if (!self || !autopilot)
        return;
    // Read before the abort, so that a tap on a running autopilot just stops it and does not start
    // it again.
    const bool wasActive = autopilot->IsAutopilotActive();
    FieldManager::AbortAutopilot();
    if (wasActive)
        return;
    FieldManager::ForceSelfMoveStop(false);
    SceneObject& player = self->GetObject();
    autopilot->ActivateAutopilot(player, player.Position());
}
void UIMiniMap::LookAhead() {
    auto* camera = CameraUtil::Control<FieldCameraControl>();
    if (!camera)
        return;
    camera->ResetCameraTransform(0, true, true);
    FieldNotices::ShowMenuNotice("DIC_FIELD_VIEW_FROM_BEHIND");  // it may have been there already
}
