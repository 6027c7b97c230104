#pragma once
#include "engine/Component.h"
#include "engine/Ref.h"

class SceneObject;

// On tents, benches and the like: a wagon that drives against one presses it flat, and it stands up again behind it.
class GivesWay : public Component {
public:
    static void Before(SceneObject& wagon, Vector3 middle, float radius);  // whatever it touches there
    bool IsFlat() const { return static_cast<bool>(wagon_); }

private:
    void Yield(SceneObject& wagon);
    void OnFrame() override;
    void SetApart(bool isApart);  // of what it is drawn with while it stands

    Ref<SceneObject> wagon_;  // that lies on it
    float height_ = 1;        // what is left of it
    Vector3 scale_;
};
