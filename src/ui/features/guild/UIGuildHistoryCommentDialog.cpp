/*
 * Lets the player write or edit a comment: Write and Change open the window, SetUp stores the
 * board and the id, and confirming sends the text through GuildModel.
 */
#include "UIGuildHistoryCommentDialog.h"

#include "GuildInvitations.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NgwordTableHelper.h"
#include "models/guild/GuildModel.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIGuildHistoryCommentDialog);

using namespace Norwend::Zoz;
using Me = UIGuildHistoryCommentDialog;

void Me::Write(bool isEnigma) {
    WindowManager::CreateAndOpen<Me>([=](Me& dialog) { dialog.SetUp(isEnigma, 0, ""); });
}
void Me::Change(std::uint32_t historyId, const std::string& text) {
    // The board is fixed to the guild's, as the Enigma's takes no changes.
    WindowManager::CreateAndOpen<Me>([=](Me& dialog) { dialog.SetUp(false, historyId, text); });
}
void Me::SetUp(bool isEnigma, std::uint32_t historyId, const std::string& text) {
    isEnigmaComment = isEnigma;
    historyId_ = historyId;
    commentInput->SetValue(text);
}
void Me::OnWake() {
    WindowBase::OnWake();
    commentInput->characterLimit = static_cast<int>(GameSettingsHelper::GuildChatLengthMax());
}
void Me::OnClickConfirm() {
    // The mark of a duel invitation is taken out first, so a typed comment can't pass for one.
    const std::string text = NgwordTableHelper::AnalysisNGWord(GuildDuelInvitation::WithoutMark(commentInput->Value()));
    if (!NetworkManager::ExistSender())  // else he may send it later
        return;
    // Empty text sends nothing, yet the window still closes.
    if (!text.empty())
        Norwend::Models::GuildModel::WriteComment(isEnigmaComment, historyId_, text);
    Close();
}
