/*
 * Shows items or characters from which the player chooses one, and the product with its button.
 * ShowItems and ShowCharacters keep the full list in items_; Show then filters and sorts a copy,
 * chooses its first entry and reports it by OnChosen. Each change of order goes through Show
 * again, as does the filter window, so the choice falls back to the first entry. Since items_
 * itself is not filtered, a looser filter brings entries back.
 */
#include "SynthesisChoiceList.h"

#include <algorithm>

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/CharacterData.h"
#include "masterdata/TextOf.h"
#include "models/inventory/InventoryFilterModel.h"
#include "ui/features/inventory/UIInventoryCellBase.h"
#include "ui/features/inventory/UIInventoryFilterWindow.h"
#include "ui/features/inventory/UIInventorySortButton.h"
#include "ui/widgets/UIFilterButton.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"

COMPONENT(UIEquipmentSynthesisSelectResultCharacterCell);
COMPONENT(SynthesisChoiceList);
COMPONENT(SynthesisProduct);

using namespace Norwend::Models;
using Norwend::Zoz::TextOf;

// ---- One of them

void UIEquipmentSynthesisSelectResultCharacterCell::Setup(const Item& item) {
    item_ = item;
    icon->Setup(item);
}
void UIEquipmentSynthesisSelectResultCharacterCell::ShowChosen(const Item& chosen) {
    UIUtility::SetActive(selectFrame, item_.Code == chosen.Code);
}

void SynthesisProduct::Setup(const Item& item, bool isPossible) {
    item_ = item;
    // Without an item the icon and the button are hidden. With one that isn't possible the button
    // stays, and WhyGrey gets the reason.
    UIUtility::SetActive(icon, static_cast<bool>(item));
    if (item)
        icon->Setup(item);
    nameLabel->text = UIInventoryCellBase::NameOf(item);
    UIUtility::SetActive(selectButton, static_cast<bool>(item));
    WhyGrey::EnableButton(selectButton, item && isPossible, "DIC_WHY_NOT_THIS_ONE");
}

// ---- All of them

void SynthesisChoiceList::OnHidden() {
    // The member is emptied before Dispose, so a second call does nothing and the next Show builds
    // a new controller.
    if (controller_)
        std::exchange(controller_, nullptr)->Dispose();
}

void SynthesisChoiceList::ShowItems(const Items& items) {
    items_ = items;
    UIUtility::SetActive(sortButton, false);
    UIUtility::SetActive(filterButton, false);
    // keys_ is overwritten too, so a later ShowCharacters with other keys sees a difference and
    // sets the button up again.
    sortButton->Initialize(keys_ = {InventorySortKey::Default});
    Show();
}
void SynthesisChoiceList::ShowCharacters(const Characters& characters, const Keys& keys) {
    items_.clear();
    for (const auto& character : characters)
        items_.emplace_back(*character);
    UIUtility::SetActive(sortButton, true);
    UIUtility::SetActive(filterButton, true);
    if (std::exchange(keys_, keys) != keys) {  // else the order stays as the player left it
        sortButton->Initialize(keys);
        // New keys must hold at least one, because the first becomes the sort key.
        sortButton->SetSortKey(keys.front());
    }
    Show();
}

// ---- Filter. Beasts are told apart by their kinds, heroes by their peoples.

