/*
 * Finds out which content the game still lacks and downloads it, at login or on the player's
 * request. A look fills missing_, possibly ahead of time in the background, and
 * DownloadAssetProcess checks the manifest, waits for that result and hands it to Download.
 * Routines and dialogs meet in process_: OnDownloadFailed marks the running process, and the waits
 * that ask HasFailed end. Windows and the sleep setting hang on local objects, so they are put
 * right however a routine ends.
 */
#include "models/login/AssetDownloadModel.h"

#include "app/GameMainObject.h"
#include "core/assets/AssetBundleManager.h"
#include "engine/Device.h"
#include "engine/Until.h"
#include "masterdata/GameSettings.h"
#include "masterdata/StringTableHelper.h"
#include "models/login/AccountModel.h"
#include "ui/features/login/AssetDownloadWindows.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Models {

using AssetBundles::AssetBundleManager;

void AssetDownloadModel::Reset() {
    // Stopped before the result is cleared, so the running look cannot fill missing_ again
    // afterwards.
    look_.Stop();  // it looks through the content of the former world
    missing_.reset();
}

Routine AssetDownloadModel::PreloadStarterGetDownloadAssets() {
    // Without its description nothing tells which content belongs to the game; the login asks for it once more.
    const bool isDescribed = !AssetBundleManager::AdditionalInfo().ManifestMD5Str.empty();
    // Looks ahead of the download, so that missing_ may already be there when DownloadAssetProcess
    // asks for it.
    if (isDescribed && !AssetBundleManager::IsLatestManifest())
        co_await GetDownloadAssets(true);
}

// One look at a time; whoever needs it at once speeds up the one that runs.
Routine AssetDownloadModel::GetDownloadAssets(bool isInBackground) {
    AssetBundleManager::IsBackgroundWork = isInBackground;
    // A result that is already there is used again until Reset; then the wait below ends at once.
    if (!missing_ && !look_.IsRunning())
        look_ = GameMainObject::StartRoutineFromOutside(Look());
    co_await Until([this] { return !look_.IsRunning(); });
}
Routine AssetDownloadModel::Look() {
    const Callback<const std::vector<std::string>&> onFinish(
        this, [this](const std::vector<std::string>& names) { missing_ = names; });
    const Callback<int, int, float> onProgress(
        this, [](int current, int max, float rate) { UIAssetCheckWindow::Update(current, max, rate); });
    co_await AssetBundleManager::GetDownloadAssets(onFinish, onProgress);
}

Routine AssetDownloadModel::CheckNewAssetBundleManifest() {
    // Shared with the callbacks, which may outlive this routine's frame. Empty means that nothing
    // is wrong.
    const auto problem = std::make_shared<std::string>();  // the key of what the player is told
    const Callback<bool> onResult(
        this, [problem](bool isNewer) { *problem = isNewer ? "DIC_ERROR_ASSETBUNDLE_VERSION_MISMATCH" : ""; });
    const Callback<> onGivenUp(this, [problem] { *problem = "DIC_ERROR_COMMUNICATION"; });
    CommunicationWaiting::Hold connecting;
    connecting.Begin();
    if (AssetBundleManager::IsInitialized())
        co_await AssetBundleManager::WithPatience(AssetBundleManager::CheckNewAssetBundleManifest(onResult), onGivenUp);
    else
        onGivenUp();  // a world in maintenance tells nothing of its content
    connecting.End();
    if (problem->empty())
        co_return;
    const Callback<> onOk(this, &AssetDownloadModel::OnDownloadFailed);
    CommonDialogManager::OpenOk(Zoz::StringTableHelper::Get(*problem), CommonDialogManager::InAnyCase(onOk), true);
    // OnDownloadFailed sets the mark that ends this wait, and the caller then sees hasFailed and
    // stops.
    co_await Until([this] { return HasFailed(); });  // with the dialog
}

namespace {

// Of a process that may end at any moment, as a login does whose connection is lost.
struct ClosesWindow {
    explicit ClosesWindow(WindowIndex index) : index_(index) {}
    // Destroying a suspended routine also destroys its locals, so the window closes even when the
    // routine is never resumed.
    ~ClosesWindow() { WindowManager::Close(index_); }
    ClosesWindow(const ClosesWindow&) = delete;

private:
    const WindowIndex index_;
};

}  // namespace

