/*
 * Shows the three windows of a content download: the progress of the look, the question with size
 * and time, and the download itself. The question keeps two callbacks and calls just the one that
 * was chosen. The download window polls the count each frame, may play a film meanwhile, and stops
 * for an error dialog. Both its success and its cancellation end in Close, which tells the caller
 * whether everything arrived, so the caller can go on or give up.
 */
#include "AssetDownloadWindows.h"

#include <algorithm>
#include <cmath>

#include "app/GameMainObject.h"
#include "core/assets/AssetBundleManager.h"
#include "core/assets/ResourcesManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "ui/features/story/UIMoviePlayer.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIAssetCheckWindow);
COMPONENT(UIFirstAssetDownloadConfirmWindow);
COMPONENT(UIAssetDownloadProgressWindow);

using AssetBundles::AssetBundleManager;
using namespace Norwend::Zoz;

static int Percent(float rate) {
    // The cast cuts off the fraction, so 0.999 gives 99.
    return static_cast<int>(rate * 100);  // 100 only when there is nothing left
}

// ---- The look

void UIAssetCheckWindow::Show() {
    WindowManager::PerformedToCreateAndWindow<UIAssetCheckWindow>([](UIAssetCheckWindow& window) { window.Open(); });
}
void UIAssetCheckWindow::Update(int current, int max, float rate) {
    // A look in the background reports progress too, when no window may be open.
    const auto window = WindowManager::GetWindow<UIAssetCheckWindow>();
    if (!window)
        return;
    window->progressBar->SetValue(rate);
    window->percentLabel->text = FormatText(TextOf("DIC_ASSETCHECK_CONFIRMED"), Percent(rate));
    window->countLabel->text = FormatText(TextOf("DIC_ASSET_DL_PROGRESS_BAR_FORMAT2"), current, max);
}

// ---- The question

std::string UIFirstAssetDownloadConfirmWindow::SizeText(std::int64_t bytes) {
    constexpr std::int64_t kMega = 1 << 20, kGiga = 1 << 30;
    const auto size = static_cast<float>(bytes);
    // Below 1 GB the size is given in MB and never as less than 0.01: a single byte becomes
    // max(0.0001, 1) / 100 = 0.01MB. From 1 GB on, 1.5 * 2^30 bytes read 1.50GB.
    if (bytes < kGiga)
        return FormatText("{0:0.00}MB", std::max(size / kMega * 100, 1.0f) / 100);
    return FormatText("{0:0.00}GB", size / kGiga);
}

std::string UIFirstAssetDownloadConfirmWindow::TimeText(std::int64_t bytes) {
    // Assumes 75 megabits a second. 100 MB are 800 megabits, 10.67 seconds, shown as 11秒 because
    // seconds are rounded up. 750 MB take 80 seconds, which passes 60 and is shown as 1分.
    constexpr float kBitsPerSecond = 75.0f * (1 << 20);
    const float seconds = static_cast<float>(bytes) * 8 / kBitsPerSecond;
    return seconds >= 60 ? FormatText("{0:0}分", seconds / 60) : FormatText("{0:0}秒", std::ceil(seconds));
}

void UIFirstAssetDownloadConfirmWindow::Ask(std::int64_t bytes, const Callback<>& onAll, const Callback<>& onEveryTime,
                                            bool isSizeOnly) {
    // Everything is captured by value, so the arguments need not live until the window exists.
    WindowManager::PerformedToCreateAndWindow<UIFirstAssetDownloadConfirmWindow>(
        [=](UIFirstAssetDownloadConfirmWindow& window) { window.Request(bytes, onAll, onEveryTime, isSizeOnly); });
}

void UIFirstAssetDownloadConfirmWindow::Request(std::int64_t bytes, const Callback<>& onAll,
                                                const Callback<>& onEveryTime, bool isSizeOnly) {
    buttonAllText->text = FormatText(TextOf("DIC_ASSET_DL_FIRST_CONFIRM_ALL_BUTTON"), SizeText(bytes));
    constexpr std::int64_t kSmall = 20 << 20;  // which nobody minds on the way
    const char* size = bytes < kSmall ? "DIC_ASSET_DL_SMALL_SIZE" : "DIC_ASSET_DL_FIRST_CONFIRM_SIZE_DESCRIPTION";
    downloadSizeConfirmText->text = FormatText(TextOf(size), SizeText(bytes), TimeText(bytes));
    // Stored before the window opens, so both buttons have their answer ready.
    onAll_ = onAll;
    onEveryTime_ = onEveryTime;
    Open();
    // With isSizeOnly the choice between all and each time is skipped, and the size is confirmed
    // right away.
    topWindow->SetActive(!isSizeOnly);
    downloadSizeConfirmWindow->SetActive(isSizeOnly);
}

