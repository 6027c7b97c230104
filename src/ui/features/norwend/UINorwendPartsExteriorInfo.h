#pragma once
#include "ui/framework/PlainWindow.h"

// A part of the Norwend: one that the player owns, or any of its kind.
class UINorwendPartsExteriorInfo : public PlainWindow {
public:
    void SetReinforce(std::uint32_t serial, bool canReinforce);
    void Set(std::uint64_t code, bool canReinforce);
};
