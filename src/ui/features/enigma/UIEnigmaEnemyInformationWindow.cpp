/*
 * Lists the enemies of an Enigma and shows the name and description of the chosen one. The window
 * gives each cell its callback and then its data; a cell reports back through OnUpdateInformation
 * when its toggle goes on or when SelectCell is called. The first cell is selected at the end of
 * the setup, so the texts are filled before the player touches anything.
 */
#include "UIEnigmaEnemyInformationWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/EnigmaData.h"
#include "masterdata/EnigmaEnemyInformationData.h"
#include "masterdata/MobData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Dungeons.h"
#include "ui/features/character/UIConditionResistWindow.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIEnigmaEnemyInformationCell);
COMPONENT(UIEnigmaEnemyInformationWindow);

using namespace Norwend::Zoz;

// ---- One of them

void UIEnigmaEnemyInformationCell::SetUp(Ptr<const NorwendData::MobData> mob, const std::string& description) {
    mob_ = mob;
    this->description = description;
    // An enemy without an icon leaves itemIcon as it is.
    if (const auto icon = mob->Icon())
        itemIcon->SetupOnlyIcon(*icon);
    elementIcon->SetAttribute(static_cast<int>(mob->attribute));
    nameLabel->text = mob->name.Str();
}
// Reports the choice itself after setting the toggle, so the window's texts are filled by this
// call directly.
void UIEnigmaEnemyInformationCell::SelectCell() {
    toggle->Set(true, false);
    OnUpdateInformation(*mob_, description);
}
void UIEnigmaEnemyInformationCell::OnChange() {
    // The cell that is switched off changes as well; only the one that is on may report, or the
    // texts could end up with the wrong enemy.
    if (toggle->IsOn())
        OnUpdateInformation(*mob_, description);
}
void UIEnigmaEnemyInformationCell::OnClickConditionResistInfo() {
    WindowManager::CreateAndOpen<UIConditionResistWindow>(
        [mob = mob_](UIConditionResistWindow& window) { window.SetUp(mob, false, 0); });
}

// ---- All of them

void UIEnigmaEnemyInformationWindow::SetUp(std::uint32_t enigmaCode) {
    titleLabel->text = FormatText(TextOf("DIC_ENIGMA_ENEMY_INFORMATION_TITLE"),
                                  OrEmpty(EnigmaTableHelper::GetEnigmaData(enigmaCode)).name.Str());
    // Emptied first, because without rows no cell is selected and the texts of an earlier Enigma
    // would remain.
    nameLabel->text = descriptionLabel->text = std::string();
    // Rows with an unknown enemy are dropped here, since the cell's SetUp uses its enemy without a
    // check.
    const auto rows =
        AllRows(EnigmaEnemyInformationTableHelper::GetEnigmaEnemyInformationDataList(enigmaCode),
                [](const auto& row) { return static_cast<bool>(MobTableHelper::GetMobData(row.mobCode)); });
    createdCellList.Show(table, cellBase, rows, [this](UIEnigmaEnemyInformationCell& cell, const auto& row) {
        // The callback must be there before SelectCell below, which calls it at once.
        cell.OnUpdateInformation = {this, &UIEnigmaEnemyInformationWindow::OnUpdateInformation};
        cell.SetUp(MobTableHelper::GetMobData(row->mobCode), row->description.Str());
    });
    if (!rows.empty())
        createdCellList[0].SelectCell();
    scrollView->ResetPosition();
}
void UIEnigmaEnemyInformationWindow::OnUpdateInformation(const NorwendData::MobData& mob,
                                                         const std::string& description) {
    nameLabel->text = mob.name.Str();
    descriptionLabel->text = description;
}
