#pragma once
#include "engine/Component.h"

// How the world is drawn beside its own materials, until somebody else says so.

// How near the outlines of characters are full, and how far away they end.
class CharacterEdgeController : public Component {
public:
    Setting<float> CharactorEdgeNear{"CharactorEdgeNear", 3}, CharactorEdgeFar{"CharactorEdgeFar", 10};

private:
    void OnShown() override;
};

// Strokes in the shadows, as in a drawing.
class HatchingController : public Component {
public:
    struct Strokes {
        Setting<float> HatchChangeTime{"HatchChangeTime"};          // seconds until they shift; 0: never
        Setting<float> HatchShadowStrength{"HatchShadowStrength"};  // how much darker they are; 0: there are none
        Setting<float> HatchColorStrength{"HatchColorStrength", 1}, HatchResolution{"HatchResolution", 2};
        Setting<Color> HatchColor{"HatchColor"};
        float offset = 0, sinceChange = 0;
    };
    Group<Strokes> Chara{"Chara"}, BG{"BG"};    // of characters, and of all else
    void SetHatchParam(std::uint32_t mapcode);  // the latter as a map wants it

private:
    void OnFrame() override;
    static void Publish(Strokes& strokes, const char* parameter, const char* color);
};

// Water and stone glint as if light came from where this object looks to, whatever the sun does.
class FakeSpecularCamera : public Component {
    enum class Type { BG, River };
    friend bool ParseSetting(Type& value, std::string_view text);
    Setting<Type> m_Type{"m_Type"};
    Setting<float> m_Power{"m_Power", 0.7f};
    void OnFrame() override;
    void OnHidden() override;
    void Publish(Vector3 direction, float power) const;
};
