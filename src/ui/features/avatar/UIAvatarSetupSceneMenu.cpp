#include "UIAvatarSetupSceneMenu.h"

#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "field/managers/AvatarSetupBlockManager.h"
#include "field/scene/AvatarScene.h"
#include "field/scene/FieldScene.h"
#include "masterdata/TextOf.h"
#include "models/login/UserFlagModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAvatarSetupSceneMenu);

using namespace Norwend::Zoz;
using Norwend::Models::UserFlagKey;
using Norwend::Models::UserFlagModel;

static bool HasAvatar() {
    return UserFlagModel::GetCategory(UserFlagKey::CategorySnario)->GetValue(UserFlagKey::IndexAvatarCreated) != 0;
}

void UIAvatarSetupSceneMenu::OpenWindow(bool isAvatarCustom) {
    WindowManager::PerformedToCreateAndWindow<UIAvatarSetupSceneMenu>([=](UIAvatarSetupSceneMenu& window) {
        window.IsAvatarCustom = isAvatarCustom;
        window.Open();
    });
}
void UIAvatarSetupSceneMenu::Open() {
    WindowBase::Open();
    UIUtility::SetActive(backButtonObject, HasAvatar());
    UIUtility::SetLabelText(titleLabel, TextOf(IsAvatarCustom ? "DIC_AVATAR_SETUP_AVATAR_CUSTOM_TITLE"
                                                              : "DIC_AVATAR_SETUP_AVATAR_SELECT_TITLE"));
    UIUtility::SetLabelText(titleMessageLabel, TextOf(IsAvatarCustom ? "DIC_AVATAR_SETUP_AVATAR_CUSTOM_MESSAGE"
                                                                     : "DIC_AVATAR_SETUP_AVATAR_SELECT_MESSAGE"));
}

void UIAvatarSetupSceneMenu::OnFrame() {
    if (const auto manager = AvatarSetupBlockManager::GetInstance())
        manager->KeepAttentionToCamera(Time::Delta());
}
void UIAvatarSetupSceneMenu::OnClickBack() {
    if (HasAvatar())
        CommonDialogManager::Open_YesNo(TextOf("DIC_AVATAR_SETUP_CANCEL_DIALOG"),
                                        {this, [] {
                                             if (const auto scene = FieldScene::GetInstance())
                                                 scene->Avatars->FinishAvatarScene();
                                         }});
}
