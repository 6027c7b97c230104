/*
 * Shows the state of an instance dungeon from InstanceDungeonModel: the boss's health and the
 * player's wait for respawn. Each display follows its event in OnShown and then fills itself once
 * from the model, so it is right before the first event comes.
 */
#include "DungeonDisplay.h"

#include "UIMinutesLeft.h"
#include "engine/ComponentType.h"
#include "engine/Slider.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/MobData.h"
#include "masterdata/lookups/Battles.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIInstanceDungeonBossHp);
COMPONENT(UIInstanceDungeonRespawnTimer);

using namespace Norwend::Zoz;
using Norwend::Models::InstanceDungeonModel;

// ---- The boss

void UIInstanceDungeonBossHp::OnShown() {
    Follow(Model::Get().OnUpdateInstanceDungeonInformation,
           &UIInstanceDungeonBossHp::OnUpdateInstanceDungeonInformation);
    UpdateDisplay();
    OnFrame();
}
// Checked in each frame, as no event followed here tells when targetInfo comes or goes. If there
// is no targetInfo, the model alone decides.
void UIInstanceDungeonBossHp::OnFrame() {
    collect->SetActive(Model::Get().IsNowInstanceDungeonMonster() &&
                       !(targetInfo && targetInfo->IsActiveInHierarchy()));
}
void UIInstanceDungeonBossHp::UpdateDisplay() {
    const auto& model = Model::Get();
    // The old values stay in place, but OnFrame hides them along with collect.
    if (!model.IsNowInstanceDungeonMonster())
        return;
    const auto mob = MobTableHelper::GetMobData(model.CurrentInstanceDungeonData->bossCode);
    faceIcon->Set(model.CurrentInstanceDungeonData->bossFieldIconData);
    hpGauge->SetValue(model.CurrentBossHpRate);
    hpGauge->GetObject().SetActive(!model.IsBossBeaten());
    UIUtility::SetActive(clearedLabel, model.IsBossBeaten());
    // A boss without a row in the mob table shows neither attribute nor flying icon.
    attributeSprite->GetObject().SetActive(mob != nullptr);
    if (mob)
        attributeSprite->SetAttribute(static_cast<int>(mob->attribute));
    // Two separate enums are compared by number, so the value for flying must stay the same in
    // both.
    flyIconObj->SetActive(mob &&
                          static_cast<int>(mob->heightType) == static_cast<int>(UIHeightTypeIcon::HeightType::Flying));
}

// ---- The player

void UIInstanceDungeonRespawnTimer::OnShown() {
    auto& model = InstanceDungeonModel::Get();
    Follow(model.OnUpdateInstanceDungeonRespawnTime, &UIInstanceDungeonRespawnTimer::OnUpdateLimitTime);
    OnUpdateLimitTime(model.IsNowInstanceDungeon() ? model.CurrentRespawnTime : 0);
}
// A limit of 0 means no wait and hides everything; the label then keeps its old time unseen. When
// a time runs out, the label hides the container through HideContents.
void UIInstanceDungeonRespawnTimer::OnUpdateLimitTime(std::uint64_t limitTime) {
    container->SetActive(limitTime != 0);
    remainTimeLabel->OnExpired = {this, &UIInstanceDungeonRespawnTimer::HideContents};
    if (limitTime)
        remainTimeLabel->Set(limitTime);
}
