// What is wanted of the screen.
#include "CommonDialogManager.h"
#include "WindowManager.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/Contains.h"
#include "engine/Panel.h"
#include "masterdata/TextOf.h"
#include "models/TheField.h"
#include "models/enigma/EnigmaModel.h"
#include "ui/widgets/Active3DUIRoot.h"

void WindowManager::Want(ScreenHold& user, const ScreenWish& wish, bool isWanted) {
    const auto manager = GetInstance();
    if (!manager)
        return;
    auto& users = manager->wanted_[wish].users;
    std::erase_if(users, [&](const auto& other) { return !other || other == &user; });
    if (isWanted)
        users.emplace_back(user);
}

void WindowManager::OnFrame() {
    for (auto& [wish, wanted] : wanted_)
        if (wanted.isShown != (!wanted.users.empty() && IsWanted(wish))) {
            wanted.isShown = !wanted.isShown;
            Grant(wish);
        }
    if (const bool isBlurred = IsEffectBlurEnabled(); isBlurred != isBlurred_) {
        isBlurred_ = isBlurred;
        CameraUtil::SetEffectBlurEnabled(isBlurred);
    }
}

// A window must be open to change; one that opens takes the state of things at once.
void WindowManager::Grant(const ScreenWish& wish) {
    if (!wish.IsState()) {
        const auto window = GetWindow(wish.window);
        if (!window || !window->IsCallItFromTemporarilyHideCountUpdate())
            return;
        if (auto* parts = dynamic_cast<WindowWithParts*>(window.Get()))
            parts->ShowPart(wish.part, !IsWanted(wish));
        else
            window->TemporirityDisplay(!IsWanted(wish));
        return;
    }
    const auto state = static_cast<ScreenState>(wish.part);
    const auto marks = Active3DUIRoot::GetInstance();
    if (marks && (state == ScreenState::Hide3DUI || state == ScreenState::EffectBlur))
        marks->GetObject().Get<Panel>().alpha =
            IsWanted(ScreenState::Hide3DUI) || IsWanted(ScreenState::EffectBlur) ? 0 : 1;
}

// ---- Windows and their parts

void WindowManager::RefreshTemporarilyHideWindow(const ScreenWish& target) {
    if (const auto manager = GetInstance())
        for (const auto& [wish, wanted] : manager->wanted_)
            if (wish.window == target.window && (!target.part || wish.part == target.part))
                Grant(wish);
}

void WindowManager::ResetTemporarilyHideWindow(const ScreenWish& target) {
    if (const auto manager = GetInstance())
        manager->wanted_[target].users.clear();
}

void WindowManager::RemoveTemporarilyHideWindow(WindowIndex target) {
    if (const auto manager = GetInstance())
        for (auto& [wish, wanted] : manager->wanted_)
            if (wish.window == target)
                wanted.users.clear();
    if (const auto window = GetWindow(target); window && window->IsTemporarilyHidden())
        window->TemporirityDisplay(true);
}

// ---- Blur

void WindowManager::IgnoreEffectBlurUser() {
    if (const auto manager = GetInstance())
        manager->ignoreEffectBlurUserList = manager->wanted_[ScreenState::EffectBlur].users;
}

void WindowManager::ClearIgnoreEffectBlurUserList() {
    if (const auto manager = GetInstance())
        manager->ignoreEffectBlurUserList.clear();
}

bool WindowManager::IsFieldCovered() {
    return IsEffectBlurEnabled() || IsWanted(FieldMenuPart::HideFieldUIElements);
}
bool WindowManager::IsEffectBlurEnabled() {
    const auto manager = GetInstance();
    if (!manager || IsWanted(ScreenState::EffectBlurForceOpen))
        return false;
    const auto& users = manager->wanted_[ScreenState::EffectBlur].users;
    const auto& ignored = manager->ignoreEffectBlurUserList;
    return std::any_of(users.begin(), users.end(), [&](const auto& user) { return user && !Contains(ignored, user); });
}

// ---- Touches of the world

bool WindowManager::InvalidWarp() {
    if (Norwend::Models::EnigmaModel::Get().IsNowEnigmaMode()) {
        CommonDialogManager::Open_Ok(Norwend::Zoz::TextOf("DIC_ENIGMA_INVALID_WARP"));
        return true;
    }
    return !Norwend::Models::TheField::IsArea() || InvalidTouchCharacter();
}
