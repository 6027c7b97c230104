#pragma once
#include "models/character/JoiningCharacter.h"
#include "ui/windows/PlainWindow.h"

namespace Norwend::Models {
class CharacterInventoryInfo;
}

// A character joins the player, and says something.
class UICharacterJoinDetailWindow : public PlainWindow {
public:
    using TalkKind = Norwend::Models::TalkKind;

    void SetUpCharacter(std::uint64_t characterCode, std::uint32_t gender, bool openFX, bool messageEnabled,
                        bool forceMercenary, const Shared<Norwend::Models::CharacterInventoryInfo>& characterInfo,
                        bool isBeforeGet, TalkKind talkKind);
};
