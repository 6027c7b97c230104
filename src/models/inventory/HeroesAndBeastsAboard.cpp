/*
 * Leads the player through releasing beasts and choosing favourite heroes. Both begin with a check
 * of the whole list and a dialog, and the request goes out only once the player agrees. The
 * answers end the wait and tell the outcome. The lists of heroes are fetched through Send, so
 * their handlers only store what came and end no wait.
 */
#include <algorithm>

#include "masterdata/CharacterData.h"
#include "masterdata/TextOf.h"
#include "models/ResultTexts.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_result_state.h"
#include "ui/windows/CommonDialogManager.h"

// Beasts that the player releases, and the heroes whom the player likes to meet aboard the Norwend.

namespace Norwend::Models {

using Network::mission_protocol::enum_result_state;
using Zoz::TextOf;

// ---- Release

void InventoryRequests::RequestDischarge(const List<CharacterInventoryInfo>& characters, const Callback<>& onOpen,
                                         const Callback<>& onClose) {
    const auto isHero = [](const auto& character) { return !character->IsMonster; };
    // One hero among the beasts stops the whole release, as does an empty list: no dialog opens
    // and neither callback runs.
    if (characters.empty() || std::any_of(characters.begin(), characters.end(), isHero))
        return;
    // The serials are copied now, since the player answers the dialog long after this call has
    // returned.
    Serials serials;
    for (const auto& character : characters)
        serials.push_back(character->Serial);
    const Callback<> release(this, [this, serials, onClose] {
        AskOnce([&](SenderClient& sender) { sender.C2A_request_discharge(serials); });
        // Runs as soon as the request has been handed over, without waiting for the answer. If the
        // player cancels, it does not run.
        onClose();
    });
    // A single character worth a warning is enough to put the second dialog before the release of
    // all.
    const bool isWarning = std::any_of(characters.begin(), characters.end(), [](const auto& character) {
        return ItemInventoryModel::IsWarnDeleting(*character);
    });
    const Callback<> warn(this, [release] {
        CommonDialogManager::Open_OkCancel(TextOf("DIC_DISCHARGE_DIALOG_CONFIRM_WARNING"), release);
    });
    // With a warning, the first OK only opens the second dialog, and the OK there releases.
    // Without one, the first OK releases at once.
    CommonDialogManager::Open_OkCancel(TextOf("DIC_DISCHARGE_DIALOG_CONFIRM"), isWarning ? warn : release);
    onOpen();
}
void InventoryRequests::OnRecvResponceDischarge(std::uint32_t result, const Serials& serials) {
    Answered();
    const bool isReleased = result == enum_result_state::success;
    // The listeners are told through the dialog, not on arrival, and they get the serials after a
    // failure too.
    const Callback<> tell{this,
                          [this, isReleased, serials] { OnRecvResponceDischargeCustmer.Raise(isReleased, serials); }};
    CommonDialogManager::OpenOk(TextOf(isReleased ? "DIC_DISCHARGE_RESULT_OK" : "DIC_DISCHARGE_RESULT_NG"),
                                CommonDialogManager::InAnyCase(tell));
}

// ---- Favourites

void InventoryRequests::SendRequestGetHeroTapAvailable() {
    Send([](SenderClient& sender) { sender.C2A_request_get_herotap_available(0); });
}
void InventoryRequests::OnRecvGetHeroTapAvailable(const Serials& favoriteBasecodes, const Serials& randomBasecodes) {
    HeroTapAvailableFavoriteBasecodes = favoriteBasecodes;
    HeroTapAvailableBasecodes = randomBasecodes;
}
void InventoryRequests::SendRequestGetHeroTapFavorite() {
    Send([](SenderClient& sender) { sender.C2A_request_get_herotap_favorite(0); });
}
void InventoryRequests::OnRecvGetHeroTapFavorite(const Serials& basecodes) {
    HeroTapFavoriteBasecodes = basecodes;
}

void InventoryRequests::RequestHeroTapRegistFavorite(const List<CharacterInventoryInfo>& heroes,
                                                     const Callback<>& onOpen) {
    // An empty list passes this check, unlike in RequestDischarge; once accepted, it leaves the
    // player without favourites.
    if (std::any_of(heroes.begin(), heroes.end(), [](const auto& hero) { return hero->IsMonster; })) {
        CommonDialogManager::Open_Ok(TextOf("DIC_MAIL_TEXT_SEND_RESULT_FAILED"));
        return;
    }
    Serials baseCodes;
    // Favourites go by base code, not by serial, so two copies of the same hero give the same code
    // twice.
    for (const auto& hero : heroes)
        baseCodes.push_back(static_cast<std::uint32_t>(Zoz::OrEmpty(hero->Data).baseCharacterCode));
    CommonDialogManager::Open_OkCancel(
        TextOf("DIC_CHARACTER_HERO_TAP_FAVORITE_CONFIRMATION_DIALOG"),
        {this, [=, this] {
             // The answer brings only a result, so the choice is kept here until then. It is set
             // after the player agrees; a cancelled dialog leaves it alone.
             registeredFavorites_ = baseCodes;
             AskOnce([&](SenderClient& sender) { sender.C2A_request_herotap_regist_favorite(baseCodes); });
         }});
    onOpen();
}
void InventoryRequests::OnRecvHeroTapRegistFavorite(std::uint32_t result) {
    Answered();
    // After a refusal the favourites known so far stay in force.
    if (TellRefusal(result))
        return;
    HeroTapFavoriteBasecodes = registeredFavorites_;
    CommonDialogManager::Open_Ok(TextOf("DIC_CHARACTER_HERO_TAP_FAVORITE_FINISH_DIALOG"));
}

}  // namespace Norwend::Models
