#pragma once
#include "ui/features/smithing/UIEquipSmithingTopMenu.h"

namespace Norwend::Models {
class EquipSmithingCharacterPositionInfo;
}

// Chooses the materials of one order.
class UIEquipSmithingCraftWindow : public PlainWindow {
public:
    using Cell = UIEquipSmithingTopMenuCell;
    Callback<Ptr<const NorwendData::CharacterData>, const Cell::Items&, const Cell::SerialItems&, std::uint32_t>
        onClickSelectFinished;
    Callback<const std::vector<Norwend::Models::SmithingProductQueueInfo>&> onClickFinishedAsDuplictae;

    void Setup(const Norwend::Models::EquipSmithingCharacterPositionInfo& positionInfo);
};
