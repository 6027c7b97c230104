/*
 * Declares the loadout window and what it keeps between events: the working preset, whether it has
 * unsaved edits, the category shown and the cell whose list is open. Button handlers and callbacks
 * from cells, lists and dialogs lead to the private methods, which change this state and redraw
 * from it. Setup has to provide a preset first, because without one the commands that edit or save
 * do nothing.
 */
#pragma once
#include "RecommendedAccessories.h"
#include "UINorwendBattleEquipLoadCharacter.h"
#include "core/WindowIndex.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class UINorwendBattleAbilityParameterView;
class UINorwendBattleEquipLoadSlotCellSetting;
class UINorwendBattleExtendInventoryView;
class UINorwendBattleImportPresetDialog;
class UINorwendBattleInventoryView;
class UIWindowContentTabController;

// Builds the player's Norwend for the battle. He changes a copy of the preset in use, which the view shows; the server
// hears of it when he saves.
class UINorwendBattleEquipLoadWindow : public WindowBase {
public:
    // InventoryView lies over one of the other three, which are tabs; prevCategory remembers the
    // tab to return to.
    enum class CategoryGroupType { InventoryView, Base, Visual, Decoration };  // a list of parts, or the places
    using Cell = UINorwendBattleEquipLoadSlotCellSetting;
    using Character = UINorwendBattleEquipLoadCharacter;
    using Preset = Character::Preset;

    void Setup();  // with the preset in use
    // This and ImportPreset change only the working copy and do nothing without one. Neither sends
    // a save.
    void MakeRecommendAccessory(RecomendAccessoryType type);
    void ImportPreset(const std::vector<Norwend::Network::mission_protocol::equip_norwend_parts_struct>& parts);

    // ---- For whoever explains it
    UINorwendBattleInventoryView* NormalInventoryView() const { return normalInventoryView.Get(); }
    const BoundList<Cell>& NorwendWeaponSlotCells() const { return norwendWeaponSlotCells; }

private:
    using PartInfo = Character::PartInfo;

    void OnShown() override;
    void OnHidden() override;
    void Closed() override;
    // Keeps the given object itself and edits it later, so a preset of the model has to be copied
    // before it is passed.
    void Show(const Shared<Preset>& preset, bool isChanged);
    void ShowCells();
    std::vector<Cell*> AllCells() const;
    void ChangeCategory(CategoryGroupType category);
    void Changed();  // the preset, which is shown as it is now

    void OnEquipPartLoadCellClick(const Cell& cell);
    void OnNormalInventoryViewConfirm(const PartInfo& part);
    void OnNormalInventoryViewRemove();
    void OnExtendInventoryViewConfirm(std::uint64_t code, bool removeAll);
    void OnInventoryViewClosed();
    // Changes the preset and the character only; the caller has to finish with Changed.
    void PutPart(const PartInfo& part);

    void SetPresetNameLabel();
    void RenamePreset(const std::string& newName);
    void OnPresetListViewClosed(bool presetChanged);
    void Save();
    void OnRecvPresetSaved(bool saved);
    bool HasWeaponEquipped() const;

    void OnClickClose();
    void OnClickBack();
    void OnClickSave();
    void OnClickOpenPresetSelection();
    void OnClickRenamePreset();
    void OnClickImport();
    void OnClickRecommendAccessory();
    void OnClickCategoryGroupBase() { ChangeCategory(CategoryGroupType::Base); }
    void OnClickCategoryGroupVisual() { ChangeCategory(CategoryGroupType::Visual); }
    void OnClickCategoryGroupDecoration() { ChangeCategory(CategoryGroupType::Decoration); }

    Bound<Character> viewNorwendCharacter{"viewNorwendCharacter"};
    Bound<UINorwendBattleInventoryView> normalInventoryView{"normalInventoryView"};
    Bound<UINorwendBattleExtendInventoryView> extendInventoryView{"extendInventoryView"};
    Bound<UINorwendBattleAbilityParameterView> parameterRoot{"parameterRoot"};
    Bound<UINorwendBattleImportPresetDialog> importPresetDialog{"importPresetDialog"};
    Bound<UIWindowContentTabController> basePartTab{"basePartTab"}, accessoryPartTab{"accessoryPartTab"},
        decorationPartTab{"decorationPartTab"};
    BoundList<Button> presetButtons{"presetButtons", 0};  // that lead away from a list of parts
    Bound<SceneObject> categoryGroupRootObj{"categoryGroupRootObj"},
        categoryGroupBaseRootObj{"categoryGroupBaseRootObj"},
        categoryGroupAccessoryRootObj{"categoryGroupAccessoryRootObj"},
        categoryGroupDecorationRootObj{"categoryGroupDecorationRootObj"};
    Bound<Label> renamePresetButtonLabel{"renamePresetButtonLabel"};
    Bound<Cell> norwendBaseSlotCell{"norwendBaseSlotCell"}, norwendBodySlotCell{"norwendBodySlotCell"},
        norwendCoverSlotCell{"norwendCoverSlotCell"};
    // The order of the accessory cells matters: a cell's index picks both its recommended parts
    // and its entry in ReccomendBoneNames.
    BoundList<Cell> norwendWeaponSlotCells{"norwendWeaponSlotCells", 3},
        norwendAccessorySlotCells{"norwendAccessorySlotCells", 5},
        norwendDecorationSlotCells{"norwendDecorationSlotCells", 7};
    Setting<std::vector<std::string>> ReccomendBoneNames{"ReccomendBoneNames"};  // for each place of an accessory
    // Converted to std::size_t when used, so it must not be negative: -1 would become a huge
    // count.
    Setting<int> ReccomendHalfUsedHpCount{"ReccomendHalfUsedHpCount", 2};

    using Me = UINorwendBattleEquipLoadWindow;
    Handler onClose_{"OnClickClose", this, &Me::OnClickClose}, onSave_{"OnClickSave", this, &Me::OnClickSave},
        onBase_{"OnClickCategoryGroupBase", this, &Me::OnClickCategoryGroupBase},
        onVisual_{"OnClickCategoryGroupVisual", this, &Me::OnClickCategoryGroupVisual},
        onDecoration_{"OnClickCategoryGroupDecoration", this, &Me::OnClickCategoryGroupDecoration},
        onPresets_{"OnClickOpenPresetSelection", this, &Me::OnClickOpenPresetSelection},
        onRename_{"OnClickRenamePreset", this, &Me::OnClickRenamePreset},
        onImport_{"OnClickImport", this, &Me::OnClickImport},
        onRecommend_{"OnClickRecommendAccessory", this, &Me::OnClickRecommendAccessory};
    // Unlike onClose_, this steps out of an open list before it leaves the window.
    BackHandler onBack_{"OnClickBack", this, &Me::OnClickBack, Absent};
    WhileShown screen_{this,
                       {WindowIndex::GameMenu, WindowIndex::NorwendBattleTopMenu,
                        WindowIndex::NorwendBattleBackGroundMenu, WindowIndex::FieldMenu, ScreenState::EffectBlur}};

    Shared<Preset> PresetInfoTemp;  // that the player changes; null without any
    bool hasChanges = false;        // that aren't saved
    // prevCategory is written just before a list opens and read when it closes, so it has no
    // meaning in between lists.
    CategoryGroupType currentCategory = CategoryGroupType::Base, prevCategory = CategoryGroupType::Base;
    // Set by a click on a cell and not cleared when the list closes. The confirm and remove
    // handlers read it unchecked, so they may run only after such a click.
    Ref<const Cell> selectingEquipSlotLoadCell;  // whose list is open
};
