#pragma once
#include <string>

#include "engine/DateTime.h"
#include "masterdata/Records.h"

namespace Norwend::Models {

// One line of the chat.
struct ChatLogModelInfo {
    std::uint32_t ChatType = 0;  // enum_chattype
    std::uint32_t AccountId = 0;
    std::string Message;
    DateTime Date;  // local
    std::string NickName;
    NorwendData::IconData Icon;
};

}  // namespace Norwend::Models
