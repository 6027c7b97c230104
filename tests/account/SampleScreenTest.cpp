/*
 * Builds the sample screen from its prefab, presses its buttons by caption and reads the outcome
 * in the log that the screen shows. The fixture first writes a configuration that points the
 * sample to the test world's account service, then makes the prefab below an interface root.
 * Answers come later than the press, so Shows waits for a text, whereas lines added by hand are
 * checked at once.
 */
#include "AccountServiceTest.h"
#include "account/sample/ZodoSampleGUI.h"
#include "engine/AppFolders.h"
#include "engine/Assets.h"
#include "engine/Button.h"
#include "engine/Interface.h"
#include "engine/Label.h"

using namespace QuorveZodo::Sample;

namespace {

class SampleScreenTest : public AccountServiceTest {
protected:
    SampleScreenTest() {
        Files::Write(AppFolders::Data() / "QuorveZodo/Config/ZodoDev.json",
                     R"({"ZodoAccessToken": ")" + world.AccessToken() + R"(", "ZodoBaseUrl": ")" +
                         world.AccountService() + R"(", "EnableDeviceTracking": true})");
        auto& top = scene.Root().AddChild("UI");
        top.Add<InterfaceRoot>();
        Shared<Prefab>(std::dynamic_pointer_cast<Prefab>(Assets::Load("QuorveZodo/UI/ZodoSample.prefab")))->Make(top);
        view = scene.Find<ZodoSampleGUIView>();
        Frame();
    }
    // The debug switch is static and would stay on for the tests that follow.
    ~SampleScreenTest() override { QuorveZodo::ZodoSystem::SetDebugEnabled(false); }
    // Presses the first button whose label is exactly this caption and leaves. FAIL is reached
    // when none matches. The label is read unchecked, so a button in the scene needs one.
    void Click(const std::string& caption) {
        for (auto* button : scene.FindAll<Button>())
            if (button->GetObject().FindBelow<Label>(true)->text == caption)
                return button->OnClick();
        FAIL() << caption;
    }
    bool Shows(const std::string& text) {
        return Until([&] { return view->LogText().find(text) != std::string::npos; });
    }
    ZodoSampleGUIView* view;
};

}  // namespace

TEST_F(SampleScreenTest, EveryOperationAnswersInTheLog) {
    // Makes the age count: no birth date is entered here, so the purchase below ends in
    // BirthDateNotRegistered.
    world.Tell("purchases ask");
    Click("VESK SDK Version");  // chooses the environment
    EXPECT_TRUE(Shows("VESK SDK Version = 8.2.6"));
    Click("Login");
    EXPECT_TRUE(Shows("[ZodoLoginResult success]"));
    Click("Open Shop");
    Click("Shop");  // once more, before its products have come
    // Waiting for at least 4 also ends when the second press has doubled the list, and the exact
    // check after it then names the wrong number.
    EXPECT_TRUE(Until([&] { return scene.FindObject("Buttons")->Children().size() >= 4; }));
    EXPECT_EQ(scene.FindObject("Buttons")->Children().size(), 4u);
    Click("Buy 1 stones");
    EXPECT_TRUE(Shows("BuyProduct result: [ZodoPurchaseResult BirthDateNotRegistered")) << view->LogText();
    Click("Auth");
    Click("Get ZodoDeviceToken");
    EXPECT_TRUE(Shows("ZodoDeviceToken = ***"));
}

TEST_F(SampleScreenTest, LongMessagesAreCut) {
    view->AddLog(std::string(2000, 'a'));
    // 1021 letters and three dots make 1024 characters, after the line break that begins an entry.
    EXPECT_EQ(view->LogText(), "\n" + std::string(1021, 'a') + "...");
    // At 1000 letters none of these is cut by itself, so 70000 letters together try the limit of
    // the whole log.
    for (int i = 0; i < 70; ++i)
        view->AddLog(std::string(1000, 'b'));
    EXPECT_LE(view->LogText().size(), ZodoSampleGUIView::kLongestLog);
}
