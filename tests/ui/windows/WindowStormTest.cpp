/*
 * Strikes windows at awkward moments (closes, deletes, destroys or hides them) and expects the
 * screen to be free afterwards. The first test goes through the window table in order and lets
 * Survive place one blow at one moment; the second throws seeded random steps at four windows.
 * GreedyWindow children hold screen states while they are shown, so a window that goes without its
 * hidden call leaves a state behind that the closing expectations find. The field menu stays open
 * beneath both tests and must still be open and visible when the others are gone.
 */
#include "engine/ComponentType.h"
#include "engine/Random.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/windows/CommunicationWaiting.h"

namespace {

// A window as features write them: while it is shown it wants something of the screen.
class GreedyWindow : public WindowBase {
private:
    // Four wants go through one hold, so that the single End in OnHidden gives them back together.
    // The tests ask for their traces at the end: blur, active menu, blocked touches and a hidden
    // field menu.
    void OnShown() override {
        screen_.Want({WindowIndex::FieldMenu, ScreenState::EffectBlur, ScreenState::ActivedMenu,
                      ScreenState::InvalidTouchCharacter});
    }
    void OnHidden() override { screen_.End(); }
    ScreenHold screen_;
};

// DoAnything draws its index with Range(0, 4). The bound has to follow the length of this list, or
// a new window is left out and a removed one lets the draw run past the end.
constexpr WindowIndex kWindows[] = {WindowIndex::MailMainWindow, WindowIndex::QuestList, WindowIndex::ExpandMap,
                                    WindowIndex::CommonPurchaseDialog};

}  // namespace
COMPONENT(GreedyWindow);

// Declared ahead so that Survive can name them; a scoped enum has int beneath it, so it can be
// passed by value before its members are listed.
enum class Moment;
enum class Blow;

class WindowStormTest : public WindowGame {
protected:
    void Survive(WindowIndex index, Moment moment, Blow blow);
    // Six long frames make 0.6 s of scene time, for what was asked for to load, open or fade.
    void Settle() {
        for (int frame = 0; frame < 6; ++frame)
            scene.Frame(0.1f);
    }
    // One random step. The window is looked up before the draw and may be null when it was deleted
    // or not yet made, so the cases that touch it ask first, while the manager's calls go by
    // index.
    void DoAnything() {
        const WindowIndex index = kWindows[Random::Range(0, 4)];
        const auto window = WindowManager::GetWindow(index);
        switch (Random::Range(0, 12)) {
            // Three draws open a window and one each closes or deletes it, so that there is often
            // something there to strike.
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
                // An answer to the dialog runs another random step from inside the dialog's own
                // callback.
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
                                                                                                 // Cleared first, since the step that follows may
                                                                                                 // open or close this very window and would set the
                                                                                                 // same action off again from inside itself.
                                                                                                 told.ClearAction();
                                                                                                 DoAnything();
                                                                                             }};
        }
    }
};

// The test counts from 0 up to DialogWaits and casts, so that one has to stay last. The 7 and the
// 5 in its remainders are the lengths of these two lists.
enum class Moment { Asked, Loading, OnOpen, OnOpened, OnClose, OnClosed, DialogWaits };
enum class Blow { Close, Delete, Destroy, Hide, Replace };

static void Strike(WindowIndex index, Blow blow) {
    // Looked up when the blow falls, not earlier. While the window is still loading there may be
    // none: Destroy and Hide then do nothing, whereas Close and Delete go by index and reach the
    // request itself.
    const auto window = WindowManager::GetWindow(index);
    if (blow == Blow::Close)
        WindowManager::Close(index);
    else if (blow == Blow::Delete || blow == Blow::Replace)
        WindowManager::Delete(index);
    else if (window && blow == Blow::Destroy)
        window->GetObject().DestroyNow();
    else if (window)
        window->GetObject().SetActive(false);
    // The new window is asked for in the same frame in which the old one was deleted.
    if (blow == Blow::Replace)
        WindowManager::CreateAndOpen(index);
}

