#pragma once
#include "masterdata/Forward.h"

namespace Norwend::Models {

// What an event gives on one day.
struct EventBonusDay {
    std::uint32_t arrivalNumber = 0;
    Ptr<const NorwendData::EventBonusData> event;
    NorwendData::List<NorwendData::EventBonusItemData> items;
};

}  // namespace Norwend::Models
