#pragma once
#include "ui/framework/WindowBase.h"

// Turns animas into others.
class UIAnimaSynthesisWindow : public WindowBase {
public:
    enum class eSynthesisType { Legend, Normal, Convert };

    void Setup(std::uint64_t sourceCode, std::uint64_t destinationCode, eSynthesisType type);
};
