#pragma once
#include "engine/Rendering.h"

// Pictures that move on a surface, each by the material that this renderer has alone.

// Flows on for ever.
class UVscroller : public Component {
public:
    Setting<float> USpeed{"USpeed"}, VSpeed{"VSpeed"};  // pictures a second
    bool IsDisableUpdate = false;

private:
    void OnFrame() override;
    Vector2 at_;
};

// A sheet of pictures, shown one after the other from the top left.
class TextureAnimation : public Component {
public:
    Setting<int> TilesX{"TilesX", 1}, TilesY{"TilesY", 1};
    Setting<float> speed{"speed", 1};                               // sheets a second
    Setting<bool> Rand{"Rand"};                                     // begins anywhere
    Setting<float> min_Delay{"min_Delay"}, max_Delay{"max_Delay"};  // seconds that the last one stays

private:
    void OnShown() override;
    Routine Play(int first);
    void Show(int tile);
};

// What its own movement says, frame by frame.
class MaterialAnimator : public Component {
public:
    Setting<Color> ColorAnim{"ColorAnim"};
    Setting<Vector2> UVoffset{"UVoffset"};

private:
    void OnFrame() override;
};

// Shines as bright as it can once it is told to, or up and down in four seconds.
class MonsterAdditiveAnimControl : public Component {
public:
    Setting<bool> _auto{"_auto"};        // up and down
    Setting<float> _value{"_value", 1};  // more than 1: it shines from now on
    Setting<float> _speed{"_speed", 1};  // how bright it becomes by itself

private:
    void OnFrame() override;
};
