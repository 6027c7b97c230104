#pragma once
#include "ui/windows/CommonPurchaseDialog.h"

class UIIcon;

namespace Norwend::Zoz {
class LotteryInfo;
}

// What a draw costs, and what the player has of that.
class LotteryPurchaseDialog : public CommonPurchaseDialog {
public:
    void SetUpLotteryPurchase(const Norwend::Zoz::LotteryInfo& info);

private:
    Bound<UIIcon> productIcon{"productIcon"}, costItemIcon{"costItemIcon"}, ownItemIcon{"ownItemIcon"};
    Bound<Label> productNameLabel{"productNameLabel"}, costLabel{"costLabel"}, ownCountLabel{"ownCountLabel"};
    Bound<Label> warningLabel{"warningLabel"}, classificationLabel{"classificationLabel"};
    BoundList<SceneObject> paymentRoots{"paymentRoots", 1};  // for stones that were paid for
    Bound<SceneObject> knownHeroNote{"knownHeroNote"};       // what becomes of somebody he has
    Setting<Color> normalColor{"normalColor", Color::White()}, shortColor{"shortColor", {1, 0, 0, 1}};  // of the cost
};
