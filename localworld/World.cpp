/*
 * Puts the local world together and runs it. The constructor makes or reads the keys, starts the
 * game servers and then the web server, and only then tells the gate, the accounts and the games
 * at which addresses they are found. Web requests come through the sites' lambdas on threads of
 * the web server, while Frame drives the game servers and stores the players on the caller's
 * thread. ForClients hands out the matching addresses and keys. Tell turns a line of text into a
 * fault or a setting of one of these parts.
 */
#include "World.h"

#include <algorithm>
#include <array>
#include <sstream>
#include <stdexcept>

#include "Clock.h"
#include "Content.h"
#include "Days.h"
#include "Requests.h"
#include "Service.h"
#include "WebServer.h"
#include "WorldTables.h"
#include "core/Crypt.h"
#include "core/assets/AssetBundlePath.h"
#include "core/settings/PlatformConfigs.h"
#include "engine/AppFolders.h"
#include "engine/Codecs.h"
#include "masterdata/TableCompiler.h"
#include "protocol/enum_result_state.h"

namespace LocalWorld {

using Norwend::Network::mission_protocol::enum_result_state;
using Norwend::Network::mission_protocol::SenderServer;
namespace fs = std::filesystem;

namespace {

// A key that the world and its clients share, made at the first start.
std::string Secret(const fs::path& folder, const char* name) {
    // Written once and read at each later start, so that clients set up earlier still fit. If the
    // file is deleted, the next call makes another key.
    const fs::path file = folder / name;
    if (!fs::exists(file))
        Files::Write(file, RandomToken() + RandomToken(), true);
    return Files::Read(file);
}

// The sample tables name pages of this machine, whose port is known only now. The text keeps its length.
void NamePort(std::string& tables, int port) {
    // Port 0 has to leave here: the replacement would then equal the text searched for, and the
    // loop below would find it at the same spot for ever.
    if (!port)
        return;
    const std::string host = "127.0.0.1:", open = host + "00000";
    const std::string digits = std::to_string(port);
    const std::string named = host + std::string(5 - digits.size(), '0') + digits;
    for (auto at = tables.find(open); at != tables.npos; at = tables.find(open, at))
        tables.replace(at, open.size(), named);
}

std::map<std::string, std::string> FilesBelow(const fs::path& folder) {
    // Keys are paths relative to the folder. A folder that doesn't exist gives an empty map, since
    // with an error code the iterator starts at its end instead of throwing.
    std::map<std::string, std::string> files;
    std::error_code none;
    for (const auto& entry : fs::recursive_directory_iterator(folder, none))
        if (entry.is_regular_file())
            files[fs::relative(entry.path(), folder).string()] = Files::Read(entry.path());
    return files;
}

// Each asset goes to the bundle in which clients look for it; those for one region lie in its folder ("_lang-tw").
// Films and licences are offered as they are.
std::map<std::string, std::string> MakeContent(int pagesPort) {
    // The names are bound to a copy, so writing the port into the tables leaves those that
    // WorldTableFiles keeps for the whole process as they were.
    auto [data, data2] = pagesPort ? TablesForPlayers() : WorldTableFiles();
    NamePort(data, pagesPort);
    NamePort(data2, pagesPort);
    std::map<std::string, std::string> assets{{GlobalConstants::NORWEND_DATA_PATH, data},
                                              {GlobalConstants::NORWEND_DATA_PATH_2, data2}};
    // merge passes over keys that are there already: a file in the download folder can't take the
    // place of a compiled table with the same path.
    assets.merge(FilesBelow(AppFolders::Content() / "download"));
    std::map<std::string, ContentBundle> bundles;
    for (auto& [path, bytes] : assets) {
        const std::string asset = AssetBundlePath::DefaultRootPath + path;
        const std::string base = AssetBundlePath::GetAssetBundleNameFromAssetName(asset);
        // An asset without a bundle could never be asked for, so it stops the start with its path
        // in the message.
        if (base.empty())
            throw std::runtime_error("content/download/" + path + " belongs to no bundle");
        // The variant is part of the key, so the same base in two variants makes two bundles. The
        // bytes are moved out of `assets`, which is of no use after the loop.
        const std::string name = base + "." + AssetBundlePath::GetAssetBundleVariantFromAssetName(asset);
        auto& bundle = bundles[name];
        bundle.name = name;
        bundle.assets[path] = std::move(bytes);
    }
    std::vector<ContentBundle> all;
    for (auto& [name, bundle] : bundles)
        all.push_back(std::move(bundle));
    auto files = BuildContent(all);
    // Here too what is there first stays: a built file wins over one from the online folder with
    // the same path.
    files.merge(FilesBelow(AppFolders::Content() / "online"));
    return files;
}
// Players may choose smaller files, which are the same ones here.
std::string ContentPath(std::string path) {
    constexpr std::string_view kSmall = "/compressed/";
    // "/compressed/a" is looked up as "normal/a": the folder is exchanged first, while its leading
    // slash is still there to match, and then that slash goes, because the keys of the content
    // have none.
    if (const auto at = path.find(kSmall); at != path.npos)
        path.replace(at, kSmall.size(), "/normal/");
    return path.substr(1);
}
// The same one each time, where it is still free: the content names it, and new content has to be downloaded.
constexpr const char* kPortFile = "web-port";
int LastPort(const fs::path& folder) {
    std::error_code none;
    // 0 if there is no such file or no number in it, which leaves the web server to take any free
    // port.
    return fs::exists(folder / kPortFile, none) ? std::atoi(Files::Read(folder / kPortFile).c_str()) : 0;
}
int PortOf(const std::string& address) {
    return std::stoi(address.substr(address.rfind(':') + 1));
}

// A machine like this one isn't carried about, yet there is a gift on each pier of "Lights at the Harbour".
std::string PierOfToday() {
    static constexpr std::array kPiers{"53.15 10.4", "53.15 11", "53.15 11.6"};
    // The piers take turns by day: a day numbered 20000 leaves 2 when divided by 3 and so gets the
    // third one, and the next day starts again with the first.
    return kPiers[Days::Of(Now()) % kPiers.size()];
}

// Without pages: made once for all worlds of this process.
const std::map<std::string, std::string>& SampleContent() {
    // The first world pays for compiling the tables; a second thread that comes here meanwhile
    // waits for it. Each world copies the result into its own `content`, so ShowPages in one world
    // changes nothing in another.
    static const auto content = MakeContent(0);
    return content;
}

}  // namespace

// Members are made in the order in which World.h declares them, not in the order of this list.
// There web_ comes after the sites, the services and placeLock_, so no request arrives before
// these exist, and web_ is destroyed before them, so none arrives once they are gone. Whoever
// moves a member in the header has to keep that order.
World::World(const Options& options)
    : folder_(options.folder.empty() ? AppFolders::Data() / "localworld" : options.folder),
      authority_(folder_),
      cryptPassword_(Secret(folder_, "password")),
      cryptSalt_(Secret(folder_, "salt")),
      accessToken_(Secret(folder_, "access-token")),
      developers_(options.developers),
      store(folder_),
      accounts(folder_, accessToken_, store),
      games(folder_),
      developers(folder_, Secret(folder_, "chat-token")),
      content(SampleContent()),
      gateSite([this](const WebRequest& request) { return gate.Answer(request); }),
      contentSite([this](const WebRequest& request) -> WebAnswer {
          // Looked up at each request and not held on to, so what ShowPages puts in place is
          // served without telling the site.
          const auto file = content.find(ContentPath(request.path));
          if (file == content.end())
              return {"", 404, "text/plain"};
          // Style sheets need their type, since browsers ignore them in standards mode when they
          // come as plain bytes.
          return {file->second, 200, file->first.ends_with(".css") ? "text/css" : "application/octet-stream"};
      }),
      accountSite([this](const WebRequest& request) { return accounts.Answer(request); }),
      pageSite([this](const WebRequest& request) { return accounts.AnswerPage(request); }),
      storeSite([this](const WebRequest& request) {
          // The gifts belong to one buyer, so the store can't know them by itself: they are taken
          // from the accounts at each request and handed in.
          return store.Answer(request, accounts.TodaysGifts(ParameterOf(request, "buyer")));
      }),
      replaySite([this](const WebRequest& request) { return AnswerReplay(request); }),
      analyticsSite([](const WebRequest&) { return WebAnswer{"{}"}; }),
      gamesSite([this](const WebRequest& request) { return games.Answer(request); }),
      crashSite([this](const WebRequest& request) { return developers.TakeReport(request); }),
      chatSite([this](const WebRequest& request) { return developers.AnswerChat(request); }),
      locationSite([this](const WebRequest&) {
          // Requests run on the web server's threads while SetPlace runs on that of whoever calls
          // Tell, so both take the lock before they touch the text.
          const std::lock_guard guard(placeLock_);
          return WebAnswer{place_.empty() ? PierOfToday() : place_, 200, "text/plain"};
      }),
      areaServer(options.areaPort, game, &SenderServer::A2C_areaserver_connected),
      battleServer(options.battlePort, game, &SenderServer::B2C_battleserver_connected),
      norwendServer(options.norwendPort, game, &SenderServer::T2C_tpsserver_connected),
      loginServer(options.loginPort, game, &SenderServer::L2C_balanceserver_connected),
      web_(std::make_unique<WebServer>(authority_, options.webPort, LastPort(folder_),
                                       std::map<std::string, Site*>{{"/gate", &gateSite},
                                                                    {"/content", &contentSite},
                                                                    {"/service", &accountSite},
                                                                    {"/account", &pageSite},
                                                                    {"/store", &storeSite},
                                                                    {"/replay", &replaySite},
                                                                    {"/analytics", &analyticsSite},
                                                                    {"/games", &gamesSite},
                                                                    {"/crashes", &crashSite},
                                                                    {"/chat", &chatSite},
                                                                    {"/location", &locationSite}})) {
    if (options.beginsAnew)
        accounts.BeginAnew();
    // The options may have said 0, so the ports are asked of the servers, which exist by now.
    game.players.areaPort = areaServer.Port();
    game.players.battlePort = battleServer.Port();
    game.players.norwendPort = norwendServer.Port();
    const std::string web = web_->Address();
    // Written at each start, also when the wished port was taken, so that the next start wishes
    // for the one in use now.
    Files::Write(folder_ / kPortFile, std::to_string(PortOf(web)));
    accounts.SetPages(AccountPages());
    games.SetAddress(web + "/games");
    // The token goes out encrypted with the password and salt that ForClients gives to clients.
    // Only one set up for this world can therefore read it.
    gate.SetServers({"127.0.0.1", loginServer.Port(),
                     Norwend::Zoz::Crypt::EncryptString(accessToken_, cryptPassword_, cryptSalt_), AccountService(),
                     AccountPages(), web + "/content", web + "/replay"});
}

// Stands here because the header only declares WebServer, and unique_ptr needs the whole type to
// destroy it.
World::~World() = default;

// What one player sends, others may fetch.
WebAnswer World::AnswerReplay(const WebRequest& request) const {
    const fs::path folder = folder_ / "replays";
    if (request.isPost) {
        // A name that IsSafe turns down is skipped without a word; the other files of the same
        // request are still written, and the answer is the same.
        for (const auto& [name, bytes] : request.files)
            if (AppFolders::IsSafe(name))
                Files::Write(folder / name, bytes);
        return {"{}"};
    }
    // Only the last part of the path counts: "/replay/one.bin" asks for "one.bin" in the folder of
    // replays. With no slash at all npos + 1 is 0, so the whole path is the name.
    const std::string name = request.path.substr(request.path.rfind('/') + 1);
    std::error_code none;
    return AppFolders::IsSafe(name) && fs::is_regular_file(folder / name, none)
               ? WebAnswer{Files::Read(folder / name), 200, "application/octet-stream"}
               : WebAnswer{"", 404, "text/plain"};
}

std::string World::AccountService() const {
    return web_->Address() + "/service";
}
std::string World::AccountPages() const {
    return web_->Address() + "/account";
}

void World::SetPlace(const std::string& place) {
    const std::lock_guard guard(placeLock_);
    place_ = place;
}

void World::ShowPages() {
    // Made anew for this world, as its port is written into the tables. The map is exchanged
    // without a lock, though the content site reads it on other threads.
    content = MakeContent(PortOf(web_->Address()));
}

void World::Frame() {
    loginServer.Frame();
    areaServer.Frame();
    battleServer.Frame();
    norwendServer.Frame();
    game.topics.Frame();
    constexpr std::chrono::seconds kPause(1);  // of real time: the disk knows no other
    // nextStore_ starts at zero, so the first frame stores at once and later ones at most once a
    // second, however often Frame is called. The steady clock keeps this pace even if somebody
    // sets the time of the machine.
    if (const auto now = std::chrono::steady_clock::now(); now >= nextStore_) {
        nextStore_ = now + kPause;
        game.players.Store();
    }
}

Deployment World::ForClients() const {
    Deployment deployment;
    deployment.gateServer = web_->Address() + "/gate/prd/";
    deployment.storeServer = web_->Address() + "/store";
    deployment.gamesServer = web_->Address() + "/games";
    deployment.authority = authority_.CertificateFile();
    deployment.cryptPassword = cryptPassword_;
    deployment.cryptSalt = cryptSalt_;
    deployment.storePublicKey = store.PublicKey();
    // The first 32 characters make the key and the first 16 of another secret the vector, which
    // are 44 and 24 characters in Base64. Both files are made at the first call, and later worlds
    // in the same folder give the same pair.
    deployment.reportLogKey = Codecs::Base64Encode(Secret(folder_, "report-key").substr(0, 32));
    deployment.reportLogVector = Codecs::Base64Encode(Secret(folder_, "report-vector").substr(0, 16));
    deployment.filmsPage = web_->Address() + "/account/films";
    deployment.twitterPage = deployment.sharePage = web_->Address() + "/account/share";
    deployment.storePage = web_->Address() + "/account/review";
    deployment.analyticsServer = web_->Address() + "/analytics";
    deployment.analyticsApp = "localworld01";
    deployment.crashServer = web_->Address() + "/crashes";
    deployment.chatServer = web_->Address() + "/chat/api/";
    deployment.chatToken = developers.ChatToken();
    deployment.chatHook = web_->Address() + "/chat/hook";
    deployment.chatChannel = "client";
    deployment.location = web_->Address() + "/location";
    deployment.developers = developers_;
    return deployment;
}

// ---- What can be told

static constexpr const char* kHelp =
    R"(SITE slow MILLISECONDS                         before each answer
SITE refuse [PATH]                             as an overloaded server does
SITE break [PATH]                              ends the connection in the middle of the answer
SITE stall [PATH]                              is silent from the middle of the answer on
SITE lie PATH TEXT                             answers with this text
                                               SITE is gate, content, account, store, games, crashes or location
login|area|battles|norwends slow MILLISECONDS
login|area|battles|norwends refuse             ends each new connection
login|area|battles|norwends silent             never answers
login|area|battles|norwends break MESSAGES     ends the connection after so many messages
login|area|battles|norwends lie RESULT         answers each request for entry with this result
login|area|battles|norwends close              ends all connections, once
login avatar on|off                            new players make one before they enter
login site on|off                              whether their accounts are known to the companion site
NAME behave                                    no faults any more
maintenance on|off                             of the world
worlds COUNT                                   so many to choose from
version MAJOR MINOR REVISION                   the oldest client that may play
review VERSION                                 that client sees the review world alone
purchases on|off
purchases ask                                  buyers tell their age first, as where they pay
place LATITUDE LONGITUDE                       where the players are on earth
link URL                                       opens the game with this link
next refuse [REQUEST] [RESULT]                 refuses the next request, or the next C2A_... of that name
next silent [REQUEST]                          never answers it
)";

