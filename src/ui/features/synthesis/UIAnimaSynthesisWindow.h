#pragma once
#include "ui/windows/PlainWindow.h"

// Turns animas into others.
class UIAnimaSynthesisWindow : public PlainWindow {
public:
    enum class eSynthesisType { Legend, Normal, Convert };

    void Setup(std::uint64_t sourceCode, std::uint64_t destinationCode, eSynthesisType type);
};
