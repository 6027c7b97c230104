/*
 * Shows a text with one arrow for a limited time. Open starts from Close, so that no earlier arrow
 * stays lit, and sets the time that UpdateTime counts down.
 */
#include "UIBalloon.h"

#include <algorithm>

#include "StatusIcons.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"

COMPONENT(UIBalloon);

void UIBalloon::Open(const std::string& description, int balloonArrowIndex) {
    Close();
    root->SetActive(true);
    // The index is held within the list: of three arrows, 5 lights the last and -1 the first.
    if (arrows.size())
        arrows[static_cast<std::size_t>(std::clamp(balloonArrowIndex, 0, static_cast<int>(arrows.size()) - 1))]
            .SetActive(true);
    currentDurationTime_ = maxDuration;
    contentLabel->text = description;
}
void UIBalloon::Close() {
    for (SceneObject& arrow : arrows)
        arrow.SetActive(false);
    currentDurationTime_ = 0;
    root->SetActive(false);
}
void UIBalloon::Explain(const std::vector<UIStatusIcon*>& icons) {
    Close();
    int arrow = 0;
    for (auto* icon : icons)
        icon->OnClickStatusIcon = {this, [this, place = arrow++](UIStatusIcon& tapped) {
                                       if (!tapped.Description().empty())
                                           Open(tapped.Description(), place);
                                   }};
}
void UIBalloon::UpdateTime() {
    // A negative maxDuration ends here each time, so the balloon stays until Close is called.
    if (currentDurationTime_ < 0)
        return;
    currentDurationTime_ -= Time::Delta();
    if (currentDurationTime_ < 0)
        Close();
}
