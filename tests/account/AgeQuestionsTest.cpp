/*
 * Leads the age question of a purchase through its windows, against services that answer within
 * the call and keep the birth year in memory. Ask starts the question, EnterBirth fills in the
 * form, Answer clicks a dialog, and the callback's result ends up as text in answer. While that
 * text is empty, the question is still open.
 */
#include "account/DummyBridges.h"
#include "account/ZodoAuth.h"
#include "account/ZodoPurchase.h"
#include "account/ZodoSystem.h"
#include "account/ZodoWebAPI.h"
#include "engine/InputField.h"
#include "engine/WallClock.h"
#include "tests/core/ServerClock.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/features/shop/UIZodoAgeConfirmWindow.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/DefaultTemplates.h"

using namespace QuorveZodo;
using namespace QuorveZodo::Impl;

namespace {

// A service that answers within the call: it knows one birth date, at first none.
class Service : public ZodoPurchaseWebAPI {
public:
    Service() : ZodoPurchaseWebAPI({}) {}
    void CheckAgeAvailable(const std::string&, const CheckAgeAvailableCallback& callback) override {
        // Year 0 means that no date is registered. The flag is true for births from 2007 on, and
        // leads to the question for the parents.
        if (year)
            callback(ZodoAPIResult::Success(), year > 2006);
        else
            callback(ZodoAPIResult(ZodoAPIErrorCode::PURCHASE_BIRTH_DATE_NOT_REGISTERED), false);
    }
    void InputAge(const std::string& token, int newYear, int, const InputAgeCallback& callback) override {
        // The year is kept before the check runs, so the callback gets the result that a later
        // check would give. The month plays no part.
        year = newYear;
        CheckAgeAvailable(token, callback);
    }
    int year = 0;
};

class Accounts : public ZodoAuthWebAPI {
public:
    Accounts() : ZodoAuthWebAPI({}) {}
    void CreateZodoDeviceToken(const CreateZodoDeviceTokenCallback& callback) override {
        callback(ZodoAPIResult::Success(), "device");
    }
    void CreateZodoSession(const std::string&, const CreateZodoSessionCallback& callback) override {
        callback(ZodoAPIResult::Success(), "session");
    }
};

class AgeQuestionsTest : public WindowGame {
protected:
    AgeQuestionsTest() {
        AddDefaultTemplates();
        // The service is a member with an initializer, so it exists before this body runs. The
        // game and the tests share it, which lets a test set the year beforehand or read what
        // arrived.
        ZodoSystem::Initialize(ZodoContext::Create({{},
                                                    std::make_shared<Accounts>(),
                                                    service,
                                                    std::make_shared<ZodoAuthDummyBridge>(),
                                                    std::make_shared<ZodoPurchaseDummyBridge>(),
                                                    std::make_shared<ZodoDeepZodoDummyBridge>(),
                                                    {},
                                                    {}}));
        ZodoAuth::LoginToZodoServer({this, [](const ZodoLoginResult&, const std::string&) {}});
    }
    void Ask() {
        answer.clear();
        ZodoPurchase::CheckAgeAvailableWithUI({this, [this](const ZodoUIResult& result, bool mayGoOn) {
                                                   // Results are appended, so a callback that came
                                                   // twice would show as a doubled text.
                                                   answer += result.CodeName() + (mayGoOn ? " yes" : " no");
                                               }});
        Wait(0.5f);
    }
    void Answer(CommonDialog::ButtonType::Value button) {
        Wait(0.5f);
        auto* dialog = scene.Find<CommonDialog>();
        // Ends only this function, not the test that called it.
        ASSERT_TRUE(dialog);
        dialog->OnClickButton(dialog->GetButton(button)->GetObject());
        Wait(0.5f);
    }
    void EnterBirth(const char* year, const char* month) {
        auto& window = WindowManager::GetWindow(WindowIndex::ZodoAgeConfirmWindow)->GetObject();
        window.FindDescendant("yearInput")->Get<InputField>().SetValue(year);
        window.FindDescendant("montheInput")->Get<InputField>().SetValue(month);
        Press("UIZodoAgeConfirmWindow.OnClickDecide");
    }

