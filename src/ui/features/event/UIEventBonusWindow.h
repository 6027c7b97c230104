#pragma once
#include "masterdata/Records.h"
#include "ui/windows/PlainWindow.h"

// One day of an event that gives something for each day.
class UIEventBonusWindow : public PlainWindow {
public:
    using Items = NorwendData::List<NorwendData::EventBonusItemData>;
    void Play(Ptr<const NorwendData::EventBonusData> event, const Items& items, std::uint32_t arrivalNumber,
              bool isGive);
    void OnClickSkip();
};
