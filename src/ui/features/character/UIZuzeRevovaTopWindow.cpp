#include "UIZuzeRevovaTopWindow.h"

#include "UISphereGrowth.h"
#include "UIZuzeRevovaUseConfirmWindow.h"
#include "core/constants/UserFlagKey.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StackItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/ZuzeRevovaEffectData.h"
#include "masterdata/lookups/Growth.h"
#include "models/character/SphereGrowth.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "protocol/enum_stackeditem_effect_type.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/UINotificationPopupMessage.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIZuzeRevovaInventoryCell);
COMPONENT(UIZuzeRevovaTopWindow);

// ---- A sphere

void UIZuzeRevovaInventoryCell::Setup(const Item& item, Effect data, bool isEnable, bool isSelected,
                                      const Callback<>& onClickCell) {
    onClickCell_ = onClickCell;
    UIUtility::SetActive(selectMark, isSelected);
    UIUtility::SetActive(disableMask, !isEnable);
    itemNameLabel->text = item.name.Str();
    itemIcon->Setup(item);
    itemIcon->CreateOwnerIcon(item.characterIconType, item.characterIconCode);
    possessionCountLabel->text = AmountText(ItemInventoryModel::Get().GetPossessionCount(item.id));
    descriptionLabel->text = item.description.Str();
    SetupAbilities(data);
}

void UIZuzeRevovaInventoryCell::SetupAbilities(Effect data) {
    enum { Rarity, Level, Skill, Equipment, Auxiliary, LimitBreak };
    constexpr std::size_t kLabels[SphereGrowth::kTargets] = {Rarity,    LimitBreak, Level, Equipment, Equipment,
                                                             Auxiliary, Auxiliary,  Skill, Skill,     Skill,
                                                             Skill,     Skill,      Skill, Skill};
    UIUtility::SetActiveObjects(abilityLabels, false);
    for (const auto& [target, value] : ZuzeRevovaTableHelper::GetEffectDict(OrEmpty(data).code))
        if (static_cast<std::size_t>(target) < SphereGrowth::kTargets)
            UIUtility::SetActive(abilityLabels.Get(kLabels[target]), true);
}

// ---- The window

void UIZuzeRevovaTopWindow::Setup(const Shared<Character>& characterInfo) {
    UIDrama::PlayOnce(UserFlagKey::IndexTutorialZuzeRevova, GameSettingsHelper::TutorialZuzeRevovaDramaCode(),
                      GameSettingsHelper::TutorialZuzeRevovaDramaIndex(),
                      {.option = GameSettingsHelper::TutorialZuzeRevovaDramaOption(),
                       .reset = GameSettingsHelper::TutorialZuzeRevovaDramaReset()});
    selectedCharacter_ = characterInfo;
    selected_ = {};
    characterNameLabel->text = characterInfo->Name;
    characterIcon->SetupWithLevel(*characterInfo->Data, static_cast<int>(characterInfo->Level));
    growth->Setup(SphereGrowth(*characterInfo, nullptr), false);
    UIUtility::SetActive(hintLabel, true);
    UIUtility::EnableButton(useButton, false);
    SetupTableData(true);
}

// Some are for others, and of some the tables don't know what they do.
bool UIZuzeRevovaTopWindow::IsUsable(const Sphere& sphere) const {
    return sphere.effectData && ZuzeRevovaTableHelper::IsMatchZuzeRevovaGroup(
                                    OrEmpty(selectedCharacter_->Data).zuzeRevovaGroupCode, sphere.effectData->code);
}

void UIZuzeRevovaTopWindow::SetupTableData(bool fromStart) {
    using Effect = Norwend::Network::mission_protocol::enum_stackeditem_effect_type;
    std::vector<Sphere> spheres;
    for (const auto& item : ItemInventoryModel::Get().GetStackItemInventoryInfoListByEffectType(Effect::zuze_revova))
        spheres.push_back({item->Data, ZuzeRevovaTableHelper::GetEffectData(
                                           static_cast<std::uint32_t>(item->Data->effectParam))});
    UIUtility::SetActive(emptyLabel, spheres.empty());
    rows_.Show(
        *tableView, cellTemplate, spheres,
        [this](UIZuzeRevovaInventoryCell& cell, const Sphere& sphere) {
            cell.Setup(*sphere.item, sphere.effectData, IsUsable(sphere), sphere.item == selected_.item,
                       {this, [this, sphere] { OnClickCell(sphere); }});
        },
        fromStart);
}

void UIZuzeRevovaTopWindow::OnClickCell(const Sphere& sphere) {
    if (!IsUsable(sphere))
        return;
    selected_ = sphere;
    const SphereGrowth grown(*selectedCharacter_, sphere.effectData);
    growth->Setup(grown);
    UIUtility::SetActive(hintLabel, false);
    if (!grown.CanGrow())
        UINotificationPopupMessage::CreatePopup(GetObject(), TextOf("DIC_ZUZEREVOVA_WARNING_MSG"));
    SetupTableData(false);
    UIUtility::EnableButton(useButton, grown.CanGrow());
}

void UIZuzeRevovaTopWindow::OnClickUse() {
    if (selected_.item)
        WindowManager::CreateAndOpen<UIZuzeRevovaUseConfirmWindow>(
            {this, [this](UIZuzeRevovaUseConfirmWindow& window) {
                 window.Setup(selectedCharacter_, selected_.effectData, selected_.item,
                              {this, &UIZuzeRevovaTopWindow::Close});
             }});
}
void UIZuzeRevovaTopWindow::OnClickHelp() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(helpPageUri));
}
