#include "GameServers.h"

#include <utility>

#include "Authority.h"
#include "SampleInventory.h"
#include "protocol/Enums.h"
#include "protocol/channel_detail_struct.h"
#include "protocol/flag_struct.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
using Clock = std::chrono::steady_clock;
constexpr std::uint32_t kClientsPlatform = pay_platform_type::google_play;  // no other client is let in

// ---- Both

void GameServer::Frame() {
    while (auto peer = listener_.Accept()) {
        auto client = std::make_unique<Client>();
        client->peer = std::move(peer);
        client->nextRead = Clock::now() + faults.delay;
        clients_.push_back(std::move(client));
    }
    for (const auto& client : clients_) {
        if (faults.refusesClients && !client->player)
            client->isLeaving = true;
        if (client->isLeaving || Clock::now() < client->nextRead)
            continue;
        client->nextRead = Clock::now() + faults.delay;
        if (!std::exchange(client->isGreeted, true)) {
            Attach(*client);
            if (!faults.isSilent)
                Greet(*client);
        }
        asking_ = client.get();
        client->peer->Poll();
        asking_ = nullptr;
        client->wasConnected |= client->peer->IsConnected();
    }
    std::erase_if(clients_, [](const auto& client) {
        return client->isLeaving || (client->wasConnected && !client->peer->IsConnected());
    });
}

void GameServer::CloseAll() {
    clients_.clear();
}

GameServer::Client* GameServer::Asking() {
    if (!asking_ || asking_->isLeaving)
        return nullptr;
    if (faults.breaksOffAfter && asking_->answered >= *faults.breaksOffAfter) {
        asking_->isLeaving = true;
        return nullptr;
    }
    ++asking_->answered;
    return faults.isSilent ? nullptr : asking_;
}

void GameServer::Attach(Client& client) {
    auto& receiver = client.peer->receiver;
    receiver.C2A_ping.Add(this, &GameServer::OnPing);
    receiver.request_disconnect.Add(this, &GameServer::OnRequestDisconnect);
    Listen(*client.peer);
}

void GameServer::OnPing(std::uint64_t value) {
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    if (Client* client = Asking())
        client->peer->sender.A2C_pong(
            value, static_cast<std::uint64_t>(std::chrono::duration_cast<std::chrono::milliseconds>(now).count()));
}

void GameServer::OnRequestDisconnect(std::uint32_t) {
    if (Client* client = Asking())
        client->isLeaving = true;
}

std::string Tickets::Issue(std::uint32_t player) {
    std::string ticket = RandomToken();
    tickets_[ticket] = player;
    return ticket;
}

std::uint32_t Tickets::Find(const std::string& token) const {
    const auto ticket = tickets_.find(token);
    return ticket == tickets_.end() ? 0 : ticket->second;
}

// ---- Login server

void LoginServer::Greet(Client& client) {
    client.peer->sender.L2C_balanceserver_connected(faults.majorVersion, faults.minorVersion, 0);
}

void LoginServer::Listen(Peer& peer) {
    auto& receiver = peer.receiver;
    receiver.C2L_request_create_user_token.Add(this, &LoginServer::OnCreateUserToken);
    receiver.C2L_request_agree_to_terms.Add(this, &LoginServer::OnAgreeToTerms);
    receiver.C2L_request_backup_first_worldlist_order.Add(this, &LoginServer::OnBackUpWorldOrder);
    receiver.C2L_request_redume_first_worldlist_order.Add(this, &LoginServer::OnResumeWorldOrder);
    receiver.C2L_request_login.Add(this, &LoginServer::OnLogin);
}

void LoginServer::OnCreateUserToken(const std::string& sessionToken, bool) {
    Client* client = Asking();
    if (!client)
        return;
    const auto player = accounts_.Enter(sessionToken);
    std::uint32_t result = faults.result;
    if (!player && result <= enum_result_state::success_non_avatar)
        result = enum_result_state::error_create_usertoken;
    if (result > enum_result_state::success_non_avatar) {
        client->peer->sender.L2C_response_create_user_token(result, false, false, false, false, "", "");
        return;
    }
    client->player = player->id;
    client->peer->sender.L2C_response_create_user_token(result, player->isNew, player->isNew, isSiteConnected,
                                                        player->hasAgreedToTerms || !asksForTerms,
                                                        tickets_.Issue(player->id), player->displayId);
}

void LoginServer::OnAgreeToTerms(const std::string& token) {
    if (const auto player = tickets_.Find(token); Asking() && player)
        accounts_.AgreeToTerms(player);
}

void LoginServer::OnBackUpWorldOrder(const std::string& token, const std::vector<worldlist_order_struct>& order) {
    if (const auto player = tickets_.Find(token); Asking() && player)
        worldOrders_[player] = order;
}

void LoginServer::OnResumeWorldOrder(const std::string& sessionToken) {
    const auto player = accounts_.Enter(sessionToken);
    if (Client* client = Asking(); client && player)
        client->peer->sender.L2C_response_redume_first_worldlist_order(worldOrders_[player->id]);
}

void LoginServer::OnLogin(const std::string& token, const std::string&, const std::string&, std::uint32_t platform) {
    Client* client = Asking();
    if (!client)
        return;
    const auto player = platform == kClientsPlatform ? tickets_.Find(token) : 0;
    const std::uint32_t result = player ? faults.result : std::uint32_t{enum_result_state::error_usertoken};
    if (result > enum_result_state::success_non_avatar)
        client->peer->sender.L2C_response_login(result, "", 0, "", "");
    else
        client->peer->sender.L2C_response_login(result, "127.0.0.1", areaPort_, token, tickets_.Issue(player));
}

