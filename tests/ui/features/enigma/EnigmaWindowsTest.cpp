#include "engine/Assets.h"
#include "engine/Button.h"
#include "engine/Label.h"
#include "engine/PopupList.h"
#include "engine/ScrollView.h"
#include "engine/Slider.h"
#include "field/managers/EnigmaManager.h"
#include "masterdata/TextOf.h"
#include "models/enigma/EnigmaModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enigma_ally_information_struct.h"
#include "protocol/enigma_area_initialize_struct.h"
#include "protocol/enigma_board_message_struct.h"
#include "protocol/enigma_guild_ranking_struct.h"
#include "protocol/enigma_history_account_struct.h"
#include "protocol/enigma_history_struct.h"
#include "protocol/enigma_player_ranking_struct.h"
#include "protocol/enigma_score_information_struct.h"
#include "protocol/enigma_treasure_information_struct.h"
#include "protocol/enigma_world_result_information_struct.h"
#include "protocol/enum_enigma_order_state.h"
#include "protocol/enum_guild_auth_level.h"
#include "protocol/guild_information_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/enigma/UIEnigmaFieldDetailWindow.h"
#include "ui/features/enigma/UIEnigmaOrderListWindow.h"
#include "ui/features/enigma/UIEnigmaPassiveInfo.h"
#include "ui/features/enigma/UIEnigmaRankingWindow.h"
#include "ui/features/enigma/UIEnigmaRewardWindow.h"
#include "ui/features/enigma/UIEnigmaTopHistory.h"
#include "ui/features/enigma/UIEnigmaTopMenu.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::TextOf;

namespace {

constexpr std::uint32_t kSelf = 1, kGuild = 7;

class EnigmaWindowsTest : public ServerGame {
public:
    void OnProgress() { server.sender.A2C_response_enigma_progress(progress); }
    void OnBoard() { server.sender.A2C_response_enigma_board({}); }
    void OnStart(std::uint32_t code) { started.push_back(code); }
    void OnSkip(std::uint32_t code) { skipped.push_back(code); }
    void OnHistory(std::uint32_t, std::uint32_t, std::uint32_t start) {
        if (start)
            server.sender.A2C_response_enigma_history_information({}, {});  // that was all
    }

protected:
    EnigmaWindowsTest() : ServerGame(kSampleWorld) {
        auto& receiver = server.receiver;
        receiver.C2A_request_enigma_progress.Add(this, &EnigmaWindowsTest::OnProgress);
        receiver.C2A_request_enigma_board.Add(this, &EnigmaWindowsTest::OnBoard);
        receiver.C2A_request_enigma_start.Add(this, &EnigmaWindowsTest::OnStart);
        receiver.C2A_request_skip_enigma.Add(this, &EnigmaWindowsTest::OnSkip);
        receiver.C2A_request_enigma_history_information.Add(this, &EnigmaWindowsTest::OnHistory);
        UserInfoModel::Get().AccountId = kSelf;
        guild_data_information_struct guild;
        guild.guild_id = kGuild;
        guild.guild_name = "Wayfarers";
        guild_member_information_struct self;
        self.account_id = kSelf;
        self.name = "Ivo";
        self.authlevel = enum_guild_auth_level::master;
        server.sender.A2C_get_guild_all_data(guild, {self}, {}, {});
    }
    void OpenMenu(std::vector<enigma_status_information_struct> statuses, std::uint64_t start = 1) {
        EnigmaModel::Get().OpenEnigmaTopMenu();
        server.sender.A2C_response_enigma_top_information(1, statuses, {10, start, 100, 0}, {2600, 2}, {{3, 4}});
        Wait(1);
    }
    std::string Shown(const std::string& name) { return TextsOf(ui, name); }
    bool CanPress(const std::string& name) { return CanPressButton(ui, name); }
    static enigma_history_struct Entry(std::uint32_t index, std::uint32_t account) {
        enigma_history_struct entry;
        entry.enigma_code = 1;
        entry.index = index;
        entry.account_id = account;
        entry.action.account_id = account;
        entry.action.text = "Step " + std::to_string(index);
        return entry;
    }
    void OpenHistory() {
        server.sender.A2C_response_enigma_history_information({Entry(1, 5), Entry(2, 6), Entry(3, 5), Entry(4, 6)},
                                                              {{5, "Maris", {}}, {6, "Odran", {}}});
        WindowManager::CreateAndOpen<UIEnigmaTopHistory>([](UIEnigmaTopHistory& window) { window.Setup(1); });
        Wait(0.5f);
    }

