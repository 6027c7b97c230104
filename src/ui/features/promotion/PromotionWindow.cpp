/*
 * Fills a window with one picture and with what a touch or a button does. The set-ups for a
 * subscription and a shop item go through Offer and show two buttons, while the one for a
 * promotion shows the bare picture. In these, SetDisplayType runs before texts and picture are
 * given, since it hides the one and empties the other. The picture arrives later through
 * pictureLoad_, and is enabled and sized only then.
 */
#include "PromotionWindow.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "masterdata/IconData.h"
#include "masterdata/PromotionData.h"
#include "masterdata/ShopTabLineUpItemData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/SubscriptionData.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/ScreenCover.h"
#include "ui/windows/WindowManager.h"

COMPONENT(PromotionWindow);

using namespace Norwend::Zoz;

void PromotionWindow::Show(Ptr<const NorwendData::PromotionData> data) {
    // The lambda holds its own copy of data, so it does not depend on the argument of Show still
    // being there when the window is ready.
    WindowManager::CreateAndOpen<PromotionWindow>(
        [=](PromotionWindow& window) { window.Setup(data, Callback<>(&window, &WindowBase::Close)); });
}

// ---- What it offers

void PromotionWindow::Setup(const std::string& positiveButtonText, const std::string& negativeButtonText,
                            const Callback<>& positive, const Callback<>& negative) {
    UIUtility::SetLabelText(positiveButtonLabel, positiveButtonText);
    UIUtility::SetLabelText(negativeButtonLabel, negativeButtonText);
    onClickPositive = positive;
    onClickNegative = negative;
    // A touch on the picture may have been set by an earlier set-up for a promotion; it must not
    // act beside the buttons.
    onClickScreen = {};
}

void PromotionWindow::Offer(const char* positiveKey, const Callback<>& positive) {
    // Must come before the texts: it empties the labels of both buttons, so the other order would
    // leave them blank.
    SetDisplayType(DisplayType::Two);
    Setup(TextOf(positiveKey), TextOf("DIC_SUBSCRIPTION_POPUP_CANCEL_BUTTON"), positive,
          Callback<>(this, &WindowBase::Close));
}

void PromotionWindow::Setup(Ptr<const NorwendData::SubscriptionData> data, const Callback<>& positive) {
    if (!data)
        return;
    Offer("DIC_SUBSCRIPTION_POPUP_OK_BUTTON", positive);
    // The shop item is only tested. Without it or the icon the two buttons are offered with no
    // picture.
    if (data->shopItem && data->popupIcon)
        LoadIconTexture(data->popupIcon->type, data->popupIcon->code);
}

void PromotionWindow::Setup(Ptr<const NorwendData::ShopTabLineUpItemData> data, const Callback<>& positive) {
    if (!data)
        return;
    Offer("DIC_OPEN_SHOP_FROM_POPUP", positive);
    if (data->announceIcon)
        LoadIconTexture(data->announceIcon->type, data->announceIcon->code);
}

void PromotionWindow::Setup(Ptr<const NorwendData::PromotionData> data, const Callback<>& onTouch) {
    if (!data)
        return;
    LieOverLoading(GetObject());
    SetDisplayType(DisplayType::Image);
    const auto parameter = [&](std::size_t place) {
        return place < data->parameters.size() ? std::string_view(data->parameters[place]) : std::string_view();
    };
    const auto type = ParseNumber<std::uint32_t>(parameter(0)), code = ParseNumber<std::uint32_t>(parameter(1));
    // Returns with the display type already changed, but with no picture asked for and the touch
    // callbacks as they were.
    if (!type || !code)
        return;
    const auto width = ParseNumber<float>(parameter(2)), height = ParseNumber<float>(parameter(3));
    // A size counts only when both sides can be read; with a width alone the picture keeps the
    // measures of its texture.
    if (width && height)
        LoadIconTexture(*type, *code, Size{*width, *height});
    else
        LoadIconTexture(*type, *code);
    onClickScreen = onClickNegative = onTouch;  // the back key does the same
}

void PromotionWindow::SetDisplayType(DisplayType type) {
    baseImage->SetEnabled(false);  // until its picture is there
    UIUtility::SetActive(imageGroup, type == DisplayType::Image);
    UIUtility::SetActive(buttonGroup, type != DisplayType::Image);
    UIUtility::SetActiveObjects(twoButtons, type == DisplayType::Two);
    UIUtility::SetActive(confirmButton, type == DisplayType::Confirm);
    for (auto* label : {&confirmButtonLabel, &positiveButtonLabel, &negativeButtonLabel})
        UIUtility::SetLabelText(*label, "");
}

// ---- The picture

void PromotionWindow::LoadIconTexture(std::uint32_t type, std::uint32_t code, std::optional<Size> size) {
    // The given size is applied after SetIconTexture, which sizes the image to the texture and
    // would otherwise overwrite it. Without a texture the image stays disabled.
    pictureLoad_ = LoadHandle<Texture>::Make(Callback<Shared<Texture>>(this, [this, size](Shared<Texture> texture) {
        SetIconTexture(texture);
        if (size)
            Resize(size->width, size->height);
    }));
    ResourcesManager::GetInstance().LoadIconTex({.type = type, .code = code}, pictureLoad_);
}

void PromotionWindow::SetIconTexture(const Shared<Texture>& texture) {
    if (!texture)
        return;
    baseImage->SetEnabled(true);
    baseImage->texture = texture;
    Resize(static_cast<float>(texture->Width()), static_cast<float>(texture->Height()));
}

void PromotionWindow::Resize(float width, float height) {
    // The fraction is cut before the minimum is applied. With a minimum width of 614, 300.9
    // becomes 300 and then 614, while 800.5 becomes 800.
    baseImage->SetSize(std::max(static_cast<int>(width), minWidth.Get()),
                       std::max(static_cast<int>(height), minHeight.Get()));
    baseImage->GetObject().SetLocalPose({});
}
