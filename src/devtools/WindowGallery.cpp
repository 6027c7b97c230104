/*
 * Opens sample windows and dialogs, mostly one call for each click. What has to last a while runs
 * as a routine: the click method starts it and returns, and the routine waits and then cleans up.
 * OnWake has to run first, as it asks for the GalleryWorld on the parent and adds the listener for
 * the back button.
 */
#include "WindowGallery.h"

#include "GalleryWorld.h"
#include "engine/ComponentType.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommonPurchaseDialog.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/DefaultTemplates.h"
#include "ui/windows/FadeManager.h"
#include "ui/windows/Indicator.h"
#include "ui/windows/UIAndroidBackEventListener.h"
#include "ui/windows/UIMessageWindow.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/UISceneLoading.h"
#include "ui/windows/UIWarningMessageWindow.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

COMPONENT(WindowGallery);

void WindowGallery::OnWake() {
    // The parent is dereferenced unchecked, so this component can't sit on a root object.
    GalleryWorld::Require(*GetObject().GetParent());
    GetObject().Add<UIAndroidBackEventListener>();
}

// Twenty lines, to see how a dialog copes with long text. It is also what OnClickQuestion passes
// on as its handler.
void WindowGallery::OnClickMessage() {
    std::string text;
    for (int line = 1; line <= 20; ++line)
        text += "Line " + std::to_string(line) + " of a long message\n";
    CommonDialogManager::Open_Ok(text);
}

void WindowGallery::OnClickQuestion() {
    CommonDialogManager::Open_YesNo("Shall we go on?", {this, &WindowGallery::OnClickMessage});
}

void WindowGallery::OnClickCheckbox() {
    // Both handlers are left empty, so the answer has no effect here.
    CommonDialogManager::Open_CheckboxOkCancel("All of it will be sold.", "Don't ask again today", true, {}, {});
}

void WindowGallery::OnClickChoices() {
    std::vector<CommonDialog::Choice> choices;
    for (const char* place : {"To the harbour", "To the mountains", "To the market", "Home"})
        choices.push_back({place});
    CommonDialogManager::Open_MultipleButton(choices, {0, 8});
}

void WindowGallery::OnClickBanners() {
    std::vector<CommonDialog::BannerProvider> banners;
    for (const char* emblem : {"honor_emblemicon01", "honor_emblemicon02", "honor_emblemicon03"})
        banners.push_back({.bgSpriteName = emblem, .shouldAutoFitBG = true});
    CommonDialogManager::Open_MultipleBannerButton(banners, {0, 8});
}

void WindowGallery::OnClickPurchase() {
    // The dialog is filled in through a callback that gets the new object, as the caller doesn't
    // hold it.
    WindowManager::CreateAndOpen<CommonPurchaseDialog>(
        [](CommonPurchaseDialog& dialog) { dialog.CommmonStoneSetUp(300, Norwend::Zoz::LayerUtility::GuiFront, {}); });
}

void WindowGallery::OnClickWaiting() {
    Start(WaitForAWhile());
}

Routine WindowGallery::WaitForAWhile() {
    // Lives in the routine's own frame, so it outlasts the wait of two seconds and is destroyed
    // when the routine ends. As a local of OnClickWaiting it would be gone at once.
    CommunicationWaiting::Hold waiting;
    waiting.Begin();
    CommunicationWaiting::SetProgress(0.3f, "(Downloading...)");
    co_await Seconds(2);
}

void WindowGallery::OnClickFade() {
    Start(FadeOutAndIn());
}

Routine WindowGallery::FadeOutAndIn() {
    // Waits for the fade out to end before fading in, or the two would run at the same time.
    co_await FadeManager::FadeOutAndWait();
    co_await FadeManager::FadeInAndWait();
}

void WindowGallery::OnClickWindow() {
    WindowManager::CreateAndOpen(WindowIndex::MailMainWindow);
}

void WindowGallery::OnClickNotice() {
    UIMessageWindow::OpenMessageWindow("The first ship of the spring has come in.");
}

void WindowGallery::OnClickWarning() {
    UIWarningMessageWindow::OpenWarningMessageWindow("That can't be done now.", UIWarningMessageWindow::Type::Warning);
}

void WindowGallery::OnClickPopup() {
    UIOverflowPopup::CreateOverflowPopup(GetObject(), UIOverflowPopup::Type::ITEM_GET);
}

void WindowGallery::OnClickWebPage() {
    UIWebViewWindow::OpenWindow("https://example.com/");
}

void WindowGallery::OnClickIndicator() {
    // One button for both: the first click opens it, the next closes it.
    Indicator::IsOpened() ? Indicator::CloseWnd() : Indicator::OpenWnd("One moment");
}

void WindowGallery::OnClickLoading() {
    Start(LoadForAWhile());
}

Routine WindowGallery::LoadForAWhile() {
    auto& screen = MakeBuiltIn<UISceneLoading>(GetObject(), "UI/Parts_Common/Window/SceneLoading.prefab");
    screen.Open();
    screen.SetUp(UILoadingBase::GameSceneType::Title, UILoadingBase::GameSceneType::Field);
    // Full from the start, as nothing is really loaded; the screen just stays for three seconds.
    screen.SetProgress(1);
    co_await Seconds(3);
    // Made by this routine and so destroyed by it too.
    screen.GetObject().Destroy();
}
