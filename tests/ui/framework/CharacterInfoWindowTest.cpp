#include "engine/Label.h"
#include "engine/Sprite.h"
#include "tests/models/OwnedCharacters.h"
#include "ui/features/character/UIAbilityBasicInfo.h"
#include "ui/framework/StatusIcons.h"
#include "ui/framework/UICharacterInfoWindow.h"
#include "ui/framework/UIItemDataIcon.h"

class CharacterInfoWindowTest : public OwnedCharactersTest {
protected:
    CharacterInfoWindowTest()
        : OwnedCharactersTest(R"({"CharacterTable": {
            "60000000001": {"code": 60000000001, "name": "Guard", "resistBlow": 1, "resistMagic": 2,
                            "statusParam": {"hp": 100}},
            "60000000002": {"code": 60000000002, "name": "Monk", "statusParam": {"hp": 50}}}})") {}
};

TEST_F(CharacterInfoWindowTest, ASecondCharacterLeavesNothingOfTheFirst) {
    auto& window = Open<UICharacterInfoWindow>();
    const auto guard = Own(1, 60000000001), monk = Own(2, 60000000002);
    guard->Name = "Anna";
    window.SetCharacter(guard, false);
    EXPECT_EQ(window.nameLabel->text, "Anna");
    EXPECT_TRUE(window.resistIcons[1].GetObject().IsActive());
    EXPECT_FALSE(window.resistIcons[2].GetObject().IsActive());
    window.equipIconLeft->Setup(NorwendData::StackItem{.id = 5});  // as if worn by the first

    window.SetCharacter(monk, true);
    Frames(2);
    EXPECT_EQ(window.nameLabel->text, "Monk");
    EXPECT_FALSE(window.resistIcons[0].GetObject().IsActive());
    EXPECT_EQ(window.GetObject().FindAllBelow<UIAbilityBasicInfo>().size(), 15u);
    EXPECT_FALSE(window.equipIconLeft->GetSetting());
    window.SetCharacter(guard, NorwendData::ParameterLimit{});  // no limit at all
    EXPECT_EQ(window.nameLabel->text, "Anna");
}
