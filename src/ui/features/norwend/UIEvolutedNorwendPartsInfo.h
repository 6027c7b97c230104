#pragma once
#include "ui/windows/PlainWindow.h"

// A part or facility before and after its evolution.
class UIEvolutedNorwendPartsInfo : public PlainWindow {
public:
    void Set(std::uint64_t itemCode);  // a part's code before it, a facility's after it
    std::uint64_t ItemCode = 0;
};
