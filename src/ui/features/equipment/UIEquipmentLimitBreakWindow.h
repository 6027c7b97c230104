#pragma once
#include "models/equipment/EquipmentLimitBreakModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class ScrollView;
class Table;
class Toggle;
class UICampaignBand;
class UIItemDataIcon;

// A piece that can be spent for a limit break.
class UIEquipmentLimitBreakMaterialCell : public Component {
public:
    using Equipment = Shared<Norwend::Models::EquipmentInventoryInfo>;
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<SceneObject> selectFrame{"selectFrame"}, lockIcon{"lockIcon"};

    void Setup(const Equipment& equipInfo, bool showPossessionCount, const Callback<const Equipment&>& clickAction);
    void SetState(bool isSelected, bool isLocked);  // locked: it stays whatever happens; else it may be lost

private:
    void OnClickCell() { clickAction_(Equipment(inventoryInfo_)); }
    Handler onClickCell_{"OnClickCell", this, &UIEquipmentLimitBreakMaterialCell::OnClickCell, Absent};
    Equipment inventoryInfo_;
    Callback<const Equipment&> clickAction_;
};

// Shows what may be lost. Precious pieces want a tick first.
class UIEquipmentLimitBreakConfirmWindow : public WindowBase {
public:
    using Equipment = UIEquipmentLimitBreakMaterialCell::Equipment;
    Bound<Table> continuousTable{"continuousTable"};
    Template<UIEquipmentLimitBreakMaterialCell> materialIcon{"materialIcon"};
    Bound<SceneObject> preciousItemCheckBox{"preciousItemCheckBox"};
    Bound<Toggle> preciousItemCheckBoxToggle{"preciousItemCheckBoxToggle"};
    Bound<Label> preciousItemCheckBoxLabel{"preciousItemCheckBoxLabel"};
    Bound<Button> confirmButton{"confirmButton"};

    void Setup(const Equipment& material, std::uint32_t attempts, const Callback<>& onConfirm);

private:
    void OnCheckBoxChange();
    void OnClickOk();
    void OnClickClose() { Close(); }
    Handler onCheckBoxChange_{"OnCheckBoxChange", this, &UIEquipmentLimitBreakConfirmWindow::OnCheckBoxChange, Absent},
        onClickOk_{"OnClickOk", this, &UIEquipmentLimitBreakConfirmWindow::OnClickOk, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIEquipmentLimitBreakConfirmWindow::OnClickClose};
    CellList<UIEquipmentLimitBreakMaterialCell> materials_;
    bool isNeedCheckPreciousItem_ = false;
    Callback<> onConfirm_;
};

// Breaks the limit of what a character wears, so that its board takes more runes: a piece of the same character is
// spent, and it may go wrong. A protection item saves the piece.
class UIEquipmentLimitBreakWindow : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Equipment = UIEquipmentLimitBreakMaterialCell::Equipment;
    enum class EquipmentTabType { Main, Sub, Current };  // current: a copy of what is worn, which needs protection

    Bound<UIItemDataIcon> characterIcon{"characterIcon"}, protectionItemIcon{"protectionItemIcon"};
    Bound<Label> characterNameLabel{"characterNameLabel"}, limitBreakLevelTitleLabel{"limitBreakLevelTitleLabel"},
        pervLevelLabel{"pervLevelLabel"}, nextLevelLabel{"nextLevelLabel"},
        awakeningLevelTitleLabel{"awakeningLevelTitleLabel"}, curAwakeningLevelLabel{"curAwakeningLevelLabel"},
        nextAwakeningLevelLabel{"nextAwakeningLevelLabel"}, chanceToSuccessLabel{"chanceToSuccessLabel"},
        protectionItemLabel{"protectionItemLabel"}, warningMessageLabel{"warningMessageLabel"},
        continuousSelectLabel{"continuousSelectLabel"}, goldLabel{"goldLabel"},
        startLimitBreakButtonLabel{"startLimitBreakButtonLabel"};
    Setting<Color> goldEnoughColor{"goldEnoughColor"}, goldlessColor{"goldlessColor", {1, 0, 0, 1}};
    BoundList<Toggle> tabs{"tabs", 3};  // by EquipmentTabType
    Bound<Table> equipMaterialTable{"equipMaterialTable"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UIEquipmentLimitBreakMaterialCell> equipMaterialIcon{"equipMaterialIcon"};
    Bound<SceneObject> nonMaxLevelVisibleObjectsRoot{"nonMaxLevelVisibleObjectsRoot"},
        maxLevelVisibleObjectsRoot{"maxLevelVisibleObjectsRoot"}, chanceToSuccessRoot{"chanceToSuccessRoot"};
    Bound<Toggle> protectionItemToggle{"protectionItemToggle"}, isContinuousToggle{"isContinuousToggle"},
        isSelectedKeepToggle{"isSelectedKeepToggle"};
    Bound<Button> startLimitBreakButton{"startLimitBreakButton"};
    Bound<UICampaignBand> campaignBand{"campaignBand"};
    Bound<UIEquipmentLimitBreakConfirmWindow> confirmWindow{"confirmWindow"};

    void Setup(const Shared<Character>& characterInfo, EquipmentTabType showTab, bool isResetSelectedCostEquipmentItem);

private:
    void OnShown() override;
    void OnHidden() override;
    void OnInventoryUpdated();

    std::uint32_t Attempts() const;
    std::uint32_t SlotShown() const;  // of the character's equipment, whose limit is broken
    std::uint32_t Level() const;
    const NorwendData::EquipmentLimitBreakRateData* Step() const;  // null: its limit can't be broken any further
    bool CanStart() const;
    void ShowMaterials();
    void Refresh();
    void ShowAwakening();
    void Select(const Equipment& material);

    void OnChangeTab();
    void OnClickLimitBreakStart();
    Routine LimitBreak(std::uint32_t attempts);
    void ShowResult(std::uint32_t result, std::uint32_t attempts, std::uint32_t failed, bool isLost);
    void OnResultRead();
    void OnClickClose() { Close(); }
    Handler onChangeTab_{"OnChangeTab", this, &UIEquipmentLimitBreakWindow::OnChangeTab, Absent},
        refresh_{"Refresh", this, &UIEquipmentLimitBreakWindow::Refresh, Absent},
        onClickLimitBreakStart_{"OnClickLimitBreakStart", this, &UIEquipmentLimitBreakWindow::OnClickLimitBreakStart,
                                Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIEquipmentLimitBreakWindow::OnClickClose};

    Shared<Character> charaInfo_;
    EquipmentTabType curEquipTab_ = EquipmentTabType::Main;
    std::uint32_t triedSlot_ = 0;  // stays on view among what is worn
    Equipment selected_;
    std::vector<std::pair<std::uint64_t, Ref<UIEquipmentLimitBreakMaterialCell>>> cells_;
    std::uint64_t protectionItemCode_ = 0, needGold_ = 0;  // of one attempt
    std::uint32_t campaignCode_ = 0;
    bool isBusy_ = false;
    CommunicationWaiting::Hold waiting_;
};
