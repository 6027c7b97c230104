#include "UIWebView.h"

#include "engine/ComponentType.h"
#include "engine/Device.h"
#include "engine/Interface.h"
#include "engine/WebView.h"
#include "masterdata/GameSettings.h"
#include "masterdata/GameSettingsHelper.h"

using Norwend::Zoz::GameSettings;
using Norwend::Zoz::GameSettingsHelper;

COMPONENT(UIWebView);
COMPONENT(WidgetWebView);

// ---- Addresses

namespace {

using UrlType = UIWebViewUrlType;

struct Page {
    UrlType type;
    const char* path;
    bool isHelp = false;
    bool isUnfixed = false;  // on the base address for pages that change
};
constexpr Page kPages[] = {
    {UrlType::TopPage, "top"},
    {UrlType::Info, "", false, true},
    {UrlType::CampaignInfo, "", false, true},
    {UrlType::HelpTop, "", true, true},
    {UrlType::EventPage, "cbt-event"},
    {UrlType::DailyBoss, "/hero-trial", true, true},
    {UrlType::DailyBossSchedule, "cbt-dailyboss"},
    {UrlType::Colosseum, "/duel-colosseum", true, true},
    {UrlType::ColosseumMap, "/duel-colosseum", true, true},
    {UrlType::TowerHelp, "/talonwisp-tower", true, true},
    {UrlType::Lottery, "lottery"},
    {UrlType::BPRankingHelp, "/bpranking", true, true},
    {UrlType::GuildMission, "guild-event"},
    {UrlType::NorwendParts, "norwendparts"},
    {UrlType::ColosseumEvent, "duel-colosseum-event"},
    {UrlType::War, "/war", true, true},
    {UrlType::Community, "community"},
    {UrlType::Enigma, "/enigma", true, true},
    {UrlType::DuelSchedule, "duel_schedule"},
    {UrlType::EnigmaSchedule, "enigma-schedule"},
    {UrlType::Arena, "/arena", true, true},
    {UrlType::Fishing, "/fishing", true, true},
    {UrlType::DuvarGuide, "devaz-guide"},
    {UrlType::DuelTournament, ""},
    {UrlType::NorwendBattle, "", false, true},
    {UrlType::QuestBoard, "quest_board"},
    {UrlType::ExplorerRank, "/explorer-rank", true},
};

const Page* FindPage(UrlType type) {
    const auto* page =
        std::find_if(std::begin(kPages), std::end(kPages), [&](const Page& p) { return p.type == type; });
    return page == std::end(kPages) ? nullptr : page;
}

std::string PathOf(UrlType type) {
    if (type == UrlType::Info || type == UrlType::CampaignInfo)
        return GameSettingsHelper::WebviewPathInGame();
    if (type == UrlType::DuelTournament)
        return GameSettings::Read("DUEL_TOURNAMENT_URL", 0, "event/duel-tournament2020");
    if (type == UrlType::NorwendBattle)
        return GameSettings::Read("KVB_HELP_URL", 0, UIWebView::GetHelpPath("/kvb"));
    const Page* page = FindPage(type);
    return !page ? "" : page->isHelp ? UIWebView::GetHelpPath(page->path) : page->path;
}

}  // namespace

std::string UIWebView::GetWebviewPath(UrlType urlType) {
    const Page* page = FindPage(urlType);
    return page && page->isUnfixed ? GameSettingsHelper::WebviewPathShippingUnfixedPage()
                                   : GameSettingsHelper::WebviewPathShipping();
}

std::string UIWebView::GetHelpPath(const std::string& additionalPath) {
    return GameSettingsHelper::WebviewPathHelp() + additionalPath;
}

std::string UIWebView::GetUrl(UrlType urlType, const std::string& customAddPath, bool isAddInGameParam) {
    std::string url = GetWebviewPath(urlType) + PathOf(urlType) + customAddPath;
    if (isAddInGameParam)
        url += GameSettingsHelper::WebviewInGameAddPath();
    return urlType == UrlType::ColosseumMap ? url + "#help6" : url;
}

