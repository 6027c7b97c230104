#pragma once
#include <array>

#include "core/NorwendBehaviour.h"
#include "core/constants/UIWebViewUrlType.h"
#include "engine/WebAddress.h"

class WebView;

// A page of the game's own site, in a fixed part of the screen.
class UIWebView : public NorwendBehaviour {
public:
    using UrlType = UIWebViewUrlType;

    Setting<Rect> viewInsets{"viewInsets", {10, 50, 10, 10}};  // left, top, right, bottom
    Bound<WebView> webViewComponent{"webViewComponent"};

    // The addresses that the servers have set.
    static std::string GetUrl(UrlType urlType, const std::string& customAddPath = {}, bool isAddInGameParam = true);
    static std::string GetUrl(const std::string& addUrl);
    static std::string GetWebviewPath(UrlType urlType);
    static std::string GetHelpPath(const std::string& additionalPath);
    static bool IsOfGame(const std::string& url);  // on one of the hosts that the servers have set

    void OpenWebView(const std::string& url);
    void CloseWebView();

    // A link may ask to show a page in the player's own browser.
    static std::string MessageToURLString(const std::map<std::string, std::string>& args, std::string& errorMessage);

private:
    void OnFrame() override;
    void OnReceivedMessage(const WebAddress& message);
    void Place();
    Vector2 screen_;  // for which the page has its place
};

// A page that takes the place of the widget on the same object.
class WidgetWebView : public Component {
public:
    Bound<WebView> webView{"webView"};

    void Open(const std::string& url);
    void Close();

private:
    void OnFrame() override;
    Routine OpenLater(std::string url);
    void Place();
    RoutineHandle openRoutine_;
    std::array<int, 4> insets_{};  // top, left, bottom, right
};
