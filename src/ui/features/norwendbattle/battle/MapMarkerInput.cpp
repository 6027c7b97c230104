#include "MapMarkerInput.h"

#include "NorwendBattleFieldMenu.h"
#include "NorwendBattleHUDTalk.h"
#include "SelectStampInput.h"
#include "UINorwendBattleFieldMap.h"
#include "battle/norwend/NorwendBattleInput.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(MapMarkerInput);

void MapMarkerInput::OnWake() {
    selectStamp->onSelect = {this, &MapMarkerInput::OnSelect};
}
void MapMarkerInput::OnPress(bool isDown) {
    if (!Battle() || Battle()->IsVisitor || Battle()->IsSelfDead())
        return OnMarkOff();
    if (!isDown)
        return selectStamp->OnPress(false);
    screenPosition_ = Interface::touchPosition;
    Battle()->Input->AddInteractivePauseTargets(NorwendBattleSpecialSysTarget::Marker, true);
    auto& wheel = selectStamp->GetObject();
    wheel.SetLocalPosition(Interface::FromScreen(*wheel.GetParent(), screenPosition_));
    wheel.SetActive(true);
    selectStamp->TakeFinger();
}
void MapMarkerInput::OnSelect(int selected) {
    if (const auto place = map->ScreenToWorld(screenPosition_); place && selected >= 0)
        Menu().talk->ForceSendMarker(selected, *place);
    OnMarkOff();
}
void MapMarkerInput::OnMarkOff() {
    UIUtility::SetActive(selectStamp, false);
    if (!Battle())
        return;
    Battle()->Input->AddInteractivePauseTargets(NorwendBattleSpecialSysTarget::Marker, false);
    Battle()->Input->ResetRotationDragging();
}
