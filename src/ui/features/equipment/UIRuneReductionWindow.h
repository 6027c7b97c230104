#pragma once
#include <map>

#include "ui/framework/WindowBase.h"

// The runes that came back from an equipment.
class UIRuneReductionWindow : public WindowBase {
public:
    void Setup(const std::map<std::uint64_t, std::uint32_t>& itemDic);  // counts by code
};
