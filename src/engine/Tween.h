#pragma once
#include "Signal.h"
#include "Widget.h"

// Moves a value of its object from a start to an end. It plays while it is enabled and disables itself at the end.
class Tween : public Component {
public:
    enum class Method { Linear, EaseIn, EaseOut, EaseInOut, BounceIn, BounceOut };
    enum class Style { Once, Loop, PingPong };

    Setting<Method> method{"method"};
    Setting<std::vector<Vector2>> curve{"curve"};  // points of time and progress, in place of a straight line
    Setting<Style> style{"style"};
    Setting<float> delay{"delay"}, duration{"duration", 1};
    Setting<bool> ignoresTimeScale{"ignoresTimeScale", true};
    Signal onFinished{"onFinished"};

    static inline Ref<Tween> current;  // the one whose end is being delivered

    void PlayForward() { Play(true); }
    void PlayReverse() { Play(false); }
    void Play(bool forward);  // from where it stands
    void Toggle();            // plays back to where it came from
    void ResetToBeginning();  // of its direction; applies the value there
    bool IsPlaying() const { return IsEnabled(); }
    float Factor() const { return factor_; }  // 0: start, 1: end
    void SetFactor(float factor) { factor_ = Maths::Clamp01(factor); }
    void Sample(float factor, bool isFinished);  // shows the value there, without playing
    void CopySettings(const Tween& other);       // timing alone

protected:
    virtual void OnUpdate(float factor, bool isFinished) = 0;
    void Restart(float newDuration);

private:
    void OnFrame() override;
    void End();

    float factor_ = 0, waited_ = 0;
    bool forward_ = true;
};

// Exact at both ends; a curve may lead past them.
float Between(float from, float to, float factor);
int Between(int from, int to, float factor);
Color Between(const Color& from, const Color& to, float factor);
Vector3 Between(Vector3 from, Vector3 to, float factor);

// Begin starts one on the object, from the value that it has now: TweenAlpha::Begin(object, 0.2f, 0);
template <class T, class Value>
class TweenOf : public Tween {
public:
    Setting<Value> from, to;

    static T& Begin(SceneObject& object, float duration, const Value& to) {
        T& tween = object.Require<T>();
        tween.from = tween.Get();
        tween.to = to;
        tween.Restart(duration);
        return tween;
    }

protected:
    TweenOf(Value from, Value to) : from("from", from), to("to", to) {}
    void OnUpdate(float factor, bool /*isFinished*/) override {
        static_cast<T*>(this)->Set(Between(from.Get(), to.Get(), factor));
    }
};

class TweenAlpha : public TweenOf<TweenAlpha, float> {  // of a widget or panel
public:
    TweenAlpha() : TweenOf(1, 1) {}
    float Get() const;
    void Set(float alpha);
};

class TweenColor : public TweenOf<TweenColor, Color> {
public:
    TweenColor() : TweenOf({}, {}) {}
    Color Get() const;
    void Set(const Color& color);
};

class TweenPosition : public TweenOf<TweenPosition, Vector3> {
public:
    TweenPosition() : TweenOf({}, {}) {}
    Vector3 Get() const { return GetObject().LocalPosition(); }
    void Set(Vector3 position) { GetObject().SetLocalPosition(position); }
};

class TweenScale : public TweenOf<TweenScale, Vector3> {
public:
    TweenScale() : TweenOf(Vector3::One(), Vector3::One()) {}
    Vector3 Get() const { return GetObject().LocalScale(); }
    void Set(Vector3 scale) { GetObject().SetLocalScale(scale); }
};

class TweenRotation : public TweenOf<TweenRotation, Vector3> {  // angles, so that it may turn more than once
public:
    TweenRotation() : TweenOf({}, {}) {}
    Vector3 Get() const { return GetObject().LocalAngles(); }
    void Set(Vector3 angles) { GetObject().SetLocalAngles(angles); }
};

class TweenWidth : public TweenOf<TweenWidth, int> {
public:
    TweenWidth() : TweenOf(100, 100) {}
    int Get() const;
    void Set(int width);
};

class TweenHeight : public TweenOf<TweenHeight, int> {
public:
    TweenHeight() : TweenOf(100, 100) {}
    int Get() const;
    void Set(int height);
};
