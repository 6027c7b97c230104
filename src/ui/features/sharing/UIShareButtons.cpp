#include "UIShareButtons.h"

#include "UISnsOrisonDialog.h"
#include "engine/ComponentType.h"
#include "masterdata/TextOf.h"
#include "models/login/AccountModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIShareButtons);

using Norwend::Zoz::TextOf;

void UIShareButtons::SetUp(const std::string& title, const std::string& text) {
    title_ = title;
    text_ = text;
}

bool UIShareButtons::IsSharing(const SceneObject* touched) const {
    return isSharing_ || (touched && (touched->IsBelow(GetObject()) || touched->FindAbove<UIWebViewWindow>()));
}

// Who has no account there is told how to get one.
void UIShareButtons::OnClickOrison() {
    if (Norwend::Models::AccountModel::Get().IsOrisonSiteConnected)
        return Begin({});
    isSharing_ = true;
    WindowManager::CreateAndOpen(WindowIndex::InheritAnnoucementWindow, {},
                                 {this, [this](WindowBase& window) {
                                      window.ActionOnClosed = {this, &UIShareButtons::OnClosed};
                                  }});
}

void UIShareButtons::Begin(std::optional<SnsType> service) {
    if (!std::exchange(isSharing_, true))
        Start(Share(service));
}
Routine UIShareButtons::Share(std::optional<SnsType> service) {
    UIUtility::SetActive(buttons, false);
    co_await NextFrame();
    SharedPicture picture;
    try {
        picture = SharedPicture::Take();
    } catch (const std::runtime_error&) {
        CommonDialogManager::Open_Ok(TextOf("DIC_PHOTO_SAVE_FAILE"));
    }
    UIUtility::SetActive(buttons, true);
    isSharing_ = static_cast<bool>(picture.texture);
    if (!isSharing_)
        co_return;
    if (service)
        WindowManager::CreateAndOpen<UISnsConfirmDialog>({this, [=, this](UISnsConfirmDialog& dialog) {
                                                              dialog.SetUp(*service, picture, title_, text_);
                                                              dialog.ActionOnClosed = {this, &UIShareButtons::OnClosed};
                                                          }});
    else
        WindowManager::CreateAndOpen<UISnsOrisonDialog>({this, [=, this](UISnsOrisonDialog& dialog) {
                                                             dialog.SetUp(picture);
                                                             dialog.ActionOnClosed = {this, &UIShareButtons::OnClosed};
                                                         }});
}
void UIShareButtons::OnClosed(WindowBase& window) {
    window.ActionOnClosed = {};
    isSharing_ = false;
    OnShared();
}
