/*
 * Shows every costume of the master table in one list and requests the chosen one for the player.
 * The list is built once, on waking; choosing a row or reopening the page asks the inventory
 * whether the costume is owned. The answer decides which of two objects is visible, the button or
 * the note that it is already there.
 */
#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CostumeTableData.h"
#include "masterdata/lookups/Characters.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

// All costumes, to be found by their own name or by whom they are for, and to be given to the player.
class UIDebugCostume : public UIDebugPageBase {
private:
    void OnWake() override;
    void OnOpen() override { UpdateButtons(); }
    void OnChosen(const UIDebugList::Row&) { UpdateButtons(); }
    void UpdateButtons();
    void UpdateButtonState(bool isHasItem);
    void OnClickAddCostume();

    Bound<UIDebugList> costumeList{"costumeList"};
    Bound<SceneObject> addCostumeButton{"addCostumeButton"}, alreadyOwned{"alreadyOwned"};
    Handler onAdd_{"OnClickAddCostume", this, &UIDebugCostume::OnClickAddCostume};
};
COMPONENT(UIDebugCostume);

void UIDebugCostume::OnWake() {
    std::vector<UIDebugList::Row> rows;
    for (const auto& [code, costume] : Tables().CostumeTable)
        if (costume) {
            // May find nobody; OrEmpty then supplies an empty name, and the row starts with ": "
            // but is still listed.
            const auto wearer = CharacterTableHelper::GetBaseCharacterData(costume->baseCharacterCode);
            rows.push_back({FormatText("{0}: {1} ({2})", OrEmpty(wearer).name.Str(), costume->name.Str(),
                                       costume->description.Str()),
                            costume->code});
        }
    // The wearer's name comes first in the text, so sorting by it puts the costumes of one
    // character together.
    std::sort(rows.begin(), rows.end(), [](const auto& a, const auto& b) { return a.name < b.name; });
    costumeList->Show(rows);
    costumeList->onChosen = {this, &UIDebugCostume::OnChosen};
}
void UIDebugCostume::UpdateButtons() {
    const auto& chosen = costumeList->chosen;
    UpdateButtonState(chosen && Norwend::Models::ItemInventoryModel::Get().HasItem(chosen->code));
}
// Ownership is passed in and not looked up, so that a caller can state it ahead of the inventory.
// With nothing chosen, both objects are hidden.
void UIDebugCostume::UpdateButtonState(bool isHasItem) {
    addCostumeButton->SetActive(costumeList->chosen && !isHasItem);
    alreadyOwned->SetActive(costumeList->chosen && isHasItem);
}
void UIDebugCostume::OnClickAddCostume() {
    // Needs a chosen row, as it is read without a test. UpdateButtonState hides the button as long
    // as there is none.
    AskFor({{costumeList->chosen->code}}, "Asked for " + costumeList->chosen->name);
    // Shows the costume as owned right after asking, without another look at the inventory. That
    // also hides the button against a second click.
    UpdateButtonState(true);
}
