/*
 * Pins down the text format of block events in both directions. Entries are built in code and
 * exported, lines are read back with BlockEvents::Read, and Write has to give the same text again.
 * The type of entry is not in the text, so each caller has to pass the right one to Read. Other
 * tests feed in lines that cannot be parsed and developers' notes, which must survive saving, and
 * the last one saves the whole sample world without a change.
 */
#include <gtest/gtest.h>

#include "engine/AppFolders.h"
#include "engine/Log.h"
#include "field/blocks/BlockEvents.h"
#include "protocol/enum_event_type.h"

using namespace Norwend::Zoz;
using EventKind = Norwend::Network::mission_protocol::enum_event_type;
using Entry = BlockEventData;
using enum BlockEventType;

// Starts from the defaults of an entry, so each case names only the fields that differ and its
// expected line shows the defaults of the rest.
static Entry Make(BlockEventType type, const std::function<void(Entry&)>& change) {
    Entry entry;
    entry.Type = type;
    change(entry);
    return entry;
}

TEST(BlockEventsTest, ServersReadEachEntryFromItsLine) {
    // Each line must hold for export, for reading and for writing what was read, so a change of
    // format has to be made on both sides.
    const std::pair<Entry, std::string> kCases[] = {
        {Make(LOCATION,
              [](Entry& post) {
                  post.UniqueID = 7;
                  post.Position = {1, 0, 2.5f};
                  post.RotationY = 90;
                  post.Scale = {2, 1, 2};
                  post.EventType = EventKind::warppost;
                  post.DestinationID = 3001;
              }),
         "7,RECT,1.00,0.00,2.50,90.00,2,1,2,1,WARPPOST,3001,False,,\n"},
        {Make(LOCATION,
              [](Entry& tree) {
                  tree.UniqueID = 8;
                  tree.BlockRectType = 2;
                  // Angles are brought into the full circle and cut to whole degrees: -0.5 becomes
                  // 359.5 and is written as 359.00.
                  tree.RotationY = -0.5f;
                  tree.IsActive = false;
                  tree.EventType = EventKind::effect;
                  tree.EffectID = 5001;
                  tree.TableID = 3;
                  // A comma separates fields, so the one in the name is written as a space, which
                  // leaves two spaces in "Tree  tall".
                  tree.BackObjectName = "Tree, tall";
              }),
         "8,POLE,0.00,0.00,0.00,359.00,1,1,1,0,EFFECT,5001,3False,Tree  tall,\n"},
        {Make(LOCATION, [](Entry& plain) { plain.Comment = "One\nTwo"; }),
         "# One\n# Two\n0,RECT,0.00,0.00,0.00,0.00,1,1,1,1,False,,\n"},
        {Make(CHARACTER,
              [](Entry& smith) {
                  smith.UniqueID = 2;
                  smith.TypeID = 2;
                  smith.UnitName = "Brandt";
                  smith.IsLockUniqueID = true;
                  smith.EventType = EventKind::movestop;
              }),
         "2,0,LOCATION,2,Brandt,0,,1,0.00,0.00,0.00,0.00,0,0,0,MOVESTOP,True,,\n"},
        {Make(MONSTER,
              [](Entry& fox) {
                  // A switched-off entry gets a "#" right before its first field, whereas notes
                  // get "# " with a space. Read still returns it as an entry.
                  fox.IsCommentOut = true;
                  // This is the 0 before the position; the smith above keeps the default and has a
                  // 1 there.
                  fox.TapMode = false;
                  fox.EventType = EventKind::battle;
                  fox.EventIndex = 1002;
              }),
         "#0,0,LOCATION,0,Default,0,,0,0.00,0.00,0.00,0.00,0,0,0,BATTLE,1002,False,,\n"},
        {Make(BATTLE,
              [](Entry& enemy) {
                  enemy.GroupID = 1;
                  enemy.UniqueID = 1003;
                  enemy.Level = 5;
                  enemy.AI_FileName = "crab";
                  // The export of an enemy leaves the note out, though Write keeps such notes, as
                  // a later test shows.
                  enemy.Comment = "nobody reads it";
              }),
         "1,1003,5,0.00,0.00,0.00,0.00,crab\n"},
        {Make(BATTLE_FORMATION, [](Entry& slot) { slot.EventIndex = 2; }), "2,0.00,0.00,0.00,0.00,False,,\n"},
    };
    for (const auto& [entry, line] : kCases) {
        EXPECT_EQ(entry.ExportString(true), line);
        const auto read = BlockEvents::Read(line, entry.Type);
        ASSERT_EQ(read.size(), 1u) << line;
        // Arguments are compared, not whole entries, because the text loses some of an entry, such
        // as the comma in the tree's name.
        EXPECT_EQ(read[0].Arguments(), entry.Arguments()) << line;
        EXPECT_EQ(BlockEvents::Write(read), line);
    }
}

