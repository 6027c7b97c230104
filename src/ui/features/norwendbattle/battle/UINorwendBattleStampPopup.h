#pragma once
#include "core/NorwendBehaviour.h"
#include "world/effects/HeldEffect.h"

class NorwendBattleFieldCharacterBase;
class Sprite;

// A picture that somebody shows the others: it hangs over his Norwend for a moment, or at the border of the screen
// while that is out of sight.
class UINorwendBattleStampPopup : public NorwendBehaviour {
public:
    using Sender = Ref<NorwendBattleFieldCharacterBase>;
    void Setup(Sender norwend, float timeout, const std::string& spriteName);
    const Sender& Norwend() const { return norwend_; }
    const std::string& SpriteName() const;
    virtual Vector3 Position() const;  // of what it tells of

private:
    void OnFrame() override;

    Bound<Sprite> stampSprite{"stampSprite"};
    Bound<SceneObject> offscreenRotateObject{"offscreenRotateObject"};
    Setting<float> heightOverNorwend{"heightOverNorwend", 4.5f};
    Setting<float> offscreenSizeOffset{"offscreenSizeOffset", 160};  // from the border, in virtual pixels
    Sender norwend_;
    float timeout_ = 0;
};

// The same for a point of the ground, where a light stands meanwhile.
class UINorwendBattleMarker : public UINorwendBattleStampPopup {
public:
    void Setup(Sender norwend, Vector3 position, const std::string& spriteName);
    Vector3 Position() const override { return position_; }

private:
    void OnHidden() override { effect_.End(); }
    Vector3 position_;
    HeldEffect effect_;
};
