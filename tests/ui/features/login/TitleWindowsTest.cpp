#include "app/AccessPoint.h"
#include "app/GraphicsConfig.h"
#include "core/settings/Config.h"
#include "engine/Button.h"
#include "engine/Device.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Rendering.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/login/AccountModel.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/features/login/InheritanceWindows.h"
#include "ui/features/login/UITermOfServiceWindow.h"
#include "ui/features/settings/UIGraphicsSetupWindow.h"

using namespace Norwend::Zoz;

class TitleWindowsTest : public WindowGame {
protected:
    std::string TextOf(const char* name, WindowIndex index) {
        return WindowManager::GetWindow(index)->GetObject().FindDescendant(name)->Get<Label>().text;
    }
    TestFolder folder;
};

// ---- Graphics

TEST_F(TitleWindowsTest, AQualityTakesEffectWhenItIsConfirmed) {
    const MasterData data("{}");
    GraphicsConfig::Initialize();
    GameConfig& config = Config::GetGameConfig();
    auto& window = OpenWindow<UIGraphicsSetupWindow>();
    EXPECT_EQ(window.GetSelectedQuality(), UIGraphicsSetupWindow::GraphicsQuality::Low);
    EXPECT_EQ(config.GraphicsShadow.value(), 0);

    Press("UIGraphicsSetupWindow.OnClickHigh");
    EXPECT_EQ(window.GetSelectedQuality(), UIGraphicsSetupWindow::GraphicsQuality::High);
    EXPECT_EQ(config.GlobalGraphicsSettingData.value(), 20);
    EXPECT_NE(GetRenderSettings().shadows.kind, ShadowSettings::Kind::None);
    EXPECT_FALSE(config.GlobalGraphicsSetup.value());
    Press("UIGraphicsSetupWindow.OnClickConfirm");
    EXPECT_TRUE(config.GlobalGraphicsSetup.value());
    EXPECT_EQ(GetRenderSettings().shadows.distance, 200);
    EXPECT_EQ(config.Fps.value(), 60);  // though no table says so
    EXPECT_EQ(GetRenderSettings().resolution, (Vector2{1919, 1079}));
    Display::SetSize({2560, 1440});
    Frames(2);
    EXPECT_EQ(GetRenderSettings().resolution, (Vector2{2559, 1439}));
    Display::SetSize({1920, 1080});
    Frames(2);
    EXPECT_TRUE(GetRenderSettings().globals.HasKeyword("SPECULAR_ON"));

    Wait(0.5f);
    OpenWindow(WindowIndex::GraphicsSetupWindow);
    Press("UIGraphicsSetupWindow.OnClickLowest");
    Press("UIGraphicsSetupWindow.OnClickConfirm");
    EXPECT_TRUE(CommonDialogManager::IsCommonDialogOpened());  // the field will look empty
    GraphicsConfig::Instance()->ApplyConfig();
    EXPECT_EQ(GetRenderSettings().resolution, (Vector2{960, 540}));
    EXPECT_FALSE(GetRenderSettings().globals.HasKeyword("SPECULAR_ON"));
}

TEST_F(TitleWindowsTest, WhoeverConfirmsWhatHeHasKeepsHisPixels) {
    const MasterData data("{}");
    GameConfig& config = Config::GetGameConfig();
    UIGraphicsSetupWindow::SetQualitySettings(UIGraphicsSetupWindow::GraphicsQuality::Low);
    config.GlobalGraphicsSetup.SetValue(true);
    config.GraphicsResolution.SetValue(4);
    OpenWindow(WindowIndex::GraphicsSetupWindow);
    Press("UIGraphicsSetupWindow.OnClickConfirm");
    EXPECT_EQ(config.GraphicsResolution.value(), 4);
}

TEST_F(TitleWindowsTest, WhoeverCancelsHasHisOwnGraphicsBack) {
    const MasterData data("{}");
    GameConfig& config = Config::GetGameConfig();
    config.GraphicsShadow.SetValue(2);
    config.Fps.SetValue(45);
    config.CreateFieldServant.SetValue(1);
    config.CreateFieldNorwend.SetValue(false);
    config.NorwendBeforeServant.SetValue(2);
    config.GlobalGraphicsSetup.SetValue(true);
    config.GlobalGraphicsSettingData.SetValue(UIGraphicsSetupWindow::kOwnQuality);
    OpenWindow(WindowIndex::GraphicsSetupWindow);
    EXPECT_TRUE(IsSeen("ownQuality"));
    Press("UIGraphicsSetupWindow.OnClickHigh");
    EXPECT_FALSE(IsSeen("ownQuality"));
    Press("UIGraphicsSetupWindow.OnClickNormal");
    EXPECT_EQ(config.CreateFieldServant.value(), 0);
    Press("UIGraphicsSetupWindow.OnClickCancel");
    EXPECT_EQ(config.GraphicsShadow.value(), 2);
    EXPECT_EQ(config.Fps.value(), 45);
    EXPECT_EQ(config.CreateFieldServant.value(), 1);
    EXPECT_FALSE(config.CreateFieldNorwend.value());
    EXPECT_EQ(config.NorwendBeforeServant.value(), 2);
}

