#include "LoginWindow.h"

#include "UILoginSupportMenu.h"
#include "UIWorldList.h"
#include "account/ZodoDeepZodo.h"
#include "account/ZodoSystem.h"
#include "app/GameMainObject.h"
#include "app/NorwendSceneManager.h"
#include "app/TitleScene.h"
#include "core/GameTime.h"
#include "core/assets/AssetBundleManager.h"
#include "core/settings/Deployment.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Scene.h"
#include "engine/TextFormat.h"
#include "masterdata/LocalSeasonData.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Seasons.h"
#include "models/login/AccountModel.h"
#include "models/login/AssetDownloadModel.h"
#include "models/login/WorldListModel.h"
#include "protocol/enum_result_state.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommonDialogTemplate.h"
#include "ui/windows/WindowManager.h"

COMPONENT(LoginWindow);

using namespace Norwend::Zoz;
using Norwend::Models::AccountModel;
using Norwend::Models::WorldListModel;

void LoginWindow::Show() {
    WindowManager::PerformedToCreateAndWindow<LoginWindow>([](LoginWindow& window) {
        WindowManager::Close(WindowIndex::Login);
        window.Open();
    });
}

void LoginWindow::OnFirstFrame() {
    const Norwend::ClientVersion& version = GameMainObject::Version();
    UIUtility::SetLabelText(versionLabel,
                            FormatText("Ver. {0} : {1} ", version.ToIndication(), version.GetBuildHash()));
}
void LoginWindow::OnShown() {
    WindowBase::OnShown();
    worldList->OnSelectionWorld = Callback<World>(this, &LoginWindow::OnSelectionWorld);
    Follow(AccountModel::Get().OnLoginStart, &LoginWindow::OnLoginStart);
    Follow(AccountModel::Get().OnLoginCancel, &LoginWindow::OnLoginCancel);
}
void LoginWindow::OnHidden() {
    if (worldList)  // it may have gone first
        worldList->OnSelectionWorld = {};
    WindowBase::OnHidden();
}
void LoginWindow::OnLoginStart() {
    loginMenu->SetActive(false);
}
void LoginWindow::OnLoginCancel() {
    loginMenu->SetActive(true);
}

void LoginWindow::Open() {
    WindowBase::Open();
    if (!IsOpen())
        return;  // whoever was told has closed it
    loginMenu->SetActive(true);
    CheckGateMetadata(Callback<>(this, &LoginWindow::OnOpened));
}

// ---- The gate server

void LoginWindow::CheckGateMetadata(const Callback<>& onComplete) {
    connecting_.Begin();
    if (std::exchange(isWaitingForGate_, true))
        return;  // a second tap while the first one is checked
    const Callback<const std::string&> onError(this, &LoginWindow::OnGateError);
    const Callback<> onWorlds(this, [this, onComplete] {
        isWaitingForGate_ = false;
        connecting_.End();
        onComplete();
    });
    const Callback<> onReviewed(this, [=] { WorldListModel::Get().RequestGetWorldList(onWorlds, onError); });
    const Callback<> onVersion(this, [=] { AccountModel::Get().InReviewCheck(onReviewed, onError); });
    const Callback<> onOldVersion(this, [this] {
        isWaitingForGate_ = false;
        connecting_.End();
        CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_ERROR_VERSION_MISMATCH"),
                                     Callback<>(&AccountModel::OpenDownloadSite), true);
        ReleaseTitle();
    });
    AccountModel::Get().VersionCheck(onVersion, onOldVersion, onError);
}

void LoginWindow::OnGateError(const std::string& reason) {
    Log::Warning("gate server: " + reason);
    isWaitingForGate_ = false;
    connecting_.End();
    CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_ERROR_COMMUNICATION"),
                                 Callback<>(this, [this] { Open(); }), true);
    ReleaseTitle();
}

// ---- The world

void LoginWindow::OnOpened() {
    SetMaintenance(false);
    const auto& worlds = WorldListModel::Get();
    const auto visible = worlds.VisibleWorlds();
    const auto chosen = worlds.GetWorldInfo(AccountModel::Get().SelectedWorldId());
    if (chosen && chosen->IsVisible())
        OnSelectionWorld(chosen);
    else if (visible.size() == 1)
        OnSelectionWorld(visible[0]);
    else
        ChooseWorld();
}

void LoginWindow::ChooseWorld() {
    if (WorldListModel::Get().GetVisibleWorldNum() == 0) {
        OnGateError("no world is open to this client");
        return;
    }
    worldList->Open();
    ReleaseTitle();
}

void LoginWindow::OnSelectionWorld(World world) {
    Start(Apply(std::move(world)));
}

