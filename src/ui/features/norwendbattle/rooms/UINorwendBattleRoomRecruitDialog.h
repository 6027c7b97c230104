#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Routine.h"

class Button;
class Label;

// How a room's owner calls for more players: the whole world, for a while, and his guild. After a call he has to wait
// for the next one, also when he has ended it early.
class UINorwendBattleRoomRecruitDialog : public NorwendBehaviour {
public:
    void Initialize();  // for another room
    void Open();
    void Close();
    void SetAvailableTime(std::uint64_t next) { recruitAvailableTime = next; }
    void ChangeToCancelState();  // the player has taken the room over, and perhaps a call that still counts
    void EndRecruitment();       // he leaves it

private:
    enum class RecruitmentStatus { Available, Recruiting, Cancel };

    void OnShown() override;
    void OnFrame() override;
    void OnClickWorldRecruitment();
    void OnClickRecruitingButton();
    Routine CallWorld();
    Routine RequestWorldCallCancel();
    void OnClickGuildInvite() { Start(InviteGuild()); }
    Routine InviteGuild();
    void OnRecvRecruitment(std::uint64_t nextTime);
    void OnRecvRecruitmentCancel();

    Bound<SceneObject> RecruitmentAvailableRoot{"RecruitmentAvailableRoot"}, RecruitingRoot{"RecruitingRoot"};
    Bound<Button> RecruitingButton{"RecruitingButton"}, guildRecruitButton{"guildRecruitButton"};
    Bound<Label> RecruitingButtonLabel{"RecruitingButtonLabel"},
        recruitButtonRemainingTimeLable{"recruitButtonRemainingTimeLable"},
        guildRecruitButtonLabel{"guildRecruitButtonLabel"};
    using Me = UINorwendBattleRoomRecruitDialog;
    Handler onWorld_{"OnClickWorldRecruitment", this, &Me::OnClickWorldRecruitment},
        onRecruiting_{"OnClickRecruitingButton", this, &Me::OnClickRecruitingButton, Absent},
        onGuild_{"OnClickGuildInvite", this, &Me::OnClickGuildInvite, Absent},
        onClose_{"OnClickClose", this, &Me::Close};

    RecruitmentStatus currentRecruitmentStatus = RecruitmentStatus::Available;
    std::uint64_t recruitStartTime = 0, recruitAvailableTime = 0;  // of the next call; by the server's clock
    bool hasInvitedGuild_ = false;
};
