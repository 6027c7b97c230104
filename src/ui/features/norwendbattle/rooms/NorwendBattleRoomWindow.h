/*
 * Declares the window of a battle room and the label that counts down its time. SetupRoomInfo and
 * the private OnRoom and OnMatching take a whole room struct, while the queries and the Show
 * methods take no room and so depend on what the window already holds. Clicks come in through the
 * handlers, and the answers about teams and about a refused start come back as separate calls with
 * a result number. The member cells and the two game info panels draw the details.
 */
#pragma once
#include "core/WindowIndex.h"
#include "masterdata/Forward.h"
#include "protocol/norwendbattle_room_struct.h"
#include "ui/widgets/UIRemainingTime.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

// Only declared here, so a source file that uses the members of these types has to include their
// own headers.
class Button;
class Label;
class NorwendBattleRoomChat;
class Sprite;
class UINorwendBattleLobbyRoomGameInfo;
class UINorwendBattleLobbyRoomMemberCell;
class UINorwendBattleRoomAchievedNotification;
class UINorwendBattleRoomRecruitDialog;

// How long a room stays open.
class NorwendBattleRoomTimeLimit : public CountdownLabel {
public:
    void Set(std::uint64_t limitTime);  // 0: nobody knows

private:
    // Private overrides: CountdownLabel decides when either of them runs, and users of this label
    // only call Set.
    void ShowRest(const Rest& rest) override;
    void ShowEnd() override;
    Bound<Label> roomTimeLimitLabel{"roomTimeLimitLabel"};
};

// The room where players gather before a battle between Norwends. Whoever owns it says who may come in and when they
// start; the others say when they are ready. The server tells of each change by the whole room.
class NorwendBattleRoomWindow : public WindowBase {
public:
    using Room = Norwend::Network::mission_protocol::norwendbattle_room_struct;
    void SetupRoomInfo(const Room& room, bool resetChat, bool isJoinRoom);
    void Close() override;

private:
    using Member = Norwend::Network::mission_protocol::norwendbattle_room_member_struct;
    using Cell = UINorwendBattleLobbyRoomMemberCell;
    using Options = std::vector<std::uint32_t>;

    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void OnRoom(const Room& room);
    void OnMatching(const Room& room);

    // ---- Who is there
    bool IsSelfMaster() const;
    bool IsFull() const;
    bool IsRoomMatching() const;  // teams are chosen here
    bool IsTournament() const;
    const Member* Self() const;  // null: the player only looks in
    bool IsSelfReady() const;
    // Const and returned by value, so the order made for display never changes the order of the
    // members in room_.
    std::vector<Member> MasterFirst() const;
    void ShowMembers();
    void ShowStamina();
    // Has the signature of Cell::onClickCell, which passes the cell's AccountId. A cell set up for
    // a tournament opens a dialog instead and doesn't make that call.
    void OnClickMemberCell(std::uint32_t accountId);
    Routine ChoosePreset();
    void OnPresetListWindowClosed(bool presetChanged);
    // Team numbers are those of a member's selectteam: 1 is drawn blue and listed in the blue
    // grid, 2 is red, and 0 stands for no team yet. The two click methods below send only 1 or 2.
    void RequestTeam(std::uint32_t team);
    void OnTeamAnswer(std::uint32_t result);
    void OnClickJoinBlueTeam() { RequestTeam(1); }
    void OnClickJoinRedTeam() { RequestTeam(2); }

    // ---- Its options
    void UpdateRoomOptions(const Options& options);
    void AnnounceOption(std::size_t option, const Options& options, const std::string& key);
    // The option is taken by value, so the routine doesn't depend on a variable of its caller if
    // it goes on later.
    Routine RequestChangeRoomOption(std::size_t option);
    void OnClickSwitchPublicOption();
    void OnClickSwitchPermitJoinOption();

    // ---- Ready, start, leave
    bool CanStart() const;
    void ShowControls();
    void ToggleReady();
    void OnClickReady();
    void OnClickStart();
    void RequestStart(bool checkTeam, bool checkMaxMember);
    void OnStartRefused(std::uint32_t result);
    void ShowNotEnoughMembersPopup() const;
    void OnClickLeaveRoom();
    void LeaveRoom();

    // ---- Others
    void OnChat(std::uint32_t mode, std::uint32_t accountId, const std::string& text);
    void OnRequestJoinPermission(const Member& member);
    void OnClickRecruitment();
    void OnClickShowReward();

