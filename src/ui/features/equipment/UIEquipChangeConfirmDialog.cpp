/*
 * Changes a character's equipment and asks first if opened rune slots would be lost. Change is the
 * entry: it either sends the request at once or opens the dialog, whose confirm click does the
 * same later. Both ways call the caller's callback before Request, which starts Wear on the window
 * manager. Once the server agrees, Wear triggers the talk and the reaction in the character
 * window.
 */
#include "UIEquipChangeConfirmDialog.h"

#include "core/constants/SEID.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/ItemData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/TextOf.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/inventory/InventoryRequests.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowView.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIEquipChangeConfirmDialog);

void UIEquipChangeConfirmDialog::Open() {
    PlaySE(Sound::SEID::WindowOpen);
    WindowBase::Open();
}
void UIEquipChangeConfirmDialog::Close() {
    PlaySE(Sound::SEID::WindowClose);
    WindowBase::Close();
}

std::uint32_t UIEquipChangeConfirmDialog::RedemptionRate() {
    // The sum isn't capped, so a facility bonus may lift it above 100.
    return GameSettingsHelper::EquipmentChangeRedemptionRuneRatio() +
           NorwendFacilityInstallModel::Get().AddRedemptionRuneRate();
}

// A piece with the same board takes them over.
bool UIEquipChangeConfirmDialog::WouldLoseRunes(const Equipment& oldInfo, const Equipment& newInfo) {
    const auto &before = OrEmpty(oldInfo->Data), &after = OrEmpty(newInfo->Data);
    // Rarity, awakening level at the start and board code must all agree; one difference makes it
    // another board. Missing data counts as empty data here.
    const bool isSameBoard = before.rarity == after.rarity && before.defaultAwakeLevel == after.defaultAwakeLevel &&
                             OrEmpty(before.enhance).equipmentBoardCode == OrEmpty(after.enhance).equipmentBoardCode;
    const auto& board = oldInfo->equipmentBoardInfo;
    // Even with another board nothing is lost if the old piece has no board or no slot of it is
    // open.
    return !isSameBoard && board && board->IsOpenAnySlot();
}

void UIEquipChangeConfirmDialog::Change(const Equipment& oldInfo, const Equipment& newInfo, std::uint8_t slot,
                                        const Shared<Character>& characterInfo, const Callback<>& onChange) {
    if (!WouldLoseRunes(oldInfo, newInfo)) {
        onChange();
        return Request(newInfo, slot, characterInfo);
    }
    // Captures copies of the pieces, the character and the callback, because the parameters are
    // references that needn't outlive this call.
    WindowManager::CreateAndOpen<UIEquipChangeConfirmDialog>([=](UIEquipChangeConfirmDialog& dialog) {
        dialog.SetUp(oldInfo, newInfo, slot, characterInfo);
        dialog.confirmCallback = onChange;
    });
}

void UIEquipChangeConfirmDialog::SetUp(const Equipment& oldInfo, const Equipment& newInfo, std::uint8_t slot,
                                       const Shared<Character>& characterInfo) {
    // Only the new piece is kept for the confirm click; the old one is needed just for display.
    newEquipmentInfo_ = newInfo;
    slot_ = slot;
    characterInfo_ = characterInfo;
    const auto &before = OrEmpty(oldInfo->Data), &after = OrEmpty(newInfo->Data);
    oldEquipIcon->Setup(before);
    oldEquipNameLabel->text = before.name.Str();
    newEquipIcon->Setup(after);
    newEquipNameLabel->text = after.name.Str();

    const std::uint32_t rate = RedemptionRate();
    redemptionRuneLabel->text = FormatText(TextOf("DIC_EQUIP_CHANGE_MSG_RUNE_FORMAT"), rate);
    // Exactly one of the two is visible: a rate of 80 plus a bonus of 20 gives 100 and shows the
    // first, while 99 shows the second.
    UIUtility::SetActive(displayObjectsOnAllRedemption, rate >= 100);
    UIUtility::SetActive(displayObjectsOnSomeRedemption, rate < 100);
}

void UIEquipChangeConfirmDialog::OnClickConfirm() {
    // The callback comes before the request, as in the direct way through Change. Cancelling does
    // neither.
    CallOnce(confirmCallback);
    Close();
    Request(newEquipmentInfo_, slot_, characterInfo_);
}

// The parameters are taken by value so that the coroutine owns them: the character has to live on
// through the wait for the answer.
static Routine Wear(Shared<CharacterInventoryInfo> character, std::uint8_t slot, std::uint64_t piece) {
    const Answer answer = InventoryRequests::SendEquipmentRequest(character->Serial, slot, piece);
    co_await answer;
    // A refused change ends here, without talk or reaction.
    if (!answer.Worked())
        co_return;
    if (const auto person = OrEmpty(character->Data).personData)
        RealTimeTalkManager::Request(RealTimeTalkManager::EquipmentChange, person->series, false);
    if (const auto window = WindowManager::GetWindow<CharacterWindow>())
        window->view->Favorite();
}
void UIEquipChangeConfirmDialog::Request(const Equipment& newInfo, std::uint8_t slot,
                                         const Shared<Character>& characterInfo) {
    // Is asked for before the request goes out, whatever the answer will be.
    BattlePowerNotificationModel::Get().NotifyCharacterDelayed(characterInfo->Serial);
    // In the direct way there is no dialog at all that could run the routine. Without a window
    // manager no request is sent.
    if (const auto windows = WindowManager::GetInstance())  // this one closes
        windows->Start(Wear(characterInfo, slot, newInfo->ItemCode));
}
