/*
 * Plays the skill upgrade window against a pretended server. The fixture gives hero 7 an active
 * and a passive skill, plenty of gold and materials and the facility that upgrades depend on, so
 * that a test takes away just what it wants to be missing. A test opens the window, presses
 * buttons by name and waits, since windows and answers take their time, then reads the labels and
 * the log of requests. OnSkill answers a request at once, and the window goes on from that answer.
 */
#include "core/WindowIndex.h"
#include "engine/InputField.h"
#include "engine/LayoutText.h"
#include "engine/ScrollView.h"
#include "field/scene/FieldManager.h"
#include "masterdata/ItemCountData.h"
#include "masterdata/lookups/Skills.h"
#include "models/guild/GuildModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "tests/models/character/OwnedCharacters.h"
#include "tests/world/InWorld.h"
#include "ui/features/skill/UIRequirementItemCell.h"
#include "ui/features/skill/UISkillChangedParameterCell.h"
#include "ui/features/skill/UISkillUpgradeWindow.h"
#include "ui/widgets/ScrollPageController.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

class SkillUpgradeTest : public OwnedCharactersTest {
public:
    // The server's side of a raise: it logs the request, then answers 401 with 402, or sends
    // result 16 and the same code when that code is the refused one.
    void OnSkill(std::uint32_t serial, std::uint64_t code, std::uint32_t cost) {
        asked += std::to_string(code) + " for " + std::to_string(cost) + ". ";
        const bool isRefused = code == refused;
        server.sender.A2C_response_character_skilllevel_up(isRefused ? 16 : 0, serial, code,
                                                           isRefused ? code : code + 1);
    }

protected:
    // The facility and the item share the serial 1, and Refresh comes after both so that the model
    // can bring them together. FieldManager has to exist before its Self is set.
    SkillUpgradeTest() : OwnedCharactersTest(kSampleWorld) {
        server.receiver.C2A_request_character_skilllevel_up.Add(this, &SkillUpgradeTest::OnSkill);
        FieldManager::SetInstance(std::make_shared<FieldManager>());
        FieldManager::GetInstance()->Self = self;
        self.NorwendInfo.facilities.emplace_back().serial = 1;
        owned.OtherItemInventoryInfoDic[1] = std::make_shared<OtherItemInventoryInfo>(
            Norwend::Network::mission_protocol::item_struct{1, 22'000'000'005u, 1, 0, 0, 0});  // the training hall
        NorwendFacilityInstallModel::Get().Refresh();
        for (const std::uint64_t code : {10000000000ul, 2000000010ul, 2000000004ul})
            Hold(code, 1'000'000);
        const auto rowan = Own(7, 60000000203);
        rowan->Skill = Shared<CharacterInventoryInfo::SkillSet>::Make();
        rowan->Skill->activeSkillCodeList = {401};
        rowan->Skill->passiveSkillCodeList = {1111};
    }
    // Replaces the entry, so count is the whole amount and not an addition; 0 leaves an entry with
    // nothing in it. No event is raised here, so a test whose window is already open raises
    // OnInventoryUpdated itself.
    void Hold(std::uint64_t code, std::uint32_t count) {
        owned.StackItemInventoryInfoDic[code] = std::make_shared<StackItemInventoryInfo>(code, count);
    }
    UISkillUpgradeWindow& Show(std::uint64_t code) {
        WindowManager::CreateAndOpen<UISkillUpgradeWindow>(
            [=](UISkillUpgradeWindow& window) { window.SetUpSkill(SkillTableHelper::GetSkillData(code), 7, {}); });
        Wait(0.5f);
        return *WindowManager::GetWindow<UISkillUpgradeWindow>();
    }
    // Needs the window open at a level that can still be raised. The last wait has to cover a
    // whole chain of requests, one for each level.
    void Confirm() {
        Press("UISkillUpgradeWindow.TapUpgradeButton");
        Wait(0.3f);
        Press("CommonDialog.Yes");
        Wait(1);
    }
    std::string asked;
    // No test asks for code 0, so nothing is refused unless a test sets this.
    std::uint64_t refused = 0;
    SelfPlayerFieldData& self = InWorld<SelfPlayerFieldData>();
};

TEST_F(SkillUpgradeTest, SeveralLevelsAreAsManyRequests) {
    auto& window = Show(401);
    EXPECT_EQ(window.requiredGoldLabel->text, "1,500");
    // The first level costs 1,500 and the second 3,000; the label shows the sum.
    Press("UISkillUpgradeWindow.OnClickUpgradeSkillLevelIncrement");
    EXPECT_EQ(window.requiredGoldLabel->text, "4,500");
    EXPECT_FALSE(window.GetObject().FindAllBelow<UISkillChangedParameterCell>().empty());
    Confirm();
    EXPECT_EQ(asked, "401 for 21. 402 for 22. ");
    EXPECT_EQ(window.SkillLevel(), 3u);
    EXPECT_EQ(window.nextLevelInput->Value(), "4");
    // At level 3 the window already proposes 4, so confirming alone raises by one. The third time
    // reaches level 5, the highest.
    Confirm();  // a second time
    EXPECT_EQ(window.SkillLevel(), 4u);
    Confirm();
    EXPECT_FALSE(IsOpen(WindowIndex::SkillUpgradeWindow));  // nothing is left to raise
}

// With a campaign and a guild the prices of single levels have fractions.
TEST_F(SkillUpgradeTest, SeveralLevelsCostWhatEachOfThemDoes) {
    GuildInfo guild;
    guild.GuildId = 9;
    guild.GuildLevel = 1;
    GuildModel::Get().GuildInfo = std::make_shared<GuildInfo>(guild);
    // Taken before the next line puts another character under serial 7, so that this one has the
    // same skills.
    const auto skills = owned.CharacterInventoryInfoDic[7]->Skill;
    Own(7, 60000000503)->Skill = skills;
    auto& window = Show(401);
    window.nextLevelInput->SetValue("4");
    window.nextLevelInput->Submit();
    // The full prices 1,500, 3,000 and 4,500 shrink to about 49.5 percent, and each is rounded
    // before they are added. Rounding just the sum of 9,000 would give 4,455.
    EXPECT_EQ(window.requiredGoldLabel->text, "4,456");  // 743, 1485 and 2228
}

TEST_F(SkillUpgradeTest, ARefusalInTheMiddleTellsHowFarItCame) {
    // Going from level 1 to 5 takes the codes 401 to 404, so the second of four requests fails.
    refused = 402;
    auto& window = Show(401);
    window.nextLevelInput->SetValue("9");
    window.nextLevelInput->Submit();
    // The highest level is 5, and a larger number is brought down to it.
    EXPECT_EQ(window.nextLevelInput->Value(), "5");
    Confirm();
    // After the refusal neither 403 nor 404 is asked for.
    EXPECT_EQ(asked, "401 for 21. 402 for 22. ");
    EXPECT_NE(Told().find("Upgrades made: 1 of 4 (Lv. 1 to Lv. 2)"), std::string::npos);
    EXPECT_EQ(window.SkillLevel(), 2u);
    // The window proposes a single step again, from 2 to 3, at its price of 3,000.
    EXPECT_EQ(window.requiredGoldLabel->text, "3,000");
    // A refusal must not leave the window waiting for an answer, so the question comes up again.
    Press("UISkillUpgradeWindow.TapUpgradeButton");
    EXPECT_EQ(Told(), "Upgrade this skill?");
}

TEST_F(SkillUpgradeTest, NewThingsDontDisturbWhoWrites) {
    auto& window = Show(401);
    // While the field is selected, news of the inventory must not overwrite what is being typed.
    // The price still follows it: 1,500, 3,000 and 4,500 make 9,000.
    window.nextLevelInput->SetSelected(true);
    window.nextLevelInput->SetValue("4");
    owned.OnInventoryUpdated.Raise({});
    EXPECT_EQ(window.nextLevelInput->Value(), "4");
    EXPECT_EQ(window.requiredGoldLabel->text, "9,000");
}

TEST_F(SkillUpgradeTest, ATouchTellsWhatIsMissing) {
    auto& window = Show(401);
    EXPECT_EQ(window.GetObject().FindAllBelow<UIRequirementItemCell>().size(), 4u);  // two ways with two materials
    // A copy, because the label's text changes with the page.
    const std::string first = window.choiceNote->text;
    Press("ScrollPageController.OnNext");  // its materials aren't there
    Wait(1);
    EXPECT_NE(window.choiceNote->text.Get(), first);
    Press("UISkillUpgradeWindow.TapUpgradeButton");
    EXPECT_EQ(Told(), "You don't have enough materials.");
    Press("ScrollPageController.OnPrev");
    Wait(1);
    // 10 against a price of 1,500: the button now names what is lacking.
    Hold(10000000000, 10);
    owned.OnInventoryUpdated.Raise({});
    EXPECT_EQ(window.upgradeConfirmButtonLabel->text, "Gold");
    // Gold is still short here, so the message also shows that the missing facility is told first.
    self.NorwendInfo.facilities.clear();
    NorwendFacilityInstallModel::Get().Refresh();
    owned.OnInventoryUpdated.Raise({});
    Press("UISkillUpgradeWindow.TapUpgradeButton");
    EXPECT_EQ(Told(), "You can't upgrade this skill yet.");
}

TEST_F(SkillUpgradeTest, ATapBesideTheMaterialsLeavesThemWhereTheyAre) {
    auto& window = Show(401);
    Wait(1);
    // The object is held by reference and its place by value, so the last line compares where it
    // is now with where it was.
    const auto& first = window.GetObject().FindAllBelow<UIRequirementItemCell>().at(0)->GetObject();
    const Vector3 place = first.Position();
    Tap(window.skillRequirementPages->scrollView->GetObject());  // between the two
    Wait(1);
    EXPECT_LT(Distance(first.Position(), place), 1);
}

// The plus behind a count that is too low.
TEST_F(SkillUpgradeTest, APlusTellsWhereMoreIsFound) {
    // Emptied before the window opens, so that its cells are built with too low a count.
    Hold(2'000'000'010, 0);
    Hold(2'000'000'004, 0);
    Show(401);
    Press("UIRequirementItemCell.OnClickSource");
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::MaterialLibraryDetailWindow));
}

// Of the second kind of anima only what a hero's growth takes can be found.
TEST_F(SkillUpgradeTest, WhereMoreIsFoundDependsOnTheCell) {
    // Builds a single cell from the named layout, without any window. The counts are the same in
    // all four cases, so a different result comes from the layout or the code.
    const auto hasPlus = [this](const std::string& cell, std::uint64_t code) {
        auto& object = LoadLayout(ui, LayoutText("test", cell));
        NorwendData::INorwendItemData item;
        item.Code = code;
        object.Get<UIMaterialCell>().Setup(item, 5, 3, true);
        return object.FindDescendant("badgeController")->IsActive();
    };
    constexpr std::uint64_t kAnima = 62'000'000'001, kSecondAnima = 63'000'000'001;
    EXPECT_TRUE(hasPlus("UIMaterialCell", kAnima));
    EXPECT_TRUE(hasPlus("UIMaterialCell", kSecondAnima));
    EXPECT_TRUE(hasPlus("UIRequirementItemCell", kAnima));
    EXPECT_FALSE(hasPlus("UIRequirementItemCell", kSecondAnima));
}

TEST_F(SkillUpgradeTest, EveryKindOfSkillCanBeRead) {
    auto& window = Show(401);
    // The level goes along as a text to tell a failing case by.
    const auto check = [&] { ExpectReadableAnywhere(window.GetObject(), std::to_string(window.SkillLevel())); };
    check();
    for (const std::uint32_t code : {1111ul, 1001ul, 1005ul}) {
        window.SetUpPassiveSkill(PassiveSkillTableHelper::GetPassiveSkillData(static_cast<std::uint32_t>(code)), 7,
                                 SkillContainer{.code = code, .animaEnhancedTimes = 1, .passiveSkill = true});
        check();
    }
    // Back from passive skills to an active one in the same window, which must leave nothing
    // unreadable behind.
    window.SetUpSkill(SkillTableHelper::GetSkillData(1901), 7, {});  // calls somebody
    check();
}

// Levels that lead back, and codes that are no rows.
TEST(SkillCostsTest, BadTablesEnd) {
    // Skill 11 leads to 12 and 12 back to 11. Cost codes 0 and 7 have no rows. The lookups below
    // don't take data as an argument; they find these rows through the tables it puts in place.
    const MasterData data(R"({
        "SkillTable": {"11": {"code": 11, "evolutionCode": 12, "evolutionCostCodes": [1, 0, 7]},
                       "12": {"code": 12, "evolutionCode": 11, "evolutionCostCodes": [2]}},
        "EvolutionCostTable": {"1": [{"itemCode": 5, "count": 2}, {"itemCode": 6, "count": 1}],
                               "2": [{"itemCode": 5, "count": 4000000000}, {"itemCode": 5, "count": 4000000000}]}})");
    const auto groups = EvolutionCostInfo::Of({SkillTableHelper::GetSkillData(11), nullptr});
    // Of the cost codes 1, 0 and 7 just the first makes a group, and the null skill adds none.
    ASSERT_EQ(groups.size(), 1u);
    const auto costs = groups[0].GetEvolutionCostItems(1, 3);
    ASSERT_EQ(costs.size(), 2u);
    // Two steps add up item 5: 2 from cost 1 and twice 4,000,000,000 from cost 2. The sum doesn't
    // fit into 32 bits. Item 6 is the other entry.
    EXPECT_EQ(costs[0].count, 8000000002u);
    // From a level to itself there is no step and so no cost.
    EXPECT_TRUE(groups[0].GetEvolutionCostItems(3, 3).empty());
}
