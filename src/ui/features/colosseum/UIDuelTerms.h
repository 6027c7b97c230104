#pragma once
#include <vector>

#include "core/NorwendBehaviour.h"

class InputField;
class Label;
class Sprite;
class Toggle;
class UIDuelMapSelectButton;
class UIIcon;

// On what terms two players meet: how strong the towers are, how high the levels, whether both are equally strong, and
// where it is.
class UIDuelTerms : public NorwendBehaviour {
public:
    struct Terms {
        std::uint32_t towerLevel = 0;  // a row of the ranking group; 0: as usual
        std::uint32_t levelLimit = 0;  // the same
        bool isLimitParam = false;
        std::uint32_t mapId = 0;  // 0: any
    };
    Terms Chosen() const;
    void Show(const Terms& terms);

    // As settings keep them: numbers with commas between, of which windows add more. Older versions kept fewer.
    static std::vector<std::uint32_t> ReadNumbers(const std::string& kept);
    void ShowKept(const std::vector<std::uint32_t>& numbers);
    std::string Text() const;

private:
    void OnShown() override;

    // ---- How strong the towers are, by the names of classes
    void ChangeTowerLevel(int steps);
    void OnClickIncreaseTowerLevel() { ChangeTowerLevel(1); }
    void OnClickDecreaseTowerLevel() { ChangeTowerLevel(-1); }
    void UpdateTowerLevel();

    // ---- The highest level of characters
    std::uint32_t LevelLimit() const;  // 0 for what is no number
    void SetLevelLimit(std::int64_t level);
    void OnClickPlusLevelLimit() { SetLevelLimit(std::int64_t{LevelLimit()} + 1); }
    void OnClickMinusLevelLimit() { SetLevelLimit(std::int64_t{LevelLimit()} - 1); }
    void OnChangeLevelLimit();

    Setting<int> rankGroup{"rankGroup", 7};
    Bound<InputField> levelLimitInput{"levelLimitInput"};
    Bound<Toggle> towerRankToggle{"towerRankToggle"}, levelLimitToggle{"levelLimitToggle"},
        limitParamToggle{"limitParamToggle"}, mapSelectToggle{"mapSelectToggle"};
    Bound<Label> towerRankLabel{"towerRankLabel"};
    Bound<SceneObject> decreaseRankButton{"decreaseRankButton"}, increaseRankButton{"increaseRankButton"},
        levelLimitPlusObject{"levelLimitPlusObject"}, levelLimitMinusObject{"levelLimitMinusObject"};
    Bound<UIIcon> rankIcon{"rankIcon", Absent};
    Bound<Sprite> emblemSprite{"emblemSprite"};
    Bound<UIDuelMapSelectButton> mapSelect{"mapSelect"};
    Setting<Color> activeColor{"activeColor", Color::White()}, inactiveColor{"inactiveColor", Color::Gray()};
    using Me = UIDuelTerms;
    Handler onClickMore_{"OnClickIncreaseTowerLevel", this, &Me::OnClickIncreaseTowerLevel},
        onClickLess_{"OnClickDecreaseTowerLevel", this, &Me::OnClickDecreaseTowerLevel},
        onClickCheckBox_{"OnClickCheckBox", this, &Me::UpdateTowerLevel},
        onClickPlus_{"OnClickPlusLevelLimit", this, &Me::OnClickPlusLevelLimit},
        onClickMinus_{"OnClickMinusLevelLimit", this, &Me::OnClickMinusLevelLimit},
        onChangeLevel_{"OnChangeLevelLimit", this, &Me::OnChangeLevelLimit};
    std::uint32_t towerRank_ = 1;
};
