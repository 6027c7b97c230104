#pragma once
#include "models/character/CharacterInventoryInfo.h"
#include "ui/windows/WindowBase.h"

// Asks how a piece shall become stronger: by the place in which it is worn, or by runes.
class EquipmentEnhanceSelectWindow : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Equipment = Norwend::Models::EquipmentInventoryInfo;
    void Setup(const Shared<Character>& charaInfo, const Shared<Equipment>& equipInfo);

private:
    void OnClickSlotEnhance();
    void OnClickRuneBoard();
    void OnClickClose() { Close(); }
    Handler onClickSlotEnhance_{"OnClickSlotEnhance", this, &EquipmentEnhanceSelectWindow::OnClickSlotEnhance},
        onClickRuneBoard_{"OnClickRuneBoard", this, &EquipmentEnhanceSelectWindow::OnClickRuneBoard};
    BackHandler onClickClose_{"OnClickClose", this, &EquipmentEnhanceSelectWindow::OnClickClose};

    Shared<Character> charaInfo_;
    Shared<Equipment> equipInfo_;
};
