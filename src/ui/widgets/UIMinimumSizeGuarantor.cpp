/*
 * Each frame works out what the target lacks without its pad, and resizes the pad only on a
 * change.
 */
#include "UIMinimumSizeGuarantor.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Widget.h"

COMPONENT(UIMinimumSizeGuarantor);

void UIMinimumSizeGuarantor::OnFrame() {
    // With minimum 100, whole 100 and pad 30 the rest is 70, so the pad stays 30 instead of
    // falling to 0.
    const auto missing = [](float minimum, int whole, int pad) {
        return std::max(static_cast<int>(minimum - static_cast<float>(whole - pad)), 0);
    };
    const int width = missing(targetMinimumSize->x, targetWidget->Width(), padWidget->Width());
    const int height = missing(targetMinimumSize->y, targetWidget->Height(), padWidget->Height());
    if (width == padWidget->Width() && height == padWidget->Height())
        return;
    padWidget->SetSize(width, height);
    if (table)
        table->Reposition();
}
