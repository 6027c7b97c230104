#pragma once
#include "ui/framework/WindowBase.h"

// The enemies of an event.
class UIEventEnemyLibraryEnemyListWindow : public WindowBase {
public:
    void UpdateEnemyList(std::uint32_t eventCode);
};
