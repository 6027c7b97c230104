#pragma once
#include "masterdata/Forward.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class Table;
class UIConditionIcon;
class UIElementIcon;
class UIItemDataIcon;

// How well an enemy resists a condition, and how long it lasts on him.
class UIConditionResistCell : public NorwendBehaviour {
public:
    Bound<UIConditionIcon> conditionIcon{"conditionIcon"};
    Bound<Label> conditionNameLabel{"conditionNameLabel"};
    BoundList<SceneObject> resistIconObjArray{"resistIconObjArray", 4}, scaleIconObjArray{"scaleIconObjArray", 4};

    void SetUpOnlyResist(std::uint32_t effectType, std::uint32_t resistValue);
    void SetUpResistAndScale(std::uint32_t effectType, std::uint32_t resistValue, float scaleValue,
                             bool isDeath = false);
    void SetUpMetamorphose(std::uint32_t effectType, bool enableMetamorphose);
    void SetUpGuardForRatioDamage(std::uint32_t effectType, float scaleValue, bool enable);
};

// Which conditions an enemy resists; also how strong he is, where his level is known.
class UIConditionResistWindow : public WindowBase {
public:
    Bound<Label> titleLabel{"titleLabel"}, characterNameLabel{"characterNameLabel"};
    Bound<UIItemDataIcon> characterIcon{"characterIcon", Absent};
    Bound<UIElementIcon> elementIcon{"elementIcon", Absent};
    Bound<SceneObject> statusRootTransform{"statusRootTransform"};
    BoundList<Label> statusLabelList{"statusLabelList", 4};  // attack, magic attack, defense, magic defense
    Bound<Table> conditionResistTable{"conditionResistTable"};
    Bound<ScrollView> conditionResistScrollView{"conditionResistScrollView"};
    Template<UIConditionResistCell> conditionResistCell{"conditionResistCell"};

    void SetUp(Ptr<const NorwendData::MobData> mobData, bool showStatus, std::uint32_t level);

private:
    void OnClickCloseButton() { Close(); }
    BackHandler onClickClose_{"OnClickCloseButton", this, &UIConditionResistWindow::OnClickCloseButton};
    void CreateCell(const NorwendData::ConditionResistDisplayData& condition,
                    const NorwendData::ConditionPatternData& pattern);
    std::vector<Ref<UIConditionResistCell>> conditionResistCells_;
};
