/*
 * Offers three accessory types as buttons, each ending in Choose, which reports the type and
 * closes the window. Setup has to store the callback before a button is clicked.
 */
#pragma once
#include "RecommendedAccessories.h"
#include "ui/windows/WindowBase.h"

// The player says how his Norwend shall fight, and gets the accessories for it.
class UINorwendBattleRecomendSelectWindow : public WindowBase {
public:
    void Setup(const Callback<RecomendAccessoryType>& onChosen) { onChosen_ = onChosen; }

private:
    void Choose(RecomendAccessoryType type);
    void OnClickLightAccessory() { Choose(RecomendAccessoryType::Light); }
    void OnClickHalfAccessory() { Choose(RecomendAccessoryType::Half); }
    void OnClickHeavyAccessory() { Choose(RecomendAccessoryType::Heavy); }
    // Leaves without calling onChosen_, so the caller hears nothing when the player backs out.
    void OnClickClose() { Close(); }

    using Me = UINorwendBattleRecomendSelectWindow;
    Handler onLight_{"OnClickLightAccessory", this, &Me::OnClickLightAccessory},
        onHalf_{"OnClickHalfAccessory", this, &Me::OnClickHalfAccessory},
        onHeavy_{"OnClickHeavyAccessory", this, &Me::OnClickHeavyAccessory};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    Callback<RecomendAccessoryType> onChosen_;
};
