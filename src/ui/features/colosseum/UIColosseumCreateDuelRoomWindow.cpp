/*
 * Lets the player set up a duel room and remembers his choices for the next time. Open fills the
 * fields from the game config; OnClickOK has ColosseumRooms::Make check password and deck, adds
 * the terms, writes the choices back and sends the request. Both ends share one list of numbers,
 * so their order must stay the same.
 */
#include "UIColosseumCreateDuelRoomWindow.h"

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/TextOf.h"
#include "ui/features/colosseum/ColosseumRooms.h"
#include "ui/features/colosseum/UIDuelTerms.h"

COMPONENT(UIColosseumCreateDuelRoomWindow);

using namespace Norwend::Zoz;

// It remembers the terms, then whether the player watches and whether those who watch see no cards.
void UIColosseumCreateDuelRoomWindow::Open() {
    WindowBase::Open();
    auto& config = Config::GetGameConfig();
    chatInput->SetValue(config.DuelCreatePassword.value());
    if (const auto numbers = UIDuelTerms::ReadNumbers(config.DuelCreateNums.value()); !numbers.empty()) {
        constexpr std::size_t kWatches = 4, kHidesCards = 5;
        terms->ShowKept(numbers);
        // The terms take the first four places: in "3,50,1,7,1,0" the fifth number says that he
        // watches, the sixth that cards are shown. A shorter list leaves both off.
        watcherToggle->Set(numbers.size() > kWatches && numbers[kWatches]);
        blindCardToggle->Set(numbers.size() > kHidesCards && numbers[kHidesCards]);
    }
    UpdateLimitationMenu();
}
void UIColosseumCreateDuelRoomWindow::UpdateLimitationMenu() {
    const bool hasLimits = ColosseumRooms::HasLimits();
    const auto cost = ColosseumRooms::CostOfDeck();
    limitParamContainer->SetActive(!hasLimits);
    // The cost shows only in rooms with limits, and only if there are a season and a deck to
    // reckon it from.
    deckCapacityContainer->SetActive(hasLimits && cost);
    if (cost)
        deckCapacityLabel->text = FormatText(TextOf("DIC_COLOSSEUM_DECK_COST_VALUE_FORMAT"), cost->deck, cost->limit);
}

void UIColosseumCreateDuelRoomWindow::OnClickOK() {
    const auto manager = ColosseumManager::GetInstance();
    // The last argument says that the room is his own, so his deck goes along even if he watches.
    auto room = ColosseumRooms::Make(*chatInput, watcherToggle->IsOn(), true);
    if (!manager || !room)
        return;
    const auto chosen = terms->Chosen();
    room->towerLevel = chosen.towerLevel;
    room->characterLevel = chosen.levelLimit;
    // In a room with limits this stays false, whatever was chosen, as its container is hidden
    // there.
    room->isLimitParam = !room->hasLimits && chosen.isLimitParam;
    room->selectMapId = chosen.mapId;
    room->clOption = blindCardToggle->IsOn() ? 1 : 0;
    auto& config = Config::GetGameConfig();
    // Reached only with a room that passed, so a refused password isn't kept. It is stored as Make
    // trimmed it.
    config.DuelCreatePassword.SetValue(room->password);
    config.DuelCreateNums.SetValue(terms->Text() + (watcherToggle->IsOn() ? ",1" : ",0") +
                                   (blindCardToggle->IsOn() ? ",1" : ",0"));
    manager->OnRequestCreateDuelRoom(*room);
    Close();
}
