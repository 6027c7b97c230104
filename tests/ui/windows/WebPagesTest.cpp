#include <httplib.h>
#undef FAR  // the tables have words like these
#undef STATUS

#include <atomic>
#include <thread>

#include "engine/AppFolders.h"
#include "engine/Codecs.h"
#include "engine/Device.h"
#include "engine/Label.h"
#include "engine/Movie.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "engine/WebView.h"
#include "tests/WaitFor.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"

TEST(WebAddress, OnlyAddressesOfTheWebArePages) {
    const auto address = WebAddress::Of("HTTPS://user@Example.com:81/a/b?x=1%202&y#z");
    EXPECT_EQ(address.scheme + " " + address.host + " " + address.path, "https example.com /a/b");
    EXPECT_EQ(address.arguments, (std::map<std::string, std::string>{{"x", "1 2"}, {"y", ""}}));
    for (const char* other : {"file:///etc/passwd", "javascript:alert(1)", "https://", "", "example.com"})
        EXPECT_FALSE(WebAddress::Of(other).IsPage()) << other;
}

TEST(WebAddress, LinksLeadOnFromTheirPage) {
    const std::string page = "https://example.com/news/today?id=1#top";
    const std::pair<const char*, const char*> cases[] = {{"next", "https://example.com/news/next"},
                                                         {"/more?id=2", "https://example.com/more?id=2"},
                                                         {"../a b", "https://example.com/a%20b"},
                                                         {"//other.com/x", "https://other.com/x"},
                                                         {"#help6", "https://example.com/news/today?id=1#help6"},
                                                         {"javascript:alert(1)", ""}};
    for (const auto& [link, url] : cases)
        EXPECT_EQ(WebAddress::Follow(link, page), url);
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

// A web server and a window that shows its pages.
class WebViewTest : public WebPagesTest {
protected:
    WebViewTest() {
        server_.Get("/moved", [this](const httplib::Request&, httplib::Response& answer) {
            answer.set_redirect(Url("/message", "localhost"));
        });
        server_.Get(".*", [this](const httplib::Request& request, httplib::Response& answer) {
            while (isHeldUp && request.path.ends_with(".jpg"))
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            const auto file = files.find(request.path);
            answer.status = file == files.end() ? 404 : 200;
            answer.set_content(file == files.end() ? "" : file->second, "text/html");
        });
        server_.set_keep_alive_max_count(1);  // so that stopping waits for nobody
        port_ = server_.bind_to_any_port("127.0.0.1");
        thread_ = std::thread([this] { server_.listen_after_bind(); });
        EXPECT_TRUE(WaitFor([this] { return server_.is_running(); }));  // before that it can't be stopped
    }
    ~WebViewTest() override {
        server_.stop();
        thread_.join();
    }

    std::string Url(const std::string& path, const std::string& host = "127.0.0.1") const {
        return "http://" + host + ":" + std::to_string(port_) + path;
    }
    WebView& Show(const std::string& url) {
        UIWebViewWindow::OpenWindow(url);
        Wait(0.5f);
        auto& view = *WindowManager::GetWindow<UIWebViewWindow>()->webView->webViewComponent.Get();
        WaitForPage(view);
        return view;
    }
    void WaitForPage(const WebView& view) {
        Frames();
        EXPECT_TRUE(WaitFor([&] { return !view.IsLoading(); }, [&] { Frames(); }));
    }
    void WaitForFilm(const WebView& view) {
        EXPECT_TRUE(WaitFor([&] { return view.film->GetState() != Movie::State::NotReady; }, [&] { Frames(); }));
    }
    void CloseWindow() {
        Press("UIWebViewWindow.OnClickClose");
        Wait(0.5f);
        EXPECT_FALSE(WindowManager::GetWindow(WindowIndex::WebViewWindow));
    }
    // A finger on what bears these words, or on the first film.
    void TapOn(const WebView& view, PagePart::Kind kind, std::string_view words = {}) {
        const PagePart* part = view.content->Shown()->Find(kind, words);
        ASSERT_TRUE(part) << words;
        const Rect place = view.content->PlaceOf(part->place);
        const Vector3 middle =
            view.content->GetObject().ToWorld({place.x + place.width / 2, place.y + place.height / 2, 0});
        const auto& root = ui.Get<InterfaceRoot>();
        Input::TouchBegins(0, root.ToScreen(Vector2(ui.ToLocal(middle))));
        Frames();
        Input::TouchEnds(0);
        Frames();
    }

    std::map<std::string, std::string> files;
    std::atomic<bool> isHeldUp{false};  // pictures are

private:
    httplib::Server server_;
    int port_ = 0;
    std::thread thread_;
};

using Kind = PagePart::Kind;

TEST_F(WebViewTest, PagesHaveStylesPicturesTablesAndLinks) {
    files = {{"/news/today",
              "<title>News &amp; more</title><link rel=stylesheet href=/style.css><h1>Hello</h1><img src=village.jpg "
              "width=240>"
              "<table><tr><td>left<td>right</table><p><a href=next>Go on</a><br>or stay<script>bad()</script>"},
             {"/news/village.jpg", Files::Read(AppFolders::Content() / "online" / "pictures" / "village.jpg")},
             {"/style.css", "@import 'more.css'; h1 { color: #123456 }"},
             {"/more.css", "td { background-color: #abcdef }"},
             {"/news/next", "<p>The next one"}};
    auto& view = Show(Url("/news/today"));
    const auto& page = *view.content->Shown();
    EXPECT_EQ(view.titleLabel->text, "News & more");
    ASSERT_TRUE(page.Find(Kind::Text, "Hello") && page.Find(Kind::Text, "left") && page.Find(Kind::Text, "right"));
    EXPECT_EQ(page.Find(Kind::Text, "Hello")->color, 0xFF123456);
    EXPECT_EQ(page.Find(Kind::Text, "left")->place.y, page.Find(Kind::Text, "right")->place.y);
    ASSERT_TRUE(page.Find(Kind::Text, "Go on") && page.Find(Kind::Text, "or stay"));
    EXPECT_LT(page.Find(Kind::Text, "Go on")->place.y, page.Find(Kind::Text, "or stay")->place.y);
    EXPECT_TRUE(std::any_of(page.parts.begin(), page.parts.end(),
                            [](const PagePart& part) { return part.kind == Kind::Plate && part.color == 0xFFABCDEF; }));
    const std::string picture = Url("/news/village.jpg");
    ASSERT_TRUE(page.Find(Kind::Picture, picture));
    EXPECT_EQ(page.Find(Kind::Picture, picture)->place.height * 960,
              page.Find(Kind::Picture, picture)->place.width * 448);
    EXPECT_EQ(view.content->pictures.at(picture)->Width(), 960);
    EXPECT_FALSE(page.Find(Kind::Text, "bad()"));

    TapOn(view, Kind::Text, "Go on");
    WaitForPage(view);
    EXPECT_EQ(view.Address(), Url("/news/next"));
    EXPECT_TRUE(view.content->Shown()->Find(Kind::Text, "The next one"));
    Press("WebView.GoBack");
    WaitForPage(view);
    EXPECT_FALSE(view.backButton->IsActive());
    EXPECT_TRUE(view.content->Shown()->Find(Kind::Text, "Hello"));
}

TEST_F(WebViewTest, PicturesMayStandInThePageItself) {
    const std::string village = Files::Read(AppFolders::Content() / "online" / "pictures" / "village.jpg");
    files = {{"/own", "<p>Here<img src='data:image/jpeg;base64," + Codecs::Base64Encode(village) +
                          "'><img src='data:image/png;base64,!!!!'><img src='data:text/html,no'>"}};
    const auto& view = Show(Url("/own"));
    ASSERT_EQ(view.content->pictures.size(), 1u);
    EXPECT_EQ(view.content->pictures.begin()->second->Width(), 960);
    EXPECT_TRUE(view.content->Shown()->Find(Kind::Picture));
}

TEST_F(WebViewTest, WhoReadsOnIsntTakenBackToTheAnchorByPictures) {
    std::string lines;
    for (int i = 0; i < 200; ++i)
        lines += "<p>line";
    files = {{"/long", "<img src=village.jpg>" + lines + "<h2 id=here>Here</h2>" + lines},
             {"/village.jpg", Files::Read(AppFolders::Content() / "online" / "pictures" / "village.jpg")}};
    for (const bool readsOn : {false, true}) {
        isHeldUp = true;
        UIWebViewWindow::OpenWindow(Url("/long#here"));
        Wait(0.5f);
        auto& view = *WindowManager::GetWindow<UIWebViewWindow>()->webView->webViewComponent.Get();
        ASSERT_TRUE(WaitFor([&] { return view.content->Shown(); }, [&] { Frames(); }));
        if (readsOn)
            view.page->GetObject().Get<ScrollView>().SetDragAmount(0, 0.9f, true);
        const float before = view.page->clipOffset->y;
        isHeldUp = false;
        WaitForPage(view);
        EXPECT_EQ(view.page->clipOffset->y == before, readsOn) << "else the anchor has moved down";
        CloseWindow();
    }
}

TEST_F(WebViewTest, WhoGoesBackIsWhereHeHadRead) {
    std::string lines;
    for (int i = 0; i < 200; ++i)
        lines += "<p>line";
    files = {{"/long", lines + "<h2 id=end>End</h2>"}, {"/next", lines}};
    for (const float place : {0.7f, 0.0f}) {
        auto& view = Show(Url("/long#end"));
        auto& scroll = view.page->GetObject().Get<ScrollView>();
        scroll.SetDragAmount(0, place, true);
        view.Load(Url("/next"));
        WaitForPage(view);
        EXPECT_NEAR(scroll.DragAmount().y, 0, 0.01f);
        view.GoBack();
        WaitForPage(view);
        EXPECT_NEAR(scroll.DragAmount().y, place, 0.01f);
        scroll.SetDragAmount(0, 0.4f, true);
        view.SetInsets(100, 300, 100, 300);  // as when somebody turns his phone
        WaitForPage(view);
        EXPECT_NEAR(scroll.DragAmount().y, 0.4f, 0.01f);
        CloseWindow();
    }
}

TEST_F(WebViewTest, OddPagesCanBeReadAllTheSame) {
    files = {{"/odd",
              "<style>@import '1.css'; div { height: 2000000000px; background-color: red }</style>"
              "<p>Lan<a href=nowhere></a>tern<div></div>"}};
    for (int i = 1; i < 12; ++i)  // styles that want further ones without end
        files["/" + std::to_string(i) + ".css"] = "@import '" + std::to_string(i + 1) + ".css';";
    const auto& view = Show(Url("/odd"));
    ASSERT_TRUE(view.content->Shown());
    EXPECT_TRUE(view.content->Shown()->Find(Kind::Text, "Lantern"));
    EXPECT_GT(view.content->LocalRect().height, 1e6f);
}

TEST_F(WebViewTest, FilmsPlayInTheirPlace) {
    files = {{"/films", "<p>One film: <video width=320 height=180><source src=film.mp4></video>"},
             {"/film.mp4", Files::Read(AppFolders::Content() / "online" / "movies" / "Start.mp4")}};
    auto& view = Show(Url("/films"));
    TapOn(view, Kind::Film);
    WaitForFilm(view);
    EXPECT_EQ(view.film->GetState(), Movie::State::Playing);
    const Rect film = PlaceOf(view.film->picture->GetObject()), whole = PlaceOf(view.content->GetObject());
    EXPECT_LT(film.width, whole.width);
    TapOn(view, Kind::Film);
    EXPECT_EQ(view.film->GetState(), Movie::State::Paused);
    CloseWindow();
}

TEST_F(WebViewTest, WhatCantBeShownSaysSo) {
    files = {
        {"/huge", std::string(9 << 20, 'x')}, {"/film.mp4", "no film"}, {"/films", "<video src=film.mp4></video>"}};
    for (const auto& [page, words] : {std::pair{"/nowhere", "404"}, {"/huge", "too large"}}) {
        const auto& view = Show(Url(page));
        EXPECT_TRUE(view.messageLabel->GetObject().IsActiveInHierarchy());
        EXPECT_NE(view.messageLabel->text->find(words), std::string::npos) << view.messageLabel->text.Get();
        EXPECT_EQ(view.titleLabel->text, "127.0.0.1");
        CloseWindow();
    }
    const auto& view = Show(Url("/films"));
    TapOn(view, Kind::Film);
    WaitForFilm(view);
    Frames();
    EXPECT_EQ(view.filmLabel->text, "This film can't be played.");
}

TEST_F(WebViewTest, OnlyPagesOfTheGameOpenTheBrowser) {
    const Device::Fixed device({});
    const auto tapLink = [&](const std::string& page, const std::string& link) {
        files["/message"] = "<a href='" + link + "'>link</a>";
        TapOn(Show(page), Kind::Text, "link");
        CloseWindow();
    };
    const std::string message = "game://openurl?scheme=https&hostpath=example.com/shop";
    tapLink(Url("/message", "localhost"), message);
    tapLink(Url("/moved"), message);  // to another host
    for (const char* bad :
         {"game://openurl?scheme=file&hostpath=/etc/passwd", "game://openurl?scheme=https", "file:///etc/passwd"})
        tapLink(Url("/message"), bad);
    EXPECT_TRUE(Device::Wanted().openedUrls.empty());
    tapLink(Url("/message"), message);
    Show(Url("/message"));
    Press("WebView.OpenInBrowser");
    EXPECT_EQ(Device::Wanted().openedUrls, (std::vector<std::string>{"https://example.com/shop", Url("/message")}));
}
