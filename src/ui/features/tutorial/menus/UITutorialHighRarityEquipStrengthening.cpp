/*
 * Shows two places on the equipment board without setting a rune: each is touched, and its confirm
 * dialog is cancelled again. Teach goes on only if runes can be set, and reports the end before
 * the first drama.
 */
#include "UITutorialHighRarityEquipStrengthening.h"

#include "core/Constants.h"
#include "engine/ComponentType.h"
#include "engine/FlagHold.h"
#include "tutorial/TutorialManager.h"

using Norwend::Models::UserFlagKey;
using Norwend::Zoz::TutorialManager;

COMPONENT(UITutorialHighRarityEquipStrengthening);

UITutorialHighRarityEquipStrengthening::UITutorialHighRarityEquipStrengthening()
    : RuneTutorial(UserFlagKey::IndexTutorialHighRarityEquipStrengthening) {}

// Whoever couldn't pay for any of it is told another time.
Routine UITutorialHighRarityEquipStrengthening::Teach() {
    co_await AwaitWindow(WindowIndex::EquipmentBoard);
    // empty() is tested first because front() is read below. Leaving here comes before
    // SendTutorialEnd, so nothing is reported as done.
    if (slotCodes->empty() || !CanSetRunes(slotCodes, false))
        co_return;
    const FlagHold noOthers(TutorialManager::DisableMenuTutorial);
    const QuestionBeforeRunes question;
    TutorialManager::SendTutorialEnd(key_);
    co_await PlayDrama(0);
    co_await LookAt(slotCodes->front());
    co_await PlayDrama(1);
    co_await LookAt(secondSlotCodes);
    co_await PlayDrama(2);
}

Routine UITutorialHighRarityEquipStrengthening::LookAt(std::uint32_t slotCode) {
    co_await TouchPlace(slotCode, "DIC_TUTORIAL_HIGH_RARITY_REINFORCE_EQUIP_10");
    co_await Press("UIEquipmentBoardConfirmDialog.OnClickCancel", "DIC_TUTORIAL_HIGH_RARITY_REINFORCE_EQUIP_20", -400);
    co_await Seconds(WaitSecond);
}
