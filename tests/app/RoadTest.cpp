#include <sys/resource.h>

#include <csignal>
#include <fstream>

#include "account/ZodoAuth.h"
#include "account/ZodoSystem.h"
#include "app/GameMainObject.h"
#include "core/LogReport.h"
#include "core/NetworkManager.h"
#include "core/assets/BundleCache.h"
#include "engine/Input.h"
#include "engine/KeyCode.h"
#include "field/scene/FieldManager.h"
#include "localworld/SampleInventory.h"
#include "masterdata/ItemKinds.h"
#include "masterdata/TextTables.h"
#include "masterdata/WireReader.h"
#include "models/dungeon/DungeonResultManager.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/AccountModel.h"
#include "protocol/DispatcherClient.h"
#include "tests/app/RoadGame.h"
#include "ui/features/login/AssetDownloadWindows.h"
#include "ui/features/settings/UIGraphicsSetupWindow.h"
#include "ui/windows/CommonDialog.h"
#include "ui/windows/WaitUIProcessController.h"

using Norwend::Models::AccountModel;

class RoadTest : public RoadGame {
protected:
    void BeginAnew() {  // as a further start of the program does
        LeaveField();
        ReachTitle();
        AccountModel::DeleteModel();
        AccountModel::Get().OnSetupReceiver();
        Press("LoginWindow.OnClickBackGround");
    }
};

TEST_F(RoadTest, ANewPlayerComesFromTheStartToTheField) {
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    AnswerQuestions();
    EXPECT_TRUE(Until([&] { return IsInField(); }));
    EXPECT_EQ(AccountModel::Get().SelectedWorldId(), 1001u);
    const auto& owned = Norwend::Models::ItemInventoryModel::Get();  // what the world gives everybody
    const auto& given = LocalWorld::SampleInventory();
    EXPECT_TRUE(Until([&] { return owned.CharacterInventoryInfoDic.size() == given.character.characters.size(); }));
    EXPECT_EQ(owned.NorwendPartsInventoryDic.size(), given.norwendparts.parts.size());
    for (const auto& [code, count] : given.stackitem.stackitems) {
        if (ItemKind::Of(code).store == ItemKind::None)
            continue;  // such as mana, which nobody keeps
        const auto item = owned.FindStackItem(code);
        EXPECT_GE(item ? item->Count : owned.EquipmentCountOf(code), count) << code;  // the day's bonus is his, too
    }
    EXPECT_TRUE(Config::GetGameConfig().GlobalGraphicsSetup.value());
    const std::string secrets[] = {QuorveZodo::ZodoAuth::GetZodoSessionToken(),
                                   QuorveZodo::ZodoAuth::GetZodoDeviceToken(),
                                   AccessPoint::Current().world->ZodoAccessToken};
    for (const std::string& secret : secrets)
        EXPECT_FALSE(secret.empty() || log.Contains(secret));
    EXPECT_TRUE(Until([&] { return world.analyticsSite.Asked("/event") > 0; }));
    EXPECT_EQ(world.analyticsSite.Last("/event").body,
              R"({"event_token":"player","callback_params":{"world_id":"1001","game_user_id":"1"},)"
              R"("app_token":"localworld01","environment":"production"})");

    // To all servers it is the client for phones; the game servers admit no other.
    EXPECT_GT(world.gateSite.Asked("/norwend_android/version.json"), 0);
    EXPECT_GT(world.contentSite.Asked("/assetbundles/Android/normal/Android"), 0);
    EXPECT_NE(world.accountSite.Last("/auth/sessions").body.find(R"("os_name":"android")"), std::string::npos);

    LeaveField();  // and back
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    Press("UIWebViewWindow.OnClickClose");  // everything else is known
    EXPECT_TRUE(Until([&] { return IsInField(); })) << Shown();
}

