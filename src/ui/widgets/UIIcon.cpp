/*
 * Shows an IconData in two stages: UIIcon loads the prefab with the parts, then UIIconSettings
 * loads the textures of picture, frame and decoration into them. Set stores the data before
 * anything is requested, so a prefab that arrives later finds the newest data in OnLoadIcon. Once
 * the picture has come or is known to be missing, OnComplete hides the loading indicator and gives
 * the parts their sizes and depths. Clear drops parts and data, so the next Set needs the prefab
 * again.
 */
#include "UIIcon.h"

#include <sstream>

#include "MarkedPortrait.h"
#include "UIUtility.h"
#include "art/Icons.h"
#include "core/WindowIndex.h"
#include "engine/ComponentType.h"
#include "engine/Sprite.h"
#include "masterdata/StackItem.h"
#include "masterdata/lookups/Items.h"

COMPONENT(UIIconSettings);
COMPONENT(UIIcon);

using NorwendData::IconData;
using namespace Norwend::Zoz;

// ---- The picture

// Where the picture lies in the textures of a type: lines "L_12 X Y WIDTH HEIGHT", from the top left corner.
static std::optional<Rect> CutOutOf(std::uint32_t type, UIIconSettings::Size size) {
    const auto table = ResourceStore::Instance()->LoadResource<TextAsset>("UI/Parts_Icon/Atlas/CutOuts.txt");
    const std::string wanted = (size == UIIconSettings::Size::L ? "L_" : "S_") + std::to_string(type);
    std::istringstream words(table ? table->bytes : "");
    Rect rect;
    // Reading stops at the first entry that isn't a name with four numbers; whatever stands behind
    // it isn't found.
    for (std::string name; words >> name >> rect.x >> rect.y >> rect.width >> rect.height;)
        if (name == wanted)
            return rect;
    return std::nullopt;
}

template <class T>
static void Put(T& widget, const std::optional<Rect>& part, const Shared<Texture>& texture) {
    if (part)
        widget.textureRect = *part;
    widget.texture = texture;
}

void UIIconSettings::Show(Widget& widget, std::uint32_t type, Size size, Shared<Texture> texture) {
    widget.SetEnabled(true);
    const auto width = static_cast<float>(texture->Width()), height = static_cast<float>(texture->Height());
    auto part = CutOutOf(type, size);
    // The table counts pixels from the top, a texture rectangle runs from 0 to 1 from the bottom.
    // In a texture of 200 x 100, "L_12 50 10 100 40" gives x 0.25, y (100 - 10 - 40) / 100 = 0.5,
    // width 0.5 and height 0.4.
    if (part && width > 0)
        part = {part->x / width, (height - part->y - part->height) / height, part->width / width,
                part->height / height};
    if (auto* sprite = dynamic_cast<Sprite*>(&widget))
        Put(*sprite, part, texture);
    else if (auto* picture = dynamic_cast<TextureWidget*>(&widget))
        Put(*picture, part, texture);
}

Widget& UIIconSettings::PictureWidget() const {
    if (iconTexture)
        return *iconTexture;
    return *iconSprite;
}

void UIIconSettings::Load(const IconData& data, Size size, Widget& widget, Handle& handle, bool fallBack) {
    // The callback holds references to widget and handle, so both must outlive the request; the
    // callers pass parts and fields of this object.
    handle = Handle::Make(Callback<Shared<Texture>>(this, [=, this, &widget, &handle](Shared<Texture> texture) {
        if (texture) {
            constexpr int kLarge = 400;
            const auto* icon = GetObject().FindAbove<UIIcon>();
            const auto shown = MarkedPortrait::Of(*this, texture);
            // An iconWidth of 401 takes the large version, 400 doesn't. A picture that
            // MarkedPortrait has replaced is shown as it is.
            const bool isLarge = shown == texture && icon && icon->iconWidth > kLarge;
            Show(widget, data.type, size, isLarge ? Icons::Large(texture) : shown);
        } else if (fallBack && data.code != cEmptyIconCode) {
            // The second load reports OnComplete itself, hence the return. If the empty picture is
            // missing too, its code equals cEmptyIconCode, so it isn't asked for again.
            Load({.type = data.type, .code = cEmptyIconCode}, size, widget, handle, true);
            return;
        }
        // Frame and decoration are loaded without fallBack and don't report: the picture alone
        // decides when the icon is complete.
        if (fallBack)
            OnComplete();
    }));
    ResourcesManager::GetInstance().LoadIconTex(data, handle);
}

void UIIconSettings::Set(const IconData& data, Size size) {
    // Stays off until Show turns it on; IsLoading reads this very flag.
    PictureWidget().SetEnabled(false);
    Load(data, size, PictureWidget(), picture_, true);
    LoadOver(data.frame, size, frameTexture.Get(), frame_);
    LoadOver(data.decoration, size, decorationTexture.Get(), decoration_);
}

