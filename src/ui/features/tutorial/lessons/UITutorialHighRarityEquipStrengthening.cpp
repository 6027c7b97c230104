#include "core/WindowIndex.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/FlagHold.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/tutorial/RuneTutorial.h"

using Norwend::Models::UserFlagKey;
using Norwend::Zoz::TutorialManager;

// What the board of a rare piece has besides. The player only looks at it.
class UITutorialHighRarityEquipStrengthening : public RuneTutorial {
public:
    UITutorialHighRarityEquipStrengthening() : RuneTutorial(UserFlagKey::IndexTutorialHighRarityEquipStrengthening) {}

private:
    Routine Teach() override;
    Routine LookAt(std::uint32_t slotCode);
    Setting<Slots> slotCodes{"slotCodes"};                      // the first one is shown
    Setting<std::uint32_t> secondSlotCodes{"secondSlotCodes"};  // and this one
};
COMPONENT(UITutorialHighRarityEquipStrengthening);

static auto& Question() {
    return Norwend::Zoz::Config::GetGameConfig().ShowSetRuneConfirmDialog;
}

namespace {

struct QuestionBeforeRunes {  // the board asks before it sets one
    QuestionBeforeRunes() { Question().SetValue(true); }
    ~QuestionBeforeRunes() { Question().SetValue(before); }
    const bool before = Question().value();
};

}  // namespace

// Whoever couldn't pay for any of it is told another time.
Routine UITutorialHighRarityEquipStrengthening::Teach() {
    co_await AwaitWindow(WindowIndex::EquipmentBoard);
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
