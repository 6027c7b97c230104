#pragma once
#include <memory>
#include <mutex>

#include "Accounts.h"
#include "Developers.h"
#include "GameServers.h"
#include "GamesService.h"
#include "Gate.h"
#include "Store.h"
#include "core/settings/Deployment.h"

namespace LocalWorld {

class WebServer;

// The other side of every connection, on loopback: gate, content server, account service with its store, login server,
// area server and those for battles of cards and between Norwends. The program `localworld` is one of these; tests make
// their own:
//
//     LocalWorld::World world;
//     Deployment::Use(world.ForClients());
//     world.loginServer.faults.isSilent = true;
//     world.gateSite.Refuse("/worlds.json");
//
// Web services answer on threads of their own. The game servers belong to the thread that calls Frame.
class World {
public:
    struct Options {
        std::filesystem::path folder{};  // keys, accounts and purchases; empty: "localworld" in the program's data
        int webPort = 0, loginPort = 0, areaPort = 0, battlePort = 0, norwendPort = 0;  // 0: a free one
        bool beginsAnew = false;                                                        // nobody has played here before
        std::string developers = "*";                                                   // as deployments name them
    };
    World() : World(Options()) {}
    explicit World(const Options& options);
    ~World();

    void Frame();
    void ShowPages();               // the content leads to this world's news and helps; before any client comes
    Deployment ForClients() const;  // how to reach and to trust this world
    // What the gate tells of the account service.
    std::string AccountService() const;
    std::string AccountPages() const;
    const std::string& AccessToken() const { return accessToken_; }

    // What one line says, such as "content slow 500" or, to a topic, "inventory give 10000000000". Throws
    // std::invalid_argument with all that can be said for any other.
    void Tell(const std::string& line);
    std::string Help() const;

private:
    const std::filesystem::path folder_;
    const Authority authority_;
    const std::string cryptPassword_, cryptSalt_, accessToken_, developers_;

public:
    Gate gate;
    Store store;
    Accounts accounts;
    GamesService games;
    Developers developers;
    GameWorld game{accounts};  // who plays, what he owns, and what he is answered
    // What the content server offers, by path: the master data of the sample world, and all that lies in
    // content/download.
    std::map<std::string, std::string> content;  // changed only while nobody asks

    Site gateSite, contentSite, accountSite, pageSite, storeSite, replaySite, analyticsSite, gamesSite, crashSite,
        chatSite, locationSite;
    AreaServer areaServer, battleServer, norwendServer;
    LoginServer loginServer;

private:
    WebAnswer AnswerReplay(const WebRequest& request) const;
    std::mutex placeLock_;
    std::string place_;  // where the players are on earth: latitude and longitude; empty: each day on another pier
    void SetPlace(const std::string& place);
    std::unique_ptr<WebServer> web_;
    std::chrono::steady_clock::time_point nextStore_{};
};

}  // namespace LocalWorld
