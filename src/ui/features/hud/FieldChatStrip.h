#pragma once
#include <deque>

#include "core/NorwendBehaviour.h"
#include "models/chat/ChatLogModelInfo.h"

class UIChatMessage;

// The latest lines of the chat over the field. They go when nobody says anything for a while, and a tap on them opens
// the chat, where they stand, too. It listens also while it can't be seen.
class FieldChatStrip : public NorwendBehaviour {
private:
    using Info = Shared<Norwend::Models::ChatLogModelInfo>;
    void OnWake() override;
    void OnShown() override;
    void OnFrame() override;
    void AddChatMessage(const Info& info);
    static bool IsWanted(std::uint32_t chatType);
    Routine DisappearChatMessage(float seconds);
    void OnClickChatLines();

    Bound<SceneObject> chatPanel{"chatPanel"};
    BoundList<UIChatMessage> chatMessages{"chatMessages", 4};
    Setting<float> chatDisplaySecond{"chatDisplaySecond", 10};
    Handler onClickChatLines_{"OnClickChatLines", this, &FieldChatStrip::OnClickChatLines, Absent};
    std::deque<Info> lines_;  // the newest last
    double lastSpeech_ = 0;
    bool isChatOpen_ = false;
    RoutineHandle disappearing_;
};
