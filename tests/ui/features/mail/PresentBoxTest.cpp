#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/mail/PresentModel.h"
#include "protocol/enum_present_request_status.h"
#include "protocol/enum_present_status.h"
#include "protocol/mail_present_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/mail/UIPresentBoxWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::TextOf;
using Status = enum_present_status;

namespace {

constexpr std::uint64_t kSword = 1'000'000'001, kBread = 8'000'000'001;
constexpr std::uint64_t kNow = 1'700'000'000, kHour = 3600;

constexpr const char* kTables = R"({
    "ItemTable": {"1000000001": {"code": 1000000001, "name": "Sword", "rarity": 2, "species": 1}},
    "StackedItemTable": {"8000000001": {"id": 8000000001, "name": "Bread", "rarity": 1}}})";

class PresentBoxTest : public RunningGame {
public:
    void OnTake(const std::vector<std::uint64_t>& ids) { asked = ids; }

protected:
    using Ids = std::vector<std::uint64_t>;
    PresentBoxTest() : RunningGame(kTables) {
        server.receiver.C2A_request_get_presents.Add(this, &PresentBoxTest::OnTake);
    }
    void Open() {
        OpenWindow(WindowIndex::PresentBoxWindow);
        server.sender.A2C_response_presentbox_get_chunk(
            enum_present_request_status::receivable,
            {Present(1, kBread), Present(2, kSword, kNow + 30 * kHour), Present(3, kBread, kNow - 60)});
        Wait(0.2f);
    }
    static mail_present_struct Present(std::uint64_t id, std::uint64_t code, std::uint64_t limit = 0,
                                       std::uint32_t status = Status::unreceived) {
        return {id, "", "From a friend", code, 1, 0, limit, status};
    }
    Ids Take(const char* button) {
        asked.clear();
        Press(button);
        return asked;
    }
    Ids asked;
};

}  // namespace

TEST_F(PresentBoxTest, TakesWhatIsShown) {
    Open();
    EXPECT_EQ(Take("UIPresentBoxWindow.receiveAllButton"), (Ids{3, 2, 1}));
    server.sender.A2C_response_get_presents(0, {});
    EXPECT_EQ(Told(), TextOf("DIC_PRESENT_BOX_RECEIVED_NOTHING_MESSAGE"));
    Press("UIPresentBoxWindow.receiveModeTabs2");
    EXPECT_EQ(Take("UIPresentBoxWindow.receiveAllButton"), (Ids{1}));
    EXPECT_FALSE(PointerRouter::ObjectAt({960, 540})->FindAbove<UIPresentBoxWindow>());  // one question at a time
    server.sender.A2C_response_get_presents(0, {Present(1, kBread, 0, Status::received)});
    EXPECT_TRUE(HasShown(WindowIndex::PresentReceivedWindow));
    EXPECT_FALSE(IsSeen("UIPresentItemCell"));

    Press("UIPresentBoxWindow.receiveModeTabs0");
    Press("UIPresentBoxWindow.OnClickFIlter");
    Press("UIPresentBoxFilterWindow.otherButton");
    Press("UIPresentBoxFilterWindow.OnClickOk");
    EXPECT_EQ(Take("UIPresentBoxWindow.receiveAllButton"), (Ids{2}));
}

TEST_F(PresentBoxTest, AFilterSaysWhenItLeavesNothing) {
    Open();
    Press("UIPresentBoxWindow.OnClickFIlter");
    Press("UIPresentBoxFilterWindow.otherButton");
    Press("UIPresentBoxFilterWindow.OnClickOk");
    Press("UIPresentBoxWindow.receiveModeTabs2");  // where there is only bread
    EXPECT_EQ(TextsOf(ui, "noPresentLabel"), "Your filter leaves nothing. Tap \"Filter\" to change it.|");
}

TEST_F(PresentBoxTest, NobodyIsToldThatThereAreNoneBeforeThatIsKnown) {
    OpenWindow(WindowIndex::PresentBoxWindow);
    EXPECT_FALSE(IsSeen("noPresentLabel"));
    server.sender.A2C_response_presentbox_get_chunk(enum_present_request_status::receivable, {});
    Wait(0.2f);
    EXPECT_TRUE(IsSeen("noPresentLabel"));
}

// What the filter's last opening has left behind counts for nothing.
TEST_F(PresentBoxTest, AFilterThatIsGivenUpChangesNothing) {
    Open();
    Press("UIPresentBoxWindow.OnClickFIlter");
    Press("UIPresentBoxFilterWindow.raceButtons1");
    Press("UIPresentBoxFilterWindow.OnClickOk");
    Press("UIPresentBoxWindow.OnClickFIlter");
    Press("UIPresentBoxFilterWindow.raceButtons1");
    Press("UIPresentBoxFilterWindow.raceButtons2");  // as many as before, but another one
    Press("UIPresentBoxFilterWindow.OnClickCancel");
    EXPECT_TRUE(CommonDialogManager::IsCommonDialogOpened());
    Press("CommonDialog.No");
    Press("UIPresentBoxWindow.OnClickFIlter");
    Press("UIPresentBoxFilterWindow.OnClickCancel");
    Wait(0.5f);
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
    EXPECT_FALSE(IsOpen(WindowIndex::PresentBoxFilterWindow));

    Press("UIPresentBoxWindow.OnClickFIlter");
    Press("UIPresentBoxFilterWindow.raceButtons3");
    WindowManager::CloseOpenWindows();  // the field goes on
    Wait(0.5f);
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
    EXPECT_FALSE(IsOpen(WindowIndex::PresentBoxFilterWindow));
}

TEST_F(PresentBoxTest, TellsWhatHasExpired) {
    Open();
    Take("UIPresentBoxWindow.receiveAllButton");
    server.sender.A2C_response_get_presents(0, {Present(3, kBread, kNow - 60, Status::expired)});
    EXPECT_EQ(Told(), TextOf("DIC_PRESENT_BOX_DISCARDED_MESSAGE"));
    Take("UIPresentBoxWindow.receiveAllButton");
    server.sender.A2C_response_get_presents(
        0, {Present(1, kBread, 0, Status::received), Present(2, kSword, kNow - 60, Status::expired)});
    ASSERT_TRUE(HasShown(WindowIndex::SimpleGetItemWindow));
    const auto window = WindowManager::GetWindow(WindowIndex::SimpleGetItemWindow);
    EXPECT_EQ(window->GetObject().FindDescendant("descriptionDetailLabel")->Get<Label>().text,
              TextOf("DIC_PRESENT_BOX_DISCARDED_MESSAGE"));
}

// A refusal looks like the answer about those that are gone.
TEST_F(PresentBoxTest, ARefusedListIsTold) {
    OpenWindow(WindowIndex::PresentBoxWindow);
    server.sender.A2C_response_presentbox_get_chunk(0, {});
    server.sender.A2C_response_presentbox_get_chunk(0, {});
    Wait(0.3f);
    EXPECT_TRUE(CommonDialogManager::IsCommonDialogOpened());
    CommonDialogManager::ForceClose();
    Press("UIPresentBoxWindow.receiveModeTabs2");  // nothing lies over it
}
