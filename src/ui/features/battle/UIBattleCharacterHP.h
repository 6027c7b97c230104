#pragma once
#include "engine/OrNull.h"
#include "ui/widgets/GaugeBase.h"
#include "world/states/StackedCondition.h"

class BattleObjectData;
class UIConditionIconList;
class UIElementIcon;
class UIIcon;
class Widget;

// What is left of a fighter's barrier.
class UIBattleCharacterBarrierGauge : public GaugeBase {
public:
    void Follow(const BattleObjectData& target);
};

// Floats over a fighter: his health, his name, what weakens or strengthens him. Most bars come with the first hit.
class UIBattleCharacterHP : public GaugeBase {
public:
    enum class GaugeType { GaugePlayer, GaugeFriend, GaugeEnemy };

    virtual void SetTarget(BattleObjectData& target);
    BattleObjectData* Target() const { return m_target.Get(); }
    void Dormancy();  // until the next one needs it

    void ShowName();  // if it helps now

protected:
    void OnFrame() override;
    void OnUpdateGauge() override;
    virtual void Place();
    Rect Room() const;  // what of it is seen takes, around its object; none: nothing
    virtual void UpdateCharacter();
    virtual std::string NameOf(const BattleObjectData& target) const;
    // Whose bar it is: in a crowd it hangs over others. Enemies have names and elements.
    virtual bool HasFace() const;
    GaugeType TypeOf(const BattleObjectData& target) const;
    bool IsImportant() const;                             // a boss or the like, whose bar is always there
    virtual bool IsAlwaysThere() const { return false; }  // that of large things, too; it tells of no conditions
    void ShowGauge(bool isShown);
    void ShowSigns();

    Ref<BattleObjectData> m_target;
    Bound<SceneObject> objTargetBtn{"objTargetBtn", Absent};  // an enemy's: a tap sends everybody to him
    Bound<Widget> flyIconSprite{"flyIconSprite", Absent};

private:
    void OnShown() override;
    void OnHidden() override;
    void FollowTarget();
    void ShowConditions();
    void SetConditions(std::vector<Norwend::Zoz::StackedCondition> conditions);
    void UpdateMonitorHP();
    bool IsMeant() const;  // by the player's hand
    bool IsNamed() const;

    Bound<SceneObject> GaugeRoot{"GaugeRoot"};
    Bound<Label> m_name{"m_name", Absent};
    Bound<UIConditionIconList> conditionIconList{"conditionIconList", Absent};
    Bound<UIElementIcon> attributeSprite{"attributeSprite", Absent};
    Bound<SceneObject> iconSpriteLeader{"iconSpriteLeader", Absent},
        iconSpriteStaminaEmpty{"iconSpriteStaminaEmpty", Absent}, dropIcon{"dropIcon", Absent};
    Bound<ProgressBar> m_warningBar{"m_warningBar", Absent};  // blinks over what is left
    Bound<UIIcon> faceIcon{"faceIcon", Absent};
    Bound<UIBattleCharacterBarrierGauge> barrierGauge{"barrierGauge", Absent};
    Setting<std::vector<Color>> barColors{"barColors",
                                          {{0.3f, 0.8f, 0.4f, 1}, {0.3f, 0.6f, 1, 1}, {0.9f, 0.3f, 0.25f, 1}}};
    Setting<std::vector<Color>> nameColors{"nameColors", {}};  // as the bars
    Setting<float> warningPoint{"warningPoint", 40}, vanishTimerMax{"vanishTimerMax", 3};
    Setting<bool> keepsName{"keepsName", true};  // else it gives way to the bar
    std::uint32_t targetId_ = 0;                 // the pool may have made another one of him
    int m_preHp = -1;
    float gaugeVanishTimer = 0;                               // another player's bar may go after a while
    std::vector<Norwend::Zoz::StackedCondition> conditions_;  // that are shown
};

// A boss has it at the top of the screen.
class UIBattleBossHeaderCharacterHP : public UIBattleCharacterHP {
    void Place() override {}
    bool HasFace() const override { return true; }
};

// With its number, and at the border of the screen while it is hurt out of sight.
class UIBattleNorwendCharacterHP : public UIBattleCharacterHP {
    bool IsAlwaysThere() const override { return true; }
    void Place() override;
    void UpdateCharacter() override;
    Bound<Label> HPNumLabel{"HPNumLabel"};
};

// The core of a giant.
class UIBattleRaidCoreHP : public UIBattleCharacterHP {
    bool IsAlwaysThere() const override { return true; }
    std::string NameOf(const BattleObjectData& target) const override;
};

// Parts of a giant are small, and can be aimed at from near alone.
class UIBattleRaidPartsHP : public UIBattleCharacterHP {
public:
    void SetTarget(BattleObjectData& target) override {
        isNear_ = true;
        UIBattleCharacterHP::SetTarget(target);
    }

private:
    bool IsAlwaysThere() const override { return true; }
    void UpdateCharacter() override;
    std::string NameOf(const BattleObjectData&) const override { return ""; }
    Bound<Sprite> spriteBaseGauge{"spriteBaseGauge", Absent};
    bool isNear_ = true;
};
