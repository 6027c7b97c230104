#pragma once
#include "Ref.h"

// A borrowed plain object, such as a row of a table: whoever hands it out keeps it alive. Throws when used while empty.
template <class T>
class Ptr {
public:
    constexpr Ptr() = default;
    constexpr Ptr(std::nullptr_t) {}
    constexpr Ptr(T* target) : target_(target) {}
    template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) constexpr Ptr(const Ptr<U>& other)
        : target_(other.Get()) {}

    constexpr T* Get() const { return target_; }
    T* operator->() const {
        if (target_) [[likely]]
            return target_;
        ThrowNull(__PRETTY_FUNCTION__);
    }
    T& operator*() const { return *operator->(); }
    constexpr explicit operator bool() const { return target_; }
    friend constexpr bool operator==(const Ptr&, const Ptr&) = default;
    friend constexpr bool operator==(const Ptr& a, std::nullptr_t) { return !a.target_; }

private:
    T* target_ = nullptr;
};