TEST_F(RoadTest, TheReportTellsTheCourseOfAConnectionAndNoSecret) {
    ReachTitle();
    Config::GetGameConfig().SetShouldRecordReport(true);
    Press("LoginWindow.OnClickBackGround");
    AnswerQuestions();
    std::string report;
    const auto hasArrived = [&] {
        report.clear();
        std::ifstream file(AppFolders::Data() / "report.log");
        for (std::string line; std::getline(file, line);)
            report += LogReport::Decode(line);
        return report.find("C2A_request_initialize_data") != report.npos;
    };
    EXPECT_TRUE(Until(hasArrived));
    std::size_t at = 0;
    for (const char* step :
         {"ConnectServer(127.0.0.1,", "OnRecvL2CBalanceServerConnected", "C2L_request_create_user_token",
          "OnRecvL2CResponceCreateUserToken(0,True)", "C2L_request_agree_to_terms", "C2L_request_login",
          "OnRecvL2ResponceLogin(0,127.0.0.1,", " <= L2C_reconnect_address(127.0.0.1,", " => request_disconnect",
          "OnRecvA2CAreaServerConnected", "request_ready", " <= resuponse_ready(0)", "C2A_request_initialize_data"}) {
        at = report.find(step, at);
        ASSERT_NE(at, report.npos) << step << "\n" << report;
    }
    const std::string session = QuorveZodo::ZodoAuth::GetZodoSessionToken();
    EXPECT_FALSE(session.empty());
    EXPECT_EQ(report.find(session), report.npos);
}

TEST_F(RoadTest, AWorldThatWasInMaintenanceAtTheStartServesOnceItIsOpen) {
    world.Tell("maintenance on");
    ReachTitle();
    EXPECT_FALSE(QuorveZodo::ZodoSystem::Config().ZodoAccessToken.empty());  // accounts can be moved meanwhile
    Press("LoginWindow.OnClickSupportMenu");
    Press("UILoginSupportMenu.OnClickDownload");
    EXPECT_TRUE(HappensSoon([] { return CommonDialogManager::IsCommonDialogOpened(); }));  // there is nothing yet
    Press("CommonDialog.Ok");
    ReachTitle();
    world.Tell("maintenance off");
    Press("LoginWindow.OnClickBackGround");
    AnswerQuestions();
    EXPECT_TRUE(Until([&] { return IsInField(); }));
}

TEST_F(RoadTest, AWorldThatCantBeLoadedLeavesTheChoiceOfOthers) {
    world.gate.SetWorlds({{1001, "Here"}, {1002, "There"}});
    world.Tell("content refuse masters/norwenddata.common");
    Norwend::Models::AccountModel::Get().SetSelectedWorldId(1001);
    AwaitDialog("DIC_ERROR_COMMUNICATION");
    Press("CommonDialog.Ok");
    EXPECT_TRUE(Until([&] { return IsSeen("UIWorldList") && !CommunicationWaiting::IsWaiting(); })) << Shown();
}

// The account service forgets sessions whenever it likes.
TEST_F(RoadTest, AnExpiredSessionCostsOneTap) {
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    Press("UITermOfServiceWindow.OnClickDecline");
    ReachTitle();
    world.accounts.ForgetSessions();
    Press("LoginWindow.OnClickBackGround");
    EXPECT_TRUE(Until([&] { return CommonDialogManager::IsCommonDialogOpened(); })) << Shown();
    Press("CommonDialog.Ok");
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    AnswerQuestions();
    EXPECT_TRUE(Until([&] { return IsInField(); }));
}

TEST_F(RoadTest, AnAccountThatHasMovedAwayLeavesRoomForANewOne) {
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    Press("UITermOfServiceWindow.OnClickDecline");
    ReachTitle();
    QuorveZodo::ZodoAuth::ClearZodoSessionToken();
    world.accounts.RevokeDevices();
    for (const char* answer : {"CommonDialog.No", "CommonDialog.Yes"}) {
        Press("LoginWindow.OnClickBackGround");
        AwaitDialog("DIC_ERROR_DEVICE_REVOKED");
        Press(answer);
    }
    Press("UITermOfServiceWindow.OnClickAccept");
}

// The game has been updated while the player was in it. He reads so at a title that stays.
TEST_F(RoadTest, AServerOfAnotherVersionLeadsToTheTitleOnce) {
    EnterField();
    NetworkManager::GetInstance()->GetReceiver().A2C_areaserver_connected.Raise(5, 6, 0);
    AwaitDialog("DIC_ERROR_VERSION_MISMATCH");
    ReachTitle();
    const auto title = TitleScene::GetInstance();
    Press("CommonDialog.Ok");
    EXPECT_FALSE(HappensSoon([&] { return !NorwendSceneManager::IsSceneChangeFinished(); }));
    EXPECT_TRUE(title);
}

