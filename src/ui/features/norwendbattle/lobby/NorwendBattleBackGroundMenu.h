#pragma once
#include "ui/windows/WindowBase.h"

// Lies behind the windows that lead into battles between Norwends, as long as one of them wants it.
class NorwendBattleBackGroundMenu : public WindowBase {
public:
    static void ShowBackgroundForWindow(const WindowBase& window);
    static void HideBackgroundForWindow(const WindowBase& window);

private:
    static inline std::vector<Ref<const WindowBase>> windows;
};
