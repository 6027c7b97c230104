/*
 * Declares the window in which the Norwend's outside is shown and changed, one VIEW_MODE at a
 * time. Widgets are bound to members by string, and Handler members tie further strings to the
 * private click methods. What the player works on is held in two references, SelectedParts for the
 * chosen part and AttachNorwendParts for one still to be mounted. News of a changed body only
 * raises a flag, while news of changed parts acts at once. Other classes read the state through
 * the small public getters, and the guide builds its pointers from them.
 */
#pragma once
#include <map>

#include "masterdata/Forward.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"
#include "world/effects/HeldEffect.h"

// Forward declarations are enough for the members below, so a source file that looks inside one of
// these types has to include its header itself.
class Button;
class Collider;
class HoldPressButton;
class Label;
class Sprite;
class Tween;
class TweenScale;
class UINorwend;
class UINorwendExteriorGuide;
class UINorwendExteriorPartsOverview;
class UINorwendExteriorSlots;
class UINorwendPartsController;
class UINorwendPartsEdit;
class UINorwendPartsEvolutionInfo;
class UINorwendPartsSelectController;
class UINotificationBadgeController;

namespace NorwendData {
struct NorwendPartsData;
}
namespace Norwend::Models {
class ItemInventoryInfo;
}
namespace Norwend::Network::mission_protocol {
struct setting_norwend_parts_struct;
}
namespace Norwend::Zoz {
class NorwendPartsFieldData;
}

// The player's Norwend from outside. He looks at it, arms it and changes its body and cover; the server knows what it
// wears, and the view follows what that tells.
class UINorwendExteriorEdit : public WindowBase {
public:
    using ItemInventoryInfo = Norwend::Models::ItemInventoryInfo;
    using NorwendPartsFieldData = Norwend::Zoz::NorwendPartsFieldData;
    using PartChange = Norwend::Network::mission_protocol::setting_norwend_parts_struct;
    // NONE is a state of its own and not a missing value. Code that asks whether the overview is
    // shown has to think of both CORE and NONE.
    enum class VIEW_MODE {
        PARTS_SELECT,  // a part and what can be done with it
        PARTS_EDIT,    // a new part is being placed
        PARTS_MOVE,    // one that is mounted already
        PARTS_STORE,
        CORE,                   // an overview
        SWITCH_BODY,            // saved exteriors
        VISIBLE_PARTS_PREVIEW,  // without the hidden parts, as others see it
        NONE                    // the overview after a change
    };

    // Public because the guide reaches through it to the core, the model view and the cached field
    // data.
    Bound<UINorwend> uiNorwend{"uiNorwend"};
    Bound<UINorwendPartsController> uiNorwendPartsController{"uiNorwendPartsController"};

    void Open() override;
    void Close() override;

    // ---- Things that the player uses elsewhere
    void AddNorwendBody(const ItemInventoryInfo& info);
    void ChangeNorwendCover(const ItemInventoryInfo& info);
    void AddNorwendParts(const ItemInventoryInfo& info, bool isBought);  // from a shop the core shows it first

    // The mode itself is private, so this is how another class changes it.
    void ChangeViewMode(VIEW_MODE viewMode);
    VIEW_MODE CurrentViewMode() const { return currentViewMode; }
    // The guide asks this in each frame and hides its hint while the answer is true, so it should
    // stay cheap.
    bool IsListShown() const;  // of parts or exteriors
    // Takes a reference and so cannot clear the choice. Nothing chosen is the state in which
    // GetSelectedParts gives null.
    void OnSelectParts(NorwendPartsFieldData& data);
    // Null while nothing is chosen. The guide compares this pointer with the mounted part it
    // recommends, so it has to be the very object from the field data and not a copy.
    NorwendPartsFieldData* GetSelectedParts() const { return SelectedParts.Get(); }
    // The guide points here once the chosen part is the one it wants evolved.
    SceneObject* GetBuildUpButton() const { return SelectedMenuBuildUpButton.Get(); }
    Button* GetConfirmButton() const { return confirmButton.Get(); }
    const SceneObject* Background() const { return ColliderObject.Get(); }  // whose touches are meant for the view
    void SetMessage(const std::string& text);  // at the top, where the selected part has its name
    // Public as well as bound to a button below, so it can be reached by a call from another class
    // and by a click.
    void OnClickPartsEditConfirm();

private:
    void OnWake() override;
    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void StartStrengthTutorial() const;

    // ---- What is chosen
    void OnSelectedAnything(SceneObject* selectedObj);
    bool OnSelectedCollider(Collider& touched);
    void OpenSelectedMenu();
    void SetSelectedPartsLabel(const NorwendData::NorwendPartsData& row);
    void PlaySelectTween();
    void OnClickCancel();
    void OnClickBack();
    void OnClickInfo();
    void OnClickEnable();
    void OnSelectedMenuClickBuildUp();