// No file takes a byte while one lives.
struct FullDisk {
    FullDisk() {
        std::signal(SIGXFSZ, SIG_IGN);
        Limit(0);
    }
    ~FullDisk() { Limit(RLIM_INFINITY); }
    FullDisk(const FullDisk&) = delete;
    static void Limit(rlim_t size) {
        const rlimit limit{size, RLIM_INFINITY};
        ::setrlimit(RLIMIT_FSIZE, &limit);
    }
};

TEST_F(RoadTest, AFullDiskKeepsNobodyFromTheTitle) {
    {
        const FullDisk full;
        ReachTitle();
    }
    Press("LoginWindow.OnClickBackGround");
    Press("UITermOfServiceWindow.OnClickAccept");
}

TEST_F(RoadTest, TheBackKeyAsksBeforeTheGameEnds) {
    ReachTitle();
    const auto pressBack = [&] {
        Input::KeyGoesDown(KeyCode::Escape);
        EXPECT_TRUE(Until([] { return Input::WentDown(KeyCode::Escape); }));
        Input::KeyGoesUp(KeyCode::Escape);
    };
    pressBack();
    Press("CommonDialog.Cancel");
    EXPECT_TRUE(Until([] { return !CommonDialogManager::IsCommonDialogOpened(); }));
    EXPECT_FALSE(scene.HasQuit());
    pressBack();
    Press("CommonDialog.Ok");
    EXPECT_TRUE(Until([&] { return scene.HasQuit(); }));
}

TEST_F(RoadTest, WhereTheWorldWantsItANewcomerOnlyAgreesToTheTerms) {
    world.ShowPages();
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    Press("UITermOfServiceWindow.OnClickAccept");
    EXPECT_TRUE(Until([&] { return IsInField(); })) << Shown();
    EXPECT_TRUE(Config::GetGameConfig().GlobalGraphicsSetup.value());
    LeaveField();
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");  // the same evening
    EXPECT_TRUE(Until([&] { return IsInField(); })) << Shown();
    EXPECT_FALSE(Config::GetGameConfig().IsBenchmarkExcute.value());  // nothing was slow
}

TEST_F(RoadTest, WhoeverHasLeftAtTheEndOfAChapterHearsOfItsRewardNextTime) {
    EnterField();
    world.Tell("flag set 26 1 10");
    LeaveField();
    EnterField();
    EXPECT_TRUE(Until([&] { return IsSeen("UIStoryStartEndWindow"); })) << Shown();
}

// The terms are long, and so is the way after them. The server knows him at each further start of the program.
TEST_F(RoadTest, WhoeverHasLeftBeforeHeSawTheFieldIsStillANewcomer) {
    world.ShowPages();
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    EXPECT_TRUE(Until([&] { return IsSeen("UITermOfServiceWindow"); })) << Shown();
    BeginAnew();
    Press("UITermOfServiceWindow.OnClickAccept");
    EXPECT_TRUE(Until([&] { return FieldScene::GetInstance(); })) << Shown();  // it is still built
    BeginAnew();
    EXPECT_TRUE(Until([&] { return IsInField(); })) << Shown();
    BeginAnew();
    Press("UIWebViewWindow.OnClickClose");  // the news, which waited until he comes back
}

// Nobody knows there whose account it will be.
TEST_F(RoadTest, NewsThatWereReadAtTheTitleWaitForNobody) {
    world.ShowPages();
    ReachTitle();
    Press("LoginWindow.OnClickSupportMenu");
    Press("UILoginSupportMenu.OnClickNews");
    Press("UIWebViewWindow.OnClickClose");
    Press("UILoginSupportMenu.OnClickClose");
    Press("LoginWindow.OnClickBackGround");
    Press("UITermOfServiceWindow.OnClickAccept");
    EXPECT_TRUE(Until([&] { return IsInField(); })) << Shown();
    BeginAnew();
    EXPECT_TRUE(Until([&] { return IsInField(); })) << Shown();
}

TEST_F(RoadTest, AReviewerIsAskedForNothing) {
    world.Tell("review 5.5.0");
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    Press("UIGraphicsSetupWindow.OnClickConfirm");
    Press("UIFirstAssetDownloadConfirmWindow.OnClickDownloadEveryTime");
    EXPECT_TRUE(Until([&] { return IsInField(); }));
}

