#include "UINewMenuButtons.h"

#include <string_view>
#include <vector>

#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/login/UserFlagModel.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::FieldNotificationModel;
using Norwend::Models::UserFlagKey;
using Norwend::Models::UserFlagModel;
using Norwend::Zoz::TextOf;

COMPONENT(UINewMenuButtons);

// Raid bosses come with the achievements, the explorer rank with the lottery.
const UINewMenuButtons::MenuButton UINewMenuButtons::kButtons[] = {
    {UserFlagKey::IndexMenuFieldColosseum, "DIC_MENU_BUTTON_VERSUS", "DIC_MENU_NOTIFICATION_NEW_VERSUS"},
    {UserFlagKey::IndexMenuFieldAchievement, "DIC_MENU_BUTTON_ACHIEVEMENT", "DIC_MENU_NOTIFICATION_NEW_ACHIEVEMENT"},
    {UserFlagKey::IndexMenuFieldAchievement, "DIC_MENU_BUTTON_RAID", "DIC_MENU_NOTIFICATION_NEW_RAID"},
    {UserFlagKey::IndexMenuFieldGuild, "DIC_MENU_BUTTON_GUILD", "DIC_MENU_NOTIFICATION_NEW_GUILD"},
    {UserFlagKey::IndexMenuFieldLottery, "DIC_MENU_BUTTON_LOTTERY", "DIC_MENU_NOTIFICATION_NEW_LOTTERY"},
    {UserFlagKey::IndexMenuFieldLottery, "DIC_MENU_BUTTON_EXPLORER_RANK", "DIC_MENU_NOTIFICATION_NEW_EXPLORER_RANK"},
    {UserFlagKey::IndexMenuFieldOthers, "DIC_MENU_BUTTON_MORE", "DIC_MENU_NOTIFICATION_NEW_MORE"}};

static bool TakeBack(const char* textKey) {
    return FieldNotificationModel::Get().RemoveNotificationByText(TextOf(textKey));
}
static constexpr const char* kSeveral = "DIC_MENU_NOTIFICATION_NEW_SEVERAL";

void UINewMenuButtons::OnShown() {
    Follow(UserFlagModel::Get().OnUpdateFlags, &UINewMenuButtons::Note);
    Note();
}
void UINewMenuButtons::Note() {
    const auto menu = UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem);
    for (const auto& button : kButtons)
        if (menu->GetFlag(button.flag))
            hidden_.insert(&button);
        else if (hidden_.erase(&button))
            new_.insert(&button);
    if (!new_.empty() && !telling_.IsRunning())
        telling_ = Start(Tell());
}

// The server opens one after the other.
Routine UINewMenuButtons::Tell() {
    constexpr float kUntilAll = 0.5f;
    co_await Seconds(kUntilAll);
    if (!TakeBack(kSeveral))
        untold_.clear();
    untold_.merge(std::exchange(new_, {}));
    TellOfUntold();
}

// Nobody reads of many in a row.
void UINewMenuButtons::TellOfUntold() const {
    constexpr std::size_t kMost = 2;
    const std::vector<const MenuButton*> buttons(untold_.begin(), untold_.end());
    auto& news = FieldNotificationModel::Get();
    if (buttons.size() > kMost)
        news.Add(FormatText(TextOf(kSeveral), TextOf(buttons[0]->name), TextOf(buttons[1]->name)), TextOf(kSeveral));
    else
        for (const auto* button : buttons)
            news.Add(TextOf(button->text));
}

void UINewMenuButtons::Forget(const char* textKey) {
    TakeBack(textKey);
    const auto field = WindowManager::GetWindow<UIFieldMenu>();
    auto* buttons = field ? field->GetObject().Find<UINewMenuButtons>() : nullptr;
    if (!buttons)
        return;
    const auto isPressed = [=](const MenuButton* button) { return std::string_view(button->text) == textKey; };
    std::erase_if(buttons->new_, isPressed);
    if (std::erase_if(buttons->untold_, isPressed) && TakeBack(kSeveral))
        buttons->TellOfUntold();
}
