/*
 * Checks the windows of the automatic search: the pages of its result, turned by one button, and
 * the details of an area. The result is made by hand and handed to the window as a model, so no
 * search has to run.
 */
#include "protocol/autosearch_result_struct.h"
#include "protocol/result_autosearch_character_exp.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/event/UIAutoSearchResult.h"

using namespace Norwend::Network::mission_protocol;
using Norwend::Models::AutoSearchResultModel;

namespace {

class AutoSearchTest : public ServerGame {
protected:
    AutoSearchTest() : ServerGame(kSampleWorld) {}
    void Show(const autosearch_result_struct& result) {
        WindowManager::CreateAndOpen<UIAutoSearchResult>(
            [&](UIAutoSearchResult& window) { window.Setup(AutoSearchResultModel(result)); });
        Wait(0.5f);
    }
    // The name must exist below the interface, whether it is shown or not, because the object
    // found is used without a check.
    bool IsShown(const char* name) const { return ui.FindDescendant(name)->IsActiveInHierarchy(); }
};

}  // namespace

TEST_F(AutoSearchTest, EachAnswerShowsOnePageMore) {
    // The second round shows that a window opened again starts from its first page.
    for (int time = 0; time < 2; ++time) {
        autosearch_result_struct result;
        result.gold = 120;
        result.reward = {{2000000002, 3}};
        // Nobody in the inventory has the serial 77, so this entry gets no experience cell.
        result.characters = {{77, 0, 60}};  // has gone meanwhile
        Show(result);
        EXPECT_EQ(TextsOf(ui, "earnedGoldLabel"), "120|");
        EXPECT_TRUE(ui.FindAllBelow<UIAutoSearchResultExpCell>().empty());
        // The first two presses turn the page and the third one closes the window.
        Press("UIAutoSearchResult.OnClickConfrim");
        Wait(0.3f);
        EXPECT_FALSE(IsShown("nothing"));
        Press("UIAutoSearchResult.OnClickConfrim");
        Wait(0.3f);
        EXPECT_TRUE(IsShown("nothing"));
        Press("UIAutoSearchResult.OnClickConfrim");
        Wait(0.5f);
        EXPECT_FALSE(IsOpen(WindowIndex::AutoSearchResult));
    }
}

TEST_F(AutoSearchTest, WhatIsToBeFoundDependsOnTheArea) {
    OpenWindow(WindowIndex::AutoSearchDetail);
    Wait(0.5f);
    EXPECT_EQ(TextsOf(ui, "areaNameLabel"), "Along the road|");  // nowhere in particular
    EXPECT_TRUE(IsShown("items"));
    EXPECT_FALSE(IsShown("beasts"));
    EXPECT_EQ(TextsOf(ui, "getGoldLabel"), "50|");
}
