#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/inventory/ItemInventoryModel.h"

class Button;
class CostumeCell;
class RarityCostumeCell;
class ScrollView;
class Table;
class UIPremiumCostumeCell;

// Dresses a character, or lets the player see how it would look: first the costumes that are sold, then how it looks at
// each rarity.
class UICharacterOutfit : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using OnDress = Callback<const Shared<Character>&, std::uint64_t>;  // the character in that costume; 0: in its own

    Bound<Table> costumeTable{"costumeTable"};
    Bound<ScrollView> costumeScrollView{"costumeScrollView"};
    Bound<Button> confirmWearButton{"confirmWearButton"};
    BoundList<RarityCostumeCell> rarityCostumeCells{"rarityCostumeCells", 6};
    Template<UIPremiumCostumeCell> premiumCostumeCellBase{"premiumCostumeCellBase"};

    Shared<Character> CurrentCharacter;

    void SetUp(const Shared<Character>& charaInfo, const OnDress& onChangeCharacterModelView, bool isFromLibrary);
    void OnChangedCostume(const Shared<Character>& charaInfo, std::uint64_t costumeCode);
    void SelectPremiumCostumeCell(std::uint64_t itemCode);
    void TryOn(CostumeCell& cell);
    void CloseClear();  // the player has left it; nothing is tried on any more

private:
    using ItemInventoryModel = Norwend::Models::ItemInventoryModel;
    using Characters = ItemInventoryModel::List<Character>;

    void OnShown() override;
    void OnUpdateInventory(const ItemInventoryModel::Characters& all, const Characters& updated);
    void Refresh();
    void ShowCostumes();
    void SetupRarityCostumes();
    void SetupPremiumCostumes();
    int PlaceOf(const SceneObject* cell) const;
    bool CustomTableSort(SceneObject* x, SceneObject* y) { return PlaceOf(x) < PlaceOf(y); }
    void DeselectAllCostume();
    void ResetPosition();
    void OnClickConfirmWear();
    Routine Wear(std::uint32_t serial, std::uint64_t costume);
    Handler onClickConfirmWear_{"OnClickConfirmWear", this, &UICharacterOutfit::OnClickConfirmWear, Absent};

    OnDress onChangeCharacterModelView_;
    Shared<Character> prevCharaInfo_;  // whom the cells are for
    bool isFromLibrary_ = false;
    std::vector<Ref<UIPremiumCostumeCell>> premiumCostumeCells_;  // the last ones may be unused
    std::size_t premiumCount_ = 0;
    std::uint64_t costumeCodeForChange_ = 0;  // the look that is tried on; 0: none
};
