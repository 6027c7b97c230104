#pragma once
#include "UICardGrid.h"

class Button;

// The cards that the player is about to sell, and what he gets for them.
class UICardSell : public NorwendBehaviour {
public:
    using Cards = UICardGrid::Cards;
    Bound<UICardGrid> table{"table"};
    Bound<Label> sellPriceLabel{"sellPriceLabel"};
    Bound<Button> sellButton{"sellButton"};
    Setting<Color> normalSellPriceLabelColor{"normalSellPriceLabelColor"},
        overflowSellPriceLabelColor{"overflowSellPriceLabelColor", {1, 0, 0, 1}};

    void Setup(const Cards& cards);
    static std::uint64_t PriceOf(const Cards& cards);

private:
    void OnTapSell();
    Handler onTapSell_{"OnTapSell", this, &UICardSell::OnTapSell, Absent};
    Cards cards_;
};
