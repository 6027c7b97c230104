/*
 * Declares the window that announces the beginning or end of a chapter. A caller runs SetupStart
 * or SetupEnd, which point story_ at the row and start the effect; the buttons then close the
 * window or open others, and IsStart tells afterwards whether the player chose to begin.
 */
#pragma once
#include "masterdata/Rows.h"
#include "ui/windows/WindowBase.h"
#include "world/effects/HeldEffect.h"

class Label;
class UIItemDataIcon;
class UIQuestRewards;

// A chapter of a character's story begins or ends, within a drama.
class UIStoryStartEndWindow : public WindowBase {
public:
    using Story = NorwendData::CharacterStoryData;
    // YES leaves only the start button; YESNO adds cancel, and can take start away for a shared
    // story.
    enum class OPEN_STATUS { YES, YESNO };
    void SetupStart(const Story& story, OPEN_STATUS status);
    void SetupEnd(const Story& story);
    static bool IsChapterGoingOn();  // or its scene is on the way back to the field
    bool IsStart = false;            // the player wants to begin
    void EndEffect() { effect_.End(); }

private:
    void OnShown() override;
    void OnHidden() override;
    void OnLateFrame() override;
    void Setup(const Story& story, const char* titleKey, bool hasRewards, int effect);
    void OnClickStart();
    void OnClickCancel() { Close(); }
    void OnClickOpenStoryWindow();
    void OnClickRestrictionDetail();

    Bound<Label> titleLabel{"titleLabel"}, storyTitle{"storyTitle"}, characterName{"characterName"},
        rewardMessage{"rewardMessage"};
    Bound<UIItemDataIcon> characterIcon{"characterIcon"};
    Bound<UIQuestRewards> rewards{"rewards"};
    Bound<SceneObject> regulationMark{"regulationMark"}, restrictionArea{"restrictionArea"};
    Bound<SceneObject> startButton{"startButton"}, cancelButton{"cancelButton"}, endOpenButton{"endOpenButton"};
    Handler onClickStart_{"OnClickStart", this, &UIStoryStartEndWindow::OnClickStart, Absent},
        onClickStory_{"OnClickOpenStoryWindow", this, &UIStoryStartEndWindow::OnClickOpenStoryWindow, Absent},
        onClickRestriction_{"OnClickRestrictionDetail", this, &UIStoryStartEndWindow::OnClickRestrictionDetail, Absent};
    BackHandler onClickCancel_{"OnClickCancel", this, &UIStoryStartEndWindow::OnClickCancel};
    // Points at the caller's row; OnClickRestrictionDetail reads it without a null check, so a
    // setup must come first.
    Ptr<const Story> story_;
    HeldEffect effect_;
    // Ties the current reward icons to EndEffect; Setup ends the old ties before it adds new ones.
    Following details_;
};
