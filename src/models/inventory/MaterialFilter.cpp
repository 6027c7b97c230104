/*
 * Builds one group per material category from the stacked-item table and keeps track of which
 * sections are switched on. Each group's list stays sorted by section code, which the binary
 * searches in Add and Find rely on.
 */
#include "MaterialFilter.h"

#include <algorithm>

#include "masterdata/Rows.h"
#include "masterdata/StackItem.h"

namespace Norwend::Models {

using Group = MaterialFilter::FilterGroup;

static bool IsBefore(const MaterialFilter::FilterData& data, std::uint32_t sectionCode) {
    return data.SectionCode < sectionCode;
}

void MaterialFilter::FilterGroup::Add(const FilterData& data) {
    const auto place = std::lower_bound(categories_.begin(), categories_.end(), data.SectionCode, IsBefore);
    // With sections 10 and 30 held, 20 goes in before 30; a second 20 finds the first and is
    // dropped.
    if (place == categories_.end() || place->SectionCode != data.SectionCode)
        categories_.insert(place, data);
}
const MaterialFilter::FilterData* MaterialFilter::FilterGroup::Find(std::uint32_t sectionCode) const {
    const auto place = std::lower_bound(categories_.begin(), categories_.end(), sectionCode, IsBefore);
    // The pointer goes into the vector, so a later Add may invalidate it.
    return place != categories_.end() && place->SectionCode == sectionCode ? &*place : nullptr;
}
void MaterialFilter::FilterGroup::SelectFilter(std::uint32_t sectionCode) {
    for (FilterData& data : categories_)
        if (data.SectionCode == sectionCode)
            data.IsEnabled = !data.IsEnabled;
    // Happens even if no section has this code.
    IsEnable = false;
}
void MaterialFilter::FilterGroup::SetAll(bool isEnable) {
    // Marks are cleared either way, so a reset group equals a newly built one.
    for (FilterData& data : categories_)
        data.IsEnabled = false;
    IsEnable = isEnable;
}
bool MaterialFilter::FilterGroup::IsAnyEnabled() const {
    return std::any_of(categories_.begin(), categories_.end(), [](const FilterData& data) { return data.IsEnabled; });
}

std::map<std::int32_t, Group> MaterialFilter::GetMaterialSpecies() {
    std::map<std::int32_t, Group> groups;
    // A category's first item creates its group, with IsEnable true.
    for (const auto& item : Zoz::AllRows(Zoz::Tables().StackedItemTable))
        groups[item->materialCategory].Add({item->sectionCode, item->materialType});
    return groups;
}

bool MaterialFilter::IsFiltering() const {
    // Any nonzero rarity counts; for groups only section marks do, not IsEnable.
    return RarityFilter || std::any_of(FilterCategories.begin(), FilterCategories.end(),
                                       [](const auto& entry) { return entry.second.IsAnyEnabled(); });
}

}  // namespace Norwend::Models