    // ---- Placing
    Routine PlaceNewParts(std::uint32_t serial, bool isBought);
    // Takes an item code, where PlaceNewParts takes a serial. A serial is the inventory's key for
    // one owned piece, while a code names a table row that several pieces can share. The code has
    // 64 bits and the serial 32, so a mix-up could compile and silently cut the number.
    Routine ShopBuyProduction(std::uint64_t itemCode);
    bool ConfiramationViewOpen(std::uint32_t serial);
    // This and InstalledParts take references, so a caller that holds a Ref has to test it for
    // null first.
    void BeginPlacing(NorwendPartsFieldData& part);
    void InstalledParts(NorwendPartsFieldData& part, bool isOnBody);
    void LetPush(bool isPlaced);
    void OnPartsAnswer(std::uint32_t result);
    void PartsEditFinish();
    void EndPurchase();
    void OnClickMoveParts();
    void OnClickStoreParts();

    // ---- Ways to others
    void OnClickNorwendStatus();
    void OnClickWarehouse();
    void OnClickShop();
    void OnClickOpenFacility();
    void OnClickEquipmentOverviewButton();
    void ShowOverview(bool on);
    void OnClickVisiblePartsPreview();
    void OnClickVisiblePreviewCancel();
    void SwitchInVisible(bool invisible);

    // ---- News
    void GiveUpPart();
    void ReloadUINorwend(UINorwend& view);
    void ShowParts();
    void UpdateNorwendPartsEquipCount();
    void CreateEvolutionUI();
    // Does no work beyond the flag: two updates before it is read count as one.
    void OnUpdateNorwendBody() { hasNewBody_ = true; }
    void OnUpdateNewNorwendParts();
    // The order counts: GiveUpPart goes first, so the evolution widgets are made from the state it
    // leaves behind.
    void OnUpdateNorwendPartsUI() {
        GiveUpPart();
        CreateEvolutionUI();
    }

    // At 10 degrees a step, 36 steps make a full turn.
    static constexpr float kTurn = 10;  // degrees
    void OnHoldPressUp();
    void OnHoldPressDown();
    void OnHoldPressLeft();
    void OnHoldPressRight();

    // Handed out as const by Background(), so others can compare a touched object with it but not
    // change it through that pointer.
    Bound<SceneObject> ColliderObject{"ColliderObject"};  // behind all buttons: a touch of it is meant for the view
    Bound<SceneObject> invalidInteractiveColliderObject{"invalidInteractiveColliderObject"};  // takes all touches
    Bound<UINorwendPartsSelectController> uiNorwendPartsSelectController{"uiNorwendPartsSelectController"};
    Bound<UINorwendExteriorSlots> slots{"slots"};
    Bound<UINorwendExteriorGuide> guide{"guide"};
    Bound<UINorwendPartsEdit> PartsEditMenu{"PartsEditMenu"};
    Bound<UINorwendExteriorPartsOverview> partsOverviewContainer{"partsOverviewContainer"};
    Bound<Button> confirmButton{"confirmButton"};
    BoundList<Button> pushButtons{"pushButtons", 0};
    Bound<Tween> ExteriorMenuTween{"ExteriorMenuTween", Absent}, coreMenuTween{"coreMenuTween", Absent},
        visiblePreviewTween{"visiblePreviewTween", Absent},
        previewExteriorSlotTween{"previewExteriorSlotTween", Absent}, saveExteriorTween{"saveExteriorTween", Absent};
    Bound<TweenScale> settingTween{"settingTween", Absent};  // how a part swells when it is chosen
    Bound<Label> selectedPartsLabel{"selectedPartsLabel"}, warningMessage{"warningMessage"};
    // Four pairs of a current and a maximum value, for main, sub, armor and accessory, and the
    // battle power, which has no maximum.
    Bound<Label> mainCurrentLabel{"mainCurrentLabel"}, mainMaxLabel{"mainMaxLabel"}, subCurrentLabel{"subCurrentLabel"},
        subMaxLabel{"subMaxLabel"}, armorCurrentLabel{"armorCurrentLabel"}, armorMaxLabel{"armorMaxLabel"},
        accessoryCurrentLabel{"accessoryCurrentLabel"}, accessoryMaxLabel{"accessoryMaxLabel"},
        battlePowerLabel{"battlePowerLabel"};
    Bound<UINotificationBadgeController> inventoryNewItemBadgeController{"inventoryNewItemBadgeController", Absent},
        selectedMenuBuildupButtonNotificationController{"selectedMenuBuildupButtonNotificationController", Absent};
    Bound<SceneObject> SelectedMenuBuildUpButton{"SelectedMenuBuildUpButton"};
    Bound<Sprite> partsEnableSprite{"partsEnableSprite", Absent};
    Setting<std::string> enableSpriteName{"enableSpriteName", "eye"}, disableSpriteName{"disableSpriteName", "cross"};
    Bound<HoldPressButton> RotateUpPressButton{"RotateUpPressButton"}, RotateDownPressutton{"RotateDownPressutton"},
        RotateLeftPressButton{"RotateLeftPressButton"}, RotateRightPressButton{"RotateRightPressButton"};
    Bound<SceneObject> ObjectPartsUIRoot{"ObjectPartsUIRoot"}, figures{"figures"}, menus{"menus"};
    Template<UINorwendPartsEvolutionInfo> evolutionInfo{"evolutionInfo"};
    Setting<Vector3> purchaseCorePosition{"purchaseCorePosition", {-2.5f, -1.2f, 9}};
    Setting<float> purchaseCoreLerpSpeed{"purchaseCoreLerpSpeed", 1},
        attentionCoreActionWaitTime{"attentionCoreActionWaitTime", 1};
    Setting<int> coreTappedSe{"coreTappedSe", 130300};

