/*
 * Shows the help levels from the master data and stores the one that is tapped. Opening fills the
 * texts each time; choosing writes the setting, has the battle config updated and closes.
 */
#include "UINorwendBattleAssistantWindow.h"

#include "battle/norwend/NorwendBattleManager.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/NorwendBattleAssistantData.h"
#include "masterdata/lookups/NorwendBattle.h"

COMPONENT(UINorwendBattleAssistantWindow);

void UINorwendBattleAssistantWindow::Open() {
    WindowBase::Open();
    for (std::size_t i = 0; i < titles.size(); ++i) {
        // Table ids start at 1: titles[0] shows level 1, the one OnClickBeginner chooses.
        const auto& level =
            NorwendData::OrEmpty(Norwend::Zoz::NorwendBattleAssistantTableHelper::GetNorwendBattleAssistantData(
                static_cast<std::int32_t>(i + 1)));
        titles[i].text = level.name.Str();
        descriptions[i].text = level.description.Str();
    }
}
void UINorwendBattleAssistantWindow::Choose(std::int32_t level) {
    Norwend::Zoz::Config::GetGameConfig().NorwendBattleAssistant.SetValue(level);
    // Comes after SetValue, so that the new level is already stored.
    NorwendBattleManager::UpdateKVBConfig();
    Close();
}
