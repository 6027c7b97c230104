/*
 * Fills the character window from a small set of master data and two owned characters, and checks
 * what it shows after each change of character. The first test opens the window by its type, the
 * other two build it from its prefab, so that cells and icons come from the real layout.
 * SetCharacter is called again and again on the same window, because its main duty here is to
 * leave nothing behind from the character before.
 */
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/ParameterLimit.h"
#include "masterdata/StackItem.h"
#include "tests/models/character/OwnedCharacters.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/character/UIAbilityBasicInfo.h"
#include "ui/features/character/UICharacterInfoWindow.h"
#include "ui/features/colosseum/UIColosseumTeamFormationCell.h"
#include "ui/features/skill/UISkillInfoCell.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIBalloon.h"
#include "ui/widgets/UIItemDataIcon.h"

class CharacterInfoWindowTest : public OwnedCharactersTest {
protected:
    // The guard has resistances, a characteristic and a cost, the monk almost nothing, so whatever
    // remains of the guard shows up at once. Skill 51, which the equipment names, has no entry in
    // the table; only 52 has a name.
    CharacterInfoWindowTest()
        : OwnedCharactersTest(R"({
            "CharacterTable": {
                "60000000001": {"code": 60000000001, "name": "Guard", "resistBlow": 1, "resistMagic": 2,
                                "statusParam": {"hp": 100}, "characteristicCodeList": [91], "colosseumCost": 12},
                "60000000002": {"code": 60000000002, "name": "Monk", "statusParam": {"hp": 50}}},
            "StringTable": {"DIC_CHARACTER_MENU_HEIGHT_DESCRIPTION_GROUND": "Walks",
                            "DIC_CHARACTER_MENU_RESIST_DESCRIPTION_MAGIC_WEAK": "Fears magic"},
            "SkillTable": {"13": {"code": 13, "name": "Cut"}, "22": {"code": 22, "name": "Spin"},
                           "52": {"code": 52, "name": "Lent"}},
            "PassiveSkillTable": {"31": [{"code": 31, "name": "Calm", "evolutionCode": 32}],
                                  "32": [{"code": 32, "name": "Serene"}], "91": [{"code": 91, "name": "Old"}]},
            "ItemTable": {"1000000001": {"code": 1000000001, "equipActiveSkillId": 51}}})") {}
    // Joins the names in the order of the cells with a space after each, which is why the expected
    // texts end with a space. Without cells it is empty.
    std::string Skills(const UICharacterInfoWindow& window) {
        std::string all;
        for (const auto* cell : window.GetObject().FindAllBelow<UISkillInfoCell>())
            all += cell->skillNameLabel->text.Get() + " ";
        return all;
    }
};

TEST_F(CharacterInfoWindowTest, ASecondCharacterLeavesNothingOfTheFirst) {
    auto& window = Open<UICharacterInfoWindow>();
    const auto guard = Own(1, 60000000001), monk = Own(2, 60000000002);
    guard->Name = "Anna";
    window.SetCharacter(guard, false);
    EXPECT_EQ(window.nameLabel->text, "Anna");
    EXPECT_TRUE(window.resistIcons[1].GetObject().IsActive());
    EXPECT_FALSE(window.resistIcons[2].GetObject().IsActive());
    // Set by hand, since the guard wears nothing here. The next SetCharacter has to empty the icon
    // even so.
    window.equipIconLeft->Setup(NorwendData::StackItem{.id = 5});  // as if worn by the first

    window.SetCharacter(monk, true);
    Frames(2);
    EXPECT_EQ(window.nameLabel->text, "Monk");
    EXPECT_FALSE(window.resistIcons[0].GetObject().IsActive());
    // The window has been filled twice by now. More than 15 would mean that rows of the first
    // filling were still there.
    EXPECT_EQ(window.GetObject().FindAllBelow<UIAbilityBasicInfo>().size(), 15u);
    EXPECT_FALSE(window.equipIconLeft->GetSetting());
    window.SetCharacter(guard, NorwendData::ParameterLimit{});  // no limit at all
    EXPECT_EQ(window.nameLabel->text, "Anna");
}

TEST_F(CharacterInfoWindowTest, SkillsStandInTheirOrder) {
    const auto layout = Assets::Load("UI/Parts_Common/Window/CharacterInfoWindow.prefab");
    auto& window = std::dynamic_pointer_cast<Prefab>(layout)->Make(ui).Get<UICharacterInfoWindow>();
    const auto guard = Own(1, 60000000001), monk = Own(2, 60000000002);
    guard->Skill = Shared<Norwend::Models::CharacterInventoryInfo::SkillSet>::Make();
    guard->Skill->defaultSkillCode = 13;
    // A 0 in these lists is a place without a skill and gets no cell. The order is the
    // characteristic 91, the default skill 13, the active 22 and the passive 31: "Old Cut Spin
    // Calm".
    guard->Skill->activeSkillCodeList = {0, 22};
    guard->Skill->passiveSkillCodeList = {0, 31};
    window.SetCharacter(guard, true);
    EXPECT_EQ(Skills(window), "Old Cut Spin Calm ");
    EXPECT_EQ(window.characterCell->characterName->text, guard->Name);

    // With another set of skills: what the equipment lends at the own one's level, and an evolved one.
    guard->Skill = Shared<Norwend::Models::CharacterInventoryInfo::SkillSet>::Make(*guard->Skill);
    guard->EquipmentIds = {1000000001};
    // The index counts the empty place too: 1 means the second entry, 31, whose evolutionCode
    // leads to 32. "Serene" therefore replaces "Calm", just as the lent 52 replaces 22.
    guard->AnimaEnhancedPassiveSkillIndexList = {1};
    window.SetCharacter(guard, true);
    EXPECT_EQ(Skills(window), "Old Cut Lent Serene ");
    window.SetCharacter(monk, true);
    EXPECT_EQ(Skills(window), "");
}

TEST_F(CharacterInfoWindowTest, ATapOnAnIconTellsWhatItMeans) {
    const auto layout = Assets::Load("UI/Parts_Common/Window/CharacterInfoWindow.prefab");
    auto& window = std::dynamic_pointer_cast<Prefab>(layout)->Make(ui).Get<UICharacterInfoWindow>();
    window.SetCharacter(Own(1, 60000000001), true);
    Frames(2);
    for (UIStatusIcon* icon : {static_cast<UIStatusIcon*>(window.heightTypeIcon.Get()),
                               static_cast<UIStatusIcon*>(window.resistIcons.Get(1))}) {
        // An empty description would leave nothing to look for on the screen, so the test stops
        // here instead of going on to the tap.
        ASSERT_NE(icon->Description(), "");
        Tap(icon->GetObject());
        EXPECT_TRUE(IsTextSeen(window.GetObject(), icon->Description()));
    }
    window.SetCharacter(Own(2, 60000000002), true);
    // The balloon is still open from the last tap and explains an icon of the guard, so a change
    // of character has to close it.
    EXPECT_FALSE(window.iconMeaning->root->IsActive());
}
