#pragma once
#include "ui/framework/WindowBase.h"

namespace NorwendData {
struct StackItem;
}

// Who can make equipment of a material.
class UIEquipSmithingFromMaterialSelectCharacterWindow : public WindowBase {
public:
    void Setup(const NorwendData::StackItem& itemData);
};
