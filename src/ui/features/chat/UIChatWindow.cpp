#include "UIChatWindow.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"
#include "field/scene/FieldManager.h"
#include "models/chat/ChatLogModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/Enums.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UIChatWindow::OpenChatWindow(bool /*isWisper*/, std::uint32_t /*accountId*/, const std::string& /*accountName*/) {
    NOT_BUILT("UIChatWindow::OpenChatWindow");  // so far a plain frame
    WindowManager::CreateAndOpen(WindowIndex::ChatWindow);
}

void UIChatWindow::RestoreChatWindow() {
    if (ChatLogModel::Get().ChatWindowOpend)
        OpenChatWindow();
}
void UIChatWindow::CloseChatWindowCompletly(bool force) {
    if (!force && !WindowManager::IsActiveWindow(WindowIndex::ChatWindow))
        return;
    WindowManager::Delete(WindowIndex::ChatWindow);
    ChatLogModel::Get().ChatWindowOpend = false;
}

void UIChatWindow::OnSubmitChat(const std::string& message, std::optional<std::uint32_t> forced) {
    const std::uint32_t type = forced.value_or(Norwend::Network::mission_protocol::enum_chattype::normal);
    if (message.empty())
        return;
    NetworkManager::SenderCL([&](auto& sender) { sender.C2A_send_chat_message(type, message, ""); });
    const auto& self = UserInfoModel::Get();
    const auto field = FieldManager::GetInstance();
    auto& log = ChatLogModel::Get();
    log.AddChatLog(type, log.SelfIconData, self.AccountId, field ? field->SelfObjectID : 0, self.Name, message);
}

COMPONENT(UIChatWindow);
