/*
 * Ties controls of the options window to configuration settings. An option enters itself in one of
 * two tables when it is built, so that callers can handle them all through GameOption pointers.
 * Show() reads the setting, maps it to what the control displays and remembers that; IsChanged()
 * compares the control with the remembered value; Store() maps it back and writes it. GameOptions
 * declares the options themselves, each with its table, control name and setting.
 */
#pragma once
#include <functional>

#include "core/settings/Config.h"
#include "ui/widgets/UIOptionSettingSlider.h"
#include "ui/widgets/UIOptionSettingToggleGroup.h"

// One of the player's options: a control, the setting that it stands for, and how they go together.
class GameOption {
public:
    // What the control shows of a setting, and back. By itself both are the same number.
    struct Mapping {
        int (*shown)(int stored) = [](int stored) { return stored; };
        int (*stored)(int shown) = [](int shown) { return shown; };
    };
    // Inverted serves settings that say the opposite of their control: a stored 1 shows as 0 and a
    // stored 0 as 1. Any other number would show as 0 too.
    static const Mapping Same, Inverted, Shadow;
    using Table = std::vector<GameOption*>;

    // The tables hold the address given at construction. A copy would stand in no table, so nobody
    // who goes through them would show or store it.
    GameOption(const GameOption&) = delete;
    virtual int Value() const = 0;
    virtual void SetValue(int value) = 0;
    // A stored value that has no choice stays as it is until the player chooses.
    void Show();
    // Both sides are shown values, not stored ones. A switch turned on and off again counts as
    // unchanged, and a shadow setting of 2, shown as choice 0, isn't overwritten merely because
    // the window is saved.
    bool IsChanged() const { return Value() != before_; }
    // Makes the current value the new reference, so IsChanged() is false afterwards. Whatever
    // depends on the change has to ask before this.
    void Store();

protected:
    // T comes from the setting and is hidden in the two functions, so settings of different types
    // fit one table. Values pass through int in both directions.
    template <class T>
    GameOption(Table& table, Norwend::Zoz::ConfigData<T> Norwend::Zoz::GameConfigSettings::*setting,
               const Mapping& mapping)
        : mapping_(mapping),
          read_([setting] { return static_cast<int>((Norwend::Zoz::Config::GetGameConfig().*setting).value()); }),
          write_([setting](int value) {
              (Norwend::Zoz::Config::GetGameConfig().*setting).SetValue(static_cast<T>(value));
          }) {
        // Only the address is kept here. The derived part with its control isn't built yet, so
        // Value() and SetValue() must not be called from this constructor.
        table.push_back(this);
    }
    // Protected and not virtual: the tables don't own their options, and outside code can't delete
    // one through a GameOption pointer.
    ~GameOption() = default;

private:
    // Held by reference, so a mapping must outlive its option. The three static ones do; a
    // temporary would dangle.
    const Mapping& mapping_;
    const std::function<int()> read_;
    const std::function<void(int)> write_;
    // In the control's terms, as of the last Show() or Store().
    int before_ = 0;
};

class ChoiceOption : public GameOption {
public:
    template <class Setting>
    ChoiceOption(Table& table, const char* control, Setting setting, const Mapping& mapping = Same)
        : GameOption(table, setting, mapping), control_(control) {}
    int Value() const override { return control_->Value(); }
    void SetValue(int value) override { control_->SetValue(value); }

private:
    Bound<UIOptionSettingToggleGroup> control_;
};

class SliderOption : public GameOption {
public:
    template <class Setting>
    SliderOption(Table& table, const char* control, Setting setting)
        : GameOption(table, setting, Same), control_(control) {}
    int Value() const override { return control_->PointValue(); }
    void SetValue(int value) override { control_->SetPointValue(value); }

private:
    Bound<UIOptionSettingSlider> control_;
};

// All options that are nothing but a control and a setting. Each control bears the name that stands here.
struct GameOptions {
    using Choice = ChoiceOption;
    using Slide = SliderOption;
    using Set = Norwend::Zoz::GameConfig;
    static constexpr const GameOption::Mapping& kInverted = GameOption::Inverted;

