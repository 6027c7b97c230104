#include "UICharacterInfoWindow.h"

#include "core/constants/SEID.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ParameterLimit.h"
#include "models/colosseum/ColosseumFormation.h"
#include "models/formation/BattlePowerUtility.h"
#include "models/inventory/OwnedEquipment.h"
#include "ui/features/character/UIAbilityBasicInfo.h"
#include "ui/features/colosseum/UIColosseumTeamFormationCell.h"
#include "ui/features/skill/UISkillInfo.h"
#include "ui/features/skill/UISkillInfoCell.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIBalloon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;

COMPONENT(UICharacterInfoWindow);

void UICharacterInfoWindow::OnWake() {
    statsScroll->onDragStarted.Add(this, &UICharacterInfoWindow::OnDragStats);
}
void UICharacterInfoWindow::OnFrame() {
    if (iconMeaning)
        iconMeaning->UpdateTime();
}
void UICharacterInfoWindow::OnDragStats() {
    PlaySE(Sound::SEID::Swipe);
}

void UICharacterInfoWindow::SetCharacter(const Shared<Character>& characterInfo, bool isMasterName) {
    Show(characterInfo, isMasterName ? Norwend::Zoz::OrEmpty(characterInfo->Data).name.Str() : characterInfo->Name,
         nullptr);
}

void UICharacterInfoWindow::SetCharacter(const Shared<Character>& characterInfo,
                                         const NorwendData::ParameterLimit& limit) {
    const auto limited =
        limit.IsValid() ? CharacterParameterInfo::GetParameterLimitInfo(characterInfo.get(), limit) : nullptr;
    Show(characterInfo, characterInfo->Name, limited.get());
}

void UICharacterInfoWindow::Show(const Shared<Character>& characterInfo, const std::string& name,
                                 const Parameters* limit) {
    characterCell->SetUp(0, ColosseumFormationSlot(0, characterInfo), {.isIgnoreEmpty = true});
    nameLabel->text = name;
    bpLabel->text = AmountText(Norwend::Zoz::BattlePowerUtility::GetCharacterBattlePower(characterInfo.get()));
    ShowIcons(*characterInfo);
    ShowStats(*characterInfo, limit);
    ShowSkills(*characterInfo);
    ShowEquipment(*characterInfo);
}

void UICharacterInfoWindow::ShowIcons(const Character& character) {
    const auto& data = Norwend::Zoz::OrEmpty(character.Data);
    roleIcon->SetRoll(static_cast<UIRollIcon::Roll>(data.roll));
    elementIcon->SetAttribute(data.attribute);
    heightTypeIcon->SetHeightType(static_cast<UIHeightTypeIcon::HeightType>(data.heightType));
    UIResistIcon::ShowAll(resistIcons, {data.resistSlash, data.resistBlow, data.resistStab, data.resistMagic});
    std::vector<UIStatusIcon*> icons{roleIcon.Get(), elementIcon.Get(), heightTypeIcon.Get()};
    for (auto& icon : resistIcons)
        icons.push_back(&icon);
    if (iconMeaning)
        iconMeaning->Explain(icons);
}

void UICharacterInfoWindow::ShowStats(const Character& character, const Parameters* limit) {
    using Item = CharacterStats::AbilityItems;
    std::vector<Item> items;
    for (int index = 0; index < static_cast<int>(Item::NumOfAbilityItems); ++index)
        if (const auto item = static_cast<Item>(index); item != Item::SummonStatusUp)
            items.push_back(item);
    values_.Show(basicStatsTable, abilityBasicInfo, items, [&](UIAbilityBasicInfo& cell, Item item) {
        limit ? cell.SetUpParameterLimit(item, character, *limit) : cell.SetUp(item, character);
    });
    statsScroll->ResetPosition();
}

void UICharacterInfoWindow::ShowSkills(const Character& character) {
    if (currentSkillData_ == character.Skill || !skillInfoParentObj)
        return;
    if (!skillInfo_) {
        skillInfo_ = UIUtility::Instantiate(skillInfoParentObj, skillInfoBase);
        if (auto* panel = skillInfo_->GetObject().Find<Panel>())
            panel->staysAboveParent = true;
        skillInfo_->OnSetUpComplete.Add(this, &UICharacterInfoWindow::OnSkillCells);
    }
    currentSkillData_ = character.Skill;
    skillInfo_->SetUp(character, false, false, false);
}

// Others' skills can't be raised.
void UICharacterInfoWindow::OnSkillCells(const std::vector<Ref<UISkillInfoCell>>& cells) {
    for (const auto& cell : cells)
        cell->SetIsSkillUpgradeButtonEnabled(false);
}

void UICharacterInfoWindow::ShowEquipment(const Character& character) {
    for (std::size_t slot = 0; slot < 2; ++slot) {
        auto& icon = slot == 0 ? *equipIconRight : *equipIconLeft;
        const auto equipment = OwnedEquipment::GetCharacterEquipedItem(character, slot);
        if (equipment && equipment->Data)
            icon.Setup(*equipment->Data);
        else
            icon.Clear();
    }
}

void UICharacterInfoWindow::OnClickClose() {
    if (IsOpen() && !isDuringManageClose() && !isDuringCloseAnimation())
        Close();
}
