#pragma once
#include "masterdata/Records.h"
#include "models/Model.h"

namespace Norwend::Models {

// What was said, in all channels.
class ChatLogModel : public Model<ChatLogModel> {
public:
    Event<> WisperUpdated, LogConfirmUpdated;
    Event<> onWaitUIEnable, onWaitUIDisable;  // a loading screen comes and goes
    bool ChatWindowOpend = false;
    NorwendData::IconData SelfIconData;  // the player's own; empty until the server tells it

    bool ShouldShowBadgeWhisper() const;
    bool ShouldShowBadgeAnyOne() const;
    void ClearSelfLocalChatLog();  // what the player said and no server has confirmed
};

}  // namespace Norwend::Models
