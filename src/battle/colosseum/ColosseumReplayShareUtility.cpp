/*
 * Sends replay files to the server and fetches them, each in a routine that outlives the call that
 * started it, with a progress window from start to end. One routine handle serves both directions
 * and works as the lock: a request made while it runs is dropped without a word. A downloaded file
 * counts only once it has been saved and decoded again, and only then is the caller told.
 */
#include "ColosseumReplayShareUtility.h"

#include <filesystem>

#include "app/AccessPoint.h"
#include "app/GameMainObject.h"
#include "core/NetworkManager.h"
#include "core/replay/Replay.h"
#include "engine/AppFolders.h"
#include "engine/Http.h"
#include "engine/Log.h"
#include "engine/Until.h"
#include "masterdata/TextOf.h"
#include "models/colosseum/ColosseumReplayModel.h"
#include "ui/features/colosseum/UIColosseumProgressBarWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Zoz {

using Network::Replay;
using Window = UIColosseumProgressBarWindow;

static RoutineHandle shareRoutine;

static std::string ReplayServer() {
    const auto& world = AccessPoint::Current().world;
    return world ? world->ReplaySvrUrl : "";
}
std::string ColosseumReplayShareUtility::UploadPhpUrl() {
    return ReplayServer() + "/fileupload/upload.php";
}
std::string ColosseumReplayShareUtility::DownloadUrl() {
    return ReplayServer() + "/fileupload/upload/";
}

// The window is looked up each time and not kept, since it may be gone after any wait; the text is
// then dropped.
static void Say(const std::string& text) {
    if (const auto window = WindowManager::GetWindow<Window>())
        window->SetMessage(text);
}
static std::string TextOfFailure(const HttpRequest& request) {
    constexpr int kNotFound = 404;
    return TextOf(request.Status() == kNotFound ? "DIC_COLOSSEUMREPLAY_UPLOAD_404"
                                                : "DIC_COLOSSEUMREPLAY_UPLOAD_ERROR");
}

static constexpr float kPause = 1.5f;
static constexpr int kPatience = 60;

static Routine OpenProgress() {
    WindowManager::CreateAndOpen(WindowIndex::ColosseumProgressBarWindow);
    // Say and ShowProgress do nothing without a window, so it has to be there before they are
    // used.
    co_await Until(
        [] {
            const auto window = WindowManager::GetWindow(WindowIndex::ColosseumProgressBarWindow);
            return window && window->IsOpend();
        },
        kPause);
}
static Routine ShowProgress(HttpRequest request) {
    for (bool isDone = false; !isDone;) {
        // Asked before drawing, so that the last pass still draws the final state before the loop
        // ends.
        isDone = request.IsDone();
        // Success is drawn as a full bar whatever Progress says; after a failure the bar stays
        // where it got to.
        if (const auto window = WindowManager::GetWindow<Window>())
            window->SetProgress(isDone && !request.HasFailed() ? 1 : request.Progress());
        co_await NextFrame();
    }
}

// The name is taken by value: the routine goes on after ShareStart has returned, when a reference
// to the caller's string might dangle.
static Routine Share(std::uint32_t historyId, std::string fileName) {
    const std::string path = Replay::GetPath(fileName);
    // Checked before the window opens, so a missing file costs the player no more than a message.
    if (!std::filesystem::exists(path)) {
        CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUM_REPLAY_FILE_NOT_FOUND"));
        co_return;
    }
    const std::vector<HttpFormPart> form{{"replaydata", Files::Read(path), fileName + Replay::Extension, "text/plain"}};
    const HttpRequest request =
        HttpRequest::PostForm(ColosseumReplayShareUtility::UploadPhpUrl(), form, {.timeoutSeconds = kPatience});
    co_await OpenProgress();
    Say(TextOf("DIC_COLOSSEUMREPLAY_START_SHARE"));
    co_await RealSeconds(kPause);
    Say(TextOf("DIC_COLOSSEUMREPLAY_SHARING"));
    co_await ShowProgress(request);
    if (request.HasFailed()) {
        Say(TextOfFailure(request));
        // The window closes by itself after the pause below, so the reason is given in a dialog as
        // well.
        CommonDialogManager::Open_Ok(TextOfFailure(request));
    } else {
        Say(TextOf("DIC_COLOSSEUMREPLAY_SHARE_SUCCESS"));
        // The model hears of the share only once the file has arrived.
        Models::ColosseumReplayModel::Get().Share(historyId);
    }
    co_await RealSeconds(kPause);
    WindowManager::Close(WindowIndex::ColosseumProgressBarWindow);
}

// What can't be read to its end isn't kept: it may be whole the next time.
static bool Keep(const std::string& fileName, const std::string& bytes) try {
    auto& replay = NetworkManager::GetInstance()->GetReplay();
    // Saved first, because Decode reads a file by its name.
    replay.SaveRecord(fileName, bytes);
    // More than one record, the same measure that SetRecordData applies before playing.
    if (const auto records = replay.Decode(fileName); records && records->size() > 1)
        return true;
    std::error_code ignored;
    // With an error code this doesn't throw: a file that can't be removed doesn't change the
    // answer.
    std::filesystem::remove(Replay::GetPath(fileName), ignored);
    return false;
} catch (const std::runtime_error& failure) {  // a full disk
    Log::Warning(failure.what());
    return false;
}
// Name and callback are copies, as both are used long after DownloadStart has returned.
static Routine Download(std::string fileName, Callback<> onHere) {
    const std::string url = ColosseumReplayShareUtility::DownloadUrl() + fileName + Replay::Extension;
    HttpRequest request = HttpRequest::Get(url, {.timeoutSeconds = kPatience});
    co_await OpenProgress();
    co_await ShowProgress(request);
    co_await RealSeconds(kPause);
    // Closed before the outcome is known, so that neither the dialog nor what onHere opens has to
    // share the screen with it.
    WindowManager::Close(WindowIndex::ColosseumProgressBarWindow);
    // Keep runs only after a successful request, so the body of an error answer is never saved as
    // a replay.
    if (request.HasFailed() || !Keep(fileName, request.Bytes()))
        CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUMREPLAY_DOWNLOAD_ERROR"));
    else
        onHere();
}

void ColosseumReplayShareUtility::ShareStart(std::uint32_t historyId, const std::string& fileName) {
    if (IsEndedShare())
        shareRoutine = GameMainObject::StartRoutineFromOutside(Share(historyId, fileName));
}
void ColosseumReplayShareUtility::DownloadStart(const std::string& fileName, const Callback<>& onHere) {
    if (IsEndedShare())
        shareRoutine = GameMainObject::StartRoutineFromOutside(Download(fileName, onHere));
}
bool ColosseumReplayShareUtility::IsEndedShare() {
    // Also false during the closing pauses, until the routine has run to its end.
    return !shareRoutine.IsRunning();
}

}  // namespace Norwend::Zoz
