/*
 * Lets the player choose after a defeat and keeps the answer for those who ask IsMove and
 * Response. Init sets the deadline and the set of buttons, OnFrame counts down, and buttons,
 * timeout and hiding all end in Decide, which takes only the first answer. Stones lead through
 * OpenPurchase to Revive, another try through OnClickRetry. The dialogs can lead back and forth
 * between giving up and fighting on while the time runs.
 */
#include "UIBattleLoseWindow.h"

#include "battle/party/BattleManager.h"
#include "core/LayerUtility.h"
#include "core/NetworkManager.h"
#include "core/constants/EffectID.h"
#include "direction/cameras/CameraComponent.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_battle_lose_response.h"
#include "protocol/enum_battle_losetype.h"
#include "sound/SoundManager.h"
#include "ui/features/battle/UIBattleMain.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommonPurchaseDialog.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"

COMPONENT(UIBattleLoseWindow);

using namespace Norwend;
using namespace Norwend::Zoz;
using LoseType = Network::mission_protocol::enum_battle_losetype;
using Answer = Network::mission_protocol::enum_battle_lose_response;

void UIBattleLoseWindow::Init(const DataResultLose& result) {
    // Giving up is the answer until another one is chosen, so a window hidden too early counts as
    // that.
    response_ = Answer::retire;
    isMove_ = true;
    loseType_ = result.type;
    useStone_ = result.recover_expense;
    // The timeout is in milliseconds: 10500 gives 10.5 seconds. Unscaled time keeps the deadline
    // independent of a slowed or halted game.
    until_ = Time::UnscaledNow() + result.timeout / 1000.0;
    const std::uint32_t owned = Models::ItemInventoryModel::Get().GetStoneCount();
    const std::string count = AmountText(owned);
    // The player's own count is red when it doesn't cover the price, such as 3 owned for a price
    // of 5.
    descriptionLabel->text = FormatText(TextOf("DIC_BATTLE_RESURRECTION_MESSAGE"), useStone_) +
                             (owned < useStone_ ? "[ff0000]" + count + "[-]" : count);
    const bool isRetry =
        loseType_ == LoseType::dead_allcharacter_retry_buff || loseType_ == LoseType::timeup_retry_buff;
    const bool isRevival = loseType_ == LoseType::dead_allcharacter;
    // Exactly one of the three objects is shown: any type that is neither a revival nor a retry
    // gets objNotContinue.
    objContinue->SetActive(isRevival);
    objNotContinue->SetActive(!isRevival && !isRetry);
    objRetry->SetActive(isRetry);
    if (isRetry)
        retryDescriptionLabel->text = GetRetryDescriptionText(loseType_, result.buff_count, result.buff_limit);
}

std::string UIBattleLoseWindow::GetRetryDescriptionText(std::uint32_t loseType, std::uint32_t buffCount,
                                                        std::uint32_t buffLimit) {
    // This comes first so that the unsigned subtraction below can't wrap. With a limit of 3, a
    // count of 0 gives the first-time words with 3 left, a count of 1 the usual words with 2 left,
    // and a count of 3 ends here.
    if (buffCount >= buffLimit)
        return TextOf("DIC_RETRY_BATTLE_NONE_BUFF_DESCRIPTION");
    const bool isFirst = buffCount == 0;
    const char* key =
        loseType == LoseType::timeup_retry_buff
            ? (isFirst ? "DIC_RETRY_BATTLE_TIMEUP_DESCRIPTION_FIRST" : "DIC_RETRY_BATTLE_TIMEUP_DESCRIPTION")
            : (isFirst ? "DIC_RETRY_BATTLE_CHARA_DEAD_DESCRIPTION_FIRST" : "DIC_RETRY_BATTLE_CHARA_DEAD_DESCRIPTION");
    return FormatText(TextOf(key), buffLimit - buffCount);
}

void UIBattleLoseWindow::OnFrame() {
    if (!isMove_)
        return;
    const double left = until_ - Time::UnscaledNow();
    // Fractions are cut off: 9.9 seconds show as 9, and during the last second 0 is shown while
    // the player can still choose. A late frame can't show a negative number.
    timeoutLabel->text =
        FormatText(TextOf("DIC_INFO_BATTLE_DEFEAT_LEFT_SECOND"), static_cast<int>(std::max(left, 0.0)));
    if (left <= 0)
        Decide(Answer::retire);
}

