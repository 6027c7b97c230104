#pragma once
#include "ui/windows/PlainWindow.h"

namespace NorwendData {
struct StackItem;
}

// Who can make equipment of a material.
class UIEquipSmithingFromMaterialSelectCharacterWindow : public PlainWindow {
public:
    void Setup(const NorwendData::StackItem& itemData);
};
