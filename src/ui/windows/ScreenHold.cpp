#include "ScreenHold.h"

#include "WindowManager.h"

void ScreenHold::Want(const ScreenWishes& wishes) {
    for (const ScreenWish& wish : wishes) {
        wishes_.push_back(wish);
        WindowManager::Want(*this, wish, true);
    }
}

void ScreenHold::HideOpenWindows(int tags, const WindowBase* but) {
    WindowManager::GetOpenedWindows(tags, {}, [&](WindowBase& window, WindowIndex index) {
        if (&window != but)
            Want({index});
    });
}

void ScreenHold::End() {
    for (const ScreenWish& wish : std::exchange(wishes_, {}))
        WindowManager::Want(*this, wish, false);
}

WhileShown::WhileShown(WindowBase* window, ScreenWishes wishes)
    : wishes_(std::move(wishes)), next_(std::exchange(window->whileShown_, this)) {}
