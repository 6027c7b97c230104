#pragma once
#include <map>

#include "ScreenHold.h"
#include "WindowBase.h"
#include "core/Instances.h"
#include "core/WindowIndex.h"
#include "engine/Event.h"

class CharacterWindow;
class UIFieldMenu;
class UIGameMenu;
class UIInventoryWindowBase;
class WindowGenerator;

// Reaches every window by its class, or by its index: whoever has no need of the class doesn't include it, and a few
// classes serve several windows. A window is made when it is first needed and keeps its place when it closes:
//
//     WindowManager::CreateAndOpen<UIMessageWindow>([text](UIMessageWindow& window) { window.Set(text); });
//     WindowManager::CreateAndOpen(WindowIndex::MailMainWindow);
//     WindowManager::Close(WindowIndex::MailMainWindow);
//
// All static operations do nothing while there is no manager, as between scenes.
class WindowManager : public ComponentInstance<WindowManager> {
public:
    // What is done with a window once it is there. Made like every Callback; a lambda that captures nothing but values
    // needs no owner.
    template <class T>
    class WindowAction : public Callback<T&> {
    public:
        using Callback<T&>::Callback;
        WindowAction(const Callback<T&>& action) : Callback<T&>(action) {}
        template <class F>
        requires std::invocable<F&, T&> WindowAction(F action) {
            if (auto* manager = GetInstance().Get())
                Callback<T&>::operator=(Callback<T&>(manager, std::move(action)));
        }
    };
    using Index = std::optional<WindowIndex>;

    // ---- Making and opening
    static void Create(WindowIndex index) { Prepare(index, {}); }
    // `previousWindow` is the one to go back to.
    template <class T = WindowBase>
    static void CreateAndOpen(WindowIndex index, Index previousWindow = {},
                              const WindowAction<T>& windowOpenCallback = {}) {
        CreateAndOpenAny(index, previousWindow, Untyped(windowOpenCallback));
    }
    template <class T>
    static void CreateAndOpen(const WindowAction<T>& windowOpenCallback = {}, Index previousWindow = {}) {
        if (const auto index = ClassToWindowIndex<T>())
            CreateAndOpen<T>(*index, previousWindow, windowOpenCallback);
    }
    static void Open(WindowIndex index);  // only one that was made before
    static void OpenLastOpenWindow();

    // Runs the action with the window, which is made first when it isn't there; it is not opened.
    template <class T>
    static void PerformedToCreateAndWindow(const WindowAction<T>& action, WindowIndex index) {
        Perform(index, Untyped(WindowAction<T>([=](T& window) {
                    SetLastOpenWindow(index);
                    action(window);
                })));
    }
    template <class T>
    static void PerformedToCreateAndWindow(const WindowAction<T>& action) {
        if (const auto index = ClassToWindowIndex<T>())
            PerformedToCreateAndWindow<T>(action, *index);
    }
    // The same, without remembering it as the last one opened.
    template <class T>
    static void PerformedToWindow(WindowIndex index, const WindowAction<T>& action) {
        Perform(index, Untyped(action));
    }
    // By its class alone: only when it is there, or about to be.
    template <class T>
    static void PerformedToWindow(const WindowAction<T>& action) {
        if (const auto index = ClassToWindowIndex<T>())
            PerformIfKnown(*index, Untyped(action));
    }

    // ---- Asking
    static Ref<WindowBase> GetWindow(WindowIndex index);
    template <class T>
    static Ref<T> GetWindow(WindowIndex index) {
        return dynamic_cast<T*>(GetWindow(index).Get());
    }
    template <class T>
    static Ref<T> GetWindow() {
        const auto index = ClassToWindowIndex<T>();
        return index ? GetWindow<T>(*index) : nullptr;
    }
    template <class T>
    static Index ClassToWindowIndex() {  // none for a class that serves several windows
        return Game::NewResources::FindWindowOfClass(TypeOf<T>().name);
    }
    static bool IsActiveWindow(WindowIndex index);  // open, or about to be made
    static bool IsActiveWindow(const std::function<bool(WindowIndex)>& match);
    static Routine UntilClosed(WindowIndex index);  // from the moment that it was asked for
    static void GetOpenedWindows(WindowTags tags, std::optional<WindowTags> exclusionTags,
                                 const std::function<void(WindowBase&, WindowIndex)>& result);
    static Index LastOpenWindow();  // of those that are worth going back to
    static void SetLastOpenWindow(Index index);

