/*
 * Fits the column count to the panel's width once, on the first frame.
 */
#include "UITableColumnCountResizer.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Panel.h"
#include "engine/Widget.h"

COMPONENT(UITableColumnCountResizer);

void UITableColumnCountResizer::OnFirstFrame() {
    const float cell = table->padding->x + static_cast<float>(tableElement->Width());
    // A view 450 wide and cells of 100 give 4 columns.
    if (cell > 0)
        table->columns = std::max(1, static_cast<int>(panel->ViewSize().x / cell));
}
