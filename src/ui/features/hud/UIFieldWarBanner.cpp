#include "UIFieldWarBanner.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/war/WarModel.h"
#include "ui/features/hud/UIFieldTargetInfo.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::WarModel;

COMPONENT(UIFieldWarBanner);

void UIFieldWarBanner::OnShown() {
    auto& war = WarModel::Get();
    targetInfo = GetObject().GetParent()->FindBelow<UIFieldTargetInfo>(true);
    ShowWhereThereIsRoom();
    if (targetInfo)
        Follow(targetInfo->OnChangeActiveTargetInfo, &UIFieldWarBanner::OnChangeActiveTargetInfo);
    if (const auto windows = WindowManager::GetInstance()) {
        Follow(windows->OnFieldMenuOpen, &UIFieldWarBanner::ShowWhereThereIsRoom);
        Follow(windows->OnFieldMenuClose, &UIFieldWarBanner::ShowWhereThereIsRoom);
    }
    Follow(war.OnUpdateFieldEnemyCharacterCount, &UIFieldWarBanner::UpdateEnemyRemaing);
    Follow(war.OnUpdateFieldAllyCharacterCount, &UIFieldWarBanner::UpdateAllyRemaing);
    enemyGroupNameLabel->text = war.EnemyGroupName;
    allyGroupNameLabel->text = war.AllyGroupName;
    enemyBannerSprite->spriteName = WarModel::GetWarSpeciesBannerSpriteName(war.EnemyGroupSpecies);
    allyBannerSprite->spriteName = WarModel::GetWarSpeciesBannerSpriteName(war.AllyGroupSpecies);
    UpdateEnemyRemaing(war.EnemyCharacterCount, war.EnemyCharacterTotalCount);
    UpdateAllyRemaing(war.AllyCharacterCount, war.AllyCharacterTotalCount);
}
void UIFieldWarBanner::ShowWhereThereIsRoom() {
    root->SetActive(WarModel::Get().IsNowWarMode() && !(targetInfo && targetInfo->HasTarget()) &&
                    !WindowManager::IsWanted(FieldMenuPart::HideFieldUIElements));
}
static std::string Remaining(std::uint32_t current, std::uint32_t max) {
    return FormatText(Norwend::Zoz::TextOf("DIC_WAR_MEMBER_LIST_REMAINING_PEOPLE_FORMAT"), current, max);
}
void UIFieldWarBanner::UpdateEnemyRemaing(std::uint32_t current, std::uint32_t max) {
    enemyRemainingLabel->text = Remaining(current, max);
}
void UIFieldWarBanner::UpdateAllyRemaing(std::uint32_t current, std::uint32_t max) {
    allyRemainingLabel->text = Remaining(current, max);
}
void UIFieldWarBanner::OnClickEnemyMemberList() {
    WarModel::Get().RequestGroupMemberInfo(WarModel::Get().EnemyGroupID);
}
void UIFieldWarBanner::OnClickEnemyAllyList() {
    WarModel::Get().RequestGroupMemberInfo(WarModel::Get().AllyGroupID);
}
