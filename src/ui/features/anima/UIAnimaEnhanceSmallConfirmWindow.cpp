/*
 * Prepares the opening of checkpoints, shows what stands in its way, and passes checkpoints and
 * skill to the callback once the price is settled. Setup stores its arguments first because all
 * later steps read them. CheckCanBeOpened then draws costs, message and price, and it runs again
 * after each inventory update and, in the large window, after each choice of a skill.
 */
#include "UIAnimaEnhanceSmallConfirmWindow.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/AnimaEnhanceData.h"
#include "masterdata/AnimaEnhanceSkillGroupData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CheckPointType.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Skills.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_effecttype.h"
#include "ui/features/shop/GoldPrice.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIAnimaEnhanceSmallConfirmWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using NorwendData::CheckPointType;

void UIAnimaEnhanceSmallConfirmWindow::Setup(const Model::Character& characterInventory,
                                             const CheckPoints& checkPointDatas, const OnConfirm& onConfirmCallBack) {
    character_ = characterInventory;
    checkPointDatas_ = checkPointDatas;
    onConfirmCallBack_ = onConfirmCallBack;
    // The last checkpoint's group decides the skill. The list must hold at least one checkpoint,
    // as back() needs an element.
    const auto skills = AnimaEnhanceTableHelper::GetAnimaEnhanceSkillDataList(checkPointDatas.back()->skillGroupId);
    // The group's first skill is preselected. A group without rows gives 0, which CheckCanBeOpened
    // reports as a missing choice.
    selectedSkillCode_ = skills.empty() ? 0 : skills[0].passiveSkillCode;
    // The icon shows the base character. It isn't set up where no such record is found.
    if (const auto base = CharacterTableHelper::GetBaseCharacterData(OrEmpty(character_->Data).baseCharacterCode))
        uiItemDataIcon->Setup(*base);
    SetSkilDescriptionLabel();
    CheckCanBeOpened();
}

bool UIAnimaEnhanceSmallConfirmWindow::HasSmallOnes() const {
    return std::any_of(checkPointDatas_.begin(), checkPointDatas_.end(),
                       [](const auto& data) { return data->checkpointType == CheckPointType::Small; });
}
// What the small ones bring together: all of them have the same skill.
void UIAnimaEnhanceSmallConfirmWindow::SetSkilDescriptionLabel() {
    using Effect = Norwend::Network::mission_protocol::enum_effecttype;
    const auto isSmall = [](const auto& data) { return data->checkpointType == CheckPointType::Small; };
    const auto first = std::find_if(checkPointDatas_.begin(), checkPointDatas_.end(), isSmall);
    // Without small checkpoints the label keeps the text it has.
    if (first == checkPointDatas_.end())
        return;
    // A double, so that a fractional effect is multiplied before it is cut to an int: 12.5 for 3
    // checkpoints gives 37, where cutting first would give 36.
    const auto count = static_cast<double>(std::count_if(first, checkPointDatas_.end(), isSmall));
    const auto skills = AnimaEnhanceTableHelper::GetAnimaEnhanceSkillDataList((*first)->skillGroupId);
    if (skills.empty())
        return;
    int hp = 0, attack = 0;
    // One skill code can have several effects, so health and attack are picked out of all its
    // rows. A value without a row of its type stays 0.
    for (const auto& effect : PassiveSkillTableHelper::GetPassiveSkillAllData(skills[0].passiveSkillCode)) {
        if (effect.effectType == Effect::add_hp)
            hp = static_cast<int>(effect.effectValue * count);
        if (effect.effectType == Effect::add_physics_attack)
            attack = static_cast<int>(effect.effectValue * count);
    }
    skilDescriptionLabel->text = FormatText(TextOf("DIC_ANIMAENHANCE_VALUE_ADDITIONAL_MESSAGE"), hp, attack);
}

// ---- Whether it can be done

void UIAnimaEnhanceSmallConfirmWindow::OnShown() {
    // Brings the owned anima, message and price up to date when items change while the window is
    // open.
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &Me::OnInventoryUpdated);
}
void UIAnimaEnhanceSmallConfirmWindow::OnInventoryUpdated() {
    // An update can come before Setup has given a character, and the check would then dereference
    // an empty one.
    if (character_)
        CheckCanBeOpened();
}

// Short gold has a button of its own that leads to more.
void UIAnimaEnhanceSmallConfirmWindow::CheckCanBeOpened() {
    using Error = Model::OpenCheckPointError;
    // Summed in 64 bits, so that the total of several checkpoints has room beyond 32 bits. Costs
    // of 100, 200 and 300 anima show as 600.
    std::uint64_t anima = 0, gold = 0;
    for (const auto& data : checkPointDatas_) {
        anima += data->requireAnimaCost;
        gold += data->requireGoldCost;
    }
    const std::uint32_t owned = ItemInventoryModel::Get().GetAnimaCount(character_->AnimaCode());
    animaPossessionLabel->text = AmountText(owned);
    // Owning exactly the cost is enough.
    animaPossessionLabel->color = owned >= anima ? enoughColor : lackingColor;
    animaCostLabel->text = FormatText(TextOf("DIC_CMN_MAX_FORMAT"), anima);

    std::string obstacle = Model::GetOpenCheckPointErrorMessage(*character_, checkPointDatas_);
    // The model's obstacle goes first. The missing skill is named only when nothing else stands in
    // the way.
    if (obstacle.empty() && !selectedSkillCode_)
        obstacle = TextOf("DIC_ANIMAENHANCE_ERROR_NOT_SELECT_SKILL");
    messageLabel->text = obstacle.empty() ? NormalMessage() : obstacle;
    messageLabel->color = obstacle.empty() ? canOpenColor : lackingColor;
    // Asked for as a code, because the text above doesn't tell which obstacle it is. Short gold is
    // kept from goldPrice as an obstacle, while the message label still names what is in the way
    // in lackingColor.
    const bool isShortOfGold = Model::GetOpenCheckPointError(*character_, checkPointDatas_) == Error::NotEnoughGold;
    goldPrice->Show(gold, isShortOfGold ? "" : obstacle);
}
std::string UIAnimaEnhanceSmallConfirmWindow::NormalMessage() const {
    return TextOf(checkPointDatas_.size() == 1 ? "DIC_ANIMAENHANCE_SMALL_CONFIRM_MESSEGE"
                                               : "DIC_ANIMAENHANCE_SMALL_CONFIRM_MESSEGE2");
}

void UIAnimaEnhanceSmallConfirmWindow::OnClickConfirm() {
    // If the payment doesn't go through, the window stays open and the callback isn't called.
    if (!goldPrice->Pay())
        return;
    Close();
    CallOnce(onConfirmCallBack_, checkPointDatas_, selectedSkillCode_);
}
