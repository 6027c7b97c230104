#pragma once
#include "models/card/CardInventoryInfo.h"
#include "ui/windows/WindowBase.h"

class UICardListCell;
class UICardParameters;

// A card before and after it was refined.
class UICardRefineResult : public WindowBase {
public:
    using Card = Norwend::Models::CardInventoryInfo;
    Bound<UICardListCell> cellBaseCard{"cellBaseCard"};
    Bound<UICardParameters> before{"before"}, after{"after"};

    static void Create(const Card& srcInfo, const Card& destInfo);
    void Setup(const Card& srcInfo, const Card& destInfo);

private:
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UICardRefineResult::OnClickClose};
};
