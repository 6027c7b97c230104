#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/OrNull.h"
#include "models/character/CharacterInventoryInfo.h"

class Button;
class Label;
class Toggle;
class UIItemDataIcon;
class WindowBase;

// A monster that the player has beaten wants to join him. When he has no room left, another one has to go for it.
class UIBattleResultMonsterJoinWindow : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    enum class Phase { Appear, Confirm, Joined, InventoryFull, MonsterSelect, MonsterSwaped, Leave };

    void SetUp(const Norwend::Network::mission_protocol::characterinformation_struct& monster);
    void OnClickMessage();  // he has read it
    bool IsMove() const { return isMove_; }
    bool IsJoined() const { return phase_ == Phase::Joined; }
    bool IsLeaved() const { return phase_ == Phase::Leave; }
    Callback<> OnStopAuto;  // once: the player answers by himself

    // Who doesn't play by himself sees a button pressed.
    Routine EmulateClickConfirmButton();
    Routine EmulateClickCancelButton();

private:
    void OnJoin();
    void OnJoinCancel();
    void OnSelectMonster();
    void OnSelectClosed(WindowBase& window);
    void OnClickCheckbox();
    void Show(Phase phase, OrNull<SceneObject> panel);
    Routine PressConfirmButton();

    Bound<SceneObject> messageObject{"messageObject"}, confirmObject{"confirmObject"},
        inventoryFullObject{"inventoryFullObject"}, bgSprite{"bgSprite"};
    Bound<Label> messageLabel{"messageLabel"}, confirmLabel{"confirmLabel"};
    Bound<Button> confirmButton{"confirmButton"};
    Bound<UIItemDataIcon> monsterIcon{"monsterIcon"};
    Bound<Toggle> skipToggle{"skipToggle"};  // known monsters join without being shown
    using Me = UIBattleResultMonsterJoinWindow;
    Handler onClickMessage_{"OnClickMessage", this, &Me::OnClickMessage}, onJoin_{"OnJoin", this, &Me::OnJoin},
        onJoinCancel_{"OnJoinCancel", this, &Me::OnJoinCancel},
        onSelectMonster_{"OnSelectMonster", this, &Me::OnSelectMonster},
        onClickCheckbox_{"OnClickCheckbox", this, &Me::OnClickCheckbox};

    Shared<Character> newMonster_;
    std::uint32_t swappedMonsterSerialId_ = 0;
    Phase phase_ = Phase::Appear;
    bool isMove_ = false;
};
