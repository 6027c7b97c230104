#pragma once
#include "masterdata/Records.h"
#include "ui/windows/PlainWindow.h"

// Which conditions somebody resists.
class UIConditionResistWindow : public PlainWindow {
public:
    void SetUp(Ptr<const NorwendData::MobData> mobData, bool showStatus, std::uint32_t level);
};