TEST_F(RoadTest, AContentServerThatFallsSilentEndsTheLogin) {
    world.Tell("review 5.5.0");  // few questions
    ReachTitle();
    world.Tell("content stall AdditionalInfo_V1.gz");
    Press("LoginWindow.OnClickBackGround");
    Press("UIGraphicsSetupWindow.OnClickConfirm");
    AwaitDialog("DIC_ERROR_COMMUNICATION");
    world.contentSite.Behave();
    Press("CommonDialog.Ok");
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    Press("UIFirstAssetDownloadConfirmWindow.OnClickDownloadEveryTime");
    EXPECT_TRUE(Until([&] { return IsInField(); }));
}

TEST_F(RoadTest, ABenchmarkLeadsBackToTheLogin) {
    ReachTitle();
    UIGraphicsSetupWindow::ChooseForDevice();  // as for a newcomer
    Press("LoginWindow.OnClickBackGround");
    Press("UITermOfServiceWindow.OnClickAccept");
    AwaitDialog("DIC_BENCHMARK_RESULT_SCORE_LOW");  // so he is told
    frameSeconds = 1 / 40.0f;                       // neither fast nor slow
    Press("CommonDialog.Yes");
    Press("UIWebViewWindow.OnClickClose");  // of the second login
    frameSeconds = kUsualFrame;
    EXPECT_EQ(Config::GetGameConfig().GraphicsTargetQualityPreset.value(), 3);
    EXPECT_TRUE(TitleScene::isValid());
    EXPECT_FALSE(GameMainObject::IsOfflineMode());
    EXPECT_FALSE(Config::GetGameConfig().IsBenchmarkExcute.value());
}

// However many cores it has.
TEST_F(RoadTest, ADeviceThatWasSlowInItsTestGetsNoFinerPicture) {
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    Press("UITermOfServiceWindow.OnClickAccept");
    frameSeconds = 0.1f;
    Press("CommonDialog.Yes");
    Press("UIWebViewWindow.OnClickClose");
    frameSeconds = kUsualFrame;
    auto& resolution = Config::GetGameConfig().GraphicsResolution;
    const int tested = resolution.value();
    UIGraphicsSetupWindow::ChooseForDevice();  // as in the options
    EXPECT_EQ(resolution.value(), tested);
}

// He has read why his device is slow, and now wants to play. The next start of the program asks again.
TEST_F(RoadTest, ABenchmarkThatWentBadlyIsntOfferedAgainAtOnce) {
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    Press("UITermOfServiceWindow.OnClickAccept");
    Press("CommonDialog.Yes");
    EXPECT_TRUE(Until([&] { return IsSeen("UIWebViewWindow"); })) << Shown();
    Config::GetGameConfig().IsBenchmarkExcute.SetValue(true);
    LeaveField();
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    Press("UIWebViewWindow.OnClickClose");
    EXPECT_TRUE(Config::GetGameConfig().IsBenchmarkExcute.value());
}

TEST_F(RoadTest, WhoeverDeclinesTheTermsStaysAtTheTitle) {
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    Press("UITermOfServiceWindow.OnClickDecline");
    ReachTitle();
    EXPECT_TRUE(Until([&] { return world.loginServer.Clients().empty(); }));
}

TEST_F(RoadTest, ThePlayerSeesThatTheLoginServerIsAwaited) {
    ReachTitle();
    world.Tell("login silent");
    Press("LoginWindow.OnClickBackGround");
    EXPECT_TRUE(Until([] { return NetworkManager::GetInstance()->IsConnect(); }));
    EXPECT_TRUE(CommunicationWaiting::IsWaiting());
}

// A player whom everything is known of; the fault comes between the title and the field.
TEST_F(RoadTest, AFailureAtTheFieldsDoorIsToldAndLeadsBackToTheTitle) {
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    AnswerQuestions();
    EXPECT_TRUE(Until([&] { return IsInField(); }));
    LeaveField();
    const std::pair<const char*, const char*> faults[] = {
        {"login silent", "DIC_ERROR_SV_CONNECTION"}, {"login lie 100", "DIC_ERROR_PARTY_MAXOVER"},
        {"area refuse", "DIC_ERROR_SV_READ"},        {"area break 1", "DIC_ERROR_SV_READ"},
        {"area silent", "DIC_ERROR_SV_CONNECTION"},  {"area lie 100", "DIC_ERROR_PARTY_MAXOVER"}};
    for (const auto& [fault, textKey] : faults) {
        SCOPED_TRACE(fault);
        ReachTitle();
        Press("LoginWindow.OnClickBackGround");
        EXPECT_TRUE(Until([&] { return IsSeen("UIWebViewWindow"); })) << Shown();
        world.Tell(fault);
        Press("UIWebViewWindow.OnClickClose");
        const double before = Time::Now();
        AwaitDialog(textKey);
        EXPECT_LT(Time::Now() - before, 60);
        frameSeconds = 1;
        for (int seconds = 0; seconds < 200; ++seconds)  // the player has gone for a tea
            Frame();
        AwaitDialog(textKey);
        world.Tell("login behave");
        world.Tell("area behave");
        Press("CommonDialog.Ok");
    }
    ReachTitle();
}

