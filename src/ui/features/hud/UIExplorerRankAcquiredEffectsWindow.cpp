/*
 * Shows what the ranks up to the given one have improved, and leads on to the comparison of all
 * ranks.
 */
#include "UIExplorerRankAcquiredEffectsWindow.h"

#include "UIExplorerRankAcquiredEffectsListWindow.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIExplorerRankAcquiredEffectCell);
COMPONENT(UIExplorerRankAcquiredEffectsWindow);

void UIExplorerRankAcquiredEffectCell::Setup(const std::string& title, const std::string& message) {
    titleLabel->text = title;
    msgLabel->text = message;
}

void UIExplorerRankAcquiredEffectsWindow::Setup(std::uint32_t rank) {
    // Kept for OnClickRewardList, which marks this rank in the other window.
    rank_ = rank;
    const ExplorerRankEffects effects(rank);
    std::vector<std::pair<const char*, std::uint32_t>> lines{
        {"DIC_EXPLORERRANK_HERO_FAVORITE_DAILY_MAX_EXTENSION", effects.daily},
        {"DIC_EXPLORERRANK_HERO_FAVORITE_MAX_EXTENSION", effects.total}};
    // An effect of 0 gets no line: with daily 2 and total 0 one line is left, and with both at 0
    // none is, so noEffects appears instead.
    std::erase_if(lines, [](const auto& line) { return !line.second; });
    cells_.Show(uiTable, cellTemplate, lines, [](UIExplorerRankAcquiredEffectCell& cell, const auto& line) {
        cell.Setup(Norwend::Zoz::TextOf(line.first), std::to_string(line.second));
    });
    noEffects->SetActive(lines.empty());
}
void UIExplorerRankAcquiredEffectsWindow::OnClickRewardList() {
    using List = UIExplorerRankAcquiredEffectsListWindow;
    WindowManager::CreateAndOpen<List>([rank = rank_](List& window) { window.Setup(rank); });
}
