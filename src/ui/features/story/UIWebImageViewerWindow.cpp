#include "UIWebImageViewerWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Http.h"
#include "engine/Panel.h"
#include "engine/PictureHead.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "engine/Until.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIWebImageViewerWindow);

void UIWebImageViewerWindow::Show(const std::string& url) {
    WindowManager::CreateAndOpen<UIWebImageViewerWindow>(
        [url](UIWebImageViewerWindow& window) { window.LoadImage(url); });
}
void UIWebImageViewerWindow::LoadImage(const std::string& url) {
    UIUtility::SetActive(textureUITexture, false);
    UIUtility::SetActive(missingLabel, false);
    UIUtility::SetActive(loadingObject, true);
    Start(LoadTexture(url));
}

static Shared<Texture> Unpack(HttpRequest& request) {
    constexpr unsigned kLargest = 4096;
    if (request.HasFailed())
        return nullptr;
    std::string file = request.TakeBytes();
    const auto head = PictureHead::Read(file);
    if (!head || std::max(head->width, head->height) > kLargest)
        return nullptr;
    auto picture = Shared<Texture>::Make(std::move(file));
    return picture->Width() ? picture : nullptr;
}
Routine UIWebImageViewerWindow::LoadTexture(std::string url) {
    constexpr std::size_t kMostBytes = 16u << 20;
    constexpr float kBorder = 0.9f;
    HttpRequest request = HttpRequest::Get(url, {.timeoutSeconds = 30, .sizeLimit = kMostBytes});
    co_await Until([&] { return request.IsDone(); });
    const auto picture = Unpack(request);
    UIUtility::SetActive(loadingObject, false);
    UIUtility::SetActive(missingLabel, !picture);
    if (!picture)
        co_return;
    const Vector2 screen = GetObject().Get<Panel>().ViewSize();
    const auto width = static_cast<float>(picture->Width()), height = static_cast<float>(picture->Height());
    const float scale = kBorder * std::min(screen.x / width, screen.y / height);
    textureUITexture->texture = picture;
    textureUITexture->SetSize(static_cast<int>(width * scale), static_cast<int>(height * scale));
    UIUtility::SetActive(textureUITexture, true);
}

// It is made anew for the next picture.
void UIWebImageViewerWindow::Closed() {
    WindowBase::Closed();
    if (!IsOpen())
        WindowManager::Delete(WindowIndex::WebImageViewerWindow);
}
