/*
 * Fills the panel that presents one character. SetUp stores the character, writes its values to
 * the widgets and lets SkillSetUp build the icons, which walks from the character through its
 * evolutions. The icons report back: a selection opens the details, a long tap shows the balloon,
 * and letting go hides it.
 */
#include "CharacterParams.h"

#include <algorithm>
#include <set>

#include "UIAbilityList.h"
#include "core/ComponentExtensions.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Skills.h"
#include "ui/features/sharing/UIShareButtons.h"
#include "ui/features/skill/UISkillDetailWindow.h"
#include "ui/features/skill/UISkillIconButton.h"
#include "ui/features/skill/UISkillInfo.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIRarityStars.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(CharacterParams);

void CharacterParams::SetUp(const Shared<Character>& characterInfo) {
    characterInfo_ = characterInfo;
    const auto& data = OrEmpty(characterInfo->Data);
    UIUtility::SetActive(balloonObject, false);
    characterNameLabel->text = characterInfo->Name;
    rarityStarsTable->SetRarity(data.rarity);
    elementIcon->SetAttribute(data.attribute);
    UIResistIcon::ShowAll(resistIcons, {data.resistSlash, data.resistBlow, data.resistStab, data.resistMagic});
    staminaRestorationLabel->text = std::to_string(OrEmpty(data.stamina).resilience);
    shareButtons->SetUp(TextOf("DIC_SNS_SHARE_GET_TITLE_BATTLE"),
                        FormatText(TextOf("DIC_SNS_SHARE_GET_TEXT_BATTLE"), characterInfo->Name));
    SkillSetUp();
    // Reset together with the list, so the first press of the info button after a SetUp turns the
    // details on.
    isDisplayDetailAbilityInfo_ = false;
    abilityList->SetUp(*characterInfo, UIAbilityList::Kind::All);
}
void CharacterParams::OnClickInfoButton() {
    isDisplayDetailAbilityInfo_ = !isDisplayDetailAbilityInfo_;
    abilityList->ShowDetails(isDisplayDetailAbilityInfo_);
}

// ---- Skills: its own, then those that its evolutions bring

static std::vector<SkillContainer> SkillsOf(const NorwendData::CharacterData& data) {
    // Keeps the order in which the icons appear: the default skill, then the active ones, then the
    // passive ones. A code of 0 is an empty slot and gets no entry.
    std::vector<SkillContainer> list;
    const auto add = [&](std::uint64_t code, bool isActive) {
        if (code)
            list.push_back({.code = code, .activeSkill = isActive, .passiveSkill = !isActive});
    };
    const auto skills = UISkillInfo::SkillSetOf(OrEmpty(data.skill));
    add(skills.defaultSkillCode, true);
    for (const std::uint64_t code : skills.activeSkillCodeList)
        add(code, true);
    for (const std::uint32_t code : skills.passiveSkillCodeList)
        add(code, false);
    return list;
}

void CharacterParams::SkillSetUp() {
    // AddSkill only appends, so the icons of the character shown before have to go first.
    UIUtility::DeleteObjects(skillIconCells_);
    // The code alone isn't the key: the same number may stand for an active and for a passive
    // skill.
    std::set<std::pair<std::uint64_t, bool>> known;
    std::set<std::uint64_t> forms;  // an evolution may lead back
    // Ends when the lookup finds no further form or when a code comes up a second time. A
    // character without data gets no icons.
    for (auto form = characterInfo_->Data; form && forms.insert(form->code).second;
         form = CharacterTableHelper::GetCharacterData(OrEmpty(form->evolution).characterCode, form->gender))
        for (auto& skill : SkillsOf(*form))
            if (known.emplace(skill.code, skill.activeSkill).second) {
                // The earliest form that has a skill decides. If the character has skill 10 and
                // its evolution of rarity 5 has 10 and 11, then 10 gets 0 and is open, while 11
                // gets 5 and is locked.
                skill.comesWithRarity = form == characterInfo_->Data ? 0 : form->rarity;
                AddSkill(skill, skill.comesWithRarity != 0);
            }
    ComponentExtensions::DelayNextFrame(*this, {this, &CharacterParams::ResetSkills});
}
void CharacterParams::AddSkill(const SkillContainer& skill, bool locked) {
    auto& icon = *UIUtility::Instantiate(skillIconTable, skillIconButtonBase);
    icon.GetObject().SetActive(true);
    icon.SetUp(skill, locked);
    icon.onSkillIconSelected = {this, &CharacterParams::OpenDetails};
    icon.onLongTap = {this, &CharacterParams::OnLongTap};
    icon.onReleased = {this, &CharacterParams::OnReleased};
    skillIconCells_.emplace_back(icon);
}
void CharacterParams::ResetSkills() {
    skillIconCellScroll->ResetPosition();
}

void CharacterParams::OpenDetails(const SkillContainer& skill) {
    UISkillInfo::OpenDetails(AnySkill::Of(skill), skill, characterInfo_, false);
}
void CharacterParams::OnLongTap(const SkillContainer& skill) {
    const std::string name = AnySkill::Of(skill).Name();
    // A rarity of 0 marks a skill of the character itself, which needs no word on when it comes.
    balloonLabel->text = skill.comesWithRarity ? name + ": " + UISkillDetailWindow::WhenItComes(skill) : name;
    UIUtility::SetActive(balloonObject, true);
}
void CharacterParams::OnReleased() {
    UIUtility::SetActive(balloonObject, false);
}
