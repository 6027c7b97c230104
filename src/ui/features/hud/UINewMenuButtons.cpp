#include <set>

#include "core/NorwendBehaviour.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "masterdata/TextOf.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/login/UserFlagModel.h"

using Norwend::Models::UserFlagKey;
using Norwend::Models::UserFlagModel;

// Tells over the field what each button is for that the game menu has from now on.
class UINewMenuButtons : public NorwendBehaviour {
private:
    void OnShown() override {
        Follow(UserFlagModel::Get().OnUpdateFlags, &UINewMenuButtons::Tell);
        Tell();
    }
    void Tell();

    std::set<std::string_view> hidden_;  // so far, by their texts
};
COMPONENT(UINewMenuButtons);

void UINewMenuButtons::Tell() {
    // Raid bosses come with the achievements, the explorer rank with the lottery.
    static constexpr std::pair<const char*, const char*> kButtons[] = {
        {UserFlagKey::IndexMenuFieldColosseum, "DIC_MENU_NOTIFICATION_NEW_VERSUS"},
        {UserFlagKey::IndexMenuFieldOthers, "DIC_MENU_NOTIFICATION_NEW_MORE"},
        {UserFlagKey::IndexMenuFieldAchievement, "DIC_MENU_NOTIFICATION_NEW_ACHIEVEMENT"},
        {UserFlagKey::IndexMenuFieldAchievement, "DIC_MENU_NOTIFICATION_NEW_RAID"},
        {UserFlagKey::IndexMenuFieldGuild, "DIC_MENU_NOTIFICATION_NEW_GUILD"},
        {UserFlagKey::IndexMenuFieldLottery, "DIC_MENU_NOTIFICATION_NEW_LOTTERY"},
        {UserFlagKey::IndexMenuFieldLottery, "DIC_MENU_NOTIFICATION_NEW_EXPLORER_RANK"}};
    const auto menu = UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem);
    for (const auto& [flag, text] : kButtons)
        if (menu->GetFlag(flag))
            hidden_.insert(text);
        else if (hidden_.erase(text))
            Norwend::Models::FieldNotificationModel::Get().Add(Norwend::Zoz::TextOf(text));
}