void UIFirstAssetDownloadConfirmWindow::OnClickDownloadAll() {
    // Nothing is downloaded yet: choosing all leads to the page with the size, whose confirmation
    // calls onAll_.
    topWindow->SetActive(false);
    downloadSizeConfirmWindow->SetActive(true);
}
void UIFirstAssetDownloadConfirmWindow::OnClickDownloadEveryTime() {
    // The other answer is dropped first, so one question cannot give both.
    onAll_ = {};
    CallOnce(onEveryTime_);
    Close();
}
void UIFirstAssetDownloadConfirmWindow::OnClickDownloadConfirm() {
    onEveryTime_ = {};
    CallOnce(onAll_);
    Close();
}

// ---- The download

void UIAssetDownloadProgressWindow::Download(const std::vector<std::string>& bundles,
                                             const std::string& completeMessage, const Callback<bool>& onClose,
                                             bool startsGame) {
    // The message, callback and flag must be in place before Begin, which may open the closing
    // dialog at once.
    WindowManager::PerformedToCreateAndWindow<UIAssetDownloadProgressWindow>(
        [=](UIAssetDownloadProgressWindow& window) {
            window.completeMessage_ = completeMessage;
            window.onClose_ = onClose;
            window.startsGame_ = startsGame;
            window.Begin(bundles);
        });
}

void UIAssetDownloadProgressWindow::Begin(const std::vector<std::string>& bundles) {
    now_ = 0;
    max_ = static_cast<int>(bundles.size());
    // Added before the download starts, so that an early error is not missed; Close removes it
    // again.
    AssetBundleManager::OnDownloadError().Add(this, &UIAssetDownloadProgressWindow::OnDownloadError);
    AssetBundleManager::DownloadAllAssets(bundles);
    film_ = Film::None;
    waited_ = 0;
    Open();
    UpdateBar();
    // OnFrame opens the dialog when the count changes, so a download that is complete from the
    // start has to be caught here.
    if (IsDownloadCompleted())
        OpenGameStartDialog();  // nothing was missing
}

void UIAssetDownloadProgressWindow::OnFrame() {
    if (AssetBundleManager::HasStalled())
        OnDownloadError({});        // he is asked before all attempts have failed
    constexpr float kPatience = 2;  // what is here by then needs no film
    // A pause sets the wait back to 0, so the film needs more than two seconds without
    // interruption.
    waited_ = AssetBundleManager::IsPausingDownload ? 0 : waited_ + Time::Delta();  // he is asked something first
    // Film::None holds until the first film, so this starts one at most once per download; later
    // the player has to ask for it.
    if (film_ == Film::None && waited_ > kPatience && !IsDownloadCompleted() &&
        !GameSettingsHelper::MovieFileNameGameStart().empty())
        PlayMovie();
    // The window's background is hidden during the film, so the progress is handed to the player
    // as text.
    if (film_ == Film::Playing)
        UIMoviePlayer::ShowProgress(FormatText("{0} {1}", downloadLabel->text, percentLabel->text));
    // Stores the new count and keeps the old one, so labels and dialog are touched just when
    // something has arrived.
    const int before = std::exchange(now_, AssetBundles::DownloadProgressData(max_).CurrentAssetCount());
    if (now_ == before)
        return;
    UpdateBar();
    // While the film runs the dialog is left to the film's end, which checks for completion
    // itself.
    if (IsDownloadCompleted() && film_ != Film::Playing)
        OpenGameStartDialog();
}

// ---- The film

void UIAssetDownloadProgressWindow::PlayMovie() {
    // Entering while a film already plays does nothing; otherwise the state is Playing from here
    // on.
    if (std::exchange(film_, Film::Playing) == Film::Playing)
        return;
    UIUtility::SetActive(bgWindow, false);
    // Lasts until StopMovie resets it.
    silence_.emplace();
    // Caches and resources are let go before the film is shown.
    GameMainObject::ClearGameCaches();
    ResourcesManager::ReleaseAllResources(false);
    const Callback<> onEnd(this, [this] {
        // Restores the window first, so the dialog does not open over the film.
        StopMovie();
        if (IsDownloadCompleted())
            OpenGameStartDialog();
    });
    UIMoviePlayer::Show(GameSettingsHelper::MovieFileNameGameStart(), onEnd, false);
}

