/*
 * Both badge questions return NOT_BUILT as a bool, and the clearing only calls it; no event is
 * raised here.
 */
#include "ChatLogModel.h"

#include "engine/NotBuilt.h"

namespace Norwend::Models {

bool ChatLogModel::ShouldShowBadgeWhisper() const {
    return NOT_BUILT("ChatLogModel::ShouldShowBadgeWhisper");
}
bool ChatLogModel::ShouldShowBadgeAnyOne() const {
    return NOT_BUILT("ChatLogModel::ShouldShowBadgeAnyOne");
}
void ChatLogModel::ClearSelfLocalChatLog() {
    NOT_BUILT("ChatLogModel::ClearSelfLocalChatLog");
}

}  // namespace Norwend::Models
