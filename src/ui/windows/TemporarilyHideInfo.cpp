#include "TemporarilyHideInfo.h"

#include "WindowManager.h"
#include "battle/party/Active3DUIRoot.h"
#include "battle/party/UIBattleMain.h"
#include "engine/Panel.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/guild/UIGuildWindow.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/features/hud/UIGameMenu.h"

// ---- Who wants what

int TemporarilyHideInfo::RegistererdCount(int categoryIndex) const {
    const auto found = RegistererdCategoryDic.find(categoryIndex);
    if (found == RegistererdCategoryDic.end())
        return 0;
    const auto& users = found->second.users;
    return static_cast<int>(std::count_if(users.begin(), users.end(), [](const auto& user) { return bool(user); }));
}

void TemporarilyHideInfo::Register(WindowBase* user, int categoryIndex) {
    Unregister(user, categoryIndex);
    if (user)
        RegistererdCategoryDic[categoryIndex].users.emplace_back(user);
}

void TemporarilyHideInfo::Unregister(WindowBase* user, int categoryIndex) {
    std::erase_if(RegistererdCategoryDic[categoryIndex].users,
                  [&](const auto& other) { return !other || other == user; });
}

void TemporarilyHideInfo::Reset(int categoryIndex) {
    RegistererdCategoryDic[categoryIndex].users.clear();
}

void TemporarilyHideInfo::ResetAll() {
    for (auto& [index, category] : RegistererdCategoryDic)
        category.users.clear();
}

void TemporarilyHideInfo::OnUpdate() {
    for (auto& [index, category] : RegistererdCategoryDic)
        if (const bool isRegistererd = IsRegistererd(index); isRegistererd != category.wasRegistererd) {
            category.wasRegistererd = isRegistererd;
            OnCountUpdate(index);
        }
}

void TemporarilyHideInfo::RefreshAll() {
    for (const auto& [index, category] : RegistererdCategoryDic)
        OnCountUpdate(index);
}

bool TemporarilyHideInfo::IsWholeShown() const {
    return std::none_of(RegistererdCategoryDic.begin(), RegistererdCategoryDic.end(),
                        [&](const auto& entry) { return IsForWhole(entry.first) && IsRegistererd(entry.first); });
}

// ---- What it does to each target

void TemporarilyHide3DUIInfo::OnCountUpdate(int /*categoryIndex*/) {
    if (const auto root = Active3DUIRoot::GetInstance())
        root->GetObject().Get<Panel>().alpha = IsWholeShown() ? 1 : 0;
}

void TemporarilyHideBattleUIInfo::OnCountUpdate(int /*categoryIndex*/) {
    if (const auto battle = UIBattleMain::GetInstance())
        IsWholeShown() ? battle->Show() : battle->Hide();
}

std::unique_ptr<TemporarilyHideWindowInfo> TemporarilyHideWindowInfo::Make(WindowIndex target) {
    std::unique_ptr<TemporarilyHideWindowInfo> info;
    if (target == WindowIndex::FieldMenu)
        info = std::make_unique<FieldMenuTemporarilyHideInfo>();
    else if (target == WindowIndex::GameMenu)
        info = std::make_unique<GameMenuTemporarilyHideInfo>();
    else if (target == WindowIndex::GuildWindow)
        info = std::make_unique<GuildWindowTemporarilyHideInfo>();
    else if (target == WindowIndex::CharacterWindow)
        info = std::make_unique<CharacterWindowTemporarilyHideInfo>();
    else
        info = std::make_unique<TemporarilyHideWindowInfo>();
    info->Target = target;
    return info;
}

void TemporarilyHideWindowInfo::OnCountUpdate(int categoryIndex) {
    if (const auto window = WindowManager::GetWindow(Target);
        window && window->IsCallItFromTemporarilyHideCountUpdate())
        Apply(*window, categoryIndex);
}

void TemporarilyHideWindowInfo::Apply(WindowBase& window, int /*categoryIndex*/) {
    window.TemporirityDisplay(IsWholeShown());
}

void FieldMenuTemporarilyHideInfo::Apply(WindowBase& window, int categoryIndex) {
    auto* menu = dynamic_cast<UIFieldMenu*>(&window);
    if (!menu)
        return;
    if (categoryIndex == OpenFieldMenuBar || categoryIndex == ForceCloseFieldMenuBar) {
        const bool isOpen = IsRegistererd(OpenFieldMenuBar) && !IsRegistererd(ForceCloseFieldMenuBar);
        isOpen ? menu->OpenFieldMenuBar() : menu->CloseFieldMenuBar();
    } else if (categoryIndex == SwitchHomeButton) {
        menu->SwitchHomeButton(IsRegistererd(categoryIndex));
    } else if (categoryIndex == HideFieldUIElements) {
        IsRegistererd(categoryIndex) ? menu->HideFieldUIElements() : menu->ShowFieldUIElements();
    } else {
        TemporarilyHideWindowInfo::Apply(window, categoryIndex);
        menu->RepositionChatTable();
    }
}

void GameMenuTemporarilyHideInfo::Apply(WindowBase& window, int categoryIndex) {
    auto* menu = dynamic_cast<UIGameMenu*>(&window);
    if (!menu)
        return;
    const bool isFree = !IsRegistererd(categoryIndex);
    if (categoryIndex == CloseState)
        menu->SetShowState(isFree);
    else if (categoryIndex == CloseCurrencyMenuDisplayStatus)
        menu->SetCurrencyMenuDisplayStatus(isFree);
    else if (categoryIndex == DisableCloseButton)
        menu->SetCloseButtonActive(isFree);
    else if (categoryIndex == 0)
        menu->SetCurrentMainWindowActive(isFree);
    if (IsForWhole(categoryIndex))
        TemporarilyHideWindowInfo::Apply(window, categoryIndex);
}

void GuildWindowTemporarilyHideInfo::Apply(WindowBase& window, int categoryIndex) {
    auto* guild = dynamic_cast<UIGuildWindow*>(&window);
    if (guild && categoryIndex == HideGuildCurrency)
        guild->HideGuildCurrency(IsRegistererd(categoryIndex));
    else if (guild)
        TemporarilyHideWindowInfo::Apply(window, categoryIndex);
}

void CharacterWindowTemporarilyHideInfo::Apply(WindowBase& window, int categoryIndex) {
    auto* character = dynamic_cast<CharacterWindow*>(&window);
    if (character && categoryIndex == HideFilterButton)
        character->SetFilterButtonActive(!IsRegistererd(categoryIndex));
    else if (character && categoryIndex == HideSortButton)
        character->SetSortButtonActive(!IsRegistererd(categoryIndex));
    else if (character)
        TemporarilyHideWindowInfo::Apply(window, categoryIndex);
}
