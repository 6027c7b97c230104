/*
 * Lets the player choose materials by section and category, working on a copy of the filter until
 * it is saved. OnWake makes one icon per section of the shared model's categories; Setup then
 * takes in a filter, and RefreshCategories paints the icons and the All buttons from it. Clicks
 * change the copy and repaint, and Save writes it back to the shared model.
 */
#include "UIMaterialFilter.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/ItemCategoryData.h"
#include "masterdata/Rows.h"
#include "ui/widgets/UIButtonExtentions.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIInventoryFilterIcon);
COMPONENT(UIMaterialFilter);

void UIInventoryFilterIcon::Setup(std::int32_t category, const FilterData& data) {
    Category = category;
    SectionCode = data.SectionCode;
    // Starts grey; RefreshCategories lights the icon later if its section is chosen by itself.
    Enable(false);
    const auto row = Norwend::Zoz::Tables().ItemCategoryTable.Find(data.MaterialType);
    UIUtility::SetActive(icon, row && row->iconData);
    if (row && row->iconData)
        icon->Set(*row->iconData);
    nameLabel->text = row ? row->typeName.Str() : "";
}
void UIInventoryFilterIcon::Enable(bool isEnabled) {
    spriteBackGround->color = isEnabled ? Color::White() : Color{0.5f, 0.5f, 0.5f, 1};
}

// ---- The panel

void UIMaterialFilter::OnWake() {
    for (const auto& [category, group] : Model::Get().Material.FilterCategories) {
        // Categories count from 1 and grids from 0, so category 3 takes grid 2. Category 0 would
        // wrap to a huge unsigned index, hence the null instead.
        auto* grid = category > 0 ? grids.Get(static_cast<std::size_t>(category) - 1) : nullptr;
        for (const auto& data : group.CategoryList()) {
            auto* icon = UIUtility::Instantiate(grid, materialFilterIcon);
            if (!icon)
                continue;
            UIUtility::SetActive(*icon, true);
            icon->Setup(category, data);
            icon->OnClickAction = {this, &UIMaterialFilter::OnClickMaterilIcon};
            icons_.push_back(icon);
        }
    }
}

void UIMaterialFilter::Setup(const IFilter& filter) {
    // A filter of another kind makes this reference cast throw std::bad_cast before anything in
    // the panel has changed.
    nextMaterialFilter_ = dynamic_cast<const Model::MaterialFilter&>(filter);
    RarityFilter = nextMaterialFilter_.RarityFilter;
    RefreshCategories();
    RefreshButtonAll();
}
Shared<UIMaterialFilter::IFilter> UIMaterialFilter::Duplicate() const {
    // The rarity being chosen is held in RarityFilter, outside the working copy, so it has to be
    // put in before duplicating.
    Model::MaterialFilter chosen = nextMaterialFilter_;
    chosen.RarityFilter = RarityFilter;
    return chosen.Duplicate();
}
void UIMaterialFilter::Save() {
    Model::Get().Material = nextMaterialFilter_;
    // Must follow the assignment above, which would otherwise put back the rarity that the copy
    // got in Setup.
    Model::Get().Material.RarityFilter = RarityFilter;
}

// While all of a category pass, none of its sections is marked by itself.
void UIMaterialFilter::RefreshCategories() {
    const auto& groups = nextMaterialFilter_.FilterCategories;
    for (std::size_t i = 0; i < allButtons.size(); ++i) {
        const auto group = groups.find(static_cast<std::int32_t>(i) + 1);
        // A category that the filter doesn't list counts as wholly chosen.
        UIButtonExtentions::ShowChosen(allButtons[i], group == groups.end() || group->second.IsEnable);
    }
    for (const auto& icon : icons_) {
        const auto group = groups.find(icon->Category);
        const auto* section = group == groups.end() ? nullptr : group->second.Find(icon->SectionCode);
        // A null section also covers a category that wasn't found, so it is tested before group is
        // dereferenced.
        icon->Enable(section && !group->second.IsEnable && section->IsEnabled);
    }
}

void UIMaterialFilter::OnClickMaterilIcon(std::int32_t category, std::uint32_t sectionCode) {
    const auto group = nextMaterialFilter_.FilterCategories.find(category);
    if (group != nextMaterialFilter_.FilterCategories.end())
        group->second.SelectFilter(sectionCode);
    RefreshCategories();
}
void UIMaterialFilter::OnClickAll() {
    for (std::size_t i = 0; i < allButtons.size(); ++i) {
        const auto group = nextMaterialFilter_.FilterCategories.find(static_cast<std::int32_t>(i) + 1);
        // The All buttons share this handler, and Button::current tells which was pressed.
        // Pressing it toggles: a category that passes whole gets AllOff, another one gets Reset.
        if (allButtons.Get(i) == Button::current.Get() && group != nextMaterialFilter_.FilterCategories.end())
            group->second.IsEnable ? group->second.AllOff() : group->second.Reset();
    }
    RefreshCategories();
}
