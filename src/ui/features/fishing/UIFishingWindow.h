/*
 * Declares the fishing window, whose buttons are tied to methods by Handler members. Most of them
 * pass through UnlessLocked, so one flag holds back the whole menu while a line is out or the shop
 * is open. LockOperation and UnLockOperation are public, so the lock can be driven from outside
 * the window. The remaining state is the menu's open flag and the time left for the notice.
 */
#pragma once
#include "core/WindowIndex.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class ProgressBar;
class TweenAlpha;
class TweenPosition;
class UIItemDataIcon;
class UINotificationBadgeController;

// While it is open the player fishes. It has what hangs on the line, his level, and the way to all other windows about
// fish. Nothing but the chat can be reached while a line is out.
class UIFishingWindow : public WindowBase {
public:
    void Open() override;
    void Close() override;
    // The lock is a flag, not a count: one UnLockOperation ends it however often it was set.
    void LockOperation();
    void UnLockOperation();
    void Refresh();

private:
    void OnWake() override;
    void OnShown() override;
    void OnRemoved() override;
    void OnFrame() override;
    void SlideIn(bool isIn);
    void OnUpdateFishExp();
    void OnUpdateChatNotification();

    // Turns an action into a method without arguments that a Handler can hold. The flag is read at
    // the moment of the tap, and a tap during the lock is dropped, not kept for later.
    template <void (UIFishingWindow::*action)()>
    void UnlessLocked() {
        if (!isOperationLock)
            (this->*action)();
    }
    void ToggleMenu();
    void OnFinishMenu();
    void ShowLibrary();
    void ShowRanking();
    template <bool isBait>
    void ShowEquipment();
    void ShowShop();
    void ShowHelp();
    void ShowFishers();
    void ShowLevel();
    void OnClickChat();
    void OnClickClose() { Close(); }
    void OnBack();

    Bound<TweenPosition> tweenExpRoot{"tweenExpRoot"}, tweenMenuRoot{"tweenMenuRoot"},
        tweenPositionMenu{"tweenPositionMenu"};
    Bound<SceneObject> objBaitCountRoot{"objBaitCountRoot"}, hintWithoutBait{"hintWithoutBait"},
        hintWithBait{"hintWithBait"};
    Bound<UINotificationBadgeController> chatNotificationControler{"chatNotificationControler"};
    Bound<UIItemDataIcon> iconFishingRod{"iconFishingRod"}, iconFishingBait{"iconFishingBait"};
    Bound<Label> labelBaitCount{"labelBaitCount"}, currentFishlevelLabel{"currentFishlevelLabel"},
        currentFishExpRateLabel{"currentFishExpRateLabel"};
    Bound<ProgressBar> fishExpSlider{"fishExpSlider"};
    Bound<TweenAlpha> tweenNotifyMsgRoot{"tweenNotifyMsgRoot"};

    using Me = UIFishingWindow;
    Handler onClickMenu_{"OnClickMenu", this, &Me::UnlessLocked<&Me::ToggleMenu>};
    // Not wrapped: a menu that finishes closing during a lock must still be switched off.
    Handler onFinishMenu_{"OnFinishMenu", this, &Me::OnFinishMenu, Absent};
    Handler onClickFishLibrary_{"OnClickFishLibrary", this, &Me::UnlessLocked<&Me::ShowLibrary>};
    Handler onClickFishRanking_{"OnClickFishRanking", this, &Me::UnlessLocked<&Me::ShowRanking>};
    Handler onClickFishingRod_{"OnClickFishingRod", this, &Me::UnlessLocked<&Me::ShowEquipment<false>>};
    Handler onClickFishingBait_{"OnClickFishingBait", this, &Me::UnlessLocked<&Me::ShowEquipment<true>>};
    Handler onClickShop_{"OnClickShop", this, &Me::UnlessLocked<&Me::ShowShop>};
    Handler onClickHelp_{"OnClickHelp", this, &Me::UnlessLocked<&Me::ShowHelp>};
    Handler onClickCharaSelect_{"OnClickCharaSelect", this, &Me::UnlessLocked<&Me::ShowFishers>};
    Handler onClickExp_{"OnClickExp", this, &Me::UnlessLocked<&Me::ShowLevel>};
    // Chat is left unwrapped on purpose, so it answers during a lock. The close button needs no
    // wrapper, because Close checks the flag itself.
    Handler onClickChat_{"OnClickChat", this, &Me::OnClickChat};
    Handler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    BackHandler onBack_{"OnBack", this, &Me::OnBack, Absent};
    WhileShown screen_{this, {ScreenState::Hide3DUI, ScreenState::InvalidTouchCharacter, WindowIndex::FieldMenu}};

    std::optional<float> notifyDisappearTimeLeft;  // none once the notice fades
    // Open resets both, so neither carries over from an earlier use.
    bool isOpenMenu = false, isOperationLock = false;
};
