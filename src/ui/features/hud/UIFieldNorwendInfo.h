#pragma once
#include "ui/features/hud/UIFieldPlate.h"

namespace Norwend::Zoz {
class NorwendFieldData;
}

// Whose Norwend it is.
class UIFieldNorwendInfo : public UIFieldPlate {
public:
    void SetTarget(Norwend::Zoz::NorwendFieldData& norwend);
    bool IsOfSelf() const { return isOfSelf_; }

private:
    void OnFrame() override;
    bool isOfSelf_ = false;
    Setting<Color> selfLabelColor{"selfLabelColor", {0, 1, 1, 1}}, anotherLabelColor{"anotherLabelColor", {0, 1, 0, 1}};
};
