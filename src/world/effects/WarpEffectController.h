#pragma once
#include "core/NorwendBehaviour.h"

class Prefab;

// The gate of a warp: a row of lights as wide as the gate, each above the ground under it.
class WarpEffectController : public Component {
public:
    Setting<float> m_RelativeDistance{"m_RelativeDistance", 0.2f};   // between two of them
    Setting<float> m_MapHitOffsetHeight{"m_MapHitOffsetHeight", 1};  // above the ground
    Setting<int> m_PassableEffectID{"m_PassableEffectID"}, m_CanNotPassEffectID{"m_CanNotPassEffectID"};
    bool IsPassable = true;
    bool IsReset = false;  // it is built anew with the next frame

private:
    void OnFrame() override;
    void Reset();
    void CreateEffect(const Prefab& look);
    float Width();
    std::vector<Ref<SceneObject>> lights_;
    float width_ = 0;
    int use_ = 0;  // that the width is of
};
