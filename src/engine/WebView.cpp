#include "WebView.h"

#include "AppFolders.h"
#include "Background.h"
#include "Codecs.h"
#include "ComponentType.h"
#include "Device.h"
#include "Interface.h"
#include "Label.h"
#include "Log.h"
#include "Movie.h"
#include "Panel.h"
#include "PictureHead.h"
#include "Process.h"
#include "Scene.h"
#include "ScrollView.h"
#include "Texture.h"
#include "Until.h"

COMPONENT(WebView);

using Kind = PagePart::Kind;

// ---- The way from page to page

void WebView::Load(const std::string& url) {
    if (!WebAddress::Of(url).IsPage()) {
        Log::Warning("an address that is no web page was not opened");
        if (history_.empty())
            Tell("There is no page at this address.");
        return;
    }
    NotePlace();
    if (!history_.empty())
        history_.resize(place_ + 1);
    history_.push_back({url});
    place_ = history_.size() - 1;
    work_.Stop();
    work_ = Start(Open());
}

void WebView::Go(int step) {
    const auto wanted = place_ + static_cast<std::size_t>(step);  // a step below the first one wraps round
    if (wanted >= history_.size())
        return;
    NotePlace();
    place_ = wanted;
    work_.Stop();
    work_ = Start(Open());
}

void WebView::NotePlace() {
    if (const auto* view = page->GetObject().Find<ScrollView>(); view && content->Shown())
        history_[place_].read = view->DragAmount().y;
}

void WebView::OnShown() {
    Follow(Interface::onTap, &WebView::OnTap);
}

void WebView::OnHidden() {
    StopLoading();
}

void WebView::StopLoading() {
    request_.Abort();
    for (auto& [address, file] : std::exchange(loading_, {}))
        file.request.Abort();
    if (film) {
        film->Unload();
        film->GetObject().SetActive(false);
    }
}

void WebView::OpenInBrowser() {
    if (!Address().empty())
        Device::OpenUrl(Address());
}

void WebView::OnTap(SceneObject* touched) {
    const PagePart* part =
        touched == &page->GetObject() ? content->TappedAt(Vector2(Interface::TouchIn(GetScene().Root()))) : nullptr;
    if (!part)
        return;
    if (part->kind == Kind::Film)
        return PlayFilm(*part);
    const std::string url(content->Shown()->TextOf(part->link)), here = Address();
    const auto address = WebAddress::Of(url);
    const auto anchor = url.find('#');
    if (anchor != url.npos && url.substr(0, anchor) == here.substr(0, here.find('#'))) {
        history_[place_] = {url};
        LeadToPlace();
    } else if (address.IsPage()) {
        Load(url);
    } else if (!address.scheme.empty()) {
        onMessage.Raise(address);
    }
}

// ---- A page and what it wants. It comes from outside, so all of it has its limits.

static constexpr std::size_t kMostBytes = 8 << 20, kMostFiles = 60;
static constexpr int kSeconds = 30, kMostLayouts = 5;
static constexpr double kMostPixels = 32e6;

Routine WebView::Open() {
    StopLoading();
    if (backButton)
        backButton->SetActive(place_ > 0);
    if (forwardButton)
        forwardButton->SetActive(place_ + 1 < history_.size());
    Tell("Loading ...");
    titleLabel->text = "";
    files_.clear();
    pixels_ = 0;
    html_.clear();
    request_ = HttpRequest::Get(Address(), {.timeoutSeconds = kSeconds, .sizeLimit = kMostBytes});
    co_await Until([this] { return request_.IsDone(); });
    if (request_.HasFailed()) {
        Refuse("This page can't be shown: " + request_.Error() + ".");
        co_return;
    }
    std::string& address = history_[place_].address;  // another one may have answered
    const auto anchor = address.find('#');
    const std::string wanted = anchor == address.npos ? "" : address.substr(anchor);
    address = request_.Url();
    if (address.find('#') == address.npos)
        address += wanted;
    html_ = request_.TakeBytes();
    co_await LayOut();
}

static std::string Question(Vector2 size, const std::string& address, const std::string& html,
                            const std::map<std::string, std::string>& files) {
    const PageQuestion view{static_cast<int>(size.x / kPageZoom), static_cast<int>(size.y / kPageZoom)};
    std::string question;
    PackedTexts::Add(question, {reinterpret_cast<const char*>(&view), sizeof view});
    PackedTexts::Add(question, address);
    PackedTexts::Add(question, html);
    for (const auto& [name, file] : files) {
        PackedTexts::Add(question, name);
        PackedTexts::Add(question, file);
    }
    return question;
}

