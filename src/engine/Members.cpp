/*
 * Lets components describe their own members, and reads setting values from text. While a
 * component is being built, each Member links itself into the list held by Construction::now, and
 * GroupScope marks those that follow as belonging to a group. Later, Calls finds handlers by name
 * on its targets and runs them. The ParseSetting overloads turn text into values and report by
 * their result whether the text fitted.
 */
#include "Members.h"

#include "Construction.h"
#include "Log.h"
#include "ParseText.h"
#include "SceneObject.h"

// The initializers test Construction::now because they run before the check in the body can throw.
Member::Member(const char* name, Kind kind)
    : name(name),
      group(Construction::now ? Construction::now->group : nullptr),
      owner(Construction::now ? Construction::now->made : nullptr),
      kind(kind) {
    auto* construction = Construction::now;
    if (!construction || !construction->made)
        throw std::logic_error(std::string(name) + ": only a component under construction has members");
    // owner is only right for a member that is part of the component itself, so one built on the
    // stack or the heap meanwhile is refused.
    const auto offset = reinterpret_cast<char*>(this) - reinterpret_cast<char*>(construction->made);
    if (offset < 0 || static_cast<std::size_t>(offset) >= construction->type->size)
        throw std::logic_error(std::string(name) + ": lies outside its component");
    *construction->tail = this;
    // tail points to the pointer to fill next, so members are appended in the order of their
    // construction without a walk through the list.
    construction->tail = &next;
}

// Climbs through the groups, so a member c in group b inside group a is a.b.c.
std::string Member::FullName() const {
    return group ? group->FullName() + "." + name : name;
}

// The base is built first, so the scope itself still belongs to the outer group, and a missing
// construction has already thrown before now is used here.
GroupScope::GroupScope(const char* name) : Member(name, kGroup), outer_(Construction::now->group) {
    Construction::now->group = this;
}

// Inner scopes must be closed before outer ones, or later members would land in the wrong group.
void GroupScope::Close() {
    Construction::now->group = outer_;
}

// Null clears the reference. The result tells whether something was found.
bool BoundMember::Set(SceneObject* object) {
    ref = object ? object->FindAny(type()) : AnyRef{};
    return ref.pointer;
}

Handler::Handler(const char* name, Function function, Caller caller)
    : Member(name, kHandler), function_(function), caller_(caller) {}

// Without a caller the function takes no argument, and the one given here is dropped.
void Handler::Call(const HandlerArgument& argument) const {
    if (caller_)
        caller_(*owner, function_, argument);
    else
        (owner->*function_)();
}

void Calls::operator()() const {
    const auto calls = list;  // handlers may change the list
    // Life is checked right before each call, since an earlier handler may have destroyed a later
    // target. Each call has its own try, so one that throws doesn't stop the rest.
    for (const Call& call : calls)
        if (IsAlive(call.target.life))
            try {
                const Handler* handler = call.target.component->FindHandler(call.handler);
                // Names are looked up only now, so a wrong one shows up as a logged error when the
                // call is made.
                if (!handler)
                    ThrowNull("handler of that name");
                handler->Call({.object = call.argument});
            } catch (...) {
                Log::Caught(std::string(call.target.component->Type().name) + "::" + call.handler);
            }
}

// Succeeds only if the number uses up the whole text. value may have changed even when the result
// is false.
template <class T>
static bool ParseNumber(T& value, std::string_view text) {
    const auto number = TakeNumber<T>(text);
    value = number.value_or(value);
    return number && text.empty();
}

bool ParseSetting(int& value, std::string_view text) {
    return ParseNumber(value, text);
}
bool ParseSetting(unsigned& value, std::string_view text) {
    return ParseNumber(value, text);
}
bool ParseSetting(std::int64_t& value, std::string_view text) {
    return ParseNumber(value, text);
}
bool ParseSetting(std::uint64_t& value, std::string_view text) {
    return ParseNumber(value, text);
}
bool ParseSetting(float& value, std::string_view text) {
    return ParseNumber(value, text);
}

// Only these two words count, in lower case. Any other text fails and leaves value false.
bool ParseSetting(bool& value, std::string_view text) {
    value = text == "yes";
    return value || text == "no";
}

bool ParseSetting(std::string& value, std::string_view text) {
    value = text;
    return true;
}

// Wants exactly N numbers with slashes between them. For N = 3, 1/2/3 fits, while 1/2 fails at the
// second number, which has no slash though it isn't the last.
template <std::size_t N>
static bool ParseNumbers(std::array<float, N>& values, std::string_view text) {
    for (std::size_t i = 0; i < N; ++i) {
        const auto slash = text.find('/');
        if ((slash == text.npos) != (i == N - 1) || !ParseNumber(values[i], text.substr(0, slash)))
            return false;
        // Skips the number and its slash: 1/2/3 becomes 2/3. After the last number nothing is
        // left.
        text.remove_prefix(std::min(text.size(), slash) + (slash != text.npos));
    }
    return true;
}

bool ParseSetting(Vector2& value, std::string_view text) {
    // Parsed into a local array first, so value stays untouched when a later number fails.
    std::array<float, 2> n;
    if (!ParseNumbers(n, text))
        return false;
    value = {n[0], n[1]};
    return true;
}

bool ParseSetting(Vector3& value, std::string_view text) {
    std::array<float, 3> n;
    if (!ParseNumbers(n, text))
        return false;
    value = {n[0], n[1], n[2]};
    return true;
}

bool ParseSetting(Rect& value, std::string_view text) {
    std::array<float, 4> n;
    if (!ParseNumbers(n, text))
        return false;
    value = {n[0], n[1], n[2], n[3]};
    return true;
}

bool ParseSetting(Color& value, std::string_view text) {
    if (text.size() != 6 && text.size() != 8)
        return false;
    // Noted before the number is taken, because that shortens text.
    const bool isOpaque = text.size() == 6;
    std::uint32_t bits = TakeNumber<std::uint32_t>(text, 16).value_or(0);
    if (!text.empty())
        return false;
    // Six digits get full alpha: ff8000 becomes ff8000ff, which is red 1, green 128 / 255 = 0.502,
    // blue 0 and alpha 1. Eight digits bring their own alpha at the end.
    if (isOpaque)
        bits = bits << 8 | 0xff;
    const auto part = [&](int shift) { return static_cast<float>(bits >> shift & 0xff) / 255.0f; };
    value = {part(24), part(16), part(8), part(0)};
    return true;
}