// ---- Area server

void AreaServer::Greet(Client& client) {
    client.peer->sender.A2C_areaserver_connected(faults.majorVersion, faults.minorVersion, 0);
}

void AreaServer::Listen(Peer& peer) {
    peer.receiver.request_ready.Add(this, &AreaServer::OnReady);
    peer.receiver.C2A_request_update_purchase_point.Add(this, &AreaServer::OnUpdatePurchasePoint);
    peer.receiver.C2A_request_inventory.Add(this, &AreaServer::OnInventory);
    peer.receiver.C2A_request_animalist.Add(this, &AreaServer::OnAnimaList);
    peer.receiver.C2A_request_battleformation_information.Add(this, &AreaServer::OnTeams);
    peer.receiver.C2A_request_change_battleformation.Add(this, &AreaServer::OnChangeTeams);
    peer.receiver.C2A_request_battleformationlist.Add(this, &AreaServer::OnFormationList);
    peer.receiver.C2A_request_formation_card_information.Add(this, &AreaServer::OnCards);
    peer.receiver.C2A_request_update_card_formation.Add(this, &AreaServer::OnChangeCards);
    peer.receiver.C2A_request_flag.Add(this, &AreaServer::OnFlags);
    peer.receiver.C2A_request_setflag.Add(this, &AreaServer::OnSetFlag);
    peer.receiver.C2A_request_setbitflag.Add(this, &AreaServer::OnSetBitFlag);
    peer.receiver.C2A_request_channel_list.Add(this, &AreaServer::OnChannels);
    peer.receiver.C2A_request_dictionaries.Add(this, &AreaServer::OnLibrary);
}

void AreaServer::OnReady(const std::string& token, const std::string& accessToken, std::uint32_t platform) {
    Client* client = Asking();
    if (!client)
        return;
    client->player = platform == kClientsPlatform ? tickets_.Find(token) : 0;
    std::uint32_t result = faults.result;
    if (!client->player)
        result = enum_result_state::error_usertoken;
    else if (tickets_.Find(accessToken) != client->player)
        result = enum_result_state::error_accesstoken;
    client->peer->sender.response_ready(result);
}

void AreaServer::OnUpdatePurchasePoint(std::uint32_t) {
    if (Client* client = Asking(); client && client->player)
        client->peer->sender.A2C_response_update_purchase_point(accounts_.Stones(client->player), 0);
}

void AreaServer::OnInventory(std::uint32_t flag) {
    if (Client* client = Asking()) {
        auto inventory = SampleInventory();
        inventory.flag = flag;
        client->peer->sender.A2C_response_inventory(inventory);
    }
}
void AreaServer::OnAnimaList(const std::vector<std::uint32_t>&) {
    if (Client* client = Asking())
        client->peer->sender.A2C_request_animalist(SampleAnima());
}

void AreaServer::OnTeams(std::uint32_t) {
    if (Client* client = Asking())
        client->peer->sender.A2C_update_battleformation(teams_[client->player].active,
                                                        teams_[client->player].formations);
}
void AreaServer::OnChangeTeams(std::uint32_t active, const std::vector<battleformation_struct>& formations) {
    if (Client* client = Asking()) {
        teams_[client->player].active = active;
        teams_[client->player].formations = formations;
        client->peer->sender.A2C_response_change_battleformation(0);
        client->peer->sender.A2C_update_battleformation(active, formations);
    }
}
void AreaServer::OnFormationList(std::uint32_t) {
    if (Client* client = Asking())
        client->peer->sender.A2C_response_battleformationlist(SampleFormations());
}
void AreaServer::OnCards(std::uint32_t) {
    if (Client* client = Asking()) {
        std::vector<formation_card_struct> cards;
        for (const auto& [id, set] : teams_[client->player].cards)
            cards.push_back(set);
        client->peer->sender.A2C_response_formation_card_information(cards);
    }
}
void AreaServer::OnChangeCards(const std::vector<formation_card_struct>& cards) {
    if (Client* client = Asking()) {
        for (const auto& set : cards)
            teams_[client->player].cards[set.formation_id] = set;
        client->peer->sender.A2C_response_formation_card_information(cards);
    }
}

void AreaServer::OnFlags(std::uint64_t category) {
    Client* client = Asking();
    if (!client)
        return;
    std::vector<flag_struct> flags;
    for (const auto& [index, value] : flags_[client->player][category])
        flags.push_back({index, value});
    client->peer->sender.A2C_request_flag(category, flags);
}
void AreaServer::OnSetFlag(std::uint64_t category, std::uint64_t index, std::int64_t value) {
    if (Client* client = Asking())
        flags_[client->player][category][index] = value;
}
void AreaServer::OnSetBitFlag(std::uint64_t category, std::uint64_t index, std::uint32_t bit, bool value) {
    if (Client* client = Asking()) {
        const auto mask = static_cast<std::int64_t>(std::uint64_t{1} << (bit & 63));
        auto& flags = flags_[client->player][category][index];
        flags = value ? flags | mask : flags & ~mask;
    }
}

// Everybody is in the first of two.
void AreaServer::OnChannels(std::uint32_t, std::uint32_t, std::uint32_t) {
    channel_detail_struct everybody{1, {}};
    for (const auto& client : Clients())
        if (client->player)
            everybody.users.push_back(client->player);
    if (Client* client = Asking())
        client->peer->sender.A2C_response_channel_list({everybody, {2, {}}});
}

void AreaServer::OnLibrary(std::uint32_t) {
    if (Client* client = Asking())
        client->peer->sender.A2C_response_dictionaries(SampleLibrary());
}

}  // namespace LocalWorld
