#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/quest/QuestInfo.h"

class Button;
class Label;
class UIQuestHead;
class UIRemainingTime;

namespace Norwend::Models {
class CharacterLibraryData;
}

// What the list's entry of a quest and the quest's own window both show: how far it is, how long it lasts, and the
// buttons for all that can be done about it.
class UIQuestSummary : public NorwendBehaviour {
public:
    using Quest = Shared<Norwend::Models::QuestInfo>;
    void Setup(const Quest& info);
    const Quest& Info() const { return questInfo_; }
    Callback<> onFollow;  // the player wants to go on with it

    // Follows it, or no more. What the player follows already is done as the field's list does it.
    static void ChangeActive(const Norwend::Models::QuestInfo& info, bool isListed);
    static void GoOn(const Quest& info);  // and leaves the windows that have led to it
    // Closes the list of quests, stories and the board, and then begins what is to be done. False: none was open.
    static bool LeaveFor(const Quest& info);

private:
    using Entries = std::vector<Shared<Norwend::Models::CharacterLibraryData>>;
    void OnShown() override;
    void ShowButtons();
    void ShowReport();
    void ShowTime();
    void ShowLibraryButton();
    void OnUpdateActiveQuestCode() { ShowButtons(); }
    void OnExpired();
    bool IsOnlyTracked() const;
    void OnClickActiveButton();
    void OnClickClearButton();
    void OnClickStoryZodoButton();
    void OnClickExtendRewardButton();
    void OnClickLibraryDetail();

    Bound<UIQuestHead> head{"head"};
    Bound<Label> informationLabel{"informationLabel"}, ownerLabel{"ownerLabel"};
    Bound<Button> activeButton{"activeButton"}, clearButton{"clearButton"}, storyZodoButton{"storyZodoButton"},
        extendRewardButton{"extendRewardButton"}, libraryDetailButton{"libraryDetailButton"};
    Bound<Label> activeButtonLabel{"activeButtonLabel"};
    Bound<SceneObject> activeMark{"activeMark"}, clearedMark{"clearedMark"}, reportMark{"reportMark"};
    Bound<Label> reporterLabel{"reporterLabel"}, reportPlaceLabel{"reportPlaceLabel"};
    Bound<UIRemainingTime> limitTime{"limitTime"};
    Handler onClickActive_{"OnClickActiveButton", this, &UIQuestSummary::OnClickActiveButton, Absent},
        onClickClear_{"OnClickClearButton", this, &UIQuestSummary::OnClickClearButton, Absent},
        onClickStory_{"OnClickStoryZodoButton", this, &UIQuestSummary::OnClickStoryZodoButton, Absent},
        onClickExtend_{"OnClickExtendRewardButton", this, &UIQuestSummary::OnClickExtendRewardButton, Absent},
        onClickLibrary_{"OnClickLibraryDetail", this, &UIQuestSummary::OnClickLibraryDetail, Absent};

    Quest questInfo_;
    Shared<Norwend::Models::CharacterLibraryData> libraryEntry_;  // of what it asks for
};
