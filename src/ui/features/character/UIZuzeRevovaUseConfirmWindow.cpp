#include "UIZuzeRevovaUseConfirmWindow.h"

#include <algorithm>

#include "CharacterWindow.h"
#include "CharacterWindowLists.h"
#include "UISphereGrowth.h"
#include "UIZuzeRevovaResult.h"
#include "core/constants/EffectID.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "models/TheField.h"
#include "models/character/CharacterRequests.h"
#include "models/character/SphereGrowth.h"
#include "models/formation/BattlePowerNotificationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_result_state.h"
#include "protocol/enum_zuzerevova_effect_target.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectRequest.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::EffectID;
using Norwend::Network::mission_protocol::enum_result_state;
using Target = Norwend::Network::mission_protocol::enum_zuzerevova_effect_target;

COMPONENT(UIZuzeRevovaUseConfirmWindow);
COMPONENT(UIZuzeRevovaResultWindow);

// ---- Before it is used

void UIZuzeRevovaUseConfirmWindow::OnShown() {
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIZuzeRevovaUseConfirmWindow::OnInventoryUpdated);
}

void UIZuzeRevovaUseConfirmWindow::Setup(const Shared<Character>& info, Effect effect,
                                         Ptr<const NorwendData::StackItem> item, const Callback<>& onSuccessFinished) {
    info_ = info;
    item_ = item;
    onSuccessFinished_ = onSuccessFinished;
    isPushUpgrade_ = false;
    UIUtility::EnableButton(upgradeButton, info && item && effect);
    if (!info || !item || !effect)
        return;
    const SphereGrowth grown(*info, effect);
    beforeIcon->Setup(*info->Data);
    afterIcon->Setup(*grown.data);
    growth->Setup(grown);
    UIUtility::SetActive(extraLevelUpMark, grown.extraLevels > 0);
    ShowBattlePower(effect, grown.extraLevels);
    materialIcon->Setup(*item);
    UpdateMaterialCount();
}
void UIZuzeRevovaUseConfirmWindow::ShowBattlePower(Effect effect, int extraLevels) {
    const std::uint32_t before = BattlePowerUtility::GetCharacterBattlePower(info_.get()),
                        after = BattlePowerUtility::GetCharacterBattlePower(info_.get(), effect, extraLevels);
    beforeBattlePowerLabel->text = AmountText(before);
    afterBattlePowerLabel->text = FormatText(
        TextOf(before == after ? "DIC_ZUZEREVOVA_UPGRADE_NOT_CHANGE_PARAM_FORMAT" : "DIC_PARAM_UP_COLOR_FORMAT"),
        AmountText(after));
}
void UIZuzeRevovaUseConfirmWindow::UpdateMaterialCount() {
    if (item_)
        materialCountLabel->text =
            FormatText(TextOf("DIC_CMN_FRACTION_FORMAT5"), ItemInventoryModel::Get().GetPossessionCount(item_->id), 1);
}

void UIZuzeRevovaUseConfirmWindow::OnClickUpgrade() {
    if (!isPushUpgrade_ && info_ && item_)
        Start(Use());
}
Routine UIZuzeRevovaUseConfirmWindow::Use() {
    const auto before = info_->Clone();
    const auto answer = CharacterRequests::UseSphere(before->Serial, item_->id);
    co_await answer;
    isPushUpgrade_ =
        answer.Worked({{enum_result_state::error_already_get, "DIC_ZUZEREVOVA_ERROR_2"}}, "DIC_ZUZEREVOVA_ERROR_1");
    if (isPushUpgrade_)
        OnUsed(before, std::get<3>(*answer));
    else
        Close();
}

// ---- What comes of it

bool UIZuzeRevovaUseConfirmWindow::HasLearned(const Character& before, const Character& after) {
    const auto old = SphereGrowth(before, nullptr).changes, now = SphereGrowth(after, nullptr).changes;
    const auto hasRisen = [&](std::size_t target) { return now[target].before > old[target].before; };
    for (std::size_t skill = Target::skilllevel_normal; skill < SphereGrowth::kTargets; ++skill)
        if (hasRisen(skill))
            return true;
    return hasRisen(Target::level);
}

void UIZuzeRevovaUseConfirmWindow::OnUsed(const Shared<Character>& before, const Record& data) {
    const auto self = TheField::Self();
    if (self && self->DisplayCharacterSerial() == data.serial)
        self->OnUpdateAvatar(data, 0);
    const auto grown = Shared<Character>::Make(data);
    if (grown->ItemCode == before->ItemCode)
        effect_.PlayOnScreen(
            {.id = HasLearned(*before, *grown) ? EffectID::LevelUpZuzeRevovaEffect : EffectID::SuccessZuzeRevovaEffect,
             .target = GetObject()},
            {}, {this, &UIZuzeRevovaUseConfirmWindow::OpenResult});
    else
        GrowthScene::Create<UIZuzeRevovaResult>(
            ResourceID::ZuzeRevovaResult, this, [this, before, grown](Ref<UIZuzeRevovaResult> scene) {
                if (scene)
                    scene->Setup(before, grown, {this, &UIZuzeRevovaUseConfirmWindow::OpenResult});
                else
                    OpenResult();
            });
    CallOnce(onSuccessFinished_);
}

void UIZuzeRevovaUseConfirmWindow::OpenResult() {
    const std::uint32_t serial = info_->Serial;
    if (const auto window = WindowManager::GetActiveCharacterWindow())
        window->lists->SetupCharacterLists(false);
    WindowManager::CreateAndOpen<UIZuzeRevovaResultWindow>(
        {this, [this, serial](UIZuzeRevovaResultWindow& window) {
             window.Setup(ItemInventoryModel::Get().GetCharacterFromSerial(serial),
                          {this, &UIZuzeRevovaUseConfirmWindow::Close});
         }});
    BattlePowerNotificationModel::Get().NotifyCharacter(serial);
}

// ---- The character as it is now

void UIZuzeRevovaResultWindow::Setup(const Shared<Character>& info, const Callback<>& onClose) {
    onClose_ = onClose;
    nameLabel->text = info ? info->Name : "";
    if (info)
        characterIcon->SetupWithLevel(*info->Data, static_cast<int>(info->Level));
    else
        characterIcon->Clear();
}
void UIZuzeRevovaResultWindow::Close() {
    CallOnce(onClose_);
    WindowBase::Close();
}
