#pragma once
#include "ui/features/inventory/ItemDetailWindow.h"

// A part of the Norwend: one that the player owns, or any of its kind.
class UINorwendPartsExteriorInfo : public ItemDetailWindow {
public:
    void SetReinforce(std::uint32_t serial, bool canReinforce);
    void Set(std::uint64_t code, bool canReinforce);
};
