/*
 * Switches an arrow on or off each frame by comparing the edges of the scroll view's content with
 * those of its clip region.
 */
#include "ScrollViewReadMoreArrow.h"

#include "engine/ComponentType.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"

COMPONENT(ScrollViewReadMoreArrow);

void ScrollViewReadMoreArrow::OnFrame() {
    readMoreArrowSprite->SetEnabled(HasMore());
}

// How far the content reaches over the view, wherever the layout has put its beginning.
bool ScrollViewReadMoreArrow::HasMore() const {
    // Half a unit of overhang counts as none, so rounding doesn't make the arrow appear.
    constexpr float kNothing = 0.5f;
    const Rect view = scrollView->GetPanel().ClipRegion();
    const Bounds content = scrollView->ContentBounds();
    // `view.y` is the lower edge: with it at -300 and the content ending at -420, 120 are still
    // hidden.
    if (scrollView->movement == ScrollView::Movement::Vertical)
        return view.y - content.Min().y > extraOffset + kNothing;
    if (scrollView->movement != ScrollView::Movement::Horizontal)
        return false;
    return isNegativeMode ? view.x - content.Min().x > negativeOffset
                          : content.Max().x - view.x - view.width > extraOffset + kNothing;
}