// ---- Terms

TEST_F(TitleWindowsTest, TermsAreAcceptedOnce) {
    int accepted = 0, declined = 0;
    UITermOfServiceWindow::Ask({this, [&] { ++accepted; }}, {this, [&] { ++declined; }});
    Wait(0.5f);
    Press("UITermOfServiceWindow.OcClickGoToPp");
    EXPECT_EQ(TextOf("confirmTitleLabel", WindowIndex::TermOfServiceWindow), "Privacy policy");
    EXPECT_TRUE(IsSeen("privacyPolicyMainText"));
    Press("UITermOfServiceWindow.OcClickGoToTop");
    EXPECT_TRUE(IsOpen(WindowIndex::TermOfServiceWindow));
    const auto& window = *WindowManager::GetWindow(WindowIndex::TermOfServiceWindow);
    (*window.FindHandler("OnClickAccept"))();
    (*window.FindHandler("OnClickAccept"))();
    (*window.FindHandler("OnClickDecline"))();
    EXPECT_EQ(accepted, 1);
    EXPECT_EQ(declined, 0);
}

TEST_F(TitleWindowsTest, OneDocumentClosesWithItsWayBack) {
    UITermOfServiceWindow::Show(UITermOfServiceWindow::DisplayCategory::FundSettlementLaw);
    Wait(0.5f);
    EXPECT_TRUE(IsSeen("fundSettlementLawMainText"));
    EXPECT_FALSE(IsSeen("termOfServiceMainText"));
    Press("UITermOfServiceWindow.OcClickGoToTop");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::TermOfServiceWindow));
}

// ---- Transfer

TEST_F(TitleWindowsTest, TheTransferFormTakesATokenFromALink) {
    UIInheritanceMenu::Show(false, {});
    Wait(0.5f);
    EXPECT_TRUE(IsSeen("formButton"));
    Press("UIInheritanceMenu.OnClickInheritFormButton");
    Wait(1);
    ASSERT_TRUE(IsOpen(WindowIndex::InheritFormWindow));
    EXPECT_FALSE(IsOpen(WindowIndex::InheritanceWindow));
    const auto& form = WindowManager::GetWindow(WindowIndex::InheritFormWindow)->GetObject();
    const auto& submit = form.FindDescendant("submitButton")->Get<Button>();
    auto& input = form.FindDescendant("formInput")->Get<InputField>();
    EXPECT_FALSE(submit.IsClickable());
    input.SetValue("a");
    EXPECT_TRUE(submit.IsClickable());
    input.SetValue("");
    EXPECT_FALSE(submit.IsClickable());
    Norwend::Models::AccountModel::Get().SetZodoDeepZodoRestoreToken("token");
    EXPECT_EQ(input.Value(), "token");
    EXPECT_TRUE(submit.IsClickable());

    Press("UIInheritFormWindow.OnSubmit");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::InheritFormWindow));
    EXPECT_EQ(Norwend::Models::AccountModel::Get().ZodoDeepZodoRestoreToken(), "");
    Call("CommonDialog.OnBackButton");  // no: back to the form, as it was
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::InheritFormWindow));
    EXPECT_EQ(input.Value(), "token");
}

TEST_F(TitleWindowsTest, InTheGameTheAccountCanOnlyBePrepared) {
    UIInheritanceMenu::Show(true, {});
    Wait(0.5f);
    EXPECT_TRUE(IsSeen("Register"));
    EXPECT_FALSE(IsSeen("formButton"));
}

TEST_F(TitleWindowsTest, WhoDoesNotPrepareHisAccountIsBackWhereHeCameFrom) {
    OpenWindow(WindowIndex::MessageWindow).Close();
    UIInheritanceMenu::Show(true, WindowIndex::MessageWindow);
    Press("UIInheritanceMenu.OnClickRegistButton");
    Press("CommonDialog.Cancel");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::InheritanceWindow));
    EXPECT_TRUE(IsOpen(WindowIndex::MessageWindow));
}

// ---- The back key

TEST_F(TitleWindowsTest, TheBackKeyLeavesOutNoAnswer) {
    const MasterData data("{}");
    const auto pressBack = [this](WindowIndex index) {
        (*BackHandler::Of(*WindowManager::GetWindow(index)))();
        Wait(0.5f);
    };
    UITermOfServiceWindow::Ask({}, {});
    Wait(0.5f);
    Press("UITermOfServiceWindow.OcClickGoToTos");
    pressBack(WindowIndex::TermOfServiceWindow);  // to the question
    pressBack(WindowIndex::TermOfServiceWindow);
    EXPECT_TRUE(IsOpen(WindowIndex::TermOfServiceWindow));

    for (const bool canCancel : {false, true}) {
        UIGraphicsSetupWindow::Show(canCancel);
        Wait(0.5f);
        pressBack(WindowIndex::GraphicsSetupWindow);
        EXPECT_EQ(IsOpen(WindowIndex::GraphicsSetupWindow), !canCancel);
    }
}
