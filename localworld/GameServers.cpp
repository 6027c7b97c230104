/*
 * Runs the login server and the area servers: takes in connections, passes their messages to
 * handlers, and fails clients in the ways that faults asks for. Frame drives everything: it
 * attaches and greets a new client once, then polls it, and Admits is called for messages before
 * they are handled. Handlers learn who is asking through Asking, which is valid only during Poll.
 * Entry runs over tickets: a session token yields a first ticket, SendOn adds a second, and an
 * area server lets a client in only if both belong to the same player.
 */
#include "GameServers.h"

#include <utility>

#include "Requests.h"
#include "WorldTables.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_result_state.h"
#include "protocol/pay_platform_type.h"

namespace LocalWorld {

using namespace Norwend::Network::mission_protocol;
constexpr std::uint32_t kClientsPlatform = pay_platform_type::google_play;  // no other client is let in

// ---- All of them

void GameServer::Frame() {
    while (auto peer = listener_.Accept()) {
        auto client = std::make_unique<Client>();
        client->peer = std::move(peer);
        // The delay counts from the connection too, so even the greeting waits for it.
        client->nextRead = SteadyClock::now() + faults.delay;
        clients_.push_back(std::move(client));
    }
    for (const auto& client : clients_) {
        // Only clients that haven't entered are refused; whoever has a player stays when this is
        // switched on later.
        if (faults.refusesClients && !client->player)
            client->isLeaving = true;
        if (client->isLeaving || SteadyClock::now() < client->nextRead)
            continue;
        // Set before the messages are handled, so the time that handling takes is part of the
        // delay.
        client->nextRead = SteadyClock::now() + faults.delay;
        // The exchange makes this happen once per client. Handlers are attached before the first
        // Poll, also for a silent server, so that no message arrives without them.
        if (!std::exchange(client->isGreeted, true)) {
            Attach(*client);
            if (!faults.isSilent)
                (client->peer->sender.*greeting_)(faults.majorVersion, faults.minorVersion, 0);
        }
        Poll(*client);
        // Remembered because a new connection may not be up yet. Without it, the removal below
        // would drop a client that is still connecting.
        client->wasConnected |= client->peer->IsConnected();
    }
    // Clients are removed only after the loop, since erasing one inside it would break the
    // iteration and pull the client from under its own handler.
    std::erase_if(clients_, [](const auto& client) {
        return client->isLeaving || (client->wasConnected && !client->peer->IsConnected());
    });
}

// Not to be called from a handler: Frame would still be going through clients_, and Poll would
// hold a reference to a client that is gone.
void GameServer::CloseAll() {
    clients_.clear();
}

void GameServer::Attach(Client& client) {
    auto& receiver = client.peer->receiver;
    receiver.C2A_ping.Add(this, &GameServer::OnPing);
    receiver.request_disconnect.Add(this, &GameServer::OnRequestDisconnect);
    Listen(*client.peer);
    if (HasTopics())
        world.topics.Attach(receiver);
    // The reference to client lasts because clients_ holds pointers: a growing vector moves these,
    // not the clients. The client also owns the peer that keeps this function.
    client.peer->admits = [this, &client](std::uint64_t message) { return Admits(client, message); };
}

// Each answer is followed by what has changed with it, before the next message is handled.
void GameServer::Poll(Client& client) {
    asking_ = &client;
    client.peer->Poll();
    asking_ = nullptr;
    // Covers the last message of this round; changes from earlier ones are told by Admits when the
    // next one comes in. The pointer is then cleared because all servers share world.players, and
    // the next one to poll must not find the player of this one.
    if (world.players.asking)
        world.players.TellChanges();
    world.players.asking = nullptr;
}

bool GameServer::Admits(Client& client, std::uint64_t message) {
    if (world.players.asking)
        world.players.TellChanges();
    if (HasTopics()) {
        // Repeated for every message, as the player of this client changes when it enters. Servers
        // without topics leave asking empty, so they have to tell changes themselves.
        world.players.asking = &world.players.Find(client.player);
        world.players.asking->ConnectThrough(*client.peer);
        world.players.asking->NoteToday();
    }
    // Compares before counting: with 3, the first three messages pass and the fourth ends the
    // connection.
    if (faults.breaksOffAfter && client.answered >= *faults.breaksOffAfter)
        client.isLeaving = true;
    // Also stops messages that arrive in the same round after a client has asked to disconnect.
    if (client.isLeaving)
        return false;
    ++client.answered;
    if (faults.isSilent)
        return false;
    const Request* request = FindRequest(message);
    // A message that isn't a known request goes to its handler. It can't be refused and doesn't
    // use up world.next.
    if (!request)
        return true;
    // Serves one request and is then cleared, whichever server that request reaches. The handler
    // is kept out in both cases; without a refusal the client simply hears nothing.
    if (world.next && (world.next->request.empty() || world.next->request == request->name)) {
        const auto next = std::exchange(world.next, {});
        if (next->refusal)
            request->refuse(client.peer->sender, *next->refusal);
        return false;
    }
    // A request that nothing listens to is refused here, so that the client isn't left waiting.
    if (!request->isHeard(client.peer->receiver))
        request->refuse(client.peer->sender, enum_result_state::error_invalid);
    return true;
}

void GameServer::OnPing(std::uint64_t value) {
    Asking().peer->sender.A2C_pong(value, Now());
}

void GameServer::OnRequestDisconnect() {
    Asking().isLeaving = true;
}

// ---- Login server

void LoginServer::Listen(Peer& peer) {
    auto& receiver = peer.receiver;
    receiver.C2L_request_create_user_token.Add(this, &LoginServer::OnCreateUserToken);
    receiver.C2L_request_agree_to_terms.Add(this, &LoginServer::OnAgreeToTerms);
    receiver.C2L_request_backup_first_worldlist_order.Add(this, &LoginServer::OnBackUpWorldOrder);
    receiver.C2L_request_redume_first_worldlist_order.Add(this, &LoginServer::OnResumeWorldOrder);
    receiver.C2L_request_login.Add(this, &LoginServer::OnLogin);
    receiver.C2L_request_create_avatar.Add(this, &LoginServer::OnCreateAvatar);
    receiver.C2L_request_debug_account.Add(this, &LoginServer::OnTestAccounts);
    receiver.C2L_request_create_debug_account.Add(this, &LoginServer::OnCreateTestAccount);
    receiver.C2L_request_delete_debug_account.Add(this, &LoginServer::OnDeleteTestAccount);
}

// ---- Test accounts are entered by the session that they were made with

static constexpr std::string_view kTestAccount = "DEBUG_";

void LoginServer::OnTestAccounts() {
    Asking().peer->sender.L2C_response_debug_account(faults.result, testAccounts_);
}
void LoginServer::OnCreateTestAccount(const std::string& sessionToken, const std::string& memo) {
    // Enters the account under the bare token, which is also what OnCreateUserToken uses after
    // taking off the prefix.
    const auto player = world.players.accounts.Enter(sessionToken);
    if (player)
        testAccounts_.push_back({.accountid = player->id, .memo = memo, .token = sessionToken});
    Asking().peer->sender.L2C_response_create_debug_account(
        player ? faults.result : std::uint32_t{enum_result_state::error_create_usertoken}, sessionToken);
}
void LoginServer::OnDeleteTestAccount(std::uint32_t player) {
    // Takes the entry off the list and nothing more; accounts isn't told.
    std::erase_if(testAccounts_, [=](const auto& account) { return account.accountid == player; });
    Asking().peer->sender.L2C_response_delete_debug_account(faults.result);
}

// ---- The way in

void LoginServer::OnCreateUserToken(const std::string& sessionToken) {
    Client& client = Asking();
    const bool isTest = sessionToken.starts_with(kTestAccount);
    // DEBUG_abc enters the account of abc.
    const auto player = world.players.accounts.Enter(isTest ? sessionToken.substr(kTestAccount.size()) : sessionToken);
    std::uint32_t result = faults.result;
    // Results up to success_non_avatar are successes. A missing player turns these into an error,
    // while an error set by faults is kept. Past the next check player is therefore never null.
    if (!player && result <= enum_result_state::success_non_avatar)
        result = enum_result_state::error_create_usertoken;
    if (result > enum_result_state::success_non_avatar) {
        client.peer->sender.L2C_response_create_user_token(result, false, false, false, false, "", "");
        return;
    }
    client.player = player->id;
    // With asksForTerms off everybody is reported as having agreed, but the account itself isn't
    // changed. The ticket issued here is the token that the client brings to the later steps.
    client.peer->sender.L2C_response_create_user_token(result, player->isNew, player->isNew, isSiteConnected,
                                                       player->hasAgreedToTerms || !asksForTerms,
                                                       world.players.tickets.Issue(player->id), player->displayId);
}

void LoginServer::OnAgreeToTerms(const std::string& token) {
    // An unknown ticket yields 0; then nothing happens and no answer is sent.
    if (const auto player = world.players.tickets.Find(token))
        world.players.accounts.AgreeToTerms(player);
}

void LoginServer::OnBackUpWorldOrder(const std::string& token, const std::vector<worldlist_order_struct>& order) {
    if (const auto player = world.players.tickets.Find(token))
        worldOrders_[player] = order;
}

void LoginServer::OnResumeWorldOrder(const std::string& sessionToken) {
    // This request comes with the session token, not with a ticket. A player who never saved an
    // order gets an empty list.
    if (const auto player = world.players.accounts.Enter(sessionToken))
        Asking().peer->sender.L2C_response_redume_first_worldlist_order(worldOrders_[player->id]);
}

void LoginServer::OnLogin(const std::string& token, const std::string&, const std::string&, std::uint32_t platform) {
    // A client of another platform is treated like one with an unknown ticket, and SendOn answers
    // it with error_usertoken.
    const auto player = platform == kClientsPlatform ? world.players.tickets.Find(token) : 0;
    // The login stays open here: OnCreateAvatar completes it through SendOn once the figure is
    // made.
    if (player && asksForAvatar && world.players.Find(player).figure.empty())
        Asking().peer->sender.L2C_request_setting_avatar(0);
    else
        SendOn(player, token);
}

void LoginServer::OnCreateAvatar(const std::string& token, const std::string& name, std::uint32_t species,
                                 const std::vector<std::uint64_t>& figure) {
    const auto id = world.players.tickets.Find(token);
    // The figure needs exactly one entry per avatar index; a shorter or longer one is refused
    // before the player is touched.
    if (!id || name.empty() || figure.size() != enum_avatar_index::end)
        return Asking().peer->sender.A2C_response_create_avatar(enum_result_state::error_invalid);
    Player& player = world.players.Find(id);
    player.Become(name, species, figure);
    // Must be called by hand, because Poll tells changes only for servers with topics.
    player.TellChanges();
    SendOn(id, token);
}

void LoginServer::SendOn(std::uint32_t player, const std::string& token) {
    auto& sender = Asking().peer->sender;
    const std::uint32_t result = player ? faults.result : std::uint32_t{enum_result_state::error_usertoken};
    if (result > enum_result_state::success_non_avatar)
        return sender.L2C_response_login(result, "", 0, "", "");
    // Admits notes the day only on servers with topics, so the login does it here. The event is
    // raised before the answer, so its listeners have run when the client is sent on.
    world.players.Find(player).NoteToday();
    world.players.OnLogin.Raise(world.players.Find(player));
    // The area server is expected on the same machine. The client takes along the token it came
    // with and a fresh ticket, the pair that AreaServer::Enter compares.
    sender.L2C_response_login(result, "127.0.0.1", world.players.areaPort, token, world.players.tickets.Issue(player));
}

// ---- Where players are

void AreaServer::Listen(Peer& peer) {
    peer.receiver.request_ready.Add(this, &AreaServer::OnReady);
    peer.receiver.request_ready_with_option.Add(this, &AreaServer::OnReadyForCards);
    peer.receiver.C2T_request_ready.Add(this, &AreaServer::OnReadyForNorwends);
}

std::uint32_t AreaServer::Enter(const std::string& token, const std::string& accessToken, std::uint32_t platform,
                                bool isField) {
    const auto player = platform == kClientsPlatform ? world.players.tickets.Find(token) : 0;
    if (!player)
        return enum_result_state::error_usertoken;
    // Both tickets must lead to the same player; a valid one of somebody else isn't enough.
    if (world.players.tickets.Find(accessToken) != player)
        return enum_result_state::error_accesstoken;
    // From here on Admits finds this player for the messages of this client. That also holds if
    // faults.result then reports an error.
    Asking().player = player;
    world.players.Find(player).isInField = isField;
    return faults.result;
}

void AreaServer::OnReady(const std::string& token, const std::string& accessToken, std::uint32_t platform) {
    Asking().peer->sender.response_ready(Enter(token, accessToken, platform, true));
}

// Whoever may come in is asked for the terms of his match; a success has no other answer.
void AreaServer::OnReadyForCards(const std::string& token, const std::string& accessToken, std::uint32_t platform,
                                 const Home& home, std::uint32_t target) {
    auto& sender = Asking().peer->sender;
    // Only 0 counts as success: results from 1 to 3, which the login server lets pass, are sent
    // back as a response_ready.
    if (const std::uint32_t result = Enter(token, accessToken, platform, false))
        sender.response_ready(result);
    else
        sender.B2C_colosseum_initialize_prepare(target, home);
}

// Whoever may come in finds himself in a room or in a battle; the others are led home.
void AreaServer::OnReadyForNorwends(const std::string& token, const std::string& accessToken, std::uint32_t platform,
                                    const Home& home, const std::string& option) {
    Client& client = Asking();
    if (const std::uint32_t result = Enter(token, accessToken, platform, false))
        return client.peer->sender.T2C_response_ready(result, token, world.players.tickets.Issue(client.player),
                                                      platform, home, option);
    Player& player = world.players.Find(client.player);
    // Admits ran for this message before Enter had set the player, so the connection is tied to
    // him here. It has to come before the event, whose listeners may want to answer him.
    player.ConnectThrough(*client.peer);
    world.players.OnNorwendBattle.Raise(player);
}

}  // namespace LocalWorld
