#pragma once
#include "ui/windows/PlainWindow.h"

// The missions of one enemy of an event.
class UIEventEnemyLibraryMissionListWindow : public PlainWindow {
public:
    void UpdateMissionList(std::uint32_t eventCode, std::uint64_t baseCharacterCode, std::uint32_t rarity);
};