// Opens the window, lets the blow fall at the moment, and closes what is left.
void WindowStormTest::Survive(WindowIndex index, Moment moment, Blow blow) {
    // Asked strikes in the same frame as the request, Loading after Frames(). No GreedyWindow is
    // added on this path.
    if (moment == Moment::Asked || moment == Moment::Loading) {
        WindowManager::CreateAndOpen(index);
        if (moment == Moment::Loading)
            Frames();
        Strike(index, blow);
    } else {
        // The window is handed over before it opens, so the greedy child and the action are in
        // place when Open runs.
        WindowManager::PerformedToWindow<WindowBase>(index, [=](WindowBase& window) {
            window.GetObject().AddChild("Greedy").Add<GreedyWindow>();
            // The action takes itself off before it strikes, so that the closes further down don't
            // strike a second time.
            const WindowChangeAction strike(&window, [=](WindowBase& told) {
                told.ClearAction();
                Strike(index, blow);
            });
            if (moment == Moment::OnOpen)
                window.ActionOnOpen = strike;
            else if (moment == Moment::OnOpened)
                window.ActionOnOpened = strike;
            else if (moment == Moment::OnClose)
                window.ActionOnClose = strike;
            else if (moment == Moment::OnClosed)
                window.ActionOnClosed = strike;
            window.Open();
        });
    }
    Settle();
    // No action was set for this moment, so the window has opened undisturbed. It is struck while
    // the dialog waits above it, and the dialog's callback may then close a window that is already
    // gone.
    if (moment == Moment::DialogWaits) {
        CommonDialogManager::Open_OkCancel("?", {}, {this, [index] { WindowManager::Close(index); }});
        scene.Frame(0.1f);
        Strike(index, blow);
        Settle();
        Call("CommonDialog.OnBackButton");
    }
    WindowManager::Close(index);
    Settle();
    WindowManager::Close(index);  // one that came in place of the other
    Settle();
    // Deleted as well, so that the next moment has to load it afresh.
    WindowManager::Delete(index);
}

TEST_F(WindowStormTest, AnyWindowMayGoAtAnyMoment) {
    auto& menu = OpenWindow(WindowIndex::FieldMenu);
    // Lies beneath everything at depth -1000. A touch in the middle reaches it only when no
    // window, dialog or cover has stayed behind to catch it.
    auto& behind = Build<Widget>(ui, "Behind").GetObject();
    behind.Add<HitBox>();
    behind.Get<Widget>().depth = -1000;
    for (const WindowIndex index : Game::NewResources::AllWindows())
        for (int moment = 0; moment <= static_cast<int>(Moment::DialogWaits); ++moment) {
            if (index == WindowIndex::FieldMenu || index == WindowIndex::CommunicationWaiting ||
                index == WindowIndex::NorwendBattleRoomWindow)  // takes the field's place, with its menu
                continue;
            if (std::string_view(Game::NewResources::EntryOf(index).name).starts_with("Tutorial"))
                continue;  // they open and close others; TutorialGame breaks them off
            // A window whose class has no type of its own gets one moment, chosen by its index: 16
            // gives 16 % 7 = 2, OnOpen.
            const bool isPlain = !FindType(Game::NewResources::EntryOf(index).windowClass);
            if (isPlain && moment != static_cast<int>(index) % 7)
                continue;  // they are all alike
            // Shifts with window and moment, so the seven moments of one window meet all five
            // blows. Index 16 gets 1, 2, 3, 4, 0, 1, 2.
            const int blow = (static_cast<int>(index) + moment) % 5;
            SCOPED_TRACE(Game::NewResources::EntryOf(index).name + (" " + std::to_string(moment)) + " " +
                         std::to_string(blow));
            Survive(index, static_cast<Moment>(moment), static_cast<Blow>(blow));
            EXPECT_FALSE(WindowManager::IsActiveWindow(index));
            EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
            EXPECT_FALSE(CommonUIManager::GetInstance()->waitUI().IsOpen());
            EXPECT_FALSE(WindowManager::IsEffectBlurEnabled() || WindowManager::IsActivedMenu() ||
                         WindowManager::InvalidTouchCharacter());
            EXPECT_TRUE(menu.IsOpen() && !menu.IsTemporarilyHidden());
            const auto* touched = PointerRouter::ObjectAt({960, 540});
            EXPECT_EQ(touched, &behind) << (touched ? touched->name + " of " + touched->GetParent()->name : "nothing");
            // The expectations above may fail together and are all told, but the run stops here,
            // as leftovers would spoil the cases that follow.
            ASSERT_FALSE(HasFailure());
        }
}

TEST_F(WindowStormTest, WhateverHappensTheScreenIsFreeAtTheEnd) {
    auto& menu = OpenWindow(WindowIndex::FieldMenu);
    // Made ahead and given a few frames, so that the first round finds them when it adds the
    // greedy children.
    for (const auto index : kWindows)
        WindowManager::Create(index);
    Frames(5);
    for (int round = 0; round < 60; ++round) {
        // A round draws the same numbers in every run, so the number in the trace tells which
        // sequence failed.
        Random::Seed(static_cast<std::uint64_t>(round));
        // Repeated in each round, because a deleted window took its greedy child along; the search
        // keeps a surviving one from getting a second.
        for (const auto index : kWindows)
            if (const auto window = WindowManager::GetWindow(index);
                window && !window->GetObject().Find<GreedyWindow>())
                window->GetObject().AddChild("Greedy").Add<GreedyWindow>();
        for (int i = 0; i < 40; ++i) {
            DoAnything();
            Frames(Random::Range(0, 4));
        }
        // Actions left over have to go before the closes below, which would otherwise set off
        // further random steps during the clean-up.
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