// The second line has "east" where a number belongs. It gives no entry and one log line, and on
// saving it becomes a note above the next entry, after the note that was already there. Line ends
// of "\r\n" come out as "\n", and numbers in the usual format.
TEST(BlockEventsTest, SavingKeepsWhatNobodyCanRead) {
    Log::Capture log;
    const auto entries = BlockEvents::Read(
        "# Gate\r\n7,RECT,east,0,0,0,1,1,1,1,MOVESTOP,False,,\r\n8,RECT,0,0,0,0,1,1,1,1,False,,\r\n", LOCATION);
    ASSERT_EQ(entries.size(), 1u);
    EXPECT_EQ(log.Lines().size(), 1u);
    EXPECT_EQ(BlockEvents::Write(entries),
              "# Gate\n# 7,RECT,east,0,0,0,1,1,1,1,MOVESTOP,False,,\n8,RECT,0.00,0.00,0.00,0.00,1,1,1,1,False,,\n");
}

// Here no entry follows the unreadable line that could carry it as a note. Read therefore adds a
// second entry that is commented out and holds both notes, and a further save must not change the
// text again.
TEST(BlockEventsTest, SavingKeepsWhatStandsLast) {
    Log::Capture log;
    const auto entries = BlockEvents::Read("8,RECT,0,0,0,0,1,1,1,1,False,,\n# Gate\n7,RECT,east\n", LOCATION);
    ASSERT_EQ(entries.size(), 2u);
    EXPECT_TRUE(entries[1].IsCommentOut) << "no game has it";
    const std::string text = BlockEvents::Write(entries);
    EXPECT_NE(text.find("\n# Gate\n# 7,RECT,east\n#"), text.npos) << text;
    EXPECT_EQ(BlockEvents::Write(BlockEvents::Read(text, LOCATION)), text);
}

// A "# role:" line among the notes is taken out of the Comment and ends the object name instead,
// after group, number, level and AI file. Write puts it back below the other notes.
TEST(BlockEventsTest, SavingKeepsWhatDevelopersNoteOfEnemies) {
    const std::string text =
        "# Too strong\n# for now\n# role: boss\n#1,1003,5,0.00,0.00,0.00,0.00,crab\n1,1004,5,0.00,0.00,0.00,0.00,\n";
    const auto entries = BlockEvents::Read(text, BATTLE);
    ASSERT_EQ(entries.size(), 2u);
    EXPECT_EQ(entries[0].Comment, "Too strong\nfor now");
    EXPECT_TRUE(entries[0].IsCommentOut);
    EXPECT_EQ(entries[0].ObjectName(), "1_1003_5_crab_boss");
    EXPECT_EQ(BlockEvents::Write(entries), text);
}

TEST(BlockEventsTest, ClientsAreToldLongNumbersToTheLastDigit) {
    const auto gate = Make(LOCATION, [](Entry& gate) {
        gate.EventType = EventKind::effect;
        // Floats of this size are 64 apart, so a number that passed through one would arrive as
        // 990001024.
        gate.EffectID = 990001000;
    });
    EXPECT_EQ(gate.Arguments(), (std::vector<std::int32_t>{990001000, 0}));
}

TEST(BlockEventsTest, TheFilesOfTheSampleWorldStayAsTheyAreWhenSomebodySaves) {
    int files = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(BlockEvents::ServerFolder() / "areas")) {
        if (!file.is_regular_file())
            continue;
        const std::string name = file.path().stem();
        // The file name alone decides the type; whatever is neither places nor people is read as
        // monsters.
        const auto type = name == "places" ? LOCATION : name == "people" ? CHARACTER : MONSTER;
        const std::string text = Files::Read(file.path());
        EXPECT_EQ(BlockEvents::Write(BlockEvents::Read(text, type)), text) << file.path();
        ++files;
    }
    // Without this count the test would pass on an empty folder.
    EXPECT_GT(files, 10);
}