static std::future<std::shared_ptr<const WebPage::Content>> Read(Process::Task layout) {
    const auto done = std::make_shared<Process::Task>(std::move(layout));
    return Background::Run([done] { return WebPage::Content::Read(done->Answer()); });
}

// Its words come first; once there are pictures and further styles, it is laid out again.
Routine WebView::LayOut() {
    for (int i = 1;; ++i) {
        std::shared_ptr<const WebPage::Content> answer;
        try {
            Process::Task layout({AppFolders::Programs() / "pagelayout"}, Question(size_, Address(), html_, files_));
            co_await Until([&] { return layout.IsDone(); });
            auto reading = Read(std::move(layout));
            co_await Until([&] { return Background::IsReady(reading); });
            answer = reading.get();
        } catch (const std::runtime_error& error) {
            Log::Warning(std::string("a page can't be laid out: ") + error.what());
            Refuse("This page is too large or too intricate to be shown here.");
            co_return;
        }
        const bool wantsMore = i < kMostLayouts && Want(*answer);
        if (!wantsMore || !answer->Find(Kind::MissingStyle))
            Show(answer);
        if (!wantsMore)
            co_return;
        co_await Until([this] { return HasAllFiles(); });
    }
}

// "data:image/png;base64,iVBOR…": a picture in place of its address.
static std::string BytesWithin(const std::string& address) {
    constexpr std::string_view kMark = ";base64,";
    const auto mark = address.find(kMark);
    try {
        return mark == address.npos ? "" : Codecs::Base64Decode(std::string_view(address).substr(mark + kMark.size()));
    } catch (const CodecError&) {
        return "";
    }
}

bool WebView::Want(const WebPage::Content& answer) {
    for (const PagePart& part : answer.parts) {
        const bool isStyle = part.kind == Kind::MissingStyle;
        const std::string address(answer.TextOf(part.text));
        if ((!isStyle && part.kind != Kind::MissingPicture) || files_.contains(address))
            continue;
        files_[address] = "";
        if (files_.size() > kMostFiles)
            continue;
        if (!address.starts_with("data:"))
            loading_[address] = {
                HttpRequest::Get(address, {.timeoutSeconds = kSeconds, .sizeLimit = kMostBytes / (isStyle ? 16 : 2)}),
                isStyle};
        else if (std::string bytes = BytesWithin(address); !bytes.empty())
            loading_[address].bytes = std::move(bytes);
    }
    return !loading_.empty();
}

bool WebView::HasAllFiles() {
    for (auto file = loading_.begin(); file != loading_.end();)
        file = Take(file->first, file->second) ? loading_.erase(file) : std::next(file);
    return loading_.empty();
}

// False as long as it is on its way.
bool WebView::Take(const std::string& address, File& file) {
    constexpr int kLargest = 4096, kLargestShown = 2048;
    if (file.picture.valid()) {
        if (!Background::IsReady(file.picture))
            return false;
        try {
            PictureFile picture = file.picture.get();
            content->pictures[address] =
                Shared<Texture>::Make(picture.width, picture.height, std::move(picture.pixels));
        } catch (const std::runtime_error&) {  // its place stays empty
        }
        return true;
    }
    std::string bytes = std::move(file.bytes);
    if (bytes.empty()) {
        if (!file.request.IsDone())
            return false;
        if (file.request.HasFailed())
            return true;
        bytes = file.request.TakeBytes();
    }
    if (file.isStyle) {
        files_[address] = std::move(bytes);
        return true;
    }
    const auto head = PictureHead::Read(bytes);
    if (!head || std::max(head->width, head->height) > kLargest ||
        (pixels_ += static_cast<double>(head->width) * head->height) > kMostPixels)
        return true;
    files_[address] = std::to_string(head->width) + " " + std::to_string(head->height);
    file.picture = Background::Run([bytes = std::move(bytes)] { return PictureFile::Unpack(bytes, kLargestShown); });
    return false;
}

// ---- What the player sees

void WebView::Tell(const std::string& message) {
    content->pictures.clear();
    content->Show(nullptr, size_.x);
    messageLabel->GetObject().SetActive(true);
    messageLabel->text = message;
    if (auto* view = page->GetObject().Find<ScrollView>())
        view->ResetPosition();
}

