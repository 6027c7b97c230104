// What windows want of the screen while they are shown.
#include "CommonDialogManager.h"
#include "WindowManager.h"
#include "direction/cameras/CameraUtil.h"
#include "field/scene/FieldScene.h"
#include "masterdata/StringTableHelper.h"
#include "models/enigma/EnigmaModel.h"

using Norwend::Zoz::FieldScene;

namespace {

using Users = std::vector<Ref<WindowBase>>;

// Each of them at most once; those that are gone are forgotten on the way.
void Use(Users& users, WindowBase* user, bool isUse) {
    std::erase_if(users, [&](const auto& other) { return !other || other == user; });
    if (isUse && user)
        users.emplace_back(user);
}

bool HasUsers(const Users& users) {
    return std::any_of(users.begin(), users.end(), [](const auto& user) { return bool(user); });
}

}  // namespace

void WindowManager::OnFrame() {
    for (const auto& [index, info] : TemporarilyHideWindowDic)
        info->OnUpdate();
    TemporarilyHide3DUI.OnUpdate();
    TemporarilyHideBattleUI.OnUpdate();
    if (isBlurred_ != IsEffectBlurEnabled())
        ApplyEffectBlur();  // a user was destroyed
}

// ---- Temporary hiding

TemporarilyHideWindowInfo& WindowManager::HideInfo(WindowIndex target) {
    auto& info = TemporarilyHideWindowDic[target];
    if (!info)
        info = TemporarilyHideWindowInfo::Make(target);
    return *info;
}

void WindowManager::SetTemporarilyHideWindow(WindowBase* user, WindowIndex target, bool isRegister, int param) {
    if (const auto manager = GetInstance())
        isRegister ? manager->HideInfo(target).Register(user, param)
                   : manager->HideInfo(target).Unregister(user, param);
}

void WindowManager::SetTemporarilyHideWindow(WindowBase* user, WindowTags tag, bool isRegister) {
    GetOpenedWindows(tag, {}, [&](WindowBase& window, WindowIndex index) {
        if (&window != user)
            SetTemporarilyHideWindow(user, index, isRegister);
    });
}

void WindowManager::ResetTemporarilyHideWindow(WindowIndex target, int param) {
    if (const auto manager = GetInstance())
        manager->HideInfo(target).Reset(param);
}

bool WindowManager::IsTemporarilyHidden(WindowIndex target, int param) {
    const auto manager = GetInstance();
    return manager && manager->TemporarilyHideWindowDic.contains(target) &&
           manager->HideInfo(target).IsRegistererd(param);
}

void WindowManager::RefreshTemporarilyHideWindow(WindowIndex target) {
    if (TemporarilyHideWindowDic.contains(target))
        HideInfo(target).RefreshAll();
}

void WindowManager::RefreshTemporarilyHideWindow(WindowIndex target, int param) {
    if (TemporarilyHideWindowDic.contains(target))
        HideInfo(target).Refresh(param);
}

// The record stays: this may come from what it does to its target.
void WindowManager::RemoveTemporarilyHideWindow(WindowIndex target) {
    if (!TemporarilyHideWindowDic.contains(target))
        return;
    HideInfo(target).ResetAll();
    if (const auto window = GetWindow(target); window && window->IsTemporarilyHidden())
        window->TemporirityDisplay(true);
}

void WindowManager::SetTemporarilyHide3DUI(WindowBase* user, bool isRegister, int categoryIndex) {
    if (const auto manager = GetInstance())
        isRegister ? manager->TemporarilyHide3DUI.Register(user, categoryIndex)
                   : manager->TemporarilyHide3DUI.Unregister(user, categoryIndex);
}

void WindowManager::SetTemporarilyHideBattleUI(WindowBase* user, bool isRegister, int categoryIndex) {
    if (const auto manager = GetInstance())
        isRegister ? manager->TemporarilyHideBattleUI.Register(user, categoryIndex)
                   : manager->TemporarilyHideBattleUI.Unregister(user, categoryIndex);
}

// ---- Blur

void WindowManager::SetEffectBlurUser(WindowBase* user, bool isUse) {
    const auto manager = GetInstance();
    if (!manager)
        return;
    Use(manager->effectBlurUserList, user, isUse);
    manager->ApplyEffectBlur();
    SetTemporarilyHide3DUI(user, isUse);
}

void WindowManager::SetEffectBlurForceOpenUser(WindowBase* user, bool isUse) {
    if (const auto manager = GetInstance()) {
        Use(manager->effectBlurForceOpenUserList, user, isUse);
        manager->ApplyEffectBlur();
    }
}

void WindowManager::IgnoreEffectBlurUser() {
    if (const auto manager = GetInstance()) {
        manager->ignoreEffectBlurUserList = manager->effectBlurUserList;
        manager->ApplyEffectBlur();
    }
}

void WindowManager::ClearIgnoreEffectBlurUserList() {
    if (const auto manager = GetInstance()) {
        manager->ignoreEffectBlurUserList.clear();
        manager->ApplyEffectBlur();
    }
}

bool WindowManager::IsEffectBlurEnabled() {
    const auto manager = GetInstance();
    if (!manager || HasUsers(manager->effectBlurForceOpenUserList))
        return false;
    const Users& ignored = manager->ignoreEffectBlurUserList;
    return std::any_of(manager->effectBlurUserList.begin(), manager->effectBlurUserList.end(), [&](const auto& user) {
        return user && std::find(ignored.begin(), ignored.end(), user) == ignored.end();
    });
}

void WindowManager::ApplyEffectBlur() {
    isBlurred_ = IsEffectBlurEnabled();
    CameraUtil::SetEffectBlurEnabled(isBlurred_);
}

// ---- Menus, touches of the world

void WindowManager::SetActivedMenu(WindowBase* user, bool isUse) {
    if (const auto manager = GetInstance())
        Use(manager->ActivedMenuList, user, isUse);
}

bool WindowManager::IsActivedMenu() {
    const auto manager = GetInstance();
    return manager && HasUsers(manager->ActivedMenuList);
}

void WindowManager::SetInvalidTouchCharacterWindow(WindowBase* user, bool isUse) {
    if (const auto manager = GetInstance())
        Use(manager->InvalidTouchCharacterWindowList, user, isUse);
}

bool WindowManager::InvalidTouchCharacter() {
    const auto manager = GetInstance();
    return manager && HasUsers(manager->InvalidTouchCharacterWindowList);
}

bool WindowManager::InvalidWarp() {
    if (Norwend::Models::EnigmaModel::Get().IsNowEnigmaMode()) {
        CommonDialogManager::Open_Ok(Norwend::Zoz::StringTableHelper::Get("DIC_ENIGMA_INVALID_WARP", true));
        return true;
    }
    const auto field = FieldScene::GetInstance();
    const bool isFree = field && (field->InternalState() == FieldScene::InternalStateType::AreaInitalize ||
                                  field->InternalState() == FieldScene::InternalStateType::AreaScene);
    return !isFree || InvalidTouchCharacter();
}
