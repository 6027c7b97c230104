/*
 * Draws one place in a room and runs its two timed effects. A setup method picks which of three
 * roots is visible, and Setup also fills in the member. The spoken message runs on the cell's own
 * OnFrame, while the change between role and face moves only when the owner of the cell calls
 * UpdateSwitchingIconsState. AccountId ties these together: it tells whether the cell still
 * belongs to the same player, and it is what a click reports.
 */
#include "UINorwendBattleLobbyRoomMemberCell.h"

#include <algorithm>
#include <cmath>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "engine/Tween.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/IconData.h"
#include "masterdata/NorwendBattleRoleData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/login/WorldListModel.h"
#include "protocol/enum_norwendbattle_room_member_status.h"
#include "protocol/norwendbattle_room_member_struct.h"
#include "ui/features/norwendbattle/lobby/UINorwendBattlePlayerBadge.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;
using NorwendData::IconData;

COMPONENT(UINorwendBattleLobbyRoomMemberCell);

// Static, so the pointer to it that Setup hands to the icon stays valid after Setup returns.
static constexpr IconData kNotTold{.type = 7, .code = 999'999'999};  // what others bring to a tournament

void UINorwendBattleLobbyRoomMemberCell::ShowRoot(const Bound<SceneObject>& root) {
    // Compares addresses, so root must be one of these three members themselves; a copy would
    // match none and hide them all.
    for (const auto* one : {&nullRootObj, &emptyRootObj, &normalRootObj})
        UIUtility::SetActive(*one, one == &root);
}
void UINorwendBattleLobbyRoomMemberCell::SetupAsNullCell() {
    AccountId = 0;
    ShowRoot(nullRootObj);
}
void UINorwendBattleLobbyRoomMemberCell::SetupAsEmpty() {
    AccountId = 0;
    isDisplaySwitchingIcons = false;
    ShowRoot(emptyRootObj);
}

void UINorwendBattleLobbyRoomMemberCell::Setup(const Member& member, const Look& look) {
    using Status = Norwend::Network::mission_protocol::enum_norwendbattle_room_member_status;
    ShowRoot(normalRootObj);
    // A message belongs to the one who said it. When another player takes the cell, its timer
    // stops and the fade jumps to its end; when the same player is set up again, his message goes
    // on undisturbed.
    if (AccountId != member.accountid) {
        labelShowTimeLeft = 0;
        tweenAlpha->SetEnabled(false);
        tweenAlpha->Sample(1, true);
    }
    AccountId = member.accountid;
    isDisplaySwitchingIcons = look.isRoomMatching;
    isTournament_ = look.isTournament;

    playerNameLabel->text = member.name;
    worldNameLabel->text = Norwend::Models::WorldListModel::Get().NameOf(member.worldid);
    badge->Setup(member.equipment_badgecode);
    if (const auto role = NorwendBattleTableHelper::GetNorwendBattleRoleData(member.rolecode)) {
        UIUtility::SetSprite(roleIcon, role->roleIconName.Str(), true);
        // In a tournament the others get the placeholder icon, and their role icon is hidden
        // below; the player still sees his own choice.
        norwendIcon->Set(look.isTournament && !look.isSelf ? Ptr<const IconData>(&kNotTold) : role->lobbyIconData);
    }
    UIUtility::SetActive(roleIcon, look.isSelf || !look.isTournament);
    UIUtility::SetActive(selfCharaRootObj, look.isSelf);
    UIUtility::SetActive(masterFlagObj, look.isLeader && !look.isTournament);
    UIUtility::SetActive(readyRootObj, member.status == Status::readyok);
    UIUtility::SetActive(prepareRootObj, member.status != Status::readyok);

    UIUtility::SetActive(characterIcon, look.isRoomMatching);
    UIUtility::SetActive(teamSprite, look.isRoomMatching);
    if (look.isRoomMatching) {
        // Any team number other than 0 and 1 gets the red sprite.
        UIUtility::SetSprite(teamSprite,
                             member.selectteam == 0   ? "domination_none"
                             : member.selectteam == 1 ? "domination_blue"
                                                      : "domination_red",
                             true);
        MarkedPortrait::Mark(*characterIcon, member.accountid);
        characterIcon->Set(IconData{.type = member.icon.type, .code = member.icon.code, .frame = member.icon.frame});
    } else {
        // The cell may have been left half faded by a room with teams. UpdateSwitchingIconsState
        // now returns early, so nothing else would bring the role icon back to full.
        roleIcon->SetAlpha(1);
    }
}

void UINorwendBattleLobbyRoomMemberCell::UpdateSwitchingIconsState(float elapsed) {
    constexpr float kFade = 0.25f;
    const auto shown = static_cast<float>(GameSettingsHelper::NorwendBattleRoomMatchingDisplayIconTime());
    const float turn = shown + kFade;
    auto* face = characterIcon->GetObject().Find<Widget>();
    // A turn of zero or less can't be used as the divisor of fmod below.
    if (!isDisplaySwitchingIcons || !face || turn <= 0)
        return;
    // A full cycle is two turns, role first. With 3 seconds shown, a turn lasts 3.25: at 3.125
    // alpha is 0.125 / 0.25 = 0.5, so both icons are half visible; at 3.25 the face's turn begins
    // with the face at 1 and the role at 0, without a jump.
    const bool isRoleShown = std::fmod(elapsed, 2 * turn) < turn;
    const float alpha = std::clamp((turn - std::fmod(elapsed, turn)) / kFade, 0.0f, 1.0f);
    roleIcon->SetAlpha(isRoleShown ? alpha : 1 - alpha);
    face->SetAlpha(isRoleShown ? 1 - alpha : alpha);
}

void UINorwendBattleLobbyRoomMemberCell::OnOpenMessage(const std::string& text) {
    messageLabel->text = text;
    // The fade is stopped and rewound, so a new message shows from the start even while the last
    // one is fading. OnFrame starts the fade once the time set here has run out.
    tweenAlpha->SetEnabled(false);
    tweenAlpha->ResetToBeginning();
    labelShowTimeLeft = labelShowTime;
}
void UINorwendBattleLobbyRoomMemberCell::OnFrame() {
    if (labelShowTimeLeft <= 0)
        return;
    // The check above and the one below make PlayForward run once per message, in the frame where
    // the time crosses zero.
    labelShowTimeLeft -= Time::Delta();
    if (labelShowTimeLeft <= 0)
        tweenAlpha->PlayForward();
}

void UINorwendBattleLobbyRoomMemberCell::OnClickCell() {
    if (isTournament_)
        CommonDialogManager::Open_Ok(TextOf("DIC_KVB_ROOM_TOUNAMENT_WARNING"));
    else
        onClickCell(AccountId);
}