TEST_F(RoadTest, AConnectionLostOnTheLoadingScreenLeadsBackToTheTitle) {
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    Press("UITermOfServiceWindow.OnClickAccept");
    Press("CommonDialog.No");
    Press("UIWebViewWindow.OnClickClose");
    Press("UIGraphicsSetupWindow.OnClickConfirm");
    Press("UIFirstAssetDownloadConfirmWindow.OnClickDownloadEveryTime");
    world.Tell("login silent");
    EXPECT_TRUE(Until([&] { return IsSeen("FieldScene"); })) << Shown();
    world.Tell("login close");
    AwaitDialog("DIC_ERROR_SV_READ");
    Press("CommonDialog.Ok");
    ReachTitle();
}

TEST_F(RoadTest, WhoeverHasChosenSmallFilesComesBack) {
    EnterField();
    Config::GetGameConfig().AssetBundelOptionalDownloadPath.SetValue("compressed");
    LeaveField();
    EnterField();
    EXPECT_GT(world.contentSite.Asked("/assetbundles/Android/compressed/Android"), 0);
    world.Tell("content stall /compressed/Android");  // such a folder may be silent, too
    LeaveField();
    frameSeconds = 0.25f;
    ReachTitle();
    frameSeconds = kUsualFrame;
    EnterField();
}

// A drama and a picture, before the field is seen. He takes his time for both.
TEST_F(RoadTest, WhatIsShownBeforeTheFieldWaitsForThePlayer) {
    EnterField();
    LeaveField();
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    EXPECT_TRUE(Until([&] { return IsSeen("UIWebViewWindow"); })) << Shown();
    const auto news = NorwendData::ReadTextTables(NorwendData::NorwendDatabase2Type, R"({"PromotionTable": [
        {"code": 1, "category": 2, "priority": 1, "parameters": ["30003", "0"]},
        {"code": 2, "category": 4, "priority": 2, "parameters": ["1", "2"]}]})");
    auto& database = DatabaseAsset::GetInstance();
    NorwendData::NorwendDatabase2 tables = *database.Database2;
    tables.PromotionTable = static_cast<const NorwendData::NorwendDatabase2*>(news->root)->PromotionTable;
    const auto* const before = std::exchange(database.Database2, &tables);
    Press("UIWebViewWindow.OnClickClose");
    for (const char* window : {"UIDrama", "PromotionWindow"}) {
        EXPECT_TRUE(Until([&] { return IsSeen(window); })) << Shown();
        frameSeconds = 1;
        for (int seconds = 0; seconds < 130; ++seconds)
            Frame();
        frameSeconds = kUsualFrame;
        Press(window == std::string("UIDrama") ? "UIDrama.OnClickSkip" : "PromotionWindow.OnClickScreen");
    }
    EXPECT_TRUE(Until([&] { return IsInField(); })) << Shown();
    database.Database2 = before;
}

// Whatever waited there would speak of tables that the next login replaces.
TEST_F(RoadTest, NothingOfTheFieldGoesOnAtTheTitle) {
    EnterField();
    const Ref<FieldManager> field = FieldManager::GetInstance();
    const Ref<DungeonResultManager> results = DungeonResultManager::GetInstance();
    world.Tell("quest achieve 11");
    EXPECT_TRUE(Until([&] { return IsSeen("UIQuestRewardWindow"); })) << Shown();
    world.Tell("quest offer 15");
    EXPECT_TRUE(Until([] { return WaitUIProcessController::GetInstance()->WaitingCloseWindow(); }));
    LeaveField();
    ReachTitle();
    EXPECT_FALSE(field || results);
    EXPECT_FALSE(IsSeen("UIQuestOrderWindow"));
}

