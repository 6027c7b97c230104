/*
 * Ties the widgets and click handlers of one facility menu to the few methods that serve them.
 * Show and Hide bracket the time in which serial_ names a facility, and ShowBuildUp is the part of
 * Show that deals with the next level. The four use handlers differ only in the index they give to
 * Use, and each click is let through by TakePress, which keeps its state in pressedInFrame_.
 */
#pragma once
#include "FacilityEditPart.h"

class Button;
class FacilityObjectData;
class Label;
class SlidingPanel;
class Sprite;
class UINorwendPartsReinforcedMenu;
class UINotificationBadgeController;

// What can be done with the selected facility. There are two of them, so that one comes while the other one goes.
class FacilitySelectedMenu : public FacilityEditPart {
public:
    Bound<SlidingPanel> panel{"panel"};
    Bound<Button> SelectedMenuBuildUpButton{"SelectedMenuBuildUpButton"},
        SelectedMenuMoveButton{"SelectedMenuMoveButton"};

    void Show(const FacilityObjectData& facility);
    void Hide();
    std::uint32_t Serial() const { return serial_; }  // of the facility that it is shown for; 0: none
    Button* GetSelectedMenuUseButton(std::size_t index) const;

private:
    void ShowBuildUp(const FacilityObjectData& facility);
    // Not a mere question: a true answer spends the press of this frame, so a handler must ask
    // just once.
    bool TakePress();
    // The index is both the button's place and the place in the list of FacilityUse::Of; one
    // beyond that list does nothing.
    void Use(std::size_t index);
    void OnSelectedMenuClickUse() { Use(0); }
    void OnSelectedMenuClickUseSecondaryButton() { Use(1); }
    void OnSelectedMenuClickUseTertiaryButton() { Use(2); }
    void OnSelectedMenuClickUseFourthButton() { Use(3); }
    void OnSelectedMenuClickBuildUp();
    void OnSelectedMenuClickInfo();
    void OnSelectedMenuClickBack();
    void OnSelectedMenuClickMove();
    void OnSelectedMenuClickStore();
    void OnSelectedMenuClickReplace();

    Bound<Label> SelectedFacilityNameLabel{"SelectedFacilityNameLabel"};
    // Four lists side by side: entry 2 of each belongs to the third button. Their length has to
    // match the four use handlers above, so a fifth use needs a change in both.
    BoundList<Button> useButtons{"useButtons", 4};
    BoundList<Sprite> useSprites{"useSprites", 4};
    BoundList<Label> useLabels{"useLabels", 4};
    BoundList<SceneObject> useLocks{"useLocks", 4};
    Bound<SceneObject> SelectedMenuBuildUpLockObject{"SelectedMenuBuildUpLockObject"},
        SelectedMenuStoreButton{"SelectedMenuStoreButton"}, replaceButton{"replaceButton"},
        highestLevelHint{"highestLevelHint"};
    Bound<UINotificationBadgeController> SelectedMenuBuildupButtonNotificationController{
        "SelectedMenuBuildupButtonNotificationController"};
    Bound<UINorwendPartsReinforcedMenu> ReinforcedEditMenu{"ReinforcedEditMenu", Absent};  // while it is busy
    std::uint32_t serial_ = 0;
    // Starts below a frame count that runs from 0 upwards, so the very first press differs from it
    // and passes.
    std::int64_t pressedInFrame_ = -1;

    using Me = FacilitySelectedMenu;
    Handler onUse_{"OnSelectedMenuClickUse", this, &Me::OnSelectedMenuClickUse, Absent},
        onUse2_{"OnSelectedMenuClickUseSecondaryButton", this, &Me::OnSelectedMenuClickUseSecondaryButton, Absent},
        onUse3_{"OnSelectedMenuClickUseTertiaryButton", this, &Me::OnSelectedMenuClickUseTertiaryButton, Absent},
        onUse4_{"OnSelectedMenuClickUseFourthButton", this, &Me::OnSelectedMenuClickUseFourthButton, Absent},
        onBuildUp_{"OnSelectedMenuClickBuildUp", this, &Me::OnSelectedMenuClickBuildUp, Absent},
        onInfo_{"OnSelectedMenuClickInfo", this, &Me::OnSelectedMenuClickInfo, Absent},
        onBack_{"OnSelectedMenuClickBack", this, &Me::OnSelectedMenuClickBack, Absent},
        onMove_{"OnSelectedMenuClickMove", this, &Me::OnSelectedMenuClickMove, Absent},
        onStore_{"OnSelectedMenuClickStore", this, &Me::OnSelectedMenuClickStore, Absent},
        onReplace_{"OnSelectedMenuClickReplace", this, &Me::OnSelectedMenuClickReplace, Absent};
};
