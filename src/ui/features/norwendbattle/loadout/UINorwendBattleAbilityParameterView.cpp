/*
 * Sums up what the role, the parts and the cover of a preset give a Norwend, and draws it as seven
 * bars. The view begins each bar with its base, adds one named amount after another and has the
 * bars drawn last. A bar keeps the running sum and a row for each amount, which a click unfolds.
 * The three range bars have no base: weapons fill them by their damage and by how well their range
 * suits the distance.
 */
#include "UINorwendBattleAbilityParameterView.h"

#include <algorithm>
#include <cmath>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendBattleCoverData.h"
#include "masterdata/NorwendBattleNorwendPartsSlot.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattleRoleData.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using Norwend::Models::NorwendBattleModel;
using Slot = Norwend::Models::NorwendBattleNorwendPartsSlot;

COMPONENT(UINorwendBattleParamBarCorrectionInfo);
COMPONENT(UINorwendBattleParameterBarInfo);
COMPONENT(UINorwendBattleAbilityParameterView);

// ---- One value

std::string UINorwendBattleParameterBarInfo::ToText(float value, bool isFloat) {
    // Whole values are cut, not rounded: 12.9 becomes 12 before it is written.
    return isFloat ? FormatText("{0:F2}", value) : AmountText(static_cast<std::int64_t>(value));
}
void UINorwendBattleParamBarCorrectionInfo::Setup(const std::string& name, float value, bool isFloat) {
    paramNameLabel->text = name;
    paramValueLabel->text = (value > 0 ? "+" : "") + UINorwendBattleParameterBarInfo::ToText(value, isFloat);
}

void UINorwendBattleParameterBarInfo::InitializeBaseInfo(const std::string& title, bool isFloat, float max,
                                                         bool hasDetail) {
    paramNameLabel->text = title;
    isFloatValue = isFloat;
    // At least 1, since UpdateProgressBar divides by it.
    maxValue = std::max(max, 1.0f);
    UIUtility::SetActive(detailRootObj, hasDetail);
    UIUtility::SetActive(correctionInfoRootTable, false);
}
// Starts the sum anew and removes the rows of the preset before; without it AddParameter would go
// on from the old sum. isOpening is left alone, so an unfolded list stays unfolded.
void UINorwendBattleParameterBarInfo::Begin(float base) {
    UIUtility::DeleteObjects(correctionInfos);
    baseValue = currentValue = base;
}
void UINorwendBattleParameterBarInfo::AddParameter(const std::string& paramName, float paramValue) {
    // What changes nothing gets no row.
    if (paramValue == 0)
        return;
    currentValue += paramValue;
    auto& row = *UIUtility::Instantiate(correctionInfoRootTable, correctionInfoTemplate);
    UIUtility::SetActive(row, true);
    row.Setup(paramName, paramValue, isFloatValue);
    correctionInfos.emplace_back(row);
}
void UINorwendBattleParameterBarInfo::UpdateProgressBar() {
    // With a base of 100, a maximum of 200 and a sum of 80, the base bar stands at 0.5 and the
    // decrease bar at 0.4; a sum of 120 shows the increase bar at 0.6 instead. When sum and base
    // are equal, neither of the two shows.
    const bool isLess = currentValue < baseValue;
    UIUtility::SetProgressBarValue(baseBar, baseValue / maxValue);
    UIUtility::SetProgressBarValue(isLess ? decreaseBar : increaseBar, currentValue / maxValue);
    UIUtility::SetActive(decreaseBar, isLess);
    UIUtility::SetActive(increaseBar, currentValue > baseValue);
    baseBarForeSprite->color = isLess ? baseBarForeDecreaseColor : baseBarForeNormalColor;
    paramValueLabel->text = ToText(currentValue, isFloatValue);
}
void UINorwendBattleParameterBarInfo::OnClickOpenDetail() {
    isOpening = !isOpening;
    UIUtility::SetActive(correctionInfoRootTable, isOpening);
}

// ---- All of them

UINorwendBattleAbilityParameterView::RangeScores UINorwendBattleAbilityParameterView::ScoresOf(float fireRange) {
    constexpr float kNear = 30, kMedium = 90, kFar = 150;  // metres
    // Is 1 at no distance and shrinks by the factor base for every 10 metres, to either side.
    const auto fall = [](float distance, float base) { return std::pow(base, std::abs(distance) * 0.1f); };
    const float near = fireRange - kNear, far = fireRange - kFar;
    // Near and far go on rising past their marks, towards 2, while medium has its peak of 1.3 at
    // 90. A range of 10 gives near 2 - 0.75^2 = 1.44; a range of 90 gives near 0.65^6 = 0.08,
    // medium 1.3 and far 0.75^6 = 0.18.
    return {near <= 0 ? 2 - fall(near, 0.75f) : fall(near, 0.65f), fall(fireRange - kMedium, 0.75f) * 1.3f,
            far >= 0 ? 2 - fall(far, 0.75f) : fall(far, 0.75f)};
}

