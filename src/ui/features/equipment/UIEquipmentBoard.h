#pragma once
#include <memory>
#include <optional>

#include "UIEquipmentBoardSlot.h"
#include "models/equipment/EquipmentInventoryInfo.h"
#include "models/guild/GrowthPrice.h"
#include "protocol/equipboardslot_struct.h"
#include "ui/windows/WindowBase.h"

class ScrollView;
class Toggle;
class UIItemCountList;
class UIItemDataIcon;
class UIStackItemCount;

// The board of what a character wears: the player sets runes on its places, from the middle outwards. Each makes the
// piece better. A piece that nobody wears can only be looked at.
class UIEquipmentBoard : public WindowBase {
public:
    using Equipment = Shared<Norwend::Models::EquipmentInventoryInfo>;
    using Slots = std::vector<std::uint32_t>;
    using OpenSlots = Norwend::Network::mission_protocol::equipboardslot_struct;  // all that have their rune
    static constexpr int kSlots = 22;

    Bound<ScrollView> scrollView{"scrollView"};
    Bound<SceneObject> boardRoot{"boardRoot"}, shaken{"shaken"};  // the whole board, and what trembles in it
    Bound<SceneObject> lineRoot{"lineRoot"}, popupRoot{"popupRoot"};
    Bound<UIItemDataIcon> centerSlot{"centerSlot"};
    BoundList<SceneObject> arrowSprites{"arrowSprites", 6};  // the way that is recommended for runes
    BoundList<UIEquipmentBoardSlot> slots{"slots", kSlots};  // the first one has the code 1
    Template<UIEquipmentBoardRelationLine> relationLineTemplate{"relationLineTemplate"};
    Template<UIRuneStatusPopup> runeStatusPopupTemplate{"runeStatusPopupTemplate"};
    Bound<Label> levelLabel{"levelLabel"};
    Bound<UIStackItemCount> goldInfo{"goldInfo"};
    Bound<UIItemCountList> runeListView{"runeListView"};  // all runes, owned or not
    Bound<Toggle> showConfirmDialogToggle{"showConfirmDialogToggle"},
        defaultCameraScaleSettingToggle{"defaultCameraScaleSettingToggle"};
    Bound<SceneObject> disableViewModeObjects{"disableViewModeObjects"};

    static void OpenFor(const Equipment& equipment);  // from the character that wears it
    static Norwend::Models::GrowthPrice PriceOf(const Norwend::Models::EquipmentInventoryInfo& piece,
                                                std::uint64_t gold);
    void Set(const Equipment& equipment);
    void OnSlotClick(std::uint32_t slotCode);
    void AutoEquipment(const Norwend::Models::EquipmentBoardInfo::Slots& affordable);

    const Equipment& Piece() const { return inventoryInfo_; }
    bool HasRune(std::uint32_t slotCode) const;  // it has its rune
    bool IsBusy() const { return isBusy_; }      // with an answer, or with what it shows

private:
    struct Line {
        std::uint32_t slot, parent;
        Ref<UIEquipmentBoardRelationLine> shown;
    };
    void OnShown() override;
    void OnHidden() override;
    void OnInventoryUpdated();
    void OnScrolled(SceneObject* object, float amount);
    void OnPinched(SceneObject* start, Vector2 first, Vector2 second);
    void OnPinchEnd() { pinched_ = 0; }
    void SetScale(float scale);
    float SmallestScale() const;

    void TeachOfRarity() const;
    void MakeLines();
    void Refresh();
    void TakeOver(const OpenSlots& open);
    void OnRuneRemoved(const OpenSlots& open);
    Vector3 PlaceOf(std::uint32_t slotCode) const;
    Routine Check(std::uint32_t slotCode);
    Routine SetRunes(Slots slotCodes, bool isEasySet);
    Routine DrawLine(Slots opened);
    void ShowRune(std::uint32_t slotCode);
    void ShowConfirmDialog(std::uint32_t slotCode, const Slots& opened, std::uint32_t result);
    void OpenRuneResetConfirmDialog(std::uint32_t slotCode);

    void OnClickCenterSlot();
    void OnClickButtonRuneEffect();
    void OpenRuneEasySetWindow();
    void OnClickCheckbox();
    void OnClickDefaultCameraScaleCheckbox();
    void OnClickButtonClose() { Close(); }
    Handler onClickButtonRuneEffect_{"OnClickButtonRuneEffect", this, &UIEquipmentBoard::OnClickButtonRuneEffect},
        openRuneEasySetWindow_{"OpenRuneEasySetWindow", this, &UIEquipmentBoard::OpenRuneEasySetWindow},
        onClickCenterSlot_{"OnClickCenterSlot", this, &UIEquipmentBoard::OnClickCenterSlot, Absent},
        onClickCheckbox_{"OnClickCheckbox", this, &UIEquipmentBoard::OnClickCheckbox, Absent},
        onClickDefaultCameraScaleCheckbox_{"OnClickDefaultCameraScaleCheckbox", this,
                                           &UIEquipmentBoard::OnClickDefaultCameraScaleCheckbox, Absent};
    BackHandler onClickButtonClose_{"OnClickButtonClose", this, &UIEquipmentBoard::OnClickButtonClose};

    Equipment inventoryInfo_;
    std::uint32_t wearer_ = 0;  // 0: nobody wears it
    std::vector<Line> lines_;
    bool isBusy_ = false;
    float pinched_ = 0;  // how far the fingers were apart
};
