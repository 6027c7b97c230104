#pragma once
#include "devtools/LayoutCheck.h"
#include "engine/Label.h"
#include "tests/GameTest.h"
#include "ui/windows/CommonDialog.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommonUIManager.h"
#include "ui/windows/FadeManager.h"
#include "ui/windows/WaitUI.h"
#include "ui/windows/WindowManager.h"

// A game with everything that windows need.
class WindowGame : public GameTest, public Tracked {
protected:
    WindowGame() {
        ui.Add<CommonUIManager>();
        ui.Add<CommonDialogManager>();
        ui.Add<FadeManager>();
    }
    // Windows open some frames after they were asked for.
    template <class T = WindowBase>
    T& OpenWindow(WindowIndex index) {
        WindowManager::CreateAndOpen(index);
        Wait(0.5f);
        return *WindowManager::GetWindow<T>(index);
    }
    template <class T>
    T& OpenWindow() {
        return OpenWindow<T>(*WindowManager::ClassToWindowIndex<T>());
    }
    // What the dialog says, which then closes; empty while there is none.
    std::string Told() {
        Wait(0.3f);
        if (!CommonDialogManager::IsCommonDialogOpened())
            return "";
        const std::string text = CommonDialogManager::GetInstance()->dialog().m_mainTextLabel->text;
        CommonDialogManager::ForceClose();
        Wait(0.3f);
        return text;
    }
    static bool IsOpen(WindowIndex index) {
        const auto window = WindowManager::GetWindow(index);
        return window && window->IsOpen();
    }
    // Nothing that a player would complain of, on the screen as it is.
    static void ExpectReadable(const SceneObject& object, const std::string& when = "") {
        const Vector2 screen = Display::Size();
        for (const std::string& problem : LayoutCheck::Problems(object))
            ADD_FAILURE() << object.name << " " << when << " on " << screen.x << "x" << screen.y << ": " << problem;
    }
    // The same on a phone, a tablet and a monitor.
    void ExpectReadableAnywhere(const SceneObject& object, const std::string& when = "") {
        for (const Vector2 screen : {Vector2{1080, 2340}, {1440, 1080}, {1920, 1080}}) {
            Display::SetSize(screen);
            Wait(0.5f);
            ExpectReadable(object, when);
        }
    }

    WindowManager& manager = ui.AddChild("Windows").Add<WindowManager>();
};
