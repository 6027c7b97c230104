#pragma once
#include "UICookingTaste.h"
#include "models/cooking/CookingModel.h"
#include "ui/widgets/CellList.h"

class Label;
class Table;
class UIItemDataIcon;

// A dish that somebody can have.
class UICookingFoodCell : public NorwendBehaviour {
public:
    void Setup(const NorwendData::CookingData& food, UICookingTaste::Taste taste, bool isSelected,
               const Callback<>& onClickCell);

private:
    void OnClickCell() { onClickCell_(); }

    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> nameLabel{"nameLabel"};
    Bound<UICookingTaste> taste{"taste"};
    Bound<SceneObject> selectedWidget{"selectedWidget"};
    Handler onClick_{"OnClickCell", this, &UICookingFoodCell::OnClickCell, Absent};
    Callback<> onClickCell_;
};

// A kind of ingredients that a dish needs, and how many of them are in it.
class UICookingFoodMaterialCell : public NorwendBehaviour {
public:
    void Setup(std::uint32_t group, std::uint32_t requireMaterialCount, std::uint32_t currentSettingCount,
               const Callback<>& onClickCell);

private:
    void OnClickCell() { onClickCell_(); }

    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> nameLabel{"nameLabel"}, countLabel{"countLabel"};
    Handler onClick_{"OnClickCell", this, &UICookingFoodMaterialCell::OnClickCell, Absent};
    Callback<> onClickCell_;
};

// One place at the table: who sits there, what he gets, and what is in it. All of it stands in CookingModel at once.
class UICookingMenuPage : public NorwendBehaviour {
public:
    void Setup(int index);
    void OnClickCancel();  // the place is as it was: free, unless somebody had a dish there

private:
    using Food = Ptr<const NorwendData::CookingData>;
    using Character = Shared<Norwend::Models::CharacterInventoryInfo>;

    void Show();
    void ShowCharacter(const Character& character, Food food);
    void ShowFood(Food food);
    void ListFoods();
    void OnClickSelectCharacter();
    void OnClickUnselectCharacter();
    void OnClickRecommend();
    void OnClickMaterialList();
    void OnChosen(const Character& character);
    void OnClickFood(Food food);
    void OnClickMaterial(std::uint32_t group);

    Bound<Label> characterNameLabel{"characterNameLabel"}, beforeStaminaLabel{"beforeStaminaLabel"},
        afterStaminaLabel{"afterStaminaLabel"}, foodNameLabel{"foodNameLabel"};
    Bound<UIItemDataIcon> characterIconCell{"characterIconCell"}, foodIcon{"foodIcon"};
    Bound<SceneObject> selectedCharacterWidget{"selectedCharacterWidget"},
        unselectedCharacterWidget{"unselectedCharacterWidget"}, enableStaminaWidget{"enableStaminaWidget"},
        selectableWidget{"selectableWidget"}, invalidWidget{"invalidWidget"}, selectedFoodWidget{"selectedFoodWidget"},
        unselectedFoodWidget{"unselectedFoodWidget"};
    Bound<SceneObject> foodTable{"foodTable"};
    Bound<::Table> materialTable{"materialTable"};
    Template<UICookingFoodCell> foodCell{"foodCell"};
    Template<UICookingFoodMaterialCell> foodMaterialCell{"foodMaterialCell"};
    Handler onSelect_{"OnClickSelectCharacter", this, &UICookingMenuPage::OnClickSelectCharacter},
        onUnselect_{"OnClickUnselectCharacter", this, &UICookingMenuPage::OnClickUnselectCharacter},
        onRecommend_{"OnClickRecommend", this, &UICookingMenuPage::OnClickRecommend},
        onMaterialList_{"OnClickMaterialList", this, &UICookingMenuPage::OnClickMaterialList};

    int index_ = 0;
    Norwend::Models::CookingModel::Slot before_;
    std::vector<Food> foods_;  // of whoever sits there, in any order
    CellList<UICookingFoodCell> foodCells_;
    CellList<UICookingFoodMaterialCell> materialCells_;
};
