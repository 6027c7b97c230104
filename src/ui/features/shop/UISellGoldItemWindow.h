#pragma once
#include "masterdata/Forward.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class ScrollView;
class Table;
class UILevelUpMaterialInfoCell;

namespace NorwendData {
struct StackItem;
}

// For whom an upgrade costs more gold than he has: sells things that are good for nothing else, or leads to gold on
// sale.
class UISellGoldItemWindow : public WindowBase {
public:
    static void OpenSellGoldItemWindow(std::uint64_t missingGold);
    void Setup(std::uint64_t requiredGold);

private:
    void OnUpdateMaterialCount(const NorwendData::StackItem& item, int count);
    std::uint32_t Room() const;  // for gold
    void OnClickSell();
    void SellItems();
    Routine Sell();
    void OnClickBuyGold();
    void OnClickClose() { Close(); }

    Bound<Table> cellTable{"cellTable"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UILevelUpMaterialInfoCell> cellTemplate{"cellTemplate"};
    Bound<Button> sellButton{"sellButton"};
    Bound<Label> sellGoldLabel{"sellGoldLabel"}, requiredGoldLabel{"requiredGoldLabel"};
    Bound<SceneObject> limitWarning{"limitWarning"};
    Handler onClickSell_{"OnClickSell", this, &UISellGoldItemWindow::OnClickSell, Absent};
    Handler onClickBuyGold_{"OnClickBuyGold", this, &UISellGoldItemWindow::OnClickBuyGold};
    BackHandler onClickClose_{"OnClickClose", this, &UISellGoldItemWindow::OnClickClose};
    std::vector<Ref<UILevelUpMaterialInfoCell>> cells_;
    std::uint64_t requiredGold_ = 0;
    std::uint32_t goldSum = 0;  // that the chosen ones bring
};
