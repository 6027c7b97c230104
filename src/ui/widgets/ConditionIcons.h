#pragma once
#include "core/NorwendBehaviour.h"
#include "masterdata/Rows.h"
#include "world/states/StackedCondition.h"

class Grid;
class Label;
class Sprite;

// What weakens or strengthens a character, as a row of small icons.

class UIConditionIcon : public NorwendBehaviour {
public:
    Bound<Sprite> iconSprite{"iconSprite"}, frameSprite{"frameSprite", Absent};

    static std::string GetConditionSpriteName(const NorwendData::IconData& icon);
    void Set(const NorwendData::IconData& icon);
    // With its time, where the icon shows one.
    virtual void Set(const Norwend::Zoz::StackedCondition& condition, Norwend::GameTime now);
    void SetFrame(const std::string& spriteName);
    virtual void Refresh();  // shows nothing

private:
    void OnWake() override;
};

// A ring around the icon runs with the time.
class UIBattleConditionIcon : public UIConditionIcon {
public:
    Bound<Label> stackLabel{"stackLabel", Absent};
    Bound<Sprite> timeSprite{"timeSprite", Absent};
    Setting<std::string> bufSpriteName{"bufSpriteName", "statusAilmentsGuageA"};
    Setting<std::string> debufSpriteName{"debufSpriteName", "statusAilmentsGuageB"};
    Setting<std::vector<std::string>> overWriteSpriteNames{
        "overWriteSpriteNames",
        {"statusAilmentsGuageD", "statusAilmentsGuageC", "btl_hp_frame_friend", "btl_hp_frame_friend"}};  // by colour
    Setting<bool> isDecrease{"isDecrease", true};  // the ring shows what is left, not what is over

    using UIConditionIcon::Set;
    void Set(const Norwend::Zoz::StackedCondition& condition, Norwend::GameTime now) override;
    void Refresh() override;

private:
    void OnFrame() override;
    void UpdateTimeDisplay();
    std::string RingOf(const NorwendData::ConditionEffectData& effect) const;
    float remainingTime_ = 0, totalConditionTime_ = 0;
};

class UIConditionIconList : public NorwendBehaviour {
public:
    Template<UIConditionIcon> iconTemplate{"iconTemplate"};
    Bound<Grid> grid{"grid"};
    Setting<std::string> FrameSpriteName{"frameSpriteName", "statusAilmentsGaugeBackground"};

    void Set(const std::vector<Norwend::Zoz::StackedCondition>& conditions);        // those that battles show
    void Set(const Norwend::Zoz::Rows<NorwendData::ConditionEffectData>& effects);  // all, without times

private:
    UIConditionIcon& ShowIcon(std::size_t index);
    void Finish(std::size_t count);
    std::vector<Ref<UIConditionIcon>> iconList_;
};