    enigma_progress_information_struct progress;
    std::vector<std::uint32_t> started, skipped;
};

}  // namespace

// ---- The pages

TEST_F(EnigmaWindowsTest, APageTellsHowFarTheGuildIsAndWhatItMayDo) {
    const struct {
        enigma_status_information_struct status;
        std::uint64_t start;
        const char* text;
        bool canStart, canSkip;
    } cases[] = {{{1, true, true, false, false}, 1, "DIC_ENIGMA_BUTTON_CHALLENGEABLE", true, true},
                 {{1, true, true, false, false}, 11, "DIC_ENIGMA_BUTTON_PREPARATION", false, true},
                 {{1, false, true, false, true}, 1, "DIC_ENIGMA_BUTTON_CLEARED", false, false},
                 {{1, false, true, false, false}, 1, "DIC_ENIGMA_BUTTON_UNRELEASED", false, false},
                 {{3, true, true, false, false}, 1, "DIC_ENIGMA_BUTTON_CHALLENGEABLE", true, false}};  // the hardest
    for (const auto& one : cases) {
        OpenMenu({one.status}, one.start);
        EXPECT_EQ(Shown("startButtonLabel"), TextOf(one.text) + "|");
        EXPECT_EQ(CanPress("startButton"), one.canStart) << one.text;
        EXPECT_EQ(CanPress("skipButton"), one.canSkip) << one.text;
        EXPECT_FALSE(CanPress("historyButton"));
    }
}

TEST_F(EnigmaWindowsTest, ProgressIsCutToTwoDecimals) {
    const struct {
        std::uint32_t done, of;
        const char* text;
    } cases[] = {{12345, 100000, "12.34%|"}, {0, 0, "0%|"}, {7, 7, "100%|"}};
    for (const auto& one : cases) {
        progress.progress = one.done;
        progress.progress_max = one.of;
        OpenMenu({{1, true, true, false, false}});
        EXPECT_EQ(Shown("progressRateLabel"), one.text);
    }
}

TEST_F(EnigmaWindowsTest, TheGuildIsAskedTwiceBeforeItSkips) {
    OpenMenu({{1, true, true, false, false}});
    Press("UIEnigmaTopMenu.skipButton");
    EXPECT_EQ(Told(), TextOf("DIC_ENIGMA_SKIP_CONFIRM_MSG"));
    EXPECT_TRUE(skipped.empty());
}

TEST_F(EnigmaWindowsTest, WhoeverHasntGotSoFarIsToldSo) {
    using Norwend::Zoz::EnigmaManager;
    EnigmaManager::SetInstance(Shared<EnigmaManager>::Make());
    OpenMenu({{1, true, true, false, false}});
    Press("UIEnigmaTopMenu.startButton");
    EXPECT_EQ(Told(), TextOf("DIC_ENIGMA_CAN_NOT_JOIN"));
    EXPECT_TRUE(started.empty());
    EnigmaManager::SetInstance(nullptr);
}

// ---- Ranking and rewards

TEST_F(EnigmaWindowsTest, TheOwnPlaceStandsBelowTheRankingInAnyCase) {
    WindowManager::CreateAndOpen<UIEnigmaRankingWindow>([](UIEnigmaRankingWindow& window) { window.SetUp(); });
    Wait(0.5f);
    const enigma_guild_ranking_struct first{3, "Quiet Oars", 1, 900, 1, 0, 2},
        own{kGuild, "Wayfarers", 1, 500, 2, 0, 0};
    server.sender.A2C_response_enigma_ranking({450, 12}, {first}, {first, own}, {{5, "Maris", 80, 1}});
    Wait(0.3f);
    EXPECT_EQ(Shown("nameLabel"), "Quiet Oars|Wayfarers|");
    EXPECT_EQ(Shown("scoreLabel"), "900|450|");
    Press("UIEnigmaRankingWindow.rankingTab1");
    EXPECT_EQ(Shown("scoreLabel"), "900|500|500|");
    Press("UIEnigmaRankingWindow.rankingTab2");
    EXPECT_EQ(Shown("nameLabel"), "Maris|Ivo|");
    EXPECT_EQ(Shown("rankLabel"), "#1|" + TextOf("DIC_CMN_EMPTY_NUM") + "|");
}

