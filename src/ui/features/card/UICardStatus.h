#pragma once
#include "core/NorwendBehaviour.h"
#include "models/card/CardInventoryInfo.h"

class CardBlessingIcon;
class Label;
class ProgressBar;
class UICardListCell;
class UICardParameters;
class UIFavoriteButton;

// One card with all that there is to know of it.
class UICardStatus : public NorwendBehaviour {
public:
    using Card = Shared<Norwend::Models::CardInventoryInfo>;

    Bound<SceneObject> notHaveCard{"notHaveCard"}, statusContainer{"statusContainer"};  // one of them is seen
    Bound<UICardListCell> cardCell{"cardCell"};
    Bound<Label> nameLabel{"nameLabel"}, levelLabel{"levelLabel"}, maxLevelLabel{"maxLevelLabel"};
    Bound<ProgressBar> expGauge{"expGauge"};
    Bound<UICardParameters> parameters{"parameters"};
    Bound<CardBlessingIcon> blessingIcon{"blessingIcon"};
    Bound<Label> mainBlessingTitleLabel{"mainBlessingTitleLabel"}, mainBlessingTextLabel{"mainBlessingTextLabel"},
        subBlessingTitleLabel{"subBlessingTitleLabel"}, subBlessingTextLabel{"subBlessingTextLabel"};
    Bound<UIFavoriteButton> favoriteButton{"favoriteButton"};

    void SetUp(const Card& info);  // null: there is none

private:
    void SetBlessing();
    void OnClickFavoriteButton();
    Routine ChangeFavorite(Card card);
    Handler onClickFavoriteButton_{"OnClickFavoriteButton", this, &UICardStatus::OnClickFavoriteButton};
    Card info_;
};