std::string World::Help() const {
    // The topics add their own lines, so a new topic needs no change in the text above.
    return kHelp + game.topics.Help();
}

static bool Tell(Site& site, const std::string& fault, std::istream& rest) {
    // An omitted PATH stays empty and is passed on like that. The commas below read the word first
    // and then yield it, whether or not there was one.
    std::string path, text;
    int milliseconds = 0;
    if (fault == "behave")
        site.Behave();
    else if (fault == "slow" && rest >> milliseconds)
        site.Slow(std::chrono::milliseconds(milliseconds));
    else if (fault == "refuse")
        site.Refuse((rest >> path, path));
    else if (fault == "break")
        site.BreakOff((rest >> path, path));
    else if (fault == "stall")
        site.Stall((rest >> path, path));
    else if (fault == "lie" && rest >> path && std::getline(rest >> std::ws, text))
        site.Lie(path, {text});
    else
        return false;
    // A known fault with its number or text missing falls through all branches to false, and
    // World::Tell answers that with the help.
    return true;
}

static bool Tell(GameServer& server, const std::string& fault, std::istream& rest) {
    // Faults add up: "slow 500" and then "refuse" leave both in force until "behave" puts all of
    // them back at once. Closing is a single act and leaves nothing set.
    int number = 0;
    if (fault == "behave")
        server.faults = {};
    else if (fault == "refuse")
        server.faults.refusesClients = true;
    else if (fault == "silent")
        server.faults.isSilent = true;
    else if (fault == "close")
        server.CloseAll();
    else if (fault == "slow" && rest >> number)
        server.faults.delay = std::chrono::milliseconds(number);
    else if (fault == "break" && rest >> number)
        server.faults.breaksOffAfter = number;
    else if (fault == "lie" && rest >> number)
        server.faults.result = static_cast<std::uint32_t>(number);
    else
        return false;
    return true;
}

