#pragma once
#include "core/WindowIndex.h"
#include "models/character/CharacterInventoryInfo.h"
#include "protocol/Forward.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"
#include "world/effects/HeldEffect.h"

class Button;
class Label;
class UIItemDataIcon;
class UISphereGrowth;

// The last look before a growth sphere is used, and what comes of it: an effect, or a scene where the character changes
// its form.
class UIZuzeRevovaUseConfirmWindow : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Effect = Ptr<const NorwendData::ZuzeRevovaEffectData>;
    void Setup(const Shared<Character>& info, Effect effect, Ptr<const NorwendData::StackItem> item,
               const Callback<>& onSuccessFinished);

private:
    using Record = Norwend::Network::mission_protocol::characterinformation_struct;

    void OnShown() override;
    void ShowBattlePower(Effect effect, int extraLevels);
    void UpdateMaterialCount();
    void OnInventoryUpdated() { UpdateMaterialCount(); }
    void OnClickUpgrade();
    Routine Use();
    void OnUsed(const Shared<Character>& before, const Record& data);
    static bool HasLearned(const Character& before, const Character& after);  // a level, or of a skill
    void OpenResult();
    void OnClickClose() { Close(); }

    Bound<UIItemDataIcon> beforeIcon{"beforeIcon"}, afterIcon{"afterIcon"}, materialIcon{"materialIcon"};
    Bound<UISphereGrowth> growth{"growth"};
    Bound<Label> beforeBattlePowerLabel{"beforeBattlePowerLabel"}, afterBattlePowerLabel{"afterBattlePowerLabel"},
        materialCountLabel{"materialCountLabel"};
    Bound<SceneObject> extraLevelUpMark{"extraLevelUpMark"};
    Bound<Button> upgradeButton{"upgradeButton"};
    Handler onClickUpgrade_{"OnClickUpgrade", this, &UIZuzeRevovaUseConfirmWindow::OnClickUpgrade, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UIZuzeRevovaUseConfirmWindow::OnClickClose};

    Shared<Character> info_;
    Ptr<const NorwendData::StackItem> item_;
    Callback<> onSuccessFinished_;
    HeldEffect effect_;
    bool isPushUpgrade_ = false;  // it has been used
};

// What the sphere has made of somebody.
class UIZuzeRevovaResultWindow : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    void Setup(const Shared<Character>& info, const Callback<>& onClose);
    void Close() override;

private:
    void OnClickClose() { Close(); }
    Bound<UIItemDataIcon> characterIcon{"characterIcon"};
    Bound<Label> nameLabel{"nameLabel"};
    BackHandler onClickClose_{"OnClickClose", this, &UIZuzeRevovaResultWindow::OnClickClose};
    WhileShown screen_{this, {WindowIndex::ZuzeRevovaUseConfirm}};
    Callback<> onClose_;
};
