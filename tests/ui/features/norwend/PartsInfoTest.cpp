/*
 * The captions of a part's values are read from its window in both modes, the normal one and the
 * one for battles between Norwends. The mode is switched by buttons and outlasts the opening of
 * another part, on which the order of the steps depends.
 */
#include "engine/Label.h"
#include "tests/ServerGame.h"
#include "ui/features/norwend/UINorwendPartsExteriorInfo.h"

// A part has other values in the battles between Norwends, and a cover only those.
class PartsInfoTest : public ServerGame {
protected:
    PartsInfoTest() : ServerGame(kSampleWorld) {}

    void Open(std::uint64_t code) {
        WindowManager::CreateAndOpen<UINorwendPartsExteriorInfo>(
            [code](UINorwendPartsExteriorInfo& window) { window.Set(code, false); });
        Wait(0.5f);
    }
    // Gathers the captions in the order of the rows, so that a comparison checks their order as
    // well.
    std::vector<std::string> Captions() {
        std::vector<std::string> captions;
        for (const auto* row : ui.FindAllBelow<UINorwendPartsInfoListItem>())
            captions.push_back(row->GetObject().FindDescendant("leftTextLabel")->Get<Label>().text);
        return captions;
    }
};

TEST_F(PartsInfoTest, BattlesBetweenNorwendsHaveTheirOwnValues) {
    using Names = std::vector<std::string>;
    const struct {
        std::uint64_t code;
        Names captions;
    } kParts[] = {{21'000'000'001, {"HP", "Defence", "Magazine Size"}},
                  {21'000'000'003, {"HP", "Defence", "Speed"}},
                  {21'000'000'005, {"HP", "Defence", "Action Skill"}}};
    Open(kParts[0].code);
    EXPECT_EQ(Captions().size(), 5u);
    // Pressed once for the whole loop: the parts opened after it still show the battle values. The
    // first part goes from five rows to three.
    Press("UINorwendPartsExteriorInfo.OnClickSwitchMode");
    for (const auto& part : kParts) {
        Open(part.code);
        EXPECT_EQ(Captions(), part.captions);
    }
    Press("UINorwendPartsExteriorInfo.switchNormalButtonObject");
    EXPECT_EQ(Captions().size(), 5u);
    // The window is back in normal mode, yet the cover shows its four battle values, as it has no
    // others.
    Open(23'000'100'101);
    EXPECT_EQ(Captions(), (Names{"HP", "Defence", "Speed", "Action Skill"}));
}
