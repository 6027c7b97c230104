#include "NorwendBattleRoomChat.h"

#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/NgwordTableHelper.h"
#include "masterdata/TextOf.h"
#include "models/UITextAnalysis.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;

COMPONENT(UINorwendBattleRoomMessage);
COMPONENT(NorwendBattleRoomChat);

void UINorwendBattleRoomMessage::Setup(const std::string& userName, const std::string& text, MessageType type) {
    msgLabel->color = type == MessageType::Self     ? selfMsgColor.Get()
                      : type == MessageType::Owner  ? ownerMsgColor.Get()
                      : type == MessageType::System ? systemMsgColor.Get()
                                                    : otherMsgColor.Get();
    msgLabel->text = FormatText(TextOf("DIC_KVB_ROOM_CHAT_MESSAGE"), userName, text);
}

void NorwendBattleRoomChat::InitializeChat() {
    UIUtility::DeleteObjects(uiMessageCellList);
    messageUIInput->characterLimit = maxMessageCharaCount;
    messageUIInput->defaultText = FormatText(TextOf("DIC_CMN_UNITINPUT_DEFAULT_CONTENT"), maxMessageCharaCount.Get());
    messageUIInput->SetValue("");
}

void NorwendBattleRoomChat::AddChat(const std::string& name, const std::string& text, MessageType type) {
    if (uiMessageCellList.size() > static_cast<std::size_t>(maxMessageCount)) {
        UIUtility::DeleteObject(uiMessageCellList.front());
        uiMessageCellList.erase(uiMessageCellList.begin());
    }
    auto& message = *UIUtility::Instantiate(messageUITable, messageTemplate);
    UIUtility::SetActive(message, true);
    message.Setup(name, text, type);
    message.GetObject().SetSiblingIndex(0);
    uiMessageCellList.emplace_back(message);
}
void NorwendBattleRoomChat::AddSystemMessage(const std::string& text) {
    AddChat(TextOf("DIC_KVB_ROOM_CHAT_SYSTEM_MESSAGE_NAME"), UITextAnalysis::Analysis(text), MessageType::System);
}

void NorwendBattleRoomChat::OnMessageInputChanged() {
    messageUIInput->SetValue(NgwordTableHelper::ReplaceNGWord(messageUIInput->Value(), "****"), false);
}
void NorwendBattleRoomChat::OnClickSendChat() {
    const std::string text = messageUIInput->Value();
    if (text.empty())
        return;
    if (Norwend::Models::NorwendBattleModel::SendRequestMsg(text))
        waiting_.BeginForAnswer();
    messageUIInput->SetValue("");
}