void WebView::Refuse(const std::string& message) {
    titleLabel->text = WebAddress::Of(Address()).host;
    Tell(message);
}

void WebView::Show(std::shared_ptr<const WebPage::Content> answer) {
    const PagePart* title = answer->Find(Kind::Title);
    titleLabel->text = title ? std::string(answer->TextOf(title->text)) : WebAddress::Of(Address()).host;
    const bool isFirst = !content->Shown(), isLed = isFirst || page->clipOffset.Get() == led_;
    messageLabel->GetObject().SetActive(false);
    content->Show(std::move(answer), size_.x);
    if (auto* view = page->GetObject().Find<ScrollView>(); view && isFirst)
        view->ResetPosition();
    if (isLed)  // else the player has begun to read elsewhere
        LeadToPlace();
}

void WebView::LeadToPlace() {
    const auto& [address, read] = history_[place_];
    const auto sign = address.find('#');
    auto* view = page->GetObject().Find<ScrollView>();
    if (view && read) {
        view->SetDragAmount(0, *read, true);
        led_ = page->clipOffset;
        return;
    }
    if (sign == address.npos || !view)
        return;
    const std::string name = address.substr(sign + 1);
    if (name.empty())
        return view->ResetPosition();  // the top
    const PagePart* anchor = content->Shown()->Find(Kind::Anchor, name);
    if (!anchor)
        return;
    const Rect place = content->PlaceOf(anchor->place), whole = content->LocalRect();
    const float above = whole.y + whole.height - place.y - place.height;
    view->SetDragAmount(0, Maths::Clamp01(above / std::max(1.0f, whole.height - size_.y)), true);
    led_ = page->clipOffset;
}

void WebView::SetInsets(int top, int left, int bottom, int right) {
    const auto* root = InterfaceRoot::Above(GetObject());
    if (!root)
        return;
    NotePlace();
    const Vector2 screen = Display::Size();
    const Vector2 from = root->FromScreen({static_cast<float>(left), static_cast<float>(bottom)});
    const Vector2 to = root->FromScreen(screen - Vector2{static_cast<float>(right), static_cast<float>(top)});
    const Vector2 size{std::max(0.0f, to.x - from.x), std::max(0.0f, to.y - from.y)};
    const Vector2 middle = (from + to) / 2;
    page->GetObject().SetPosition(root->GetObject().ToWorld({middle.x, middle.y, 0}));
    page->clipOffset = led_ = Vector2();  // not scrolled any more
    page->SetClipRegion({}, size);
    messageLabel->SetWidth(static_cast<int>(size.x));
    content->GetObject().SetLocalPosition({-size.x / 2, size.y / 2, 0});
    if (bar) {
        constexpr int kWidth = 8;
        bar->GetObject().SetPosition(root->GetObject().ToWorld({to.x + 2 * kWidth, middle.y, 0}));
        bar->SetSize(kWidth, static_cast<int>(size.y));
    }
    if (content->Shown())
        LeadToPlace();
    if (std::exchange(size_, size) != size && !html_.empty()) {
        work_.Stop();
        work_ = Start(LayOut());
    }
}

// ---- Films

void WebView::PlayFilm(const PagePart& part) {
    const std::string address(content->Shown()->TextOf(part.text));
    if (!film || !WebAddress::Of(address).IsPage())
        return;
    const Rect place = content->PlaceOf(part.place);
    const Vector3 middle{place.x + place.width / 2, place.y + place.height / 2, 0};
    SceneObject& object = film->GetObject();
    if (object.IsActive() && object.LocalPosition() == middle && film->GetState() != Movie::State::Error) {
        film->IsPlaying() ? film->Pause() : film->UnPause();
        return;
    }
    object.SetActive(true);
    object.SetLocalPosition(middle);
    film->room = {place.width, place.height};
    film->Open(address);
}

void WebView::OnFrame() {
    if (!film || !film->GetObject().IsActive())
        return;
    const Movie::State state = film->GetState();
    if (filmLabel)
        filmLabel->text = state == Movie::State::NotReady ? "Loading ..."
                          : state == Movie::State::Error  ? "This film can't be played."
                                                          : "";
    if (state == Movie::State::EndReached)
        film->GetObject().SetActive(false);
}
