#pragma once
#include "models/Model.h"

namespace Norwend::Models {

// What was said, in all channels.
class ChatLogModel : public Model<ChatLogModel> {
public:
    Event<> WisperUpdated, LogConfirmUpdated;
    Event<> onWaitUIEnable, onWaitUIDisable;  // a loading screen comes and goes
    bool ChatWindowOpend = false;

    bool ShouldShowBadgeWhisper() const;
    bool ShouldShowBadgeAnyOne() const;
};

}  // namespace Norwend::Models
