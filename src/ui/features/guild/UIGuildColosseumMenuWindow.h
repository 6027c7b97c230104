#pragma once
#include "ui/windows/WindowBase.h"

class UIGuildDuelDeck;

// Whoever answers a challenge in the guild's history chooses the deck with which he goes.
class UIGuildColosseumMenuWindow : public WindowBase {
public:
    void initialize(std::uint32_t account_id, std::uint32_t select_map, std::uint32_t seasonid);

private:
    void OnClickStartButton();
    void OnClickClose() { Close(); }

    Bound<UIGuildDuelDeck> deck{"deck"};
    Handler onClickStart_{"OnClickStartButton", this, &UIGuildColosseumMenuWindow::OnClickStartButton};
    BackHandler onClickClose_{"OnClickClose", this, &UIGuildColosseumMenuWindow::OnClickClose};
    std::uint32_t accountId = 0, selectMap = 0, SeasonId = 0;
};
