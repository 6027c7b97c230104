#include "UISnsPhotoModeWindow.h"

#include "UISnsOrisonDialog.h"
#include "app/SocialShareBridge.h"
#include "core/input/KeyInputTransfer.h"
#include "direction/cameras/CameraUtil.h"
#include "direction/cameras/FieldCameraControl.h"
#include "engine/AppFolders.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "field/scene/FieldKeys.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/ways/AutopilotManager.h"
#include "masterdata/TextOf.h"
#include "models/TheField.h"
#include "models/login/AccountModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"

COMPONENT(UIPhotoFilter);
COMPONENT(UISnsPhotoModeWindow);
COMPONENT(UISnsPhotoAutoMoveWindow);

using namespace Norwend::Zoz;

// ---- In and out of it

static bool CanBegin() {
    const auto scene = FieldScene::GetInstance();
    const auto self = Norwend::Models::TheField::Self();
    return scene && scene->InternalState() == FieldScene::InternalStateType::AreaScene && self;
}
void UISnsPhotoModeWindow::EnterPhotoMode() {
    if (CanBegin())
        WindowManager::CreateAndOpen(WindowIndex::SnsPhotoModeWindow);
}

void UISnsPhotoModeWindow::OnWake() {
    for (auto& button : filterButtons)
        button.onClick = {this, &UISnsPhotoModeWindow::OnClickFilter};
}
void UISnsPhotoModeWindow::Open() {
    if (IsPhotoMode() || !CanBegin())
        return;
    BeginPhotoMode();
    ShowShooting(true);
    WindowBase::Open();
}
void UISnsPhotoModeWindow::Close() {
    WindowManager::Close(WindowIndex::EmotionWindow);
    WindowBase::Close();
    EndPhotoMode();
}

void UISnsPhotoModeWindow::BeginPhotoMode() {
    AutopilotManager::StopAndTell();
    FieldManager::ForceSelfMoveStop(true);
    objSnsCamera = FieldManager::GetInstance()->Self->GetObject().AddChild("SnsCamera");
    hasCamera_ = true;
    refreshCount = 0;
    for (auto& button : filterButtons)
        UIUtility::SetActive(button.mark, true);
    if (auto* camera = CameraUtil::GetCameraControl()) {
        camEnable = std::exchange(camera->EnableInteractive, true);
        camera->SetTargetObject(objSnsCamera);
        if (auto* field = dynamic_cast<FieldCameraControl*>(camera))
            field->IsPhotoMode = true;
    }
}
void UISnsPhotoModeWindow::EndPhotoMode() {
    filters_.Reset();
    if (!std::exchange(hasCamera_, false))
        return;
    const auto self = Norwend::Models::TheField::Self();
    if (self && self->StateCtrl)
        self->StateCtrl->RequestStateEnd(
            Norwend::ObjectState::OBJECT_STATE::REACTION);  // the gesture was for the photo
    if (auto* camera = CameraUtil::GetCameraControl()) {
        camera->EnableInteractive = camEnable;
        camera->SetTargetObject(self ? &self->GetObject() : nullptr);
        if (auto* control = dynamic_cast<FieldCameraControl*>(camera))
            control->IsPhotoMode = false;
    }
    if (objSnsCamera)
        objSnsCamera->Destroy();
    objSnsCamera = nullptr;
}

void UISnsPhotoModeWindow::OnFrame() {
    if (isDuringCloseAnimation())
        return;
    if (!IsPhotoMode())  // the player's character has gone, and what the camera looked at
        return Close();
    if (++refreshCount >= refreshRate) {
        refreshCount = 0;
        filters_.Refresh();
    }
    const auto menu = WindowManager::GetWindow(WindowIndex::OthersPopupMenuWindow);
    const bool isKeyPressed =
        GetKeyOnHeatTime(FieldActionType::SnsPhotoMode) && !WindowManager::IsActiveWindow(WindowIndex::SnsOrisonDialog);
    if (isKeyPressed)
        ResetHeatTime();
    if (isKeyPressed || (WindowManager::IsActivedMenu() && !(menu && menu->IsOpen())))
        Close();
}

