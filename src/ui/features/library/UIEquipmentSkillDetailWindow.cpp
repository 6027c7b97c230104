/*
 * Explains one skill slot of a piece of equipment at a time, with a counterpart for the same slot
 * beside it. SetUp stores the item code and starts at slot 0; the switch button steps slotId_ on,
 * and ShowSkill turns it into a slot type and fills both panels. The counterpart is the owner's
 * skill or, while the synthesis window is open, that of the equipment one level before. In a panel
 * the slot type decides where the code is read and which Show overload displays it.
 */
#include "UIEquipmentSkillDetailWindow.h"

#include "core/constants/SEID.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/CharacterData.h"
#include "masterdata/ConversionEquipmentData.h"
#include "masterdata/ItemData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/STATUS.h"
#include "masterdata/SkillData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Skills.h"
#include "ui/features/skill/AnySkill.h"
#include "ui/features/skill/SkillCategoryIcon.h"
#include "ui/features/skill/UISkillDetailWindowBase.h"
#include "ui/features/skill/UISkillIconCell.h"
#include "ui/features/skill/UISkillParameterCell.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UILotteryEquipmentInfo);
COMPONENT(UILotterySkillInfo);
COMPONENT(UIEquipmentSkillDetailWindow);

using namespace Norwend::Zoz;
using NorwendData::ItemData;
using NorwendData::STATUS;
using Category = SkillCategoryIcon::SkillCategory;

// ---- The equipment

void UILotteryEquipmentInfo::SetUp(std::uint64_t itemCode) {
    // An unknown code gives an empty record, so the labels are overwritten all the same and
    // nothing of the former piece remains.
    const ItemData& equipment = OrEmpty(ItemTableHelper::GetEquipment(itemCode));
    equipmentIcon->Setup(equipment);
    equipmentNameLabel->text = equipment.name.Str();
    const auto show = [&](Label& label, STATUS status) {
        label.text = AmountText(OrEmpty(equipment.baseParam).Get(status));
    };
    show(*hpLabel, STATUS::MAX_HP);
    show(*attackLabel, STATUS::ATK);
    show(*defenseLabel, STATUS::DEF);
    show(*magicAttackLabel, STATUS::MATK);
    show(*magicDefenseLabel, STATUS::MDEF);
    // The present level is fixed at 0, as the window knows an item code and no owned copy. With a
    // defaultAwakeLevel of 5 the two labels read "0" and "/5".
    nowLevelLabel->text = "0";
    maxLevelLabel->text = "/" + std::to_string(equipment.defaultAwakeLevel);
}

// ---- A skill

static bool IsPassive(SkillSlotType slot) {
    return slot >= SkillSlotType::Passive1 && slot < SkillSlotType::Max;
}
static std::size_t PassiveIndex(SkillSlotType slot) {
    // Passive1 gives 0, the next one 1. Ask only for slots that pass IsPassive: a lower one would
    // wrap round to a huge index.
    return static_cast<std::size_t>(slot) - static_cast<std::size_t>(SkillSlotType::Passive1);
}
// Those of the equipment itself; 0: there is none.
static std::uint64_t SkillOf(const ItemData& equipment, SkillSlotType slot) {
    // Whatever is neither passive nor Normal counts as active, so None has to be sorted out
    // before.
    if (!IsPassive(slot))
        return slot == SkillSlotType::Normal ? equipment.equipNormalSkillId : equipment.equipActiveSkillId;
    // The passive skills aren't in the item itself but in the conversion row it points to.
    return OrEmpty(ItemTableHelper::GetConversionEquipmentData(equipment.conversionEquipmentId))
        .equipPassiveSkillIds.Get(PassiveIndex(slot));
}
// And those of whom it belongs to.
static std::uint64_t SkillOfOwner(const ItemData& equipment, SkillSlotType slot) {
    // Read from the owner's row of highest rarity. Without an owner the empty records give the
    // codes of an empty skill set.
    const auto owner = CharacterTableHelper::GetBaseCharacterDataHigestRarity(equipment.equipBaseCharacterCode);
    const auto& skills = OrEmpty(OrEmpty(owner).skill);
    return IsPassive(slot)                 ? skills.passiveSkillCodeList.Get(PassiveIndex(slot))
           : slot == SkillSlotType::Normal ? skills.defaultSkillCode
                                           : skills.activeSkillCodeList.Get(0);
}

void UILotterySkillInfo::SetUp(const ItemData& equipment, bool isEquipSkill, SkillSlotType slot) {
    // Done before the early return, so that an empty slot doesn't keep the parameters of the skill
    // shown before.
    UIUtility::DeleteObjects(parameterCells_);
    UIUtility::SetActive(skillCategoryIcon, slot != SkillSlotType::None);
    // The typed null picks the overload for active skills, which hides level and icon and blanks
    // the texts.
    if (slot == SkillSlotType::None)
        return Show(Ptr<const NorwendData::SkillData>(), 0);
    skillCategoryIcon->SetUp(IsPassive(slot)                 ? Category::Passive
                             : slot == SkillSlotType::Normal ? Category::Normal
                                                             : Category::Active);
    const std::uint64_t code = isEquipSkill ? SkillOf(equipment, slot) : SkillOfOwner(equipment, slot);
    // Passive and other skills lie in different tables. For the latter the owner's first rarity is
    // passed on, raised to 1 if the lookup gives less.
    if (IsPassive(slot))
        Show(PassiveSkillTableHelper::GetPassiveSkillData(static_cast<std::uint32_t>(code)));
    else
        Show(SkillTableHelper::GetSkillData(code),
             std::max(CharacterTableHelper::GetFirstRarityByBaseCode(equipment.equipBaseCharacterCode), 1));
    scrollView->ResetPosition();
}