    // One class serves both panels: its team grids may be unbound, and it then skips the lists of
    // the two sides.
    Bound<UINorwendBattleLobbyRoomGameInfo> normalGameInfo{"normalGameInfo"}, roomMatchGameInfo{"roomMatchGameInfo"};
    Bound<NorwendBattleRoomTimeLimit> timeLimit{"timeLimit"};
    Bound<NorwendBattleRoomChat> chat{"chat"};
    Bound<UINorwendBattleRoomRecruitDialog> recruitDialog{"recruitDialog"};
    Bound<UINorwendBattleRoomAchievedNotification> achievementNotify{"achievementNotify"};
    Bound<SceneObject> roomkeyContainerObj{"roomkeyContainerObj"}, masterBtnRootObj{"masterBtnRootObj"},
        memberBtnRootObj{"memberBtnRootObj"}, RecruitmentRoot{"RecruitmentRoot"}, leaveButton{"leaveButton"},
        teamButtonRootObj{"teamButtonRootObj"}, memberUITable{"memberUITable"};
    Bound<Label> roomKeyIdLabel{"roomKeyIdLabel"}, readyLabel{"readyLabel"}, currentStaminaLabel{"currentStaminaLabel"},
        maxStaminaLabel{"maxStaminaLabel"}, requiredStaminaLabel{"requiredStaminaLabel"},
        publicOptionLabel{"publicOptionLabel"}, permitJoinOptionLabel{"permitJoinOptionLabel"};
    Bound<Button> startButton{"startButton"}, readyButton{"readyButton"}, RecruitmentButton{"RecruitmentButton"},
        publicOptionButton{"publicOptionButton"}, permitJoinOptionButton{"permitJoinOptionButton"};
    Bound<Sprite> publicOptionSprite{"publicOptionSprite"}, permitJoinOptionSprite{"permitJoinOptionSprite"};
    Setting<std::string> publicOptionSpriteName{"publicOptionSpriteName"},
        privateOptionSpriteName{"privateOptionSpriteName"},
        activePermitJoinOptionSpriteName{"activePermitJoinOptionSpriteName"},
        inactivePermitJoinOptionSpriteName{"inactivePermitJoinOptionSpriteName"};
    Template<Cell> memberCellTemplate{"memberCellTemplate"};

    using Me = NorwendBattleRoomWindow;
    Handler onReady_{"OnClickReady", this, &Me::OnClickReady}, onStart_{"OnClickStart", this, &Me::OnClickStart},
        onBlue_{"OnClickJoinBlueTeam", this, &Me::OnClickJoinBlueTeam, Absent},
        onRed_{"OnClickJoinRedTeam", this, &Me::OnClickJoinRedTeam, Absent},
        onPublic_{"OnClickSwitchPublicOption", this, &Me::OnClickSwitchPublicOption, Absent},
        onPermit_{"OnClickSwitchPermitJoinOption", this, &Me::OnClickSwitchPermitJoinOption, Absent},
        onRecruitment_{"OnClickRecruitment", this, &Me::OnClickRecruitment, Absent},
        onReward_{"OnClickShowReward", this, &Me::OnClickShowReward};
    BackHandler onLeave_{"OnClickLeaveRoom", this, &Me::OnClickLeaveRoom};
    WhileShown screen_{this,
                       {ScreenState::Hide3DUI, ScreenState::InvalidTouchCharacter, WindowIndex::FieldMenu,
                        WindowIndex::NorwendBattleTopMenu, WindowIndex::ChatWindow}};

    // A value and not a reference, so it stays valid when the struct passed to SetupRoomInfo or
    // OnRoom is gone.
    Room room_{};
    // The game info panels take the game by reference, so this pointer has to be set before it is
    // dereferenced for them.
    Ptr<const NorwendData::NorwendBattleGameData> currentGameData;
    std::vector<Ref<Cell>> displayingMemberCellList;
    // While it is empty no index is valid, so check the size before reading an option from it.
    Options currentOptionValue;  // none until the server has told them in this room
    RoutineHandle choosePreset_;
    CommunicationWaiting::Hold waiting_;
    // The cells keep no clock for this and are told the elapsed time. Giving them all the same
    // value keeps them in step: with a display time of 3 seconds, a value of 4 makes a cell show
    // the face.
    float displayedIcons_ = 0;       // seconds that the members' icons take turns
    // Zero and none differ: an optional that holds 0 still tests as true, so test whether it has a
    // value and not whether the number is zero.
    std::optional<float> hintWait_;  // seconds that a public room has waited for players; none: no hint any more
};