static bool Tell(std::optional<NextAnswer>& next, const std::string& what, std::istream& rest) {
    std::string request;
    // A look at the next letter tells a request from a result, as both may be left out. "next
    // refuse 5" has no C there, so the 5 is left for the result and the request stays empty.
    if ((rest >> std::ws).peek() == 'C')
        rest >> request;
    // A misspelt request is turned down here; otherwise it would wait for a request that never
    // comes.
    const bool isKnown = request.empty() || std::any_of(kRequests.begin(), kRequests.end(),
                                                        [&](const Request& one) { return one.name == request; });
    // Without a number the refusal carries error_invalid. A silent answer has no result at all,
    // only the request it is for.
    std::uint32_t result = 0;
    if (isKnown && what == "refuse")
        next = NextAnswer{request, rest >> result ? result : std::uint32_t{enum_result_state::error_invalid}};
    else if (isKnown && what == "silent")
        next = NextAnswer{request};
    else
        return false;
    return true;
}

// All lead to the same servers.
static std::vector<ListedWorld> Worlds(int count) {
    static constexpr const char* kNames[] = {"Local world", "Amber", "Birch", "Cinder", "Dune", "Ember", "Fern"};
    // The review world is always in the list and doesn't count: "worlds 3" gives four entries.
    std::vector<ListedWorld> worlds{{Gate::kReviewWorld, "Review world"}};
    for (int i = 0; i < count; ++i) {
        // The seven names are used up at i = 6, so i = 7 becomes "World 8" with id 1008 and status
        // 3. Since i % 4 goes round, four worlds or more show each status from 0 to 3.
        const std::string name = i < std::ssize(kNames) ? kNames[i] : "World " + std::to_string(i + 1);
        worlds.push_back({.id = 1001 + static_cast<std::uint32_t>(i), .name = name, .status = i % 4});
    }
    return worlds;
}

