/*
 * Checks the windows that explain skills, from the list of a hero's skills to the details,
 * conditions, summoned creatures and counterattacks they lead to. The fixture puts one hero into
 * the inventory and keeps the same object in rowan, so a change to it or an answer of the server
 * for serial 7 shows up in the list. Tests open a window directly or through a press in another
 * one; Shown then waits for it, checks that it can be read and hands it over.
 */
#include "engine/Label.h"
#include "masterdata/lookups/Skills.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/characterinformation_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/skill/LentSkill.h"
#include "ui/features/skill/SkillCategoryIcon.h"
#include "ui/features/skill/SummonCharacterStats.h"
#include "ui/features/skill/UISkillConditionDetailWindow.h"
#include "ui/features/skill/UISkillDetailWindow.h"
#include "ui/features/skill/UISkillInfo.h"
#include "ui/features/skill/UISkillInfoCell.h"
#include "ui/features/skill/UISkillParameterCell.h"
#include "ui/features/skill/UISkillSummonsDetailWindow.h"
#include "ui/widgets/HoldPressButton.h"

using namespace Norwend::Zoz;
using Norwend::Models::CharacterInventoryInfo;
using Norwend::Models::ItemInventoryModel;

// The skills of Rowan, a hero of the sample world, and the windows that explain them.
class SkillWindowsTest : public ServerGame {
protected:
    // The record is what the server would send. Its 0 among the passive skills is an empty place,
    // for which the list must show no cell.
    SkillWindowsTest() : ServerGame(kSampleWorld) {
        Norwend::Network::mission_protocol::characterinformation_struct record;
        record.serial = 7;
        record.code = 60000000203;
        record.level.level = 12;
        record.defaultskill = 102;
        record.activeskill = {403, 501};
        record.passiveskill = {1001, 0, 1103};
        rowan = ItemInventoryModel::Get().CharacterInventoryInfoDic[7] = Shared<CharacterInventoryInfo>::Make(record);
    }
    // Fills the list anew from rowan as he is now, so a test can change him and call it again. The
    // frames let the cells come into being before they are counted.
    UISkillInfo& List(bool isLibrary = false) {
        auto& list = Open<UISkillInfo>();
        list.SetUp(*rowan, true, isLibrary, true);
        Frames(2);
        return list;
    }
    // The codes in the order of the cells: the default skill first, then the active and the
    // passive ones.
    static std::vector<std::uint64_t> Codes(const UISkillInfo& list) {
        std::vector<std::uint64_t> codes;
        for (const auto* cell : list.GetObject().FindAllBelow<UISkillInfoCell>())
            codes.push_back(cell->CurrentSkillContainer().code);
        return codes;
    }
    // The index is given beside the type because UISkillDetailWindow appears under several: for
    // active skills, for passive ones and for those of a summoned creature.
    template <class T>
    T& Shown(WindowIndex index) {
        Wait(0.5f);
        EXPECT_TRUE(IsOpen(index));
        auto& window = *WindowManager::GetWindow<T>(index);
        ExpectReadableAnywhere(window.GetObject());
        return window;
    }
    // The value beside a title. Without such a line it returns a text that no expectation matches,
    // so the failure says what is wrong.
    static std::string Line(const SceneObject& window, const std::string& title) {
        for (const auto* cell : window.FindAllBelow<UISkillParameterCell>())
            if (cell->parameterTitleLabel->text == title)
                return cell->parameterDetailLabel->text;
        return "no such line";
    }
    Shared<CharacterInventoryInfo> rowan;
};

TEST_F(SkillWindowsTest, EquipmentLendsSkillsAtTheOwnLevel) {
    EXPECT_EQ(Codes(List()), (std::vector<std::uint64_t>{102, 403, 501, 1001, 1103}));
    rowan->EquipmentIds = {1000000051};  // lends 451
    // 403 is the third level of its skill, so the lent one appears at its third level too: 451
    // becomes 453.
    EXPECT_EQ(Codes(List()), (std::vector<std::uint64_t>{102, 453, 501, 1001, 1103}));
    EXPECT_EQ(LentSkill::ConvertEquipSkillToRealSkill(*rowan, 454, true), 404u);
    EXPECT_EQ(LentSkill::ConvertRealSkillToEquipSkill(*rowan, 404, true), 454u);
    EXPECT_EQ(LentSkill::ConvertRealSkillToEquipSkill(*rowan, 404, false), 404u);  // a passive one of that number
    // The equipment has nothing in place of 501, so the code comes back unchanged.
    EXPECT_EQ(LentSkill::ConvertRealSkillToEquipSkill(*rowan, 501, true), 501u);
}

