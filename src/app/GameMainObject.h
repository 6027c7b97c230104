#pragma once
#include <optional>

#include "app/AccessPoint.h"
#include "core/ClientVersion.h"
#include "core/Instances.h"
#include "engine/Callback.h"
#include "engine/Event.h"

namespace Norwend::Zoz {

// The root object of the client, which outlives every scene: brings the services up in their order, steps them each
// frame, and knows which servers this client talks to.
class GameMainObject : public ComponentInstance<GameMainObject> {
public:
    enum class OfflineInitMode { AreaBlock, Battle, Colosseum, EventScene };
    std::optional<OfflineInitMode> OfflineInit;  // without a server: for the developers, and during the benchmark
    std::uint32_t OfflineBattleBlock = 0, OfflineColosseumBlock = 0;  // where such a start leads
    Event<> NotifyUpdate;                                             // at the end of the services' work of a frame

    static const ClientVersion& Version();
    static void UpdateAccessPoint(AccessPointType type);  // one that nobody knows changes nothing
    static bool IsConnectedToProduction();                // the servers that the players use
    static bool IsOfflineMode() { return isValid() && GetInstance()->OfflineInit; }
    bool IsGlobalSetupFinished() const { return isSetUp_; }
    static void LoadDefaultTexts();  // those that ship with the program
    static bool IsDoubleStartup();   // another copy of the game runs for the same player

    // ---- The server to connect to next
    static std::string ActionSvHost();
    static int ActionSvPort();
    static std::string AccountSvUrl();  // the chosen world's pages for accounts
    static void OnSelectionWorld(const Shared<const WorldConnectionInfo>& world);
    void SetActionSv(const std::string& host, int port);
    static void InitializeCrashReporter(bool isForceInitialize);  // by the tables of the chosen world; else only once

    // ---- Moves
    static void GoToTitle();
    static void GoToHome() { GoToTitle(); }
    static void ClearGameCaches();  // what sounds, the field and a battle keep for later: before films and new areas
    static void GoToField();
    static void RequestDownloadAllAssetInGame();

    // Fetches a document. Every answer but 200 is an error, told as a text for the log.
    static void SimpleWebRequest(const std::string& url, const Callback<const std::string&>& onComplete,
                                 const Callback<const std::string&>& onError);
    // For plain classes, which have no routines of their own. Without a main object nothing runs.
    static RoutineHandle StartRoutineFromOutside(Routine routine);

private:
    void OnWake() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnRemoved() override;
    void OnAppPause(bool paused) override;
    void GlobalSetUp();
    static void MakeManagers();
    void SavePreferences();
    Routine DownloadAllAsset();
    Routine WatchField();
    RoutineHandle fieldWatch_;

    std::string host_;
    int port_ = 0;
    double nextSave_ = 0;
    bool isSetUp_ = false;
};

}  // namespace Norwend::Zoz

using Norwend::Zoz::GameMainObject;
