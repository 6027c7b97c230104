/*
 * Fills a window with the enemies of one battle, a page for each wave. The static opener hands the
 * battle to SetUp, which makes the pages from a template and lets each one fill its own cells. The
 * pager gets the pages last, when they exist and the grid has had its chance to place them.
 */
#include "UIRegulationInfoWindow.h"

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/BattleWaveTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Battles.h"
#include "ui/features/character/UICharacterCells.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(UIRegulationWaveContainer);
COMPONENT(UIRegulationInfoWindow);

void UIRegulationWaveContainer::SetUp(std::uint32_t waveNum, const Enemies& enemies, bool showStatus) {
    constexpr std::uint32_t kBoss = 1, kLeader = 3;
    waveLabel->text = FormatText(TextOf("DIC_CMN_WAVE"), waveNum);
    for (std::size_t i = 0; i < enemyCellList.size(); ++i) {
        // Cells past the end of the list and codes without a mob both give null and are hidden:
        // with 4 enemies, cells 4 and 5 go dark.
        const auto mob = i < enemies.size() ? MobTableHelper::GetMobData(enemies[i]->code) : nullptr;
        UIUtility::SetActive(enemyCellList[i], static_cast<bool>(mob));
        if (!mob)
            continue;
        enemyCellList[i].SetUpEnemy(*mob, enemies[i]->attribute == kBoss || enemies[i]->attribute == kLeader);
        enemyCellList[i].ClearOnTapEvent();
        enemyCellList[i].SetConditionResistInfoAction(mob, showStatus, static_cast<std::uint32_t>(enemies[i]->level));
    }
}

void UIRegulationInfoWindow::OpenRegulationInfoWindow(Battle battle, const std::string& title) {
    // The title is captured by value, so the window does not depend on the caller's string.
    WindowManager::CreateAndOpen<UIRegulationInfoWindow>(
        [=](UIRegulationInfoWindow& window) { window.SetUp(battle, title, true); });
}

void UIRegulationInfoWindow::SetUp(Battle battle, const std::string& title, bool showStatus) {
    const auto& data = OrEmpty(battle);
    // Pages of an earlier call go first, or they would stay beside the new ones.
    UIUtility::DeleteObjects(waves_);
    titleLabel->text = title;
    bpLabel->text = AmountText(data.battlePower);
    std::vector<SceneObject*> pages;
    // The smaller number ends the loop: a wavenum of 3 with 2 groups gives 2 pages.
    for (std::uint32_t i = 0; i < data.wavenum && i < data.waveGroups.size(); ++i) {
        auto& wave = *UIUtility::Instantiate(WaveGrid, WaveContainer);
        UIUtility::SetActive(wave, true);
        // The player counts waves from 1, the groups count from 0.
        wave.SetUp(i + 1, BattleWaveTableHelper::GetBattleWaveDataEnemyList(data.waveGroups[i]), showStatus);
        waves_.emplace_back(wave);
        pages.push_back(&wave.GetObject());
    }
    if (auto* grid = WaveGrid->Find<Grid>())
        grid->Reposition();
    pager->Initialize(pages);
}
