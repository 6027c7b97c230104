#pragma once
#include "UIAccessoryPicker.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;

// Which accessory a character wears in one of its places.
class UIAccessorySelectListWindow : public WindowBase {
public:
    using Accessory = UIAccessoryPicker::Accessory;
    using SelectEventHandler = Callback<const Accessory&>;  // null: the one that is there comes off
    void Setup(const UIAccessoryPicker::Accessories& candidates, const SelectEventHandler& onSelected);
    void Update(const UIAccessoryPicker::Accessories& candidates) { picker->Update(candidates); }

private:
    void OnChanged();
    void OnClickEquipButton();
    void OnReleaseButtonClicked() { onSelected_(nullptr); }
    void OnCloseButtonClicked() { Close(); }
    Bound<UIAccessoryPicker> picker{"picker"};
    Bound<Button> equipButton{"equipButton"};
    using Me = UIAccessorySelectListWindow;
    Handler onEquip_{"OnClickEquipButton", this, &Me::OnClickEquipButton, Absent},
        onRelease_{"OnReleaseButtonClicked", this, &Me::OnReleaseButtonClicked, Absent};
    BackHandler onClose_{"OnCloseButtonClicked", this, &Me::OnCloseButtonClicked};
    WhileShown screen_{this, {CharacterWindowPart::HideFilterButton, CharacterWindowPart::HideSortButton}};
    SelectEventHandler onSelected_;
};
