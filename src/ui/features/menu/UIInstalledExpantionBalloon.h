#pragma once
#include "core/NorwendBehaviour.h"

class Label;
class TweenAlpha;

class UIInstalledExpantionBaloonLabel : public NorwendBehaviour {
public:
    Bound<Label> leftLabel{"leftLabel", Absent}, rightLabel{"rightLabel", Absent};
    void SetUp(const std::string& left, const std::string& right);
};

// Tells in a few lines where something comes from. Of the balloons of one group only the last one is seen.
class UIInstalledExpantionBalloon : public NorwendBehaviour {
public:
    enum class LineType { Empty, Title, TotalLabel, ItemLabel };
    struct ContentsLine {
        LineType type = LineType::Empty;
        std::string leftStr{}, rightStr{};
    };
    void SetUp(const std::string& title, const std::vector<ContentsLine>& contents, std::uint32_t toggleGroupId);
    void HideBalloonImmediately();

private:
    Routine ShowBalloon();

    Bound<Label> titleLable{"titleLable"};
    Bound<TweenAlpha> fade{"fade"};
    Template<UIInstalledExpantionBaloonLabel> titleBase{"titleBase"}, totalLabelBase{"totalLabelBase"},
        itemLabelBase{"itemLabelBase"};
    Bound<SceneObject> table{"table"};

    std::uint32_t balloonToggleGroupId_ = 0;  // 0: of none
    RoutineHandle showBalloon;
    static inline std::vector<Ref<UIInstalledExpantionBalloon>> playingBalloonList;
};
