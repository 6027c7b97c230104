/*
 * Has the player set two runes on a piece of equipment. OpenBoard brings up the character window
 * and, by two presses, the rune board; SetRune then runs for the first and the last of the
 * configured places, with a scene after each. The order is fixed, since SetRune works on the board
 * that OpenBoard leaves open.
 */
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/FlagHold.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/equipment/UIBasicEquipmentList.h"
#include "ui/features/equipment/UIEquipmentBoard.h"
#include "ui/features/equipment/UIEquipmentListController.h"
#include "ui/features/tutorial/RuneTutorial.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::UserFlagKey;
using Norwend::Zoz::TutorialManager;

// The first runes, on something that a character wears.
class UITutorialEquipStrengthening : public RuneTutorial {
public:
    UITutorialEquipStrengthening() : RuneTutorial(UserFlagKey::IndexTutorialEquipStrengthening, Seen::OnceOpened) {}

private:
    Routine Teach() override;
    Routine OpenBoard();
    Routine SetRune(std::uint32_t slotCode, float positionY);
    // One of these, if he is there. All places can be paid; the first and the last get their runes.
    Setting<std::vector<std::uint64_t>> playerCharacterCodeList{"playerCharacterCodeList"};
    Setting<Slots> slotCodes{"slotCodes"};
};
COMPONENT(UITutorialEquipStrengthening);

Routine UITutorialEquipStrengthening::Teach() {
    const FlagHold noOthers(TutorialManager::DisableMenuTutorial);
    co_await UntilAllIsTold();
    co_await PlayDrama(0);
    co_await OpenBoard();
    co_await PlayDrama(1);
    // The empty list is ruled out first, because front and back below need an entry. If the places
    // can't be paid, the lesson stops after scene 1.
    if (slotCodes->empty() || !CanSetRunes(slotCodes, true))
        co_return;
    // SetRune presses the confirm button of a dialog, so the dialog has to be switched on before
    // the first place is touched.
    Norwend::Zoz::Config::GetGameConfig().ShowSetRuneConfirmDialog.SetValue(true);
    co_await SetRune(slotCodes->front(), -350);
    co_await PlayDrama(2);
    co_await SetRune(slotCodes->back(), -400);
    co_await PlayDrama(3);
}

Routine UITutorialEquipStrengthening::OpenBoard() {
    WindowManager::ShowCharacterWindow([](CharacterWindow& window) { window.ToggleToEquipmentInfoTab(false); });
    co_await AwaitWindow(WindowIndex::CharacterWindow);
    const Ref<CharacterWindow> window(GetWindow<CharacterWindow>());
    // Goes backwards, so that the earliest entry is selected last and wins. With the codes 7, 8, 9
    // the calls are for 9, 8 and 7; if 7 isn't there, 8 stays selected.
    for (auto code = playerCharacterCodeList->rbegin(); code != playerCharacterCodeList->rend(); ++code)
        window->lists->ChangeSelectCharacter(*code);  // the first who is there stays
    co_await Seconds(WaitSecond);
    if (auto* lists = window->GetEquipmentListController()) {
        lists->SwitchList(UIEquipmentListController::DisplayListType::Basic);
        lists->basicList->ResetScrollPosition();
    }
    // This key is not the lesson's own; it is sent before the presses that lead to the board.
    TutorialManager::SendTutorialEnd(UserFlagKey::IndexTutorialMenuCharaEquipmentBoard);
    co_await Press("UIEquipmentInfoCell.OnClickEquipmentBoard", "DIC_TUTORIAL_REINFORCE_EQUIP_10", -350);
    co_await AwaitWindow(WindowIndex::EquipmentEnhanceSelectWindow);
    co_await Press("EquipmentEnhanceSelectWindow.OnClickRuneBoard", "DIC_TUTORIAL_REINFORCE_EQUIP_40", -350);
    co_await AwaitWindow(WindowIndex::EquipmentBoard);
}

Routine UITutorialEquipStrengthening::SetRune(std::uint32_t slotCode, float positionY) {
    co_await TouchPlace(slotCode, "DIC_TUTORIAL_REINFORCE_EQUIP_20");
    co_await Press("UIEquipmentBoardConfirmDialog.OnClickConfirm", "DIC_TUTORIAL_REINFORCE_EQUIP_30", positionY);
    // Having the rune isn't enough: the board must be idle too, or the next scene and touch would
    // come while it is still at work.
    co_await Await([&] { return Board().HasRune(slotCode) && !Board().IsBusy(); });
    co_await Seconds(WaitSecond);
}
