/*
 * Draws one place at the table and turns clicks into changes of its slot in CookingModel. Choosing
 * a character, a dish or the recommended ingredients writes to the model first and then calls
 * Show, which reads the place back and redraws it whole. The window for ingredients writes to the
 * model by itself and calls Show when it closes. Only the list of dishes is kept here, and it has
 * to be built again whenever the character changes.
 */
#include "UICookingMenuPage.h"

#include "UICookingCharacterSelectWindow.h"
#include "UICookingConfirmWindow.h"
#include "UICookingFoodMaterialSelectWindow.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CookingData.h"
#include "masterdata/CookingMaterialCategoryData.h"
#include "masterdata/IconData.h"
#include "masterdata/TextOf.h"
#include "masterdata/Views.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::CookingModel;

COMPONENT(UICookingFoodCell);
COMPONENT(UICookingFoodMaterialCell);
COMPONENT(UICookingMenuPage);

static void ShowIcon(UIItemDataIcon& icon, Ptr<const NorwendData::IconData> picture) {
    // A missing picture goes on as an empty one, so the icon is set up either way.
    icon.SetupOnlyIcon(OrEmpty(picture));
}

// ---- Dishes and ingredients

void UICookingFoodCell::Setup(const NorwendData::CookingData& food, UICookingTaste::Taste known, bool isSelected,
                              const Callback<>& onClickCell) {
    onClickCell_ = onClickCell;
    ShowIcon(*icon, food.icon);
    nameLabel->text = CookingModel::Get().NameOf(food);
    taste->Show(known);
    UIUtility::SetActive(selectedWidget, isSelected);
}

void UICookingFoodMaterialCell::Setup(std::uint32_t group, std::uint32_t requireMaterialCount,
                                      std::uint32_t currentSettingCount, const Callback<>& onClickCell) {
    onClickCell_ = onClickCell;
    const auto& category = OrEmpty(CookingTableHelper::GetMaterialCategoryData(group));
    ShowIcon(*icon, category.icon);
    nameLabel->text = category.categoryName.Str();
    // What is in the dish comes first and what it needs second, the reverse of the parameters.
    // Both have the same type, so the compiler won't notice if they are swapped.
    countLabel->text = FormatText(TextOf("DIC_CMN_FRACTION_FORMAT5"), currentSettingCount, requireMaterialCount);
}

// ---- The place

void UICookingMenuPage::Setup(int index) {
    index_ = index;
    // Copied before anything can change the slot, since OnClickCancel puts this copy back.
    before_ = CookingModel::Get().GetSlot(index);
    ListFoods();
    Show();
}
void UICookingMenuPage::OnClickCancel() {
    // A place that had a character but no dish counts as new too: it is emptied, and he doesn't
    // stay there.
    const bool hasJustComeIn = !before_.foodCode;
    CookingModel::Get().SetSlot(index_, hasJustComeIn ? CookingModel::Slot() : before_);
}

void UICookingMenuPage::ListFoods() {
    using enum CookingTableHelper::PreferencesType;
    // Cleared before the character is looked up, so a place with nobody ends up with no dishes.
    // Show relies on that.
    foods_.clear();
    const auto character = CookingModel::Get().GetSelectedCharacter(index_);
    if (!character)
        return;
    for (const auto preference : {Favorite, Normal1, Normal2, Hate})
        if (const auto food =
                CookingTableHelper::GetPreferencesCookingData(OrEmpty(character->Data).baseCharacterCode, preference))
            foods_.push_back(food);
    // A Fisher-Yates shuffle from the back: with four dishes i is 4, 3 and 2, and the last of the
    // first i is swapped with one drawn among them. It is done here and not in Show, so the dishes
    // keep their positions when one is clicked.
    for (std::size_t i = foods_.size(); i > 1; --i)  // their order must not tell what he likes
        std::swap(foods_[i - 1], foods_[static_cast<std::size_t>(UIUtility::Random(0, static_cast<int>(i) - 1))]);
}

