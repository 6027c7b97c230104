#include "core/assets/ResourceStore.h"
#include "engine/Anchors.h"
#include "engine/Button.h"
#include "engine/Device.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "engine/Toggle.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/windows/CommonPurchaseDialog.h"

class CommonDialogTest : public WindowGame {
protected:
    using Type = CommonDialogButtonType;
    Callback<> Note(const char* what) {
        return {this, [this, what] { story += what; }};
    }
    CommonDialog& Dialog() { return CommonDialogManager::GetInstance()->dialog(); }
    // The buttons from left to right.
    std::string Buttons() {
        std::map<float, std::string> captions;
        for (auto* button : Dialog().m_btnParent->FindAllBelow<CommonDialogBtn>())
            captions[button->GetObject().Position().x] = button->textLabel->text;
        std::string all;
        for (const auto& [x, caption] : captions)
            all += caption + "|";
        return all;
    }
    void Answer(Type::Value type) { Tap(Dialog().GetButton(type)->GetObject()); }
    std::string story;
};

TEST_F(CommonDialogTest, AnswersAndCloses) {
    CommonDialogManager::Open_YesNo("Go on?", Note("yes "), Note("no "));
    Wait(0.3f);
    EXPECT_EQ(Buttons(), "No|Yes|");
    EXPECT_EQ(Dialog().m_mainTextLabel->text, "Go on?");
    EXPECT_FALSE(Dialog().scrollCollider->IsEnabled());
    Answer(Type::YES);
    Wait(0.3f);
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());

    CommonDialogManager::Open_Ok("Done.", Note("ok "));
    Wait(0.3f);
    EXPECT_EQ(Buttons(), "OK|");
    Dialog().OnBackButton();
    EXPECT_EQ(story, "yes ok ");
    Wait(0.3f);
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
}

TEST_F(CommonDialogTest, ANewerRequestTakesThePlace) {
    CommonDialogManager::Open_OkCancel("First", Note("ok "), {this, [this] {
                                                                  story += "cancel ";
                                                                  CommonDialogManager::Open_Ok("From the first");
                                                              }});
    CommonDialogManager::Open_Ok("Second", {this, [] { CommonDialogManager::Open_Ok("Third"); }});
    EXPECT_EQ(story, "cancel ");
    EXPECT_EQ(Dialog().m_mainTextLabel->text, "Second");
    Wait(0.3f);
    Answer(Type::OK);  // its action asks for the next
    Wait(0.3f);
    EXPECT_EQ(Dialog().m_mainTextLabel->text, "Third");
    EXPECT_TRUE(CommonDialogManager::IsCommonDialogOpened());
    EXPECT_EQ(story, "cancel ");
}

TEST_F(CommonDialogTest, AQuestionThatIsTakenAwayIsRefusedOnce) {
    const auto ask = [this](const char* name, const Callback<>& no) {
        CommonDialogManager::Open_YesNo(name, Note("yes "), no);
    };
    const Callback<> askAgain(this, [&] {
        story += "first ";
        ask("Really?", Note("second "));
    });
    ask("Replaced", askAgain);
    CommonDialogManager::Open_TwoEditedText("Closed", "Again", "Stop", Note("again "), Note("stop "));
    EXPECT_EQ(story, "first second ");
    CommonDialogManager::ForceClose();
    CommonDialogManager::ForceClose();
    EXPECT_EQ(story, "first second stop ");
    Wait(0.3f);
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());

    ask("Answered", Note("no "));
    Wait(0.3f);
    Answer(Type::YES);
    CommonDialogManager::ForceClose();
    EXPECT_EQ(story, "first second stop yes ");
}

TEST_F(CommonDialogTest, LongTextsScroll) {
    std::string text;
    for (int i = 0; i < 40; ++i)
        text += "line\n";
    CommonDialogManager::Open_Ok(text);
    EXPECT_TRUE(Dialog().scrollCollider->IsEnabled());
    CommonDialogManager::Open_Ok("short");
    EXPECT_FALSE(Dialog().scrollCollider->IsEnabled());
    CommonDialogManager::Open_Ok("short", {}, false, true);
    EXPECT_TRUE(Dialog().scrollCollider->IsEnabled());
}

TEST_F(CommonDialogTest, ChoicesAreUsedAgain) {
    const auto open = [this](int count) {
        std::vector<CommonDialog::Choice> choices;
        for (int i = 0; i < count; ++i)
            choices.push_back({std::to_string(i), {this, [this, i] { story += std::to_string(i) + " "; }}});
        CommonDialogManager::Open_MultipleButton(choices, {0, 5});
        Wait(0.3f);
    };
    open(5);
    open(3);
    const auto& buttons = Dialog().m_poolBtnTable->GetObject().Children();
    EXPECT_EQ(buttons.size(), 5u);
    EXPECT_EQ(Dialog().m_poolBtnTable->ChildList().size(), 3u);
    Tap(*buttons[1]);
    Wait(0.3f);
    EXPECT_EQ(story, "1 ");
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
}

