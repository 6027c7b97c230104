#pragma once
#include <optional>
#include <vector>

#include "core/NorwendBehaviour.h"

class Label;
class Sprite;

namespace Norwend::Zoz {
class FieldObjectData;
}

// Hangs over somebody of the field, and goes with him. Near ones lie over far ones; without anybody it waits for the
// next one.
class UIFieldPlate : public NorwendBehaviour {
public:
    using Object = Norwend::Zoz::FieldObjectData;
    bool IsOver(const Object& one) const { return m_target == &one; }
    // His name and what belongs to it, to what is read there already: half of it would be read beside that. There may
    // be room close by.
    void GiveWay(const std::vector<Rect>& covered);
    void HideSignsBehind(const std::vector<Rect>& buttons);  // part of one would be seen beside them
    std::optional<Rect> PlaceOfName() const;                 // while it is seen
    Object* Owner() const { return m_target.Get(); }
    bool IsReadBefore(const UIFieldPlate& other) const;  // where there is room for one name only

protected:
    void Attach(Object& target);
    bool Hang(float range);  // false: it can't be seen, or he has gone
    Object* Target() const { return Owner(); }
    float DistanceToSelf() const { return distance_; }
    virtual float ScaleFactor(float range) const { return range > 0 ? distance_ / range : 0; }  // of labelScaleFactor
    void OnShown() override;
    void OnHidden() override { m_target = nullptr; }

    Bound<SceneObject> ActionRootObject{"ActionRootObject"};
    Bound<Label> nameLabel{"nameLabel"};
    Bound<SceneObject> caption{"caption"};      // his name, with what stands beside and below it
    Bound<SceneObject> signs{"signs", Absent};  // above it
    Setting<float> visibleDistance{"visibleDistance", 30};

private:
    void OnActive(Object& one);
    void MoveAside(Vector2 way);
    Vector2 PlaceBeside(Vector2 way) const;          // where it ends up: the screen holds it
    Bound<Sprite> iconActive{"iconActive", Absent};  // lights up when he makes a sign to somebody
    // Offsets are virtual pixels. From the farthest place that it is seen from it usually has both scales together.
    Setting<float> uiOffsetX{"uiOffsetX"}, uiOffsetY{"uiOffsetY", 20}, labelMinimumScale{"labelMinimumScale", 1},
        labelScaleFactor{"labelScaleFactor", -0.4f};
    // On an upright screen it hangs at least so many virtual pixels below the top, where lists would cover it.
    Setting<float> uprightTop{"uprightTop"};
    Setting<float> uprightLeast{"uprightLeast", 1};  // its least scale there, before the player's own
    Ref<Object> m_target;
    float distance_ = 0;
    int depth_ = 0;
    float left_ = 0, right_ = 0;  // how far his name reaches
    Vector2 place_;               // over him, wherever that is
    Vector2 aside_;               // virtual pixels at its own scale, beside what is read there
    bool isBeside_ = false;       // he stands beside the screen
};