// One at a time: a second tap starts nothing, and a login waits for its turn.
Routine AssetDownloadModel::DownloadAssetProcess(PlayMode playmode) {
    const bool isLogin = playmode == PlayMode::LoginSequence;
    // A request from outside the login gives up if a process is alive; the login goes on to the
    // wait below.
    if (!isLogin && !process_.expired())
        co_return;
    co_await Until([&] { return process_.expired(); });
    const auto process = std::make_shared<Process>();
    // process_ is a weak pointer and the strong one lives in this routine. When the routine ends
    // in any way, process_ expires and the next one may start.
    process_ = process;
    co_await CheckNewAssetBundleManifest();
    if (process->hasFailed)
        co_return;
    // At login an unchanged manifest ends the matter here. A request by the player goes on to look
    // through the content all the same.
    if (isLogin && AssetBundleManager::IsLatestManifest())
        co_return;
    if (!missing_) {
        const ClosesWindow closes(WindowIndex::AssetCheckWindow);
        UIAssetCheckWindow::Show();
        // A look can end without a result, for example when Reset stops it, so it is started again
        // until missing_ is filled. Waiting a frame between tries keeps the loop from spinning.
        while (!missing_) {
            co_await GetDownloadAssets(false);
            co_await NextFrame();
        }
    }
    // Copied first, because Reset clears missing_. The list is spent by this process, and the next
    // one has to look again.
    const std::vector<std::string> bundles = *missing_;
    Reset();
    // With nothing missing, a login just records the manifest, while a player who asked is told
    // so.
    if (!bundles.empty())
        co_await Download(playmode, bundles);
    else if (isLogin)
        AssetBundleManager::SaveLatestManifestMd5();
    else
        CommonDialogManager::Open_Ok(Zoz::StringTableHelper::Get("DIC_ASSET_DL_ALL_LATEST_ASSETS"));
}

namespace {

struct KeepsAwake {  // also when the login ends before the download
    KeepsAwake() { Device::SetNeverSleeps(true); }
    ~KeepsAwake() { Device::SetNeverSleeps(false); }
    KeepsAwake(const KeepsAwake&) = delete;
};

}  // namespace

// Asks how to download unless the size is too small, then either fetches everything now or leaves
// the content for later. Runs inside DownloadAssetProcess, whose process object HasFailed reads.
Routine AssetDownloadModel::Download(PlayMode playmode, std::vector<std::string> bundles) {
    const bool isLogin = playmode == PlayMode::LoginSequence;
    enum class Choice { None, All, EveryTime };
    const auto choice = std::make_shared<Choice>(Choice::None);
    const Callback<> onAll(this, [choice] { *choice = Choice::All; });
    const Callback<> onEveryTime(this, [choice] { *choice = Choice::EveryTime; });
    // Closes the question on every way out, including a login that ends before an answer.
    const ClosesWindow closesQuestion(WindowIndex::FirstAssetDownloadConfirmWindow);
    const std::int64_t size = AssetBundleManager::GetDownloadSize(bundles);
    constexpr std::int64_t kMega = 1 << 20;
    // A setting of 10 lets a login skip the question below 10 * 1048576 = 10485760 bytes. At 0 no
    // size is below the limit, so the question is always asked.
    if (isLogin && size < Zoz::GameSettings::Get<int>("ASSET_DL_FIRST_CONFIRM_MEGABYTES", 0, "0") * kMega)
        *choice = Choice::EveryTime;  // not worth a question
    else
        UIFirstAssetDownloadConfirmWindow::Ask(size, onAll, onEveryTime, !isLogin);
    co_await Until([&] { return *choice != Choice::None; });
    // The player who asked for the download changed his mind, so nothing is marked or saved.
    if (!isLogin && *choice == Choice::EveryTime)
        co_return;  // as before
    // Started on its own and not awaited, so the download does not wait for the marking.
    GameMainObject::StartRoutineFromOutside(AssetBundleManager::AllAssetsMarkAsUsedRoutine(bundles));
    if (*choice == Choice::All) {
        const auto isClosed = std::make_shared<bool>(false);
        // An incomplete download is treated as a failure: it leads to the title instead of letting
        // the login go on.
        const Callback<bool> onClose(this, [this, isClosed](bool isComplete) {
            if (isComplete)
                *isClosed = true;
            else
                OnDownloadFailed();
        });
        const KeepsAwake awake;
        UIAssetDownloadProgressWindow::Download(
            bundles,
            Zoz::StringTableHelper::Get(isLogin ? "DIC_ASSET_DL_COMPLETE_DIALOG_TEXT_START_GAME"
                                                : "DIC_ASSET_DL_COMPLETE_DIALOG_TEXT"),
            onClose, isLogin);
        // Two ways out: the window reports that all is there, or a failure marks the process.
        co_await Until([&] { return *isClosed || HasFailed(); });
        if (HasFailed())
            co_return;
    }
    // Reached after a full download or the choice to load each time, but not after a failure,
    // which has returned above.
    if (isLogin)
        AssetBundleManager::SaveLatestManifestMd5();
}

bool AssetDownloadModel::HasFailed() const {
    // Without a living process there is nothing that could have failed, so the answer is false.
    const auto process = process_.lock();
    return process && process->hasFailed;
}

void AssetDownloadModel::OnDownloadFailed() {
    // The mark comes first, so that the waiting routine finds it whatever the steps below set off.
    if (const auto process = process_.lock())
        process->hasFailed = true;
    if (const auto network = Zoz::NetworkManager::GetInstance())
        network->DisconnectServer();
    GameMainObject::GoToTitle();
    AccountModel::Get().LoginCancel();
}

}  // namespace Norwend::Models
