#pragma once
#include "ui/windows/CommunicationWaiting.h"

class InputField;
class Label;

// A line of the chat in a room.
class UINorwendBattleRoomMessage : public NorwendBehaviour {
public:
    enum class MessageType { Self, Owner, System, Other };
    void Setup(const std::string& userName, const std::string& text, MessageType type);

private:
    Bound<Label> msgLabel{"msgLabel"};
    Setting<Color> otherMsgColor{"otherMsgColor"}, selfMsgColor{"selfMsgColor"}, ownerMsgColor{"ownerMsgColor"},
        systemMsgColor{"systemMsgColor"};
};

// What is said in a room, the latest on top, and the line in which the player answers.
class NorwendBattleRoomChat : public NorwendBehaviour {
public:
    using MessageType = UINorwendBattleRoomMessage::MessageType;
    void InitializeChat();  // for another room
    void AddChat(const std::string& name, const std::string& text, MessageType type);
    void AddSystemMessage(const std::string& text);
    void Answered() { waiting_.End(); }  // the server has heard the player

private:
    void OnMessageInputChanged();
    void OnClickSendChat();

    Bound<InputField> messageUIInput{"messageUIInput"};
    Bound<SceneObject> messageUITable{"messageUITable"};
    Template<UINorwendBattleRoomMessage> messageTemplate{"messageTemplate"};
    Setting<int> maxMessageCount{"maxMessageCount", 5}, maxMessageCharaCount{"maxMessageCharaCount", 25};
    Handler onInput_{"OnMessageInputChanged", this, &NorwendBattleRoomChat::OnMessageInputChanged, Absent};
    Handler onSend_{"OnClickSendChat", this, &NorwendBattleRoomChat::OnClickSendChat};
    std::vector<Ref<UINorwendBattleRoomMessage>> uiMessageCellList;  // the oldest first
    CommunicationWaiting::Hold waiting_;
};
