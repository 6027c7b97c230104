#include "WindowManager.h"

#include "WayBack.h"
#include "WindowGenerator.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "engine/Widget.h"

using Game::NewResources::AllWindows;
using Game::NewResources::EntryOf;

COMPONENT(WindowManager);

namespace {

// The windows that are worth going back to, in the order in which they are closed together.
const std::vector<WindowIndex>& HistoryIncludeWindows() {
    static const auto list = [] {
        std::map<int, WindowIndex> byOrder;
        for (const WindowIndex index : AllWindows())
            if (EntryOf(index).historyOrder)
                byOrder[EntryOf(index).historyOrder] = index;
        std::vector<WindowIndex> windows;
        for (const auto& [order, index] : byOrder)
            windows.push_back(index);
        return windows;
    }();
    return list;
}

// `own`: of the window.
bool Matches(WindowTags own, WindowTags tags, std::optional<WindowTags> exclusionTags) {
    return (own & tags) && (!exclusionTags || (*exclusionTags & ~own));
}

bool Exists(WindowIndex index) {
    return static_cast<std::size_t>(index) < AllWindows().size();
}

}  // namespace

void WindowManager::OnRemoved() {
    for (auto& window : m_windowList)
        window = nullptr;
    RemoveInstance();
}

// ---- Making and opening

void WindowManager::Prepare(WindowIndex index, const AnyAction& onCreate) {
    const auto manager = GetInstance();
    if (!manager || !Exists(index) || GetWindow(index))
        return;
    auto generator = WindowGenerator::FindGenerator(index);
    if (!generator) {
        generator = &manager->GetObject().Add<WindowGenerator>();
        generator->CreateWindowIndex = index;
        generator->CreateUIParent = manager->GetObject();
        generator->CreateAction = AnyAction(manager.Get(), [manager, index](WindowBase& window) {
            manager->m_windowList[static_cast<std::size_t>(index)] = window;
        });
        generator->CreateAction += onCreate;
        generator->LoadStart();
        return;
    }
    generator->CreateAction += onCreate;
}

void WindowManager::Perform(WindowIndex index, const AnyAction& action) {
    if (const auto window = GetWindow(index))
        action(*window);
    else
        Prepare(index, action);
}

void WindowManager::PerformIfKnown(WindowIndex index, const AnyAction& action) {
    SetLastOpenWindow(index);
    if (const auto window = GetWindow(index))
        action(*window);
    else if (const auto generator = WindowGenerator::FindGenerator(index); generator && isValid())
        generator->CreateAction += action;
}

void WindowManager::CreateAndOpenAny(WindowIndex index, Index previousWindow, const AnyAction& callback) {
    const auto manager = GetInstance();
    if (!manager)
        return;
    const AnyAction open(manager.Get(), [index, previousWindow, callback](WindowBase& window) {
        SetLastOpenWindow(index);
        const bool isOpen = window.IsOpend() || window.isDuringOpenAnimation();
        if (previousWindow || !isOpen)
            window.previousWindow = previousWindow;  // the way back is that of one opening
        WindowBase::OpenWnd(&window);
        callback(window);
    });
    Perform(index, open);
}

void WindowManager::Open(WindowIndex index) {
    if (const auto window = GetWindow(index)) {
        SetLastOpenWindow(index);
        WindowBase::OpenWnd(window.Get());  // it still knows where it leads back to
    }
}

void WindowManager::OpenLastOpenWindow() {
    if (const auto index = LastOpenWindow())
        WindowBase::OpenWnd(GetWindow(*index).Get());
}

// ---- Asking

Ref<WindowBase> WindowManager::GetWindow(WindowIndex index) {
    const auto manager = GetInstance();
    const auto slot = static_cast<std::size_t>(index);
    return manager && slot < manager->m_windowList.size() ? manager->m_windowList[slot] : nullptr;
}

bool WindowManager::IsActiveWindow(WindowIndex index) {
    const auto window = GetWindow(index);
    return window ? window->IsOpen() : isValid() && WindowGenerator::FindGenerator(index);
}

