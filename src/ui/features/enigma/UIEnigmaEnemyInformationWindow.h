#pragma once
#include "ui/windows/PlainWindow.h"

// Who waits in an enigma.
class UIEnigmaEnemyInformationWindow : public PlainWindow {
public:
    void SetUp(std::uint32_t enigmaCode);
};
