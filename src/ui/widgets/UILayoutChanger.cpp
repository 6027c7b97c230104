/*
 * Switches a layout by copying the anchor offsets of a model rect, chosen by the mode, onto each
 * target.
 */
#include "UILayoutChanger.h"

#include "engine/Anchors.h"
#include "engine/ComponentType.h"
#include "engine/Widget.h"

COMPONENT(UILayoutChanger);

void UILayoutChanger::ChangeLayout(Mode mode) {
    if (mode == Mode::None)
        return;
    for (auto& setting : settings) {
        const auto& source = mode == Mode::Campaign ? setting.campaignRect : setting.normalRect;
        // A target that has no rect for this mode keeps its present place.
        if (!setting.changeTarget || !source)
            continue;
        Anchors &to = setting.changeTarget->GetAnchors(), &from = source->GetAnchors();
        // Only the absolute offsets are taken over; whatever else the target's anchors hold stays.
        to.left.absolute = from.left.absolute;
        to.right.absolute = from.right.absolute;
        to.bottom.absolute = from.bottom.absolute;
        to.top.absolute = from.top.absolute;
        to.UpdateNow();
    }
}