TEST_F(SkillWindowsTest, TheListFollowsARaisedSkill) {
    auto& list = List();
    // Of the four answers just the first and the last count: the result must be 0 and the serial
    // 7. The list isn't set up again, so it has to follow by itself.
    server.sender.A2C_response_character_skilllevel_up(0, 7, 403, 404);
    server.sender.A2C_response_character_skilllevel_up(1, 7, 501, 502);  // refused
    server.sender.A2C_response_character_skilllevel_up(0, 8, 102, 103);  // somebody else's
    server.sender.A2C_response_character_passiveskilllevel_up(0, 7, 1103, 1104);
    EXPECT_EQ(Codes(list), (std::vector<std::uint64_t>{102, 404, 501, 1001, 1104}));
}

TEST_F(SkillWindowsTest, TheCollectionShowsOtherLevelsAndForms) {
    rowan->Skill = nullptr;  // nobody owns him
    auto& list = List(true);
    // Without a skill set the list shows first levels: 101 and 401 instead of 102 and 403. The
    // second passive skill has no cell.
    EXPECT_EQ(Codes(list), (std::vector<std::uint64_t>{101, 401, 501, 1001}));
    list.GetObject().FindAllBelow<UISkillInfoCell>()[1]->onSkillDetail(
        SkillTableHelper::GetSkillData(401),
        list.GetObject().FindAllBelow<UISkillInfoCell>()[1]->CurrentSkillContainer());
    // The first round comes from the list, the second from the opening at the end of this loop.
    // Both must begin at level 1 with the usual form, whatever was chosen before.
    for (int opening = 0; opening < 2; ++opening) {
        auto& window = Shown<UISkillDetailWindow>(WindowIndex::SkillDetailWindow);
        EXPECT_EQ(window.skillLevelLabel->text, "Lv. 1");
        Tap(window.adjustLevelUpButton->GetObject());
        Press("UISkillDetailWindow.OnClickRank5DetailButton");
        EXPECT_EQ(window.skillNameLabel->text, "Bright Flame Edge");
        // Changing to the other form keeps the level chosen with the button.
        EXPECT_EQ(window.skillLevelLabel->text, "Lv. 2");
        Press("UISkillDetailWindow.OnClickClose");
        Wait(0.5f);
        WindowManager::CreateAndOpen<UISkillDetailWindow>(
            WindowIndex::SkillDetailWindow, {}, [character = rowan](UISkillDetailWindow& shown) {
                shown.SetUpSkillLibrary(SkillTableHelper::GetSkillData(401), 0, character,
                                        SkillContainer{.code = 401, .codeRank5 = 451, .activeSkill = true});
            });
    }
}

TEST_F(SkillWindowsTest, ASkillLeadsToItsConditions) {
    auto& list = List();
    // The third cell is 501, after 102 and 403. It is fetched while the list is still active and
    // used after the list is hidden.
    auto* cell = list.GetObject().FindAllBelow<UISkillInfoCell>()[2];
    Press("UISkillInfoCell.OnClickDetailButton");
    list.GetObject().SetActive(false);
    EXPECT_EQ(Shown<UISkillDetailWindow>(WindowIndex::SkillDetailWindow).skillNameLabel->text, "Swift Cut");
    // Calls the cell's handler directly, since Press has no way to say which cell is meant. The
    // window already shows another skill and has to take this one over.
    cell->onSkillDetail(SkillTableHelper::GetSkillData(501), cell->CurrentSkillContainer());
    auto& window = Shown<UISkillDetailWindow>(WindowIndex::SkillDetailWindow);
    EXPECT_EQ(window.skillCategoryIcon->iconLabel->text, "Active");
    EXPECT_EQ(Line(window.GetObject(), "Hits"), "Area");
    EXPECT_EQ(Line(window.GetObject(), "Summons"), "--");
    EXPECT_EQ(Line(window.GetObject(), "Power"), "300%");
    EXPECT_EQ(window.GetObject().FindAllBelow<UISkillParameterIconGridCell>().size(), 2u);
    Press("UISkillParameterIconGridCell.OnClickIcon");
    auto& condition = Shown<UISkillConditionDetailWindow>(WindowIndex::SkillConditionDetailWindow);
    EXPECT_EQ(condition.conditionEffectNameLabel->text, "Stunned");
    // The open window is given another condition. The frames let its cells be replaced before they
    // are counted.
    condition.Setup(*ConditionTableHelper::GetConditionEffectData(105));
    Frames(2);
    EXPECT_EQ(condition.GetObject().FindAllBelow<UISkillConditionDetailCell>().size(), 3u);
}

