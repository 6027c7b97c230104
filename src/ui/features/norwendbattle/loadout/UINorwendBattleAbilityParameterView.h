#pragma once
#include <array>
#include <string>

#include "core/NorwendBehaviour.h"

class Label;
class ProgressBar;
class Sprite;

namespace Norwend::Models {
class NorwendBattlePresetInfo;
}

// What one part adds to a value.
class UINorwendBattleParamBarCorrectionInfo : public NorwendBehaviour {
public:
    void Setup(const std::string& name, float value, bool isFloat);

private:
    Bound<Label> paramNameLabel{"paramNameLabel"}, paramValueLabel{"paramValueLabel"};
};

// One value of the Norwend: what it has by itself, and what its parts add or take. They are told below it when the
// player wants to know.
class UINorwendBattleParameterBarInfo : public NorwendBehaviour {
public:
    void InitializeBaseInfo(const std::string& title, bool isFloatValue, float maxValue, bool hasDetail);
    void Begin(float baseValue);  // without parts
    void AddParameter(const std::string& paramName, float paramValue);
    void UpdateProgressBar();
    float CurrentValue() const { return currentValue; }
    static std::string ToText(float value, bool isFloat);

private:
    void OnClickOpenDetail();

    Bound<Label> paramNameLabel{"paramNameLabel"}, paramValueLabel{"paramValueLabel"};
    Bound<ProgressBar> baseBar{"baseBar"}, increaseBar{"increaseBar"}, decreaseBar{"decreaseBar"};
    Bound<Sprite> baseBarForeSprite{"baseBarForeSprite"};
    Setting<Color> baseBarForeNormalColor{"baseBarForeNormalColor"},
        baseBarForeDecreaseColor{"baseBarForeDecreaseColor"};
    Bound<SceneObject> detailRootObj{"detailRootObj"};  // the button that opens what follows
    Bound<SceneObject> correctionInfoRootTable{"correctionInfoRootTable"};
    Template<UINorwendBattleParamBarCorrectionInfo> correctionInfoTemplate{"correctionInfoTemplate"};
    Handler onClickOpenDetail_{"OnClickOpenDetail", this, &UINorwendBattleParameterBarInfo::OnClickOpenDetail, Absent};

    std::vector<Ref<UINorwendBattleParamBarCorrectionInfo>> correctionInfos;
    bool isOpening = false, isFloatValue = false;
    float maxValue = 1, baseValue = 0, currentValue = 0;
};

// How strong the Norwend will be in the battle.
class UINorwendBattleAbilityParameterView : public NorwendBehaviour {
public:
    enum class ParamType { HP, DEF, SPD, ACT, NEAR, MEDIUM, FAR };
    static constexpr std::size_t kParamTypes = 7;

    void UpdateViewNorwendParameter(Norwend::Models::NorwendBattlePresetInfo& preset);
    float ValueOf(ParamType type) const;  // 0 before the first preset

    // How well a weapon that shoots so far hits what is near, not so near and far.
    struct RangeScores {
        float near, medium, far;
    };
    static RangeScores ScoresOf(float fireRange);

private:
    void MakeBars();
    UINorwendBattleParameterBarInfo& Bar(ParamType type) { return *uiParamBarInfoDict[static_cast<std::size_t>(type)]; }

    Bound<SceneObject> parameterTableRoot{"parameterTableRoot"};
    Template<UINorwendBattleParameterBarInfo> parameterBarInfoTemplate{"parameterBarInfoTemplate"};
    Setting<float> paramMaxValueHP{"paramMaxValueHP", 17000}, paramMaxValueDEF{"paramMaxValueDEF", 3000},
        paramMaxValueSPD{"paramMaxValueSPD", 15}, paramMaxValueACT{"paramMaxValueACT", 40},
        paramMaxValueATK{"paramMaxValueATK", 5};
    std::array<Ref<UINorwendBattleParameterBarInfo>, kParamTypes> uiParamBarInfoDict;
};
