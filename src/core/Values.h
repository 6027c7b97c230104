#pragma once
#include <algorithm>
#include <functional>
#include <optional>
#include <stdexcept>
#include <tuple>
#include <variant>

// Small value types for generic code: thin names over those of the standard library.

namespace Norwend::Network {

enum class Unit { _ };  // the value of what has none

struct NoValueException : std::logic_error {
    NoValueException() : logic_error("no value") {}
};

// A value or nothing.
template <class T>
class Maybe {
public:
    Maybe() = default;
    static Maybe Just(T value) {
        Maybe result;
        result.value_ = std::move(value);
        return result;
    }
    static Maybe Nothing() { return {}; }
    bool HasValue() const { return value_.has_value(); }
    const T& Value() const {
        if (!value_)
            throw NoValueException();
        return *value_;
    }
    T ValueWithDefault(T defaultValue) const { return value_.value_or(std::move(defaultValue)); }

    // What `f` makes of the value, itself a Maybe; nothing of nothing. A function without a result gives Unit.
    template <class F>
    auto Bind(F f) const {
        using Result = std::invoke_result_t<F, const T&>;
        if constexpr (std::is_void_v<Result>)
            return Bind([&](const T& value) {
                f(value);
                return Maybe<Unit>::Just(Unit::_);
            });
        else
            return value_ ? f(*value_) : Result();
    }

private:
    std::optional<T> value_;
};

template <class T>
Maybe<T> Just(T value) {
    return Maybe<T>::Just(std::move(value));
}

// A function of a value made one of a value or nothing.
template <class T, class F>
requires std::invocable<F, const T&>
auto Lift(F f) {
    return [f](const Maybe<T>& x) { return x.Bind([&](const T& value) { return Just(f(value)); }); };
}

template <class... T>
using Tuple = std::tuple<T...>;

template <class First, class Second, class Predicate>
bool SequenceEqual(const First& xs, const Second& ys, Predicate pred) {
    return std::equal(std::begin(xs), std::end(xs), std::begin(ys), std::end(ys), pred);
}

// One of several alternatives, numbered from 1 and told apart even where their types are the same. Reading another one
// than it holds throws std::bad_variant_access.
template <class... E>
class Variant {
public:
    template <std::size_t N>
    using Type = std::variant_alternative_t<N - 1, std::variant<E...>>;

    template <std::size_t N>
    static Variant From(Type<N> value) {
        Variant variant;
        variant.template Set<N>(std::move(value));
        return variant;
    }
    std::size_t Which() const { return value_.index(); }  // from 0
    template <std::size_t N>
    const Type<N>& As() const {
        return std::get<N - 1>(value_);
    }
    template <std::size_t N>
    void Set(Type<N> value) {
        value_.template emplace<N - 1>(std::move(value));
    }

private:
    std::variant<E...> value_;
};

}  // namespace Norwend::Network
