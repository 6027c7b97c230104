/*
 * Fills the shortcut words from the game settings and files whispers under the account the player
 * talks with. Both methods that add a whisper work on a copy of the user's entry, and UpdateUser
 * must follow to store it.
 */
#include "core/settings/ChatSettings.h"

#include "core/GameTime.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/IconData.h"
#include "masterdata/TextOf.h"
#include "models/UITextAnalysis.h"
#include "models/chat/ChatLogModelInfo.h"
#include "protocol/enum_chattype.h"

// What the stored settings take from the game's texts and from the lines of the chat.

namespace Norwend::Zoz {

// Before the database is ready the list is left empty, so this has to run again later. Otherwise
// it has a slot for every number up to the maximum: with 10 slots and 3 initial ones, 1 to 3 are
// active and have a text.
void ChatShortcutWordSetting::InitShortcutWords() {
    ShortcutWords.clear();
    if (!DatabaseAsset::Initialized())
        return;
    for (std::uint32_t number = 1; number <= GameSettingsHelper::ChatShortcutMaxCount(); ++number) {
        Word& word = ShortcutWords.emplace_back();
        word.Active = number <= GameSettingsHelper::ChatShortcutInitialCount();
        if (word.Active)
            word.Message = UITextAnalysis::Analysis(GameSettingsHelper::ChatInitialShortcutMessage(number));
    }
}
void ChatShortcutWordSetting::ExpandCommands() {
    for (Word& word : ShortcutWords)
        word.Message = UITextAnalysis::Analysis(word.Message);
}

void DirectChatSavedInfo::AddLog(const Models::ChatLogModelInfo& logInfo) {
    if (logInfo.ChatType != Network::mission_protocol::enum_chattype::wisper)
        return;
    // An error notice is recognised by its localised sender name and is logged under account 0,
    // not as words of the other player.
    const bool isError = logInfo.NickName == TextOf("DIC_CHAT_WISPER_ERROR_NAME");
    const std::uint64_t time = UnixTime::Convert(logInfo.Date);
    const auto known = GetUser(logInfo.AccountId);
    ChatUserInfo user;
    if (known)
        user = *known;
    else
        RemoveOverLimitedUser();
    user.Id = logInfo.AccountId;
    // An error mustn't replace the name and icon of a user already known; a new one takes them in
    // any case.
    if (!known || !isError) {
        user.Name = logInfo.NickName;
        user.Icon = logInfo.Icon;
    }
    user.Time = time;
    user.AddLog({isError ? 0 : logInfo.AccountId, time, logInfo.Message});
    UpdateUser(std::move(user));
}

// Files the line under the target, while the log entry names the account that wrote it. The line's
// icon isn't taken over, since it belongs to the writer.
void DirectChatSavedInfo::AddDerivedLog(const Models::ChatLogModelInfo& logInfo, std::uint32_t targetAccountId,
                                        const std::string& targetName) {
    const std::uint64_t time = UnixTime::Convert(logInfo.Date);
    const auto known = GetUser(targetAccountId);
    ChatUserInfo user;
    user.Time = time;
    if (known)
        user = *known;
    user.Id = targetAccountId;
    user.Name = targetName;
    user.AddLog({logInfo.AccountId, time, logInfo.Message});
    UpdateUser(std::move(user));
}

}  // namespace Norwend::Zoz
