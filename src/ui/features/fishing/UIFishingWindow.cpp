/*
 * Runs the main fishing window: it switches the field's fishing mode on and off, shows the
 * equipment, bait and experience, and opens the other fish windows. One flag, isOperationLock,
 * decides what may be done: while it is set, Close returns at once, the menus are slid out and the
 * wrapped buttons do nothing. Refresh can run at any time, since it reads the chosen equipment and
 * the inventory afresh. Models and the field report changes through the events followed in
 * OnShown.
 */
#include "UIFishingWindow.h"

#include "FishingLevel.h"
#include "UIFishingAreaRecordWindow.h"
#include "UIFishingCharacterWindow.h"
#include "UIFishingEquipmentWindow.h"
#include "UIFishingLevelInformationWindow.h"
#include "UIFishingRankingWindow.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "field/scene/FieldFishing.h"
#include "field/scene/FieldManager.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/FishExpData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/SHOP_CATEGORY.h"
#include "masterdata/TextOf.h"
#include "masterdata/Views.h"
#include "masterdata/lookups/Fishing.h"
#include "models/chat/ChatLogModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIFishingWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// ---- Its life

void UIFishingWindow::OnWake() {
    // Set on waking and not in Open, so opening the window again doesn't bring the notice back.
    notifyDisappearTimeLeft = GameSettingsHelper::FishingDisplayNotifyTime();
    tweenNotifyMsgRoot->SetEnabled(false);
}

void UIFishingWindow::Open() {
    // The player must stand still before fishing mode begins, so autopilot and walking end first.
    AutopilotManager::StopAndTell();
    FieldManager::ForceSelfMoveStop(true);
    // A lock left from an earlier use would block the buttons and Close.
    isOperationLock = false;
    Refresh();
    WindowBase::Open();
    if (const auto fishing = FieldFishing::GetInstance())
        fishing->ActivateFishingMode(true);
    SlideIn(true);
    // ToggleMenu flips the flag, so setting it first makes the window start with its menu closed.
    isOpenMenu = true;
    ToggleMenu();
}
void UIFishingWindow::Close() {
    // While a line is out or the shop is open the window stays, and fishing mode with it.
    if (isOperationLock)
        return;
    WindowBase::Close();
    if (const auto fishing = FieldFishing::GetInstance())
        fishing->ActivateFishingMode(false);
}
void UIFishingWindow::OnRemoved() {
    // Removal can come without Close, and the field must not be left in fishing mode.
    if (const auto fishing = FieldFishing::GetInstance())
        fishing->ActivateFishingMode(false);
}

void UIFishingWindow::OnShown() {
    // Called once by hand, because the events below only tell of later changes; OnUpdateFishExp at
    // the end is called for the same reason.
    OnUpdateChatNotification();
    auto& chat = ChatLogModel::GetChatLog();
    Follow(chat.WisperUpdated, &UIFishingWindow::OnUpdateChatNotification);
    Follow(chat.LogConfirmUpdated, &UIFishingWindow::OnUpdateChatNotification);
    if (const auto fishing = FieldFishing::GetInstance())
        Follow(fishing->onUpdateFishExp, &UIFishingWindow::OnUpdateFishExp);
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIFishingWindow::Refresh);
    OnUpdateFishExp();
}
void UIFishingWindow::OnFrame() {
    // Empty once the fade has begun, so the tween is started a single time.
    if (!notifyDisappearTimeLeft)
        return;
    *notifyDisappearTimeLeft -= Time::Delta();
    if (*notifyDisappearTimeLeft > 0)
        return;
    tweenNotifyMsgRoot->SetEnabled(true);
    notifyDisappearTimeLeft.reset();
}

// ---- While a line is out

void UIFishingWindow::SlideIn(bool isIn) {
    tweenMenuRoot->Play(isIn);
    tweenExpRoot->Play(isIn);
}
void UIFishingWindow::LockOperation() {
    isOperationLock = true;
    SlideIn(false);
    // Zero, not empty: the next OnFrame sees that the time is up and starts the fade. An empty
    // value would leave the notice standing.
    if (notifyDisappearTimeLeft)
        notifyDisappearTimeLeft = 0.0f;  // he has found out how it begins
}
void UIFishingWindow::UnLockOperation() {
    isOperationLock = false;
    SlideIn(true);
    // Bait may have been used up or bought while the window was locked.
    Refresh();
}

// ---- What it shows

