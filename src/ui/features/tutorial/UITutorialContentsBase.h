#pragma once
#include "TutorialTarget.h"
#include "TutorialWindow.h"
#include "core/input/InputControl.h"

// Tutorials that teach play itself, in the field and in battles. The player acts in the world, and nothing is dark.
class UITutorialContentsBase : public TutorialWindow {
protected:
    using TutorialWindow::TutorialWindow;
    using EventType = Norwend::Zoz::InputControl::EventType;
    void Begin() override;

    // Of the touches of the world only these count, until something else is said; at first all do.
    void Allow(std::vector<EventType> touches) { allowed_ = std::move(touches); }
    void AllowAll() { allowed_.reset(); }
    TutorialTarget::Place PlaceInWorld(Ref<SceneObject> thing, float height) const;
    std::optional<Rect> PlaceInWorld(Vector3 point) const;  // none where nobody sees it
    // The player looks at something else than the field, which a story may even put away.
    static bool IsElsewhere();

private:
    void Validate(EventType type, Vector2 position, bool& isValid);
    std::optional<std::vector<EventType>> allowed_;
};
