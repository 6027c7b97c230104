/*
 * Puts what claimed goals have brought into one list, opens the window that shows it, and passes
 * the closing of that window on to whoever listens to OnRewardWindowClose.
 */
#include "models/guide/AdventurerGuideModel.h"
#include "models/inventory/StackItemInventoryInfo.h"
#include "ui/features/guide/UIAdventurerGuideRewardWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

void AdventurerGuideModel::ShowRewards(const std::string& title, bool isBulk, const Items& rewards,
                                       const Items& presents) {
    // Presents come first and equal items aren't merged: 2 presents and 3 rewards make 5 entries.
    std::vector<StackItemInventoryInfo> items(presents.begin(), presents.end());
    for (const auto& reward : rewards)
        items.emplace_back(reward);
    WindowManager::CreateAndOpen<UIAdventurerGuideRewardWindow>(
        {this, [this, items, title, isBulk, isInPresentBox = !presents.empty()](UIAdventurerGuideRewardWindow& window) {
             const Callback<> onClose(this, [this] { OnRewardWindowClose.Raise(); });
             if (isBulk)
                 window.SetupBulkWindow(items, isInPresentBox, onClose);
             else
                 window.SetupIndividualWindow(title, items, isInPresentBox, onClose);
         }});
}

}  // namespace Norwend::Models