void UIAssetDownloadProgressWindow::StopMovie() {
    // Close calls this without knowing whether a film runs, so the other states must pass through
    // unchanged.
    if (film_ != Film::Playing)
        return;
    // Seen, not None: OnFrame will not start it again, but a touch on the screen may offer it.
    film_ = Film::Seen;
    silence_.reset();
    WindowManager::Delete(WindowIndex::FullscreenMoviePlayer);
    UIUtility::SetActive(bgWindow, true);
}

void UIAssetDownloadProgressWindow::UpdateBar() {
    // An empty list counts as full and avoids a division by zero. With 50 of 200 the rate is 0.25
    // and the label gets 25.
    const float rate = max_ ? static_cast<float>(now_) / static_cast<float>(max_) : 1;
    downloadLabel->text =
        TextOf(IsDownloadCompleted() ? "DIC_ASSET_DL_COMPLETE_TEXT" : "DIC_ASSET_DL_PROGRESS_BAR_TEXT");
    progressBar->SetValue(rate);
    percentLabel->text = FormatText(TextOf("DIC_ASSET_DL_PROGRESS_BAR_FORMAT1"), Percent(rate));
    countLabel->text = FormatText(TextOf("DIC_ASSET_DL_PROGRESS_BAR_FORMAT2"), now_, max_);
}

void UIAssetDownloadProgressWindow::OpenGameStartDialog() {
    const Callback<> close(this, [this] { Close(); });
    // Before the game starts the player may cancel and stay here; a touch on the screen opens the
    // dialog again.
    if (startsGame_)
        CommonDialogManager::Open_OkCancel(completeMessage_, close, {}, true);
    else
        CommonDialogManager::Open_Ok(completeMessage_, close, true);
}
void UIAssetDownloadProgressWindow::OnClickScreen() {
    // Before completion a touch offers the film again, but not while it plays or before it was
    // first shown.
    if (IsDownloadCompleted())
        OpenGameStartDialog();
    else if (film_ == Film::Seen)
        CommonDialogManager::Open_OkCancel(TextOf("DIC_ASSET_DL_UNCOMPLETE_DIALOG_TEXT"),
                                           Callback<>(this, &UIAssetDownloadProgressWindow::PlayMovie), {}, true);
}

void UIAssetDownloadProgressWindow::OnDownloadError(const std::vector<std::string>& bundles) {
    // Holds the queue while the player decides, and also resets the film's wait in OnFrame.
    AssetBundleManager::IsPausingDownload = true;
    // A stall passes an empty list, so nothing is queued again and the downloads are just begun
    // anew. The pause ends last, when the queue is ready.
    const Callback<> onRetry(this, [failed = bundles] {
        for (const auto& bundle : failed)
            AssetBundleManager::AddDownloadQueue(bundle);
        AssetBundleManager::BeginDownloadsAnew();
        AssetBundleManager::IsPausingDownload = false;
    });
    // The count is spoiled before Close, so that Close reports the download as incomplete. In the
    // model this leads back to the title.
    const Callback<> onCancel(this, [this] {
        now_ = -1;  // whatever has failed is missing
        AssetBundleManager::ClearDownloadQueue();
        AssetBundleManager::IsPausingDownload = false;
        Close();
    });
    CommonDialogManager::Open_TwoEditedText(TextOf("DIC_ASSET_DL_ERROR_PAUSE_DIALOG"),
                                            TextOf("DIC_ASSET_DL_ERROR_RETRY_BUTTON"),
                                            TextOf("DIC_ASSET_DL_ERROR_CANCEL_BUTTON"), onRetry, onCancel, true);
}

void UIAssetDownloadProgressWindow::Close() {
    AssetBundleManager::OnDownloadError().Remove(this, &UIAssetDownloadProgressWindow::OnDownloadError);
    // Taken before the film and the window are torn down, and reported last, when the caller can
    // open something else.
    const bool isComplete = IsDownloadCompleted();
    StopMovie();
    WindowBase::Close();
    CallOnce(onClose_, isComplete);
}

// On the way to the title, say after a lost connection: nobody answers the question any more, nor waits for the rest.
void UIAssetDownloadProgressWindow::OnRemoved() {
    // A callback still waiting means that the window goes without Close having reported. The queue
    // and the pause belong to AssetBundleManager and would outlast the window, so they are cleared
    // here.
    if (!onClose_)
        return;
    AssetBundleManager::ClearDownloadQueue();
    AssetBundleManager::IsPausingDownload = false;
}
