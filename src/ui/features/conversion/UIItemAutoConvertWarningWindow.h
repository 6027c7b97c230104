#pragma once
#include "ItemAutoConvertWindows.h"

// Items that will turn into others by themselves.
class UIItemAutoConvertWarningWindow : public UIItemAutoConvertWindowBase {};
