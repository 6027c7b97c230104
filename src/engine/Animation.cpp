/*
 * Runs named clips on an object and its children, and mixes those that play at once. Play and
 * CrossFade only set flags, weights and fades on the states. While the object is shown, the
 * scene's animation event drives Advance, which steps each running state: time and weight move,
 * Sample shows the mix, Call runs the handlers passed on the way, and onFinished may follow.
 * Handlers and listeners can change the states meanwhile, so the stepping code holds references it
 * can check.
 */
#include "Animation.h"

#include <algorithm>

#include "ComponentType.h"
#include "Log.h"
#include "Panel.h"
#include "SceneGuard.h"

COMPONENT(Animation);

void Animation::OnWake() {
    for (const auto& path : clips.Get())
        if (auto clip = std::dynamic_pointer_cast<AnimationClip>(Assets::Load(path))) {
            // The clip is named after its file: "ui/Open.anim" becomes "Open". Without a slash
            // rfind gives npos, and adding 1 wraps it to 0, the start of the path.
            const auto start = path.rfind('/') + 1;
            AddClip(clip, path.substr(start, path.rfind('.') - start));
        }
}

void Animation::AddClip(Shared<AnimationClip> clip, const std::string& name) {
    if (defaultClip_.empty())
        defaultClip_ = name;
    auto state = std::make_unique<AnimationState>();
    state->name = name;
    state->wrap = clip->wrap;
    state->clip = std::move(clip);
    // A second clip of the same name replaces the first state, along with its time and weight.
    states_[name] = std::move(state);
}

Ref<AnimationState> Animation::GetState(const std::string& name) {
    const std::string& wanted = name.empty() ? defaultClip_ : name;
    if (const auto found = states_.find(wanted); found != states_.end())
        return found->second.get();
    // Clips are invented only while the clips setting is empty; a layout that lists some gets null
    // for an unknown name.
    if (!invents_ || !clips->empty())
        return nullptr;
    const auto clip = Shared<AnimationClip>::Make();
    clip->length = kDefaultLength;
    AddClip(clip, wanted.empty() ? "Default" : wanted);
    // For an empty name, wanted refers to defaultClip_, which AddClip has just set to "Default".
    // Both branches then lead to the same entry.
    return states_[wanted.empty() ? "Default" : wanted].get();
}

std::vector<std::string> Animation::ClipNames() const {
    std::vector<std::string> names;
    for (const auto& [name, state] : states_)
        names.push_back(name);
    return names;
}

// ---- Playing

bool Animation::Play(const std::string& name) {
    return CrossFade(name, 0);
}

// Gives the others a fade that reaches 0 after the given seconds: a weight of 0.6 over 0.3 seconds
// falls by 2 a second. With 0 seconds they stop at once and go back to their start. The wanted
// state keeps its time, so it goes on from where it stands.
bool Animation::CrossFade(const std::string& name, float seconds) {
    const auto wanted = GetState(name);
    if (!wanted)
        return false;
    for (const auto& [other, state] : states_)
        if (state.get() != wanted.Get() && state->enabled) {
            if (seconds > 0) {
                state->fade = -state->weight / seconds;
            } else {
                state->enabled = false;
                state->time = 0;
            }
        }
    // A state that is still running keeps its present weight, so that fading back in doesn't make
    // it jump.
    if (!wanted->enabled)
        wanted->weight = seconds > 0 ? 0 : 1;
    wanted->fade = seconds > 0 ? 1 / seconds : 0;
    if (seconds <= 0)
        wanted->weight = 1;
    wanted->enabled = true;
    return true;
}

void Animation::Stop() {
    for (const auto& [name, state] : states_)
        Stop(name);
}
void Animation::Stop(const std::string& name) {
    if (const auto found = states_.find(name); found != states_.end()) {
        found->second->enabled = false;
        found->second->time = 0;
    }
}
void Animation::Rewind(const std::string& name) {
    if (const auto found = states_.find(name); found != states_.end())
        found->second->time = 0;
}

bool Animation::IsPlaying(const std::string& name) const {
    return std::any_of(states_.begin(), states_.end(), [&](const auto& entry) {
        return entry.second->enabled && (name.empty() || entry.first == name);
    });
}

void Animation::OnShown() {
    Follow(GetScene().onAnimation, &Animation::Advance);
    if (playAutomatically)
        Play();
}
void Animation::Advance() {
    const Clock& clock = GetScene().GetClock();
    const float seconds = ignoresTimeScale ? clock.unscaledDelta : clock.delta;
    // Collected first, because a step can run code that adds or removes clips, which would upset a
    // loop over states_. A reference that has become null, or a state stopped meanwhile, is then
    // skipped.
    std::vector<Ref<AnimationState>> running;
    for (const auto& [name, state] : states_)
        if (state->enabled)
            running.emplace_back(state.get());
    if (running.empty())
        return;
    for (const auto& state : running)
        if (state && state->enabled)
            Step(*state, seconds);
}

