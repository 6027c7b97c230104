#pragma once
#include <map>

#include "ui/windows/PlainWindow.h"

// The runes that came back from an equipment.
class UIRuneReductionWindow : public PlainWindow {
public:
    void Setup(const std::map<std::uint64_t, std::uint32_t>& itemDic);  // counts by code
};
