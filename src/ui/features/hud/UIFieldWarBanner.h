#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class Sprite;
class UIFieldTargetInfo;

// In a war: how many are left on each side. A tap tells who they are.
class UIFieldWarBanner : public NorwendBehaviour {
private:
    void OnShown() override;
    void UpdateEnemyRemaing(std::uint32_t current, std::uint32_t max);
    void UpdateAllyRemaing(std::uint32_t current, std::uint32_t max);
    void OnChangeActiveTargetInfo(bool /*isShown*/) { ShowWhereThereIsRoom(); }
    void ShowWhereThereIsRoom();  // menus and whoever the player aims at need it
    void OnClickEnemyMemberList();
    void OnClickEnemyAllyList();

    Bound<SceneObject> root{"root"};
    Ref<UIFieldTargetInfo> targetInfo;  // beside it
    Bound<Label> enemyGroupNameLabel{"enemyGroupNameLabel"}, enemyRemainingLabel{"enemyRemainingLabel"},
        allyGroupNameLabel{"allyGroupNameLabel"}, allyRemainingLabel{"allyRemainingLabel"};
    Bound<Sprite> enemyBannerSprite{"enemyBannerSprite"}, allyBannerSprite{"allyBannerSprite"};
    Handler onEnemies_{"OnClickEnemyMemberList", this, &UIFieldWarBanner::OnClickEnemyMemberList},
        onAllies_{"OnClickEnemyAllyList", this, &UIFieldWarBanner::OnClickEnemyAllyList};
};
