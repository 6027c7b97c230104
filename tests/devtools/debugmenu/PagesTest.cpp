#include "core/settings/Deployment.h"
#include "devtools/debugmenu/UIDebugList.h"
#include "engine/InputField.h"
#include "protocol/flag_struct.h"
#include "tests/ServerGame.h"

using namespace Norwend::Network::mission_protocol;
using Commands = std::vector<std::string>;

// What the pages of the developers' menu ask a server for.
class PagesTest : public ServerGame {
public:
    void OnCommand(const std::string& command) { commands.push_back(command); }

protected:
    PagesTest() : ServerGame(kSampleWorld) {
        Deployment::Use({.developers = "*"});
        server.receiver.debugcommand.Add(this, &PagesTest::OnCommand);
    }
    ~PagesTest() override { Deployment::Use({}); }
    void Page(const std::string& number) {
        OpenWindow(WindowIndex::PreproDebug);
        Press("UIPreproDebug.Button(" + number + ")");
        Wait(0.1f);
    }
    UIDebugList& List(const char* name) { return ui.FindDescendant(name)->Get<UIDebugList>(); }
    void Choose(const char* list, const std::string& name) {
        for (const auto& row : List(list).Found())
            if (row.name == name) {
                List(list).chosen = row;
                return List(list).onChosen(row);
            }
        FAIL() << name;
    }
    Commands Asked() {  // and has told so
        Wait(0.4f);
        Press("CommonDialog.Ok");
        Wait(0.4f);
        return std::exchange(commands, {});
    }

    Commands commands;
};

TEST_F(PagesTest, AFlagIsSetInTheCategoryThatIsShown) {
    Page("06");
    Choose("categoryList", "FLAG_CATEGORY_WARP_POINT");
    server.sender.A2C_request_flag(3, {{4, 1}});
    ui.FindDescendant("categoryNumberInput")->Get<InputField>().SetValue("5");  // typed, not shown
    Choose("flagList", "1");
    ui.FindDescendant("valueNumberInput")->Get<InputField>().SetValue("9");
    Press("UIDebugUserFlagMonitor.OnClickFlagUpdate");
    Wait(0.4f);
    Press("CommonDialog.Ok");
    EXPECT_EQ(Asked(), Commands{"flag set 3 4 9"});
}

TEST_F(PagesTest, AllThatACharacterNeedsComesAtOnce) {
    Page("22");
    Choose("characterList", "Sable");
    Press("UIDebugAddCharaItem.rarityButtons2");
    EXPECT_EQ(Asked(), Commands{"item get 60000000503 1"});
    Press("UIDebugAddCharaItem.OnClickPremiumCostume");
    EXPECT_EQ(Asked(), (Commands{"item get 41000000502 1", "item get 41000000503 1"}));
}

TEST_F(PagesTest, WhoIsPickedForWhatHeCanStaysPickedWhileOthersAreSought) {
    Page("25");
    const auto search = [&](const char* list, const char* words) {
        List(list).GetObject().FindDescendant("searchInput")->Get<InputField>().SetValue(words);
        Wait(0.1f);
    };
    Press("UIDebugAddCharaFromPassive.OnClickSelectSkills");
    const auto all = List("characterList").Found();
    ASSERT_GT(all.size(), 1u);
    Press("UIDebugAddCharaFromPassive.OnClickSelectCharacters");
    search("skillList", "no skill does this");
    EXPECT_TRUE(List("characterList").Found().empty());
    EXPECT_EQ(List("characterList").Picked(), all);
    search("skillList", "");
    EXPECT_EQ(List("characterList").Found(), all);
}

TEST_F(PagesTest, ALessonThatHasNothingToTeachSaysSo) {
    Page("03");
    Choose("tutorialList", "Better facilities");  // and there is no Norwend
    Wait(0.9f);
    EXPECT_NE(Told().find("Better facilities"), std::string::npos);
}

TEST_F(PagesTest, StepsOfALotteryAreForgottenFromTheChosenOneOn) {
    Page("18");
    Choose("lotteryList", "Two cheap draws");
    Press("UIDebugLottery.OnClickResetStepupGacha");
    EXPECT_EQ(Asked(), (Commands{"lottery reset 12", "lottery reset 13"}));
}

TEST_F(PagesTest, AllFishAreLearntAtOnce) {
    Page("27");
    const std::size_t fish = List("fishList").Found().size();
    ASSERT_GT(fish, 1u);
    Press("UIDebugFish.OnClickReleaseAllLibrary");
    EXPECT_EQ(Asked().size(), fish);
    Choose("fishList", "Moss Carp");
    EXPECT_EQ(Asked(), Commands{"fish learn 2"});
}
