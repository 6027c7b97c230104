#include "UIConditionResistWindow.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/ConditionEffectData.h"
#include "masterdata/ConditionPatternData.h"
#include "masterdata/ConditionResistDisplayData.h"
#include "masterdata/ConditionResistDisplayType.h"
#include "masterdata/IconData.h"
#include "masterdata/MOB_STATUS.h"
#include "masterdata/MobCoefficientData.h"
#include "masterdata/MobData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Skills.h"
#include "ui/widgets/ConditionIcons.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using NorwendData::MOB_STATUS;

COMPONENT(UIConditionResistCell);
COMPONENT(UIConditionResistWindow);

// ---- A condition

static void ShowOnly(const BoundList<SceneObject>& marks, std::size_t shown) {
    for (std::size_t i = 0; i < marks.size(); ++i)
        UIUtility::SetActive(marks.Get(i), i == shown);
}

static constexpr std::size_t kNoMark = 99;

void UIConditionResistCell::SetUpOnlyResist(std::uint32_t effectType, std::uint32_t resistValue) {
    if (const auto effect = ConditionTableHelper::GetConditionEffectData(effectType)) {
        conditionIcon->Set(OrEmpty(effect->icon));
        conditionNameLabel->text = effect->name.Str();
    }
    ShowOnly(resistIconObjArray, resistValue >= 100 ? 0 : resistValue > 50 ? 1 : resistValue > 0 ? 2 : 3);
    ShowOnly(scaleIconObjArray, kNoMark);
}
void UIConditionResistCell::SetUpResistAndScale(std::uint32_t effectType, std::uint32_t resistValue, float scaleValue,
                                                bool isDeath) {
    SetUpOnlyResist(effectType, resistValue);
    if (resistValue < 100)
        ShowOnly(scaleIconObjArray, scaleValue >= 1      ? isDeath ? 0 : 3
                                    : scaleValue >= 0.2f ? 2
                                    : scaleValue > 0     ? 1
                                                         : kNoMark);
}
void UIConditionResistCell::SetUpMetamorphose(std::uint32_t effectType, bool enableMetamorphose) {
    SetUpOnlyResist(effectType, enableMetamorphose ? 0 : 100);
}
void UIConditionResistCell::SetUpGuardForRatioDamage(std::uint32_t effectType, float scaleValue, bool enable) {
    SetUpResistAndScale(effectType, 0, std::max(1 - scaleValue, 0.01f));
    ShowOnly(resistIconObjArray, enable ? 3 : 0);
}

// ---- All of them

void UIConditionResistWindow::SetUp(Ptr<const NorwendData::MobData> mobData, bool showStatus, std::uint32_t level) {
    const auto& mob = OrEmpty(mobData);
    titleLabel->text = TextOf(showStatus ? "DIC_CONDITION_RESIST_WITH_STATUS_TITLE" : "DIC_CONDITION_RESIST_TITLE");
    characterNameLabel->text = mob.name.Str();
    if (characterIcon)
        characterIcon->SetupOnlyIcon(OrEmpty(mob.Icon()));
    if (elementIcon)
        elementIcon->SetAttribute(static_cast<int>(mob.attribute));
    UIUtility::SetActive(statusRootTransform, showStatus);
    const auto coefficient = MobCoefficientTableHelper::GetCoefficient(
        static_cast<std::int32_t>(mob.mobCoefficientTableCode), static_cast<std::int32_t>(level));
    const MOB_STATUS statuses[] = {MOB_STATUS::ATK, MOB_STATUS::MATK, MOB_STATUS::DEF, MOB_STATUS::MDEF};
    for (std::size_t i = 0; i < std::min(std::size(statuses), statusLabelList.size()); ++i)
        statusLabelList[i].text =
            AmountText(mob.GetStatusValue(statuses[i], coefficient ? coefficient->corfficient : 1));

    UIUtility::DeleteObjects(conditionResistCells_);
    if (const auto pattern = ConditionPatternTableHelper::GetConditionPatternData(mob.conditionPatternCode))
        for (const auto& [type, condition] : Tables().PartialData->ConditionResistDisplayTable)
            if (condition)
                CreateCell(*condition, *pattern);
    conditionResistTable->Reposition();
    conditionResistScrollView->ResetPosition();
}

void UIConditionResistWindow::CreateCell(const NorwendData::ConditionResistDisplayData& condition,
                                         const NorwendData::ConditionPatternData& pattern) {
    using Type = NorwendData::ConditionResistDisplayType;
    constexpr std::uint32_t kHere = 1;  // other bits are other windows
    const Type type = condition.GetConditionResistDisplayType();
    const bool isAlwaysTold = type == Type::Metamorphose || type == Type::GuardForRatioDamage;
    const std::uint32_t effect = condition.effectType;
    if (!(condition.displayCategory & kHere) || (!isAlwaysTold && !pattern.registValueDic.Contains(effect)))
        return;
    const std::uint32_t resistance = pattern.registValueDic.Find(effect);
    const float scale = pattern.scaleValueDic.Find(effect);
    auto& cell = *UIUtility::Instantiate(conditionResistTable, conditionResistCell);
    switch (type) {
        case Type::OnlyResist:
            cell.SetUpOnlyResist(effect, resistance);
            break;
        case Type::ResistAndScale:
        case Type::Death:
            cell.SetUpResistAndScale(effect, resistance, scale, type == Type::Death);
            break;
        case Type::Metamorphose:
            cell.SetUpMetamorphose(effect, pattern.enableMetamorphose);
            break;
        case Type::GuardForRatioDamage:
            cell.SetUpGuardForRatioDamage(effect, scale, pattern.enableGuardForRatioDamage);
            break;
        default:
            return UIUtility::DeleteObject(cell);
    }
    cell.GetObject().SetActive(true);
    conditionResistCells_.emplace_back(cell);
}
