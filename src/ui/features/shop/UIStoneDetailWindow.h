#pragma once
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIIcon;
namespace NorwendData {
struct QuorveBuffData;
}

// What a number of stones brings.
class UIQuorveBuffCell : public NorwendBehaviour {
public:
    void Setup(const NorwendData::QuorveBuffData& data);

private:
    Bound<Label> stoneCountLabel{"stoneCountLabel"}, descriptionLabel{"descriptionLabel"};
    Bound<UIIcon> buffIcon{"buffIcon"};
};

// How much gold or how many stones the player has, and how many of them he has paid for.
class UIStoneDetailWindow : public WindowBase {
public:
    // `token`: the kind of item. `requestUpdatePurchase`: the server looks whether he has bought some elsewhere.
    static void OpenFor(std::int32_t token, bool requestUpdatePurchase);
    static void OpenWithBuffs();  // what a number of stones brings, too, where the tables know of it

private:
    void OnShown() override;
    void Setup(std::int32_t token);
    void ShowBuffs();
    void UpdateItemCount();
    void OnInventoryUpdated() { UpdateItemCount(); }
    void OnClickClose() { Close(); }

    Bound<Label> titleLabel{"titleLabel"}, discriptionLabel{"discriptionLabel"}, freeLabel{"freeLabel"},
        freeCountLabel{"freeCountLabel"}, paymentCountLabel{"paymentCountLabel"};
    Bound<SceneObject> paymentRow{"paymentRow"}, buffTable{"buffTable"};
    Template<UIQuorveBuffCell> cellTemplate{"cellTemplate"};
    BackHandler onClickClose_{"OnClickClose", this, &UIStoneDetailWindow::OnClickClose};
    std::int32_t token_ = 0;
    CellList<UIQuorveBuffCell> buffs_;
};
