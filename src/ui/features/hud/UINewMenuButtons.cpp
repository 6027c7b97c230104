#include <set>
#include <vector>

#include "core/NorwendBehaviour.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/Routine.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/login/UserFlagModel.h"

using Norwend::Models::FieldNotificationModel;
using Norwend::Models::UserFlagKey;
using Norwend::Models::UserFlagModel;
using Norwend::Zoz::TextOf;

struct MenuButton {
    const char *flag, *name, *text;
};

// Tells over the field what each button is for that the game menu has from now on.
class UINewMenuButtons : public NorwendBehaviour {
private:
    void OnShown() override {
        Follow(UserFlagModel::Get().OnUpdateFlags, &UINewMenuButtons::Note);
        Note();
    }
    void Note();
    Routine Tell();

    std::set<const MenuButton*> hidden_, new_;  // so far; which nobody has told of yet
    RoutineHandle telling_;
};
COMPONENT(UINewMenuButtons);

void UINewMenuButtons::Note() {
    // Raid bosses come with the achievements, the explorer rank with the lottery.
    static constexpr MenuButton kButtons[] = {
        {UserFlagKey::IndexMenuFieldColosseum, "DIC_MENU_BUTTON_VERSUS", "DIC_MENU_NOTIFICATION_NEW_VERSUS"},
        {UserFlagKey::IndexMenuFieldAchievement, "DIC_MENU_BUTTON_ACHIEVEMENT",
         "DIC_MENU_NOTIFICATION_NEW_ACHIEVEMENT"},
        {UserFlagKey::IndexMenuFieldAchievement, "DIC_MENU_BUTTON_RAID", "DIC_MENU_NOTIFICATION_NEW_RAID"},
        {UserFlagKey::IndexMenuFieldGuild, "DIC_MENU_BUTTON_GUILD", "DIC_MENU_NOTIFICATION_NEW_GUILD"},
        {UserFlagKey::IndexMenuFieldLottery, "DIC_MENU_BUTTON_LOTTERY", "DIC_MENU_NOTIFICATION_NEW_LOTTERY"},
        {UserFlagKey::IndexMenuFieldLottery, "DIC_MENU_BUTTON_EXPLORER_RANK",
         "DIC_MENU_NOTIFICATION_NEW_EXPLORER_RANK"},
        {UserFlagKey::IndexMenuFieldOthers, "DIC_MENU_BUTTON_MORE", "DIC_MENU_NOTIFICATION_NEW_MORE"}};
    const auto menu = UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem);
    for (const auto& button : kButtons)
        if (menu->GetFlag(button.flag))
            hidden_.insert(&button);
        else if (hidden_.erase(&button))
            new_.insert(&button);
    if (!new_.empty() && !telling_.IsRunning())
        telling_ = Start(Tell());
}

// The server opens one after the other. Nobody reads of many in a row.
Routine UINewMenuButtons::Tell() {
    constexpr float kUntilAll = 0.5f;
    constexpr std::size_t kMost = 2;
    co_await Seconds(kUntilAll);
    const auto found = std::exchange(new_, {});
    const std::vector<const MenuButton*> buttons(found.begin(), found.end());
    auto& news = FieldNotificationModel::Get();
    const std::string several = TextOf("DIC_MENU_NOTIFICATION_NEW_SEVERAL");
    if (buttons.size() > kMost)
        news.Add(FormatText(several, TextOf(buttons[0]->name), TextOf(buttons[1]->name)), several);
    else
        for (const auto* button : buttons)
            news.Add(TextOf(button->text));
}
