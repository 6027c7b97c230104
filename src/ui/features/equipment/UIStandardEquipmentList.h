#pragma once
#include "UIBasicEquipmentList.h"
#include "models/inventory/ItemInventoryModel.h"

class UIEquipmentInfoCell;
class WindowBase;

// The weapons and clothes that a character wears. One of them is changed by a choice among those that would fit.
class UIStandardEquipmentList : public IUIBasicEquipmentList {
public:
    Template<UIEquipmentInfoCell> equipmentInfoCellBase{"equipmentInfoCellBase"};
    Bound<SceneObject> cellRoot{"cellRoot"};

    void Setup(const Shared<Character>& characterInfo, bool isOperability) override;
    void Release() override;
    void Disable() override;
    UIEquipmentInfoCell* GetEquipInfoCell(std::size_t index) const;

private:
    using Equipment = Shared<Norwend::Models::EquipmentInventoryInfo>;
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void OnUpdateEquipment();
    void ShowEquipSelectListArea(const Equipment& equipmentInfo, int selectCellNo, std::uint8_t slotNumber);
    void OnSelectEquipment(const Equipment& old, const Equipment& chosen, std::uint8_t slotNumber);
    void OnSelectListClosed(WindowBase& window);
    void OnTapBlockFilter();
    void SetBlockFilter(int selectNum);
    void ResetCellsFilter();

    std::vector<Ref<UIEquipmentInfoCell>> equipmentInfoCells_;
    Shared<Character> characterInfo_;
    bool isOperability_ = true, isStale_ = false;  // drawn anew in the next frame
};
