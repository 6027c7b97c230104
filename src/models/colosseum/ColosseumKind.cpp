/*
 * Answers what a kind of match has of its own from a constant table indexed by the type's number.
 * Of picks the row, and the other methods work from that row's flags and stamina setting, so they
 * need no knowledge of the type itself.
 */
#include "ColosseumKind.h"

#include <iterator>

#include "masterdata/GameSettings.h"

using enum ColosseumKind::Part;
// The position is the type's number, so rows can't be reordered or left out. A row without a
// second value keeps the default stamina setting.
static constexpr ColosseumKind kKinds[] = {
    {},                                                                  // unknown
    {Score | Menu},                                                      // colosseum
    {Duel | Score | Room | Menu | Recorded},                             // duel
    {Recorded | Guild},                                                  // guild
    {Score},                                                             // tutorial
    {Event | Menu},                                                      // colosseum_event
    {Duel | Event | Menu | Recorded, "DUEL_PLAYABLE_MAX"},               // duel_event
    {Recorded | Friends},                                                // ordermatch
    {},                                                                  // npcbattle
    {Duel | Score | Menu | Recorded},                                    // duel_champion
    {Duel | Score | Room | Menu | Recorded, "DUEL_EVENT2_STAMINA_MAX"},  // duel_event2
    {Recorded | Friends},                                                // ordermatch_limitation
};

const ColosseumKind& ColosseumKind::Of(std::uint32_t type) {
    // The table has 12 rows, so type 12 and above get row 0, which has no flags.
    return kKinds[type < std::size(kKinds) ? type : 0];
}

std::uint32_t ColosseumKind::MaxStamina() const {
    return Norwend::Zoz::GameSettings::Get<std::uint32_t>(staminaSetting, 0, "0");
}
std::uint64_t ColosseumKind::PointItem() const {
    constexpr std::uint64_t kGuildPoint = 14'000'000'000, kHonour = 14'000'000'001, kDuelPoint = 14'000'000'004;
    // What is neither a duel nor a guild match gets kHonour, row 0 included.
    return Has(Duel) ? kDuelPoint : Has(Guild) ? kGuildPoint : kHonour;
}

const char* ColosseumKind::ScoreName() const {
    return IsToldAsDuel() ? "DIC_COLOSSEUMMENU_DUEL_SCORE_NAME" : "DIC_COLOSSEUMMENU_COLOSSEUM_SCORE_NAME";
}
const char* ColosseumKind::ResultName() const {
    // Event goes first, since duel_event has Duel too and would otherwise get the plain score
    // name.
    if (Has(Event))
        return Has(Duel) ? "DIC_COLOSSEUMMENU_DUEL_EVENT_SCORE_NAME" : "DIC_COLOSSEUMMENU_COLOSSEUM_EVENT_SCORE_NAME";
    return Has(Guild) ? "DIC_COLOSSEUMBATTLE_CONTRIBUTEPOINT_NAME" : ScoreName();
}
const char* ColosseumKind::HighScoreName() const {
    // Looks at Duel alone: matches with Friends get the colosseum's text here, unlike in
    // ScoreName.
    return Has(Duel) ? "DIC_COLOSSEUMMENU_DUEL_HIGHSCORE_NAME" : "DIC_COLOSSEUMMENU_COLOSSEUM_HIGHSCORE_NAME";
}
const char* ColosseumKind::PointName() const {
    // Guild is asked first because its points have a name of their own.
    return Has(Guild)       ? "DIC_COLOSSEUMBATTLE_GUILDPOINT_NAME"
           : IsToldAsDuel() ? "DIC_COLOSSEUMMENU_DUEL_POINT_NAME"
                            : "DIC_COLOSSEUMMENU_COLOSSEUM_POINT_NAME";
}
const char* ColosseumKind::RankedBy() const {
    return IsToldAsDuel() ? "DIC_COLOSSEUMMENU_SCORE_OF_DUELS" : "DIC_COLOSSEUMMENU_SCORE_OF_COLOSSEUM";
}
