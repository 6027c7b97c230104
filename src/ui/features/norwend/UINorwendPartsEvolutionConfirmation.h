#pragma once
#include "ui/windows/PlainWindow.h"

// What a part or a facility of the Norwend becomes, and what that takes.
class UINorwendPartsEvolutionConfirmation : public PlainWindow {
public:
    void Set(std::uint32_t serial, std::uint64_t itemCode, bool isEquipped);
    void Refresh();  // with what the player has now
};
