/*
 * The editor for block events is used as a person would: pick a tool, tap the map, change values
 * in cells, copy, delete and save. Results are read from the saved file and not from the editor,
 * so each check covers writing and loading as well. The server folder is a static setting, which
 * the fixture points to a test folder and puts back at the end.
 */
#include <set>

#include "core/assets/ResourcesManager.h"
#include "devtools/BlockEventGenerator.h"
#include "devtools/debugmenu/UIDebugList.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "tests/GameTest.h"
#include "tests/core/TestFolder.h"

using namespace Norwend::Zoz;

class BlockEventGeneratorTest : public GameTest {
protected:
    BlockEventGeneratorTest() {
        // ServerFolder() returns a reference, so assigning to the call changes the folder for the
        // whole program.
        BlockEvents::ServerFolder() = AppFolders::Data() / "server";
        std::dynamic_pointer_cast<Prefab>(Assets::Load("UI/Gallery/BlockEventGenerator.prefab"))->Make(ui);
        // Chooses the first map in the list, the block that Saved() reads.
        Press("UIDebugListCell.OnClickCell");
        Frames(2);
    }
    ~BlockEventGeneratorTest() override { BlockEvents::ServerFolder() = usual_; }
    void TapMap(float x, float y) {  // parts of the screen
        // The parts count from 0 to 1 on a screen of 1920 by 1080: 0.5 and 0.5 give the point 960,
        // 540.
        const Vector2 place{1920 * x, 1080 * y};
        Input::TouchBegins(0, place);
        Frames(2);
        Input::TouchEnds(0);
        Frames(3);
    }
    // Saves first, so the file shows the editor's present state.
    BlockEvents::Entries Saved() {
        Press("BlockEventGenerator.OnClickSave");
        return BlockEvents::Load(BlockEvents::FolderOfBlock(101, 1));
    }

private:
    TestFolder folder_;
    // Members are initialised before the constructor's body runs, so this still gets the folder
    // from before the change.
    const std::filesystem::path usual_ = BlockEvents::ServerFolder();
};

TEST_F(BlockEventGeneratorTest, PlacesCopiesAndChangesMonsters) {
    Press("BlockEventGenerator.tools3");
    TapMap(0.5f, 0.5f);
    auto saved = Saved();
    ASSERT_EQ(saved.size(), 1u);
    EXPECT_EQ(saved[0].Type, BlockEventType::MONSTER);
    EXPECT_EQ(saved[0].UnitName, "Mossling");
    EXPECT_EQ(saved[0].EventIndex, 1001);
    // The middle of the screen is the middle of the map, give or take one unit.
    EXPECT_NEAR(saved[0].Position.x, 0, 1);

    Press("BlockEventValueCell.OnClickChoose");  // who it is
    Press("UIDebugListCell.OnClickCell");        // the first of all people
    Frames(3);
    auto& copies = scene.FindObject("copiesInput")->Get<InputField>();
    copies.SetValue("3");
    // Three copies and the one they were made from give four.
    Press("BlockEventGenerator.OnClickCopy");
    saved = Saved();
    ASSERT_EQ(saved.size(), 4u);
    std::set<std::uint64_t> ids;
    for (const auto& one : saved) {
        // Copies keep the TypeID, but each must get a UniqueID of its own; the set would be
        // smaller than four if two were equal.
        ids.insert(one.UniqueID);
        EXPECT_EQ(one.TypeID, 1);
    }
    EXPECT_EQ(ids.size(), 4u);
    // Deletes only the chosen one and not its copies.
    Press("BlockEventGenerator.OnClickDelete");
    EXPECT_EQ(Saved().size(), 3u);
}

TEST_F(BlockEventGeneratorTest, AWagonStandsWhereHeroesFight) {
    const auto& maps = ui.FindDescendant("mapList")->Get<UIDebugList>();
    maps.onChosen(maps.Found().back());  // a battle
    Press("BlockEventGenerator.tools5");
    TapMap(0.5f, 0.5f);
    EXPECT_EQ(scene.FindObject("Placed")->Children().size(), 2u);  // one are the effects
}

TEST_F(BlockEventGeneratorTest, AFixedIdStaysWhereItIs) {
    // Two monsters are needed, so that the second can claim the id of the first.
    for (const float x : {0.4f, 0.6f}) {
        Press("BlockEventGenerator.tools3");
        TapMap(x, 0.5f);
    }
    // Finds the cell by its label, enters the text and submits it. It returns straight after the
    // first match, without looking at further cells, and a name that isn't found makes the test
    // fail.
    const auto write = [&](std::string_view name, const char* text) {
        for (auto* cell : scene.Root().FindAllBelow<BlockEventValueCell>())
            if (cell->GetObject().FindDescendant("nameLabel")->Get<Label>().text == name) {
                auto& input = cell->GetObject().FindDescendant("input")->Get<InputField>();
                input.SetValue(text);
                input.Submit();
                Frames(3);
                return;
            }
        ADD_FAILURE() << name;
    };
    // The id is fixed before it is entered, so in the clash over 101 it is the other monster that
    // moves, to 102.
    write("Id is fixed", "1");
    write("Id", "101");
    const auto saved = Saved();
    ASSERT_EQ(saved.size(), 2u);
    EXPECT_EQ(saved[0].UniqueID, 102u) << "it makes room";
    EXPECT_EQ(saved[1].UniqueID, 101u);
}
