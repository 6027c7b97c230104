#pragma once
#include "core/WindowIndex.h"
#include "masterdata/Forward.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class InputField;
class Label;
class Slider;
class Sprite;
class UINorwendBattleDifficultyIcon;

// The player opens a room for a battle: its name, who may see it, enter it and watch, and for how many it is.
class NorwendBattleRoomCreateWindow : public WindowBase {
public:
    using Game = NorwendData::NorwendBattleGameData;
    static void OpenFor(const Game& game);  // its key has been reserved
    void SetupRoomCreateUI(const Game& game);

private:
    int CurrentSliderStep() const;
    std::uint32_t CurrentSliderValue() const;
    void SetAsPulic(bool isPublic);
    void SetAsPermitJoin(bool asksFirst);
    void SetAsPulicVisit(bool mayWatch);
    void OnClickParamPublicCheck() { SetAsPulic(!paramCheckPublic); }
    void OnClickPermitJoinCheck() { SetAsPermitJoin(!paramCheckPermitJoin); }
    void OnClickParamPublicVisitCheck() { SetAsPulicVisit(!paramCheckPublicVisit); }
    void OnPlayerCountSliderValueChange();
    void OnClickCopyKeyToClipBoard();
    void OnClickShowReward();
    void OnClickChatWindow();
    void OnClickCreateRoomConfirm();
    void CreateRoom();
    void OnClickClose() { Close(); }

    Bound<Label> gameNameLabel{"gameNameLabel"}, mapNameLabel{"mapNameLabel"}, staminaCostLabel{"staminaCostLabel"},
        roomKeyWordLabel{"roomKeyWordLabel"}, playerCountLabel{"playerCountLabel"},
        roomParamPublicVisitMainLabel{"roomParamPublicVisitMainLabel"},
        roomParamPublicVisitSubLabel{"roomParamPublicVisitSubLabel", Absent},
        gameDescriptionLabel{"gameDescriptionLabel"}, roomParamPlayerCountLabel{"roomParamPlayerCountLabel"};
    Bound<Sprite> gameTypeSprite{"gameTypeSprite"}, roomParamPublicCheckMarkSprite{"roomParamPublicCheckMarkSprite"},
        roomParamPermitJoinMarkSprite{"roomParamPermitJoinMarkSprite"},
        roomParamPublicVisitCheckMarkSprite{"roomParamPublicVisitCheckMarkSprite"};
    Bound<Button> roomParamPublicVisitCheckMarkButton{"roomParamPublicVisitCheckMarkButton"};
    Bound<InputField> roomCommentInput{"roomCommentInput"};  // its name
    Bound<SceneObject> keyCopiedRootObj{"keyCopiedRootObj"};
    Bound<UINorwendBattleDifficultyIcon> difficultyIcon{"difficultyIcon"};
    Bound<Slider> roomParamPlayerCountSlider{"roomParamPlayerCountSlider"};
    Setting<Color> mainTextColor{"mainTextColor", Color::Black()}, subTextColor{"subTextColor", Color::Black()};
    Setting<int> roomCommentMaxCharacters{"roomCommentMaxCharacters", 30};

    using Me = NorwendBattleRoomCreateWindow;
    Handler onPublic_{"OnClickParamPublicCheck", this, &Me::OnClickParamPublicCheck},
        onPermit_{"OnClickPermitJoinCheck", this, &Me::OnClickPermitJoinCheck},
        onVisit_{"OnClickParamPublicVisitCheck", this, &Me::OnClickParamPublicVisitCheck},
        onSlide_{"OnPlayerCountSliderValueChange", this, &Me::OnPlayerCountSliderValueChange, Absent},
        onCopy_{"OnClickCopyKeyToClipBoard", this, &Me::OnClickCopyKeyToClipBoard},
        onReward_{"OnClickShowReward", this, &Me::OnClickShowReward},
        onChat_{"OnClickChatWindow", this, &Me::OnClickChatWindow},
        onConfirm_{"OnClickCreateRoomConfirm", this, &Me::OnClickCreateRoomConfirm};
    BackHandler onClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {WindowIndex::NorwendBattleGameSelectWindow}};

    Ptr<const Game> selectedData;
    std::uint32_t minPlayerCount = 2, maxPlayerCount = 2;
    bool paramCheckPublic = true, paramCheckPermitJoin = false, paramCheckPublicVisit = false;
};