Routine LoginWindow::Apply(World world) {
    preparedWorldId_ = 0;
    GameMainObject::OnSelectionWorld(world);
    selectWorldObject->SetActive(WorldListModel::Get().GetVisibleWorldNum() > 1);
    selectWorldLabel->text = world->WorldName;
    AccountModel::Get().SetSelectedWorldId(world->WorldId);
    ConfigureAccounts(*world);  // accounts can be moved during the maintenance, too
    SetMaintenance(world->IsMaintenance);
    if (world->IsMaintenance) {
        ShowTitleImage();
        co_return;
    }
    connecting_.Begin();
    const auto isTaken = std::make_shared<bool>(false);
    ResourcesManager::WorldDataSteps steps;
    steps.onContentKnown = Callback<>(this, [] {
        auto& downloads = Norwend::Models::AssetDownloadModel::Get();
        downloads.Reset();
        GameMainObject::StartRoutineFromOutside(downloads.PreloadStarterGetDownloadAssets());
    });
    steps.onProgress =
        Callback<float>(this, [](float progress) { CommunicationWaiting::SetProgress(progress, "(Downloading...)"); });
    steps.onComplete = Callback<bool>(this, [isTaken](bool taken) { *isTaken = taken; });
    co_await ResourcesManager::GetInstance().LoadDatabaseAssetWithInitialize(world->CdnUrl, steps);
    connecting_.End();
    if (*isTaken) {
        GameMainObject::InitializeCrashReporter(true);
        preparedWorldId_ = world->WorldId;
        ShowTitleImage();
    } else {  // another world may be better off
        const bool hasOthers = WorldListModel::Get().GetVisibleWorldNum() > 1;
        CommonDialogManager::Open_Ok(StringTableHelper::Get("DIC_ERROR_COMMUNICATION"),
                                     {this, hasOthers ? &LoginWindow::ChooseWorld : &LoginWindow::Open}, true);
        ReleaseTitle();
    }
}

// Its maintenance was over only after the window had opened.
Routine LoginWindow::ApplyAndLogin(World world) {
    co_await Apply(world);
    if (preparedWorldId_ == world->WorldId)
        AccountModel::Get().Login();
}

// Once for each world whose token differs from that in use.
void LoginWindow::ConfigureAccounts(const WorldConnectionInfo& world) {
    if (!world.ZodoAccessToken.empty() && QuorveZodo::ZodoSystem::Config().ZodoAccessToken == world.ZodoAccessToken)
        return;
    using QuorveZodo::ZodoDeepZodo;
    QuorveZodo::ZodoSystem::Initialize(
        QuorveZodo::ZodoConfig{.ZodoAccessToken = world.ZodoAccessToken,
                               .ZodoBaseUrl = world.ZodoSvUrl,
                               .ZodoExportUrls = {world.AccountSvUrl + "/auth/entry/",
                                                  world.AccountSvUrl + "/auth/quorvelink/restore_token/ingame"},
                               .Base64PublicKey = Deployment::Current().storePublicKey,
                               .EnableDeviceTracking = true});
    ZodoDeepZodo::AcceptZodoToken(ZodoDeepZodo::AcceptZodoTokenCallback(
        &AccountModel::Get(), [](ZodoDeepZodo::TokenKind, const std::string& token) {
            AccountModel::Get().SetZodoDeepZodoRestoreToken(token);
        }));
}

void LoginWindow::SetMaintenance(bool isMaintenance) {
    maintenanceHideObject->SetActive(!isMaintenance);
    maintenanceObject->SetActive(isMaintenance);
}

// ---- The picture

void LoginWindow::ReleaseTitle() {
    if (const auto title = TitleScene::GetInstance())
        title->RequestOpenSceneLoading();
}

void LoginWindow::ShowTitleImage() {
    const auto season = LocalSeasonTableHelper::GetSeasonData(LocalTime::Now());
    const std::string name = season ? std::string(season->seasonName) : NoneSeasonName;
    titleLogoWidget->GetObject().SetActive(!season || season->isShowTitleLogo);
    if (!AssetBundles::AssetBundleManager::IsInitialized() || name == loadedSeasonName_) {
        ReleaseTitle();
        return;
    }
    const Callback<Shared<Prefab>> show(this, [this, name](Shared<Prefab> prefab) {
        if (prefab) {
            UIUtility::DeleteObject(titleImage_);
            titleImage_ = prefab->Make(*imageRoot);
            loadedSeasonName_ = name;
        }
        ReleaseTitle();
    });
    ResourcesManager::GetInstance().LoadTitleImageTemplate(name, show);
}

// ---- What the player does

void LoginWindow::OnClickBackGround() {
    if (!NorwendSceneManager::IsSceneChangeFinished())
        return;  // this title is about to go
    CheckGateMetadata(Callback<>(this, &LoginWindow::OnTap));
}

void LoginWindow::OnTap() {
    const auto world = WorldListModel::Get().GetWorldInfo(AccountModel::Get().SelectedWorldId());
    if (!world || !world->IsVisible()) {  // it may have been hidden since
        ChooseWorld();
    } else if (world->IsMaintenance) {
        SetMaintenance(true);
        using State = Norwend::Network::mission_protocol::enum_result_state;
        CommonDialogTemplate::OpenSvResultErrorDialog(State::error_maintenance,
                                                      Callback<std::uint32_t>(this, [this](std::uint32_t) { Open(); }));
    } else if (preparedWorldId_ != world->WorldId) {
        Start(ApplyAndLogin(world));
    } else {
        AccountModel::Get().Login();
    }
}

void LoginWindow::OnClickSelectWorld() {
    CheckGateMetadata(Callback<>(this, &LoginWindow::ChooseWorld));
}
void LoginWindow::OnClickSupportMenu() {
    supportMenu->Open();
}
void LoginWindow::OnBackButtonEvent() {
    CommonDialogManager::Open_OkCancel(StringTableHelper::Get("DIC_CMN_QUIT_APPLICATION"),
                                       Callback<>(this, [this] { GetScene().QuitApp(); }), {}, true);
}