    // Declared before the options because members are built in order of declaration, and an option
    // pushes itself into its table at once. No option stands in both, so whoever wants all of them
    // has to go through both tables.
    GameOption::Table all, graphics;  // the latter take effect together

    // clang-format off
    // ---- The game
    Choice cameraLR{all, "cameraLR", &Set::IsReverseCameraOperationLR, kInverted};
    Choice cameraUD{all, "cameraUD", &Set::IsReverseCameraOperationUD, kInverted};
    Slide cameraTraceSpeed{all, "cameraTraceSpeed", &Set::CameraTraceSpeed};
    Choice skillEffect{all, "skillEffect", &Set::IsDontUseSkillCamera, kInverted};
    Choice monsterJoin{all, "monsterJoin", &Set::MonsterJoinSkipButton, kInverted};
    Choice namePlate{all, "namePlate", &Set::NamePlateSizeType};
    Choice namePlateSpecialUserColor{all, "namePlateSpecialUserColor", &Set::NamePlateSpecialUserColor};
    Choice norwendNamePlate{all, "norwendNamePlate", &Set::ShowNorwendNamePlate, kInverted};
    Choice battlePartySelect{all, "battlePartySelect", &Set::IsNoBattleSelectTeam, kInverted};
    // Turning this on also clears IsFieldCameraTraceUnit, in StoreOptions(). KeepAWayToWalk() sees
    // to it that this isn't 0 while pcTapMove is 1.
    Choice fieldDirectMove{all, "fieldDirectMove", &Set::IsSwipeFieldMove};
    Choice fieldDirectCheck{all, "fieldDirectCheck", &Set::IsSwipeFieldMoveCheck};
    Choice characterWindowOpen{all, "characterWindowOpen", &Set::NeedDisplayCharacterMenuPopup, kInverted};
    Choice questActiveType{all, "questActiveType", &Set::QuestOrderActiveType};
    Choice minimapNorth{all, "minimapNorth", &Set::IsFreeFixMiniMap, kInverted};
    Choice targetFps{all, "targetFps", &Set::Fps};
    Choice cacheOption{all, "cacheOption", &Set::CacheMode};
    Choice threePointPhoto{all, "threePointPhoto", &Set::IsThreePointPhoto};
    Choice friendHpNotInfinity{all, "friendHpNotInfinity", &Set::IsFriendHpNotInfinity};
    Choice informationFromBattleDefeat{all, "informationFromBattleDefeat", &Set::NeedDisplayInformationFromBattleDefeat};
    Choice fieldMenuScale{all, "fieldMenuScale", &Set::IsSmallFieldMenu};
    Choice miniMapScale{all, "miniMapScale", &Set::IsSmallMiniMap};
    Choice showGotAllEventBonus{all, "showGotAllEventBonus", &Set::IsShowGotAllEventBonus};
    Choice sellHighRarityItemConfirm{all, "sellHighRarityItemConfirm", &Set::IsConfirmSaleHighRealityItem};
    Choice fieldMapDefaultScale{all, "fieldMapDefaultScale", &Set::IsFieldMapDefaultScale};
    Choice colosseumCameraFumbleGuard{all, "colosseumCameraFumbleGuard", &Set::IsColosseumCameraFumbleGuard};
    Choice battleNewDirectionSkill{all, "battleNewDirectionSkill", &Set::IsUseBattleNewDirectionSkill};
    Choice lookDuelStamp{all, "lookDuelStamp", &Set::IsLookDuelStamp};
    Choice arenaParticipateWarning{all, "arenaParticipateWarning", &Set::ShowArenaParticipateCharaWarning};
    Choice charaDefaultSortAllImpact{all, "charaDefaultSortAllImpact", &Set::IsCharaDefaultSortAllImpact};
    Choice beastRecycleSkip{all, "beastRecycleSkip", &Set::IsBeastRecycleSkip};
    Choice contentsEffectSkip{all, "contentsEffectSkip", &Set::IsContentsEffectSkip};
    Choice dailyStoryCheckSkip{all, "dailyStoryCheckSkip", &Set::IsDailyStoryCheckSkip};

    // ---- Sounds
    Choice soundMute{all, "soundMute", &Set::IsMute};
    Choice soundSeDistanceClip{all, "soundSeDistanceClip", &Set::SoundInvalidDistance};

