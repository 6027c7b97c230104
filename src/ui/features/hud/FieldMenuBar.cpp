/*
 * Decides which buttons of the field menu are shown and which carry a badge. Each button has a row
 * in kWays, and InitializeGameMenu weighs it against the current field mode, the server's menu
 * settings and the player's flags. OnShown sets both up, then asks for fresh data and follows the
 * sources, so that UpdateBadges runs again when news arrives.
 */
#include "FieldMenuBar.h"

#include "engine/ComponentType.h"
#include "field/managers/RaidManager.h"
#include "field/scene/FieldNorwends.h"
#include "models/achievement/AchievementModel.h"
#include "models/hud/BadgeManager.h"
#include "models/hud/MenuSettingsModel.h"
#include "models/login/UserFlagModel.h"
#include "models/map/FieldMode.h"
#include "protocol/enum_menuitem_category.h"
#include "protocol/enum_menuitem_state.h"
#include "ui/widgets/Badges.h"

using namespace Norwend::Models;
using Norwend::Zoz::BadgeManager;
using Norwend::Zoz::RaidManager;

COMPONENT(FieldMenuBar);

namespace {

using Entry = Norwend::Network::mission_protocol::enum_menuitem_category;

struct Way {
    const char* flag;  // that hides its button; empty: none does
    bool isInDungeon, isInEnigma;
    std::uint32_t entry = Entry::end;  // of the server's menu settings, which may take it away, too
};
// By enumMainMenuButton.
constexpr Way kWays[FieldMenuBar::max] = {
    {"FLAG_MENU_ITEM_FIELD_CHARACTER", true, true, Entry::character},
    {"FLAG_MENU_ITEM_FIELD_GUILD", false, true, Entry::guild},
    {"FLAG_MENU_ITEM_FIELD_COLOSSEUM", false, false},
    {"FLAG_MENU_ITEM_FIELD_WAREHOUSE", true, true},
    {"", false, true, Entry::shop},
    {"FLAG_MENU_ITEM_FIELD_ACHIEVEMENT", true, true, Entry::acheievment},
    {"FLAG_MENU_ITEM_FIELD_LOTTERY", true, true},
    {"FLAG_MENU_ITEM_FIELD_OTHERS", true, true},
    {"", true, true},
};

// Either the server's settings or the player's flag is enough to hide a button. The flag is
// skipped when its text is empty, so the shop can be hidden by the server alone.
bool IsHidden(const Way& way) {
    using State = Norwend::Network::mission_protocol::enum_menuitem_state;
    return MenuSettingsModel::Get().StateOf(way.entry) == State::unusable ||
           (*way.flag && UserFlagModel::GetCategory("FLAG_CATEGORY_MENU_ITEM")->GetFlag(way.flag));
}

}  // namespace

void FieldMenuBar::InitializeGameMenu() {
    const FieldMode mode = CurrentFieldMode();
    for (int i = 0; i < max; ++i) {
        const Way& way = kWays[i];
        // The normal field leaves out just the exit button; elsewhere the row decides. The shop,
        // with false and true, is missing in a dungeon but offered in Enigma.
        const bool leadsThere = mode == FieldMode::Normal   ? i != exitMenuButton
                                : mode == FieldMode::Enigma ? way.isInEnigma
                                                            : way.isInDungeon;
        menuButtons[i].SetActive(leadsThere && !IsHidden(way));
    }
    // The overlay marks the lottery as not yet usable while the player has no Norwend. For a
    // hidden button it is left as it was.
    if (!IsHidden(kWays[lotteryButton]))
        lotteryButtonDisableObject->SetActive(!Norwend::Zoz::FieldNorwends::HasNorwend());
}

// ---- What is new

void FieldMenuBar::OnShown() {
    Follow(MenuSettingsModel::Get().OnUpdateMenu, &FieldMenuBar::OnUpdateMenu);
    InitializeGameMenu();
    AchievementModel::Get().RequestUnReceipt();
    UpdateBadges();
    if (const auto raids = RaidManager::GetInstance()) {
        // Followed before the request goes out, so that the answer can't be missed.
        Follow(raids->OnUpdateRewards, &FieldMenuBar::UpdateBadges);
        raids->RequestRewards();
    }
    const auto badges = BadgeManager::GetInstance();
    // The badges have been drawn once above, so without a manager they just get no further news
    // from it.
    if (!badges)
        return;
    BadgeManager::RequestGuildLog();
    BadgeManager::RequestGuildRequestData();
    for (auto* news : badges->NewsOfMenu())
        Follow(*news, &FieldMenuBar::UpdateBadges);
}
void FieldMenuBar::UpdateBadges() {
    characterMenuNotificationControler->SetVisible(BadgeManager::CheckCharacterMenu());
    guildMenuNotificationControler->SetVisible(BadgeManager::CheckGuildMenu());
    achievementntNotificationControler->SetVisible(BadgeManager::ExistsAchievementMenuBadge());
    flagGachaNotificationControler->SetVisible(BadgeManager::ExistsUnconfirmedFlagGacha());
    const auto raids = RaidManager::GetInstance();
    // With no raid manager the badge is switched off rather than left as it was.
    raidNotificationControler->SetVisible(raids && raids->HasAnyReward());
    othersNotificationControler->SetVisible(BadgeManager::CheckOthersMenu());
}