void World::Tell(const std::string& line) {
    std::istringstream rest(line);
    std::string whom, what;
    rest >> whom >> what;
    const std::map<std::string, Site*> sites{
        {"gate", &gateSite},   {"content", &contentSite}, {"account", &accountSite},  {"store", &storeSite},
        {"games", &gamesSite}, {"crashes", &crashSite},   {"location", &locationSite}};
    const std::map<std::string, GameServer*> servers{
        {"login", &loginServer}, {"area", &areaServer}, {"battles", &battleServer}, {"norwends", &norwendServer}};
    int minor = 0, revision = 0;
    std::string more;
    bool isKnown = true;
    // The free functions need their namespace in front, because inside this method World::Tell
    // hides them. The two special lines for "login" have to come before the search in `servers`,
    // which would take "avatar" and "site" for unknown faults. There `what` is read a second time
    // and then holds "on" or "off"; any word but "on" counts as off. A line about maintenance
    // passes a list of its own with two worlds, not the one from an earlier "worlds" line. In
    // "version 1 2 3" the 1 is already in `what`, so only two numbers are read.
    if (const auto site = sites.find(whom); site != sites.end())
        isKnown = LocalWorld::Tell(*site->second, what, rest);
    else if (whom == "login" && what == "avatar" && rest >> what)
        loginServer.asksForAvatar = what == "on";
    else if (whom == "login" && what == "site" && rest >> what)
        loginServer.isSiteConnected = what == "on";
    else if (const auto server = servers.find(whom); server != servers.end())
        isKnown = LocalWorld::Tell(*server->second, what, rest);
    else if (whom == "next")
        isKnown = LocalWorld::Tell(game.next, what, rest);
    else if (whom == "maintenance" && (what == "on" || what == "off"))
        gate.SetWorlds({{.isMaintenance = what == "on"}, {Gate::kReviewWorld, "Review world"}});
    else if (whom == "worlds" && std::atoi(what.c_str()) > 0)
        gate.SetWorlds(Worlds(std::atoi(what.c_str())));
    else if (whom == "purchases" && (what == "on" || what == "off"))
        accounts.EnablePurchases(what == "on");
    else if (whom == "purchases" && what == "ask")
        accounts.AskForAge();
    else if (whom == "version" && rest >> minor >> revision)
        gate.DemandVersion(std::atoi(what.c_str()), minor, revision);
    else if (whom == "review")
        gate.SetInReview({what});
    else if (whom == "link" && !what.empty())
        store.SendLink(what);
    else if (whom == "place" && std::getline(rest >> std::ws, more))
        SetPlace(what + " " + more);
    else
        isKnown = game.topics.Tell(whom, what, rest);
    // Reached when a part didn't understand its fault or no topic knew the words. The help is the
    // message, so whoever typed the line sees what can be said.
    if (!isKnown)
        throw std::invalid_argument(Help());
}

}  // namespace LocalWorld
