#pragma once
#include "UINorwendBattleEquipLoadCharacter.h"
#include "engine/Callback.h"
#include "masterdata/NorwendBattlePartsCategory.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "ui/widgets/TableRows.h"

class Button;
class Label;
class UIItemDataIcon;
class UINorwendBattlePartParameterView;

// A base, a body or a cover.
class UINorwendBattleEqiupLoadExtendInventoryCell : public NorwendBehaviour {
public:
    // The player knows all three by their code.
    struct Entry {
        std::uint64_t code;
        Ptr<const NorwendData::IconData> icon;
        std::string name, description;
    };
    void Setup(const Entry& entry, const Callback<std::uint64_t>& onClick);
    void SetAsSelected(bool selected);
    void SetAsEquiping(bool equiping);
    std::uint64_t Code() const { return code_; }

private:
    void OnClickCell() { onClick_(code_); }

    Bound<UIItemDataIcon> itemDataIcon{"itemDataIcon"};
    Bound<Label> nameLabel{"nameLabel"}, descriptionLabel{"descriptionLabel"};
    Bound<SceneObject> selectedRootObj{"selectedRootObj"}, equipingRootObj{"equipingRootObj"};
    Handler onClickCell_{"OnClickCell", this, &UINorwendBattleEqiupLoadExtendInventoryCell::OnClickCell, Absent};
    std::uint64_t code_ = 0;
    Callback<std::uint64_t> onClick_;
};

// What the Norwend itself can be: its base, which decides its role, its body, or its cover. The Norwend shows a touched
// body or cover at once.
class UINorwendBattleExtendInventoryView : public NorwendBehaviour {
public:
    using Category = NorwendData::NorwendBattlePartsCategory;
    using Character = UINorwendBattleEquipLoadCharacter;
    using Preset = Character::Preset;
    using Entry = UINorwendBattleEqiupLoadExtendInventoryCell::Entry;

    Callback<std::uint64_t, bool> onConfirm;  // its code, and whether all parts come off, as with another role
    Callback<> onCancel;

    void Open(Character& norwend, const Preset& preset, Category category);
    void Close();
    void OnClickSelectInventoryCancel();

private:
    std::vector<Entry> Entries() const;
    void ShowList(bool fromStart);
    void OnClickExtendCell(std::uint64_t code);
    void Preview(std::uint64_t code);
    void SetupParameterView();
    bool CanChange() const { return selectedCode_ && selectedCode_ != equippedCode_; }
    void OnClickInventoryConfirm();
    void Confirm(bool removeAll);

    Bound<Label> titleLabel{"titleLabel", Absent};
    Bound<CarouselTableView> inventoryTableView{"inventoryTableView"};
    Template<UINorwendBattleEqiupLoadExtendInventoryCell> cellTemplate{"cellTemplate"};
    Bound<Button> confirmButton{"confirmButton"};
    Bound<UINorwendBattlePartParameterView> roleParameterView{"roleParameterView"};
    Setting<std::vector<std::string>> titles{"titles"};  // for bases, bodies and covers
    Handler onConfirm_{"OnClickInventoryConfirm", this, &UINorwendBattleExtendInventoryView::OnClickInventoryConfirm,
                       Absent};
    Handler onCancel_{"OnClickSelectInventoryCancel", this,
                      &UINorwendBattleExtendInventoryView::OnClickSelectInventoryCancel};

    TableRows<Entry, UINorwendBattleEqiupLoadExtendInventoryCell> rows_;
    Ref<Character> viewNorwendCharacter;
    Category currentCategory = Category::Base;
    std::uint64_t equippedCode_ = 0, selectedCode_ = 0;  // 0: none
};
