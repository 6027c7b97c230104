#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "masterdata/Rows.h"

// The banners of one group beside the field, shown in turns.
class UIBannerManager : public NorwendBehaviour {
public:
    using Banners = Norwend::Zoz::Rows<NorwendData::EventBannerTableData>;
    using Types = std::optional<std::vector<NorwendData::EventBannerType>>;  // none: any

    void Setup(std::uint32_t groupId);  // it goes when there are none

    static Banners InSessionEvents(const Types& eventTypeList, std::uint32_t groupId);  // 0: of any group
};
