#pragma once
#include "ui/windows/PlainWindow.h"

namespace Norwend::Models {
class CharacterInventoryInfo;
}

// A character joins the player, and says something.
class UICharacterJoinDetailWindow : public PlainWindow {
public:
    enum class TalkKind { Lottery = 1011, CharacterJoin = 1012 };

    void SetUpCharacter(std::uint64_t characterCode, std::uint32_t gender, bool openFX, bool messageEnabled,
                        bool forceMercenary, const Shared<Norwend::Models::CharacterInventoryInfo>& characterInfo,
                        bool isBeforeGet, TalkKind talkKind);
};
