/*
 * Collects what goes wrong and posts it as JSON to the crash server. Crashes and hangs come as
 * files, which SendFiles reads and sends; errors of the running program come through OnFrame and
 * SendError without a file. Both ways pass IsWanted, then IsOneTooMany, then Send. Meanwhile log
 * lines, scene loads, disconnections and windows are added as notes, and UpdateFacts renews the
 * facts about once a second. Configure has to run first: while address_ is empty, nothing is noted
 * from the log and no error is sent.
 */
#include "CrashReporter.h"

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <ctime>
#include <nlohmann/json.hpp>
#include <random>

#include "account/ZodoAuth.h"
#include "account/ZodoSystem.h"
#include "app/GameMainObject.h"
#include "app/NorwendSceneManager.h"
#include "app/Slack.h"
#include "core/DeviceStatus.h"
#include "core/NetworkManager.h"
#include "core/PrivateText.h"
#include "core/settings/Deployment.h"
#include "engine/AppFolders.h"
#include "engine/Background.h"
#include "engine/ComponentType.h"
#include "engine/CrashFiles.h"
#include "engine/Device.h"
#include "engine/Http.h"
#include "engine/Log.h"
#include "engine/Pattern.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "engine/WallClock.h"
#include "masterdata/BackTraceData.h"
#include "masterdata/BackTraceUserData.h"
#include "masterdata/Rows.h"
#include "models/login/AccountModel.h"
#include "models/login/UserInfoModel.h"
#include "ui/windows/WindowManager.h"

COMPONENT(CrashReporter);

using namespace Norwend::Zoz;
using Norwend::Models::AccountModel;
using Norwend::Models::UserInfoModel;
using Kind = CrashRecord::Kind;

static std::filesystem::path Folder() {
    return AppFolders::Data() / "crashes";
}

// ---- What is wanted

CrashReporter::Configuration CrashReporter::ConfigurationOfWorld() {
    using Environment = NorwendData::BackTraceConfigrationData::Environment;
    // A client in review skips the table and gets the usual values below, as does one whose table
    // has no row for Android: every report passes the sampling, up to 10 a minute.
    if (!AccountModel::Get().IsInReview)
        if (const auto row = Tables2().BackTraceConfigrationTable.Find(Environment::Android))
            return *row;
    Configuration usual;
    usual.serverAddress = Deployment::Current().crashServer;
    usual.samplingRate = 1;
    usual.reportPerMin = 10;
    usual.captureNativeCrashe = usual.captureANR = usual.enableBreadcrumbsSupport = true;
    usual.breadcrumbsEventType = usual.breadcrumbsLogType = 0xFF;
    return usual;
}

static std::atomic<unsigned> wantedLevels{0};  // of the log, as bits

static void AddNote(const std::string& text) {
    CrashFiles::Note(FormatText("{0:HH:mm:ss} {1}", WallClock::LocalNow(), PrivateText::Mask(text)));
}
static void OnLine(Log::Level level, std::string_view text) {
    // Bit n stands for level n: a mask of 5, binary 101, lets levels 0 and 2 through. The shift
    // binds tighter than the &, so no brackets are needed.
    if (wantedLevels >> static_cast<int>(level) & 1)
        AddNote(std::string(text));
}

void CrashReporter::Configure(const Configuration& configuration) {
    configuration_ = configuration;
    configuration_.serverAddress = {};
    address_ = configuration.serverAddress.Str();
    // Without an address the mask is 0, so the listener set below stays in place but adds no
    // notes.
    wantedLevels = !address_.empty() && Wants(Lines) ? configuration_.breadcrumbsLogType : 0;
    Log::SetListener(&OnLine);
    if (address_.empty())
        return CrashFiles::StopWatching();
    // Facts and the words to mask are set before the watch begins, so they are there from its
    // start.
    UpdateFacts();
    CrashFiles::Watch(Folder(), {configuration_.captureNativeCrashe, configuration_.captureANR});
    Start(SendFiles());
}

void CrashReporter::OnWake() {
    if (const auto scenes = NorwendSceneManager::GetInstance())
        scenes->OnBeginLoad.Add(this, &CrashReporter::OnBeginLoad);
    if (const auto network = NetworkManager::GetInstance())
        network->OnDisconnectedActionServer.Add(this, &CrashReporter::OnDisconnected);
}
void CrashReporter::OnRemoved() {
    CrashFiles::StopWatching();
    Log::SetListener(nullptr);
}

// ---- What a report tells besides

bool CrashReporter::Wants(BreadcrumbType type) const {
    return configuration_.enableBreadcrumbsSupport && configuration_.breadcrumbsEventType & type;
}
void CrashReporter::OnBeginLoad(const std::string& scene) {
    if (Wants(Scenes))
        AddNote("scene " + scene);
}
void CrashReporter::OnDisconnected(const std::string& reason) {
    if (Wants(Connections))
        AddNote("disconnected: " + reason);
}
void CrashReporter::NoteWindows() {
    for (const WindowIndex index : Game::NewResources::AllWindows()) {
        const auto window = WindowManager::GetWindow(index);
        const bool isOpen = window && window->IsOpen(), wasOpen = windows_.contains(index);
        // windows_ holds what was open at the last look, so a window gets a note when it changes
        // and not on every frame. One that no longer exists counts as closed and leaves the set,
        // but without a note, since there is no name to read.
        if (isOpen == wasOpen)
            continue;
        if (isOpen)
            windows_.insert(index);
        else
            windows_.erase(index);
        if (window)
            AddNote((isOpen ? "window " : "closed ") + std::string(window->Type().name));
    }
}