    // The compiler does not check these strings against the methods, so renaming a method leaves
    // its string as it was. Members are initialised in the order of declaration: each Handler gets
    // this before the state further down is set, and so must not call its method while it is being
    // built.
    Handler onClickCancel_{"OnClickCancel", this, &UINorwendExteriorEdit::OnClickCancel};
    Handler onClickMoveParts_{"OnClickMoveParts", this, &UINorwendExteriorEdit::OnClickMoveParts};
    Handler onClickStoreParts_{"OnClickStoreParts", this, &UINorwendExteriorEdit::OnClickStoreParts};
    Handler onClickPartsEditConfirm_{"OnClickPartsEditConfirm", this, &UINorwendExteriorEdit::OnClickPartsEditConfirm,
                                     Absent};
    Handler onClickInfo_{"OnClickInfo", this, &UINorwendExteriorEdit::OnClickInfo};
    Handler onClickEnable_{"OnClickEnable", this, &UINorwendExteriorEdit::OnClickEnable};
    Handler onSelectedMenuClickBuildUp_{"OnSelectedMenuClickBuildUp", this,
                                        &UINorwendExteriorEdit::OnSelectedMenuClickBuildUp, Absent};
    Handler onClickNorwendStatus_{"OnClickNorwendStatus", this, &UINorwendExteriorEdit::OnClickNorwendStatus};
    Handler onClickWarehouse_{"OnClickWarehouse", this, &UINorwendExteriorEdit::OnClickWarehouse};
    Handler onClickShop_{"OnClickShop", this, &UINorwendExteriorEdit::OnClickShop};
    Handler onClickOpenFacility_{"OnClickOpenFacility", this, &UINorwendExteriorEdit::OnClickOpenFacility};
    Handler onClickEquipmentOverviewButton_{"OnClickEquipmentOverviewButton", this,
                                            &UINorwendExteriorEdit::OnClickEquipmentOverviewButton};
    Handler onClickVisiblePartsPreview_{"OnClickVisiblePartsPreview", this,
                                        &UINorwendExteriorEdit::OnClickVisiblePartsPreview};
    Handler onClickVisiblePreviewCancel_{"OnClickVisiblePreviewCancel", this,
                                         &UINorwendExteriorEdit::OnClickVisiblePreviewCancel};
    BackHandler onClickBack_{"OnClickBack", this, &UINorwendExteriorEdit::OnClickBack, Absent};

    // The window starts in the overview, before any call of ChangeViewMode.
    VIEW_MODE currentViewMode = VIEW_MODE::CORE;
    Ref<NorwendPartsFieldData> SelectedParts;
    // Has no public getter, unlike SelectedParts, so the guide does not learn of a part in hand
    // from here.
    Ref<NorwendPartsFieldData> AttachNorwendParts;  // in the player's hand, not yet mounted
    RoutineHandle placing_;
    // Optional because any vector, zero too, can be a real place. Empty is the one way to say that
    // there is nothing to go back to.
    std::optional<Vector3> placeBefore_;  // of the view, while something bought is shown
    // Two separate holds, so that one can end while the other goes on.
    ScreenHold menu_, overviewMenu_;      // the game menu makes room
    // CreateEvolutionUI runs again with each update of the parts, so widgets of an earlier run may
    // still be listed when it starts.
    std::vector<Ref<UINorwendPartsEvolutionInfo>> evolutionInfos_;
    HeldEffect bodyEffect_;
    bool hasNewBody_ = false;  // or cover, which is on its way
};