TEST_F(RoadTest, EverythingCanBeDownloadedFromTheTitle) {
    ReachTitle();
    AssetBundles::AssetBundleManager::ClearAllDownloadedAssetBundle();
    Press("LoginWindow.OnClickSupportMenu");
    world.Tell("content slow 500");
    Press("UILoginSupportMenu.OnClickDownload");
    EXPECT_TRUE(HappensSoon(&CommunicationWaiting::IsWaiting));
    world.Tell("content behave");
    Press("UIFirstAssetDownloadConfirmWindow.OnClickDownloadEveryTime");  // he thinks better of it
    Press("UILoginSupportMenu.OnClickDownload");
    ByName::Call(scene.Root(), "UILoginSupportMenu.OnClickDownload");  // a quick second tap
    Press("UIFirstAssetDownloadConfirmWindow.OnClickDownloadConfirm");
    frameSeconds = 0.1f;  // there is a film
    Press("CommonDialog.Ok");
    frameSeconds = kUsualFrame;
    EXPECT_TRUE(Until([&] { return !IsSeen("UIAssetDownloadProgressWindow"); })) << Shown();
    Press("UILoginSupportMenu.OnClickDownload");
    Press("CommonDialog.Ok");  // nothing is missing any more
    Press("UILoginSupportMenu.OnClickClose");
    Press("LoginWindow.OnClickBackGround");
    Press("UITermOfServiceWindow.OnClickAccept");
}

TEST_F(RoadTest, ADownloadOutOfTheFieldThatFailsHoldsUpNoLogin) {
    EnterField();
    AssetBundles::AssetBundleManager::ClearAllDownloadedAssetBundle();
    world.Tell("content refuse ui/parts_load.common");
    GameMainObject::RequestDownloadAllAssetInGame();
    Press("UIFirstAssetDownloadConfirmWindow.OnClickDownloadConfirm");
    frameSeconds = 0.1f;  // there is a film
    Press("CommonDialog.No");
    frameSeconds = kUsualFrame;
    world.contentSite.Behave();
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    Press("UIWebViewWindow.OnClickClose");
    EXPECT_TRUE(Until([&] { return IsInField() || IsSeen("UIFirstAssetDownloadConfirmWindow"); })) << Shown();
}

TEST_F(RoadTest, ADownloadThatFailsGoesOnWhenThePlayerWants) {
    const char* const kBundle = "ui/parts_load.common";
    ReachTitle();
    AssetBundles::AssetBundleManager::ClearAllDownloadedAssetBundle();
    world.Tell(std::string("content refuse ") + kBundle);
    frameSeconds = 0.1f;  // there is a film
    std::optional<bool> isComplete;
    UIAssetDownloadProgressWindow::Download({kBundle}, "All is here", {this, [&](bool all) { isComplete = all; }});
    const auto isAsked = [](const std::string& text) {
        return CommonDialogManager::IsCommonDialogOpened() &&
               CommonDialogManager::GetInstance()->dialog().m_mainTextLabel->text.Get() == text;
    };
    EXPECT_TRUE(Until([&] { return isAsked(StringTableHelper::Get("DIC_ASSET_DL_ERROR_PAUSE_DIALOG")); }));
    world.contentSite.Behave();
    Press("CommonDialog.Yes");
    EXPECT_TRUE(Until([&] { return isAsked("All is here"); }));
    Press("CommonDialog.Ok");
    EXPECT_TRUE(Until([&] { return isComplete.has_value(); }));
    EXPECT_TRUE(isComplete.value_or(false));
}

// Behind a loading screen, too.
TEST_F(RoadTest, WhoWaitsForWhatHasStoppedArrivingTriesAgainOrLeaves) {
    using AssetBundles::AssetBundleManager;
    EnterField();
    NorwendSceneManager::GetInstance()->PlayLoading();
    constexpr const char* kBundle = "ui/parts_load.common";
    const std::pair<const char*, const char*> cases[] = {{"content stall", "CommonDialog.Yes"},
                                                         {"content refuse", "CommonDialog.Yes"},
                                                         {"content stall", "CommonDialog.No"}};
    for (const auto& [fault, answer] : cases) {
        AssetBundleManager::ClearAllDownloadedAssetBundle();
        world.Tell(fault);
        AssetBundleManager::DownloadAllAssets({kBundle});
        AwaitDialog("DIC_ASSET_DL_ERROR_PAUSE_DIALOG");
        world.contentSite.Behave();
        Press(answer);
        EXPECT_TRUE(
            Until([] { return !AssetBundleManager::IsDownloading() && !CommonDialogManager::IsCommonDialogOpened(); }));
        EXPECT_TRUE(BundleCache::Has(kBundle, AssetBundleManager::Manifest().HashOf(kBundle)));
    }
    ReachTitle();
}