std::map<std::string, std::string> CrashReporter::Facts() const {
    const auto& world = AccessPoint::Current().world;
    std::map<std::string, std::string> facts{
        {"is_review", AccountModel::Get().IsInReview ? "True" : "False"},
        {"world_id", world ? std::to_string(world->WorldId) : "null"},
        {"display_id", AccountModel::Get().DisplayId},
        {"version", GameMainObject::Version().ToIndication() + " " + GameMainObject::Version().GetBuildHash()},
        {"device", Device::Now().model + ", " + Device::Now().system}};
    if (configuration_.enablePerformanceStatisics) {
        constexpr float kMegabyte = 1 << 20;
        facts["frames_per_second"] = std::to_string(framesPerSecond_);
        facts["megabytes"] =
            FormatText("{0:0}", DeviceStatus::Devices::DefaultDeviceStatus().GetMemoryUsage() / kMegabyte);
        facts["seconds"] = FormatText("{0:0}", Time::UnscaledNow());
    }
    return facts;
}
void CrashReporter::UpdateFacts() {
    const char* home = std::getenv("HOME");
    const std::string accounts = QuorveZodo::ZodoSystem::Config().ZodoAccessToken;  // empty: there is no service yet
    // AddNote and SendError mask these words. The session token is asked for only when there is an
    // access token, that is, once the account service is configured.
    PrivateText::SetWords({UserInfoModel::Get().Name, home ? home : "", accounts,
                           accounts.empty() ? "" : QuorveZodo::ZodoAuth::GetZodoSessionToken()});
    std::string lines;
    for (auto [name, value] : Facts()) {
        // Each fact takes one line, the name before the first space, so a line break within a
        // value would look like the start of another fact.
        std::replace(value.begin(), value.end(), '\n', ' ');
        lines += name + " " + value + "\n";
    }
    CrashFiles::SetFacts(lines);
}

void CrashReporter::OnFrame() {
    if (CrashFiles::Beat())
        Start(SendFiles());
    // Taken before the address is checked, so errors taken while there is none are not sent.
    const auto errors = errors_.Take();
    if (address_.empty())
        return;
    for (const std::string& error : errors)
        SendError(error);
    if (Wants(Windows))
        NoteWindows();
    ++frames_;
    if (Time::UnscaledNow() < nextFacts_)
        return;
    nextFacts_ = Time::UnscaledNow() + 1;
    // Counts the frames since the last update, a second or slightly more: 60 frames in between
    // give 60. It has to be set before UpdateFacts, which reads it through Facts.
    framesPerSecond_ = std::exchange(frames_, 0);
    UpdateFacts();
}

// ---- Sending

Routine CrashReporter::SendFiles() {
    constexpr std::size_t kMost = 10;
    // Configure and OnFrame can both start this while an earlier round is still waiting. A second
    // round would find the same files and send them twice, so it ends at once.
    if (std::exchange(isSendingFiles_, true))
        co_return;
    std::vector<std::filesystem::path> files;
    std::error_code none;
    // The whole list is gathered before any file is removed, so the removals below can't disturb
    // the iteration. With the error code, a folder that doesn't exist gives an empty list and no
    // exception.
    for (const auto& entry : std::filesystem::directory_iterator(Folder(), none))
        files.push_back(entry.path());
    std::sort(files.begin(), files.end(), std::greater<>());  // the latest first
    // Of 12 files, the first 10 go through SendFile one after another and the last 2 are deleted
    // unread.
    for (std::size_t i = 0; i < files.size(); ++i)
        if (i < kMost)
            co_await SendFile(files[i]);
        else
            std::filesystem::remove(files[i], none);
    isSendingFiles_ = false;
}
Routine CrashReporter::SendFile(std::filesystem::path file) {
    // Reads in the background while the routine waits, so a large file doesn't hold up the frame.
    // What Read throws comes out of get() below.
    auto reading = Background::Run([file] { return CrashRecord::Read(file); });
    co_await Until([&] { return Background::IsReady(reading); });
    std::error_code none;
    CrashRecord record;
    try {
        record = reading.get();
    } catch (const std::exception& mistake) {
        Log::Warning(mistake.what());
        // A file that can't be read would fail again in every round, so it goes.
        std::filesystem::remove(file, none);
        co_return;
    }
    if (!IsWanted(record))
        std::filesystem::remove(file, none);
    else if (!IsOneTooMany())  // else it waits for the next start
        co_await Send(std::move(record), file);
}

