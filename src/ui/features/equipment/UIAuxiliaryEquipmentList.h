#pragma once
#include "core/NorwendBehaviour.h"
#include "models/equipment/AuxiliaryEquipmentModel.h"
#include "models/inventory/ItemInventoryModel.h"

class UIItemDataIcon;
class WindowBase;

// A place behind a piece: locked, empty, or with another piece.
class UIAuxiliaryEquipmentIndexCell : public NorwendBehaviour {
public:
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<SceneObject> activeSymbol{"activeSymbol", Absent}, deactiveSymbol{"deactiveSymbol"};  // open or locked
    Bound<SceneObject> SelectingSymbol{"SelectingSymbol"};
    Callback<> onSelectIndex;

    void Setup(const Norwend::Models::AuxiliaryEquipmentIndexModel& model);
    void SetSelecting(bool isSelecting);
    bool IsLock() const { return isLock_; }

private:
    void OnClickIndex() { onSelectIndex(); }
    Handler onClickIndex_{"OnClickIndex", this, &UIAuxiliaryEquipmentIndexCell::OnClickIndex};
    bool isLock_ = false;
};

// The places behind one piece, as many as there are in its layout at most.
class UIAuxiliaryEquipmentSlotCell : public NorwendBehaviour {
public:
    static constexpr int kIndexes = 5;
    BoundList<UIAuxiliaryEquipmentIndexCell> indexCells{"indexCells", kIndexes};
    Callback<std::uint32_t> onSelectIndex;

    void Setup(const Norwend::Models::AuxiliaryEquipmentSlotModel& model);
    void SetSelectingIndex(std::optional<std::uint32_t> selectIndex);
    void SetSelectingIndexsFromUnlocked(std::uint32_t selectIndex);  // the locked ones up to it
};

// What else of its equipment a character wears, unseen behind the pieces that it fights with. A touched place is
// filled, or unlocked with all before it.
class UIAuxiliaryEquipmentList : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    BoundList<UIAuxiliaryEquipmentSlotCell> slotCells{"slotCells", 2};

    // In the mode everything is listed that could be worn so; the close button of that list ends it.
    void Setup(const Shared<Character>& character, bool isOperability, bool isAuxiliaryEquipmentMode,
               const Callback<>& onSelectListCloseButtonClicked);
    void ApplyAuxiliaryEquipmentMode(bool isShowAuxiliaryEquipmentMode);
    static bool IsOfUse(const Shared<Character>& character);  // he has such places, or something that unlocks them

private:
    using ItemInventoryModel = Norwend::Models::ItemInventoryModel;
    using Characters = ItemInventoryModel::List<Character>;
    using Equipment = Shared<Norwend::Models::EquipmentInventoryInfo>;
    using UnlockModel = Norwend::Models::AuxiliaryEquipmentUnlockIndexModel;

    void OnShown() override;
    void OnHidden() override;
    void OnUpdateCharacterInventory(const ItemInventoryModel::Characters& all, const Characters& updated);
    void Refresh(const Shared<Character>& character);
    void ShowEquippableAuxiliaryList();
    void OnSelectIndex(std::uint32_t slot, std::uint32_t index);
    void SelectEquipment(std::uint32_t slot, std::uint32_t index);
    void UnlockIndex(std::uint32_t slot, std::uint32_t index);
    void ChangeEquipment(std::uint32_t slot, std::uint32_t index, const Equipment& chosen);
    Routine Change(std::uint32_t slot, std::uint32_t index, Equipment chosen);
    void OnChanged(std::uint32_t oldLevel, std::uint32_t newLevel);
    void Unlock(const UnlockModel& target);
    Routine ShowUnlocked(Norwend::Models::Answer answer);
    void ReleaseSelectingIndex();
    void OnChoiceClosed(WindowBase& window);
    Routine ShowListAfter(Ref<WindowBase> window);

    std::unique_ptr<Norwend::Models::AuxiliaryEquipmentModel> model_;
    bool isOperability_ = true, isShowAuxiliaryEquipmentMode_ = false;
    Callback<> onSelectListCloseButtonClicked_;
};
