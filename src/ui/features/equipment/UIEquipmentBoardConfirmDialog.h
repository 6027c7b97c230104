/*
 * Declares two windows: one that asks for an answer about a slot or a group of slots, and one that
 * lists materials as cells of a table. Each takes its data in a public setup call and keeps it in
 * private fields, since it also has hooks for being shown and for inventory updates that come
 * after that call. The first reports through callbacks, the second has nothing to report and can
 * only be closed.
 */
#pragma once
#include "masterdata/MaterialItem.h"
#include "models/equipment/EquipmentInventoryInfo.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

// Named without their headers, which keeps those out of whoever includes this one. A source that
// calls members of these classes has to include them itself.
class Button;
class Label;
class Table;
class UICampaignBand;
class UIItemDataIcon;
class UIRequirementItemCell;

// Asks before a rune is set or taken away, and tells what is in the way.
class UIEquipmentBoardConfirmDialog : public WindowBase {
public:
    using Equipment = Shared<Norwend::Models::EquipmentInventoryInfo>;
    using Slots = std::vector<std::uint32_t>;

    Bound<UIItemDataIcon> MaterialIcon{"MaterialIcon"};
    Bound<Label> NameLabel{"NameLabel"}, DescriptionLabel{"DescriptionLabel"}, OwnedItemLabel{"OwnedItemLabel"};
    Bound<Label> effectLabel{"effectLabel"};  // what the rune brings
    Bound<Label> ResultLabel{"ResultLabel"}, MultipleOpenLabel{"MultipleOpenLabel"}, RequiredGold{"RequiredGold"};
    Bound<SceneObject> GoldRoot{"GoldRoot"}, materialRoot{"materialRoot"};
    Bound<UICampaignBand> campaignBand{"campaignBand"};
    Bound<Button> ConfirmButton{"ConfirmButton"}, EquipLimitBreakButton{"EquipLimitBreakButton"},
        RemoveButton{"RemoveButton"};
    Bound<Label> ConfirmButtonLabel{"ConfirmButtonLabel"};
    // The second color starts as opaque red, the first is given no value here.
    Setting<Color> goldLabelDefaultColor{"goldLabelDefaultColor"},
        goldLabelDisableColor{"goldLabelDisableColor", {1, 0, 0, 1}};
    Callback<> confirmCallback, removeCallback;

    // `openSlots` would get their runes together; `result` is what the server said.
    void SetUp(const Equipment& inventoryInfo, std::uint32_t slotCode, const Slots& openSlots, std::uint32_t result);

private:
    void OnShown() override;
    void OnInventoryUpdated();
    // Gives a code of the same type as resultCode_, but being const it cannot store it there. That
    // is left to the caller.
    std::uint32_t Judge() const;
    void Refresh();
    void OnClickConfirm();
    void OnClickRemove();
    void OnClickEquipLimitBreak();
    // Runs neither confirmCallback nor removeCallback itself.
    void OnClickCancel() { Close(); }
    Handler onClickConfirm_{"OnClickConfirm", this, &UIEquipmentBoardConfirmDialog::OnClickConfirm, Absent},
        onClickRemove_{"OnClickRemove", this, &UIEquipmentBoardConfirmDialog::OnClickRemove, Absent},
        onClickEquipLimitBreak_{"OnClickEquipLimitBreak", this, &UIEquipmentBoardConfirmDialog::OnClickEquipLimitBreak,
                                Absent};
    BackHandler onClickCancel_{"OnClickCancel", this, &UIEquipmentBoardConfirmDialog::OnClickCancel};

    Equipment inventoryInfo_;
    std::uint32_t slotCode_ = 0, resultCode_ = 0;
    Slots openSlots_;
    // Wider than the codes above, as 32 bits would cut off a cost beyond 4,294,967,295.
    std::uint64_t cost_ = 0;
};

// All that runes need, beside what the player has of it.
class UIEquipmentBoardNotEnoughMaterialListConfirmDialog : public WindowBase {
public:
    Bound<Table> tableView{"tableView"};
    Template<UIRequirementItemCell> cellTemplate{"cellTemplate"};
    void Setup(const std::vector<NorwendData::MaterialItem>& materialList);

private:
    void OnShown() override;
    void OnInventoryUpdated();
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UIEquipmentBoardNotEnoughMaterialListConfirmDialog::OnClickClose};

    CellList<UIRequirementItemCell> cells_;
    // Held by value, because Setup gets only a reference and the list is needed after that call.
    std::vector<NorwendData::MaterialItem> requireMaterialList_;
};
