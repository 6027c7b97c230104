/*
 * Ties eight of the server's answers to one handler, which passes their result to TellRefusal so
 * that the player reads why a request was refused.
 */
#include "RefusalModel.h"

#include "protocol/DispatcherClient.h"
#include "protocol/extra_field_conditon_struct.h"
#include "protocol/stack_item_struct.h"

namespace Norwend::Models {

RefusalModel::RefusalModel() {
    // Tell takes only events whose first argument is the std::uint32_t result; what follows it is
    // dropped.
    Tell(&DispatcherClient::A2C_responset_join_elite_dungeon);
    Tell(&DispatcherClient::A2C_response_update_extra_field_conditon);  // a longer stay there
    Tell(&DispatcherClient::A2C_response_areamove_with_cost);
    Tell(&DispatcherClient::A2C_response_change_battleformation);
    Tell(&DispatcherClient::A2C_response_change_colosseum_team);
    Tell(&DispatcherClient::A2C_response_colosseum_change_team_name);
    Tell(&DispatcherClient::A2C_response_colosseum_history_favorite);
    Tell(&DispatcherClient::A2C_response_new_colosseum_get_reward);
}

}  // namespace Norwend::Models
