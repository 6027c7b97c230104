/*
 * Turns a typed password and the active deck into the Room that is sent to the server. Make first
 * checks the password, then asks HasLimits whether the deck matters, and if so takes its cost and
 * limit from CostOfDeck. The kind of room is read from the colosseum menu at each call, so that
 * menu has to be there with the right type.
 */
#include "ColosseumRooms.h"

#include "core/GameTime.h"
#include "engine/InputField.h"
#include "engine/TextFormat.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Colosseum.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/colosseum/ColosseumRegulation.h"
#include "protocol/enum_colosseum_type.h"
#include "ui/features/colosseum/UIColosseumMenu.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Kind = Norwend::Network::mission_protocol::enum_colosseum_type;

bool ColosseumRooms::HasLimits() {
    const auto menu = WindowManager::GetWindow<UIColosseumMenu>();
    return menu && menu->MenuTypeData == UIColosseumMenu::MenuType::DuelEvent2;
}
std::optional<ColosseumRooms::Cost> ColosseumRooms::CostOfDeck() {
    const auto season =
        NewDuelSeasonTableHelper::GetNowSeason(Norwend::GameTime::DateTimeNowUtc(), Kind::ordermatch_limitation);
    const auto deck = ColosseumMenuModel::ActiveDeck();
    // Both numbers are needed: the season gives the limit, the deck the cost.
    if (!season || !deck)
        return {};
    return Cost{ColosseumRegulationUtility::CalculateTeamDeckCost(*deck), season->limitedDeckCost};
}

std::optional<ColosseumRooms::Room> ColosseumRooms::Make(const InputField& password, bool isWatcher, bool isOwn) {
    const auto tell = [](const std::string& text) {
        CommonDialogManager::Open_Ok(text);
        return std::nullopt;
    };
    const std::string& text = password.Value();
    const auto first = text.find_first_not_of(" \t");
    if (first == text.npos)
        return tell(TextOf("DIC_COLOSSEUM_DUEL_ROOM_BALNK_PASSWORD"));
    // Cuts spaces and tabs at the ends and keeps those inside: " ab c " has first 1 and last 4, so
    // 4 characters, "ab c".
    Room room{.password = text.substr(first, text.find_last_not_of(" \t") - first + 1), .isWatcher = isWatcher};
    room.hasLimits = HasLimits();
    if (!room.hasLimits || (isWatcher && !isOwn))
        return room;
    const auto cost = CostOfDeck();
    const auto deck = ColosseumMenuModel::ActiveDeck();
    // A cost exists only where there was an active deck, so this guards the uses of deck below as
    // well.
    if (!cost)
        return {};
    if (!isWatcher && !deck->IsFull())
        return tell(TextOf("DIC_COLOSSEUM_ERROR_EMPTY_SLOT"));
    // A deck that costs exactly the limit still fits.
    if (!isWatcher && cost->deck > cost->limit)
        return tell(FormatText(TextOf("DIC_COLOSSEUM_ERROR_DECK_COST_OVER"), cost->deck, cost->limit));
    // Empty places go in as 0, so the others keep their position.
    for (const auto& slot : deck->FormationSlots)
        room.characters.push_back(slot.InventoryInfo ? slot.InventoryInfo->ItemCode : 0);
    return room;
}
