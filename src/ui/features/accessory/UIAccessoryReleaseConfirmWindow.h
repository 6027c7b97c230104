#pragma once
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Button;
class UIRequirementItemCell;

// What it costs to take an accessory off.
class UIAccessoryReleaseConfirmWindow : public WindowBase {
public:
    static void Create(std::int32_t rarity, const Callback<>& onConfirmed);

private:
    void Setup(std::int32_t rarity, const Callback<>& onConfirmed);
    void OnConfirmButtonClicked();
    void OnCloseButtonClicked() { Close(); }
    Bound<SceneObject> costItemGrid{"costItemGrid"};
    Bound<Button> confirmButton{"confirmButton"};
    Template<UIRequirementItemCell> costItemTemplate{"costItemTemplate"};
    using Me = UIAccessoryReleaseConfirmWindow;
    Handler onConfirm_{"OnConfirmButtonClicked", this, &Me::OnConfirmButtonClicked, Absent};
    BackHandler onClose_{"OnCloseButtonClicked", this, &Me::OnCloseButtonClicked};
    CellList<UIRequirementItemCell> costs_;
    Callback<> onConfirmed_;
};
