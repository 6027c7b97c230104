/*
 * Raises cards by feeding them items or other cards, turns them into a rarer one, and marks
 * favorites. Feeding and refining add up experience, which Grow turns into a level; refining also
 * gathers the points that a rarity-up asks for. The handlers that make a card grow look up its row
 * by its code, and finish their checks, with the gold as the last one, before they change
 * anything. A missing card gives a null row, so one test covers both.
 */
#include <algorithm>

#include "localworld/Costs.h"
#include "localworld/Topic.h"
#include "masterdata/CardData.h"
#include "masterdata/CardLevelData.h"
#include "masterdata/CardRefinePointData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/StackItem.h"
#include "protocol/enum_result_state.h"
#include "protocol/enum_stackeditem_effect_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;

// Cards grow, and are used up for others.
class Cards : public Topic {
public:
    explicit Cards(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_card_exp, &Cards::OnExp);
        On(&DispatcherServer::C2A_request_card_refine, &Cards::OnRefine);
        On(&DispatcherServer::C2A_request_card_rarity_up, &Cards::OnRarityUp);
        On(&DispatcherServer::C2A_request_card_favorite, &Cards::OnFavorite);
    }

private:
    using Row = NorwendData::CardData;
    static constexpr std::uint32_t kRefused = enum_result_state::error_invalid;

    static const Row* RowOf(const card_struct* card) {
        for (const Row& row : WorldTables().PartialData2->CardTable)
            if (card && row.code == card->code)
                return &row;
        return nullptr;
    }

    // No further than the card's last level.
    static void Grow(card_struct& card, const Row& row, std::uint64_t exp) {
        // Counts on rows that rise by level, since the last one that fits decides. If levels 1, 2
        // and 3 need 0, 100 and 300 and 3 is the last, 250 gives level 2 and stays 250, while 450
        // gives level 3 and is cut to 300.
        for (const auto& level : WorldTables().PartialData2->CardLevelTable.Find(row.cardLevelCode))
            if (level.level <= row.initialMaxLevel && level.needExp <= exp) {
                card.level.level = level.level;
                if (level.level == row.initialMaxLevel)
                    exp = level.needExp;
            }
        // Experience never falls, even if the card already has more than the cut value.
        card.level.expericence = std::max(card.level.expericence, exp);
    }

    void OnExp(Player& player, std::uint32_t serial, const std::vector<stack_item_struct>& items) {
        auto* card = player.belongings.FindCard(serial);
        const Row* row = RowOf(card);
        std::uint64_t exp = 0, count = 0;
        for (const auto& item : items) {
            const auto data = WorldTables().StackedItemTable.Find(item.itemcode);
            const bool isFood = data && data->effectType == enum_stackeditem_effect_type::card_exp;
            // The first wrong entry refuses the whole request, before any item or gold is gone.
            if (!row || !isFood || player.belongings.CountOf(item.itemcode) < item.count)
                return player.sender.A2C_response_card_exp(kRefused, {}, {});
            exp += std::uint64_t{item.count} * static_cast<std::uint64_t>(data->effectParam);
            count += item.count;
        }
        // An empty list skips the loop, so the row is tested again here; a total count of 0 is
        // refused too. TakeAll comes last because it already takes the gold.
        if (!row || !count || !player.belongings.TakeAll({GoldOf(count * WorldSetting("CARD_USE_EXP_ITEM_COST_GOLD"))}))
            return player.sender.A2C_response_card_exp(kRefused, {}, {});
        for (const auto& item : items)
            player.belongings.Take(item.itemcode, item.count);
        Grow(*card, *row, card->level.expericence + exp);
        player.sender.A2C_response_card_exp(0, items, *card);
    }

    void OnRefine(Player& player, std::uint32_t serial, const std::vector<std::uint32_t>& materials) {
        auto* card = player.belongings.FindCard(serial);
        const Row* row = RowOf(card);
        // A material may not be the card itself, must be owned, and may be listed only once, or it
        // would count twice.
        const bool hasAll = std::all_of(materials.begin(), materials.end(), [&](std::uint32_t material) {
            return material != serial && player.belongings.FindCard(material) &&
                   std::count(materials.begin(), materials.end(), material) == 1;
        });
        if (!row || materials.empty() || !hasAll ||
            !player.belongings.TakeAll({GoldOf(materials.size() * WorldSetting("CARD_REFINE_COST_GOLD"))}))
            return player.sender.A2C_response_card_refine(kRefused, {});
        // Worked on as a copy and written back through a new FindCard, so that nothing uses the
        // old pointer after Remove has changed the belongings.
        card_struct refined = *card;
        std::uint64_t exp = refined.level.expericence;
        for (const std::uint32_t material : materials) {
            // Copied, since it is still read after Remove.
            const card_struct used = *player.belongings.FindCard(material);
            refined.parameter_bonus = std::max(refined.parameter_bonus, used.parameter_bonus);
            player.belongings.Remove(used.code, material);
            const Row* data = RowOf(&used);
            for (const auto& points : WorldTables().PartialData2->CardRefinePointTable)
                if (data && points.refinePointCode == data->refinePointCode) {
                    const bool isSame = data->attribute == row->attribute;
                    const float ratio = isSame ? points.takeOverRatioSameAttribute : points.takeOverRatio;
                    // The share of the used card's own points is cut to a whole number: with 10 to
                    // give, a ratio of 0.5 and 31 points, 10 + 15 are added.
                    refined.refine_point += (isSame ? points.givePointSameAttribute : points.givePoint) +
                                            static_cast<std::uint32_t>(ratio * static_cast<float>(used.refine_point));
                    exp += static_cast<std::uint64_t>(ratio * static_cast<float>(used.level.expericence));
                }
        }
        Grow(refined, *row, exp);
        *player.belongings.FindCard(serial) = refined;
        player.sender.A2C_response_card_refine(0, refined);
    }

    void OnRarityUp(Player& player, std::uint32_t serial) {
        auto* card = player.belongings.FindCard(serial);
        const Row* row = RowOf(card);
        // Needs both full points and the last level; a rarityUpCode of 0 marks a card that can't
        // rise.
        if (!row || !row->rarityUpCode || card->refine_point < row->refinePointMax ||
            card->level.level < row->initialMaxLevel)
            return player.sender.A2C_response_card_rarity_up(kRefused, {});
        card->code = row->rarityUpCode;
        // Points start again for the new row, while level and experience stay.
        card->refine_point = 0;
        player.sender.A2C_response_card_rarity_up(0, *card);
    }

    void OnFavorite(Player& player, std::uint32_t serial, bool isFavorite) {
        auto* card = player.belongings.FindCard(serial);
        if (card)
            card->is_favorite = isFavorite;
        player.sender.A2C_response_card_favorite(card ? 0 : kRefused);
    }
};
TOPIC(Cards);

}  // namespace LocalWorld
