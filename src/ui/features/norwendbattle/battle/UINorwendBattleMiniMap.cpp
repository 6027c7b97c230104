/*
 * Fits the map to the player's radar range when it is set up, then turns it each frame with the
 * main camera; a tap opens or closes the large map.
 */
#include "UINorwendBattleMiniMap.h"

#include "NorwendBattleFieldMenu.h"
#include "UINorwendBattleFieldMap.h"
#include "battle/norwend/NorwendBattleInput.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Panel.h"

COMPONENT(UINorwendBattleMiniMap);

void UINorwendBattleMiniMap::SetupMapId(std::uint32_t mapId) {
    fieldMap->Setup(mapId);
    if (const auto battle = NorwendBattleManager::GetInstance())
        fieldMap->SetDispalyArea(battle->SelfRadarDisplayRange, mapClippingPanel->ViewSize().x);
}

// What lies ahead is at its top.
void UINorwendBattleMiniMap::OnFrame() {
    const auto* camera = Camera::Main();
    if (!camera)
        return;
    const Vector3 ahead = camera->GetObject().Forward();
    // Turns about the screen's axis only, whatever the camera's tilt. Looking along +x gives an up
    // of (-1, 0, 0), a quarter turn to the left, which brings the map's right side to the top.
    const Quaternion turn = Quaternion::Look(Vector3::Forward(), {-ahead.x, ahead.z, 0});
    mapPivot->SetRotation(turn);
    northMarkerPivot->SetRotation(turn);
    northMarkerSprite->SetRotation({});
}
void UINorwendBattleMiniMap::OnClickMe() {
    if (auto* menu = GetObject().FindAbove<NorwendBattleFieldMenu>())
        menu->ShowExpandMap(!menu->IsExpandMapShown());
    if (const auto battle = NorwendBattleManager::GetInstance())
        battle->Input->ResetRotationDragging();
}
