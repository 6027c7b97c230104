#include "engine/ComponentType.h"
#include "engine/Random.h"
#include "tests/ui/framework/WindowGame.h"
#include "ui/features/field/UIFieldMenu.h"
#include "ui/framework/CommunicationWaiting.h"

namespace {

// A window as features write them: while it is shown it wants something of the screen.
class GreedyWindow : public WindowBase {
private:
    void OnShown() override { Want(true); }
    void OnHidden() override { Want(false); }
    void Want(bool on) {
        WindowManager::SetTemporarilyHideWindow(this, WindowIndex::FieldMenu, on);
        WindowManager::SetEffectBlurUser(this, on);
        WindowManager::SetActivedMenu(this, on);
        WindowManager::SetInvalidTouchCharacterWindow(this, on);
    }
};

constexpr WindowIndex kWindows[] = {WindowIndex::MailMainWindow, WindowIndex::QuestList, WindowIndex::ExpandMap,
                                    WindowIndex::CommonPurchaseDialog};

}  // namespace
COMPONENT(GreedyWindow);

class WindowStormTest : public WindowGame {
protected:
    void DoAnything() {
        const WindowIndex index = kWindows[Random::Range(0, 4)];
        const auto window = WindowManager::GetWindow(index);
        switch (Random::Range(0, 12)) {
            case 0:
            case 1:
            case 2:
                return WindowManager::CreateAndOpen(index);
            case 3:
                return WindowManager::Close(index);
            case 4:
                return WindowManager::Delete(index);
            case 5:
                return window ? window->GetObject().DestroyNow() : void();
            case 6:
                return WindowManager::CloseOpenWindows();
            case 7:
                return CommonDialogManager::Open_OkCancel("?", {}, {this, &WindowStormTest::DoAnything});
            case 8:
                return CommonDialogManager::ForceClose();
            case 9:
                return CommunicationWaiting::OpenWnd();
            case 10:
                return CommunicationWaiting::CloseWnd();
            default:
                // The next time that it opens or closes, something else happens inside.
                if (window)
                    (Random::Range(0, 2) ? window->ActionOnOpen : window->ActionOnClosed) = {this,
                                                                                             [this](WindowBase& told) {
                                                                                                 told.ClearAction();
                                                                                                 DoAnything();
                                                                                             }};
        }
    }
};

TEST_F(WindowStormTest, WhateverHappensTheScreenIsFreeAtTheEnd) {
    auto& menu = OpenWindow(WindowIndex::FieldMenu);
    for (const auto index : kWindows)
        WindowManager::Create(index);
    Frames(5);
    for (int round = 0; round < 60; ++round) {
        Random::Seed(static_cast<std::uint64_t>(round));
        for (const auto index : kWindows)
            if (const auto window = WindowManager::GetWindow(index);
                window && !window->GetObject().Find<GreedyWindow>())
                window->GetObject().AddChild("Greedy").Add<GreedyWindow>();
        for (int i = 0; i < 40; ++i) {
            DoAnything();
            Frames(Random::Range(0, 4));
        }
        for (const auto index : kWindows)
            if (const auto window = WindowManager::GetWindow(index))
                window->ClearAction();
        CommonDialogManager::ForceClose();
        CommunicationWaiting::ForceClose();
        Wait(0.4f);
        for (const auto index : kWindows)
            WindowManager::Close(index);
        Wait(0.4f);

        SCOPED_TRACE(round);
        for (const auto index : kWindows)
            EXPECT_FALSE(WindowManager::IsActiveWindow(index));
        EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
        EXPECT_FALSE(IsOpen(WindowIndex::CommunicationWaiting) || CommonUIManager::GetInstance()->waitUI().IsOpen());
        EXPECT_FALSE(WindowManager::IsEffectBlurEnabled() || WindowManager::IsActivedMenu() ||
                     WindowManager::InvalidTouchCharacter());
        ASSERT_TRUE(menu.IsOpen());
        EXPECT_FALSE(menu.IsTemporarilyHidden());
        ASSERT_FALSE(HasFailure());
    }
}
