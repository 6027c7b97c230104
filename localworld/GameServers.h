#pragma once
#include <chrono>
#include <optional>

#include "Accounts.h"
#include "SampleTeams.h"
#include "localworld/Peer.h"
#include "protocol/worldlist_order_struct.h"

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

// What both game servers are: a port, the clients on it, and answers to what the client's road asks. No more: they know
// no rules of the game. They live on the thread that calls Frame.
class GameServer : public Tracked {
public:
    explicit GameServer(int port) : listener_(port) {}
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
        std::chrono::steady_clock::time_point nextRead{};
        int answered = 0;
        bool isGreeted = false, wasConnected = false, isLeaving = false;
    };
    const std::vector<std::unique_ptr<Client>>& Clients() const { return clients_; }

protected:
    virtual void Greet(Client& client) = 0;
    // The client whose message is being handled; null when this server isn't to answer.
    Client* Asking();

private:
    void Attach(Client& client);
    void OnPing(std::uint64_t value);
    void OnRequestDisconnect(std::uint32_t);
    virtual void Listen(Peer& peer) = 0;  // attaches the handlers of this server

    Listener listener_;
    std::vector<std::unique_ptr<Client>> clients_;
    Client* asking_ = nullptr;
};

// What a player gets from the login server and shows to the area server.
class Tickets {
public:
    std::string Issue(std::uint32_t player);
    std::uint32_t Find(const std::string& token) const;  // 0 for an unknown one

private:
    std::map<std::string, std::uint32_t> tickets_;
};

class LoginServer : public GameServer {
public:
    LoginServer(int port, Accounts& accounts, Tickets& tickets, int areaPort)
        : GameServer(port), accounts_(accounts), tickets_(tickets), areaPort_(areaPort) {}

    bool asksForTerms = true;     // new players must agree to them
    bool isSiteConnected = true;  // the account is known to the companion site

private:
    void Greet(Client& client) override;
    void Listen(Peer& peer) override;
    void OnCreateUserToken(const std::string& sessionToken, bool isWorldFull);
    void OnAgreeToTerms(const std::string& token);
    void OnBackUpWorldOrder(const std::string& token,
                            const std::vector<Norwend::Network::mission_protocol::worldlist_order_struct>& order);
    void OnResumeWorldOrder(const std::string& sessionToken);
    void OnLogin(const std::string& token, const std::string&, const std::string&, std::uint32_t platform);

    Accounts& accounts_;
    Tickets& tickets_;
    const int areaPort_;
    std::map<std::uint32_t, std::vector<Norwend::Network::mission_protocol::worldlist_order_struct>> worldOrders_;
};

class AreaServer : public GameServer {
public:
    AreaServer(int port, Accounts& accounts, Tickets& tickets)
        : GameServer(port), accounts_(accounts), tickets_(tickets) {}

private:
    void Greet(Client& client) override;
    void Listen(Peer& peer) override;
    void OnReady(const std::string& token, const std::string& accessToken, std::uint32_t platform);
    void OnUpdatePurchasePoint(std::uint32_t);
    void OnInventory(std::uint32_t flag);
    void OnAnimaList(const std::vector<std::uint32_t>& baseCodes);
    void OnTeams(std::uint32_t);
    void OnChangeTeams(std::uint32_t active,
                       const std::vector<Norwend::Network::mission_protocol::battleformation_struct>& formations);
    void OnFormationList(std::uint32_t);
    void OnCards(std::uint32_t);
    void OnChangeCards(const std::vector<Norwend::Network::mission_protocol::formation_card_struct>& cards);
    void OnFlags(std::uint64_t category);
    void OnSetFlag(std::uint64_t category, std::uint64_t index, std::int64_t value);
    void OnSetBitFlag(std::uint64_t category, std::uint64_t index, std::uint32_t bit, bool value);
    void OnChannels(std::uint32_t areaCode, std::uint32_t begin, std::uint32_t count);
    void OnLibrary(std::uint32_t);

    Accounts& accounts_;
    Tickets& tickets_;
    std::map<std::uint32_t, Teams> teams_;  // by player
    using Flags = std::map<std::uint64_t, std::int64_t>;
    std::map<std::uint32_t, std::map<std::uint64_t, Flags>> flags_;  // by player and category
};

}  // namespace LocalWorld
