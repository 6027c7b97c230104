#include "ColosseumReplayShareUtility.h"

#include <filesystem>

#include "app/AccessPoint.h"
#include "app/GameMainObject.h"
#include "core/NetworkManager.h"
#include "engine/AppFolders.h"
#include "engine/Http.h"
#include "engine/Until.h"
#include "masterdata/TextOf.h"
#include "models/colosseum/ColosseumModel.h"
#include "models/login/UserInfoModel.h"
#include "net/Replay.h"
#include "protocol/SenderClient.h"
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

static void Say(const std::string& text) {
    if (const auto window = WindowManager::GetWindow<Window>(WindowIndex::ColosseumProgressBarWindow))
        window->SetMessage(text);
}
static std::string TextOfFailure(const HttpRequest& request) {
    constexpr int kNotFound = 404;
    return TextOf(request.Status() == kNotFound ? "DIC_COLOSSEUMREPLAY_UPLOAD_404"
                                                : "DIC_COLOSSEUMREPLAY_UPLOAD_ERROR");
}

static Routine Share(std::uint32_t historyId, std::string fileName) {
    constexpr float kPause = 1.5f;
    constexpr int kPatience = 60;
    const std::string path = Replay::GetPath(fileName);
    if (!std::filesystem::exists(path)) {
        CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUM_REPLAY_FILE_NOT_FOUND"));
        co_return;
    }
    const std::vector<HttpFormPart> form{{"replaydata", Files::Read(path), fileName + Replay::Extension}};
    const HttpRequest request =
        HttpRequest::PostForm(ColosseumReplayShareUtility::UploadPhpUrl(), form, {.timeoutSeconds = kPatience});
    WindowManager::CreateAndOpen(WindowIndex::ColosseumProgressBarWindow);
    co_await Until([] {
        const auto window = WindowManager::GetWindow(WindowIndex::ColosseumProgressBarWindow);
        return window && window->IsOpend();
    }, kPause);
    Say(TextOf("DIC_COLOSSEUMREPLAY_START_SHARE"));
    co_await RealSeconds(kPause);
    Say(TextOf("DIC_COLOSSEUMREPLAY_SHARING"));
    while (!request.IsDone()) {
        if (const auto window = WindowManager::GetWindow<Window>(WindowIndex::ColosseumProgressBarWindow))
            window->SetProgress(request.Progress());
        co_await NextFrame();
    }
    if (request.HasFailed()) {
        Say(TextOfFailure(request));
        CommonDialogManager::Open_Ok(TextOfFailure(request));
    } else {
        Say(TextOf("DIC_COLOSSEUMREPLAY_SHARE_SUCCESS"));
        NetworkManager::SenderCL([=](auto& sender) { sender.C2A_request_colosseum_share_update(historyId); });
        Models::ColosseumModel::Get().ChangeShareFlag(historyId, Models::UserInfoModel::Get().AccountId);
    }
    co_await RealSeconds(kPause);
    WindowManager::Close(WindowIndex::ColosseumProgressBarWindow);
}

void ColosseumReplayShareUtility::ShareStart(std::uint32_t historyId, const std::string& fileName) {
    if (IsEndedShare())
        shareRoutine = GameMainObject::StartRoutineFromOutside(Share(historyId, fileName));
}
bool ColosseumReplayShareUtility::IsEndedShare() {
    return !shareRoutine.IsRunning();
}

}  // namespace Norwend::Zoz
