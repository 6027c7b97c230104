/*
 * Declares a window that pages through summoned characters, where each SetCharacter call replaces
 * the pages with a new set, for one rarity or for two side by side.
 */
#pragma once
#include "core/constants/SEID.h"
#include "masterdata/Rows.h"
#include "ui/windows/WindowBase.h"

class ScrollPageController;
class SummonCharacterStats;

namespace Norwend::Models {
class EquipmentInventoryInfo;
}

// Whom a skill calls, one a page.
class UISkillSummonsDetailWindow : public WindowBase {
public:
    using SummonsList = Norwend::Zoz::Rows<NorwendData::SkillActionSummonsData>;
    using Equipment = std::vector<Shared<Norwend::Models::EquipmentInventoryInfo>>;  // of who has the skill

    Template<SummonCharacterStats> summonCharacterStats{"summonCharacterStats"};
    Bound<ScrollPageController> scrollPageController{"scrollPageController"};

    // `rarity` counts from 1; at 0 or below it picks no code from the rows.
    void SetCharacter(const SummonsList& summonsDataList, const Equipment& equipInfos, int rarity, std::uint32_t level);
    // Beside those of the skill's next level.
    void SetCharacter(const SummonsList& summonsDataList, const SummonsList& nextSummonsDataList,
                      const Equipment& equipInfos, std::uint32_t level, int currentRarity, int nextRarity);

private:
    void OnWake() override;
    void OnDragStarted() { PlaySE(Sound::SEID::Swipe); }
    void ClearSummonCharacterStats();
    SummonCharacterStats& AddPage();
    void ShowPages();
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UISkillSummonsDetailWindow::OnClickClose};
    // The pages on show, in pager order: AddPage fills the list, ShowPages reads it, and the next
    // SetCharacter deletes them first.
    std::vector<Ref<SummonCharacterStats>> summonCharacterStatsObjs_;
};