    // ---- Who and what is shown
    Choice battleConditionLoopEffect{all, "battleConditionLoopEffect", &Set::BattleConditionLoopEffect};
    Choice battleConditionEnableEffect{all, "battleConditionEnableEffect", &Set::BattleConditionEnableEffect};
    Choice battleAnotherPlayerEffect{all, "battleAnotherPlayerEffect", &Set::BattleAnotherPlayerEffect};
    Choice battleWeakEffect{all, "battleWeakEffect", &Set::BattleWeakEffect};
    Choice createChangeAvaterEffect{all, "createChangeAvaterEffect", &Set::CreateChangeAvaterEffect};
    // This option and the next two depend on each other: CheckSaveConfigDialog() may turn the
    // others when one is changed, for instance both Norwend switches to 0 when the servant is
    // turned on.
    Choice createFieldNorwend{all, "createFieldNorwend", &Set::CreateFieldNorwend};
    Choice createNorwendParts{all, "createNorwendParts", &Set::CreateNorwendParts};
    Choice createFieldServant{all, "createFieldServant", &Set::CreateFieldServant};
    Choice graphicsAnotherPlayerDistance{all, "graphicsAnotherPlayerDistance", &Set::ViewLimitAnotherPlayer};
    Choice graphicsMobDistance{all, "graphicsMobDistance", &Set::ViewLimitMob};
    Choice graphicsNpcDistance{all, "graphicsNpcDistance", &Set::ViewLimitNpc};
    Choice graphicsMaterialDistance{all, "graphicsMaterialDistance", &Set::ViewLimitMaterial};
    Choice graphicsAnotherPlayerDisplay{all, "graphicsAnotherPlayerDisplay", &Set::DisplayAnotherPlayerType};

    // ---- The picture
    Choice graphicsResolution{graphics, "graphicsResolution", &Set::GraphicsResolution};
    Choice graphicsDistanceClip{graphics, "graphicsDistanceClip", &Set::GraphicsDistanceClip};
    Choice graphicsFootIK{graphics, "graphicsFootIK", &Set::GraphicsFootIK};
    Choice graphicsNormalMapping{graphics, "graphicsNormalMapping", &Set::GraphicsNormalMapping};
    Choice graphicsPhysics{graphics, "graphicsPhysics", &Set::GraphicsPhysics};
    Choice graphicsSpecularLighting{graphics, "graphicsSpecularLighting", &Set::GraphicsSpecularLighting};
    Choice graphicsPostEffect{graphics, "graphicsPostEffect", &Set::GraphicsPostEffect};
    Choice graphicsSimpleMenuBackGround{graphics, "graphicsSimpleMenuBackGround", &Set::GraphicsSimpleMenuBackGround};
    // Goes through the table of shadow qualities: a stored 5 shows as choice 4, and choice 2 is
    // stored as 3.
    Choice graphicsShadowDistance{graphics, "graphicsShadowDistance", &Set::GraphicsShadow, GameOption::Shadow};
    // Inverted, so choice 0 is the one that stores full screen as on.
    Choice pcFullScreen{graphics, "pcFullScreen", &Set::IsPcFullScreen, kInverted};

    // ---- With mouse and keys
    Choice pcTapMove{all, "pcTapMove", &Set::IsPcTapMove, kInverted};
    Choice pcFocusMute{all, "pcFocusMute", &Set::IsPcFocusSoundMute, kInverted};
    Slide pcMouseWheelSpeed{all, "pcMouseWheelSpeed", &Set::PcMouseWheelSpeed};

    // ---- The autopilot
    Choice autopilotTarget{all, "autopilotTarget", &Set::AutopilotTarget};
    Choice autopilotCollectBeastTarget{all, "autopilotCollectBeastTarget", &Set::AutopilotTargetBeastRarity};
    Choice autopilotRange{all, "autopilotRange", &Set::AutopilotRange};
    Choice autopilotNewType{all, "autopilotNewType", &Set::IsAutopilotNewMode};
    Choice autopilotEscapeOff{all, "autopilotEscapeOff", &Set::IsAutopilotEscapeOff};
    // clang-format on
};
