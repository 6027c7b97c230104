#pragma once
#include "ui/framework/WindowBase.h"

namespace NorwendData {
struct INorwendItemData;
}

// Makes equipment of a higher rarity.
class UIEquipmentSynthesisWindow : public WindowBase {
public:
    void AddMaterialCell(const NorwendData::INorwendItemData& item);
    void ClearAll();  // the chosen materials
};
