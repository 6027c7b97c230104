#include "UIJoinEliteDungeonWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIJoinEliteDungeonWindow::Setup(Ptr<const NorwendData::EliteDungeonData>, bool, const Callback<std::uint32_t>&) {
    NOT_BUILT("UIJoinEliteDungeonWindow::Setup");
}

COMPONENT(UIJoinEliteDungeonWindow);
