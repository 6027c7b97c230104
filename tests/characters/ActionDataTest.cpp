/*
 * Checks how lines of comma-separated text become actions with elements, and how elements become
 * text again. One test mixes good lines with broken ones and looks at what is left; the other
 * reads elements and expects the very same lines when they are exported.
 */
#include <gtest/gtest.h>

#include "characters/actions/ActionData.h"

static ActionList Read(const std::vector<std::string>& lines, int variation = 0) {
    ActionList actions;
    ActionDataLoader::Read(lines, actions, variation);
    return actions;
}

TEST(ActionData, WhatCantBeReadIsLeftOut) {
    const ActionList actions = Read({"w,0,11,0.1",  // of nobody yet
                                     "b,1001,700,1,,,", "w,0,11,0.1", "s,0,,x,10,1,1", "q,what", "", "#,remark",
                                     "v,0,,0.2,2,3", "b,nonsense,1", "w,0,12,0.1",  // of the broken one
                                     "b,1001,5", "w,0,13,0.1",                      // there is one already
                                     "b,1002,3,0,1.5,0.5,7",                        // of somebody else
                                     "b,1003,x,0,1.5,0.5,0"});
    // Five lines begin with b, and those of 1001 and 1003 remain: one has no number, one repeats
    // 1001, and 1002 is for variation 7 while 0 was asked for.
    ASSERT_EQ(actions.size(), 2u);
    EXPECT_EQ(actions[0]->motionID, static_cast<MOTION_ID>(700));
    EXPECT_TRUE(actions[0]->isLoop);
    EXPECT_FALSE(actions[0]->lifeTime);
    EXPECT_EQ(actions[0]->playSpeedRate, 1);
    // Elements after a refused b line are dropped with it and don't fall to the action before, so
    // neither 12 nor 13 turns up here.
    ASSERT_EQ(actions[0]->list_action.size(), 2u);
    EXPECT_EQ(std::get<ActionRealTimeTalkData>(actions[0]->list_action[0]).kind, 11u);
    EXPECT_EQ(std::get<EventData>(actions[0]->list_action[1]).eventType, ACTION_EVENTDATA_TYPE::CAMERA_VIBRATION);
    EXPECT_EQ(actions[1]->lifeTime, 1.5f);
    // The last field of its line is 0, which stands for no particular variation.
    EXPECT_EQ(actions[1]->variation, ActionData::AnyVariation);
    EXPECT_EQ(Read({"b,1002,3,0,1.5,0.5,7"}, 7).size(), 1u);
}

TEST(ActionData, LinesAreWrittenAsTheyAreRead) {
    const std::vector<std::string> lines{"e,0,100,200,0.5,0,1,0,1,0,0,90,0,RightHand,-1,101,1,0",
                                         "e,0,1,1,0,0,0,0,0,0,0,0,0,,0,,2,0",
                                         "s,0,,0.25,10010,0.8,1,,1",
                                         "v,0,,0,2,4",
                                         "t,0,,0.1,kind,what",
                                         "z,0,0,5,0.1,0,0,0,0,0",
                                         "w,0,11,0.1",
                                         "f,0,3,0.1,2,60000000001",
                                         "c,0,30,0,1.5,1"};
    // Elements need an action to belong to, so a b line goes first. It isn't an element and so has
    // no part in the comparison.
    std::vector<std::string> file{"b,1,1"}, written;
    file.insert(file.end(), lines.begin(), lines.end());
    const ActionList actions = Read(file);
    ASSERT_EQ(actions.size(), 1u);
    for (const auto& element : actions[0]->list_action)
        written.push_back(ActionDataLoader::ExportText(element));
    // Compares the exact text, so a field left empty must come back empty and not as 0.
    EXPECT_EQ(written, lines);
}
