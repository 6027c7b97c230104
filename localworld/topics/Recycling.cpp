#include "localworld/Costs.h"
#include "localworld/Topic.h"
#include "masterdata/CharacterData.h"
#include "masterdata/NorwendDatabase.h"
#include "masterdata/NorwendMonsterRecycleData.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_result_state.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::DataUtility;

// Beasts go home, and leave some of their anima.
class Recycling : public Topic {
public:
    explicit Recycling(Players& players) : Topic(players) {
        On(&DispatcherServer::C2A_request_recyclemonsters, &Recycling::OnRecycle);
    }

private:
    void OnRecycle(Player& player, const std::vector<std::uint32_t>& serials, std::uint32_t campaign) {
        StackItems anima;
        std::uint64_t price = 0;
        for (const std::uint32_t serial : serials) {
            const auto* beast = player.belongings.FindCharacter(serial);
            const auto row = beast ? WorldTables().CharacterTable.Find(beast->code) : nullptr;
            const bool isBeast = row && DataUtility::ToCodeToken(row->code) == enum_item_code_token::monster;
            if (!isBeast || serial == player.companion)
                return player.sender.A2C_response_recyclemonsters(enum_result_state::error_injustice_param, {});
            for (const auto& recycled : WorldTables().NorwendMonsterRecycleTable)
                if (recycled.rarity == static_cast<std::uint32_t>(row->rarity)) {
                    price += recycled.price;
                    AddTo(anima, DataUtility::TokenToCode(enum_item_code_token::anima) + row->baseCharacterCode,
                          recycled.anima);
                }
        }
        if (!player.belongings.TakeAll({GoldOf(price, campaign)}))
            return player.sender.A2C_response_recyclemonsters(enum_result_state::error_less_cost, {});
        for (const std::uint32_t serial : serials)
            if (const auto* beast = player.belongings.FindCharacter(serial))
                player.belongings.Remove(beast->code, serial);
        for (const auto& [code, count] : anima)
            player.belongings.Give(code, count);
        player.TellChanges();
        player.sender.A2C_response_recyclemonsters(0, anima);
    }
};
TOPIC(Recycling);

}  // namespace LocalWorld