void UINorwendBattleAbilityParameterView::MakeBars() {
    // The rows have to follow the order of ParamType, because Bar finds its bar by the number of
    // the type.
    const struct {
        const char* title;
        bool isFloat;
        float max;
        bool hasDetail;
    } kBars[kParamTypes] = {{"DIC_KVB_NORWEND_PARAM_HP_LABEL", false, paramMaxValueHP, true},
                            {"DIC_KVB_NORWEND_PARAM_DEF_LABEL", false, paramMaxValueDEF, true},
                            {"DIC_PARAM_SPEED", true, paramMaxValueSPD, true},
                            {"DIC_KVB_NORWEND_PARAMACT_SKILL_LABEL", true, paramMaxValueACT, true},
                            {"DIC_KVB_NORWEND_PARAM_NEAR_LABEL", true, paramMaxValueATK, false},
                            {"DIC_KVB_NORWEND_PARAM_MEDIUM_LABEL", true, paramMaxValueATK, false},
                            {"DIC_KVB_NORWEND_PARAM_FAR_LABEL", true, paramMaxValueATK, false}};
    for (std::size_t i = 0; i < kParamTypes; ++i) {
        auto& bar = *UIUtility::Instantiate(parameterTableRoot, parameterBarInfoTemplate);
        UIUtility::SetActive(bar, true);
        bar.InitializeBaseInfo(TextOf(kBars[i].title), kBars[i].isFloat, kBars[i].max, kBars[i].hasDetail);
        uiParamBarInfoDict[i] = bar;
    }
}

void UINorwendBattleAbilityParameterView::UpdateViewNorwendParameter(Norwend::Models::NorwendBattlePresetInfo& preset) {
    using enum ParamType;
    if (!uiParamBarInfoDict[0])
        MakeBars();
    preset.UpdatePartsExtendData();
    const auto& role = OrEmpty(preset.RoleData);
    const auto action = NorwendBattleTableHelper::GetNorwendBattleSkillData(role.actionSkillCode);
    // Clears all bars, also those without a base; the three below then begin again with what the
    // role has.
    for (const auto& bar : uiParamBarInfoDict)
        bar->Begin(0);
    Bar(HP).Begin(static_cast<float>(role.baseHp));
    Bar(SPD).Begin(role.maxSpeed);
    Bar(ACT).Begin(OrEmpty(action).bulletSpeed);
    const auto add = [this](const std::string& name, float hp, float defence, float speed, float skill) {
        Bar(HP).AddParameter(name, hp);
        Bar(DEF).AddParameter(name, defence);
        Bar(SPD).AddParameter(name, speed);
        Bar(ACT).AddParameter(name, skill);
    };
    constexpr float norwend_parameter_bar_atk_quantity = 5.0f / 3;
    // A damage rate equal to the setting counts 5/3, so three such parts with a score of 1 reach
    // 5, the default end of the range bars.
    const float unit = norwend_parameter_bar_atk_quantity / GameSettingsHelper::NorwendBattleCharaParamMaxAtkPvE();
    for (const auto& [slot, part] : preset.EquipSetDataDict) {
        // Relies on the order of the enum: Decoration_0 and the slots after it count for nothing.
        // ExtendData has to be tested before the row is read from it.
        if (slot >= Slot::Decoration_0 || part.IsEmpty() || !part.ExtendData)
            continue;
        const auto& row = *part.ExtendData->NorwendBattlePartData;
        const std::string name = row.name.Str();
        // Parts in free slots add nothing to the range bars, but still give their other values
        // below.
        if (!NorwendBattleModel::IsFreeSlot(slot)) {
            const RangeScores scores = ScoresOf(row.GetSkillFireRange());
            const float power = OrEmpty(part.ExtendData->NorwendBattleSkillData).damageGraphRatePvE * unit;
            Bar(NEAR).AddParameter(name, scores.near * power);
            Bar(MEDIUM).AddParameter(name, scores.medium * power);
            Bar(FAR).AddParameter(name, scores.far * power);
        }
        add(name, static_cast<float>(row.hp), static_cast<float>(row.defense), row.charaSpeedCorretcion,
            row.actionSkillCorretion);
    }
    if (const auto cover = NorwendBattleTableHelper::GetNorwendBattleCoverData(preset.NorwendCoverCode))
        add(cover->name.Str(), static_cast<float>(cover->hp), static_cast<float>(cover->defense), cover->speed,
            cover->action);
    // Last, since a bar draws the sum it has at that moment.
    for (const auto& bar : uiParamBarInfoDict)
        bar->UpdateProgressBar();
}

float UINorwendBattleAbilityParameterView::ValueOf(ParamType type) const {
    const auto& bar = uiParamBarInfoDict[static_cast<std::size_t>(type)];
    return bar ? bar->CurrentValue() : 0;
}
