/*
 * Keeps the chat's tabs, read marks and whispers in plain vectors, and lists the members that go
 * into their stored JSON. A ChatSetting starts with the tabs of the game settings, ReadRecord
 * replaces it with the stored one, and AddLaterTabs adds tabs that only the world has. Lookups
 * share FindFirst and the limits of the whispers share MakeRoom. The methods change memory only;
 * storing the record is up to the caller.
 */
#include "ChatSettings.h"

#include "StoredJson.h"
#include "core/GameTime.h"
#include "engine/Contains.h"
#include "engine/WallClock.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StringTableHelper.h"

STORED_MEMBERS(Vector2, x, y)

namespace NorwendData {
STORED_MEMBERS(IconData, type, code, frame, decoration)
}

namespace Norwend::Zoz {

// ChatSetting has its own WriteRecord and ReadRecord below, because reading it also checks two
// enums.
STORED_MEMBERS(ChatSetting::Category, Name, Active, ActiveFixed, ShowBadge, NameFixed, InitChatTypes, ChatTypes, Type,
               FixedChatTypes)
STORED_MEMBERS(ChatSetting, Categories, SelectedCategoryType, MessageFontSize, MessageStampType, ChatWindowPosition,
               ChatWindowWidth, ChatWindowHeight)
STORED_MEMBERS(ChatShortcutWordSetting::Word, Message, Active)
STORED_RECORD(ChatShortcutWordSetting, ShortcutWords)
STORED_MEMBERS(ChatConfirmationSetting::ConfirmInfo, ChatType, CategoryType, ConfirmationTime)
STORED_RECORD(ChatConfirmationSetting, ChatConfirmInfos)
STORED_MEMBERS(DirectChatSavedInfo::ChatLog, Id, Time, Msg)
STORED_MEMBERS(DirectChatSavedInfo::ChatUserInfo, Id, Name, Icon, Time, ConfirmationTime, Log)
STORED_RECORD(DirectChatSavedInfo, Users)

namespace {

// The result points into the vector, so adding or erasing elements can leave it dangling. Null if
// nothing matches.
template <class T, class Condition>
Ptr<T> FindFirst(std::vector<T>& list, Condition condition) {
    const auto found = std::find_if(list.begin(), list.end(), condition);
    return found == list.end() ? nullptr : &*found;
}

// Drops the first ones so that one more fits. No limit, no dropping.
template <class T>
void MakeRoom(std::vector<T>& list, std::int32_t limit) {
    const auto count = static_cast<std::int32_t>(list.size());
    // With a limit of 3 and 5 elements, 5 - 3 + 1 = 3 go and 2 stay, so that the next one makes 3.
    // A limit of zero or less counts as none.
    if (limit > 0 && count >= limit)
        list.erase(list.begin(), list.begin() + (count - limit + 1));
}

}  // namespace

// ---- Tabs

std::string WriteRecord(const ChatSetting& record) {
    return StoredJson::Write(StoredJson::TypeOf<ChatSetting>::value, &record);
}
// A look that nobody knows is the usual one.
bool ReadRecord(const std::string& text, ChatSetting& record) {
    // Filled apart from the caller's record, which stays untouched if the text can't be read.
    ChatSetting stored;
    if (!StoredJson::Read(StoredJson::TypeOf<ChatSetting>::value, text, &stored))
        return false;
    using enum ChatSetting::FontSize;
    // The file may hold a number outside the enum, which is replaced before anything uses it.
    if (stored.MessageFontSize < SMALL || stored.MessageFontSize > LARGE)
        stored.MessageFontSize = MEDIUM;
    using Stamps = ChatSetting::StampType;
    if (stored.MessageStampType < Stamps::Text || stored.MessageStampType > Stamps::Default)
        stored.MessageStampType = Stamps::Default;
    record = std::move(stored);
    return true;
}

void ChatSetting::InitGroup() {
    using Settings = GameSettingsHelper;
    Categories.clear();
    // The constructor comes through here too: a ChatSetting made before the database is ready has
    // no tabs.
    if (!DatabaseAsset::Initialized())
        return;
    const auto active = Settings::ChatCategoryActive(), fixed = Settings::ChatCategoryActiveFixed(),
               badge = Settings::ChatCategoryShowBadge(), nameFixed = Settings::ChatCategoryNameFixed();
    // Tabs count from 1, and the number is also the tab's CategoryType, so the settings and the
    // enum have to agree.
    for (std::uint32_t number = 1; number <= Settings::ChatCategoryCount(); ++number) {
        const auto isIn = [number](const std::vector<std::int32_t>& numbers) {
            return Contains(numbers, static_cast<std::int32_t>(number));
        };
        Category& category = Categories.emplace_back();
        category.Name = Settings::ChatInitialCategoryName(number);
        category.ActiveFixed = isIn(fixed);
        // A tab whose state is fixed is on, even if the list of active ones lacks it.
        category.Active = category.ActiveFixed || isIn(active);
        category.ShowBadge = isIn(badge);
        category.NameFixed = isIn(nameFixed);
        category.InitChatTypes = category.ChatTypes = Settings::ChatInitialCategoryFilter(number);
        category.Type = static_cast<CategoryType>(number);
        category.FixedChatTypes = Settings::ChatInitialFixedFilter(number);
    }
}

bool ChatSetting::AddLaterTabs(const ChatSetting& world) {
    const std::size_t before = Categories.size();
    // A missing tab goes where the world has it, or to the end if the stored list is shorter.
    // Stored A, B and world A, N, B give A, N, B. Tabs already there keep what the player set.
    for (std::size_t i = 0; i < world.Categories.size(); ++i)
        if (!GetCategory(world.Categories[i].Type))
            Categories.insert(Categories.begin() + static_cast<std::ptrdiff_t>(std::min(i, Categories.size())),
                              world.Categories[i]);
    return Categories.size() != before;
}

Ptr<ChatSetting::Category> ChatSetting::GetCategory(CategoryType categoryType) {
    return FindFirst(Categories, [=](const Category& category) { return category.Type == categoryType; });
}

// ---- Read marks

Ptr<ChatConfirmationSetting::ConfirmInfo> ChatConfirmationSetting::GetFirstChatConfirmInfo(
    std::int32_t chatType, ChatSettingCategoryType categoryType) {
    // The two party tabs each need a mark of their own. For other tabs the chat type alone
    // decides, whichever tab made the mark.
    const bool ofParty =
        categoryType == ChatSettingCategoryType::PARTY || categoryType == ChatSettingCategoryType::PARTY_RECRUITMENT;
    return FindFirst(ChatConfirmInfos, [=](const ConfirmInfo& info) {
        return info.ChatType == chatType && (!ofParty || info.CategoryType == categoryType);
    });
}

void ChatConfirmationSetting::ConfirmLog(std::int32_t chattype, DateTime confirmDate,
                                         ChatSettingCategoryType categoryType) {
    const std::uint64_t time = UnixTime::Convert(confirmDate);
    // An existing mark keeps its category and takes the new time, even an earlier one.
    if (const auto info = GetFirstChatConfirmInfo(chattype, categoryType))
        info->ConfirmationTime = time;
    else
        ChatConfirmInfos.push_back({chattype, categoryType, time});
}

// Empty until ConfirmLog has made a mark for this chat.
std::optional<DateTime> ChatConfirmationSetting::GetLastConfirmDateTime(std::int32_t chattype,
                                                                        ChatSettingCategoryType categoryType) {
    const auto info = GetFirstChatConfirmInfo(chattype, categoryType);
    return info ? std::optional(WallClock::ToLocal(UnixTime::Convert(info->ConfirmationTime))) : std::nullopt;
}

// ---- Whispers

Ptr<DirectChatSavedInfo::ChatUserInfo> DirectChatSavedInfo::GetUser(std::uint32_t accountId) {
    return FindFirst(Users, [=](const ChatUserInfo& user) { return user.Id == accountId; });
}

void DirectChatSavedInfo::ConfirmUser(std::uint32_t accountId) {
    // If the partner's message has time 5000 and this device says 4900, the mark becomes 5000;
    // with 4900, Confirmed() would still call it unread.
    if (const auto user = GetUser(accountId))
        user->ConfirmationTime = std::max(UnixTime::Now(), user->Time);  // which comes from another clock
}

// Taken by value, so the entry survives the erasing of the old one. Pointers from GetUser don't.
void DirectChatSavedInfo::UpdateUser(ChatUserInfo user) {
    if (const auto known = GetUser(user.Id))
        Users.erase(Users.begin() + (known.Get() - Users.data()));
    Users.push_back(std::move(user));
}

// Leaves one place free, so it belongs before a new partner is added: at the limit it already
// drops the first user, who is the least recent as UpdateUser appends.
void DirectChatSavedInfo::RemoveOverLimitedUser() {
    MakeRoom(Users, GameSettingsHelper::ChatDirectMemberLimit());
}

// False if there was no such partner, so nothing changed.
bool DirectChatSavedInfo::RemoveUser(std::uint32_t accountId) {
    return std::erase_if(Users, [=](const ChatUserInfo& user) { return user.Id == accountId; }) != 0;
}

void DirectChatSavedInfo::ChatUserInfo::AddLog(ChatLog log) {
    // Room comes before the push, so a full log stays at its limit.
    MakeRoom(Log, GameSettingsHelper::ChatDirectLogLimit());
    Log.push_back(std::move(log));
}

}  // namespace Norwend::Zoz
