#pragma once
#include "WindowBase.h"

class UIWebView;
class WidgetWebView;

// A window with a web page. It is made anew for every opening.
class WebPageWindow : public WindowBase {
public:
    void Setup(const std::string& address) { url = address; }
    void Close() override;

protected:
    void Opened() override;
    void Closed() override;
    void OnClickClose();  // back to the window before
    virtual void ShowPage(const std::string& address) = 0;
    virtual void HidePage() = 0;
    std::string url;

private:
    BackHandler onClickClose_{"OnClickClose", this, &WebPageWindow::OnClickClose};
};

class UIWebViewWindow : public WebPageWindow {
public:
    Bound<UIWebView> webView{"webView"};
    static void OpenWindow(const std::string& url, const Callback<UIWebViewWindow&>& OnResult = {});
    void OfferWay(const Callback<>& way);  // to what the page tells of

private:
    void ShowPage(const std::string& address) override;
    void HidePage() override;
    void OnClickGo();
    Bound<SceneObject> goButton{"goButton", Absent};
    Callback<> way_;
    Handler onClickGo_{"OnClickGo", this, &UIWebViewWindow::OnClickGo, Absent};
};

// For pages with videos: the game is silent meanwhile.
class UIYoutubeWebViewWindow : public WebPageWindow {
public:
    Bound<WidgetWebView> webView{"webView"};
    static void OpenWindow(const std::string& url, const Callback<UIYoutubeWebViewWindow&>& OnResult = {});

private:
    void ShowPage(const std::string& address) override;
    void HidePage() override;
    void OnHidden() override { Unmute(); }
    void Unmute();
    void BackButton();
    void FowordButton();
    void BrowserButton();
    bool isMuted_ = false;
    Handler backButton_{"BackButton", this, &UIYoutubeWebViewWindow::BackButton};
    Handler forwardButton_{"FowordButton", this, &UIYoutubeWebViewWindow::FowordButton};
    Handler browserButton_{"BrowserButton", this, &UIYoutubeWebViewWindow::BrowserButton};
};
