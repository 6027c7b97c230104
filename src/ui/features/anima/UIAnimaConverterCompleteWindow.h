#pragma once
#include "ui/windows/PlainWindow.h"

// What came of a conversion or a dismantling.
class UIAnimaConverterCompleteWindow : public PlainWindow {
public:
    void Setup(std::uint64_t itemCode, std::uint32_t count, const std::string& titleTextKey);
    void SetupDismantleItem(std::uint64_t itemCode, std::int32_t getCount);
    void SetUpDismantleNorwendParts(std::uint64_t itemCode, std::int32_t getCount);
};
