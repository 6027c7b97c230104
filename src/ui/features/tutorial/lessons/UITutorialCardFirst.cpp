/*
 * Leads the player through the card window: a card goes into the main slot of a deck, a card gains
 * a level if that can be paid for, and the formation is handed on to the team. Teach opens the
 * menus and awaits PutIntoDeck and then LevelUp; both press their own tab first, and Teach goes
 * back to the formation tab after them. The guards in Teach's frame last over all of these steps.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/FlagHold.h"
#include "engine/Toggle.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/card/CardWindow.h"
#include "ui/features/card/UICardFormationSelectSlot.h"
#include "ui/features/card/UICardLevelUp.h"
#include "ui/features/card/UICardListCell.h"
#include "ui/features/character/UILevelUpMaterialInfoCell.h"
#include "ui/features/tutorial/UITutorialMenuBase.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::ItemInventoryModel;
using Norwend::Models::UserFlagKey;
using Norwend::Network::mission_protocol::enum_stackeditem_effect_type;
using Norwend::Zoz::TutorialManager;

// The first card: into a deck, a level up, and on to the team.
class UITutorialCardFirst : public UITutorialMenuBase {
private:
    Routine Teach() override;
    Routine PutIntoDeck();
    Routine LevelUp();
    static CardWindow& Cards() { return GetWindow<CardWindow>(); }
    static bool AddMaterial();
    static Ref<SceneObject> YoungCard();  // of those that are seen
    WhileShown announcements_{this, {WindowIndex::DailyAnnounceWindow, WindowIndex::FlagGachaAnnounceWindow}};
};
COMPONENT(UITutorialCardFirst);

namespace {

struct Menus {  // none stays open
    ~Menus() { WindowManager::Close({WindowIndex::CardWindow, WindowIndex::CharacterWindow, WindowIndex::GameMenu}); }
};

}  // namespace

Routine UITutorialCardFirst::Teach() {
    constexpr int kEnd = 7;
    const auto& inventory = ItemInventoryModel::Get();
    // Without a card, or without a material that gives cards experience, the steps below can't be
    // done, so the lesson ends before a menu is opened or a guard is set.
    if (inventory.CardInventoryDic.empty() ||
        inventory.GetStackItemInventoryInfoListByEffectType(enum_stackeditem_effect_type::card_exp).empty())
        co_return;
    // Lives as long as the routine, so the three windows are closed whichever step it ends in.
    const Menus menus;
    const FlagHold noOthers(TutorialManager::DisableMenuTutorial);
    co_await OpenGameMenu("DIC_CARD_FIRST_TUTORIAL_01");
    co_await Press("UINorwendFacilityEdit.OnClickOpenCardWindow", "DIC_CARD_FIRST_TUTORIAL_02", -200);
    co_await AwaitWindow(WindowIndex::CardWindow);
    co_await PutIntoDeck();
    co_await LevelUp();
    co_await Press(Cards().GetTabToggle(CardWindow::CardTab::Formation)->GetObject());
    co_await Seconds(WaitSecond);
    co_await Press("UICardFormationSelectSlot.OnTapCharacterFormationButton", "DIC_CARD_FIRST_TUTORIAL_08", -200);
    co_await Seconds(WaitSecond);
    co_await PlayDrama(TutorialManager::GetMenuDramaId(UserFlagKey::IndexTutorialCardFirst), kEnd);
    WindowManager::ShowFieldMenu();
}

Routine UITutorialCardFirst::PutIntoDeck() {
    co_await Press(Cards().GetTabToggle(CardWindow::CardTab::Formation)->GetObject(), "DIC_CARD_FIRST_TUTORIAL_03",
                   -200);
    Cards().formationView->RemoveAll();
    // Waits after the deck is emptied until the slot and the first cell are there, as both are
    // dereferenced below.
    co_await Await([] { return Cards().formationView->MainSlot() && Cards().GetListCellFirst(); });
    co_await Seconds(WaitSecond);
    co_await Press(*Cards().formationView->MainSlot(), "DIC_CARD_FIRST_TUTORIAL_04", -200);
    co_await Seconds(WaitSecond);
    // Asked for again, because the list may have changed during the press and the pauses since the
    // wait.
    const auto* card = Cards().GetListCellFirst();
    if (!card)
        GiveUp("there is no card");
    co_await Press(card->GetObject(), "DIC_CARD_FIRST_TUTORIAL_05", -200);
    co_await Press("UICardFormationSelectSlot.OnTapChangeDecide");
    co_await Seconds(WaitSecond);
}

// One piece of the first there is; false when the chosen card can't have it.
bool UITutorialCardFirst::AddMaterial() {
    // Adds the piece through the cell's own handler and reads the count back, so a refusal shows
    // as a count that is still 0.
    auto* material = Cards().levelUpView->GetMaterialCell(0);
    if (!material)
        GiveUp("nothing gives cards experience");
    material->OnClickIncreaseSellCount();
    return material->CurrCount() > 0;
}
Ref<SceneObject> UITutorialCardFirst::YoungCard() {
    // Takes the first cell whose card can still grow: one at level 10 of 10 is passed over, one at
    // 9 of 10 is taken. Cells without a card are skipped, and null means that none is left.
    for (const auto* cell : Cards().Cells())
        if (cell->CardInfo && cell->CardInfo->Level() < cell->CardInfo->MaxLevel())
            return cell->GetObject();
    return nullptr;
}

Routine UITutorialCardFirst::LevelUp() {
    co_await Press(Cards().GetTabToggle(CardWindow::CardTab::LevelUp)->GetObject(), "DIC_CARD_FIRST_TUTORIAL_06", -200);
    co_await Seconds(WaitSecond);
    bool isChosen = AddMaterial();
    // When the card chosen at first takes nothing, one that can still grow is pressed and the
    // material is tried once more. If there is no such card, isChosen stays false and the step
    // ends below.
    if (const auto young = YoungCard(); young && !isChosen) {
        co_await Press(young, "DIC_CARD_FIRST_TUTORIAL_05", -200);
        co_await Seconds(WaitSecond);
        isChosen = AddMaterial();
    }
    // Leaving here ends this step alone: Teach goes on with the formation tab as if a level had
    // been gained.
    if (!isChosen || !ItemInventoryModel::Get().HasEnoughGold(Cards().levelUpView->RequiredGold()))
        co_return;  // they grow another time
    co_await Press("UICardLevelUp.OnClickConfirm", "DIC_CARD_FIRST_TUTORIAL_07", -200);
    co_await AwaitWindow(WindowIndex::CardLevelUpResultDialog);
    co_await Press("UICardLevelUpResultDialog.OnClickClose");
    co_await Seconds(WaitSecond);
}