void Animation::Step(AnimationState& state, float seconds) {
    // A handler may remove this very state. The reference tells whether it still exists, and the
    // shared clip keeps the calls alive while Call points into them.
    const Ref<AnimationState> alive = state;
    const Shared<AnimationClip> clip = state.clip;
    const float length = state.Length(), before = state.time;
    state.time += state.speed * seconds;
    state.weight = Maths::Clamp01(state.weight + state.fade * seconds);
    const bool repeats = state.wrap == WrapMode::Loop || state.wrap == WrapMode::PingPong;
    const bool hasEnded = state.speed >= 0 ? state.time >= length : state.time <= 0;
    // A state ends when a clip that doesn't repeat reaches the end it runs towards, or when its
    // fade out is complete. At speed 0 only the fade can end it, so a time moved by hand stays.
    const bool ends = (!repeats && state.speed != 0 && hasEnded) || (state.fade < 0 && state.weight <= 0);
    if (!repeats)
        state.time = Maths::Clamp(state.time, 0, length);
    // Shown before the state can be disabled, since Sample passes over disabled states and the
    // last pose would be missed.
    Sample();
    Call(*clip, before, state.time);
    const bool stays = state.wrap == WrapMode::ClampForever;
    // The reference is asked first, as state itself may be gone by now. ClampForever holds its
    // last pose until it has faded out, and then ends without raising onFinished.
    if (!alive || !ends || !state.enabled || (stays && state.weight > 0))
        return;
    state.enabled = false;
    state.time = 0;
    // A copy of the name, since a listener may remove the state that owns it. A loop that has
    // faded out is reported here too.
    if (!stays)
        onFinished.Raise(std::string(state.name));
}

// Each time that lies on the way, through as many rounds as it takes.
void Animation::Call(const AnimationClip& clip, float from, float to) {
    const float length = clip.length;
    if (clip.calls.empty() || from == to || length <= 0)
        return;
    std::vector<std::pair<float, const AnimationClip::Call*>> due;
    const int rounds = static_cast<int>(std::min(to / length, 100.0f));
    for (int round = static_cast<int>(from / length); round <= rounds; ++round)
        for (const auto& call : clip.calls) {
            // With a length of 2, a step from 1.8 to 2.6 reaches a call at 0.5 in round 1, at 2.5.
            // The start is left out and the end counted, so that neighbouring steps don't both
            // make a call; a call at 0 is let in separately, or it would be missed at the start.
            const float time = static_cast<float>(round) * length + call.time;
            if ((time > from && time <= to) || (time == 0 && from == 0))
                due.emplace_back(time, &call);
        }
    // Calls needn't stand in order of time within the clip. Those at the same time keep the clip's
    // order.
    std::stable_sort(due.begin(), due.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    for (const auto& [time, call] : due)
        for (auto* component : std::vector(GetObject().Components()))
            if (const auto* handler = component->FindHandler(call->handler)) {
                Guard(call->handler.c_str(), *component, [handler, call = call] {
                    handler->Call({{}, call->text, call->number});
                });
                break;
            }
}

// ---- What is seen

static Vector3 Value(const SceneObject& object, AnimationClip::Target target) {
    switch (target) {
        case AnimationClip::Target::Position:
            return object.LocalPosition();
        case AnimationClip::Target::Scale:
            return object.LocalScale();
        case AnimationClip::Target::Color:
            if (const auto* widget = object.Find<Widget>())
                return {widget->color->r, widget->color->g, widget->color->b};
            return Vector3::One();
        case AnimationClip::Target::Angles:
        case AnimationClip::Target::Alpha:
            break;
    }
    if (const auto* widget = object.Find<Widget>())
        return {widget->Alpha(), 0, 0};
    const auto* panel = object.Find<Panel>();
    return {panel ? panel->alpha.Get() : 1, 0, 0};
}

static void Apply(SceneObject& object, AnimationClip::Target target, Vector3 value) {
    auto* widget = object.Find<Widget>();
    switch (target) {
        case AnimationClip::Target::Position:
            object.SetLocalPosition(value);
            break;
        case AnimationClip::Target::Angles:
            break;
        case AnimationClip::Target::Scale:
            object.SetLocalScale(value);
            break;
        case AnimationClip::Target::Color:
            if (widget)
                widget->color = Color{value.x, value.y, value.z, widget->Alpha()};
            break;
        case AnimationClip::Target::Alpha:
            if (widget)
                widget->SetAlpha(value.x);
            else if (auto* panel = object.Find<Panel>())
                panel->alpha = value.x;
            break;
    }
}

static float TimeWithin(const AnimationState& state) {
    const float length = state.Length();
    if (length <= 0)
        return 0;
    if (state.wrap == WrapMode::Loop)
        return Maths::Repeat(state.time, length);
    if (state.wrap == WrapMode::PingPong) {
        // There and back make one round of twice the length. With a length of 2, time 3 lies on
        // the way back and shows 1.
        const float way = Maths::Repeat(state.time, 2 * length);
        return way > length ? 2 * length - way : way;
    }
    return Maths::Clamp(state.time, 0, length);
}

// The weights of all that plays mix: each state moves what those before it have shown.
void Animation::Sample() {
    float sum = 0;
    for (const auto& [name, state] : states_) {
        if (!state->enabled || state->weight <= 0)
            continue;
        sum += state->weight;
        for (const auto& curve : state->clip->curves) {
            auto* object = curve.path == "." ? &GetObject() : GetObject().FindChild(curve.path);
            if (!object)
                continue;
            const Vector3 wanted = curve.At(TimeWithin(*state));
            // Dividing by the sum so far gives a weighted mean: weights of 0.75 and 0.25 get
            // shares of 1 and 0.25. A state playing alone gets 1 whatever its weight, so it is
            // shown in full.
            const float share = state->weight / sum;
            if (curve.target == AnimationClip::Target::Angles) {  // the short way round
                object->SetLocalRotation(Slerp(object->LocalRotation(), Quaternion::Euler(wanted), share));
                continue;
            }
            const Vector3 before = Value(*object, curve.target);
            Apply(*object, curve.target, before + (wanted - before) * share);
        }
    }
}
