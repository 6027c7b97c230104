/*
 * Lists the enemy's players in the order of their numbers on the map, each with the effect that
 * protects him. ShowEnemies sorts the players and hands each to a cell with his effect from
 * WarModel; it runs from Setup and again when the model reports a change in the enemies or the
 * effects. A cell can also be filled from an effect alone, through SetupEffect.
 */
#include "UIWarFieldEffectListWindow.h"

#include <algorithm>

#include "UIWarFieldEffect.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"

COMPONENT(UIWarFieldEffectListCell);
COMPONENT(UIWarFieldEffectListWindow);

using Norwend::Models::WarModel;

void UIWarFieldEffectListCell::SetupEnemyInfo(const WarModel::Enemy& warEnemyInfo,
                                              const WarModel::FieldEffect& effectInfo) {
    const auto& enemy = *warEnemyInfo;
    defensePlayerId_ = enemy.DefensePlayerId;
    if (minimapNumberIconSprite)
        minimapNumberIconSprite->spriteName = WarModel::GetWarFieldMapEnemyNumberSpriteName(enemy.FieldMapDisplayID);
    UIUtility::SetLabelText(playerName, enemy.PlayerName());
    UIUtility::SetLabelText(bpLabel, AmountText(enemy.AllDeckBP));
    UIUtility::SetLabelText(remainingLabel,
                            WarModel::GetRemaingingPeopleString(enemy.AliveCharacterCount, enemy.TotalCharacterCount));
    UIUtility::SetActive(defeatedObject, enemy.IsDefeated());
    ShowEffect(effectInfo);
}
void UIWarFieldEffectListCell::SetupEffect(const WarModel::FieldEffect& effectInfo) {
    // The effect must not be null, as its player id is read at once. If that player isn't found,
    // only the id and the effect are set, and the name, BP and remaining count keep what they had.
    if (const auto enemy = WarModel::Get().GetEnemyGroupPlayerByDefenseID(effectInfo->DefensePlayerId))
        return SetupEnemyInfo(enemy, effectInfo);
    defensePlayerId_ = effectInfo->DefensePlayerId;
    ShowEffect(effectInfo);
}
void UIWarFieldEffectListCell::ShowEffect(const WarModel::FieldEffect& effectInfo) {
    passiveInfoObj->GetObject().SetActive(static_cast<bool>(effectInfo));
    if (effectInfo)
        passiveInfoObj->Show(effectInfo->PassiveCode, effectInfo->EffectId, effectInfo->IsEnable);
}

void UIWarFieldEffectListWindow::Setup() {
    ShowEnemies();
    scrollView->ResetPosition();
}
void UIWarFieldEffectListWindow::OnShown() {
    // Both lead to ShowEnemies and not to Setup, so an update doesn't send the player back to the
    // top of the list.
    Follow(WarModel::Get().OnUpdateFieldEnemyInformation, &UIWarFieldEffectListWindow::ShowEnemies);
    Follow(WarModel::Get().OnUpdateFieldEffect, &UIWarFieldEffectListWindow::ShowEnemies);
}
void UIWarFieldEffectListWindow::ShowEnemies() {
    const auto& war = WarModel::Get();
    // A copy, so the model's list keeps its order. Players with the same number stay in the order
    // they had there.
    auto enemies = war.EnemyGroupPlayerList;
    std::stable_sort(enemies.begin(), enemies.end(),
                     [](const auto& a, const auto& b) { return a->FieldMapDisplayID < b->FieldMapDisplayID; });
    emptyLabel->SetActive(enemies.empty());
    cells_.Show(uiGrid, cellTemplate, enemies, [&](UIWarFieldEffectListCell& cell, const WarModel::Enemy& enemy) {
        cell.SetupEnemyInfo(enemy, war.GetFieldEffectInfo(enemy->DefensePlayerId));
    });
}
