#pragma once
#include "core/NorwendBehaviour.h"

class Label;

// One line of what is said and done in a battle. It goes by itself after a while.
class UINorwendBattleChatLine : public NorwendBehaviour {
public:
    enum class ChatMessageType { Msg, Kill, Dead, ConquestArea, Stamp, System };
    struct ChatMessage {
        ChatMessageType type{};
        bool isSelfTeam = false;  // it is good for the player's side
        std::string fromPlayerName{}, toPlayerName{}, message{};
        double stopDisplayTime = 0;
    };
    void Set(const ChatMessage& message);
    void Clear();

private:
    void OnFrame() override;
    void Show(Label& label, const std::string& text, const Color& color);

    Bound<Label> fromNameLabel{"fromNameLabel"}, defeatLabelFix{"defeatLabelFix"}, toNameLabel{"toNameLabel"},
        messageLabel{"messageLabel"};
    double stopDisplayTime_ = 0;
};
