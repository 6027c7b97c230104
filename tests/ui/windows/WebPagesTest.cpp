#include "engine/Device.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/WebView.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"

TEST(PageText, KeepsTheWordsAndTheLinks) {
    EXPECT_EQ(PageText("<head><title>x</title></head><h1>News</h1>\n<p>1 &lt; 2 <script>bad()</script><b>bold</b></p>"
                       "<a class='x' href='/more?id=1'>More</a>",
                       "https://example.com/news/today"),
              "[b]News[/b]\n\n1 < 2 bold\n[url=https://example.com/more?id=1][u]More[/u][/url]");
    EXPECT_EQ(PageText("<a href=\"next\">go<", "https://example.com/news/today"),
              "[url=https://example.com/news/next][u]go");
}

TEST(PageText, OnlyAddressesOfTheWebArePages) {
    const auto address = WebAddress::Of("HTTPS://user@Example.com:81/a/b?x=1%202&y#z");
    EXPECT_EQ(address.scheme + " " + address.host + " " + address.path, "https example.com /a/b");
    EXPECT_EQ(address.arguments, (std::map<std::string, std::string>{{"x", "1 2"}, {"y", ""}}));
    for (const char* other : {"file:///etc/passwd", "javascript:alert(1)", "https://", "", "example.com"})
        EXPECT_FALSE(WebAddress::Of(other).IsPage()) << other;
}

class WebPagesTest : public WindowGame {
protected:
    const MasterData data{R"({"GameSettings": {
        "WEBVIEW_PATH_SHIPPING": ["http://127.0.0.1:9/s/"], "WEBVIEW_PATH_SHIPPING_UNFIXED": ["http://127.0.0.1:9/u/"],
        "WEBVIEW_PATH_HELP": ["help"], "WEBVIEW_PATH_INGAME": ["ingame"], "WEBVIEW_IN_GAME_ADD_PATH": ["?game=1"]}})"};
};

TEST_F(WebPagesTest, EachPageOfTheGameHasItsAddress) {
    using Type = UIWebViewUrlType;
    const struct {
        Type type;
        const char *added, *url;
        bool isInGame;
    } cases[] = {{Type::TopPage, "", "http://127.0.0.1:9/s/top?game=1", true},
                 {Type::Info, "", "http://127.0.0.1:9/u/ingame", false},
                 {Type::ColosseumMap, "/x", "http://127.0.0.1:9/u/help/duel-colosseum/x#help6", false},
                 {Type::DuelTournament, "", "http://127.0.0.1:9/s/event/duel-tournament2020", false},
                 {Type::NorwendBattle, "", "http://127.0.0.1:9/u/help/kvb", false},
                 {Type::None, "x", "http://127.0.0.1:9/s/x?game=1", true}};
    for (const auto& c : cases)
        EXPECT_EQ(UIWebView::GetUrl(c.type, c.added, c.isInGame), c.url);
}

TEST_F(WebPagesTest, OnlyPagesOfTheGameOpenTheBrowser) {
    const Device::Fixed device({});
    const std::string message = "game://openurl?scheme=https&hostpath=example.com/shop";
    const auto tapLink = [&](const std::string& page, const std::string& link) {
        UIWebViewWindow::OpenWindow(page);
        Wait(0.5f);
        const auto window = WindowManager::GetWindow<UIWebViewWindow>(WindowIndex::WebViewWindow);
        auto& view = *window->webView->webViewComponent;
        while (view.pageLabel->text == "...")
            Frames();  // nobody answers there
        view.pageLabel->text = "[url=" + link + "]" + std::string(5000, 'x') + "[/url]";
        Frames();
        Tap(view.page->GetObject());
        EXPECT_EQ(view.Address(), WebAddress::Of(link).IsPage() ? link : page);
        if (view.Address() == link)
            Press("WebView.OpenInBrowser");
        Press("UIWebViewWindow.OnClickClose");
        Wait(0.5f);
        EXPECT_FALSE(WindowManager::GetWindow(WindowIndex::WebViewWindow));
    };
    tapLink("http://elsewhere.invalid/", message);
    tapLink("http://127.0.0.1:9/s/top", "game://openurl?scheme=file&hostpath=/etc/passwd");
    tapLink("http://127.0.0.1:9/s/top", "game://openurl?scheme=https");
    tapLink("http://127.0.0.1:9/s/top", "file:///etc/passwd");
    EXPECT_TRUE(Device::Wanted().openedUrls.empty());
    tapLink("http://127.0.0.1:9/s/top", message);
    tapLink("http://127.0.0.1:9/s/top", "http://127.0.0.1:9/s/next");
    EXPECT_EQ(Device::Wanted().openedUrls,
              (std::vector<std::string>{"https://example.com/shop", "http://127.0.0.1:9/s/next"}));
}
