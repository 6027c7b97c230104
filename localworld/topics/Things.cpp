/*
 * Handles what players do with items: using them, turning anima into a character, marking a part
 * as favorite, and asking for their boosts. The constructor binds each client request to a
 * handler, which looks up table rows and the player's belongings, takes what is to be spent, gives
 * what comes of it and answers. Refusals are decided before anything is taken, so a failed request
 * costs nothing. Boosts started by an item live on the player, and OnFrame removes them once their
 * time has passed.
 */
#include <algorithm>

#include "localworld/Costs.h"
#include "localworld/Rewards.h"
#include "localworld/Topic.h"
#include "masterdata/CharacterData.h"
#include "masterdata/LotteryAnimaConvRateData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/StackItem.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_result_state.h"
#include "protocol/enum_stackeditem_effect_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::DataUtility;

// Things are used, and anima become who they were.
class Things : public Topic {
public:
    explicit Things(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_use_stackeditem, &Things::OnUse);
        On(&DispatcherServer::C2A_request_conv_anima_to_character, &Things::OnAnima);
        On(&DispatcherServer::C2A_request_set_norwend_parts_favorite, &Things::OnFavoritePart);
        On(&DispatcherServer::C2A_request_boost, &Things::OnBoosts);
    }

private:
    using Effect = enum_stackeditem_effect_type;

    void OnUse(Player& player, std::uint64_t code, std::uint32_t count, std::uint32_t serial) {
        // A code without a row passes the next check too, so that it gets an error below instead
        // of silence.
        const auto row = WorldTables().StackedItemTable.Find(code);
        if (row && (row->effectType == Effect::stamina_recovery || row->effectType == Effect::mana_recovery ||
                    row->effectType == Effect::change_staff))
            return;  // characters, wagons and figures answer that
        const auto answer = [&](std::uint32_t result) {
            player.sender.A2C_response_use_stackeditem(result, code, count, serial);
        };
        const auto* character = player.belongings.FindCharacter(serial);
        const bool needsSomebody = row && row->effectType == Effect::primitive_anima;
        if (!row || !row->effectType || (needsSomebody && !character))
            return answer(enum_result_state::error_invalid);
        // This stands before Take, so that the item isn't spent on a quest the player already has
        // or has ended.
        if (row->effectType == Effect::quest_order &&
            IsKnownQuest(player, static_cast<std::uint32_t>(row->effectParam)))
            return answer(enum_result_state::error_already_get);
        if (!player.belongings.Take(code, count))
            return answer(enum_result_state::error_less_item);
        // One anima comes for each item used: the token's code plus the base code of the chosen
        // character. OnAnima cuts the token off again to find the character.
        if (needsSomebody)
            player.belongings.Give(
                DataUtility::TokenToCode(enum_item_code_token::anima) + DataUtility::CodeToBaseCode(character->code),
                count);
        answer(0);
        if (row->effectType == Effect::boost)
            player.Boost(code, count);
        if (row->effectType == Effect::quest_order)
            players.OnQuestGiven.Raise(player, static_cast<std::uint32_t>(row->effectParam));
    }

    static bool IsKnownQuest(Player& player, std::uint32_t quest) {
        return HasEnded(player, quest) || std::ranges::count(player.quests, quest, &quest_order_struct::code);
    }

    // Clients leave it to the world when a boost ends: it isn't told any more.
    void OnFrame() override {
        // erase_if returns how many boosts went, so a player hears of it only in a frame where at
        // least one ended. A boost that expires exactly now stays until a later frame.
        for (Player* player : players.Connected())
            if (std::erase_if(player->boosts, [now = Now()](const auto& boost) { return boost.expired_at < now; }))
                player->sender.A2C_notify_update_boost(player->boosts);
    }
    void OnBoosts(Player& player) { player.sender.A2C_notify_update_boost(player.boosts); }

    void OnAnima(Player& player, std::uint64_t anima) {
        const std::uint64_t baseCode = DataUtility::CutToken(anima);
        Ptr<const NorwendData::CharacterData> first;
        // Several characters can share a base code. The one of lowest rarity wins: of rarities 5,
        // 3 and 4 it is 3, and on a tie the first one met.
        for (const auto& row : WorldTables().CharacterTable)
            if (row.value->baseCharacterCode == baseCode && (!first || row.value->rarity < first->rarity))
                first = row.value;
        const auto rate = first ? WorldTables().LotteryAnimaConvRateTable.Find(first->rarity) : nullptr;
        // The price depends on that rarity. An unknown base code, a rarity without a rate and too
        // few anima all end in the same error.
        if (!rate || !player.belongings.Take(anima, static_cast<std::uint32_t>(rate->animaToCharacterCount)))
            return player.sender.A2C_response_anima_to_character(enum_result_state::error_less_item, 0);
        player.belongings.Give(first->code);
        player.sender.A2C_response_anima_to_character(0, first->code);
    }

    void OnFavoritePart(Player& player, std::uint32_t serial, std::uint32_t mode) {
        auto* part = player.belongings.FindPart(serial);
        if (part)
            part->favorite = mode;
        player.sender.A2C_response_set_norwend_parts_favorite(part ? 0 : enum_result_state::error_invalid, serial, mode,
                                                              part ? *part : norwend_parts_struct());
    }
};
TOPIC(Things);

}  // namespace LocalWorld
