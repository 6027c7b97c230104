#include "EquipmentEnhanceSelectWindow.h"

#include "UIEquipmentBoard.h"
#include "UIEquipmentSlotEnhanceWindow.h"
#include "engine/ComponentType.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(EquipmentEnhanceSelectWindow);

void EquipmentEnhanceSelectWindow::Setup(const Shared<Character>& charaInfo, const Shared<Equipment>& equipInfo) {
    charaInfo_ = charaInfo;
    equipInfo_ = equipInfo;
    equipInfo->SetCharacterInfo(*charaInfo);
}

void EquipmentEnhanceSelectWindow::OnClickSlotEnhance() {
    if (equipInfo_->EnhanceLevel >= GameSettingsHelper::EquipmentSlotEnhanceLevelMax())
        return CommonDialogManager::Open_Ok(TextOf("DIC_EQUIPMENTSLOTENHANCE_WARNING_4"));
    WindowManager::CreateAndOpen<UIEquipmentSlotEnhanceWindow>(
        [character = charaInfo_, equipment = equipInfo_](UIEquipmentSlotEnhanceWindow& window) {
            window.Setup(character, equipment);
        },
        WindowIndex::CharacterWindow);
    Close();
}
void EquipmentEnhanceSelectWindow::OnClickRuneBoard() {
    UIEquipmentBoard::OpenFor(equipInfo_);
    Close();
}
