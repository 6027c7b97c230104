/*
 * Each function hands a coroutine to the owner's Start; the coroutine waits and then calls the
 * action once.
 */
#include "ComponentExtensions.h"

#include "engine/Until.h"

// The parameters are taken by value, since the coroutine can outlive the call of Delay that
// started it.
static Routine _Delay(float delaySec, Callback<> action) {
    if (delaySec > 0)
        co_await Seconds(delaySec);
    action();
}

static Routine _DelayFrame(int delayFrame, Callback<> action) {
    for (int count = 0; count < delayFrame; ++count)
        co_await NextFrame();
    action();
}

static Routine _Wait(Func<bool> waitFunc, Callback<> action) {
    // Until waits for a true, so the condition is turned round. The captured reference is to the
    // coroutine's own parameter, which lives as long as the wait.
    co_await Until([&] { return !waitFunc(); });
    action();
}

void ComponentExtensions::Delay(Component& owner, float delaySec, Callback<> action) {
    owner.Start(_Delay(delaySec, std::move(action)));
}

void ComponentExtensions::DelayFrame(Component& owner, int delayFrame, Callback<> action) {
    owner.Start(_DelayFrame(delayFrame, std::move(action)));
}

void ComponentExtensions::DelayNextFrame(Component& owner, Callback<> action) {
    DelayFrame(owner, 1, std::move(action));
}

void ComponentExtensions::Wait(Component& owner, Func<bool> waitFunc, Callback<> action) {
    owner.Start(_Wait(std::move(waitFunc), std::move(action)));
}
