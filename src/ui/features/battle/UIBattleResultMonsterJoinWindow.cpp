#include "UIBattleResultMonsterJoinWindow.h"

#include "battle/party/BattleManager.h"
#include "battle/party/FightNotices.h"
#include "core/settings/Config.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "sound/SoundManager.h"
#include "ui/features/battle/UIBattleResultMonsterSelectWindow.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::ItemInventoryModel;
using Norwend::Zoz::Config;
using Norwend::Zoz::TextOf;

COMPONENT(UIBattleResultMonsterJoinWindow);

static void Answer(bool joins, const std::vector<std::uint32_t>& discharge) {
    if (const auto battle = BattleManager::GetInstance())
        battle->Notices->SendInviteMonster(joins, discharge);
}

void UIBattleResultMonsterJoinWindow::SetUp(
    const Norwend::Network::mission_protocol::characterinformation_struct& monster) {
    newMonster_ = Shared<Character>::Make(monster);
    swappedMonsterSerialId_ = 0;
    isMove_ = true;
    GetObject().SetActive(true);
    Show(Phase::Appear, messageObject.Get());
    messageLabel->text = FormatText(TextOf("DIC_BATTLE_MONSTER_JOIN_MESSAGE1_FORMAT1"), newMonster_->Name);
    skipToggle->Set(Config::GetGameConfig().MonsterJoinSkipButton.value(), false);
}
void UIBattleResultMonsterJoinWindow::Show(Phase phase, OrNull<SceneObject> panel) {
    phase_ = phase;
    for (SceneObject* one : {messageObject.Get(), confirmObject.Get(), inventoryFullObject.Get()})
        one->SetActive(one == panel.Get());
    bgSprite->SetActive(panel && panel.Get() != messageObject.Get());
    if (phase != Phase::Appear)
        Norwend::Zoz::SoundManager::OneShotSE(Sound::SEID::WindowOpen);
}

void UIBattleResultMonsterJoinWindow::OnClickMessage() {
    if (phase_ == Phase::Appear) {
        confirmLabel->text = FormatText(TextOf("DIC_BATTLE_MONSTER_JOIN_MESSAGE4_FORMAT1"), newMonster_->Name);
        if (newMonster_->Data)
            monsterIcon->Setup(*newMonster_->Data);
        Show(Phase::Confirm, confirmObject.Get());
    } else if (!isMove_)
        GetObject().SetActive(false);
    else if (IsJoined() || IsLeaved())
        isMove_ = false;
}

// ---- The answer, one for each monster

void UIBattleResultMonsterJoinWindow::OnJoin() {
    if (IsJoined() || IsLeaved())
        return;
    std::exchange(OnStopAuto, {})();
    const bool isSwap = phase_ == Phase::MonsterSwaped;
    if (!isSwap && ItemInventoryModel::Get().IsMonsterInventoryFull()) {
        Show(Phase::InventoryFull, inventoryFullObject.Get());
        return;
    }
    phase_ = Phase::Joined;
    Answer(true, isSwap ? std::vector{swappedMonsterSerialId_} : std::vector<std::uint32_t>());
    OnClickMessage();
}
void UIBattleResultMonsterJoinWindow::OnJoinCancel() {
    if (IsJoined() || IsLeaved())
        return;
    messageLabel->text = FormatText(TextOf("DIC_BATTLE_MONSTER_JOIN_MESSAGE3_FORMAT1"), newMonster_->Name);
    Show(Phase::Leave, messageObject.Get());
    Answer(false, {});
    OnClickMessage();
}

void UIBattleResultMonsterJoinWindow::OnSelectMonster() {
    using Window = UIBattleResultMonsterSelectWindow;
    const auto setUp = [this](Window& window) {
        Show(Phase::MonsterSelect, nullptr);
        window.SetUp(newMonster_);
        window.ActionOnClosed = {this, &Me::OnSelectClosed};
    };
    WindowManager::CreateAndOpen<Window>({this, setUp});
}
void UIBattleResultMonsterJoinWindow::OnSelectClosed(WindowBase& window) {
    const auto& choice = window.GetObject().Get<UIBattleResultMonsterSelectWindow>();
    if (!choice.IsCanceled()) {
        swappedMonsterSerialId_ = choice.SwapedMonsterSerialId();
        phase_ = Phase::MonsterSwaped;
    }
    OnJoin();
}

void UIBattleResultMonsterJoinWindow::OnClickCheckbox() {
    Config::GetGameConfig().MonsterJoinSkipButton.SetValue(skipToggle->IsOn());
}

// ---- By itself

Routine UIBattleResultMonsterJoinWindow::PressConfirmButton() {
    for (const auto state : {Button::State::Hover, Button::State::Pressed}) {
        confirmButton->SetState(state, false);
        co_await Seconds(0.15f);
    }
}
Routine UIBattleResultMonsterJoinWindow::EmulateClickConfirmButton() {
    co_await PressConfirmButton();
    OnJoin();
}
Routine UIBattleResultMonsterJoinWindow::EmulateClickCancelButton() {
    co_await PressConfirmButton();
    OnJoinCancel();
}
