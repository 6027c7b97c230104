/*
 * Declares the window that ends a levelling up; Create opens it and passes both states of the card
 * to SetUp.
 */
#pragma once
#include "models/card/CardInventoryInfo.h"
#include "ui/windows/WindowBase.h"

class Label;
class UICardListCell;
class UICardParameters;

// What a card has gained by its new experience.
class UICardLevelUpResultDialog : public WindowBase {
public:
    using Card = Norwend::Models::CardInventoryInfo;
    Bound<UICardListCell> cardCell{"cardCell"};
    Bound<Label> beforeLevelLabel{"beforeLevelLabel"}, beforeMaxLevelLabel{"beforeMaxLevelLabel"},
        afterLevelLabel{"afterLevelLabel"}, afterMaxLevelLabel{"afterMaxLevelLabel"};
    Bound<UICardParameters> before{"before"}, after{"after"};
    // For the new level: changedColor if it is higher than the old one, else normalColor.
    Setting<Color> normalColor{"normalColor"}, changedColor{"changedColor", {0, 0, 1, 1}};

    // Copies both cards, so the caller needn't keep them.
    static void Create(const Card& before, const Card& after);
    void SetUp(const Card& cardBefore, const Card& cardAfter);

private:
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UICardLevelUpResultDialog::OnClickClose};
};
