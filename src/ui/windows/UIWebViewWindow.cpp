#include "UIWebViewWindow.h"

#include "UIWebView.h"
#include "WindowManager.h"
#include "core/WindowIndex.h"
#include "engine/ComponentType.h"
#include "engine/Device.h"
#include "engine/WebView.h"
#include "sound/SoundManager.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Zoz::SoundManager;

COMPONENT(WebPageWindow);
COMPONENT(UIWebViewWindow);
COMPONENT(UIYoutubeWebViewWindow);

// ---- What both have in common

void WebPageWindow::Opened() {
    WindowBase::Opened();
    if (IsOpen())
        ShowPage(url);
}

void WebPageWindow::Close() {
    HidePage();
    WindowBase::Close();
}

void WebPageWindow::Closed() {
    WindowBase::Closed();
    if (ThisWindowIndex && !IsOpen())
        WindowManager::Delete(*ThisWindowIndex);
}

void WebPageWindow::OnClickClose() {
    Close();
    OpenPreviousWindow();
}

template <class T>
static void OpenPage(const std::string& url, const Callback<T&>& onResult) {
    WindowManager::PerformedToCreateAndWindow<T>([url, onResult](T& window) {
        window.Setup(url);
        window.Open();
        onResult(window);
    });
}

// ---- Pages of the game

void UIWebViewWindow::OpenWindow(const std::string& url, const Callback<UIWebViewWindow&>& OnResult) {
    OpenPage<UIWebViewWindow>(url, OnResult);
}

void UIWebViewWindow::ShowPage(const std::string& address) {
    webView->OpenWebView(address);
}
void UIWebViewWindow::HidePage() {
    webView->CloseWebView();
}
void UIWebViewWindow::OfferWay(const Callback<>& way) {
    way_ = way;
    UIUtility::SetActive(goButton, true);
}
void UIWebViewWindow::OnClickGo() {
    way_();
    Close();
}

// ---- Pages with videos

void UIYoutubeWebViewWindow::OpenWindow(const std::string& url, const Callback<UIYoutubeWebViewWindow&>& OnResult) {
    OpenPage<UIYoutubeWebViewWindow>(url, OnResult);
}

void UIYoutubeWebViewWindow::ShowPage(const std::string& address) {
    webView->Open(address);
    if (!std::exchange(isMuted_, true))
        SoundManager::Mute();
}
void UIYoutubeWebViewWindow::HidePage() {
    Unmute();
    webView->Close();
}

void UIYoutubeWebViewWindow::Unmute() {
    if (std::exchange(isMuted_, false))
        SoundManager::Unmute();
}

void UIYoutubeWebViewWindow::BackButton() {
    webView->webView->GoBack();
}
void UIYoutubeWebViewWindow::FowordButton() {
    webView->webView->GoForward();
}
void UIYoutubeWebViewWindow::BrowserButton() {
    Device::OpenUrl(url);
}
