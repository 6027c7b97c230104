/*
 * Turns what the server says about others in the field into something the player sees or hears.
 * The constructor binds the handlers to the server's messages, and each handler passes its message
 * on to a balloon, a character, the chat log or an information window. Emotions and motions look
 * their character up by object id in the field manager first, and are dropped if it isn't there.
 * An answer about a player goes to the taker, if one is set, and otherwise to the window.
 */
#include "FieldPeople.h"

#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "masterdata/IconData.h"
#include "masterdata/TextOf.h"
#include "models/ResultTexts.h"
#include "models/chat/ChatLogModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/chatmessagedata_struct.h"
#include "protocol/enum_chattype.h"
#include "protocol/enum_result_state.h"
#include "protocol/target_field_player_information_struct.h"
#include "sound/SoundManager.h"
#include "ui/features/hud/UIUserInformation.h"
#include "world/states/ObjectStateController.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;

FieldPeople::FieldPeople(FieldManager& field) : field_(field) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_blockobject_talk, &FieldPeople::OnRecvPlayTalk);
    On(&Server::A2C_blockobject_emotion, &FieldPeople::OnRecvEmotion);
    On(&Server::A2C_request_blockobject_motion, &FieldPeople::OnRecvMotion);
    On(&Server::A2C_recv_chat_messsage, &FieldPeople::OnRecvChat);
    On(&Server::A2C_send_chat_wisper_error, &FieldPeople::OnRecvWisperError);
    On(&Server::A2C_response_field_player_information, &FieldPeople::OnResponseFieldPlayerInformation);
}

// ---- What somebody does

void FieldPeople::OnRecvPlayTalk(std::uint32_t objectId, std::uint32_t talkIndex) {
    // The talk index goes to the balloon as decimal text, so 7 is handed over as "7".
    constexpr float kSeconds = 5;
    if (const auto blocks = BlockManager::GetInstance())
        blocks->ShowMessageBalloon(objectId, std::to_string(talkIndex), true, kSeconds);
}
void FieldPeople::OnRecvEmotion(std::uint32_t objectId, std::uint32_t emotionCode, std::uint32_t subTargetObjectId) {
    const auto one = field_.FindCharacter(objectId);
    if (!one)
        return;
    // Zero means that the emotion is meant for nobody in particular: then there is neither sound
    // nor event, but the emotion still plays. Whoever listens to OnActiveStatus is called before
    // the character itself gets the emotion.
    if (subTargetObjectId) {
        SoundManager::OneShotSE(Sound::SEID::ActiveStatus, one->GetObject().Position(), "OnRecvEmotion");
        OnActiveStatus.Raise(*one);
    }
    one->OnRecvEmotion(emotionCode, subTargetObjectId);
}
void FieldPeople::OnRecvMotion(std::uint32_t objectId, std::uint32_t first, std::uint32_t second) {
    const auto one = field_.FindCharacter(objectId);
    // With first 3 and second 0 the reaction has action 3 and loopActionId stays empty; with
    // second 8 it loops action 8. Zero is never passed on as a loop action.
    ObjectState::ReactionExtend reaction{first, {}};
    if (second)
        reaction.loopActionId = second;
    if (one && one->StateCtrl)
        one->StateCtrl->RequestState(ObjectState::OBJECT_STATE::REACTION, reaction);
}

// ---- What is said

void FieldPeople::OnRecvChat(const std::vector<chatmessagedata_struct>& lines) {
    for (const auto& line : lines) {
        // The protocol and the master data have icon types of their own, so the icon is copied
        // field by field. A field that is added to both has to be added here too.
        NorwendData::IconData icon;
        icon.type = line.icon.type;
        icon.code = line.icon.code;
        icon.frame = line.icon.frame;
        icon.decoration = line.icon.decoration;
        Models::ChatLogModel::Get().AddChatLog(line.chattype, icon, line.tolkerid, line.tolkerobjectid, line.tolkername,
                                               line.message, line.time, true);
    }
}
// A result of zero is success and leaves no trace. On failure the log gets a line under the
// account that was addressed, with no icon and object id 0.
void FieldPeople::OnRecvWisperError(std::uint32_t result, std::uint32_t toAccountId) {
    if (result)
        Models::ChatLogModel::Get().AddChatLog(enum_chattype::wisper, {}, toAccountId, 0,
                                               TextOf("DIC_CHAT_WISPER_ERROR_NAME"),
                                               TextOf("DIC_CHAT_WISPER_ERROR_INFO"));
}

// ---- Who they are

void FieldPeople::OpenPlayerInformation(FieldObjectData& one) {
    if (one.IsAnother() && one.AccountID())
        UIUserInformation::Show(one.AccountID());
}
// A taker gets every answer, refusals included, so it has to look at the result before it uses the
// player. Without one, TellRefusal comes first, and the window opens only if it returns false.
void FieldPeople::OnResponseFieldPlayerInformation(std::uint32_t result, const PlayerRecord& player) {
    if (playerInformationTaker_)
        playerInformationTaker_(result, player);
    else if (!Models::TellRefusal(result,
                                  {{enum_result_state::error_player_not_found, "DIC_ERROR_FIELD_PLAYER_NOT_FOUND"}}))
        UIUserInformation::ShowAnswer(player);
}

}  // namespace Norwend::Zoz
