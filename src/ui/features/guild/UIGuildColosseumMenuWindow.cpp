#include "UIGuildColosseumMenuWindow.h"

#include "UIGuildDuelDeck.h"
#include "battle/colosseum/ColosseumManager.h"
#include "engine/ComponentType.h"
#include "masterdata/lookups/Colosseum.h"
#include "protocol/enum_colosseum_type.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIGuildColosseumMenuWindow);

using namespace Norwend::Zoz;

void UIGuildColosseumMenuWindow::initialize(std::uint32_t account_id, std::uint32_t select_map,
                                            std::uint32_t seasonid) {
    accountId = account_id;
    selectMap = select_map;
    SeasonId = seasonid;
    deck->Setup(seasonid, NewDuelSeasonTableHelper::HasLimitedDeckCost(seasonid));
    deck->onEdit = {this, [this] { Close(); }};
    deck->onEdited = {this, [=, this] {
                          Open();
                          initialize(account_id, select_map, seasonid);
                      }};
}
void UIGuildColosseumMenuWindow::OnClickStartButton() {
    const auto manager = ColosseumManager::GetInstance();
    if (!manager || !deck->IsReady())
        return;
    manager->OnRequestConnectionColosseum({.seasonId = SeasonId,
                                           .type = Norwend::Network::mission_protocol::enum_colosseum_type::guild,
                                           .accountId = accountId,
                                           .selectMapId = selectMap});
    Close();
}
