/*
 * Runs a room owner's calls for players, to the world and to the guild. The world call is a small
 * state machine: a successful answer sets Recruiting, ending it early sets Cancel, and OnFrame
 * returns to Available once the server's time reaches recruitAvailableTime. That time outlives the
 * state, so the wait goes on after a cancelled call and into another room. OnFrame redraws labels
 * and buttons from these fields, and the other methods need only change them.
 */
#include "UINorwendBattleRoomRecruitDialog.h"

#include <cmath>

#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "core/ServerTime.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "models/guild/GuildModel.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"

using namespace Norwend::Zoz;
using Norwend::Models::NorwendBattleModel;

COMPONENT(UINorwendBattleRoomRecruitDialog);

// The end of the wait comes from the server, so comparisons with it use the server's clock, not
// the device's.
static std::uint64_t Now() {
    return Norwend::GameTime::Now().ConvertToServerTime();
}

// Leaves recruitAvailableTime as it is: a new room doesn't shorten the wait.
void UINorwendBattleRoomRecruitDialog::Initialize() {
    hasInvitedGuild_ = false;
    currentRecruitmentStatus = RecruitmentStatus::Available;
}
void UINorwendBattleRoomRecruitDialog::Open() {
    UIUtility::SetActive(*this, true);
}
void UINorwendBattleRoomRecruitDialog::Close() {
    UIUtility::SetActive(*this, false);
}
void UINorwendBattleRoomRecruitDialog::OnShown() {
    WhyGrey::EnableButton(guildRecruitButton, Norwend::Models::GuildModel::Get().IsBelongingGuild(),
                          "DIC_WHY_GUILD_NONE");
    // Restarts the dots; the end of the wait is not touched.
    recruitStartTime = Now();
    OnFrame();
}

// ---- The time that a call takes

void UINorwendBattleRoomRecruitDialog::OnFrame() {
    guildRecruitButtonLabel->text =
        TextOf(hasInvitedGuild_ ? "DIC_KVB_ROOM_GUILD_INVITE_SENT" : "DIC_KVB_ROOM_GUILD_INVITE");
    const std::uint64_t now = Now();
    // Has to come before the subtraction for the remaining time below. Past this check, a state
    // other than Available means now < recruitAvailableTime, so the unsigned difference can't wrap
    // around.
    if (now >= recruitAvailableTime)
        currentRecruitmentStatus = RecruitmentStatus::Available;
    const bool isRecruiting = currentRecruitmentStatus == RecruitmentStatus::Recruiting;
    UIUtility::SetActive(RecruitmentAvailableRoot, currentRecruitmentStatus == RecruitmentStatus::Available);
    UIUtility::SetActive(RecruitingRoot, currentRecruitmentStatus != RecruitmentStatus::Available);
    if (currentRecruitmentStatus == RecruitmentStatus::Available)
        return;
    constexpr int kMostDots = 3;
    const double elapsed = static_cast<double>(now - recruitStartTime) / 1000,
                 step = GameSettingsHelper::NorwendBattleRoomRecruitingButtonAnimationInterval();
    // Counts 0, 1, 2, 3 dots and starts again. With a step of 0.5 a round lasts 2: after 1.7 it
    // gives 1.7 / 0.5 = 3 dots, after 2.1 it gives 0.1 / 0.5 = 0. A step of zero would divide by
    // zero, hence the check.
    const int dots = step > 0 ? static_cast<int>(std::fmod(elapsed, step * (kMostDots + 1)) / step) : 0;
    UIUtility::EnableButton(RecruitingButton, isRecruiting);
    RecruitingButtonLabel->text =
        isRecruiting ? TextOf("DIC_KVB_ROOM_TITLE_RECRUITING") + std::string(static_cast<std::size_t>(dots), '.')
                     : TextOf("DIC_KVB_ROOM_TITLE_RECRUITMENT_CANCEL");
    recruitButtonRemainingTimeLable->text =
        FormatText(TextOf(isRecruiting ? "DIC_KVB_ROOM_TITLE_RECRUIT_REMAINING_TIME_FORMAT"
                                       : "DIC_KVB_ROOM_TITLE_RECRUIT_AVAILABLE_TIME_FORMAT"),
                   (recruitAvailableTime - now) / 1000);
}
void UINorwendBattleRoomRecruitDialog::ChangeToCancelState() {
    // With the wait over, the next frame would set Available again anyway.
    if (Now() < recruitAvailableTime)
        currentRecruitmentStatus = RecruitmentStatus::Cancel;
}

// ---- Calling the world

void UINorwendBattleRoomRecruitDialog::OnClickWorldRecruitment() {
    const auto network = NetworkManager::GetInstance();
    // The state alone isn't enough: after EndRecruitment it is Available though the wait may still
    // run. Before the server's time is known, the comparison would mean nothing.
    if (network && network->ServerTime()->HasInitialized() && Now() >= recruitAvailableTime)
        Start(CallWorld());
}
Routine UINorwendBattleRoomRecruitDialog::CallWorld() {
    const auto answer = NorwendBattleModel::RequestWorldCall();
    co_await answer;
    if (answer.Worked())
        OnRecvRecruitment(std::get<1>(*answer));
}
void UINorwendBattleRoomRecruitDialog::OnRecvRecruitment(std::uint64_t nextTime) {
    recruitStartTime = Now();
    recruitAvailableTime = nextTime;
    currentRecruitmentStatus = RecruitmentStatus::Recruiting;
}

void UINorwendBattleRoomRecruitDialog::OnClickRecruitingButton() {
    if (currentRecruitmentStatus == RecruitmentStatus::Recruiting)
        CommonDialogManager::Open_TwoEditedText(TextOf("DIC_KVB_ROOM_TITLE_RECRUITMENT_CANCEL_DIALOG_MESSAGE"),
                                                TextOf("DIC_KVB_ROOM_TITLE_RECRUITMENT_CANCEL_DIALOG_YES"),
                                                TextOf("DIC_KVB_ROOM_TITLE_RECRUITMENT_CANCEL_DIALOG_NO"),
                                                {this, [this] { Start(RequestWorldCallCancel()); }}, {}, true);
}
Routine UINorwendBattleRoomRecruitDialog::RequestWorldCallCancel() {
    const auto answer = NorwendBattleModel::RequestWorldCallCancel();
    co_await answer;
    if (answer.Worked())
        OnRecvRecruitmentCancel();
}
void UINorwendBattleRoomRecruitDialog::OnRecvRecruitmentCancel() {
    // The call may have run out or been ended while the request was under way; then the state
    // stays as it is.
    if (currentRecruitmentStatus == RecruitmentStatus::Recruiting)
        currentRecruitmentStatus = RecruitmentStatus::Cancel;
}
void UINorwendBattleRoomRecruitDialog::EndRecruitment() {
    // The dialog may have been closed when the wait ended, and the state is then still Recruiting,
    // so the time is checked too.
    if (currentRecruitmentStatus == RecruitmentStatus::Recruiting && Now() < recruitAvailableTime)
        std::ignore = NorwendBattleModel::RequestWorldCallCancel();  // he has left by then
    currentRecruitmentStatus = RecruitmentStatus::Available;
}

// ---- Calling the guild

Routine UINorwendBattleRoomRecruitDialog::InviteGuild() {
    const auto answer = NorwendBattleModel::InviteGuild();
    co_await answer;
    // OnFrame picks the button's text by this flag.
    hasInvitedGuild_ = answer.Worked();
}
