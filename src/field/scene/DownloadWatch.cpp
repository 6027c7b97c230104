/*
 * Asks a player who is stuck behind the loading screen whether downloads should be tried again.
 * Errors are gathered by a listener that lives as long as the routine and holds the downloads
 * paused, while the routine waits for that pause or for a stall. After the answer the missing
 * bundles are queued again and the pause is lifted. A refusal then disconnects from the server and
 * leads to the title.
 */
#include "DownloadWatch.h"

#include <algorithm>

#include "app/GameMainObject.h"
#include "app/NorwendSceneManager.h"
#include "core/NetworkManager.h"
#include "core/assets/AssetBundleManager.h"
#include "engine/FlagHold.h"
#include "engine/Until.h"
#include "masterdata/TextOf.h"
#include "ui/windows/CommonDialogManager.h"

namespace Norwend::Zoz {

using AssetBundles::AssetBundleManager;

static bool IsWaitingBehindLoadingScreen() {
    const auto scenes = NorwendSceneManager::GetInstance();
    return scenes && scenes->HasLoadingScreen() && NetworkManager::ExistSender();  // else he reads that first
}

namespace {

// What can't be had while the player waits behind a loading screen. Nothing is given up until he has answered, but
// where it is in vain to try again he goes on without: else he would never get into the field.
struct MissingBundles : Tracked {
    MissingBundles() { AssetBundleManager::OnDownloadError().Add(this, &MissingBundles::OnError); }
    void OnError(const std::vector<std::string>& bundles) {
        if (!IsWaitingBehindLoadingScreen())
            return;
        std::ranges::remove_copy_if(bundles, std::back_inserter(missing), &AssetBundleManager::IsHopeless);
        // If only hopeless bundles failed, there is no pause and so no question.
        if (!missing.empty())
            pause.emplace(AssetBundleManager::IsPausingDownload);
    }
    void TryAgain() {
        // The list is emptied before anything is queued, so that errors from now on start a new
        // one.
        for (const auto& name : std::exchange(missing, {}))
            AssetBundleManager::AddDownloadQueue(name);
        AssetBundleManager::BeginDownloadsAnew();
        pause.reset();
    }
    std::vector<std::string> missing;
    std::optional<FlagHold> pause;
};

}  // namespace

Routine WatchDownloads() {
    MissingBundles bundles;
    for (bool goesOn = true; goesOn;) {
        co_await Until(
            [&] { return bundles.pause || (IsWaitingBehindLoadingScreen() && AssetBundleManager::HasStalled()); });
        // A stall reports no error, so the pause is taken here. TryAgain then has no names to
        // queue and just begins the downloads anew.
        if (!bundles.pause)
            bundles.pause.emplace(AssetBundleManager::IsPausingDownload);
        bool isAnswered = false;
        const Waiter waiter;
        const auto onAnswer = [&](CommonDialog::Result result, CommonDialog::ButtonType::Value pressed,
                                  CommonDialog& dialog) {
            isAnswered = true;
            // Only a proper answer other than YES ends the loop; a dialog that ends in another way
            // counts as a wish to go on.
            goesOn = result != CommonDialog::Result::Success || pressed == CommonDialog::ButtonType::YES;
            dialog.Close();
        };
        CommonDialogManager::OpenTwoEditedText(TextOf("DIC_ASSET_DL_ERROR_PAUSE_DIALOG"),
                                               TextOf("DIC_ASSET_DL_ERROR_RETRY_BUTTON"),
                                               TextOf("DIC_ASSET_DL_ERROR_CANCEL_BUTTON"), {&waiter, onAnswer}, true);
        co_await Until([&] { return isAnswered; });
        // This runs after a refusal too, which lifts the pause before the way to the title.
        bundles.TryAgain();
    }
    if (const auto network = NetworkManager::GetInstance())
        network->DisconnectServer();
    GameMainObject::GoToTitle();
}

}  // namespace Norwend::Zoz