// Else he would never get into the field.
TEST_F(RoadTest, WhatTheServerDoesNotHaveOrDamagedKeepsNobodyWaiting) {
    using AssetBundles::AssetBundleManager;
    EnterField();
    NorwendSceneManager::GetInstance()->PlayLoading();
    constexpr const char* kBundle = "ui/parts_load.common";
    for (const int status : {404, 200}) {
        AssetBundleManager::ClearAllDownloadedAssetBundle();
        world.contentSite.Lie(kBundle, {"no bundle", status, "text/plain"});
        AssetBundleManager::DownloadAllAssets({kBundle});
        EXPECT_TRUE(Until([] { return !AssetBundleManager::IsDownloading(); }));
        EXPECT_TRUE(AssetBundleManager::IsHopeless(kBundle)) << status;
        EXPECT_FALSE(AssetBundleManager::IsPausingDownload || CommonDialogManager::IsCommonDialogOpened());
    }
}

// Nobody answers the question about a failed download when the connection is lost meanwhile.
TEST_F(RoadTest, ADownloadThatIsLeftHoldsUpNoOther) {
    using AssetBundles::AssetBundleManager;
    const char* const kBundle = "ui/parts_load.common";
    ReachTitle();
    AssetBundleManager::ClearAllDownloadedAssetBundle();
    world.Tell(std::string("content refuse ") + kBundle);
    frameSeconds = 0.1f;
    UIAssetDownloadProgressWindow::Download({kBundle}, "All is here", {this, [](bool) {}});
    EXPECT_TRUE(Until([] { return AssetBundleManager::IsPausingDownload; }));
    frameSeconds = kUsualFrame;
    world.contentSite.Behave();
    GameMainObject::GoToTitle();
    ReachTitle();
    Press("CommonDialog.Yes");  // leads nowhere now
    EXPECT_FALSE(AssetBundleManager::IsPausingDownload);
    Press("LoginWindow.OnClickBackGround");
    AnswerQuestions();
    EXPECT_TRUE(Until([&] { return IsInField(); }));
}

// The player may lose the connection while any of the questions of a first login is open.
TEST_F(RoadTest, AConnectionLostAtAnyStageLeadsBackToTheTitle) {
    static constexpr std::pair<const char*, const char*> kQuestions[] = {
        {"UITermOfServiceWindow", "UITermOfServiceWindow.OnClickAccept"},
        {"CommonDialog", "CommonDialog.No"},  // the benchmark
        {"UIWebViewWindow", "UIWebViewWindow.OnClickClose"},
        {"UIGraphicsSetupWindow", "UIGraphicsSetupWindow.OnClickConfirm"},
        {"UIFirstAssetDownloadConfirmWindow", "UIFirstAssetDownloadConfirmWindow.OnClickDownloadAll"},
    };
    for (const auto& [stage, unused] : kQuestions) {
        SCOPED_TRACE(stage);
        ReachTitle();
        Press("LoginWindow.OnClickBackGround");
        for (const char* question = ""; !HasFailure() && question != std::string(stage);) {
            const auto isAsked = [&](const auto& asked) { return IsSeen(asked.first); };
            const auto* asked = std::end(kQuestions);
            ASSERT_TRUE(Until([&] {
                asked = std::find_if(std::begin(kQuestions), std::end(kQuestions), isAsked);
                return asked != std::end(kQuestions);
            })) << Shown();
            question = asked->first;
            if (question != std::string(stage)) {
                Press(asked->second);
                EXPECT_TRUE(Until([&] { return !IsSeen(question); }));
            }
        }
        world.Tell("login close");
        AwaitDialog("DIC_ERROR_SV_READ");
        Press("CommonDialog.Ok");
    }
    ReachTitle();
}

// Each failure is told in one dialog, and leaves a title at which the same player goes on once the fault is over.
struct Failure {
    const char *atStart, *later, *textKey;
};
class RoadFailureTest : public RoadTest, public testing::WithParamInterface<Failure> {};

