/*
 * Declares a window that shows a picture to be touched, or a picture with one button or two. Its
 * handlers only forward to three callbacks, which the Setup overloads fill and OnHidden empties,
 * so a window that is shown again has to be set up again first.
 */
#pragma once
#include "core/assets/ResourcesManager.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class Texture;
class TextureWidget;

namespace NorwendData {
struct PromotionData;
struct ShopTabLineUpItemData;
struct SubscriptionData;
}  // namespace NorwendData

// One picture that offers something. It can be touched itself, or has one button or two.
class PromotionWindow : public WindowBase {
public:
    // Image uses imageGroup. Confirm and Two share buttonGroup and differ in which of its buttons
    // are active.
    enum class DisplayType { Image, Confirm, Two };

    static void Show(Ptr<const NorwendData::PromotionData> data);  // closes with a touch

    // Does not choose the display type. Call SetDisplayType before it, as that empties the labels
    // filled here.
    void Setup(const std::string& positiveButtonText, const std::string& negativeButtonText,
               const Callback<>& onClickPositive, const Callback<>& onClickNegative);
    void Setup(Ptr<const NorwendData::SubscriptionData> data, const Callback<>& onClickPositive);
    void Setup(Ptr<const NorwendData::ShopTabLineUpItemData> data, const Callback<>& onClickPositive);
    void Setup(Ptr<const NorwendData::PromotionData> data, const Callback<>& onClickScreen);
    void SetDisplayType(DisplayType type);
    void Resize(float width, float height);

private:
    struct Size {
        float width, height;
    };
    void LoadIconTexture(std::uint32_t type, std::uint32_t code, std::optional<Size> size = {});
    void SetIconTexture(const Shared<Texture>& texture);
    void Offer(const char* positiveKey, const Callback<>& onClickPositive);
    void OnHidden() override {
        // Lets go of the load and of the callbacks, so that a hidden window keeps nothing of its
        // last offer.
        pictureLoad_ = nullptr;
        onClickPositive = onClickNegative = onClickScreen = {};
    }
    void OnClickPositive() { onClickPositive(); }
    void OnClickNegative() { onClickNegative(); }
    void OnClickScreen() { onClickScreen(); }

    Bound<TextureWidget> baseImage{"baseImage"};
    Bound<SceneObject> imageGroup{"imageGroup"}, buttonGroup{"buttonGroup"};  // for the bare picture; for buttons
    Bound<Label> positiveButtonLabel{"positiveButtonLabel"}, negativeButtonLabel{"negativeButtonLabel"},
        confirmButtonLabel{"confirmButtonLabel"};
    BoundList<Button> twoButtons{"twoButtons", 0};
    Bound<Button> confirmButton{"confirmButton"};
    // Resize applies these to each side on its own, so proportions are not kept: with the default
    // width and a lower minimum height, 300 by 400 becomes 614 by 400.
    Setting<int> minWidth{"minWidth", 614}, minHeight{"minHeight"};
    Handler onClickPositive_{"OnClickPositive", this, &PromotionWindow::OnClickPositive};
    // The back key arrives here too, which is why the set-up for a bare picture fills the negative
    // callback although no button is seen.
    BackHandler onClickNegative_{"OnClickNegative", this, &PromotionWindow::OnClickNegative};
    Handler onClickScreen_{"OnClickScreen", this, &PromotionWindow::OnClickScreen};

    Callback<> onClickPositive, onClickNegative, onClickScreen;
    Norwend::Zoz::LoadHandle<Texture> pictureLoad_;
};
