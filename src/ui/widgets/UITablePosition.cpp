/*
 * Scrolls by a distance from the start, after stopping the spring and undoing the old offset.
 */
#include "UITablePosition.h"

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/ScrollView.h"

COMPONENT(UITablePosition);

void UITablePosition::ScrollPosition(float position) {
    scrollView->DisableSpring();
    scrollView->ResetPosition();
    scrollView->MoveRelative({0, position, 0});
}
void UITablePosition::ScrollPositionToCell(int index) {
    const auto& cells = table->GetObject().Children();
    // First cell at y 0, wanted one at -300: the view moves by 300; other indexes do nothing.
    if (index >= 0 && index < static_cast<int>(cells.size()))
        ScrollPosition(cells[0]->LocalPosition().y - cells[static_cast<std::size_t>(index)]->LocalPosition().y);
}
