#pragma once
#include "masterdata/Records.h"
#include "models/OrderedMap.h"
#include "ui/windows/PlainWindow.h"

// What a timed dungeon has brought, and how long it took.
class UIDungeonResultWindow : public PlainWindow {
public:
    void SetUp(NorwendData::WorldAreaData::DungenType dungeonType, std::uint64_t seconds,
               const OrderedMap<std::uint64_t, std::uint32_t>& getItemLists);
};