void UILotterySkillInfo::ShowTexts(const std::string& name, const std::string& description) {
    skillNameLabel->text = name;
    skillDescriptionLabel->text = description;
}
void UILotterySkillInfo::Show(Ptr<const NorwendData::PassiveSkillData> skill) {
    // Passive skills show no level, and this overload adds no parameter cells either.
    UIUtility::SetActive(skillLevelRoot, false);
    UIUtility::SetActive(skillIconCell, static_cast<bool>(skill));
    if (skill)
        skillIconCell->SetUp({.code = skill->code, .passiveSkill = true});
    ShowTexts(OrEmpty(skill).name.Str(), OrEmpty(skill).description.Str());
}
void UILotterySkillInfo::Show(Ptr<const NorwendData::SkillData> skill, int rarity) {
    constexpr std::uint32_t kLevel = 30;  // of who uses it
    UIUtility::SetActive(skillLevelRoot, static_cast<bool>(skill));
    UIUtility::SetActive(skillIconCell, static_cast<bool>(skill));
    ShowTexts(OrEmpty(skill).name.Str(), OrEmpty(skill).description.Str());
    if (!skill)
        return;
    // The last decimal digit of the code serves as the level: 1203 gives "3".
    skillLevelLabel->text = std::to_string(skill->code % 10);
    skillMaxLevelLabel->text = "/" + std::to_string(AnySkill::kMaxActiveLevel);
    skillIconCell->SetUp({.code = skill->code, .activeSkill = true});
    // The result is used without a check, so this panel has to sit somewhere below a WindowBase.
    auto& window = *GetObject().FindAbove<WindowBase>();
    for (const auto& parameter :
         UISkillDetailWindowBase::ParametersOf(*skill, {.rarity = rarity, .level = kLevel}, window)) {
        auto& cell = *UIUtility::Instantiate(skillParameterGrid, skillParameterCell);
        // The copy is switched on explicitly, so it is seen even if the template itself is
        // inactive.
        UIUtility::SetActive(cell, true);
        cell.SetUp(*parameter);
        // Remembered so that the next SetUp can delete it.
        parameterCells_.emplace_back(cell);
    }
}

// ---- Both beside each other

void UIEquipmentSkillDetailWindow::SetUp(std::uint64_t itemCode) {
    itemCode_ = itemCode;
    equipInfo->SetUp(itemCode);
    // With a single skill there is nothing to switch to.
    UIUtility::SetActive(switchSkillButton, ItemTableHelper::GetEquipmentSkillInfoCount(itemCode) > 1);
    ShowSkill(0);
}
void UIEquipmentSkillDetailWindow::OnClickSwitchSkillButton() {
    // A count of 0 would divide by zero, so the click is ignored then. With 3 skills the slots run
    // 0, 1, 2 and back to 0.
    if (const int count = ItemTableHelper::GetEquipmentSkillInfoCount(itemCode_))
        ShowSkill((slotId_ + 1) % count);
}

// While equipment is being raised, the other one is that of its level before.
void UIEquipmentSkillDetailWindow::ShowSkill(int slot) {
    slotId_ = slot;
    const auto equipment = ItemTableHelper::GetEquipment(itemCode_);
    if (!equipment)
        return;
    const SkillSlotType type = ItemTableHelper::GetEquipmentSkillSlotType(itemCode_, slot);
    equipSkillInfo->SetUp(*equipment, true, type);
    // A synthesis window that exists but isn't open counts the same as none: the owner's skill is
    // shown.
    if (const auto synthesis = WindowManager::GetWindow(WindowIndex::ExEquipmentSynthesisWindow);
        !synthesis || !synthesis->IsOpen()) {
        // An earlier call may have hidden this panel for want of a former level.
        UIUtility::SetActive(normalSkillInfo, true);
        return normalSkillInfo->SetUp(*equipment, false, type);
    }
    const auto before = StackedItemReinforceTableHeler::GetPrevLevelConversionEquipment(
        equipment->groupId, equipment->equipBaseCharacterCode);
    // The level before may lack a passive skill that this one has; a code of 0 hides the panel
    // then. Normal and active slots are shown whenever there is a level before.
    const bool isThere = before && (!IsPassive(type) || SkillOf(*before, type));
    UIUtility::SetActive(normalSkillInfo, isThere);
    if (isThere)
        normalSkillInfo->SetUp(*before, true, type);
}

void UIEquipmentSkillDetailWindow::Close() {
    PlaySE(Sound::SEID::WindowClose);
    WindowBase::Close();
}