TEST_F(EnigmaWindowsTest, RewardsAreMarkedByHowTheGuildStands) {
    WindowManager::CreateAndOpen<UIEnigmaRewardWindow>([](UIEnigmaRewardWindow& window) {
        window.SetUp(3, 1500, {{1, 2}, {3, 5}});
    });
    Wait(0.5f);
    const auto marked = [this](const std::string& mark) {
        std::string places;
        for (auto* cell : ui.FindAllBelow<UIEnigmaRewardCell>())
            for (const auto* object : cell->GetObject().FindAllBelow<Widget>())
                if (object->GetObject().name == mark)
                    for (const auto* label : cell->GetObject().FindAllBelow<Label>())
                        if (label->GetObject().name == "conditionLabel")
                            places += label->text.Get() + "|";
        return places;
    };
    EXPECT_EQ(Shown("treasureCountLabelList0") + Shown("treasureCountLabelList1") + Shown("treasureCountLabelList2"),
              "×2|×0|×5|");
    EXPECT_EQ(marked("targetRoot"), "#2 - #3|");
    Press("UIEnigmaRewardWindow.tabs1");
    EXPECT_EQ(marked("targetRoot"), "");
    EXPECT_EQ(marked("challengingRoot"), "Score 4,000|");
    EXPECT_EQ(marked("clearedRoot"), "Score 1,500|Score 500|");
    ui.FindBelow<UIEnigmaRewardWindow>()->SetUp(0, 0, {});
    EXPECT_EQ(Shown("guildRankLabel"), TextOf("DIC_CMN_EMPTY_NUM") + "|");
}

// ---- The past

TEST_F(EnigmaWindowsTest, ThePastPlaysFromTheSecondEntryToTheLast) {
    OpenHistory();
    auto late = Entry(1, 5);
    late.enigma_code = 2;
    EnigmaModel::Get().OnUpdateEnigmaHistory.Raise(late);  // asked for by a window that is closed now
    EXPECT_EQ(Shown("textLabel"), "Step 1|Step 2|Step 3|Step 4|");
    Press("UIEnigmaTopHistory.OnClickAutoPlay");
    EXPECT_EQ(Shown("textLabel"), "Step 1|Step 2|");
    Wait(1.2f);
    EXPECT_EQ(Shown("textLabel"), "Step 1|Step 2|Step 3|");
    Press("UIEnigmaTopHistory.OnClickStopAutoPlay");
    Wait(3);
    EXPECT_EQ(Shown("textLabel"), "Step 1|Step 2|Step 3|");
    Press("UIEnigmaTopHistory.OnClickAutoPlayContinue");
    Wait(3);
    EXPECT_EQ(Shown("textLabel"), "Step 1|Step 2|Step 3|Step 4|");
    Press("UIEnigmaTopHistory.OnClickAutoPlay");  // it can begin anew
}

TEST_F(EnigmaWindowsTest, OfOneMemberOnlyHisPartPlaysAndEnds) {
    OpenHistory();
    auto& accounts = *ui.FindBelow<PopupList>();
    accounts.SetValue("Maris");
    EXPECT_EQ(Shown("textLabel"), "Step 1|Step 3|");
    server.sender.A2C_response_enigma_history_information({Entry(1, 5)}, {{4, "Tamsin", {}}});
    accounts.Show();  // with her, of whom an earlier page has told
    EXPECT_EQ(accounts.items->size(), 4u);
    EXPECT_EQ(accounts.Value(), "Maris");
    accounts.CloseSelf();
    Press("UIEnigmaTopHistory.OnClickPrevHistory");
    EXPECT_EQ(Shown("textLabel"), "Step 1|");
    Press("UIEnigmaTopHistory.OnClickAutoPlay");
    Wait(4);
    EXPECT_EQ(Shown("textLabel"), "Step 1|Step 3|");
    Press("UIEnigmaTopHistory.OnClickAutoPlay");
}

