#pragma once
#include "ui/windows/PlainWindow.h"

namespace NorwendData {
struct ItemData;
}

// Raises conversion equipment to its next level.
class UIExEquipmentSynthesisWindow : public PlainWindow {
public:
    static inline bool IsSelecting = false;  // the player is in the inventory, to choose a material for it

    void Set(const NorwendData::ItemData& item);
    void Clear();  // the chosen materials
};
