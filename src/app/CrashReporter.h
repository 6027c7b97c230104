#pragma once
#include <deque>
#include <filesystem>
#include <set>

#include "core/NorwendBehaviour.h"
#include "core/WindowIndex.h"
#include "engine/CrashRecord.h"
#include "engine/LogFollower.h"
#include "masterdata/BackTraceConfigrationData.h"

// Tells the developers what has gone wrong: the crash that ended the run before, a main loop that stood still, errors
// of the log. The tables of the world say whom, how often and what of it.
class CrashReporter : public NorwendBehaviour {
public:
    using Configuration = NorwendData::BackTraceConfigrationData;
    static Configuration ConfigurationOfWorld();
    void Configure(const Configuration& configuration);

private:
    enum BreadcrumbType { Lines = 1, Scenes = 2, Windows = 4, Connections = 8 };  // bits of the configuration

    void OnWake() override;
    void OnFrame() override;
    void OnRemoved() override;
    void OnBeginLoad(const std::string& scene);
    void OnDisconnected(const std::string& reason);
    void NoteWindows();
    bool Wants(BreadcrumbType type) const;
    std::map<std::string, std::string> Facts() const;
    void UpdateFacts();

    Routine SendFiles();
    Routine SendFile(std::filesystem::path file);
    void SendError(const std::string& text);
    Routine Send(CrashRecord record, std::filesystem::path file);  // which is empty for errors
    bool IsWanted(const CrashRecord& record) const;
    bool IsOneTooMany();

    Configuration configuration_;  // without its address, which belongs to the table
    std::string address_;          // empty: nobody wants to hear
    Log::Follower errors_;
    std::deque<double> sent_;                            // when, in the last minute
    std::set<Game::NewResources::WindowIndex> windows_;  // that are open
    double nextFacts_ = 0;
    int frames_ = 0, framesPerSecond_ = 0;
    bool isSendingFiles_ = false;
};
