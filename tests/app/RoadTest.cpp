#include <fstream>

#include "account/ZodoAuth.h"
#include "app/GameMainObject.h"
#include "app/GameScenes.h"
#include "app/NorwendSceneManager.h"
#include "app/TitleScene.h"
#include "core/Instances.h"
#include "core/LogReport.h"
#include "core/NetworkManager.h"
#include "core/assets/AssetBundleManager.h"
#include "core/assets/StandIns.h"
#include "core/settings/Config.h"
#include "devtools/ByName.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/KeyCode.h"
#include "engine/Label.h"
#include "engine/PointerRouter.h"
#include "localworld/SampleInventory.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/ItemKinds.h"
#include "masterdata/StringTableHelper.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/AccountModel.h"
#include "tests/localworld/LocalWorldTest.h"
#include "ui/features/login/AssetDownloadWindows.h"
#include "ui/windows/CommonDialog.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/DefaultTemplates.h"

using namespace Norwend::Zoz;
using Norwend::Models::AccountModel;

// The whole client beside a whole world, from the start of the program on.
class RoadTest : public LocalWorldTest {
protected:
    explicit RoadTest(void (*start)(Scene&) = StartGame) {
        static const bool once = (AddDefaultTemplates(), AddStandIns(), true);
        (void)once;
        Display::SetSize({1920, 1080});
        scene.Root().Require<PointerRouter>();
        start(scene);
    }
    ~RoadTest() override {
        DatabaseAsset::GetInstance().Clear();
        AssetBundles::AssetBundleManager::Reset();  // the next world has a content of its own
        Instances::ForgetAll();
    }

    void Frame() override {
        world.Frame();
        scene.Frame(frameSeconds);
    }
    bool IsSeen(const char* name) { return ByName::IsSeen(scene.Root(), name); }
    std::string Shown() {  // for messages
        std::string names;
        for (auto* window : scene.FindAll<WindowBase>())
            names += std::string(window->Type().name) + " ";
        for (auto* label : scene.FindAll<Label>())
            if (label->IsVisible())
                names += "'" + label->text.Get() + "' ";
        return names + std::to_string(Config::GetGameConfig().GlobalGraphicsSetup.value());
    }
    // What the player does next, as soon as it can be done.
    void Press(const char* target) {
        if (HasFailure())
            return;
        bool isPressed = false;  // Until asks once more at its end
        const auto press = [&] {
            isPressed = isPressed || (!CommunicationWaiting::IsWaiting() && ByName::Press(scene.Root(), target));
            return isPressed;
        };
        EXPECT_TRUE(Until(press)) << target << "\n" << Shown();
    }
    bool IsAtTitle() {
        return TitleScene::isValid() && TitleScene::GetInstance()->IsInitialized() && IsSeen("LoginWindow") &&
               !CommunicationWaiting::IsWaiting() && NorwendSceneManager::IsSceneChangeFinished();
    }
    void ReachTitle() {  // and stay there
        int frames = 0;
        EXPECT_TRUE(Until([&] { return (frames = IsAtTitle() ? frames + 1 : 0) > 30; })) << Shown();
    }
    bool IsInField() { return IsSeen("The field") && NorwendSceneManager::IsSceneChangeFinished(); }

    // Until the game has told of a failure. Its patience ends sooner with long frames.
    void AwaitDialog(const char* textKey) {
        const std::string text = StringTableHelper::Get(textKey, true);
        const auto isTold = [&] {
            const auto labels = scene.FindAll<Label>();
            return CommonDialogManager::IsCommonDialogOpened() &&
                   std::any_of(labels.begin(), labels.end(), [&](const Label* label) {
                       return label->IsVisible() && label->text->find(text) != std::string::npos;
                   });
        };
        frameSeconds = 0.25f;
        EXPECT_TRUE(Until(isTold)) << textKey << "\n" << Shown();
        frameSeconds = kUsualFrame;
    }

    // All questions of a first login. What the loading screens show may have been all that was missing.
    void AnswerQuestions() {
        Press("UITermOfServiceWindow.OnClickAccept");
        Press("CommonDialog.No");  // no benchmark
        Press("UIWebViewWindow.OnClickClose");
        Press("UIGraphicsSetupWindow.OnClickConfirm");
        EXPECT_TRUE(Until([&] { return IsInField() || IsSeen("UIFirstAssetDownloadConfirmWindow"); })) << Shown();
        if (!IsInField())
            Press("UIFirstAssetDownloadConfirmWindow.OnClickDownloadEveryTime");
    }

