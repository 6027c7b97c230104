#include "WebView.h"

#include "ComponentType.h"
#include "Device.h"
#include "Interface.h"
#include "Label.h"
#include "Log.h"
#include "Panel.h"
#include "Scene.h"
#include "ScrollView.h"

COMPONENT(WebView);

static constexpr std::size_t kLongestPage = 1 << 20;

void WebView::Load(const std::string& url) {
    if (!WebAddress::Of(url).IsPage()) {
        Log::Warning("an address that is no web page was not opened");
        return;
    }
    if (!history_.empty())
        history_.resize(place_ + 1);
    history_.push_back(url);
    place_ = history_.size() - 1;
    Fetch();
}

void WebView::Go(int step) {
    const auto wanted = place_ + static_cast<std::size_t>(step);  // a step below the first one wraps round
    if (wanted >= history_.size())
        return;
    place_ = wanted;
    Fetch();
}

void WebView::Fetch() {
    request_.Abort();
    request_ = HttpRequest::Get(Address(), {.timeoutSeconds = 30, .sizeLimit = kLongestPage});
    addressLabel->markup = false;
    addressLabel->text = Address();
    pageLabel->text = "...";
}

void WebView::OnFrame() {
    if (!request_ || !request_.IsDone())
        return;
    pageLabel->text = request_.HasFailed() ? request_.Error() : PageText(request_.Bytes(), Address());
    request_ = {};
    if (auto* view = page->GetObject().Find<ScrollView>())
        view->ResetPosition();
}

void WebView::OnShown() {
    Follow(Interface::onTap, &WebView::OnTap);
}

void WebView::OnHidden() {
    request_.Abort();
}

void WebView::OpenInBrowser() {
    if (!Address().empty())
        Device::OpenUrl(Address());
}

void WebView::OnTap(SceneObject* touched) {
    if (touched != &page->GetObject())
        return;
    const std::string url = pageLabel->UrlAt(Vector2(Interface::TouchIn(GetScene().Root())));
    const auto address = WebAddress::Of(url);
    if (address.IsPage())
        Load(url);
    else if (!address.scheme.empty())
        onMessage.Raise(address);
}

void WebView::SetInsets(int top, int left, int bottom, int right) {
    const auto* root = InterfaceRoot::Above(GetObject());
    if (!root)
        return;
    const Vector2 screen = Display::Size();
    const Vector2 from = root->FromScreen({static_cast<float>(left), static_cast<float>(bottom)});
    const Vector2 to = root->FromScreen(screen - Vector2{static_cast<float>(right), static_cast<float>(top)});
    const Vector2 size{std::max(0.0f, to.x - from.x), std::max(0.0f, to.y - from.y)};
    const Vector2 middle = (from + to) / 2;
    page->GetObject().SetPosition(root->GetObject().ToWorld({middle.x, middle.y, 0}));
    page->clipOffset = Vector2();  // not scrolled any more
    page->SetClipRegion({}, size);
    pageLabel->SetWidth(static_cast<int>(size.x));
}
