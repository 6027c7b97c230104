#pragma once
#include <optional>

#include "masterdata/Rows.h"

namespace Norwend::Models {

// The banners of events and offers that run now, as far as the player's flags allow them.
struct EventBanners {
    using Types = std::optional<std::vector<NorwendData::EventBannerType>>;  // none: any
    static Zoz::Rows<NorwendData::EventBannerTableData> InSession(const Types& types, std::uint32_t groupId);  // 0: any
};

}  // namespace Norwend::Models