TEST_F(CommonDialogTest, BannersShowTheirPictures) {
    const auto picture = Shared<Texture>::Make(100, 200, std::vector<std::uint32_t>(20'000));
    Norwend::Zoz::ResourceStore::Instance()->SaveResourceToCache("UI/Fair/Atlas/Fair/tent.png", picture);
    CommonDialogManager::Open_MultipleBannerButton(
        {{.bgAtlasPathWithExtension = "UI/Fair/Atlas/Fair.prefab", .bgSpriteName = "tent", .shouldAutoFitBG = true},
         {.onClick = Note("second ")}});
    Wait(0.3f);
    const auto& banners = Dialog().m_poolBtnTable->GetObject().Children();
    ASSERT_EQ(banners.size(), 2u);
    const auto& tent = *banners[0]->FindBelow<Sprite>();
    EXPECT_EQ(tent.texture, picture);
    const auto& room = Dialog().bannerButtonTemplate.Original().GetObject().Get<Widget>();
    EXPECT_EQ(tent.Width(), room.Width());  // a narrow picture fills the width
    EXPECT_EQ(tent.Height(), room.Height());
    Tap(*banners[1]);
    EXPECT_EQ(story, "second ");
}

TEST_F(CommonDialogTest, TheCheckboxTellsOfChanges) {
    Callback<bool> changed(this, [this](bool on) { story += on ? "on " : "off "; });
    CommonDialogManager::Open_CheckboxOkCancel("Sell?", "Don't ask again", true, changed, Note("ok "));
    Wait(0.3f);
    EXPECT_EQ(story, "");
    Tap(Dialog().m_checkbox->GetObject());
    EXPECT_EQ(story, "off ");
}

TEST_F(CommonDialogTest, APurchaseRunsOnceAfterTheDialogHasClosed) {
    auto& dialog = OpenWindow<CommonPurchaseDialog>();
    dialog.CommmonStoneSetUp(300, Norwend::Zoz::LayerUtility::GuiFront,
                             {this, [&] { story += dialog.isDuringCloseAnimation() ? "early " : "bought "; }}, {},
                             "Twice as much!");
    EXPECT_EQ(dialog.descriptionLabel->text, "Use 300 stones?\nTwice as much!");
    Press("CommonPurchaseDialog.OnClickBuy");
    Call("CommonPurchaseDialog.OnClickBuy");
    EXPECT_EQ(story, "");
    Wait(0.3f);
    EXPECT_EQ(story, "bought ");
}

TEST_F(CommonDialogTest, ADescriptionMovesUpAndBackAgain) {
    auto& dialog = OpenWindow<CommonPurchaseDialog>();
    auto& top = dialog.descriptionLabel->GetAnchors().top;
    top.Set(nullptr, 1, -200);
    dialog.subDescriptionLabel->GetAnchors().top.Set(nullptr, 1, -100);
    for (const auto& [sub, place] : {std::pair("", -100), {"", -100}, {"Really?", -200}, {"", -100}}) {
        dialog.SetUp(CommonPurchaseDialog::PurchaseType::None, "", "", "", "", Norwend::Zoz::LayerUtility::GuiFront, {},
                     {}, sub);
        EXPECT_EQ(top.absolute, place);
        EXPECT_EQ(dialog.subDescriptionLabel->GetObject().IsActive(), *sub != 0);
    }
}

TEST_F(CommonDialogTest, TheWayToAFacilityNeedsTheLevel) {
    const MasterData data(R"({"StringTable": {"DIC_CMN_NOT_RELEASED_FACILITY": "{1} at {0}"},
        "NorwendFacilityTable": {"5": {"code": 5, "name": "Forge", "evolitionUnlockNorwendLevel": 9}, "6": {"code": 6}}})");
    for (const std::uint64_t facility : {5, 6})
        CommonDialogManager::CheckInstalledNorwendFacility(facility, Note("installed "), Note("owned "), Note("shop "),
                                                           Note("later "));
    EXPECT_EQ(Dialog().m_mainTextLabel->text, "Forge at 9");
    EXPECT_EQ(story, "later shop ");
}

TEST_F(CommonDialogTest, TheLetterTellsOfTheDevice) {
    CommonDialogManager::Open_OfficialMailForm();
    EXPECT_TRUE(CommonDialogManager::IsCommonDialogOpened());  // its address isn't known yet
    const Device::Fixed device({.model = "A B", .system = "S 1"});
    const MasterData data(R"({"GameSettings": {"OFFICIAL_MAIL_FORM": ["https://example.com/?m={0}&p={2}&s={3}"]}})");
    CommonDialogManager::Open_OfficialMailForm();
    EXPECT_EQ(Device::Wanted().openedUrls.back(), "https://example.com/?m=A%20B&p=Android&s=S%201");
}