void CrashReporter::SendError(const std::string& text) {
    // The facts and notes are those of this moment. There is no file behind the record, so if
    // sending fails, the report is lost.
    CrashRecord record{.kind = Kind::Error, .reason = PrivateText::Mask(text), .facts = Facts()};
    record.time = static_cast<std::int64_t>(time(nullptr));
    record.notes = CrashFiles::Notes();
    if (IsWanted(record) && !IsOneTooMany())
        Start(Send(std::move(record), {}));
}

static std::string Joined(const std::vector<std::string>& lines) {
    std::string text;
    for (const auto& line : lines)
        text += line + "\n";
    return text;
}

// The developers sample what happens often, look closer at some players, and leave out what they know.
bool CrashReporter::IsWanted(const CrashRecord& record) const {
    const auto fact = [&](const char* name) {
        const auto found = record.facts.find(name);
        return found == record.facts.end() ? "" : found->second;
    };
    // Rows are matched against the facts in the record, not the current player, since a file may
    // come from an earlier run. If several rows match, the last one counts. A record made without
    // a world has "null" as its world and matches none.
    double rate = configuration_.samplingRate;
    for (const auto& user : Tables2().BackTraceUserTable)
        if (std::to_string(user.worldID) == fact("world_id") && user.displayID.Str() == fact("display_id"))
            rate = user.overrideSamplingRate;
    static std::mt19937 random{std::random_device()()};
    // The random number is at least 0 and below 1, so a rate of 1 keeps everything, 0 drops
    // everything and 0.25 keeps about one in four.
    if (std::uniform_real_distribution<>()(random) >= rate)
        return false;
    using Target = NorwendData::BackTraceData::RegexTarget;
    // The head is the first line of the reason: "Timeout\nat login" gives "Timeout". Without a
    // line break find returns npos, and the whole reason is the head.
    const std::string head = record.reason.substr(0, record.reason.find('\n')), stack = Joined(record.stack);
    const auto isKnown = [&](const NorwendData::BackTraceData& filter) {
        const Pattern pattern(filter.pattern.Str());
        const auto target = filter.regexTarget;
        // A pattern that isn't valid matches nothing, so a mistake in the table can't hold back
        // reports.
        return pattern.IsValid() &&
               ((target == Target::MessageHeader && pattern.IsIn(head)) ||
                ((target == Target::Message || target == Target::Both) && pattern.IsIn(record.reason)) ||
                ((target == Target::Stacktrace || target == Target::Both) && pattern.IsIn(stack)));
    };
    const auto& filters = Tables2().BackTraceTable;
    return std::none_of(filters.begin(), filters.end(), isKnown);
}

// Asking also counts: a false answer enters the report into sent_. So it must be asked once per
// report and after IsWanted, or reports that are never sent would use up the limit.
bool CrashReporter::IsOneTooMany() {
    constexpr double kMinute = 60;
    const double now = Time::UnscaledNow();
    while (!sent_.empty() && sent_.front() < now - kMinute)
        sent_.pop_front();
    // With a limit of 10, the eleventh report within 60 seconds is refused, and refusals aren't
    // counted. A limit of 0 or less means there is none.
    if (configuration_.reportPerMin > 0 && std::ssize(sent_) >= configuration_.reportPerMin)
        return true;
    sent_.push_back(now);
    return false;
}

static std::string ToJson(const CrashRecord& record) {
    // Indexed by the number of the kind, so the names have to follow the order of the enum, and a
    // new kind needs a name here.
    static constexpr const char* kKinds[] = {"crash", "hang", "error"};
    const nlohmann::ordered_json json{{"kind", kKinds[static_cast<int>(record.kind)]},
                                      {"message", record.reason},
                                      {"time", record.time},
                                      {"attributes", record.facts},
                                      {"stack", record.stack},
                                      {"breadcrumbs", record.notes}};
    // Text from a crash may hold bytes that aren't valid UTF-8. The handler replaces them, where
    // dump would otherwise throw.
    return json.dump(2, ' ', false, nlohmann::ordered_json::error_handler_t::replace);
}

// Both parameters are taken by value because the routine outlives the call that starts it. An
// empty path marks an error of the running program.
Routine CrashReporter::Send(CrashRecord record, std::filesystem::path file) {
    const std::string text = ToJson(record);
    const HttpRequest request = HttpRequest::Post(
        address_, text,
        {.headers = {"Content-Type: application/json"}, .timeoutSeconds = 30, .followRedirects = false});
    co_await Until([&] { return request.IsDone(); });
    if (request.HasFailed()) {  // no error: that would be the next thing to report
        Log::Warning("a report of what went wrong can't be sent: " + request.Error());
        // The file stays, so a later round can try it again.
        co_return;
    }
    if (file.empty())
        co_return;
    std::error_code none;
    // Removed once the server has the report and before the chat upload starts, so a failed upload
    // isn't repeated. The upload isn't waited for, and the next file can follow.
    std::filesystem::remove(file, none);
    if (Slack::SlackAPI::IsThere())
        Start(Slack::SlackAPI::UploadFile(
            {text, file.filename().string() + ".json", record.reason, "", Deployment::Current().chatChannel}, {}, {}));
}