    // In milliseconds, this is 28 May 2026: whoever was born in 2006 turns twenty in that year.
    ServerClock clock{1'780'000'000'000};
    std::shared_ptr<Service> service = std::make_shared<Service>();
    std::string answer;
};

}  // namespace

TEST_F(AgeQuestionsTest, TheBirthDateIsAskedForAndConfirmed) {
    Ask();
    EnterBirth("1850", "44");
    // CANCEL on the confirmation leads back to the form and doesn't end the question, so no result
    // has come yet.
    Answer(CommonDialog::ButtonType::CANCEL);
    EXPECT_TRUE(IsOpen(WindowIndex::ZodoAgeConfirmWindow));
    EXPECT_EQ(answer, "");
    EnterBirth("1850", "44");
    Answer(CommonDialog::ButtonType::OK);
    EXPECT_EQ(answer, "Success yes");
    // The year typed as 1850 reaches the service as 1900.
    EXPECT_EQ(service->year, 1900);
}

TEST_F(AgeQuestionsTest, WhoCancelsBuysNothing) {
    Ask();
    Press("UIZodoAgeConfirmWindow.OnClickCancel");
    EXPECT_EQ(answer, "UserCanceled no");
    EXPECT_EQ(service->year, 0);
}

TEST_F(AgeQuestionsTest, AQuestionThatIsTakenAwayCountsAsCancelled) {
    // First the form alone is open when its window goes, then the confirmation as well. Either way
    // the purchase must get its one result, or it would wait forever.
    for (const bool isConfirming : {false, true}) {
        Ask();
        if (isConfirming)
            EnterBirth("1990", "4");
        Wait(0.5f);
        WindowManager::Delete(WindowIndex::ZodoAgeConfirmWindow);  // a battle begins
        Wait(0.5f);
        EXPECT_EQ(answer, "UserCanceled no");
        // No confirmation may outlive its round.
        CommonDialogManager::ForceClose();
    }
}

// A purchase waits behind its overlay while it asks.
TEST_F(AgeQuestionsTest, TheQuestionsLieInFrontOfTheWaitOverlay) {
    CommunicationWaiting::OpenWnd();
    Wait(1);
    Ask();
    // Tap touches the screen at the button's middle, so an overlay in front would take the touch
    // and the answer would stay empty. Answer wouldn't notice that, as it calls the dialog's
    // handler directly.
    Tap(*WindowManager::GetWindow(WindowIndex::ZodoAgeConfirmWindow)->GetObject().FindDescendant("OnClickCancel"));
    EXPECT_EQ(answer, "UserCanceled no");
    Ask();
    // 2015 is later than 2006, so OK on the date is followed by a second dialog, with YES among
    // its buttons.
    EnterBirth("2015", "1");
    Wait(1);
    Tap(scene.Find<CommonDialog>()->GetButton(CommonDialog::ButtonType::OK)->GetObject());
    Wait(1);
    auto* dialog = scene.Find<CommonDialog>();
    ASSERT_TRUE(dialog);
    Wait(1);
    Tap(dialog->GetButton(CommonDialog::ButtonType::YES)->GetObject());
    EXPECT_EQ(answer, "Success yes");
    CommunicationWaiting::ForceClose();
}

TEST_F(AgeQuestionsTest, ChildrenAskTheirParents) {
    // With a year registered, the form is skipped and the parents are asked at once.
    service->year = 2015;
    Ask();
    Answer(CommonDialog::ButtonType::YES);
    EXPECT_EQ(answer, "Success yes");
    Ask();
    Answer(CommonDialog::ButtonType::NO);
    // NO opens one more dialog, and the result comes only when that one is closed with OK.
    EXPECT_EQ(answer, "");
    Answer(CommonDialog::ButtonType::OK);
    EXPECT_EQ(answer, "UserCanceled no");
    Ask();
    CommonDialogManager::Open_Ok("something else");  // takes the question's place
    // No frame passes in between: the question is cancelled within the call that opens the other
    // dialog.
    EXPECT_EQ(answer, "UserCanceled no");
}
