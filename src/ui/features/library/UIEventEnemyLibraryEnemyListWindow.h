#pragma once
#include "ui/windows/PlainWindow.h"

// The enemies of an event.
class UIEventEnemyLibraryEnemyListWindow : public PlainWindow {
public:
    void UpdateEnemyList(std::uint32_t eventCode);
};
