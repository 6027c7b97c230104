#include "UIDungeonResultWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIDungeonResultWindow::SetUp(NorwendData::WorldAreaData::DungenType /*dungeonType*/, std::uint64_t /*seconds*/,
                                  const OrderedMap<std::uint64_t, std::uint32_t>& /*getItemLists*/) {
    NOT_BUILT("UIDungeonResultWindow::SetUp");
}

COMPONENT(UIDungeonResultWindow);
