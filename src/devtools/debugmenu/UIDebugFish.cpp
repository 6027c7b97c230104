#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "engine/ComponentType.h"
#include "masterdata/lookups/Fishing.h"

// All fish, which the notebook will be opened for as soon as there is a command.
class UIDebugFish : public UIDebugPageBase {
private:
    void OnWake() override;
    void OnClickAll() { TellNoCommand(); }
    void OnChosen(const UIDebugList::Row&) { TellNoCommand(); }

    Bound<UIDebugList> fishList{"fishList"};
    Handler onAll_{"OnClickReleaseAllLibrary", this, &UIDebugFish::OnClickAll};
};
COMPONENT(UIDebugFish);

void UIDebugFish::OnWake() {
    std::vector<UIDebugList::Row> rows;
    for (const auto& [code, fish] : Norwend::Zoz::FishingTableHelper::GetFishTable())
        if (fish)
            rows.push_back({fish->name.Str(), fish->code});
    fishList->Show(rows);
    fishList->onChosen = {this, &UIDebugFish::OnChosen};
}
