#pragma once
#include "EquipmentSlotMaterialSelectWindow.h"
#include "models/inventory/ItemInventoryModel.h"

class Button;
class Label;
class UIEnhanceLevelBanner;

// Raises one of the places in which a character wears equipment, by as many levels as the player wants at once: for
// gold, crystals and other pieces. The level stays when the character wears something else there.
class UIEquipmentSlotEnhanceWindow : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Equipment = Shared<Norwend::Models::EquipmentInventoryInfo>;

    struct EquipmentCell {
        Bound<UIItemDataIcon> itemIcon{"itemIcon"};
        Bound<Label> numberLabel{"numberLabel"};
        Bound<SceneObject> filter{"filter"};  // none of these is needed
    };
    GroupList<EquipmentCell, 3> materials{"materials"};  // by rarity
    Bound<UIEnhanceLevelBanner> currentLevelBanner{"currentLevelBanner"}, nextLevelBanner{"nextLevelBanner"};
    Bound<Label> equipmentNameLabel{"equipmentNameLabel", Absent}, goldLabel{"goldLabel"},
        itemNameLabel{"itemNameLabel"}, countLabel{"countLabel"}, enhanceLebel{"enhanceLebel"};
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};  // the crystals
    Bound<Button> enhanceButton{"enhanceButton"}, levelUpButton{"levelUpButton"}, levelDownButton{"levelDownButton"};
    Bound<SceneObject> helpButton{"helpButton"}, craftButton{"craftButton"};  // where there is something behind them
    Setting<Color> enhoughLabelColor{"enhoughLabelColor"}, notEnhoughLabelColor{"notEnhoughLabelColor"};

    void Setup(const Shared<Character>& character, const Equipment& info);
    void Close() override;
    std::uint32_t TargetLevel() const { return targetLevel_; }

private:
    using ItemInventoryModel = Norwend::Models::ItemInventoryModel;
    void OnShown() override;
    void OnHidden() override;
    void OnInventoryUpdated();
    Equipment FindPiece() const;  // as it is worn now
    void SetTarget(std::uint32_t level);
    void Refresh();
    void ShowMaterials();
    void ChooseCrystal();
    bool HasMaterials() const;
    std::uint32_t SelectedOf(std::int32_t rarity) const;
    void OnClickLevelUp() { SetTarget(targetLevel_ + 1); }
    void OnClickLevelDown() { SetTarget(targetLevel_ - 1); }
    void OnClickCell();
    void OnClickCrystaleItem();
    void OnClickHelp();
    void OnClickEnhance();
    Routine Enhance();
    void OnResultRead();
    void CloseIfSlotLevelMax();
    void OnClickClose() { Close(); }
    Handler onClickEnhance_{"OnClickEnhance", this, &UIEquipmentSlotEnhanceWindow::OnClickEnhance, Absent},
        onClickCell_{"OnClickCell", this, &UIEquipmentSlotEnhanceWindow::OnClickCell, Absent},
        onClickCrystal_{"OnClickCrystaleItem", this, &UIEquipmentSlotEnhanceWindow::OnClickCrystaleItem, Absent},
        onClickHelp_{"OnClickHelp", this, &UIEquipmentSlotEnhanceWindow::OnClickHelp, Absent},
        onClickLevelUp_{"OnClickLevelUp", this, &UIEquipmentSlotEnhanceWindow::OnClickLevelUp, Absent},
        onClickLevelDown_{"OnClickLevelDown", this, &UIEquipmentSlotEnhanceWindow::OnClickLevelDown, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIEquipmentSlotEnhanceWindow::OnClickClose};

    Shared<Character> character_;
    Equipment info_;
    EquipmentSlotMaterialSelectWindow::Equipments materialEquipments_;
    SlotEnhanceNeeds needs_;
    std::uint64_t crystalItemCode_ = 0;
    std::uint32_t targetLevel_ = 0;
    bool shouldClearMaterials_ = true, isEnhancing_ = false;
};
