#pragma once
#include <array>

#include "TemporarilyHideInfo.h"
#include "WindowBase.h"
#include "core/Instances.h"
#include "engine/Event.h"

class CharacterWindow;
class UIFieldMenu;
class UIGameMenu;
class UIInventoryWindowBase;
class WindowGenerator;

// Reaches every window by its index. A window is made when it is first needed and keeps its place when it closes:
//
//     WindowManager::CreateAndOpen(WindowIndex::MailMainWindow);
//     WindowManager::CreateAndOpen<UIMessageWindow>(WindowIndex::MessageWindow, {},
//                                                   [text](UIMessageWindow& window) { window.Set(text); });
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
    // Only when it is there, or about to be.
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
    static Index ClassToWindowIndex() {  // for classes that bear the name of their index
        return Game::NewResources::FindWindowIndex(TypeOf<T>().name);
    }
    static bool IsActiveWindow(WindowIndex index);  // open, or about to be made
    static bool IsActiveWindow(const std::function<bool(WindowIndex)>& match);
    static void GetOpenedWindows(WindowTags tags, std::optional<WindowTags> exclusionTags,
                                 const std::function<void(WindowBase&, WindowIndex)>& result);
    static Ref<CharacterWindow> GetActiveCharacterWindow();
    static Ref<UIInventoryWindowBase> GetOpenedInventoryWindow();
    static Ref<WindowBase> GetMainWindowOfGameMenu();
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

    // ---- Well-known places
    static void ShowFieldMenu(const WindowAction<UIFieldMenu>& onOpen = {});
    static void ShowGameMenu(const WindowAction<UIGameMenu>& onOpen = {});
    static void ShowCharacterWindow(const WindowAction<CharacterWindow>& onOpen = {});
    static void SyncParentPosition(SceneObject& object, int leftOffset, int rightOffset, int topOffset,
                                   int bottomOffset);

    // ---- What windows want of the screen while they are shown. It ends with the last one that wants it; a window that
    // is destroyed wants nothing more.
    static void SetTemporarilyHideWindow(WindowBase* user, WindowIndex target, bool isRegister, int param = 0);
    static void SetTemporarilyHideWindow(WindowBase* user, WindowTags tag, bool isRegister);  // all that are open now
    static void ResetTemporarilyHideWindow(WindowIndex target, int param = 0);
    static bool IsTemporarilyHidden(WindowIndex target, int param = 0);
    void RefreshTemporarilyHideWindow(WindowIndex target);
    void RefreshTemporarilyHideWindow(WindowIndex target, int param);
    void RemoveTemporarilyHideWindow(WindowIndex target);  // nobody hides it any more
    static void SetTemporarilyHide3DUI(WindowBase* user, bool isRegister, int categoryIndex = 0);
    static void SetTemporarilyHideBattleUI(WindowBase* user, bool isRegister, int categoryIndex = 0);

    static void SetEffectBlurUser(WindowBase* user, bool isUse);           // blurs the world and hides its marks
    static void SetEffectBlurForceOpenUser(WindowBase* user, bool isUse);  // keeps it sharp, whoever wants a blur
    static void IgnoreEffectBlurUser();                                    // those that want a blur now don't count
    static void ClearIgnoreEffectBlurUserList();
    static bool IsEffectBlurEnabled();

    static void SetActivedMenu(WindowBase* user, bool isUse);
    static bool IsActivedMenu();
    static void SetInvalidTouchCharacterWindow(WindowBase* user, bool isUse);
    static bool InvalidTouchCharacter();
    static bool InvalidWarp();  // tells the player why, when it is for a reason of the game

    Event<> OnFieldMenuOpen, OnFieldMenuClose;

private:
    friend class WindowGenerator;
    using AnyAction = Callback<WindowBase&>;
    using Users = std::vector<Ref<WindowBase>>;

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
    void ApplyEffectBlur();

    void OnWake() override { SetInstance(this); }
    void OnFrame() override;
    void OnRemoved() override;
    TemporarilyHideWindowInfo& HideInfo(WindowIndex target);

    std::array<Ref<WindowBase>, static_cast<std::size_t>(WindowIndex::sizeof_Window)> m_windowList;
    Index m_lastOpenWindow;
    bool isBlurred_ = false;
    Users effectBlurUserList, effectBlurForceOpenUserList, ignoreEffectBlurUserList, ActivedMenuList,
        InvalidTouchCharacterWindowList;
    TemporarilyHide3DUIInfo TemporarilyHide3DUI;
    TemporarilyHideBattleUIInfo TemporarilyHideBattleUI;
    std::map<WindowIndex, std::unique_ptr<TemporarilyHideWindowInfo>> TemporarilyHideWindowDic;
};