void UIBattleLoseWindow::Decide(std::uint32_t response) {
    // The flag falls before anything else, so if hiding the object below leads through OnHidden
    // back here, the call returns at once.
    if (!std::exchange(isMove_, false))
        return;
    response_ = response;
    if (response == Answer::recover)
        GetObject().SetActive(false);   // the fight is seen again
    if (NetworkManager::ExistSender())  // else it tells that the connection is lost
        CommonDialogManager::ForceClose();
    // The purchase dialog must not outlive the choice it was opened for.
    WindowManager::Delete(WindowIndex::CommonPurchaseDialog);
}
void UIBattleLoseWindow::OnHidden() {
    // After a decision this does nothing; before one it settles on the answer set by Init.
    Decide(response_);
}

// ---- Giving up

void UIBattleLoseWindow::OnGiveUpButton() {
    // Whoever can't pay for the revival isn't asked again, since the question's other button would
    // lead to the purchase.
    if (loseType_ == LoseType::dead_allcharacter && Models::ItemInventoryModel::Get().GetStoneCount() < useStone_)
        Decide(Answer::retire);
    else
        ConfirmRetire();
}
void UIBattleLoseWindow::ConfirmRetire() {
    if (!isMove_)
        return;
    // The second button means fighting on, not merely closing the question. The time may run out
    // while the dialog is open, so each method called from here checks isMove_ itself.
    const auto onAnswer = [this](CommonDialog::Result result, CommonDialog::ButtonType::Value pressed,
                                 CommonDialog& dialog) {
        if (result != CommonDialog::Result::Success)
            return;  // taken away: he chooses again
        if (pressed == CommonDialog::ButtonType::YES)
            Decide(Answer::retire);
        else if (loseType_ == LoseType::dead_allcharacter)
            OpenPurchase();
        else
            OnClickRetry();
        dialog.Close();
    };
    CommonDialogManager::OpenTwoEditedText(TextOf("DIC_RESULT_LOSE_CONF_MSG"), TextOf("DIC_CMN_YES"),
                                           TextOf("DIC_RESULT_LOSE_REBORN"), {this, onAnswer});
}

void UIBattleLoseWindow::OnLeave() {
    Decide(Answer::retire);
}

// ---- Fighting on

void UIBattleLoseWindow::OnRetryButton() {
    if (Models::ItemInventoryModel::Get().GetStoneCount() < useStone_)
        CommonDialogManager::Open_Ok(TextOf("DIC_CMN_STONE_NOT_ENOUGH"));
    else
        OpenPurchase();
}
void UIBattleLoseWindow::OpenPurchase() {
    // The first callback fights on, the second asks once more whether to give up. Nothing opens
    // after the decision.
    if (isMove_)
        WindowManager::CreateAndOpen<CommonPurchaseDialog>(
            {this, [this](CommonPurchaseDialog& dialog) {
                 dialog.CommmonStoneSetUp(useStone_, LayerUtility::GuiFront, {this, &UIBattleLoseWindow::Revive},
                                          {this, &UIBattleLoseWindow::ConfirmRetire});
             }});
}
static void LetCameraMove() {
    if (const auto camera = CameraUtil::FindCameraComponent())
        camera->Stop = false;
}
void UIBattleLoseWindow::Revive() {
    if (!isMove_)
        return;
    // Only the player's own characters and the NPC players get the effect. Without an effect root,
    // the sound and the answer still follow.
    const auto effects = EffectRootController::FindEffectRoot();
    for (const auto& [id, one] : BattleManager::GetInstance()->CharacterList)
        if (effects && one && (one->IsSelf() || one->IsNpcPlayer()))
            effects->CreateTransformEffectToController(
                {.id = EffectID::BattleResuscitation, .targetObjectData = one.Get()}, {});
    SoundManager::OneShotSE(Sound::SEID::BattleResuscitation);
    LetCameraMove();
    Decide(Answer::recover);
}
// The enemies come anew.
void UIBattleLoseWindow::OnClickRetry() {
    if (!isMove_)
        return;
    const auto battle = BattleManager::GetInstance();
    // Players, Norwend and its parts stay; all others are asked to go.
    for (const auto& one : battle->CharacterList.Select(
             [](const auto& one) { return one && !one->IsPlayer() && !one->IsNorwend() && !one->IsNorwendParts(); }))
        battle->RequestDestoryCharacter(one->ObjectID);
    battle->SetBattleLimitTime(0);  // the server tells another one
    if (const auto display = UIBattleMain::GetInstance())
        display->StopLimitTime();
    LetCameraMove();
    // Both ways of fighting on give the same answer, so Response alone doesn't tell a retry from a
    // paid revival.
    Decide(Answer::recover);
}