void UIIconSettings::LoadOver(std::uint64_t itemCode, Size size, TextureWidget* widget, Handle& handle) {
    // Done before the early returns, so that a late frame of the item before can't appear on one
    // that has none.
    handle = nullptr;
    if (!widget)
        return;
    widget->SetEnabled(false);
    const auto item = itemCode ? ItemTableHelper::GetStackItem(itemCode) : nullptr;
    if (item && item->icon)
        Load(*item->icon, size, *widget, handle, false);
}

void UIIconSettings::SetSize(int width, int height, int depth) {
    // The depth rises only for parts that exist: from 5 on, the picture gets 5, the frame 6 and
    // the decoration 7, or 6 where there is no frame.
    for (auto* widget :
         {&PictureWidget(), static_cast<Widget*>(frameTexture.Get()), static_cast<Widget*>(decorationTexture.Get())})
        if (widget) {
            widget->SetSize(width, height);
            widget->depth = depth++;
        }
}
void UIIconSettings::SetColor(const Color& color) {
    PictureWidget().color = color;
}
bool UIIconSettings::IsLoading() const {
    return !PictureWidget().IsEnabled();
}

// ---- The icon

void UIIcon::OnDefaultBuild() {
    GetObject().Require<Widget>().SetSize(iconWidth, iconHeight);
}

void UIIcon::Set(Ptr<const IconData> data) {
    isLoaded_ = false;
    if (data)
        Set(*data);
}

void UIIcon::Set(const IconData& data, const Callback<UIIconSettings&>& onLoadIconSettings) {
    // A copy, because the prefab may arrive after the caller's data is gone.
    data_ = std::make_shared<IconData>(data);
    onLoadIconSettings_ = onLoadIconSettings;
    if (loadingObject_) {
        loadingObject_->SetActive(true);
    } else if (!indicatorLoad_ || !indicatorLoad_->IsLoading()) {
        indicatorLoad_ = LoadHandle<Prefab>::Make(Callback<Shared<Prefab>>(this, &UIIcon::OnLoadIndicator));
        ResourcesManager::GetInstance().DataLoad(ResourceID::IconLoading, indicatorLoad_);
    }
    LoadIcon();
}

void UIIcon::LoadIcon() {
    isLoaded_ = true;
    if (settings_) {
        settings_->Set(*data_, size);
    } else if (!iconLoad_ || !iconLoad_->IsLoading()) {
        iconLoad_ = LoadHandle<Prefab>::Make(Callback<Shared<Prefab>>(this, &UIIcon::OnLoadIcon));
        ResourcesManager::GetInstance().DataLoad(ResourceID::Icon, iconLoad_);
    }
}

void UIIcon::OnLoadIndicator(Shared<Prefab> prefab) {
    if (!prefab || loadingObject_)
        return;
    loadingObject_ = prefab->Make(GetObject());
    UIUtility::SetLayer(loadingObject_, GetObject().layer);
    if (auto* sprite = loadingObject_->Find<Widget>()) {
        sprite->SetSize(std::min(sprite->Width(), iconWidth.Get()), std::min(sprite->Height(), iconHeight.Get()));
        sprite->depth = iconDepth + 1;
    }
    // The picture may be there before the indicator is, which then has to start hidden.
    loadingObject_->SetActive(IsLoading());
}

void UIIcon::OnLoadIcon(Shared<Prefab> prefab) {
    if (!prefab || settings_)
        return;
    settings_ = prefab->Make(GetObject()).Find<UIIconSettings>();
    if (!settings_)
        return;
    UIUtility::SetLayer(*settings_, GetObject().layer);
    // Connected before Set starts the loading, so that no completion is missed.
    settings_->OnComplete = Callback<>(this, &UIIcon::OnComplete);
    if (!data_)
        return;
    settings_->Set(*data_, size);
    CallOnce(onLoadIconSettings_, *settings_);
}

void UIIcon::OnComplete() {
    UIUtility::SetActive(loadingObject_, false);
    if (settings_)
        settings_->SetSize(iconWidth, iconHeight, iconDepth);
}

void UIIcon::Clear() {
    UIUtility::DeleteChildren(GetObject(), false);
    loadingObject_ = nullptr;
    settings_ = nullptr;
    data_ = nullptr;
    isLoaded_ = false;
}

void UIIcon::OnShown() {
    // Set with a null pointer keeps data_ but clears isLoaded_; showing the icon again then
    // reloads what it had.
    if (!isLoaded_ && data_)
        Set(IconData(*data_));
}
