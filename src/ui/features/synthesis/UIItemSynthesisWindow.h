#pragma once
#include "ui/windows/PlainWindow.h"

// Makes a higher item of several lower ones.
class UIItemSynthesisWindow : public PlainWindow {
public:
    void SetupUpward(std::uint64_t itemCode, std::optional<WindowIndex> previousWindow);    // from that item
    void SetupGenerate(std::uint64_t itemCode, std::optional<WindowIndex> previousWindow);  // to that item
    void ClearAll();                                                                        // the chosen materials
};
