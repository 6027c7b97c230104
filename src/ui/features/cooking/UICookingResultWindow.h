#pragma once
#include "models/cooking/CookingModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIItemDataIcon;
class UIStatusTweenFaderController;

// Somebody who has eaten, with the dish, whose name nobody may have known before, and his stamina before and now.
class UICookingResultCell : public NorwendBehaviour {
public:
    void Setup(const Norwend::Models::CharacterInventoryInfo& info, std::uint32_t beforeStamina,
               const std::string& dish);

private:
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> beforeLabel{"beforeLabel"}, afterLabel{"afterLabel"}, dishLabel{"dishLabel", Absent};
    Bound<UIStatusTweenFaderController> statusFaderController{"statusFaderController"};
};

// What a meal has done for everybody.
class UICookingResultWindow : public WindowBase {
public:
    using Results = std::vector<Norwend::Network::mission_protocol::cooking_make_result_struct>;
    using Dishes = std::vector<std::uint32_t>;
    static void Open(const Results& cooked, const Dishes& discovered);  // which nobody had made before

private:
    void Setup(const Results& cooked);
    void Celebrate(const Dishes& discovered);
    void OnClickClose() { Close(); }

    Bound<Label> discoveryLabel{"discoveryLabel", Absent};
    Bound<SceneObject> table{"table"};
    Template<UICookingResultCell> cellTemplate{"cellTemplate"};
    BackHandler onClickClose_{"OnClickClose", this, &UICookingResultWindow::OnClickClose};
    CellList<UICookingResultCell> cells_;
};
