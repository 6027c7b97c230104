/*
 * Runs the window in which two beasts change hands, in one of two modes: offerId_ is 0 for the
 * player's own listing and nonzero for another player's offer. SetupRegister asks the model for
 * the listing's state, which OnInformation fills in, while SetupNegotiation takes the beasts'
 * details from the offer. Clicks on the cells choose or clear a beast, and OnClickButton asks for
 * confirmation before it bids, withdraws or lists. Results come back through OnExhibited and
 * OnBid.
 */
#include "UICharacterTradeRegisterWindow.h"

#include <algorithm>

#include "TradeCountdown.h"
#include "UICharacterTradeRequestWindow.h"
#include "UIInventorySelectCharacterWindow.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/CharacterData.h"
#include "masterdata/EventEnemyLibraryData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Events.h"
#include "models/character/AutoTrainingModel.h"
#include "models/character/DummyCharacter.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/formation/BattleFormation.h"
#include "models/inventory/CharacterSorting.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_eventtrade_exhibit_status.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UICharacterTradeRegisterCell);
COMPONENT(UICharacterTradeRegisterWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Status = Norwend::Network::mission_protocol::enum_eventtrade_exhibit_status;

// ---- One side

void UICharacterTradeRegisterCell::Setup(const char* captionKey, const Shared<Character>& character) {
    label->text = TextOf(captionKey);
    SetupData(character);
}
void UICharacterTradeRegisterCell::SetupData(const Shared<Character>& character) {
    // A character without Data counts as none. CharacterInfo() is thus either null or has Data,
    // and the rarity checks in the window rely on this when they test the pointer alone.
    characterInfo_ = character && character->Data ? character : nullptr;
    UIUtility::SetActive(emptyRoot, !characterInfo_);
    if (characterInfo_)
        icon->Setup(*characterInfo_->Data);
    else
        icon->Clear();
}
void UICharacterTradeRegisterCell::SetTouchable(bool isTouchable) {
    UIUtility::EnableButton(button, isTouchable, false);
}

// ---- What the window is for

static Shared<CharacterInventoryInfo> Unowned(Ptr<const NorwendData::CharacterData> data) {
    // Builds a character from the table's code and gender, for a beast that needn't be in the
    // inventory. Null data gives null, which empties the cell.
    return data ? Shared<CharacterInventoryInfo>::Make(
                      MakeDummyCharacter(data->code, static_cast<std::uint32_t>(data->gender)))
                : nullptr;
}

void UICharacterTradeRegisterWindow::OnShown() {
    Follow(Model::Get().OnInformation, &Me::OnInformation);
    Follow(Model::Get().OnExhibited, &Me::OnExhibited);
    Follow(Model::Get().OnBid, &Me::OnBid);
}
void UICharacterTradeRegisterWindow::SetupRegister(std::uint32_t eventCode) {
    eventCode_ = eventCode;
    offerId_ = 0;
    wantedBaseCode_ = 0;
    titleLabel->markup = true;
    titleLabel->text = TextOf("DIC_CHARATRADE_REGISTER_TITLE");
    giveCell->Setup("DIC_CMN_REGISTER", nullptr);
    requestCell->Setup("DIC_CHARATRADE_REGISTER_REQUEST", nullptr);
    SetListed(false);
    Model::Get().RequestInformation();
}

void UICharacterTradeRegisterWindow::SetupNegotiation(std::uint32_t eventCode, TradeBeastChoice::Character offered,
                                                      const TradeOffer& offer) {
    eventCode_ = eventCode;
    offerId_ = offer.offer.id;
    // What the other player wants is what this player gives, so it limits the give cell; the
    // offered beast goes into the request cell.
    wantedBaseCode_ = OrEmpty(offer.wanted->Data).baseCharacterCode;
    titleLabel->markup = false;  // somebody's name
    titleLabel->text = offer.offer.name;
    giveCell->Setup("DIC_CMN_SELL", nullptr);
    requestCell->Setup("DIC_CHARATRADE_REGISTER_REQUEST", Unowned(offered));
    SetListed(false);
    // Has to follow SetListed, which makes both cells touchable and writes the caption for a new
    // listing. In a negotiation the offered beast is fixed and the button approves.
    requestCell->SetTouchable(false);
    buttonLabel->text = TextOf("DIC_CHARATRADE_REGISTER_BUTTON_APPROVAL_TEXT");
}

void UICharacterTradeRegisterWindow::SetListed(bool isListed) {
    isListed_ = isListed;
    UIUtility::SetActive(limitTimeRoot, isListed);
    // Both cells are locked while an offer stands; to change a beast, the player has to withdraw
    // the offer first.
    giveCell->SetTouchable(!isListed);
    requestCell->SetTouchable(!isListed);
    buttonLabel->text =
        TextOf(isListed ? "DIC_CHARATRADE_REGISTER_BUTTON_CANCEL_TEXT" : "DIC_CHARATRADE_REGISTER_BUTTON_REQUEST_TEXT");
    UpdateButtonState();
}
void UICharacterTradeRegisterWindow::UpdateButtonState() {
    WhyGrey::EnableButton(button, giveCell->CharacterInfo() && requestCell->CharacterInfo(),
                          "DIC_WHY_CHOOSE_BOTH_BEASTS");
}

void UICharacterTradeRegisterWindow::OnInformation(const Model::Information& information) {
    // A negotiation has its beasts from the offer, and news of the player's own listing must not
    // overwrite them.
    if (offerId_ || (information.status != Status::free && information.status != Status::exhibit_now))
        return;
    if (const auto own = ItemInventoryModel::Get().GetCharacterFromSerial(information.exhibit_character_serial))
        giveCell->SetupData(own);
    if (const auto wanted = CharacterTableHelper::GetCharacterData(information.request_character_code))
        requestCell->SetupData(Unowned(wanted));
    // Comes after the cells are filled, because SetListed ends in UpdateButtonState, which reads
    // both of them.
    SetListed(information.status == Status::exhibit_now);
    limitTime->Set(information.limittime);
}

// ---- The beast that the player gives

// One that nobody needs, of those that the event lets him trade.
bool UICharacterTradeRegisterWindow::IsTradable(const Character& character) const {
    // A row with rarity 0 fits any rarity. With rows (base 7, rarity 0) and (base 9, rarity 3), a
    // base 7 beast of rarity 5 passes, while base 9 passes at 3 and fails at 4.
    const auto beasts = EventEnemyLibraryTableHelper::GetEnemyList(eventCode_);
    return character.Data && std::any_of(beasts.begin(), beasts.end(), [&](const auto& beast) {
               return beast.tradable && beast.baseCharacterCode == character.Data->baseCharacterCode &&
                      (!beast.rarity || static_cast<std::int32_t>(beast.rarity) == character.Data->rarity);
           });
}
bool UICharacterTradeRegisterWindow::IsNotSelectable(const Character& character) const {
    const auto& user = UserInfoModel::Get();
    const auto team = CharacterSorting::GetBattleFormation();
    const auto decks = ColosseumMenuModel::Get().ColosseumFormationInfo;
    const auto& wanted = requestCell->CharacterInfo();
    // IsTradable has to come first: it fails for a character without Data, so the comparisons
    // further down can read Data. The last two tests depend on the trade: with a rarity 4 beast in
    // the request cell, one of rarity 5 is refused, and in a negotiation the base character must
    // be the one that the other player wants.
    return !IsTradable(character) || character.IsInUse() || (team && team->IsCharacterInParty(character.Serial)) ||
           (decks && decks->IsCharacterInParty(character.Serial)) ||
           character.Serial == user.FieldDisplayCharacterSerial || character.Serial == user.FieldDisplayServantSerial ||
           AutoTrainingModel::Get().IsCharacterInTrainingProgress(character.Serial) ||
           (wanted && wanted->Data->rarity != character.Data->rarity) ||
           (wantedBaseCode_ && wantedBaseCode_ != character.Data->baseCharacterCode);
}

void UICharacterTradeRegisterWindow::OnClickGiveCharacterCell() {
    // A click on a filled cell empties it; it takes another click to open the list.
    if (giveCell->CharacterInfo()) {
        giveCell->SetupData(nullptr);
        return UpdateButtonState();
    }
    const auto onSelect = [this](const Shared<Character>& chosen) {
        giveCell->SetupData(chosen);
        UpdateButtonState();
        WindowManager::Close(WindowIndex::InventorySelect);
    };
    const Func<bool, const Character&> isNotSelectable = {
        this, [this](const Character& character) { return IsNotSelectable(character); }};
    WindowManager::PerformedToCreateAndWindow<UIInventorySelectCharacterWindow>(
        {this, [=, this](UIInventorySelectCharacterWindow& window) {
             window.SetWindowTitle(TextOf("DIC_CMN_CHARACTER_SELECT"));
             window.SetupEventTrade({this, onSelect}, isNotSelectable, isNotSelectable);
             window.Open();
         }});
}

// ---- The beast that he gets

void UICharacterTradeRegisterWindow::OnClickRequestCharacterCell() {
    if (requestCell->CharacterInfo()) {
        requestCell->SetupData(nullptr);
        return UpdateButtonState();
    }
    choice_.Begin(eventCode_, {this, &Me::OnRequestChosen});
}
void UICharacterTradeRegisterWindow::OnRequestChosen(TradeBeastChoice::Character character) {
    const auto& given = giveCell->CharacterInfo();
    // The give cell may have been filled first, so equal rarity is checked here as well as in
    // IsNotSelectable. On a mismatch the method leaves before it closes the lists, and the player
    // can pick again.
    if (given && given->Data->rarity != character->rarity)
        return CommonDialogManager::Open_Ok(TextOf("DIC_CHARATRADE_NOT_SAME_RARITY_MESSAGE"));
    requestCell->SetupData(Unowned(character));
    UpdateButtonState();
    WindowManager::Close({WindowIndex::CharacterRarityWindow, WindowIndex::EventEnemyLibraryEnemyListWindow});
}

// ---- The trade

void UICharacterTradeRegisterWindow::OnClickButton() {
    // The confirmation keeps copies of these, so the beasts sent are those the cells held when the
    // question was asked.
    const auto given = giveCell->CharacterInfo(), wanted = requestCell->CharacterInfo();
    if (!given || !wanted)
        return;
    const char* question = offerId_    ? "DIC_CHARATRADE_BID_CONFIRM"
                           : isListed_ ? "DIC_CHARATRADE_REGISTER_CONFIRM_CANCEL_TEXT"
                                       : "DIC_CHARATRADE_REGISTER_CONFIRM_TEXT";
    CommonDialogManager::Open_OkCancel(TextOf(question), {this, [=, this] {
                                                              // Noted before the request goes out, because
                                                              // OnExhibited gets a bare result for listing and
                                                              // withdrawing alike. A bid leaves it false, since
                                                              // isListed_ stays false in a negotiation.
                                                              isWithdrawing_ = isListed_;
                                                              if (offerId_)
                                                                  Model::Get().Bid(offerId_, given->Serial);
                                                              else if (isListed_)
                                                                  Model::Get().Withdraw();
                                                              else
                                                                  Model::Get().Exhibit(given->Serial,
                                                                                       wanted->Data->code);
                                                          }});
}

void UICharacterTradeRegisterWindow::OnExhibited(std::uint32_t result) {
    // Cleared at once so that the next result starts from false. The dialog's callback needs the
    // local copy, as the member no longer holds the answer.
    const bool wasWithdrawing = std::exchange(isWithdrawing_, false);
    // Nonzero means failure. A failed listing closes the window after the dialog; a failed
    // withdrawal leaves it open with the offer still listed.
    if (result)
        return CommonDialogManager::Open_Ok(TextOf("DIC_CHARATRADE_REGISTER_CONFIRM_FAILED_TEXT"),
                                            {this, [=, this] {
                                                 if (!wasWithdrawing)
                                                     Close();
                                             }});
    if (!wasWithdrawing)
        return Close();
    giveCell->SetupData(nullptr);
    requestCell->SetupData(nullptr);
    SetListed(false);
}
void UICharacterTradeRegisterWindow::OnBid(std::uint32_t result) {
    // On success the window isn't closed here: UICharacterTradeConfirmWindow closes it along with
    // itself.
    if (result)
        CommonDialogManager::Open_Ok(TextOf("DIC_CHARATRADE_BID_FAILED"), {this, &Me::Close});
    else
        UICharacterTradeConfirmWindow::Show("DIC_CHARATRADE_CONFIRM_SUCCESS_TITLE", "DIC_CHARATRADE_BID_SUCCESS");
}
