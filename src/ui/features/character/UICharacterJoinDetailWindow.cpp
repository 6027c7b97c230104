#include "UICharacterJoinDetailWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UICharacterJoinDetailWindow::SetUpCharacter(
    std::uint64_t /*characterCode*/, std::uint32_t /*gender*/, bool /*openFX*/, bool /*messageEnabled*/,
    bool /*forceMercenary*/, const Shared<Norwend::Models::CharacterInventoryInfo>& /*characterInfo*/,
    bool /*isBeforeGet*/, TalkKind /*talkKind*/) {
    NOT_BUILT("UICharacterJoinDetailWindow::SetUpCharacter");
}

COMPONENT(UICharacterJoinDetailWindow);
