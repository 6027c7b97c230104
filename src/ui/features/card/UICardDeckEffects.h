#pragma once
#include "core/NorwendBehaviour.h"
#include "models/formation/BattleFormationCardInfo.h"

class Label;
class Sprite;
class UIElementIcon;

// What several cards of one attribute give.
class UICardAttributeBonusCell : public NorwendBehaviour {
public:
    BoundList<UIElementIcon> icons{"icons", 5};  // one for each card
    Bound<Label> titleLabel{"titleLabel"}, valueLabel{"valueLabel"};
    void SetUp(const Norwend::Models::CardAttributeBonus& bonus);
};

class UICardBlessingCell : public NorwendBehaviour {
public:
    Bound<Label> titleLabel{"titleLabel"}, textLabel{"textLabel"};
    void SetUp(const NorwendData::CardBlessingData& data);
};

// All that a deck gives to its team: sums of the cards' values, then sets of one attribute and blessings.
class UICardDeckEffects : public NorwendBehaviour {
public:
    using Deck = Norwend::Models::BattleFormationCardInfo;
    BoundList<Label> baseLabels{"baseLabels", 5}, plusLabels{"plusLabels", 5};  // from hit points to magic defense
    BoundList<Sprite> arrows{"arrows", 0};
    BoundList<UICardAttributeBonusCell> bonusCells{"bonusCells", 5};
    BoundList<UICardBlessingCell> blessingCells{"blessingCells", 5};
    Setting<std::string> strCViewArrowUp{"strCViewArrowUp", "status_Plusarrow"},
        strCViewArrowDown{"strCViewArrowDown", "status_Minusarrow"};
    Setting<Color> colorCViewParamUp{"colorCViewParamUp", {0, 0, 1, 1}},
        colorCViewParamDown{"colorCViewParamDown", {1, 0, 0, 1}};

    void Show(const Deck& deck);
    // With another card at that place, or none there: of the sums only those that change.
    void ShowAfter(const Deck& deck, int position, const Deck::Card& card);

private:
    void ShowLines(const Deck::Bonuses& bonuses, const Deck::Blessings& blessings);
};