bool WindowManager::IsActiveWindow(const std::function<bool(WindowIndex)>& match) {
    for (const WindowIndex index : AllWindows())
        if (match(index) && IsActiveWindow(index))
            return true;
    return false;
}

Routine WindowManager::UntilClosed(WindowIndex index) {
    co_await Until([&] { return !IsActiveWindow(index); });
}

void WindowManager::GetOpenedWindows(WindowTags tags, std::optional<WindowTags> exclusionTags,
                                     const std::function<void(WindowBase&, WindowIndex)>& result) {
    for (const WindowIndex index : AllWindows()) {
        if (const auto window = GetWindow(index);
            window && window->IsOpen() && Matches(window->GetTags(), tags, exclusionTags))
            result(*window, index);
    }
}

WindowManager::Index WindowManager::LastOpenWindow() {
    const auto manager = GetInstance();
    return manager ? manager->m_lastOpenWindow : std::nullopt;
}

void WindowManager::SetLastOpenWindow(Index index) {
    const auto manager = GetInstance();
    if (manager && (!index || EntryOf(*index).historyOrder))
        manager->m_lastOpenWindow = index;
}

// ---- Closing and deleting

// One that is still being made won't open any more.
void WindowManager::Close(WindowIndex index) {
    if (const auto window = GetWindow(index))
        WindowBase::CloseWnd(window.Get());
    else
        WindowGenerator::DeleteGenerator(index);
}

void WindowManager::Close(std::initializer_list<WindowIndex> indexes) {
    for (const auto index : indexes)
        Close(index);
}

void WindowManager::Close(WindowTags tags) {
    GetOpenedWindows(tags, {}, [](WindowBase& window, WindowIndex) {
        WayBack::Bar(window);
        if (!window.isDuringCloseAnimation())
            window.Close();
    });
    for (const WindowIndex index : AllWindows())
        if (!GetWindow(index) && (EntryOf(index).tags & tags))
            Close(index);
}

void WindowManager::CloseLastOpenWindow(Index excludeIndex) {
    const auto index = LastOpenWindow();
    if (index && index != excludeIndex && GetWindow(*index) && GetWindow(*index)->IsOpen())
        Close(*index);
}

void WindowManager::CloseHistoryIncludeWindows() {
    for (const auto index : HistoryIncludeWindows()) {
        if (const auto window = GetWindow(index))
            WayBack::Bar(*window);
        Close(index);
    }
}

void WindowManager::CloseOpenWindows() {
    for (const WindowIndex index : AllWindows())
        if (index != WindowIndex::FieldMenu && GetWindow(index)) {
            WayBack::Bar(*GetWindow(index));
            Close(index);
        }
}

void WindowManager::DeleteWindow(Ref<WindowBase>& slot) {
    const auto window = std::exchange(slot, nullptr);
    if (window)
        window->DeleteThisObject();
}

void WindowManager::Delete(WindowIndex index) {
    if (!isValid() || !Exists(index))
        return;
    if (GetWindow(index))
        DeleteWindow(GetInstance()->m_windowList[static_cast<std::size_t>(index)]);
    else
        WindowGenerator::DeleteGenerator(index);
}

void WindowManager::Delete(std::initializer_list<WindowIndex> indexes) {
    for (const auto index : indexes)
        Delete(index);
}

void WindowManager::Delete(WindowTags tags, std::optional<WindowTags> exclusionTags) {
    for (const WindowIndex index : AllWindows())
        if (Matches(static_cast<WindowTags>(EntryOf(index).tags), tags, exclusionTags))
            Delete(index);
}

void WindowManager::DeleteInactiveWindowAll() {
    if (const auto manager = GetInstance())
        for (auto& slot : manager->m_windowList)
            if (slot && !slot->IsOpen())
                DeleteWindow(slot);
}

void WindowManager::SyncParentPosition(SceneObject& object, int leftOffset, int rightOffset, int topOffset,
                                       int bottomOffset) {
    if (auto* widget = object.Find<Widget>())
        widget->SetAnchor(object.GetParent(), leftOffset, bottomOffset, rightOffset, topOffset);
}