void UIFishingWindow::Refresh() {
    auto& config = Config::GetGameConfig();
    if (const auto rod =
            FishingTableHelper::GetFishRodTableData(static_cast<std::uint64_t>(config.FishEquipmentRod.value())))
        iconFishingRod->Setup(*rod);
    else
        iconFishingRod->Clear();
    const auto code = static_cast<std::uint64_t>(config.FishEquipmentBait.value());
    const std::int32_t count = ItemInventoryModel::Get().GetPossessionCount(code);
    // A chosen bait with none left counts as no bait: at a count of 0 the icon is cleared, the
    // number hidden and the other hint shown.
    const auto bait = count > 0 ? FishingTableHelper::GetFishBaitTableData(code) : nullptr;
    objBaitCountRoot->SetActive(bait != nullptr);
    hintWithoutBait->SetActive(!bait);
    hintWithBait->SetActive(bait != nullptr);
    if (!bait)
        return iconFishingBait->Clear();
    iconFishingBait->Setup(*bait);
    labelBaitCount->text = FormatText(TextOf("DIC_CMN_NUMBER_FORMAT3"), count);
}

void UIFishingWindow::OnUpdateFishExp() {
    const auto fishing = FieldFishing::GetInstance();
    ShowFishingExperience(*currentFishExpRateLabel, *fishExpSlider);
    currentFishlevelLabel->text =
        FormatText(TextOf("DIC_CMN_LV_FORMAT"), OrEmpty(fishing ? fishing->CurrentFishExpData : nullptr).level);
}

void UIFishingWindow::OnUpdateChatNotification() {
    const auto& chat = ChatLogModel::GetChatLog();
    chatNotificationControler->SetVisible(chat.ShouldShowBadgeWhisper() || chat.ShouldShowBadgeAnyOne());
}

// ---- Buttons

void UIFishingWindow::ToggleMenu() {
    isOpenMenu = !isOpenMenu;
    // OnFinishMenu switches the closed menu off, so it must be active again before it can slide
    // in.
    tweenPositionMenu->GetObject().SetActive(true);
    tweenPositionMenu->Play(isOpenMenu);
}
// First what the menu has added, then all of it.
void UIFishingWindow::OnBack() {
    // While locked, this takes the Close branch, and Close refuses too; the back key then does
    // nothing.
    if (isOpenMenu && !isOperationLock)
        ToggleMenu();
    else
        Close();
}
void UIFishingWindow::OnFinishMenu() {
    // Reads the flag as it is now, so a menu opened again before its tween ended stays visible.
    tweenPositionMenu->GetObject().SetActive(isOpenMenu);
}

void UIFishingWindow::OnClickChat() {
    UIChatWindow::ToggleChatWindow();
}

void UIFishingWindow::ShowLibrary() {
    WindowManager::CreateAndOpen(WindowIndex::FishingAreaRecordWindow);
}
void UIFishingWindow::ShowRanking() {
    WindowManager::CreateAndOpen(WindowIndex::FishingRankingWindow);
}
template <bool isBait>
void UIFishingWindow::ShowEquipment() {
    const auto setUp = [this](UIFishingEquipmentWindow& window) {
        using Type = UIFishingEquipmentWindow::EquipmentType;
        // One body serves both buttons. The equipment window gets Refresh as its callback, so a
        // new choice can show here.
        window.SetUp(isBait ? Type::Bait : Type::Rod, {this, &UIFishingWindow::Refresh});
    };
    WindowManager::CreateAndOpen<UIFishingEquipmentWindow>({this, setUp});
}
void UIFishingWindow::ShowShop() {
    // The lock lasts until the shop closes, whose ActionOnClose undoes it.
    LockOperation();
    const auto setUp = [this](UIShopWindow& shop) {
        shop.SetUp(GameSettingsHelper::FishingShopCode(),
                   static_cast<std::uint32_t>(NorwendData::SHOP_CATEGORY::FISHING));
        shop.ActionOnClose = {this, [this](WindowBase& closed) {
                                  closed.ActionOnClose = {};
                                  UnLockOperation();
                              }};
    };
    WindowManager::CreateAndOpen<UIShopWindow>({this, setUp});
}
void UIFishingWindow::ShowHelp() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::Fishing));
}
void UIFishingWindow::ShowFishers() {
    WindowManager::CreateAndOpen(WindowIndex::FishingCharacterWindow);
}
void UIFishingWindow::ShowLevel() {
    WindowManager::CreateAndOpen(WindowIndex::FishingLevelInformationWindow);
}
