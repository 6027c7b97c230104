#pragma once
#include "tests/GameTest.h"
#include "ui/framework/CommonDialogManager.h"
#include "ui/framework/CommonUIManager.h"
#include "ui/framework/FadeManager.h"
#include "ui/framework/WaitUI.h"
#include "ui/framework/WindowManager.h"

// A game with everything that windows need.
class WindowGame : public GameTest, public Tracked {
protected:
    WindowGame() {
        ui.Add<CommonUIManager>();
        ui.Add<CommonDialogManager>();
        ui.Add<FadeManager>();
    }
    // Windows open some frames after they were asked for.
    WindowBase& OpenWindow(WindowIndex index) {
        WindowManager::CreateAndOpen(index);
        Wait(0.5f);
        return *WindowManager::GetWindow(index);
    }
    static bool IsOpen(WindowIndex index) {
        const auto window = WindowManager::GetWindow(index);
        return window && window->IsOpen();
    }

    WindowManager& manager = ui.AddChild("Windows").Add<WindowManager>();
};
