/*
 * Builds the texts and button actions of a few dialogs and hands them to CommonDialogManager,
 * which shows them. The methods only ask for a dialog and return; disconnecting, clearing the
 * cache or copying an address happens later, in the callback of the pressed button. The methods
 * share no state of their own, but take the network manager, the resource store and the unopened
 * address from elsewhere when called.
 */
#include "CommonDialogTemplate.h"

#include "CommonDialogManager.h"
#include "account/ZodoSystem.h"
#include "app/GameMainObject.h"
#include "app/TitleScene.h"
#include "core/NetworkManager.h"
#include "core/assets/AssetBundleManager.h"
#include "core/assets/ResourceStore.h"
#include "engine/Device.h"
#include "masterdata/TextOf.h"
#include "protocol/ResultNames.h"
#include "protocol/enum_result_state.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

namespace Norwend::Zoz {

// Puts "DIC_" before the name of the result and raises all of it to upper case: a name "error_x"
// gives the key "DIC_ERROR_X".
std::string CommonDialogTemplate::TextKey(std::uint32_t result) {
    std::string key = "DIC_" + Network::mission_protocol::ResultName(result);
    // The parameter is an unsigned char because std::toupper is undefined for negative values
    // other than EOF, which a plain char may hold.
    std::transform(key.begin(), key.end(), key.begin(), [](unsigned char letter) { return std::toupper(letter); });
    return key;
}

void CommonDialogTemplate::OpenSvResultErrorDialog(std::uint32_t result, const Callback<std::uint32_t>& finishAction) {
    const auto network = NetworkManager::GetInstance();
    if (!network || !NetworkManager::IsError(result))
        return;
    // The connection ends before finishAction or the title takes over, so neither starts with the
    // old one still open.
    const Callback<> end(network.Get(), [network, result, finishAction] {
        network->DisconnectServer();
        if (finishAction)
            finishAction(result);
        else
            GameMainObject::GoToTitle();
    });
    const std::string text = TextOf(TextKey(result));
    // Every other error has a single OK button. InAnyCase makes `end` run even when the dialog is
    // closed by force.
    if (result != Network::mission_protocol::enum_result_state::error_maintenance) {
        CommonDialogManager::OpenOk(text, CommonDialogManager::InAnyCase(end), true);
        return;
    }
    Callback<> showSite(network.Get(), [] { Device::OpenUrl(GameMainObject::AccountSvUrl() + "/"); });
    // The first button opens the site and then runs `end`, which is added to showSite within this
    // call. The second runs `end` alone, as does a forced close, since that counts as a refusal.
    CommonDialogManager::Open_TwoEditedText(text, TextOf("DIC_TITLE_MAINTENANCE_OFFICIAL_SITE"),
                                            TextOf("DIC_TITLE_MAINTENANCE_CANCEL"), showSite += end, end, true);
}

void CommonDialogTemplate::OpenCacheClearDialog(bool fromTitleScene) {
    const auto store = ResourceStore::Instance();
    // Runs on OK only; no action is passed for Cancel, so refusing leaves the downloads as they
    // are.
    const Callback<> clear(store.Get(), [store, fromTitleScene] {
        AssetBundles::AssetBundleManager::ClearAllDownloadedAssetBundle();
        store->Clear();
        if (fromTitleScene || GameMainObject::IsOfflineMode())
            TitleScene::RequestSceneMove();
        else
            NetworkManager::GetInstance()->DisconnectServer();  // which leads to the title as well
    });
    CommonDialogManager::Open_OkCancel(TextOf("DIC_ASSET_CACHE_CLEAR_DIALOG"), clear);
}

// What it asks for may name the player, and an account is handed over to whoever knows the end of the address.
static std::string WithoutSecrets(const std::string& url) {
    // An address that begins with one of these pages is cut down to that page, so nothing after it
    // is shown.
    const auto pages = QuorveZodo::ZodoSystem::Config().ZodoExportUrls;
    for (const std::string& page : pages)
        if (url.starts_with(page))
            return page;
    // "a/b?c=1" becomes "a/b". Without a '?' find returns npos and substr keeps the whole address.
    return url.substr(0, url.find('?'));
}
// The game itself can show its own pages.
void CommonDialogTemplate::TellOfUnopenedPage() {
    const auto dialogs = CommonDialogManager::GetInstance();
    if (!dialogs || CommonDialogManager::IsCommonDialogOpened())
        return;
    // Taken only after the checks above, so while another dialog is open the address is left for a
    // later call.
    const std::string url = Device::TakeUnopenedUrl();
    if (url.empty())
        return;
    // If the web view window already exists, even a page of the game gets the dialog below.
    if (UIWebView::IsOfGame(url) && !WindowManager::GetWindow<UIWebViewWindow>())
        return UIWebViewWindow::OpenWindow(url);
    // Copies the full address, although the dialog shows only the shortened one.
    const Callback<> copy(dialogs.Get(), [url] {
        Device::CopyText(url);
        CommonDialogManager::Open_Ok("The address is copied.\nPaste it into a browser to see the page.", {}, true);
    });
    CommonDialogManager::Open_TwoEditedText("There's no browser here to show you this page:\n" + WithoutSecrets(url),
                                            "Copy the address", TextOf("DIC_CMN_CLOSE"), copy, {}, true);
}

}  // namespace Norwend::Zoz
