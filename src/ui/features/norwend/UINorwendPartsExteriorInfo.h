#pragma once
#include "ui/features/norwend/parts/UINorwendPartsInfo.h"

class Table;
class UINorwendBattlePartParameterView;
class UISkillParameterCell;

namespace Norwend::Models {
class NorwendPartsInventoryInfo;
}

// A part of the Norwend: one that the player owns, which he can lock and build up from here, or any of its kind. It has
// other values in the battles between Norwends; covers have none but those.
class UINorwendPartsExteriorInfo : public UINorwendPartsInfo {
public:
    void SetReinforce(std::uint32_t serial, bool isEquip);
    void Set(std::uint64_t itemCode, bool isEquip) override;

private:
    void OnShown() override;
    void UpdateFavoriteButtonStatus();
    void OnUpdateFavorite() { UpdateFavoriteButtonStatus(); }
    void RequestFavorite(bool isFavorite);
    void OnClickReinforceButton();
    void SetupForKVB(std::uint64_t code);
    void UpdateDisplayParameter();
    void OnClickSwitchMode();
    void OnClickLockedFavoriteButton() { RequestFavorite(false); }
    void OnClickUnlockedFavoriteButon() { RequestFavorite(true); }

    Bound<Table> skillGrid{"skillGrid", Absent};
    Template<UISkillParameterCell> skillParameterCell{"skillParameterCell", Absent};
    Bound<SceneObject> reinforceButton{"reinforceButton", Absent}, lockedFavoriteButton{"lockedFavoriteButton", Absent},
        unlockedFavoriteButton{"unlockedFavoriteButton", Absent};
    Bound<SceneObject> collectForKVB{"collectForKVB", Absent}, collectForFieldBattle{"collectForFieldBattle", Absent};
    Bound<SceneObject> switchKVBButtonObject{"switchKVBButtonObject", Absent},
        switchNormalButtonObject{"switchNormalButtonObject", Absent};
    Bound<UINorwendBattlePartParameterView> norwendBattlePartParameterView{"norwendBattlePartParameterView", Absent};
    Bound<SceneObject> kvbSubListItemGrid{"kvbSubListItemGrid", Absent};
    Template<UINorwendPartsInfoListItem> kvbSubListItemTemplate{"kvbSubListItemTemplate", Absent};
    using Me = UINorwendPartsExteriorInfo;
    Handler onReinforce_{"OnClickReinforceButton", this, &Me::OnClickReinforceButton, Absent},
        onLocked_{"OnClickLockedFavoriteButton", this, &Me::OnClickLockedFavoriteButton, Absent},
        onUnlocked_{"OnClickUnlockedFavoriteButon", this, &Me::OnClickUnlockedFavoriteButon, Absent},
        onSwitchMode_{"OnClickSwitchMode", this, &Me::OnClickSwitchMode, Absent};

    Shared<Norwend::Models::NorwendPartsInventoryInfo> partsInventoryInfo;  // null: the player needn't own it
    bool isEquip_ = false;
    bool isKVBMode = false;  // stays from one part to the next
    std::uint64_t partsCode = 0;
    std::vector<Ref<UINorwendPartsInfoListItem>> kvbSubListItems;
};