void UISnsPhotoModeWindow::OnClickFilter(PhotoFilters::FilterType type) {
    filters_.Toggle(type);
    for (auto& button : filterButtons)
        UIUtility::SetActive(button.mark, !filters_.IsOn(button.type));
}
void UISnsPhotoModeWindow::OnClickEmotion() {
    if (WindowManager::IsActiveWindow(WindowIndex::EmotionWindow))
        WindowManager::Close(WindowIndex::EmotionWindow);
    else
        WindowManager::CreateAndOpen(WindowIndex::EmotionWindow);
}

// The picture closes first, also by the back key.
void UISnsPhotoModeWindow::OnClickClose() {
    if (objRootSaveMode->IsActive())
        OnClickRetake();
    else
        Close();
}

// ---- The picture

void UISnsPhotoModeWindow::ShowShooting(bool isShooting) {
    UIUtility::SetActive(objRootPhotoMode, isShooting);
    UIUtility::SetActive(objRootSaveMode, !isShooting);
    UIUtility::EnableButton(btnSave, true);
}
void UISnsPhotoModeWindow::OnClickPhoto() {
    Start(TakePhoto());
}
Routine UISnsPhotoModeWindow::TakePhoto() {
    UIUtility::SetActive(objRootPhotoMode, false);
    if (const auto gestures = WindowManager::GetWindow(WindowIndex::EmotionWindow)) {
        gestures->Close();
        UIUtility::SetActive(gestures, false);
    }
    co_await NextFrame();
    try {
        picture_ = SharedPicture::Take();
        constexpr int kUpright = 960, kWide = 540;
        screenShotTexture->SetHeight(Display::IsUpright() ? kUpright : kWide);
        picture_.ShowIn(*screenShotTexture);
        ShowShooting(false);
    } catch (const std::runtime_error& mistake) {
        Log::Warning(mistake.what());
        ShowShooting(true);
        CommonDialogManager::Open_Ok(TextOf("DIC_PHOTO_SAVE_FAILE"));
    }
}

void UISnsPhotoModeWindow::OnClickSave() {
    UIUtility::EnableButton(btnSave, false);
    try {
        const auto file = FieldKeys::SavePicture(picture_.png);
        CommonDialogManager::Open_Ok(TextOf("DIC_PHOTO_SAVE_SUCCESS") + "\n" + file.parent_path().string());
    } catch (const std::exception& mistake) {
        Log::Warning(mistake.what());
        UIUtility::EnableButton(btnSave, true);
        CommonDialogManager::Open_Ok(TextOf("DIC_PHOTO_SAVE_FAILE"));
    }
}
void UISnsPhotoModeWindow::OnClickTwitter() {
    SocialShareBridge::StartShareIntent("com.twitter.android", "", "", picture_.texture);
}
void UISnsPhotoModeWindow::OnClickFacebook() {
    SocialShareBridge::StartShareIntent("com.facebook.katana", "", "", picture_.texture);
}
void UISnsPhotoModeWindow::OnClickOrison() {
    if (!Norwend::Models::AccountModel::Get().IsOrisonSiteConnected)
        return WindowManager::CreateAndOpen(WindowIndex::InheritAnnoucementWindow);
    WindowManager::CreateAndOpen<UISnsOrisonDialog>(
        [picture = picture_](UISnsOrisonDialog& dialog) { dialog.SetUp(picture); });
}

// ---- Walking without a display

// Whoever closes it wants the display, also on the next walk.
void UISnsPhotoAutoMoveWindow::Switch() {
    if (!WindowManager::IsActiveWindow(WindowIndex::SnsPhotoAutoMoveWindow))
        return WindowManager::CreateAndOpen(WindowIndex::SnsPhotoAutoMoveWindow);
    if (const auto autopilot = AutopilotManager::GetInstance())
        autopilot->IsUIDelete = false;
    WindowManager::Close(WindowIndex::SnsPhotoAutoMoveWindow);
}
