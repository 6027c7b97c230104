#pragma once
#include "UIChatMessage.h"
#include "core/settings/ChatSettings.h"
#include "models/chat/ChatLogModelInfo.h"

class Label;
class Sprite;
class UIIcon;

// How the player wants to see the chat.
struct ChatLook {
    Norwend::Zoz::ChatSetting::FontSize fontSize{};
    Norwend::Zoz::ChatSetting::StampType stampType{};
};

// One line of the chat window: who has said it, and when. A tap on the name or the face tells more of him.
class UIChatLine : public NorwendBehaviour {
public:
    using Info = Shared<Norwend::Models::ChatLogModelInfo>;
    void Setup(const Info& info, bool isSelf, const ChatLook& look);

protected:
    virtual void ShowContent(const ChatLook& look) = 0;
    virtual void OnMessageLabel() = 0;
    void SetSize(Label& label, const ChatLook& look) const;
    Info info_;

private:
    void OnTap();
    void OnTapUsernameArea();

    Bound<Label> timeLabel{"timeLabel"}, nameLabel{"nameLabel"};
    Bound<UIIcon> icon{"icon"};
    Bound<Sprite> messageBackground{"messageBackground"};
    Setting<Color> selfBackgroundColor{"selfBackgroundColor", {0, 1, 1, 1}};
    Setting<std::vector<int>> fontSizes{"fontSizes", {30, 30, 30}}, nameFontSizes{"nameFontSizes", {30, 30, 30}},
        iconSizes{"iconSizes", {30, 30, 30}};  // small, medium, large
    Handler onMessageLabel_{"OnMessageLabel", this, &UIChatLine::OnTap, Absent},
        onTapUsernameArea_{"OnTapUsernameArea", this, &UIChatLine::OnTapUsernameArea, Absent};
};

// What somebody says: words, a stamp, or a link with words behind it.
class UIChatTalk : public UIChatLine {
private:
    void ShowContent(const ChatLook& look) override;
    void OnMessageLabel() override;
    std::string LinkText() const;

    GroupList<UIChatMessage::MessageTypeColor, 16> messageTypeColors{"messageTypeColors"};
    Bound<Label> messageLabel{"messageLabel"}, linkLabel{"linkLabel"};
    Bound<Sprite> stampSprite{"stampSprite"};
    Setting<std::vector<std::string>> spriteArray{"spriteArray"};  // the stamps, by number
    Setting<int> smallStampSize{"smallStampSize"}, defaultStampSize{"defaultStampSize"};
    std::string stampPicture_;  // also where it is told in words; empty: there is none
};

// Somebody looks for others who play a Norwend battle with him.
class UINorwendBattleChatMessage : public UIChatLine {
private:
    void ShowContent(const ChatLook& look) override;
    void OnMessageLabel() override;
    Bound<Label> gameNameLabel{"gameNameLabel"}, roomNameLabel{"roomNameLabel"}, commentLabel{"commentLabel"},
        memberCountLabel{"memberCountLabel"};
};