void UICookingMenuPage::Show() {
    const auto& model = CookingModel::Get();
    const auto character = model.GetSelectedCharacter(index_);
    const auto food = model.GetFood(index_);
    ShowCharacter(character, food);
    UIUtility::SetActive(selectableWidget, bool(character));
    UIUtility::SetActive(invalidWidget, !character);
    // The cell code dereferences character without a check. That holds only because foods_ is
    // empty when nobody sits here, so ListFoods has to run before Show after a change of
    // character.
    foodCells_.Show(foodTable, foodCell, foods_, [&](UICookingFoodCell& cell, Food one) {
        cell.Setup(*one, model.KnownPreference(*character, one), one == food,
                   {this, [this, one] { OnClickFood(one); }});
    });
    ShowFood(food);
}

void UICookingMenuPage::ShowCharacter(const Character& character, Food food) {
    UIUtility::SetActive(selectedCharacterWidget, bool(character));
    UIUtility::SetActive(unselectedCharacterWidget, !character);
    UIUtility::SetActive(enableStaminaWidget, character && food);
    if (!character)
        return;
    characterNameLabel->text = character->Name;
    characterIconCell->SetupWithLevel(*character->Data, static_cast<int>(character->Level));
    // Read once, so that both labels start from the same value.
    const std::uint32_t now = character->Stamina.Now();
    const auto known = CookingModel::Get().KnownPreference(*character, food);
    beforeStaminaLabel->text = std::to_string(now);
    // While his taste for the dish is unknown, a text stands in for the number, which would give
    // it away. Otherwise the effect is simply added, with no upper bound here: 30 now and an
    // effect of 20 show 50.
    afterStaminaLabel->text = known ? std::to_string(now + CookingTableHelper::GetEatEffectValue(known))
                                    : TextOf("DIC_COOKING_UNLOCK_FOOD_NAME_FORMAT");
}

void UICookingMenuPage::ShowFood(Food food) {
    UIUtility::SetActive(selectedFoodWidget, bool(food));
    UIUtility::SetActive(unselectedFoodWidget, !food);
    if (!food)
        return;
    auto& model = CookingModel::Get();
    ShowIcon(*foodIcon, food->icon);
    foodNameLabel->text = model.NameOf(*food);
    // The group is copied into the click callback, because the click comes long after this loop
    // over the materials is over.
    materialCells_.Show(materialTable, foodMaterialCell, food->materials,
                        [&](UICookingFoodMaterialCell& cell, const auto& material) {
                            cell.Setup(material.key, material.value, model.CountOf(index_, material.key),
                                       {this, [this, group = material.key] { OnClickMaterial(group); }});
                        });
}

// ---- The player's finger

void UICookingMenuPage::OnClickSelectCharacter() {
    UICookingCharacterSelectWindow::OpenForMeal({this, &UICookingMenuPage::OnChosen});
}
void UICookingMenuPage::OnChosen(const Character& character) {
    // Only the serial is given, so the rest of the slot returns to its defaults and the former
    // dish is not passed on to the next character. A null character gives serial 0, which leaves
    // the place free. ListFoods reads the character from the model, so it must come after this.
    CookingModel::Get().SetSlot(index_, {.characterSerial = character ? character->Serial : 0});
    ListFoods();
    Show();
}
void UICookingMenuPage::OnClickUnselectCharacter() {
    OnChosen(nullptr);
}

void UICookingMenuPage::OnClickFood(Food food) {
    auto& model = CookingModel::Get();
    model.SetFood(index_, food);
    // The ingredients were chosen for the groups of the former dish. A click on the dish already
    // chosen empties it too.
    model.ClearRequireMaterials(index_);
    Show();
}
void UICookingMenuPage::OnClickMaterial(std::uint32_t group) {
    UICookingFoodMaterialSelectWindow::Open(index_, group, {this, &UICookingMenuPage::Show});
}

void UICookingMenuPage::OnClickRecommend() {
    auto& model = CookingModel::Get();
    const auto food = model.GetFood(index_);
    // The character is asked for first, since without him there are no dishes to choose from. The
    // second check also protects the dereference of food below.
    if (!model.GetSelectedCharacter(index_))
        return CommonDialogManager::Open_Ok(TextOf("DIC_COOKING_SELECT_CHARACTER_AND_FOOD"));
    if (!food)
        return CommonDialogManager::Open_Ok(TextOf("DIC_COOKING_SELECT_FOOD_MSG"));
    model.SetRecommendMaterials(index_, *food);
    Show();
}
void UICookingMenuPage::OnClickMaterialList() {
    UICookingConfirmWindow::ShowMaterials(CookingModel::Get().GetRequireItems(index_));
}
