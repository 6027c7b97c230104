#pragma once
#include "ui/windows/PlainWindow.h"

// What a pack holds.
class UIPackItemDetailWindow : public PlainWindow {
public:
    void SetUp(std::uint64_t itemCode);
};
