#pragma once
#include <optional>

#include "masterdata/Rows.h"
#include "ui/features/drama/DramaCommands.h"
#include "ui/features/drama/DramaSpeakers.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Animation;
class Label;
class Sprite;
class Toggle;
class Upright;
class UIDrama;
class UIDramaHistory;
class UIDramaPart;
class UIDramaQuestionList;
class UIDramaTalkBalloon;

struct DramaOptions {
    std::uint32_t option = 0;  // the quest that it is about
    bool reset = true;         // false: one of the same code goes on in the open window
    bool stopMove = true;      // the player's character stops for it
    bool achievementCheckIrregular = false;
    // In place of the window's end, with the scene that was played last: whoever asks for it closes the window, or
    // plays another one.
    Callback<UIDrama&, std::int32_t, std::int32_t> result{};
    // Asked about each command first; true: it has been taken care of.
    Func<bool, std::string_view, UIDrama&> analysis{};
};

// Plays a drama: the rows of the table that share a code and a scene index. Two speakers, their words in balloons, and
// answers that lead to other scenes. A row moves on by a tap, by itself, or is skipped; its text may be commands
// (DramaCommands).
//
//     UIDrama::Play(1001, 1);
class UIDrama : public WindowBase {
public:
    using Row = NorwendData::DramaData;

    static bool IsDramaModeAndUIActived();
    static bool CoversButtons();  // at the foot of a page, which hides them; but a lesson may speak of them
    static std::uint32_t Play(std::int32_t code, std::int32_t index, const DramaOptions& options = {});
    // The first time alone: the player's flag of that name tells.
    static void PlayOnce(std::string_view tutorialFlag, std::int32_t code, std::int32_t index,
                         const DramaOptions& options = {});
    // Whether the one that `Play` has given this number to is still to come or being played, however it ends.
    static bool IsPlaying(std::uint32_t request) { return request && request == request_; }
    static void Stop();                      // also one that hasn't begun yet: nothing of it is left
    static void End(std::uint32_t request);  // the same, unless another one has taken its place

    void Open() override;
    void Close() override;
    void HideCharacters();
    void UpdateAutoButtonStatus();
    std::int32_t PlayingCode = 0, PlayingIndex = 0;
    bool IsPause = false;  // a command or a question holds it

    Bound<UIDramaPart> leftCharacter{"leftCharacter"}, rightCharacter{"rightCharacter"};
    Bound<UIDramaTalkBalloon> talkBalloon{"talkBalloon"};
    Bound<UIDramaHistory> history{"history"};
    Bound<UIDramaQuestionList> questionButtonList{"questionButtonList"};
    Bound<SceneObject> characterAnimationArea{"characterAnimationArea", Absent};  // the speakers follow its clips

private:
    friend class DramaCommands;

    void Request(std::int32_t code, std::int32_t index, const DramaOptions& options, std::uint32_t request);
    void StartDrama(std::int32_t index);  // another scene of the same code
    void Finish();
    void EndDrama();
    void PlaceButtons();
    void Prepare();
    void FitScreen();
    void PlaceWords(float halfWords, float halfScreen, std::optional<float> explained);
    void MakeRoom(bool isAsked);
    Routine Walk(std::int32_t code, std::int32_t index);
    Routine PlayRow(Ptr<const Row> row, int walk);
    Routine WaitForTap(Ptr<const Row> row, int walk);
    Routine Ask(Ptr<const Row> row, int walk);
    void StayInFront(bool isTold);
    void Show(const Row& row);
    void ShowButtons(bool isShown);
    void WaitAutomatically(const Row& row);
    void ShowTapPrompt(bool isShown);

    void OnWake() override;
    void OnFrame() override;
    void OnHidden() override;
    void OnRemoved() override;
    void Closed() override;
    void OnTouch();
    void OnClickSkip();
    void OnClickAuto();
    void OnClickHistory();
    void OnBackButtonEvent() {}

    Bound<SceneObject> colliderParent{"colliderParent"}, pleaseTapObject{"pleaseTapObject"},
        dramaSkipObject{"dramaSkipObject"}, dramaAutoObject{"dramaAutoObject"}, historyOpenButton{"historyOpenButton"},
        oldTaleObject{"oldTaleObject"}, headlineObject{"headlineObject"}, objUIArea{"objUIArea"},
        ground{"ground", Absent};  // below the words, behind whoever says them and his buttons
    Bound<Label> headlineLabel{"headlineLabel"};
    Bound<Upright> buttonCorner{"buttonCorner", Absent};
    Bound<Sprite> filterSprite{"filterSprite"}, dramaAutoButtonSprite{"dramaAutoButtonSprite"};
    Bound<Toggle> dramaAutoToggle{"dramaAutoToggle"};
    Bound<Animation> environmentAnimation{"environmentAnimation"}, flashAnimation{"flashAnimation"},
        flashBackAnimation{"flashBackAnimation"};
    Handler onTouch_{"OnTouch", this, &UIDrama::OnTouch};
    Handler onClickSkip_{"OnClickSkip", this, &UIDrama::OnClickSkip};
    Handler onClickAuto_{"OnClickAuto", this, &UIDrama::OnClickAuto};
    Handler onClickHistory_{"OnClickHistory", this, &UIDrama::OnClickHistory};
    BackHandler onBackButtonEvent_{"OnBackButtonEvent", this, &UIDrama::OnBackButtonEvent, Absent};
    static ScreenWishes OutOfTheWay();
    WhileShown screen_{this, OutOfTheWay()};

    DramaCommands commands_{*this};
    DramaSpeakers speakers_{*this};
    DramaOptions options_;
    static inline std::uint32_t requests_ = 0, request_ = 0;  // asked for so far; the one that isn't over

    std::uint32_t playing_ = 0;  // the one that this window plays

    float usualWords_ = 0, words_ = 0;  // how high they stand, and do now, unless a lesson lifts them
    float foot_ = 0;                    // the lower end of what whoever explains a page covers
    Vector2 fittedTo_;
    int walk_ = 0;  // each has its number, and ends when it sees a newer one
    bool isTouched_ = false, isSkipping_ = false;
    float autoWaitTimer_ = 0, pictureTimer_ = 0;
    Ptr<const Row> told_;     // the last one whose words were shown in this walk
    Ptr<const Row> skipped_;  // the last one that was passed over: the speakers are as it wants them
    std::optional<std::int32_t> chosen_;
};
