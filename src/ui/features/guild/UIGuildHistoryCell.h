#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/guild/GuildHistoryInfo.h"

class Button;
class Label;
class UIGuildHistoryReplay;
class UIItemDataIcon;

// An entry of a guild's history: who it is about, what has happened, and what the player can do about it.
class UIGuildHistoryCell : public NorwendBehaviour {
public:
    using Entry = Shared<Norwend::Models::GuildHistoryInfo>;
    // Null stands for the earlier ones, which follow. On the Enigma's board messages are removed another way.
    void Setup(const Entry& entry, bool isEnigma);
    Callback<const SceneObject&> onGive;  // the button with which the player gives what somebody asks for

private:
    void ShowMember();
    void ShowRequest();
    void OnFrame() override;
    bool ShowRemainingTime();
    bool IsOwn() const;
    bool MayDelete() const;

    void OnClickChange();
    void OnClickDelete();
    void OnClickItemOrder();
    void OnClickGuildColosseum();

    Bound<SceneObject> addDrawCell{"addDrawCell"}, content{"content"}, memberRoot{"memberRoot"};
    Bound<UIItemDataIcon> memberIcon{"memberIcon"};
    Bound<SceneObject> leftIcon{"leftIcon"}, expelledIcon{"expelledIcon"};  // in place of somebody who has gone
    BoundList<SceneObject> groupIcons{"groupIcons", 4};                     // news, duels, things, Norwend battles
    Bound<Label> memberNameLabel{"memberNameLabel"}, memberRankLabel{"memberRankLabel"}, timeLabel{"timeLabel"},
        commentLabel{"commentLabel"};
    Bound<SceneObject> changeButton{"changeButton"}, deleteButton{"deleteButton"}, colosseumButton{"colosseumButton"};
    Bound<Label> buttonLabel{"buttonLabel"};
    Bound<SceneObject> itemPresentRoot{"itemPresentRoot"};
    Bound<Label> presentTimeLabel{"presentTimeLabel"}, haveItemNumLabel{"haveItemNumLabel"};
    Bound<Button> itemPresentButton{"itemPresentButton"};
    Bound<UIGuildHistoryReplay> uiGuildHistoryReplayCell{"uiGuildHistoryReplayCell"};
    using Me = UIGuildHistoryCell;
    Handler onClickChange_{"OnClickChange", this, &Me::OnClickChange, Absent},
        onClickDelete_{"OnClickDelete", this, &Me::OnClickDelete, Absent},
        onClickItemOrder_{"OnClickItemOrder", this, &Me::OnClickItemOrder, Absent},
        onClickGuildColosseum_{"OnClickGuildColosseum", this, &Me::OnClickGuildColosseum, Absent};

    Entry entry_;
    bool isEnigma_ = false;
    bool isCounting_ = false;  // until nobody can give any more
    float pause_ = 0;
};
