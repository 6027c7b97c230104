#pragma once
#include <chrono>
#include <optional>

#include "Topic.h"
#include "protocol/debug_account_struct.h"
#include "protocol/worldlist_order_struct.h"
#include "protocol/worldserver_information_struct.h"

namespace LocalWorld {

// How a game server fails its clients. All of it may change at any time.
struct GameFaults {
    std::chrono::milliseconds delay{0};   // until it reads what has arrived
    bool refusesClients = false;          // ends each new connection at once
    bool isSilent = false;                // takes everything, says nothing
    std::optional<int> breaksOffAfter{};  // messages; 0: at the first one
    std::uint32_t result = 0;             // of every request for entry; above 3: an error
    std::uint32_t majorVersion = 5, minorVersion = 5;
};

// What becomes of the next request, whoever sends it to which server.
struct NextAnswer {
    std::string request{};                   // its name; none: whichever comes
    std::optional<std::uint32_t> refusal{};  // none: there is no answer at all
};

// What all game servers share.
struct GameWorld {
    explicit GameWorld(Accounts& accounts) : players(accounts) {}
    Players players;
    Topics topics{players};
    std::optional<NextAnswer> next;
};

// What all game servers are: a port, the clients on it, and whether they get their answers. What these say is a matter
// of the topics. They live on the thread that calls Frame.
class GameServer : public Tracked {
public:
    using Greeting = void (Norwend::Network::mission_protocol::SenderServer::*)(std::uint32_t major,
                                                                                std::uint32_t minor,
                                                                                std::uint32_t option);
    GameServer(int port, GameWorld& world, Greeting greeting) : world(world), greeting_(greeting), listener_(port) {}
    virtual ~GameServer() = default;
    GameServer(const GameServer&) = delete;

    int Port() const { return listener_.Port(); }
    void Frame();
    void CloseAll();  // a lost connection for everybody

    GameFaults faults;

    // The clients of the moment, for tests that send whatever they need.
    struct Client {
        std::unique_ptr<Peer> peer;
        std::uint32_t player = 0;  // 0 until it has entered
        SteadyClock::time_point nextRead{};
        int answered = 0;
        bool isGreeted = false, wasConnected = false, isLeaving = false;
    };
    const std::vector<std::unique_ptr<Client>>& Clients() const { return clients_; }

protected:
    Client& Asking() { return *asking_; }  // whose message is being handled

    GameWorld& world;

private:
    void Attach(Client& client);
    void Poll(Client& client);
    bool Admits(Client& client, std::uint64_t message);
    void OnPing(std::uint64_t value);
    void OnRequestDisconnect();
    virtual void Listen(Peer& peer) = 0;  // attaches the handlers of this server
    virtual bool HasTopics() const { return true; }

    const Greeting greeting_;
    Listener listener_;
    std::vector<std::unique_ptr<Client>> clients_;
    Client* asking_ = nullptr;
};

class LoginServer : public GameServer {
public:
    using GameServer::GameServer;

    bool asksForTerms = true;     // new players must agree to them
    bool isSiteConnected = true;  // the account is known to the companion site
    bool asksForAvatar = false;   // new players must make one

private:
    void Listen(Peer& peer) override;
    bool HasTopics() const override { return false; }
    void OnCreateUserToken(const std::string& sessionToken);
    void OnAgreeToTerms(const std::string& token);
    void OnBackUpWorldOrder(const std::string& token,
                            const std::vector<Norwend::Network::mission_protocol::worldlist_order_struct>& order);
    void OnResumeWorldOrder(const std::string& sessionToken);
    void OnLogin(const std::string& token, const std::string&, const std::string&, std::uint32_t platform);
    void OnCreateAvatar(const std::string& token, const std::string& name, std::uint32_t species,
                        const std::vector<std::uint64_t>& figure);
    void SendOn(std::uint32_t player, const std::string& token);  // to the area
    void OnTestAccounts();
    void OnCreateTestAccount(const std::string& sessionToken, const std::string& memo);
    void OnDeleteTestAccount(std::uint32_t player);

    std::vector<Norwend::Network::mission_protocol::debug_account_struct> testAccounts_;  // the developers'
    std::map<std::uint32_t, std::vector<Norwend::Network::mission_protocol::worldlist_order_struct>> worldOrders_;
};

// Where players are: in the field, in matches of the colosseum, or where their Norwends meet and fight. Each of these
// servers is entered by a message of its own.
class AreaServer : public GameServer {
public:
    using GameServer::GameServer;

private:
    using Home = Norwend::Network::mission_protocol::worldserver_information_struct;
    void Listen(Peer& peer) override;
    std::uint32_t Enter(const std::string& token, const std::string& accessToken, std::uint32_t platform, bool isField);
    void OnReady(const std::string& token, const std::string& accessToken, std::uint32_t platform);
    void OnReadyForCards(const std::string& token, const std::string& accessToken, std::uint32_t platform,
                         const Home& home, std::uint32_t target);
    void OnReadyForNorwends(const std::string& token, const std::string& accessToken, std::uint32_t platform,
                            const Home& home, const std::string& option);
};

}  // namespace LocalWorld
