#pragma once
#include "ui/windows/WindowBase.h"

// Warns the player: where he is hit from, and that he stands in a dangerous place.
class UINorwendBattleDamageNotifyWindow : public WindowBase {};