    // ---- Closing and deleting, also of those that are still being made
    static void Close(WindowIndex index);
    static void Close(std::initializer_list<WindowIndex> indexes);
    static void Close(WindowTags tags);  // all that have one of them
    static void CloseLastOpenWindow(Index excludeIndex = {});
    static void CloseHistoryIncludeWindows();
    static void CloseOpenWindows();  // but the field's menu
    static void Delete(WindowIndex index);
    static void Delete(std::initializer_list<WindowIndex> indexes);
    static void Delete(WindowTags tags,
                       std::optional<WindowTags> exclusionTags = {});  // but those with all of the latter
    static void DeleteInactiveWindowAll();

    // ---- Well-known places, beside these windows: ui/features/menu/WellKnownWindows.cpp
    static Ref<CharacterWindow> GetActiveCharacterWindow();
    static Ref<UIInventoryWindowBase> GetOpenedInventoryWindow();
    static Ref<WindowBase> GetMainWindowOfGameMenu();
    static void ShowFieldMenu(const WindowAction<UIFieldMenu>& onOpen = {});
    static void ShowGameMenu(const WindowAction<UIGameMenu>& onOpen = {});
    static void ShowCharacterWindow(const WindowAction<CharacterWindow>& onOpen = {});
    static void SyncParentPosition(SceneObject& object, int leftOffset, int rightOffset, int topOffset,
                                   int bottomOffset);

    // ---- What is wanted of the screen. Whoever wants something has a ScreenHold or, as a window, a WhileShown.
    static bool IsWanted(const ScreenWish& wish);
    static void ResetTemporarilyHideWindow(const ScreenWish& target);    // nobody wants it any more
    static void RemoveTemporarilyHideWindow(WindowIndex target);         // nor any part of it: it is back at once
    static void RefreshTemporarilyHideWindow(const ScreenWish& target);  // without waiting for the next frame

    static void IgnoreEffectBlurUser();  // those that want a blur now don't count
    static void ClearIgnoreEffectBlurUserList();
    static bool IsEffectBlurEnabled();
    static bool IsFieldCovered();  // by a whole page; lessons leave it free
    static bool IsActivedMenu() { return IsWanted(ScreenState::ActivedMenu); }
    static bool InvalidTouchCharacter() { return IsWanted(ScreenState::InvalidTouchCharacter); }
    static bool InvalidWarp();  // tells the player why, when it is for a reason of the game

    Event<> OnFieldMenuOpen, OnFieldMenuClose;

private:
    friend class WindowGenerator;
    friend class ScreenHold;
    using AnyAction = Callback<WindowBase&>;
    struct Wanted {
        std::vector<Ref<ScreenHold>> users;
        bool isShown = false;  // the screen is as they want it
        bool HasUsers() const;
    };

    template <class T>
    static AnyAction Untyped(const WindowAction<T>& action) {
        auto* manager = action ? GetInstance().Get() : nullptr;
        if (!manager)
            return {};
        return AnyAction(manager, [action](WindowBase& window) {
            if (auto* typed = dynamic_cast<T*>(&window))
                action(*typed);
        });
    }
    static void Prepare(WindowIndex index, const AnyAction& onCreate);
    static void CreateAndOpenAny(WindowIndex index, Index previousWindow, const AnyAction& callback);
    static void Perform(WindowIndex index, const AnyAction& action);
    static void PerformIfKnown(WindowIndex index, const AnyAction& action);
    static void DeleteWindow(Ref<WindowBase>& slot);
    static void Want(ScreenHold& user, const ScreenWish& wish, bool isWanted);
    static void Grant(const ScreenWish& wish);

    void OnWake() override { SetInstance(this); }
    void OnFrame() override;
    void OnRemoved() override;

    std::vector<Ref<WindowBase>> m_windowList{Game::NewResources::AllWindows().size()};
    Index m_lastOpenWindow;
    bool isBlurred_ = false;
    std::map<ScreenWish, Wanted> wanted_;
    std::vector<Ref<ScreenHold>> ignoreEffectBlurUserList;
};
