#pragma once
#include <functional>
#include <span>
#include <vector>

#include "core/Values.h"

// Grammars written as expressions. A parser reads elements from a stream and gives a value, or nothing where the input
// doesn't match. What a failed parser has read stays read, unless Rollback or the first branch of Alternate puts it
// back.

namespace Parseb {

using Norwend::Network::Just;
using Norwend::Network::Maybe;
using Norwend::Network::Unit;

template <class E>
struct Stream {
    std::span<const E> ar;
    std::size_t pos = 0;
    bool EOI() const { return pos == ar.size(); }
    const E& Value() const { return ar[pos]; }  // not at the end
    void Next() { pos += !EOI(); }
};

template <class T, class E>
using Parser = std::function<Maybe<T>(Stream<E>&)>;

template <class E, class T>
Parser<T, E> Lift(T value) {
    return [value](Stream<E>&) { return Just(value); };
}

template <class T, class E>
Parser<T, E> Fail() {
    return [](Stream<E>&) { return Maybe<T>(); };
}

template <class E>
Parser<Unit, E> Eps() {
    return Lift<E>(Unit::_);
}

template <class E>
Parser<E, E> Peek() {
    return [](Stream<E>& s) { return s.EOI() ? Maybe<E>() : Just(s.Value()); };
}
template <class E>
Parser<Unit, E> Next() {
    return [](Stream<E>& s) {
        const bool isThere = !s.EOI();
        s.Next();
        return isThere ? Just(Unit::_) : Maybe<Unit>();
    };
}
template <class E>
Parser<E, E> Any() {
    return [](Stream<E>& s) { return s.EOI() ? Maybe<E>() : Just(s.ar[s.pos++]); };
}

template <class T, class E>
Parser<T, E> Rollback(Parser<T, E> p) {
    return [p](Stream<E>& s) {
        const std::size_t start = s.pos;
        const Maybe<T> result = p(s);
        if (!result.HasValue())
            s.pos = start;
        return result;
    };
}

// Goes on with the parser that `f` makes of the first value.
template <class T, class E, class F>
auto Seq(Parser<T, E> p, F f) -> std::invoke_result_t<F, const T&> {
    using Next = std::invoke_result_t<F, const T&>;
    return Next([p, f](Stream<E>& s) { return p(s).Bind([&](const T& value) { return f(value)(s); }); });
}

template <class T, class E, class F>
auto Select(Parser<T, E> p, F f) -> Parser<std::invoke_result_t<F, const T&>, E> {
    return [p, f](Stream<E>& s) { return p(s).Bind([&](const T& value) { return Just(f(value)); }); };
}

// Goes on with the parser that `proj` makes of the first value, and makes one value of both.
template <class T, class E, class Proj, class Cons>
auto SelectMany(Parser<T, E> p, Proj proj, Cons cons) {
    return Seq(p, [=](const T& x) { return Select(proj(x), [=](const auto& y) { return cons(x, y); }); });
}
// Reads a parser, then runs it.
template <class T, class E>
Parser<T, E> Flat(Parser<Parser<T, E>, E> p) {
    return Seq(p, [](const Parser<T, E>& parsed) { return parsed; });
}
// Calls `f` with each value, also inside a branch that is undone later.
template <class T, class E>
Parser<T, E> Through(Parser<T, E> p, std::function<void(const T&)> f) {
    return Select(p, [f](const T& value) {
        f(value);
        return value;
    });
}

// All of them in order, their values given to a function.
template <class E, class F, class... T>
auto Apply(F f, Parser<T, E>... p) -> Parser<std::invoke_result_t<F, T...>, E> {
    return [=](Stream<E>& s) {
        std::tuple<Maybe<T>...> values;
        const bool matches = std::apply([&](auto&... value) { return (... && (value = p(s)).HasValue()); }, values);
        return matches ? Just(std::apply([&](const auto&... value) { return f(value.Value()...); }, values))
                       : Maybe<std::invoke_result_t<F, T...>>();
    };
}

template <class L, class R, class E>
Parser<L, E> Left(Parser<L, E> l, Parser<R, E> r) {
    return Apply<E>([](const L& value, const R&) { return value; }, l, r);
}
template <class L, class R, class E>
Parser<R, E> Right(Parser<L, E> l, Parser<R, E> r) {
    return Apply<E>([](const L&, const R& value) { return value; }, l, r);
}

template <class T, class E>
Parser<T, E> Cond(Parser<T, E> p, std::function<bool(const T&)> accepts) {
    return [p, accepts](Stream<E>& s) {
        const Maybe<T> result = p(s);
        return result.HasValue() && accepts(result.Value()) ? result : Maybe<T>();
    };
}
template <class E>
Parser<E, E> Elem(E x) {
    return Cond<E, E>(Any<E>(), [x](const E& element) { return element == x; });
}

// The first that matches.
template <class T, class E>
Parser<T, E> Choice(std::vector<Parser<T, E>> ps) {
    return [ps](Stream<E>& s) {
        Maybe<T> result;
        for (std::size_t i = 0; i < ps.size() && !result.HasValue(); ++i)
            result = Rollback(ps[i])(s);
        return result;
    };
}
template <class T, class E>
Parser<T, E> Alternate(Parser<T, E> p1, Parser<T, E> p2) {
    return [p1, p2](Stream<E>& s) {
        const Maybe<T> result = Rollback(p1)(s);
        return result.HasValue() ? result : p2(s);
    };
}
template <class T, class E>
Parser<Maybe<T>, E> Optional(Parser<T, E> p) {
    return [p](Stream<E>& s) { return Just(Rollback(p)(s)); };
}

// As often as it matches. A parser that matches without reading anything ends it.
template <class T, class E>
Parser<std::vector<T>, E> Many(Parser<T, E> p) {
    return [p](Stream<E>& s) {
        std::vector<T> values;
        for (std::size_t start = s.pos;; start = s.pos) {
            const Maybe<T> value = Rollback(p)(s);
            if (!value.HasValue() || s.pos == start)
                return Just(values);
            values.push_back(value.Value());
        }
    };
}
template <class T, class E>
Parser<std::vector<T>, E> Repeat(Parser<T, E> p, std::uint32_t n) {
    return [p, n](Stream<E>& s) {
        std::vector<T> values;
        while (values.size() < n) {
            const Maybe<T> value = p(s);
            if (!value.HasValue())
                return Maybe<std::vector<T>>();
            values.push_back(value.Value());
        }
        return Just(values);
    };
}
template <class T, class U, class E>
Parser<std::vector<T>, E> SepBy1(Parser<T, E> p, Parser<U, E> sep) {
    return Apply<E>(
        [](const T& first, std::vector<T> rest) {
            rest.insert(rest.begin(), first);
            return rest;
        },
        p, Many(Right(sep, p)));
}
template <class T, class U, class E>
Parser<std::vector<T>, E> SepBy(Parser<T, E> p, Parser<U, E> sep) {
    return Alternate(SepBy1(p, sep), Lift<E>(std::vector<T>()));
}
template <class T, class E>
Parser<Unit, E> NotFollowedBy(Parser<T, E> p) {
    return [p](Stream<E>& s) { return Rollback(p)(s).HasValue() ? Maybe<Unit>() : Just(Unit::_); };
}
// For rules that refer to themselves.
template <class T, class E>
Parser<T, E> Lazy(std::function<Parser<T, E>()> f) {
    return [f](Stream<E>& s) { return f()(s); };
}

}  // namespace Parseb
