#pragma once
#include "Callback.h"
#include "Members.h"

// What a widget tells of itself: first the handlers that its layout names, then those that code has added.
//
//     button->onClick.Add(this, &UIShopWindow::OnClickBuy);
//     button->onClick.Set(this, [this, code] { Buy(code); });  // in place of all others
class Signal : public Calls {
public:
    using Calls::Calls;

    void Add(const Callback<>& handler) { added_ += handler; }
    template <class O, class F>
    void Add(O* owner, F handler) {
        Add(Callback<>(owner, handler));
    }
    void Set(const Callback<>& handler) {
        Clear();
        added_ = handler;
    }
    template <class O, class F>
    void Set(O* owner, F handler) {
        Set(Callback<>(owner, handler));
    }
    void Clear() {
        list.clear();
        added_ = {};
    }
    bool IsEmpty() const { return list.empty() && !added_; }
    void operator()() const {
        const Callback<> added = added_;  // the first handlers may change it
        Calls::operator()();
        added();
    }

private:
    Callback<> added_;
};

// While one lives, `W::current` is the widget whose handlers run: a handler that serves many buttons or toggles asks it
// which one was meant, and may clear it.
template <class W>
class Delivering {
public:
    explicit Delivering(W& widget) : outer_(std::exchange(W::current, Ref<W>(widget))) {}
    ~Delivering() { W::current = outer_; }
    Delivering(const Delivering&) = delete;

private:
    Ref<W> outer_;
};
