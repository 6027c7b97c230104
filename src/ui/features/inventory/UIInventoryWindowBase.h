#pragma once
#include "ui/framework/WindowBase.h"

// What the windows of the player's things have in common.
class UIInventoryWindowBase : public WindowBase {};
