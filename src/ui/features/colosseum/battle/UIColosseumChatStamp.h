#pragma once
#include "ui/windows/WindowBase.h"

class Sprite;
class Tween;

// A stamp that somebody has sent, in his balloon for some seconds.
class UIColosseumChatStampMessage : public NorwendBehaviour {
public:
    void SetMessage(const Sprite& stamp);
    void SetMute(bool isMute);

private:
    void OnFrame() override;
    Bound<Sprite> stampSprite{"stampSprite"}, balloonSprite{"balloonSprite"};
    Bound<Tween> balloonTween{"balloonTween"};
    Setting<float> displayTime{"displayTime", 3};
    float left_ = 0;  // seconds
};

// Pictures that the two players of a card battle send each other. Who is tired of his opponent's doesn't see them.
class UIColosseumChatStamp : public WindowBase {
public:
    void Initialize();
    bool PutAway();  // the stamps to choose from; false: nobody had them open

private:
    void OnBattleResult();
    void OnClickChatStampButton();
    void OnCloseChatStampWindow();
    void OnClickStamp();
    void OnClickMute();
    void ShowMute();
    void UpdateChatMessage(std::uint32_t accountId, const std::string& message);

    Bound<SceneObject> chatStampWindow{"chatStampWindow"}, chatStampButton{"chatStampButton"};
    Bound<Tween> chatStampTween{"chatStampTween"};
    BoundList<Sprite> stampSprites{"stampSprites", 8};  // by the number of the stamp
    Bound<UIColosseumChatStampMessage> playersChatStampMessage{"playersChatStampMessage"},
        enemysChatStampMessage{"enemysChatStampMessage"};
    Bound<SceneObject> muteButtonSprite{"muteButtonSprite"};  // over the picture while they are hidden
    using Me = UIColosseumChatStamp;
    Handler onClickChatStampButton_{"OnClickChatStampButton", this, &Me::OnClickChatStampButton},
        onCloseChatStampWindow_{"OnCloseChatStampWindow", this, &Me::OnCloseChatStampWindow},
        onClickStamp_{"OnClickStamp", this, &Me::OnClickStamp}, onClickMute_{"OnClickMute", this, &Me::OnClickMute};
    bool isMute_ = false, isChoosing_ = false;
};
