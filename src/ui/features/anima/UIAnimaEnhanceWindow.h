#pragma once
#include "core/WindowIndex.h"
#include "models/anima/AnimaEnhanceModel.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Animation;
class Label;
class ScrollView;
class UIAnimaEnhanceCheckPoint;
class UIItemDataIcon;
class UIPinchScaler;

// The board on which a character's anima open checkpoints, one after the other. A touch opens all on the way there; for
// a large one the player chooses a skill, which he may exchange later.
class UIAnimaEnhanceWindow : public WindowBase {
public:
    using Model = Norwend::Models::AnimaEnhanceModel;
    void Setup(const Model::Character& character);

private:
    using CheckPoints = Norwend::Zoz::Rows<Model::Checkpoint>;

    void OnShown() override;
    void OnHidden() override;
    void ChangePage(int pageIndex);
    void OnPinchStart();
    void OnBoardScale(float scale);

    void OnClickCheckPoint(UIAnimaEnhanceCheckPoint& checkpoint);
    CheckPoints ClosedUpTo(std::uint32_t checkpointCode) const;
    std::string ObstacleAhead() const;  // what keeps the next large one shut, other than its price
    void RequestOpenPoints(const CheckPoints& requestCheckPoint, std::uint32_t selectedSkillCode);
    void RequestChangeCheckPointSkill(std::uint32_t selectedSkillCode);
    Routine OpenPoints(CheckPoints points, std::uint32_t selectedSkillCode);
    Routine ChangeSkill(std::uint32_t selectedSkillCode);
    bool CanChangeCheckPointSkill(std::uint32_t currentSkillCode) const;

    bool HasOpened(const Model::Opening& answer) const;  // else the player reads of it
    void DrawLine(const Model::Checkpoint& checkpoint, std::uint32_t skillCode);
    Routine ShowChanges();

    void OnClickLeftArrow() { ChangePage(currentPageIndex_ - 1); }
    void OnClickRightArrow() { ChangePage(currentPageIndex_ + 1); }
    void OnClickLookValue();
    void OnClickClose() { Close(); }

    Bound<SceneObject> stageSelector{"stageSelector"}, leftArrow{"leftArrow"}, rightArrow{"rightArrow"},
        startPoint{"startPoint"}, animaBoard{"animaBoard"};
    Bound<Label> pageTitleLabel{"pageTitleLabel"}, progressLabel{"progressLabel"}, obstacleLabel{"obstacleLabel"};
    Bound<SceneObject> tapHint{"tapHint"};
    Bound<UIItemDataIcon> itemDataIcon{"itemDataIcon"};
    BoundList<UIAnimaEnhanceCheckPoint> checkPoints{"checkPoints", 10};  // of one page
    Bound<ScrollView> scrollView{"scrollView"};
    Bound<UIPinchScaler> pinchScaler{"pinchScaler"};
    Bound<Animation> boardAnimation{"boardAnimation", Absent};
    Setting<float> minScale{"minScale", 0.8f}, maxScale{"maxScale", 2};
    using Me = UIAnimaEnhanceWindow;
    Handler onClickLeftArrow_{"OnClickLeftArrow", this, &Me::OnClickLeftArrow, Absent},
        onClickRightArrow_{"OnClickRightArrow", this, &Me::OnClickRightArrow, Absent},
        onClickLookValue_{"OnClickLookValue", this, &Me::OnClickLookValue};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this,
                       {WindowIndex::CharacterListWindow, WindowIndex::GameMenu, FieldMenuPart::HideFieldUIElements,
                        FieldMenuPart::ForceCloseFieldMenuBar}};

    Model::Character character_;
    int currentPageIndex_ = 0, pageAmount_ = 0;
    std::uint32_t clicked_ = 0;  // the checkpoint that was touched last
    float scaleAtStart_ = 1;     // of a pinch
    RoutineHandle request_;
};
