#pragma once
#include "engine/Rendering.h"

// A ring on the ground or in the air, or a part of one. A RingRenderer draws it.
class RingObject : public Component {
public:
    Setting<float> m_InnerPercentage{"m_InnerPercentage", 0.8f};  // of its radius, which is its object's scale
    Setting<float> m_FanAngle{"m_FanAngle", 1.5f};                // radians, around the object's forward axis
    Setting<Color> m_Color{"m_Color", {0, 0, 0, 1}};

    struct Ring {
        Vector3 position;
        Quaternion rotation;
        Vector3 scale;
        float innerPercentage = 0, fanAngle = 0;
        Color color;
        bool operator==(const Ring&) const = default;
    };
    Ring GetCreateRing() const;
};

// Draws all its rings as one mesh, made anew when one of them has changed.
class RingRenderer : public Component {
public:
    BoundList<RingObject> RingObjectList{"RingObjectList", 0};  // without any: those below it

private:
    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;
    void OnRemoved() override;
    void OnLateFrame() override;
    Ref<MeshRenderer> picture_;
    std::vector<RingObject::Ring> drawn_;
};
