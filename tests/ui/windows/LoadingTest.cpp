#include "engine/Label.h"
#include "engine/Slider.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/windows/UIKVBLoading.h"
#include "ui/windows/UISceneLoading.h"

using Scene_ = NorwendSceneManagerGameSceneType;

class LoadingTest : public WindowGame {
protected:
    UISceneLoading& loading = Open<UISceneLoading>();
};

TEST_F(LoadingTest, TheBarFollowsAndNeverGoesBack) {
    loading.Open();
    const auto& bar = *loading.loadingProgressBar;
    EXPECT_FALSE(bar.IsShown());
    loading.SetProgress(0.5f);
    Frames();
    EXPECT_NEAR(bar.Value(), 0.02f, 1e-4f);
    Frames(200);
    EXPECT_NEAR(bar.Value(), 0.5f, 1e-2f);
    loading.SetProgress(0.8f, true);
    loading.SetProgress(0.3f);
    Frames(5);
    EXPECT_FLOAT_EQ(bar.Value(), 0.8f);
    EXPECT_EQ(loading.loadingProgressBarLabel->text, "80%");
    loading.Close();
    EXPECT_EQ(bar.Value(), 0);
    EXPECT_FALSE(bar.IsShown());
}

TEST_F(LoadingTest, TipsBelongToTheWay) {
    loading.SetUp(Scene_::Title, Scene_::Field);
    EXPECT_FALSE(loading.showTips());
    const MasterData data(R"({"LoadingTipsTable": [
        {"tips": {"title": "A", "text": "area"}, "flagSceneChangeArea": 1},
        {"tips": {"title": "B", "text": "battle"}, "flagSceneFieldToBattle": 1, "flagSceneBattleToField": 1},
        {"tips": {"title": "C", "text": "later"}, "flagSceneChangeArea": 1, "degreeOfProgress": 3}]})");
    const auto tip = [&](Scene_ from, Scene_ to) {
        loading.SetUp(from, to);
        return loading.tipsLabel->text.Get();
    };
    EXPECT_EQ(tip(Scene_::Field, Scene_::Field), "area");
    EXPECT_EQ(tip(Scene_::Field, Scene_::Battle), "battle");
    EXPECT_EQ(tip(Scene_::KVB, Scene_::Field), "battle");
    EXPECT_EQ(tip(Scene_::Field, Scene_::Title), "");
    EXPECT_FALSE(loading.tipsArea->IsActive());  // nothing to leaf through
    EXPECT_EQ(tip(Scene_::Field, Scene_::Field), "area");
    EXPECT_TRUE(loading.tipsArea->IsActive());
}

TEST_F(LoadingTest, TipsAreLeafedThrough) {
    std::string rows;
    for (int i = 0; i < 25; ++i)
        rows += std::string(i ? "," : "") + R"({"tips": {"text": ")" + std::to_string(i) +
                R"("}, "flagSceneGameBegin": 1})";
    const MasterData data(R"({"LoadingTipsTable": [)" + rows + "]}");
    for (int time = 0; time < 2; ++time) {
        loading.SetUp(Scene_::Begin, Scene_::Title);
        const int first = std::stoi(loading.tipsLabel->text);
        Frames(5);
        EXPECT_EQ(loading.GetObject().FindAllBelow<UISceneLoadingTipsCountItem>().size(), 25u);
        Press("UISceneLoading.OnClickNextTips");
        EXPECT_EQ(std::stoi(loading.tipsLabel->text), (first + 1) % 25);
        Press("UISceneLoading.OnClickPrevTips");
        Press("UISceneLoading.OnClickPrevTips");
        EXPECT_EQ(std::stoi(loading.tipsLabel->text), (first + 24) % 25);
        Press("UISceneLoading.OnClickBackGround");
        EXPECT_EQ(std::stoi(loading.tipsLabel->text), first);
    }
    const MasterData next("{}");  // on the way back to the title
    Press("UISceneLoading.OnClickNextTips");
    EXPECT_FALSE(loading.tipsLabel->text->empty());
}
