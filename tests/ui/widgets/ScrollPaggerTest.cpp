#include "engine/ScrollView.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/widgets/ScrollPagger.h"

class ScrollPaggerTest : public WindowGame {};

TEST_F(ScrollPaggerTest, AMarkBringsItsPageIntoTheMiddle) {
    auto& pages = *LoadLayout(ui, "test", R"(Object
  View = Object
    : Panel clips=yes clipSize=600/200
    : ScrollView movement=0
    : ScrollPagger pageCount=3 rootContainer=Content rootSelectPage=../Marks rootChildContainer=../Page rootSelectChildPage=../Mark
    Content = Widget width=600 height=200
      : Grid
      : CenterOnChild
  Marks = Object at=0/-200
    : Grid cellWidth=60 cellHeight=60
  Page = Sprite off
  Mark = Widget width=50 height=50 off
    : HitBox
    : ScrollPaggerToCenter)")
                       .FindBelow<ScrollPagger>();
    pages.Excute();
    Wait(0.2f);
    const auto* center = pages.GetObject().FindBelow<CenterOnChild>();
    Tap(*ui.FindDescendant("SelectPage2"));
    Wait(0.5f);
    ASSERT_TRUE(center->CenteredObject());
    EXPECT_EQ(center->CenteredObject()->name, "ItemContainer2");
    pages.pageCount = 1;
    pages.Excute();
    Wait(0.1f);
    EXPECT_EQ(pages.container.size(), 1u);
    EXPECT_EQ(ui.FindDescendant("Marks")->Children().size(), 1u);
}
