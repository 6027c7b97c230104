#pragma once
#include "ui/windows/WindowBase.h"

class InputField;
class Label;
class Sprite;
class Toggle;
class UIDuelMapSelectButton;
class UIIcon;

// Opens a room for a duel with a friend, on the terms of the player. They are those of the last time at first.
class UIColosseumCreateDuelRoomWindow : public WindowBase {
public:
    void Open() override;

private:
    void OnClickOK();
    void OnClickCancel() { Close(); }
    void RestoreLast();
    void KeepForNextTime(const std::string& password, std::uint32_t level, std::uint32_t mapId);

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
    void OnChangeLevelLimit() { SetLevelLimit(LevelLimit()); }

    void UpdateLimitationMenu();

    Bound<InputField> chatInput{"chatInput"}, levelLimitInput{"levelLimitInput"};
    Bound<Toggle> towerRankToggle{"towerRankToggle"}, levelLimitToggle{"levelLimitToggle"},
        limitParamToggle{"limitParamToggle"}, mapSelectToggle{"mapSelectToggle"}, watcherToggle{"watcherToggle"},
        blindCardToggle{"blindCardToggle"};
    Bound<Label> towerRankLabel{"towerRankLabel"}, deckCapacityLabel{"deckCapacityLabel"};
    Bound<SceneObject> decreaseRankButton{"decreaseRankButton"}, increaseRankButton{"increaseRankButton"},
        levelLimitPlusObject{"levelLimitPlusObject"}, levelLimitMinusObject{"levelLimitMinusObject"},
        limitParamContainer{"limitParamContainer"}, deckCapacityContainer{"deckCapacityContainer"};
    Bound<UIIcon> rankIcon{"rankIcon", Absent};
    Bound<Sprite> emblemSprite{"emblemSprite", Absent};
    Bound<UIDuelMapSelectButton> mapSelect{"mapSelect"};
    Setting<Color> activeColor{"activeColor", Color::White()}, inactiveColor{"inactiveColor", Color::Gray()};
    using Me = UIColosseumCreateDuelRoomWindow;
    Handler onClickOk_{"OnClickOK", this, &Me::OnClickOK},
        onClickMore_{"OnClickIncreaseTowerLevel", this, &Me::OnClickIncreaseTowerLevel},
        onClickLess_{"OnClickDecreaseTowerLevel", this, &Me::OnClickDecreaseTowerLevel},
        onClickCheckBox_{"OnClickCheckBox", this, &Me::UpdateTowerLevel},
        onClickPlus_{"OnClickPlusLevelLimit", this, &Me::OnClickPlusLevelLimit},
        onClickMinus_{"OnClickMinusLevelLimit", this, &Me::OnClickMinusLevelLimit},
        onChangeLevel_{"OnChangeLevelLimit", this, &Me::OnChangeLevelLimit};
    BackHandler onClickCancel_{"OnClickCancel", this, &Me::OnClickCancel};
    std::uint32_t towerRank_ = 1;
};
