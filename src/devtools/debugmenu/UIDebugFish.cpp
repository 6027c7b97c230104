/*
 * Lists the fish of the table and unlocks them in the notebook by command, one by its row or all
 * with one button.
 */
#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "masterdata/FishData.h"
#include "masterdata/lookups/Fishing.h"

// Opens the notebook at any fish.
class UIDebugFish : public UIDebugPageBase {
private:
    void OnWake() override;
    void OnClickAll();
    void OnChosen(const UIDebugList::Row& row);

    Bound<UIDebugList> fishList{"fishList"};
    Handler onAll_{"OnClickReleaseAllLibrary", this, &UIDebugFish::OnClickAll};
};
COMPONENT(UIDebugFish);

void UIDebugFish::OnWake() {
    std::vector<UIDebugList::Row> rows;
    // Entries without data have no name to show and get no row.
    for (const auto& [code, fish] : Norwend::Zoz::FishingTableHelper::GetFishTable())
        if (fish)
            rows.push_back({fish->name.Str(), fish->code});
    fishList->Show(rows);
    fishList->onChosen = {this, &UIDebugFish::OnChosen};
}

// Shared by the single fish and the button for all, so both send the same command; fish 12 gives
// "fish learn 12".
static std::string CommandFor(std::uint64_t fish) {
    return FormatText("fish learn {0}", fish);
}
void UIDebugFish::OnClickAll() {
    std::vector<std::string> commands;
    // One command for each key of the table, sent together in a single call.
    for (const auto& [code, fish] : Norwend::Zoz::FishingTableHelper::GetFishTable())
        commands.push_back(CommandFor(code));
    SendCommands(commands, "釣り手帳を全開放しました。");
}
void UIDebugFish::OnChosen(const UIDebugList::Row& row) {
    SendCommands({CommandFor(row.code)}, row.name + "\n釣り手帳を開放しました。");
}
