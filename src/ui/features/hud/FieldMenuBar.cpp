#include "FieldMenuBar.h"

#include "engine/ComponentType.h"
#include "field/scene/FieldNorwends.h"
#include "models/achievement/AchievementModel.h"
#include "models/hud/BadgeManager.h"
#include "models/login/UserFlagModel.h"
#include "models/map/FieldMode.h"
#include "ui/widgets/Badges.h"

using namespace Norwend::Models;
using Norwend::Zoz::BadgeManager;

COMPONENT(FieldMenuBar);

namespace {

struct Way {
    const char* flag;  // that hides its button; empty: nothing does
    bool isInDungeon, isInEnigma;
};
// By enumMainMenuButton.
constexpr Way kWays[FieldMenuBar::max] = {
    {"FLAG_MENU_ITEM_FIELD_CHARACTER", true, true},
    {"FLAG_MENU_ITEM_FIELD_GUILD", false, true},
    {"FLAG_MENU_ITEM_FIELD_COLOSSEUM", false, false},
    {"FLAG_MENU_ITEM_FIELD_WAREHOUSE", true, true},
    {"", false, true},
    {"FLAG_MENU_ITEM_FIELD_ACHIEVEMENT", true, true},
    {"FLAG_MENU_ITEM_FIELD_LOTTERY", true, true},
    {"FLAG_MENU_ITEM_FIELD_OTHERS", true, true},
    {"", true, true},
};

bool IsHidden(const Way& way) {
    return *way.flag && UserFlagModel::GetCategory("FLAG_CATEGORY_MENU_ITEM")->GetFlag(way.flag);
}

}  // namespace

void FieldMenuBar::InitializeGameMenu() {
    const FieldMode mode = CurrentFieldMode();
    for (int i = 0; i < max; ++i) {
        const Way& way = kWays[i];
        const bool leadsThere = mode == FieldMode::Normal   ? i != exitMenuButton
                                : mode == FieldMode::Enigma ? way.isInEnigma
                                                            : way.isInDungeon;
        menuButtons[i].SetActive(leadsThere && !IsHidden(way));
    }
    if (!IsHidden(kWays[lotteryButton]))
        lotteryButtonDisableObject->SetActive(!Norwend::Zoz::FieldNorwends::HasNorwend());
}

// ---- What is new

void FieldMenuBar::OnShown() {
    InitializeGameMenu();
    AchievementModel::Get().RequestUnReceipt();
    UpdateBadges();
    const auto badges = BadgeManager::GetInstance();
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
    othersNotificationControler->SetVisible(BadgeManager::CheckOthersMenu());
}