TEST_F(SkillWindowsTest, ASkillLeadsToWhomItCalls) {
    WindowManager::CreateAndOpen<UISkillDetailWindow>(
        WindowIndex::SkillDetailWindow, {}, [character = rowan](UISkillDetailWindow& window) {
            window.SetUpSkill(SkillTableHelper::GetSkillData(1902), 7, character, {});
        });
    Shown<UISkillDetailWindow>(WindowIndex::SkillDetailWindow);
    Press("UISkillParameterCell.OnTapCell");
    auto& window = Shown<UISkillSummonsDetailWindow>(WindowIndex::SkillSummonsDetailWindow);
    const auto* page = window.GetObject().FindBelow<SummonCharacterStats>();
    // Asserted and not just expected, because the next line reads through the pointer.
    ASSERT_TRUE(page);
    EXPECT_EQ(page->nameLabel->text, "Mossling");
    Press("UISkillInfoCell.OnClickDetailButton");
    // The creature's skill opens under an index of its own, apart from the skill that calls it.
    auto& skill = Shown<UISkillDetailWindow>(WindowIndex::SummonCharacterSkillDetailWindow);
    EXPECT_EQ(skill.skillCategoryIcon->iconLabel->text, "Normal");
}

// Small tables instead of the sample world: passive skill 7 at level 3 names itself as its next
// level. Whoever follows evolutionCode to find the highest level must notice this, or the search
// wouldn't end.
class RoundSkillTest : public ServerGame {
protected:
    RoundSkillTest()
        : ServerGame(R"({"PassiveSkillTable": {"7": [{"code": 7, "skillLevel": 3, "evolutionCode": 7}]},
                         "StringTable": {"DIC_CMN_MAX_FORMAT": "/{0}"}})") {}
};
TEST_F(RoundSkillTest, ASkillThatIsItsOwnNextLevelEndsThere) {
    auto& window = Open<UISkillDetailWindow>();
    window.SetUpPassiveSkill(PassiveSkillTableHelper::GetPassiveSkillData(7), 0, {}, false, {});
    // The highest level is the skill's own, 3, put into the format of the string table.
    EXPECT_EQ(window.skillMaxLevelLabel->text, "/3");
}

TEST_F(SkillWindowsTest, APassiveSkillThatStrikesBackLeadsToItsAttack) {
    // Opens a passive skill under its own index. A pointer is returned so that the same variable
    // can take the window of the second call.
    const auto show = [&](std::uint32_t code, bool isAncient) {
        WindowManager::CreateAndOpen<UISkillDetailWindow>(
            WindowIndex::PassiveSkillDetailWindow, {}, [=, character = rowan](UISkillDetailWindow& window) {
                window.SetUpPassiveSkill(PassiveSkillTableHelper::GetPassiveSkillData(code), 7, character, true,
                                         SkillContainer{.code = code, .ancientSkill = isAncient});
            });
        return &Shown<UISkillDetailWindow>(WindowIndex::PassiveSkillDetailWindow);
    };
    auto* window = show(1112, false);
    EXPECT_EQ(window->skillMaxLevelLabel->text, "/5");
    // The condition is named within the description and set off by colour marks, so the search
    // includes the marks.
    EXPECT_NE(window->skillDescriptionLabel->text->find("[c][B03A2E]Stunned"), std::string::npos);
    Press("UISkillDetailWindow.OnTapCounterSkillIcon");
    EXPECT_EQ(Shown<UISkillDetailWindow>(WindowIndex::SkillDetailWindow).skillNameLabel->text, "Stone Fist");
    WindowManager::Close(WindowIndex::SkillDetailWindow);
    window = show(1001, true);
    // An ancient skill shows neither level nor counterattack. The question includes the parents,
    // so a hidden parent counts as well.
    EXPECT_FALSE(window->skillLevelRoot->IsActiveInHierarchy());
    EXPECT_FALSE(window->counterSkillRoot->IsActiveInHierarchy());
}
