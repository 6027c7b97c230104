#include "UIColosseumElixirGauge.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"

COMPONENT(UIColosseumElixirGauge);

bool UIColosseumElixirGauge::Spend(int cost) {
    if (nowCost_ + cost > MaxCost)
        return false;
    Show(nowCost_ + cost);
    return true;
}
void UIColosseumElixirGauge::Recover() {
    Show(std::max(nowCost_ - 1, 0));
}
void UIColosseumElixirGauge::Show(int nowCost) {
    nowCost_ = nowCost;
    const std::size_t grey = costGages.size() * static_cast<std::size_t>(nowCost) / MaxCost;
    for (std::size_t i = 0; i < costGages.size(); ++i)
        costGages[i].color = i < grey ? Color::Gray() : Color::White();
    costLabel->text = std::to_string(MaxCost - nowCost);
}