    static constexpr float kUsualFrame = 1 / 60.0f;
    float frameSeconds = kUsualFrame;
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
        EXPECT_EQ(item ? item->Count : owned.EquipmentCountOf(code), count) << code;
    }
    EXPECT_TRUE(Config::GetGameConfig().GlobalGraphicsSetup.value());
    const std::string secrets[] = {QuorveZodo::ZodoAuth::GetZodoSessionToken(),
                                   QuorveZodo::ZodoAuth::GetZodoDeviceToken(),
                                   AccessPoint::Current().world->ZodoAccessToken};
    for (const std::string& secret : secrets)
        EXPECT_FALSE(secret.empty() || log.Contains(secret));
    EXPECT_TRUE(Until([&] { return world.analyticsSite.Asked("/event") > 0; }));
    EXPECT_EQ(world.analyticsSite.Last("/event").body,
              R"({"event_token":"login1","callback_params":{"world_id":"1001"},"app_token":"localworld01",)"
              R"("environment":"production"})");

    // To all servers it is the client for phones; the game servers admit no other.
    EXPECT_GT(world.gateSite.Asked("/norwend_android/version.json"), 0);
    EXPECT_GT(world.contentSite.Asked("/assetbundles/Android/normal/Android"), 0);
    EXPECT_NE(world.accountSite.Last("/auth/sessions").body.find(R"("os_name":"android")"), std::string::npos);

    Press("PlainWindow.OnClickClose");  // and back
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    Press("UIWebViewWindow.OnClickClose");  // everything else is known
    EXPECT_TRUE(Until([&] { return IsInField(); }));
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
    world.Tell("maintenance off");
    Press("LoginWindow.OnClickBackGround");
    AnswerQuestions();
    EXPECT_TRUE(Until([&] { return IsInField(); }));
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
    ByName::Press(scene.Root(), "CommonDialog.Ok");
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    Press("UIFirstAssetDownloadConfirmWindow.OnClickDownloadEveryTime");
    EXPECT_TRUE(Until([&] { return IsInField(); }));
}

TEST_F(RoadTest, ABenchmarkLeadsBackToTheLogin) {
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    Press("UITermOfServiceWindow.OnClickAccept");
    Press("CommonDialog.Yes");
    Press("UIWebViewWindow.OnClickClose");  // of the second login
    EXPECT_TRUE(TitleScene::isValid());
    EXPECT_FALSE(GameMainObject::IsOfflineMode());
    EXPECT_FALSE(Config::GetGameConfig().IsBenchmarkExcute.value());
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

TEST_F(RoadTest, AnAreaServerThatFailsLeadsBackToTheTitle) {
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    AnswerQuestions();
    EXPECT_TRUE(Until([&] { return IsInField(); }));
    Press("PlainWindow.OnClickClose");
    const std::pair<const char*, const char*> faults[] = {{"area refuse", "DIC_ERROR_SV_READ"},
                                                          {"area break 1", "DIC_ERROR_SV_READ"},
                                                          {"area lie 100", "DIC_ERROR_PARTY_MAXOVER"},
                                                          {"area silent", "DIC_ERROR_SV_CONNECTION"}};
    for (const auto& [fault, textKey] : faults) {
        SCOPED_TRACE(fault);
        ReachTitle();
        world.Tell(fault);
        Press("LoginWindow.OnClickBackGround");
        Press("UIWebViewWindow.OnClickClose");
        AwaitDialog(textKey);
        world.Tell("area behave");
        ByName::Press(scene.Root(), "CommonDialog.Ok");
    }
    ReachTitle();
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
        const auto hasCome = [&, name = stage] {
            if (IsSeen(name))
                return true;
            for (const auto& [question, answer] : kQuestions)  // some are asked only once
                if (IsSeen(question) && !CommunicationWaiting::IsWaiting())
                    ByName::Press(scene.Root(), answer);
            return false;
        };
        ASSERT_TRUE(Until(hasCome)) << Shown();
        world.Tell("login close");
        AwaitDialog("DIC_ERROR_SV_READ");
        ByName::Press(scene.Root(), "CommonDialog.Ok");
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
    ByName::Press(scene.Root(), "CommonDialog.Ok") || ByName::Press(scene.Root(), "CommonDialog.No");
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    if (!Until([&] { return IsSeen("UITermOfServiceWindow"); }, std::chrono::seconds(1)))
        Press("LoginWindow.OnClickBackGround");  // the first tap has only chosen the world
    AnswerQuestions();
    EXPECT_TRUE(Until([&] { return IsInField(); }));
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

class ConnectionStartTest : public RoadTest {
protected:
    ConnectionStartTest() : RoadTest(StartForDevelopers) {}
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
    EXPECT_FALSE(Until([] { return GameMainObject::isValid(); }, std::chrono::seconds(1)));
    Press("ConnectionStartScene.OnClickGoToTitleForDevelop");
    ReachTitle();
    EXPECT_TRUE(GameMainObject::IsConnectedToProduction());  // there are no others
}

TEST_F(ConnectionStartTest, ThePlayersServersAreAskedForTwice) {
    Press("ConnectionStartScene.OnClickGoToTitleForProduction");
    Press("CommonDialog.Yes");
    Press("CommonDialog.No");
    EXPECT_FALSE(Until([] { return GameMainObject::isValid(); }, std::chrono::seconds(1)));
    Press("ConnectionStartScene.OnClickGoToTitleForProduction");
    Press("CommonDialog.Yes");
    Press("CommonDialog.Yes");
    ReachTitle();
}
