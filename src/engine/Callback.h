#pragma once
#include <concepts>
#include <functional>
#include <utility>
#include <vector>

#include "Log.h"
#include "Ref.h"

// A callback that is handed over or stored: a copyable list of handlers, each bound to the object that it serves and
// silent once that is destroyed. Made of an owner with one of its functions, or of an owner with a lambda:
//
//     Callback<int>(this, &UIShopWindow::OnChosen)
//     Callback<int>(this, [this, code](int count) { Buy(code, count); })
//
// Calling an empty one does nothing; a failure ends one handler only.
template <class... Args>
class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    template <class O, class F>
    requires std::invocable<F&, Args...> Callback(O* owner, F function) {
        handlers_.push_back(
            {owner->GetLife(), std::make_shared<std::function<void(Args...)>>(std::move(function)), &typeid(O)});
    }
    template <class O, class B>
    Callback(O* owner, void (B::*handler)(Args...))
        : Callback(owner, [owner, handler](Args... args) { (owner->*handler)(std::forward<Args>(args)...); }) {}
    // A plain function needs no owner.
    Callback(void (*function)(Args...)) {
        if (function)
            handlers_.push_back({{}, std::make_shared<std::function<void(Args...)>>(function), &typeid(function)});
    }

    explicit operator bool() const { return !handlers_.empty(); }
    Callback& operator+=(const Callback& other) {
        handlers_.insert(handlers_.end(), other.handlers_.begin(), other.handlers_.end());
        return *this;
    }
    void operator()(Args... args) const {
        const auto handlers = handlers_;  // a handler may change this very callback
        for (const Handler& handler : handlers)
            if (handler.life == Life{} || IsAlive(handler.life))
                try {
                    (*handler.function)(args...);
                } catch (...) {
                    Log::Caught("callback", *handler.owner);
                }
    }

private:
    struct Handler {
        Life life;
        std::shared_ptr<std::function<void(Args...)>> function;
        const std::type_info* owner;
    };
    std::vector<Handler> handlers_;
};

// Empties a callback that may be called once, then calls it: it may be set anew meanwhile.
template <class... Args>
void CallOnce(Callback<Args...>& callback, std::type_identity_t<Args>... args) {
    const Callback<Args...> once = std::exchange(callback, {});
    once(args...);
}

// A stored question, bound to its owner in the same way: an empty value when there is nobody to answer.
template <class R, class... Args>
class Func {
public:
    Func() = default;
    Func(std::nullptr_t) {}
    template <class O, class F>
    requires std::is_invocable_r_v<R, F&, Args...> Func(O* owner, F function)
        : life_(owner->GetLife()), function_(std::move(function)) {}
    template <class O, class B>
    Func(O* owner, R (B::*handler)(Args...))
        : Func(owner, [owner, handler](Args... args) { return (owner->*handler)(std::forward<Args>(args)...); }) {}

    explicit operator bool() const { return function_ && IsAlive(life_); }
    R operator()(Args... args) const { return *this ? function_(args...) : R(); }

private:
    Life life_;
    std::function<R(Args...)> function_;
};