bool SynthesisChoiceList::Passes(const Filter& filter, const NorwendData::CharacterData& character) {
    using Model = InventoryFilterModel;
    if (Model::IsFilteringRarity(filter.RarityFilter, character.rarity) ||
        Model::IsFilteringRole(filter.RoleFilter, character.roll) ||
        Model::IsFilteringAttribute(filter.AttributeFilter, character.attribute))
        return false;
    // The same species field is read as a people for heroes and as a kind otherwise; an empty list
    // of kinds lets all through.
    if (SynthesisModel::Get().PopupType == SynthesisModel::ePopupType::hero)
        return !Model::IsFilteringRace(filter.RaceFilter, character.species);
    const auto& kinds = filter.BeastFilter;
    return kinds.empty() || Contains(kinds, static_cast<std::uint32_t>(character.species));
}
SynthesisChoiceList::Items SynthesisChoiceList::Passing(const Filter& filter) const {
    Items passing;
    std::copy_if(items_.begin(), items_.end(), std::back_inserter(passing), [&](const Item& item) {
        // What isn't a character passes any filter, so lists of other items stay whole.
        const auto character = item.As<NorwendData::CharacterData>();
        return !character || Passes(filter, *character);
    });
    return passing;
}
void SynthesisChoiceList::OnClickFilter() {
    using Window = UIInventoryFilterWindow;
    // Counts what a filter would leave, without setting it. The cast to a reference throws if the
    // window proposes another type of filter.
    const Window::CheckInventoryCount count(this, [this](const Window::IFilter& proposed) {
        return static_cast<int>(Passing(dynamic_cast<const Filter&>(proposed)).size());
    });
    Window::Open(Window::FilterType::Synthesis, {this, &SynthesisChoiceList::Show}, count);
}

// ---- List

void SynthesisChoiceList::Show() {
    auto& filter = SynthesisModel::Get().Filter;
    Items shown = Passing(filter);
    if (shown.empty() && !items_.empty()) {  // one that was made for others
        CommonDialogManager::Open_Ok(TextOf("DIC_PARTS_SYNTHESIS_DIALOG_CLEARFILTER"));
        // filter is a reference into the model, so this clears it for the other syntheses too.
        filter = {};
        shown = items_;
    }
    // Stable sorts keep equal keys in code order both ways. Codes 1, 2, 3 with rarities 2, 1, 2
    // become 2, 1, 3 ascending and 1, 3, 2 descending; reversing the list would give 3, 1, 2.
    const auto sortBy = [&](auto key) {
        std::stable_sort(shown.begin(), shown.end(), [&](const Item& a, const Item& b) { return key(a) < key(b); });
        if (sortButton->IsDesc())
            std::stable_sort(shown.begin(), shown.end(), [&](const Item& a, const Item& b) { return key(b) < key(a); });
    };
    using enum InventorySortKey;
    const auto sortKey = sortButton->SortKey();
    // The order by code is the base: it breaks ties below and is final for any other key, where
    // IsDesc has no effect.
    std::stable_sort(shown.begin(), shown.end(), [](const Item& a, const Item& b) { return a.Code < b.Code; });
    if (sortKey == Rarity || sortKey == RarityDesc)
        sortBy([](const Item& item) { return item.Rarity; });
    else if (sortKey == Name || sortKey == NameDesc)
        sortBy([](const Item& item) { return item.Name.Str(); });
    filterButton->UpdateButtonView(!(filter == Filter()));
    UIUtility::SetActive(emptySymbol, shown.empty());
    // Taken before shown is moved into the controller, and before cells are refreshed, which
    // compare with it.
    chosen_ = shown.empty() ? Item() : shown.front();
    if (!controller_) {
        controller_ = Shared<CarouselTableController<Item>>::Make(*tableView, cellTemplate.Original().GetObject());
        controller_->OnRefreshTableCell.Add(this, &SynthesisChoiceList::OnRefreshCell);
        tableView->AttachController(controller_.get());
    }
    controller_->SetData(std::move(shown));
    scrollView->ResetPosition();
    OnChosen(Item(chosen_));
}
void SynthesisChoiceList::OnRefreshCell(const Item& item, SceneObject* object) {
    auto& cell = object->Get<UIEquipmentSynthesisSelectResultCharacterCell>();
    cell.OnClickCellEvent = {this, &SynthesisChoiceList::Choose};
    cell.Setup(item);
    cell.ShowChosen(chosen_);
}
void SynthesisChoiceList::Choose(const Item& item) {
    chosen_ = item;
    for (auto* cell : controller_->ActiveTableCells())
        cell->Get<UIEquipmentSynthesisSelectResultCharacterCell>().ShowChosen(chosen_);
    OnChosen(item);
}

void SynthesisChoiceList::OnChangeSort() {
    sortButton->OnChange();
    Show();
}
void SynthesisChoiceList::OnChangeSortOrder() {
    sortButton->OnChangeSortOrder();
    Show();
}
