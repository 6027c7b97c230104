#pragma once
#include "UICardListCell.h"
#include "models/formation/BattleFormationCardInfo.h"

// A place of a deck, with its card or without one.
class UICardFormationSlotCell : public UICardListCell {
public:
    int Index = 0;  // 0: the main card's
    Callback<int> onTapSlot;

private:
    void OnTapCell() override { onTapSlot(Index); }
};

// The places of a deck, and why the player can't use it yet.
class UICardFormationSlotsContainer : public NorwendBehaviour {
public:
    BoundList<UICardFormationSlotCell> slotCells{"slotCells", 5};
    Bound<SceneObject> disabledObject{"disabledObject"};
    Bound<Label> disabledLabel{"disabledLabel"};

    void SetUp(Ptr<const Norwend::Models::BattleFormationCardInfo> info, const Callback<int>& onTapSlot);
    void SetDisable(bool isDisable, const std::string& description);
    void SetFrameActive(int index);  // around a single one; -1: around none
};
