#pragma once
#include "ItemSynthesisWindowBase.h"

// Turns animas into others.
class UIAnimaSynthesisWindow : public ItemSynthesisWindowBase {
public:
    enum class eSynthesisType { Legend, Normal, Convert };
    using eUIType = NorwendData::ItemConvertData::eUIType;

    void Setup(std::uint64_t sourceCode, std::uint64_t destinationCode, eSynthesisType type);
    std::uint64_t DstItemCodeTemp() const { return dstItemCodeTemp_; }  // 0 unless the player is picking for it
    eUIType UIType() const { return static_cast<eUIType>(static_cast<int>(synthesisType_) + 1); }
    void UpdateResultItem(std::uint64_t newSourceCode);  // what he has picked

private:
    eSynthesisType synthesisType_ = eSynthesisType::Legend;
    std::uint64_t dstItemCodeTemp_ = 0;
};
