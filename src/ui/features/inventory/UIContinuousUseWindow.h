#pragma once
#include "models/inventory/StackItemInventoryInfo.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UICountChooser;
class UIItemDataIcon;

// Asks how many of an item are used at once. Whoever opened it reads the answer when it closes.
class UIContinuousUseWindow : public WindowBase {
public:
    using Item = Norwend::Models::StackItemInventoryInfo;
    int UseCount = 0, TotalCount = 0, MaxCount = 0;
    bool Confirmed = false;

    // `remainingValue`: how much is wanted of what each item gives; 0: any.
    void Setup(const Shared<Item>& info, std::uint32_t useCountLimit, int remainingValue);
    void UpdateRemainingValue(const Item& info, int remainingValue);  // which may only become less

private:
    void Choose(int count);
    void OnChange(int count);
    void Answer(bool isConfirmed);
    void OnClickUseButton() { Answer(true); }
    void OnClickCancel() { Answer(false); }

    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> description{"description"}, itemName{"itemName"}, itemCount{"itemCount"};
    Bound<UICountChooser> useCount{"useCount"};
    Bound<Button> useButton{"OnClickUseButton"};
    using Me = UIContinuousUseWindow;
    Handler onUse_{"OnClickUseButton", this, &Me::OnClickUseButton};
    BackHandler onCancel_{"OnClickCancel", this, &Me::OnClickCancel};
};
