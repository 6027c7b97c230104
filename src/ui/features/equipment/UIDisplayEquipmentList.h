#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/Views.h"
#include "models/character/CharacterInventoryInfo.h"

class Button;
class Grid;
class Toggle;
class UIItemDataIcon;

// A look that a weapon may have.
class UIDisplayEquipmentCell : public NorwendBehaviour {
public:
    Bound<UIItemDataIcon> itemDataIcon{"itemDataIcon"};
    Bound<SceneObject> disableMask{"disableMask"};  // the player hasn't found it yet
    Callback<const UIDisplayEquipmentCell&> onClickCell;

    NorwendData::INorwendItemData Equipment() const;
    bool IsUnlocked() const { return isUnlocked_; }
    void Setup(const NorwendData::INorwendItemData& equipment, bool isUnlocked, bool isPremium);
    void SetCellStatus(std::uint64_t equippedEquipmentCode, std::uint64_t previewSelectedEquipmentCode);

private:
    void OnClickCell() { onClickCell(*this); }
    Handler callOnClick_{"OnClickCell", this, &UIDisplayEquipmentCell::OnClickCell};
    bool isUnlocked_ = false;
};

// As what the equipment of a character is seen, whatever it wears: each model once that the collection knows, then
// those that were bought. A touched one is tried on.
class UIDisplayEquipmentList : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    Bound<::Grid> grid{"grid"};
    Template<UIDisplayEquipmentCell> cellTemplate{"cellTemplate"};
    Bound<::Toggle> toggleMain{"toggleMain"}, toggleSub{"toggleSub"};
    Bound<Button> confirmButton{"confirmButton"};
    Bound<SceneObject> costumeWarningLabel{"costumeWarningLabel"};  // what the character wears has its own weapon

    void Setup(const Shared<Character>& characterInventoryInfo);

private:
    void OnShown() override;
    void OnHidden() override;
    void OnSelectMain();
    void OnSelectSub();
    void Load(std::uint32_t equipSlot);
    void AddCell(const NorwendData::INorwendItemData& piece, bool isUnlocked, bool isPremium, std::size_t& count);
    void LoadLibrary(std::uint64_t shownCode, std::size_t& count);
    void LoadPremium(std::uint64_t shownCode, std::size_t& count);
    void OnClickCell(const UIDisplayEquipmentCell& cell);
    void OnClickConfirmButton();
    Routine Keep(std::uint64_t code);
    void ShowStatus();
    std::size_t AvatarSlotIndex() const;
    Handler onSelectMain_{"OnSelectMain", this, &UIDisplayEquipmentList::OnSelectMain, Absent},
        onSelectSub_{"OnSelectSub", this, &UIDisplayEquipmentList::OnSelectSub, Absent},
        onConfirm_{"OnClickConfirmButton", this, &UIDisplayEquipmentList::OnClickConfirmButton, Absent};

    std::vector<Ref<UIDisplayEquipmentCell>> cells_;  // the last ones may be hidden
    Shared<Character> characterInventoryInfo_;
    std::uint64_t current_ = 0, preview_ = 0;  // codes; 0: none of those that are listed
    std::uint32_t currentEquipSlot_ = 0;
    bool isNewlyOpened_ = true, isBlockedByCostume_ = false;
};
