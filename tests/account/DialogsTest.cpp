/*
 * Opens the account dialogs through the static calls of ZodoUI, presses their buttons as a player
 * would and checks the texts and the answers that come back. The fixture finds inputs, labels and
 * buttons by object name below the front dialog, so a dialog must be open before a test types,
 * reads or clicks. Frames are run before a lookup and after a click, so that what a press opens or
 * closes has settled by the next check.
 */
#include "account/ui/ZodoGenericDialogUI.h"
#include "account/ui/ZodoUI.h"
#include "engine/Button.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "tests/GameTest.h"

using QuorveZodo::UI::ZodoUI;
using QuorveZodo::UI::Impl::ZodoGenericDialogUI;
using QuorveZodo::UI::Impl::ZodoOverlayCanvas;

namespace {

class DialogsTest : public GameTest, public Tracked {
protected:
    ZodoGenericDialogUI& Dialog() {  // the one in front
        // back() of an empty list is undefined, so this needs an open dialog.
        Frames();
        return *scene.FindAll<ZodoGenericDialogUI>().back();
    }
    std::string Text(const char* name) { return Dialog().GetObject().FindDescendant(name)->Get<Label>().text; }
    void Type(const char* input, const char* text) {
        Dialog().GetObject().FindDescendant(input)->Get<InputField>().SetValue(text);
    }
    void Click(const char* button) {
        auto& object = *Dialog().GetObject().FindDescendant(button);
        // OnClick is called directly and would not notice a hidden button by itself.
        EXPECT_TRUE(object.IsActiveInHierarchy()) << button;
        object.Get<Button>().OnClick();
        Frames();
    }
    bool IsOverlayShown() { return scene.Find<ZodoOverlayCanvas>(); }
};

}  // namespace

TEST_F(DialogsTest, AgeIsAskedUntilItIsANumberAndConfirmed) {
    std::string answer;
    const ZodoUI::InputAgeCallback callback(
        this, [&](bool, int year, int month) { answer = std::to_string(year) + " " + std::to_string(month); });
    ZodoUI::InputAge(callback);
    // These digits are full-width ones, which the dialog answers with a request for numbers.
    Type("Input1", "１９９０");
    Type("Input2", "7");
    Click("Yes");
    EXPECT_EQ(Text("Message"), "数字で入力してください。");
    Click("Yes");
    EXPECT_FALSE(IsOverlayShown());

    ZodoUI::InputAge(callback);
    Type("Input1", "1990");
    Type("Input2", "7");
    Click("Yes");
    EXPECT_EQ(Text("Notice"), "1990/7");
    // Still empty: neither the rejected round above nor the open confirmation has handed over an
    // age.
    EXPECT_EQ(answer, "");
    Click("Yes");
    EXPECT_EQ(answer, "1990 7");
}

TEST_F(DialogsTest, EachOperationAsksAndHearsTheAnswer) {
    std::string answers;
    const ZodoUI::ShowEmailBackupCallback onCommand(this,
                                                    [&](const std::string& command) { answers += command + ";"; });
    for (const char* button : {"Yes", "No", "Other"}) {
        ZodoUI::ShowEmailBackup("alba@example.org", onCommand);
        EXPECT_EQ(Text("Notice"), "alba@example.org");
        Click(button);
    }
    // Yes gives "regenerate", No an empty command and Other "delete", hence two semicolons in a
    // row.
    EXPECT_EQ(answers, "regenerate;;delete;");

    answers.clear();
    ZodoUI::InputZodoRestoreToken({this, [&](bool, const std::string& token) { answers += token; }});
    Type("Input1", "abc");
    Click("Yes");
    Click("No");
    EXPECT_EQ(Text("Message"), "引き継ぎをキャンセルしました。");
    EXPECT_EQ(answers, "");
}

TEST_F(DialogsTest, TheOverlayStaysUntilTheLastOneCloses) {
    // Starts as true, so that the false below can come from the callback alone.
    bool isPermitted = true;
    ZodoUI::CheckParentalControl({this, [&](bool permitted) { isPermitted = permitted; }});
    Click("No");
    EXPECT_FALSE(isPermitted);
    EXPECT_TRUE(IsOverlayShown());  // a notice tells why
    Click("Yes");
    EXPECT_FALSE(IsOverlayShown());
}
