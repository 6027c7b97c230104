#include "app/AccessPoint.h"
#include "engine/Device.h"
#include "tests/TestServer.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/windows/CommonDialogTemplate.h"

using namespace Norwend::Zoz;

class ServerResultTest : public WindowGame {
protected:
    void Show(std::uint32_t result) {
        CommonDialogTemplate::OpenSvResultErrorDialog(
            result, Callback<std::uint32_t>(this, [this](std::uint32_t ended) { results.push_back(ended); }));
        Wait(0.5f);
    }
    const MasterData texts{R"({"StringTable": {"DIC_ERROR_ACCESSTOKEN": "token", "DIC_ERROR_MAINTENANCE": "closed"}})"};
    TestFolder folder;
    std::vector<std::uint32_t> results;
};

TEST_F(ServerResultTest, AnErrorEndsTheConnection) {
    const TestServer server;
    for (const std::uint32_t success : {0, 1, 2, 3}) {
        Show(success);
        EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
    }
    Show(7);
    EXPECT_TRUE(NetworkManager::ExistSender());
    EXPECT_EQ(CommonDialogManager::GetInstance()->dialog().m_mainTextLabel->text.Get(), "token");
    Press("CommonDialog.Ok");
    EXPECT_FALSE(NetworkManager::ExistSender());
    EXPECT_EQ(results, std::vector<std::uint32_t>{7});
}

// A story may begin, or a place be built, while the player reads.
TEST_F(ServerResultTest, AMessageThatIsTakenAwayStillEndsTheConnection) {
    const TestServer server;
    Show(7);
    CommonDialogManager::ForceClose();
    EXPECT_FALSE(NetworkManager::ExistSender());
    EXPECT_EQ(results, std::vector<std::uint32_t>{7});
    const Callback<> onRead(this, [this] { results.push_back(0); });
    NetworkManager::GetInstance()->OnFailed.Raise("lost", onRead);
    CommonDialogManager::Open_Ok("news");
    EXPECT_EQ(results, (std::vector<std::uint32_t>{7, 0}));
}

TEST_F(ServerResultTest, DuringMaintenanceThePlayerMayVisitTheSite) {
    const auto world = Shared<WorldConnectionInfo>::Make();
    world->AccountSvUrl = "https://example.org/news";
    AccessPoint::Current().world = world;
    for (const char* button : {"CommonDialog.No", "CommonDialog.Yes"}) {
        const TestServer server;
        Show(109);
        EXPECT_EQ(CommonDialogManager::GetInstance()->dialog().m_mainTextLabel->text.Get(), "closed");
        const Device::Fixed device({});
        const auto opened = Device::Wanted().openedUrls.size();
        Press(button);
        EXPECT_EQ(Device::Wanted().openedUrls.size() - opened, button == std::string("CommonDialog.Yes") ? 1u : 0u);
        EXPECT_FALSE(NetworkManager::ExistSender());
        Wait(0.5f);
    }
    EXPECT_EQ(results.size(), 2u);
}

TEST(ServerResults, HaveTextsByTheirNames) {
    EXPECT_EQ(CommonDialogTemplate::TextKey(109), "DIC_ERROR_MAINTENANCE");
    EXPECT_EQ(CommonDialogTemplate::TextKey(9999), "DIC_9999");
}