std::string UIWebView::GetUrl(const std::string& addUrl) {
    return GameSettingsHelper::WebviewPathShipping() + addUrl + GameSettingsHelper::WebviewInGameAddPath();
}

bool UIWebView::IsOfGame(const std::string& url) {
    const auto address = WebAddress::Of(url);
    return address.IsPage() &&
           (address.host == WebAddress::Of(GameSettingsHelper::WebviewPathShipping()).host ||
            address.host == WebAddress::Of(GameSettingsHelper::WebviewPathShippingUnfixedPage()).host);
}

// ---- The page

void UIWebView::OpenWebView(const std::string& url) {
    webViewComponent->onMessage.Add(this, &UIWebView::OnReceivedMessage);
    webViewComponent->GetObject().SetActive(true);
    Place();
    webViewComponent->Load(url);
}

void UIWebView::Place() {
    screen_ = Display::Size();
    const auto* root = InterfaceRoot::Above(GetObject());
    const auto pixels = [&](float length) { return static_cast<int>(root ? length / root->PixelSize() : length); };
    const Rect& insets = viewInsets;
    webViewComponent->SetInsets(pixels(insets.y), pixels(insets.x), pixels(insets.height), pixels(insets.width));
}

void UIWebView::OnFrame() {
    if (screen_ != Display::Size() && webViewComponent->GetObject().IsActive())
        Place();
}

void UIWebView::CloseWebView() {
    webViewComponent->GetObject().SetActive(false);
}

// Only pages of the game may do so.
void UIWebView::OnReceivedMessage(const WebAddress& message) {
    std::string error;
    const std::string url = MessageToURLString(message.arguments, error);
    if (message.host == "openurl" && IsOfGame(webViewComponent->Address()) && WebAddress::Of(url).IsPage())
        Device::OpenUrl(url);
}

std::string UIWebView::MessageToURLString(const std::map<std::string, std::string>& args, std::string& errorMessage) {
    const auto get = [&](const char* name) {
        const auto found = args.find(name);
        return found == args.end() ? std::string() : found->second;
    };
    const std::string scheme = get("scheme"), hostpath = get("hostpath");
    if (!scheme.empty() && !hostpath.empty())
        return scheme + "://" + hostpath;
    errorMessage = "scheme:" + scheme + " hostpath:" + hostpath;
    return {};
}

void WidgetWebView::Open(const std::string& url) {
    webView->GetObject().SetActive(true);
    openRoutine_.Stop();
    openRoutine_ = Start(OpenLater(url));
}

Routine WidgetWebView::OpenLater(std::string url) {
    co_await NextFrame();  // by then the widget has its place
    Place();
    webView->Load(url);
}

void WidgetWebView::Place() {
    auto* widget = GetObject().Find<Widget>();
    const auto* root = InterfaceRoot::Above(GetObject());
    if (!widget || !root)
        return;
    const auto corners = widget->WorldCorners();
    const Vector2 screen = Display::Size();
    const Vector2 from = root->ToScreen(Vector2(root->GetObject().ToLocal(corners[0])));
    const Vector2 to = root->ToScreen(Vector2(root->GetObject().ToLocal(corners[2])));
    const std::array insets{static_cast<int>(screen.y - to.y), static_cast<int>(from.x), static_cast<int>(from.y),
                            static_cast<int>(screen.x - to.x)};
    if (std::exchange(insets_, insets) != insets)
        webView->SetInsets(insets[0], insets[1], insets[2], insets[3]);
}

void WidgetWebView::OnFrame() {
    if (webView->GetObject().IsActive() && !openRoutine_.IsRunning())
        Place();
}

void WidgetWebView::Close() {
    openRoutine_.Stop();
    webView->GetObject().SetActive(false);
}
