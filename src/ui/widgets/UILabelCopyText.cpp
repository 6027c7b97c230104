/*
 * Copies the source's text at the moment that updateTiming names, and at no other.
 */
#include "UILabelCopyText.h"

#include "engine/ComponentType.h"
#include "engine/Time.h"

COMPONENT(UILabelCopyText);

void UILabelCopyText::UpdateLabel() {
    // The label beside it is looked up only when the target list is empty; if there is none,
    // nothing is written.
    if (auto* own = copyTargets.size() ? nullptr : GetObject().Find<Label>())
        own->text = copySource->text;
    for (Label& target : copyTargets)
        target.text = copySource->text;
}
void UILabelCopyText::OnShown() {
    if (updateTiming == UpdateTiming::Shown)
        UpdateLabel();
}
void UILabelCopyText::OnFirstFrame() {
    if (updateTiming == UpdateTiming::FirstFrame)
        UpdateLabel();
}
void UILabelCopyText::OnFrame() {
    if (updateTiming == UpdateTiming::Frame)
        UpdateLabel();
}
