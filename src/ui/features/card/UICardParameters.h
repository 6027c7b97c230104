#pragma once
#include "engine/Component.h"

class Label;
class ProgressBar;

namespace Norwend::Models {
class CardInventoryInfo;
}

// The values of a card in their order, from hit points to magic defense, and what its bonus adds to each. Some layouts
// also have the bonus itself, and how far the card is refined.
class UICardParameters : public Component {
public:
    using Card = Norwend::Models::CardInventoryInfo;
    BoundList<Label> baseLabels{"baseLabels", 5}, plusLabels{"plusLabels", 5};
    Bound<Label> bonusLabel{"bonusLabel", Absent};
    Bound<ProgressBar> bonusGauge{"bonusGauge", Absent}, refineGauge{"refineGauge", Absent};
    Setting<Color> normalParamColor{"normalParamColor", Color::Black()},
        changedParamColor{"changedParamColor", {0, 0, 1, 1}};

    void Show(const Card& card) { Show(card, card); }
    void Show(const Card& card, const Card& before);  // what has grown since has another colour
};
