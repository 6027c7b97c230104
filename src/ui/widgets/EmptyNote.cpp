/*
 * Shows a note over a scroll view that has stayed empty for a while. OnLateFrame searches the list
 * for active widgets, adds to emptyFor_ or sets it back to 0, and switches the note by it.
 * OnHidden makes the wait start anew.
 */
#include "EmptyNote.h"

#include <algorithm>

#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/Time.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(EmptyNote);

// A container without a widget counts only through what is below it, and an inactive branch not at
// all.
static bool ShowsAnything(const SceneObject& object) {
    return std::ranges::any_of(object.Children(), [](const SceneObject* child) {
        return child->IsActive() && (child->Find<Widget>() || ShowsAnything(*child));
    });
}

void EmptyNote::OnLateFrame() {
    constexpr float kWait = 0.5f;  // for what the server is about to send
    if (note->text->empty())
        return;
    const bool isEmpty = scrollView->IsShown() && !ShowsAnything(scrollView->GetObject());
    // A single frame with an item in the list starts the wait over.
    emptyFor_ = isEmpty ? emptyFor_ + Time::UnscaledDelta() : 0;
    const bool isTold = emptyFor_ > kWait && !IsSaidElsewhere();
    note->GetObject().SetActive(isTold);
    if (isTold)
        Show();
}

void EmptyNote::OnHidden() {
    emptyFor_ = 0;
    UIUtility::SetActive(note, false);
}

bool EmptyNote::IsSaidElsewhere() const {
    const auto* around = GetObject().GetParent();
    const auto* box = around ? around->Find<Box>() : nullptr;
    // A label directly beside the note counts even while inactive; deeper down, its branch must be
    // active.
    return box && box->layers && std::ranges::any_of(around->Children(), [this](const SceneObject* beside) {
               return beside != &GetObject() &&
                      (beside->Find<Label>() || (beside->IsActive() && beside->FindBelow<Label>()));
           });
}

void EmptyNote::Show() {
    constexpr float kMargin = 20;
    const auto& panel = scrollView->GetPanel();
    const Rect view = panel.ClipRegion();
    // A view 300 wide gives a note 260 wide. The width doesn't fall below 1, however narrow the
    // view.
    note->SetSize(static_cast<int>(std::max(view.width - 2 * kMargin, 1.0f)), static_cast<int>(view.height));
    note->GetObject().SetPosition(panel.GetObject().ToWorld({view.x + view.width / 2, view.y + view.height / 2}));
}
