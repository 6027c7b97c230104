#pragma once
#include "ui/windows/PlainWindow.h"

// The colosseum's menu, for each kind of match.
class UIColosseumMenu : public PlainWindow {
public:
    enum class MenuType {
        None,
        Colosseum,
        Duel,
        Guild,
        Tutorial,
        ColosseumEvent,
        DuelEvent,
        KeywardMatch,
        NPCColosseum,
        DuelChampion,
        DuelEvent2,
        KeywordMatchLimitation
    };
    MenuType MenuTypeData = MenuType::Colosseum;
    std::uint32_t SeasonId = 0;
};
