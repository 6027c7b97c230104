/*
 * Declares the kitchen window and the cell for one place in it. Other screens get in through the
 * two static methods, OpenKitchen and ShowMaterials, so they need no window object to call on. A
 * cell gets its index and a click callback through Setup, and the window keeps its cells, made of
 * UICookingConfirmCharacterCell, in cells_. The work on a meal is divided between a request, the
 * Routines and the lists of cooking_make_result_struct handed to them.
 */
#pragma once
#include "models/cooking/CookingModel.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

// Forward declarations are enough here, as the members only name these types. Code that uses one
// of them has to include its header.
class Button;
class HoldPressButton;
class Label;
class Toggle;
class UICookingTaste;
class UIItemDataIcon;

// Who sits at a place, and whether he will like what he gets.
class UICookingConfirmCharacterCell : public NorwendBehaviour {
public:
    void Setup(int index, const Callback<>& onClicked);
    void Refresh();

private:
    using Character = Shared<Norwend::Models::CharacterInventoryInfo>;

    void OnClickIcon();
    void OnHoldPress();
    void OnChosen(const Character& character);

    Bound<UIItemDataIcon> icon{"icon"};
    Bound<HoldPressButton> holdPressButton{"holdPressButton"};
    Bound<UICookingTaste> taste{"taste"};
    Bound<SceneObject> notEnoughMaterialWidget{"notEnoughMaterialWidget"}, emptyWidget{"emptyWidget"};
    Handler onClickIcon_{"OnClickIcon", this, &UICookingConfirmCharacterCell::OnClickIcon, Absent};
    int index_ = 0;
    Callback<> onClicked_;
};

// The kitchen: up to six places at the table, and all that leads to a meal. Whoever closes it clears the table.
class UICookingConfirmWindow : public WindowBase {
public:
    static void OpenKitchen();
    // It lists what it is given, which need not be for the whole table: UICookingMenuPage passes
    // the items of its one place.
    static void ShowMaterials(const Norwend::Models::CookingModel::ItemCounts& items);

    // The odd spelling has to match the one in WindowBase, or the override won't compile.
    void TemporirityDisplay(bool show) override;

private:
    using Results = std::vector<Norwend::Network::mission_protocol::cooking_make_result_struct>;

    void Setup();
    void OnHidden() override;
    void Refresh();
    void OnClickEat();
    void OnClickConsumeMaterialList();
    void OnClickPreset();
    void OnClickSkipToggle();
    void OnClickHighRarityMaterialCheckToggle();
    void OnClickClose() { Close(); }
    void SendCookingRequest();
    Routine Cook();
    // Both lists are taken by value, so the Routine has its own and doesn't depend on how long the
    // caller keeps his.
    Routine ShowMeal(Results cooked, std::vector<std::uint32_t> discovered);
    // Static, so it can't touch the window's members and works from the results alone.
    static Routine PlayDramas(Results cooked);

    Bound<SceneObject> grid{"grid"};
    Template<UICookingConfirmCharacterCell> cellTemplate{"cellTemplate"};
    Bound<Toggle> isSkipToggle{"isSkipToggle"},
        isApproveHighRarityConsumeMaterialToggle{"isApproveHighRarityConsumeMaterialToggle"};
    Bound<Button> eatButton{"eatButton"};
    Bound<Label> messageLabel{"messageLabel"};
    Handler onEat_{"OnClickEat", this, &UICookingConfirmWindow::OnClickEat, Absent},
        onMaterials_{"OnClickConsumeMaterialList", this, &UICookingConfirmWindow::OnClickConsumeMaterialList},
        onPreset_{"OnClickPreset", this, &UICookingConfirmWindow::OnClickPreset},
        onSkip_{"OnClickSkipToggle", this, &UICookingConfirmWindow::OnClickSkipToggle, Absent},
        onApprove_{"OnClickHighRarityMaterialCheckToggle", this,
                   &UICookingConfirmWindow::OnClickHighRarityMaterialCheckToggle, Absent};
    BackHandler onClose_{"OnClickClose", this, &UICookingConfirmWindow::OnClickClose};

    CellList<UICookingConfirmCharacterCell> cells_;
};