// ---- Tasks

TEST_F(EnigmaWindowsTest, TasksThatEndStandBeforeTheOthers) {
    enigma_area_initialize_struct area;
    area.enigma_info.code = 1;
    for (const auto& [code, end] : {std::pair(1u, 0ull), {2u, 0ull}, {3u, 1'700'000'900'000ull}}) {
        auto& order = area.order.emplace_back();
        order.order_code = code;
        order.state = enum_enigma_order_state::accepted;
        order.expired_at = end;
    }
    auto& model = EnigmaModel::Get();
    model.OnInitializeEnigmaArea(area);
    model.SetActiveEnigmaOrder(2);
    const auto open = [] {
        WindowManager::CreateAndOpen<UIEnigmaOrderListWindow>([](UIEnigmaOrderListWindow& window) { window.Setup(); });
    };
    open();
    open();  // the rows stay as many
    Wait(0.5f);
    EXPECT_EQ(Shown("orderTitleLabel"), "Before the tide|Put out the lamps|Stop the moss|");
    Press("UIEnigmaOrderCell.OnClickActivate");
    EXPECT_EQ(model.TargetEnigmaOrder()->order_code, 3u);
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::EnigmaOrderListWindow));
}

TEST_F(EnigmaWindowsTest, MembersAndEffectsAreReadFromTheTopEachTime) {
    EnigmaModel::Get().AllyPassiveCodeList.assign(20, 6001);
    const auto open = [this] {
        WindowManager::CreateAndOpen<UIEnigmaFieldDetailWindow>(
            [](UIEnigmaFieldDetailWindow& window) { window.Setup(std::vector<enigma_ally_information_struct>(20)); });
        Wait(0.5f);
        return WindowManager::GetWindow(WindowIndex::EnigmaFieldDetailWindow)->GetObject().FindAllBelow<ScrollView>();
    };
    const auto views = open();
    ASSERT_EQ(views.size(), 2u);
    for (auto* view : views) {
        view->SetDragAmount(0, 1, true);
        ASSERT_NEAR(view->DragAmount().y, 1, 0.01f);
    }
    WindowManager::Close(WindowIndex::EnigmaFieldDetailWindow);
    Wait(0.5f);
    for (const auto* view : open())
        EXPECT_NEAR(view->DragAmount().y, 0, 0.01f);
}

TEST_F(EnigmaWindowsTest, OfSeveralEffectsTheFirstOneIsTold) {
    const auto layout =
        std::dynamic_pointer_cast<Prefab>(Assets::Load("UI/Parts_Enigma/Prefab/UIEnigmaPassiveInfo.prefab"));
    auto& info = *layout->Make(ui).Find<UIEnigmaPassiveInfo>();
    const struct {
        UIEnigmaPassiveInfo::PassiveCodeData codes;
        const char* text;
    } cases[] = {{{6001, 6002, 6003, 6001}, "DIC_ENIGMA_ALLY_ACTIVATE_PASSIVE"},
                 {{0, 6002, 6003, 0}, "DIC_ENIGMA_ALLY_REMOVE_PASSIVE"},
                 {{0, 0, 6003, 6001}, "DIC_ENIGMA_ENEMY_ACTIVATE_PASSIVE"},
                 {{0, 0, 0, 6001}, "DIC_ENIGMA_ENEMY_REMOVE_PASSIVE"}};
    for (const auto& one : cases) {
        EXPECT_TRUE(info.Set(one.codes));
        EXPECT_EQ(Shown("passiveTitleLabel"), TextOf(one.text) + "|");
    }
    EXPECT_FALSE(info.Set(UIEnigmaPassiveInfo::PassiveCodeData()));
    EXPECT_FALSE(info.Set(UIEnigmaPassiveInfo::PassiveCodeData{99, 6001, 0, 0}));  // the others aren't tried
}