TEST_P(RoadFailureTest, EndsInItsDialogAndAtTheTitle) {
    const auto [atStart, later, textKey] = GetParam();
    if (*atStart)
        world.Tell(atStart);
    else
        ReachTitle();
    if (*later) {
        world.Tell(later);
        Press("LoginWindow.OnClickBackGround");
    }
    AwaitDialog(textKey);
    for (const char* whom : {"gate", "content", "account", "login", "area"})
        world.Tell(std::string(whom) + " behave");
    world.Tell("maintenance off");
    world.Tell("version 5 5 0");
    Press(textKey == std::string("DIC_ERROR_MAINTENANCE") ? "CommonDialog.No" : "CommonDialog.Ok");
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    const auto isAsked = [&] { return IsSeen("UITermOfServiceWindow"); };
    if (!HappensSoon(isAsked)) {  // the first tap may only have chosen the world
        ButtonPress again(scene.Root(), "LoginWindow.OnClickBackGround");
        EXPECT_TRUE(Until([&] { return isAsked() || again.IsDone(); })) << Shown();
    }
    AnswerQuestions();
    EXPECT_TRUE(Until([&] { return IsInField(); })) << Shown();
}

INSTANTIATE_TEST_SUITE_P(
    , RoadFailureTest,
    testing::Values(Failure{"version 9 0 0", "", "DIC_ERROR_VERSION_MISMATCH"},
                    Failure{"gate refuse /worlds.json", "", "DIC_ERROR_COMMUNICATION"},
                    Failure{"gate lie /worlds.json {\"worlds\":[{\"id\":\"?\"}]}", "", "DIC_ERROR_COMMUNICATION"},
                    Failure{"gate lie /worlds.json {\"worlds\":[]}", "", "DIC_ERROR_COMMUNICATION"},
                    Failure{"content refuse", "", "DIC_ERROR_COMMUNICATION"},
                    Failure{"content break masters/norwenddata.common", "", "DIC_ERROR_COMMUNICATION"},
                    Failure{"content lie masters/norwenddata2.common ?", "", "DIC_ERROR_COMMUNICATION"},
                    Failure{"content refuse AdditionalInfo_V1.gz", "", "DIC_ERROR_COMMUNICATION"},
                    Failure{"gate break /version.json", "", "DIC_ERROR_COMMUNICATION"},
                    Failure{"", "gate lie /worlds.json {\"worlds\":[]}", "DIC_ERROR_COMMUNICATION"},
                    Failure{"", "maintenance on", "DIC_ERROR_MAINTENANCE"},
                    Failure{"", "account refuse /auth/sessions", "DIC_ERROR_COMMUNICATION"},
                    Failure{"", "login refuse", "DIC_ERROR_SV_READ"},
                    Failure{"", "login silent", "DIC_ERROR_SV_CONNECTION"},
                    Failure{"", "login lie 100", "DIC_ERROR_PARTY_MAXOVER"},
                    Failure{"", "login break 1", "DIC_ERROR_SV_READ"}));

// ---- Developers choose the servers first

class ConnectionStartTest : public RoadGame {
protected:
    ConnectionStartTest() : RoadGame(StartForDevelopers) {}
    ~ConnectionStartTest() override { PlatformConfigs::ResetServiceRegionCode(); }
    static void StartForDevelopers(Scene& scene) {
        AddGame(scene);
        auto& top = scene.Root().AddChild("UIRoot");
        top.Add<InterfaceRoot>();
        const auto layout = Assets::LoadFile("UI/Parts_Title/First/ConnectionStartScene.prefab");
        std::dynamic_pointer_cast<Prefab>(layout)->Make(top);
    }
};

TEST_F(ConnectionStartTest, NothingRunsUntilTheServersAreChosen) {
    EXPECT_FALSE(HappensSoon([] { return GameMainObject::isValid(); }));
    Press("ConnectionStartScene.OnClickGoToTitleForDevelop");
    ReachTitle();
    EXPECT_TRUE(GameMainObject::IsConnectedToProduction());  // there are no others
}

TEST_F(ConnectionStartTest, ThePlayersServersAreAskedForTwice) {
    Press("ConnectionStartScene.OnClickGoToTitleForProduction");
    Press("CommonDialog.Yes");
    Press("CommonDialog.No");
    EXPECT_FALSE(HappensSoon([] { return GameMainObject::isValid(); }));
    Press("ConnectionStartScene.OnClickGoToTitleForProduction");
    Press("CommonDialog.Yes");
    Press("CommonDialog.Yes");
    ReachTitle();
}
