#include "UISnsConfirmDialog.h"

#include "app/SocialShareBridge.h"
#include "core/constants/SEID.h"
#include "core/input/ScreenInputController.h"
#include "devtools/DebugUIControl.h"
#include "engine/AppFolders.h"
#include "engine/ComponentType.h"
#include "engine/Device.h"
#include "engine/Label.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "engine/Sprite.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UISnsConfirmDialog);

using Norwend::Zoz::TextOf;

// ---- The picture

namespace {

struct WithoutSparks {  // of the tap that takes the picture
    WithoutSparks() : sparks(currentScene->Root().FindBelow<TapEffectController>()) {
        UIUtility::SetActive(sparks, false);
    }
    ~WithoutSparks() { UIUtility::SetActive(sparks, true); }
    const Ref<TapEffectController> sparks;
};

// Whatever a layout calls so: buttons, and hints for the player's finger.
class WithoutControls {
public:
    WithoutControls() { Hide(currentScene->Root()); }
    ~WithoutControls() {
        for (const auto& control : hidden_)
            UIUtility::SetActive(control, true);
    }

private:
    void Hide(SceneObject& object) {
        if (!object.IsActive())
            return;
        if (object.tag == "NotInPictures") {
            hidden_.emplace_back(object);
            return object.SetActive(false);
        }
        for (const auto& child : object.Children())
            Hide(*child);
    }
    std::vector<Ref<SceneObject>> hidden_;
};

}  // namespace

SharedPicture SharedPicture::Take() {
    const DebugUIControl::Hidden clean;
    const WithoutSparks calm;
    const WithoutControls plain;
    const auto file = AppFolders::Cache() / "shared.png";
    Screen::SaveShown(file);
    const std::string png = Files::Read(file);
    return {png, Shared<Texture>::Make(png)};
}
void SharedPicture::ShowIn(TextureWidget& widget) const {
    widget.texture = texture;
    widget.SetWidth(widget.Height() * texture->Width() / std::max(texture->Height(), 1));
}

// ---- The question

void UISnsConfirmDialog::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
}
void UISnsConfirmDialog::Close() {
    PlaySE(Sound::SEID::WindowClose);
    WindowBase::Close();
}
void UISnsConfirmDialog::SetUp(SnsType type, const SharedPicture& picture, const std::string& titleText,
                               const std::string& descriptionText) {
    type_ = type;
    picture_ = picture;
    title_ = titleText;
    description_ = descriptionText;
    picture.ShowIn(*screenShotTexture);
    titleLabel->text = TextOf(type == SnsType::Twitter ? "DIC_SNS_TWITTER_TITLE" : "DIC_SNS_FACEBOOK_TITLE");
    infoLabel->text = TextOf("DIC_SNS_SHARE_QUESTION");
    descriptionLabel->text = descriptionText;
}
void UISnsConfirmDialog::OnClickShare() {
    SocialShareBridge::StartShareIntent(type_ == SnsType::Twitter ? "com.twitter.android" : "com.facebook.katana",
                                        title_, description_, nullptr);
    Close();
}

// By the companion site, which has a page for the picture.
void UISnsConfirmDialog::OnClickPC() {
    Start(Upload());
}
Routine UISnsConfirmDialog::Upload() {
    waiting_.Begin();
    const CompanionSite::Form form(1, CompanionSite::Picture("image", picture_.png));
    co_await site_.Ask("/api/temporary_images", form);
    waiting_.End();
    if (site_.Last.IsSuccess())
        Device::OpenUrl(site_.Last.url);
    else
        CommonDialogManager::Open_Ok(site_.Last.message);
}
