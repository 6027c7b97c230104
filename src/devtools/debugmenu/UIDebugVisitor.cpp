/*
 * Edits OfflineWorld::visitor, the shared settings for playing without a server: the character,
 * the monsters and the start point. The lists write their choice straight into it, while the start
 * point goes both ways between it and a text input, through ShowStart and OnWritten. The remaining
 * buttons act on the running offline field: they take the present place as the start, go back to
 * the start, or leave for the title, with or without logging in afterwards.
 */
#include "UIDebugList.h"
#include "app/GameMainObject.h"
#include "app/NorwendSceneManager.h"
#include "app/TitleScene.h"
#include "core/NetworkManager.h"
#include "devtools/ByName.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Scene.h"
#include "engine/TextFormat.h"
#include "engine/Until.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/OfflineWorld.h"
#include "masterdata/CharacterData.h"
#include "masterdata/MobData.h"
#include "masterdata/Rows.h"
#include "masterdata/StringParseHelper.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

// Who walks and fights where there is no server, from which point, and how he gets out of there again.
class UIDebugVisitor : public NorwendBehaviour {
private:
    void OnShown() override;
    void OnWritten();
    void ShowStart();
    void OnClickStartHere();
    void OnClickBackToStart();
    void OnClickTitle() { GoToTitle(); }
    void OnClickGame();
    static bool IsOffline();  // else says so
    static bool GoToTitle();
    static Routine LogIn();

    Bound<UIDebugList> heroList{"heroList"}, monsterList{"monsterList"};
    Bound<InputField> startInput{"startInput"};
    using Me = UIDebugVisitor;
    Handler onWritten_{"OnWritten", this, &Me::OnWritten, Absent},
        onHere_{"OnClickStartHere", this, &Me::OnClickStartHere},
        onBack_{"OnClickBackToStart", this, &Me::OnClickBackToStart}, onTitle_{"OnClickTitle", this, &Me::OnClickTitle},
        onGame_{"OnClickGame", this, &Me::OnClickGame};
};
COMPONENT(UIDebugVisitor);

void UIDebugVisitor::OnShown() {
    // The monsters begin with a row of code 0, so that an earlier choice can be set back to 0.
    std::vector<UIDebugList::Row> heroes, monsters{{"Those of the text", 0}};
    for (const auto& hero : AllRows(Tables().CharacterTable))
        heroes.push_back({FormatText("{0} {1}", hero->name.Str(), hero->rarity), hero->code});
    for (const auto& monster : AllRows(Tables().MobTable))
        monsters.push_back({monster->name.Str(), monster->code});
    heroList->Show(heroes);
    monsterList->Show(monsters);
    heroList->onChosen = {this, [](const UIDebugList::Row& row) { OfflineWorld::visitor.characterCode = row.code; }};
    monsterList->onChosen = {this, [](const UIDebugList::Row& row) {
                                 OfflineWorld::visitor.monsterCode = static_cast<std::uint32_t>(row.code);
                             }};
    ShowStart();
}
// Without a start point the input is empty, which OnWritten in turn reads as none.
void UIDebugVisitor::ShowStart() {
    const auto& start = OfflineWorld::visitor.startPoint;
    startInput->SetValue(
        start ? FormatText("{0:0.#} {1:0.#} {2:0.#} {3}", start->x, start->y, start->z, start->direction) : "", false);
}
void UIDebugVisitor::OnWritten() {
    std::vector<float> numbers;
    for (const auto part : SplitText(TrimText(startInput->Value()), ' '))
        if (const auto number = ParseNumber<float>(part))
            numbers.push_back(*number);
    // Fewer than three numbers clear the start point. Three get a direction of 0, and whatever
    // follows the fourth is cut off.
    numbers.resize(numbers.size() < 3 ? 0 : 4);
    // The direction is brought into 0 to 360 before the cast, as a negative one wouldn't fit an
    // unsigned number: 450 becomes 90, and -90 becomes 270.
    if (numbers.empty())
        OfflineWorld::visitor.startPoint.reset();
    else
        OfflineWorld::visitor.startPoint = {numbers[0], numbers[1], numbers[2],
                                            static_cast<std::uint32_t>(Maths::Repeat(numbers[3], 360))};
    // Shows what was understood: "10 x 0 5" turns into "10 0 5 0", since parts that aren't numbers
    // are skipped.
    ShowStart();
}

// True also means that FieldScene has an instance, which OnClickBackToStart relies on.
bool UIDebugVisitor::IsOffline() {
    const bool isOffline = GameMainObject::IsOfflineMode() && FieldScene::GetInstance();
    if (!isOffline)
        CommonDialogManager::Open_Ok("Only where one walks without a server.");
    return isOffline;
}
void UIDebugVisitor::OnClickStartHere() {
    const auto field = IsOffline() ? FieldManager::GetInstance() : nullptr;
    if (!field || !field->Self)
        return;
    const auto& self = field->Self->GetObject();
    // The direction is kept in whole degrees, cut and not rounded: 89.7 becomes 89.
    OfflineWorld::visitor.startPoint =
        NetworkManager::c3sVectorDirection(self.Position(), static_cast<int>(self.Angles().y));
    ShowStart();
}
void UIDebugVisitor::OnClickBackToStart() {
    if (!IsOffline())
        return;
    FieldScene::GetInstance()->Offline->SetUpStartPosition();
    WindowManager::Close(WindowIndex::PreproDebug);
}

// Tells whether it is really going to the title, so that OnClickGame doesn't start a login from
// elsewhere.
bool UIDebugVisitor::GoToTitle() {
    if (!IsOffline())
        return false;
    WindowManager::Close(WindowIndex::PreproDebug);
    GameMainObject::GetInstance()->OfflineInit.reset();
    GameMainObject::GoToTitle();
    return true;
}
// GameMainObject runs the routine because this window is closed by then and the scene is about to
// change. LogIn is static and needs nothing of the page.
void UIDebugVisitor::OnClickGame() {
    if (GoToTitle())
        GameMainObject::StartRoutineFromOutside(LogIn());
}
// Waits until the login is open and the scene change is over, then calls the handler of a click on
// the login window's background. The scene is looked up after the wait, so it is the new one.
Routine UIDebugVisitor::LogIn() {
    co_await Until([] { return TitleScene::IsLoginOpen() && NorwendSceneManager::IsSceneChangeFinished(); });
    ByName::Call(currentScene->Root(), "LoginWindow.OnClickBackGround");
}
