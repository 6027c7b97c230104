#pragma once
#include "ui/windows/PlainWindow.h"

namespace NorwendData {
struct INorwendItemData;
}

// Makes equipment of a higher rarity.
class UIEquipmentSynthesisWindow : public PlainWindow {
public:
    void AddMaterialCell(const NorwendData::INorwendItemData& item);
    void ClearAll();  // the chosen materials
};
