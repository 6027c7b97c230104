/*
 * Fills a row of the battle history from one log entry. The row works out who won and passes the
 * attacker to the left cell and the defender to the right one, with opposite results. Both go
 * through a common setter before the part that differs is added.
 */
#include "UIWarHistoryCells.h"

#include "UIWarCharacterList.h"
#include "core/GameTime.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "protocol/enum_war_battle_result_type.h"
#include "ui/widgets/MarkedPortrait.h"

COMPONENT(UIWarHistoryListPlayerCell);
COMPONENT(UIWarHistoryListCell);

void UIWarHistoryListPlayerCell::Set(const Player& info, bool isWin, bool isAttacker) {
    MarkedPortrait::Mark(*this, info.account_id);
    playerNameLabel->text = info.name;
    winObjectRoot->SetActive(isWin);
    loseObjectRoot->SetActive(!isWin);
    attackObjectRoot->SetActive(isAttacker);
    defenseObjectRoot->SetActive(!isAttacker);
    characters->Show(info.already_dead, info.dead, info.live);
}
void UIWarHistoryListPlayerCell::SetAttacker(const Player& info, bool isWin) {
    Set(info, isWin, true);
    attackerScoreLabel->text = AmountText(info.score);
}
void UIWarHistoryListPlayerCell::SetDefender(const Player& info, bool isWin, std::uint32_t deckNumber) {
    Set(info, isWin, false);
    defenseDeckNumberLabel->text = std::to_string(deckNumber);
}

void UIWarHistoryListCell::Set(const Log& log) {
    using Result = Norwend::Network::mission_protocol::enum_war_battle_result_type;
    // Any result other than attacker_win is shown as a win of the defender, so exactly one side is
    // marked as the winner.
    const bool isWonByAttacker = log.result == Result::attacker_win;
    // The log's time is in milliseconds and the conversion takes seconds: 1700000000500 becomes
    // 1700000000, which fits into 32 bits.
    timeLabel->text = FormatText("{0:d MMM, HH:mm}",
                                 Norwend::GameTime::UnixToLocalDate(static_cast<std::uint32_t>(log.datetime / 1000)));
    leftPlayerCell->SetAttacker(log.attacker, isWonByAttacker);
    rightPlayerCell->SetDefender(log.defender, !isWonByAttacker, log.defender_deck_id);
}
