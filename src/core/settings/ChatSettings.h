#pragma once
#include <optional>

#include "core/constants/ChatSettingCategoryType.h"
#include "engine/DateTime.h"
#include "engine/Maths.h"
#include "masterdata/IconData.h"

// What the chat keeps on the device. The records are stored by GameConfig: whoever changes one writes it back.

namespace Norwend::Models {
struct ChatLogModelInfo;
}

namespace Norwend::Zoz {

// The tabs with their filters, and the window's look and place.
struct ChatSetting {
    using CategoryType = ChatSettingCategoryType;
    enum class FontSize { SMALL, MEDIUM, LARGE };
    enum class StampType { Text, Small, Default };

    struct Category {
        std::string Name;
        bool Active = false, ActiveFixed = false, ShowBadge = false, NameFixed = false;
        std::vector<std::int32_t> InitChatTypes, ChatTypes;  // of enum_chattype
        CategoryType Type{};
        std::vector<std::int32_t> FixedChatTypes;  // which the tab always shows
    };

    std::vector<Category> Categories;
    CategoryType SelectedCategoryType = CategoryType::WORLD;
    FontSize MessageFontSize = FontSize::MEDIUM;
    StampType MessageStampType = StampType::Default;
    Vector2 ChatWindowPosition;
    int ChatWindowWidth = 0, ChatWindowHeight = 0;

    ChatSetting() { InitGroup(); }
    void InitGroup();                             // as the game settings of the world have them
    bool AddLaterTabs(const ChatSetting& world);  // which the world got after this was stored; false without any
    Ptr<Category> GetCategory(CategoryType categoryType);
};

struct ChatShortcutWordSetting {
    struct Word {
        std::string Message;
        bool Active = false;
    };
    std::vector<Word> ShortcutWords;

    ChatShortcutWordSetting() { InitShortcutWords(); }
    void InitShortcutWords();
    void ExpandCommands();  // that the words hold
};

// When the player last read each chat. The tabs share one mark a chat type, but for the two of parties.
struct ChatConfirmationSetting {
    struct ConfirmInfo {
        std::int32_t ChatType = 0;
        ChatSettingCategoryType CategoryType{};
        std::uint64_t ConfirmationTime = 0;  // Unix milliseconds, as all times here
    };
    std::vector<ConfirmInfo> ChatConfirmInfos;

    void ConfirmLog(std::int32_t chattype, DateTime confirmDate, ChatSettingCategoryType categoryType);
    std::optional<DateTime> GetLastConfirmDateTime(std::int32_t chattype, ChatSettingCategoryType categoryType);
    Ptr<ConfirmInfo> GetFirstChatConfirmInfo(std::int32_t chatType, ChatSettingCategoryType categoryType);
};

// The whispers with each partner, the most recent partner last.
struct DirectChatSavedInfo {
    struct ChatLog {
        std::uint32_t Id = 0;  // of the writer's account; 0 for an error of the channel
        std::uint64_t Time = 0;
        std::string Msg;
    };
    struct ChatUserInfo {
        std::uint32_t Id = 0;
        std::string Name;
        NorwendData::IconData Icon;
        std::uint64_t Time = 0;  // of what the partner wrote last
        std::uint64_t ConfirmationTime = 0;
        std::vector<ChatLog> Log;

        void AddLog(ChatLog log);  // the oldest ones make room
        bool Confirmed() const { return ConfirmationTime >= Time; }
    };
    std::vector<ChatUserInfo> Users;

    Ptr<ChatUserInfo> GetUser(std::uint32_t accountId);
    void ConfirmUser(std::uint32_t accountId);
    void AddLog(const Models::ChatLogModelInfo& logInfo);
    void AddDerivedLog(const Models::ChatLogModelInfo& logInfo, std::uint32_t targetAccountId,
                       const std::string& targetName);
    void UpdateUser(ChatUserInfo user);  // who becomes the most recent one
    void RemoveOverLimitedUser();
    bool RemoveUser(std::uint32_t accountId);
};

std::string WriteRecord(const ChatSetting& record);
std::string WriteRecord(const ChatShortcutWordSetting& record);
std::string WriteRecord(const ChatConfirmationSetting& record);
std::string WriteRecord(const DirectChatSavedInfo& record);
bool ReadRecord(const std::string& text, ChatSetting& record);
bool ReadRecord(const std::string& text, ChatShortcutWordSetting& record);
bool ReadRecord(const std::string& text, ChatConfirmationSetting& record);
bool ReadRecord(const std::string& text, DirectChatSavedInfo& record);

}  // namespace Norwend::Zoz
