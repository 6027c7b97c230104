/*
 * Builds a scene with one clip for each clip type, passes it through its text form, exports it as
 * a script and lets the game's own reader parse the result. It then checks that the commands are
 * known, can be read and come in order of time, and compares a few lines literally.
 */
#include <gtest/gtest.h>

#include "devtools/EventSceneData.h"
#include "direction/events/EventSceneCommandReader.h"
#include "direction/events/EventSceneCommands.h"
#include "engine/ParseText.h"

using namespace EventScene;

// All kinds of clips: whatever an author can make, the game can read.
TEST(EventSceneDataTest, EveryClipBecomesACommandThatTheGameReads) {
    EventSceneData scene;
    scene.Reset();
    scene.AddActor(eActorType::Effect, "Fx");
    auto& two = scene.AddActor(eActorType::Character, "Chara 2");
    two.Character.CharacterType = eCharacterType::Avator;
    auto& track = EventSceneData::AddTrack(two, "All");
    for (int type = 0; type <= static_cast<int>(eClipType::FadeOut); ++type) {
        auto& clip = EventSceneData::AddClip(track, "Clip");
        clip.ClipType = static_cast<eClipType>(type);
        // Later types start earlier (type 0 at frame 90, type 5 at 85), so the export must sort by
        // time to pass the order check below.
        clip.StartFrame = 90 - type;
        clip.EndFrame = 150;
        clip.PlayEventScene.CutFile = "000001/1002";
        clip.PlayBGM.ID = clip.TalkCharacter.TalkTableCode = clip.PlayDorama.DoramaCode = "7";
        clip.MoveCharacter.Position = clip.SimpleMoveCamera.Position = {{1, 2, 3.25f}};
    }
    // Going through ToText and FromText first means that a field lost in saving shows up in the
    // script too.
    const std::string script = EventSceneData::FromText(scene.ToText())->Export();
    std::vector<std::string> lines;
    for (const auto line : SplitText(script, '\n'))
        lines.emplace_back(line);
    EventSceneCommandReader reader;
    reader.Read(lines);
    EXPECT_EQ(reader.DataList.size(), 7u + 5 + 21 + 3);
    float before = 0;
    for (const auto& [key, value] : reader.DataList) {
        const auto* kind = FindCommandKind(key);
        ASSERT_TRUE(kind) << key;
        const auto command = kind->make();
        EXPECT_NO_THROW(kind->Read(*command, value)) << key << "=" << value;
        // Equal start times are allowed; only a step backwards fails.
        EXPECT_GE(command->StartTime, before);
        before = command->StartTime;
    }
    // Times are in seconds at 60 frames each: the end frame 150 becomes 2.5, and start frame 78
    // becomes 1.3.
    for (const char* line : {"<UnableInteractive=0,10>\n", "<CreateNpc=0,10,1,00000000000,0,0,0,0,1>\n",
                             "<CreateAvatar=0,10,2,1,0,0,0,0,1>\n", "<ActionCharacter=1.3,2.5,2,0,>\n",
                             "<ChangeFOV=1.2333333,2.5,,0>\n", "<EndLoading=10,10,1>\n"})
        EXPECT_NE(script.find(line), script.npos) << line;
}
