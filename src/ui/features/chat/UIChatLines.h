#pragma once
#include <deque>

#include "UIChatLine.h"
#include "engine/Grid.h"

class ScrollView;

// The lines of one tab, the newest at the foot. Only those have an object that the player sees, or soon will: the
// others follow while he scrolls, a few in each frame.
class UIChatLines : public Table {
public:
    using Info = UIChatLine::Info;

    void Show(const std::vector<Info>& lines, const ChatLook& look);  // the oldest first
    void Add(const Info& info);
    void Remove(const Info& info);
    void KeepLatest(std::size_t limit);
    std::size_t Count() const { return lines_.size(); }

private:
    struct Line {
        Info info;
        Ref<SceneObject> row{};
        bool isPlaced = false;
        float top = 0;
    };
    void Arrange(const std::vector<SceneObject*>& children) override;
    void OnFrame() override;
    void Forget(Line& line);
    void AddRow(Line& line);
    bool IsAtNewest() const;
    bool Grow();
    void Shrink();
    void Place();
    ScrollView& View() const;
    Rect Seen() const;  // of the lines

    Setting<float> holdChatScrollValue{"holdChatScrollValue", 0.98f};  // from here on the view follows new lines
    Template<UIChatTalk> baseChatMessageTemplate{"baseChatMessageTemplate"};
    Template<UINorwendBattleChatMessage> norwendBattleChatMessageTemplate{"norwendBattleChatMessageTemplate"};

    std::deque<Line> lines_;
    std::size_t first_ = 0, end_ = 0;  // these have rows
    ChatLook look_;
    float bottom_ = 0;
    bool followsNewest_ = true;
};
