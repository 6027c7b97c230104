#pragma once
#include <map>
#include <vector>

#include "models/IFilter.h"

namespace Norwend::Models {

// Which materials the inventory lists: in each category all of them, or chosen sections.
struct MaterialFilter : FilterRecord<MaterialFilter> {
    struct FilterData {
        std::uint32_t SectionCode = 0, MaterialType = 0;
        bool IsEnabled = false;
        bool operator==(const FilterData&) const = default;
    };

    class FilterGroup {
    public:
        bool IsEnable = true;  // all sections pass
        const std::vector<FilterData>& CategoryList() const { return categories_; }

        void Add(const FilterData& data);  // in the order of the sections; only the first of each
        const FilterData* Find(std::uint32_t sectionCode) const;
        bool Contains(std::uint32_t sectionCode) const { return Find(sectionCode); }
        void SelectFilter(std::uint32_t sectionCode);  // on or off; from now on only those that are on pass
        void Reset() { SetAll(true); }
        void AllOff() { SetAll(false); }
        bool IsAnyEnabled() const;
        bool operator==(const FilterGroup&) const = default;

    private:
        void SetAll(bool isEnable);
        std::vector<FilterData> categories_;
    };

    MaterialFilter() : FilterCategories(GetMaterialSpecies()) {}

    std::map<std::int32_t, FilterGroup> FilterCategories;  // by material category
    std::int32_t RarityFilter = 0;

    static std::map<std::int32_t, FilterGroup> GetMaterialSpecies();  // of the master data
    bool IsFiltering() const override;
    bool operator==(const MaterialFilter&) const = default;
};

}  // namespace Norwend::Models
