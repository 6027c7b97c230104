/*
 * Gives tests real clients of the local world's servers. A client fetches the world list and a
 * session over HTTP, trades the session for tokens at the login server, and takes those to the
 * area server, where the player enters the field. Handlers turn answers into short texts in heard,
 * and tests wait for the text they expect. That text and the tokens are shared by all clients of a
 * test, so one sign-in has to end before the next begins.
 */
#pragma once
#include <nlohmann/json.hpp>

#include "LocalWorldTest.h"
#include "core/Crypt.h"
#include "core/NetworkManager.h"
#include "engine/Http.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

using namespace Norwend::Zoz;
using nlohmann::json;

// Somebody who asks the world's web servers.
class WorldTest : public LocalWorldTest {
protected:
    HttpRequest Wait(HttpRequest request) {
        // A request that runs out of time is noted as a failure but still returned, so the caller
        // must be ready for an empty body.
        EXPECT_TRUE(Until([&] { return request.IsDone(); }));
        return request;
    }
    HttpRequest Gate(const std::string& file) { return Wait(HttpRequest::Get(world.ForClients().gateServer + file)); }
    static json JsonOf(const HttpRequest& request) {
        // Comes before the parsing, which throws on an empty body; this way the address and the
        // error are reported first.
        EXPECT_FALSE(request.Bytes().empty()) << request.Url() << " has answered nothing: " << request.Error();
        return json::parse(request.Bytes());
    }
    json Post(const json& listed, const std::string& path, const json& body) {
        // The list carries the access token encrypted, and the server wants it in the clear as a
        // bearer token.
        const std::string token = Crypt::DecryptString(listed["zodo_access_token"].get<std::string>());
        return JsonOf(Wait(HttpRequest::Post(listed["zodo_url"].get<std::string>() + path, body.dump(),
                                             {.headers = {"Authorization: Bearer " + token}})));
    }
};

// A client of the game servers that notes what it hears.
class GameServersTest : public WorldTest {
protected:
    GameServersTest() {
        frameSeconds = 0.01f;
        AddClient();
    }
    // Another player's, which is the current one from now on.
    void AddClient() {
        clients.push_back(Shared<NetworkManager>::Make());
        UseClient(clients.size() - 1);
        // EnterGame takes any non-empty token as the answer to its request, so the one of the
        // player before must not remain.
        userToken.clear();
        network->InitializeManager();
        auto& receiver = network->GetReceiver();
        receiver.L2C_balanceserver_connected.Add(this, &GameServersTest::OnGreeting);
        receiver.A2C_areaserver_connected.Add(this, &GameServersTest::OnGreeting);
        receiver.L2C_response_create_user_token.Add(this, &GameServersTest::OnUserToken);
        receiver.L2C_response_login.Add(this, &GameServersTest::OnLogin);
        receiver.response_ready.Add(this, &GameServersTest::OnReady);
        receiver.A2C_response_change_battleformation.Add(this, &GameServersTest::OnTeams);
        receiver.A2C_response_reset_repetition_story_reward.Add(this, &GameServersTest::OnStoryReset);
    }
    ~GameServersTest() {
        // Every client is closed before the global instance is cleared, so that nothing keeps
        // pointing at a client of a finished test.
        for (const auto& client : clients)
            client->FinalizeManager();
        NetworkManager::SetInstance(nullptr);
    }
    void UseClient(std::size_t index) {
        // The instance serves the code under test and network serves the test itself. Both have to
        // change together, or they would speak for different players.
        NetworkManager::SetInstance(clients[index]);
        network = clients[index].get();
    }
    void Frame() override {
        // All clients get their frame, not just the current one; otherwise a first player would
        // hear nothing once a second has been added.
        WorldTest::Frame();
        for (const auto& client : clients)
            client->OnFrame();
    }
    void Connect(int port) {
        heard.clear();
        network->ConnectServer("127.0.0.1", port);
        // A failed ASSERT leaves Connect alone; the caller goes on.
        ASSERT_TRUE(Until([this] { return network->IsConnect(); }));
    }
    std::string SignIn() {
        const json listed = JsonOf(Gate("worlds.json"))["worlds"][0];
        const json device = Post(listed, "/auth/devices", json::object());
        return Post(listed, "/auth/sessions", device)["zodo_session_token"];
    }
    // The whole road, as an account of its own.
    void EnterGame() {
        Connect(world.loginServer.Port());
        network->GetSender()->C2L_request_create_user_token(SignIn(), false);
        EXPECT_TRUE(Until([this] { return !userToken.empty(); }));
        network->GetSender()->C2L_request_login(userToken, "", "", 2);
        EXPECT_TRUE(Hears("login 0"));
        // Marks the disconnection as a change of servers while it lasts. It is taken back once the
        // old sender is gone and before the area server is called at the port that OnLogin has
        // noted.
        network->SetIsChangingConnection(true);
        network->GetSender()->request_disconnect(0);
        EXPECT_TRUE(Until([] { return !NetworkManager::ExistSender(); }));
        network->SetIsChangingConnection(false);
        Connect(areaPort);
        EXPECT_TRUE(Hears("greeting 5.5"));
        network->GetSender()->request_ready(userToken, accessToken, 2);
        EXPECT_TRUE(Hears("ready 0"));
    }
    // And on into the field. Gives the player whom the world has now.
    LocalWorld::Player& EnterField() {
        // The newcomer is expected behind those already connected: with one player there, he is at
        // index 1. If he does not come, at() throws.
        const std::size_t others = players.Connected().size();
        EnterGame();
        network->GetSender()->C2A_request_initialize_data(0);
        EXPECT_TRUE(Until([&] { return players.Connected().size() > others; }));
        return *players.Connected().at(others);
    }
    // Asks for something, and waits until the test has counted an answer.
    template <class F>
    void Ask(F ask) {
        // The handlers here leave answers alone, so a test that uses Ask must register one that
        // raises it.
        const int before = answers;
        ask(*network->GetSender());
        EXPECT_TRUE(Until([&] { return answers > before; }));
    }
    // Compares with the latest text in full. An answer that another one overwrites within the same
    // frame is missed.
    bool Hears(const std::string& what) {
        return Until([&] { return heard == what; }, std::chrono::seconds(20));
    }

    void OnGreeting(std::uint32_t major, std::uint32_t minor) {
        heard = "greeting " + std::to_string(major) + "." + std::to_string(minor);
    }
    void OnUserToken(std::uint32_t result, bool isNew, bool, bool, bool hasAgreed, const std::string& token,
                     const std::string& displayId) {
        // A new user who has agreed gives "token 0 new agreed " and his display id; without
        // either, just "token 0 " and the id.
        heard = "token " + std::to_string(result) + (isNew ? " new" : "") + (hasAgreed ? " agreed " : " ") + displayId;
        userToken = token;
    }
    void OnLogin(std::uint32_t result, const std::string&, std::int32_t port, const std::string&,
                 const std::string& token) {
        heard = "login " + std::to_string(result);
        areaPort = port;
        accessToken = token;
    }
    void OnReady(std::uint32_t result) { heard = "ready " + std::to_string(result); }
    void OnTeams(std::uint32_t result) { heard = "teams " + std::to_string(result); }
    void OnStoryReset(std::uint32_t result) { heard = "reset " + std::to_string(result); }

    // The world's own players, so tests can read and change the state of the server without
    // sending anything.
    LocalWorld::Players& players = world.game.players;
    std::vector<Shared<NetworkManager>> clients;
    Ref<NetworkManager> network;
    std::string heard, userToken, accessToken;
    int areaPort = 0, answers = 0;
};
