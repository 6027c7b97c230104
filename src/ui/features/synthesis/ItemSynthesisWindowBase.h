#pragma once
#include "models/inventory/ItemInventoryInfo.h"
#include "models/synthesis/SynthesisModel.h"
#include "ui/windows/WindowBase.h"

class UIInventoryWindowBase;

// What the windows of all syntheses have in common: the player picks their materials in the inventory, and comes back.
class ItemSynthesisWindowBase : public WindowBase {
protected:
    using SynthesisModel = Norwend::Models::SynthesisModel;
    using InventoryTabType = Norwend::Models::InventoryTabType;
    static SynthesisModel& synthesisModel() { return SynthesisModel::Get(); }

    // Closes this window, which keeps all that was chosen so far. What the player picks opens it again, by
    // SynthesisModel::OpenSynthesisWindow. `onOpen` says what he may pick, mostly by StartInventorySynthesisMode.
    void OpenInventory(InventoryTabType tab, const Callback<UIInventoryWindowBase&>& onOpen);

    // Why the same can't be made once more; nothing, if it can.
    static std::string WhatIsMissing(int need, int owned, std::uint64_t price = 0);
};
