/*
 * Sorts what is said into one list per chat type, keeps whispers in the settings on the device,
 * and gives the tabs filtered copies. Single lines come in through AddChatLog, which drops
 * blacklisted senders, files the line and raises OnSpeech; the queries start from LinesOf or
 * WhisperLines. Store keeps its lists in order of date with the newest last, and both the cutting
 * to a limit and the marks for unread lines rely on that. Settings are read as copies, so a change
 * lasts only once it is set back.
 */
#include "ChatLogModel.h"

#include <algorithm>

#include "core/GameTime.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "engine/Contains.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "models/ResultTexts.h"
#include "models/formation/BattleFormationModel.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "models/party/FieldPartyModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/chatmessage_icon_struct.h"
#include "protocol/enum_chattype.h"

namespace Norwend::Models {

using Zoz::GameSettingsHelper;
using Zoz::PersonTableHelper;
using enum_chattype = Network::mission_protocol::enum_chattype;
using Lines = ChatLogModel::Lines;

const ChatLogModel::ChatTypes ChatLogModel::SystemChatTypes{enum_chattype::system,     enum_chattype::npc,
                                                            enum_chattype::battle_log, enum_chattype::news,
                                                            enum_chattype::error,      enum_chattype::warning};

ChatLogModel::ChatLogModel() {
    On(&DispatcherClient::A2C_battle_damage, &ChatLogModel::OnBattleDamage);
    On(&DispatcherClient::A2C_battle_condition_damage, &ChatLogModel::OnConditionDamage);
    On(&DispatcherClient::A2C_area_initialize, &ChatLogModel::OnAreaInitialize);
    On(&DispatcherClient::A2C_enigma_area_initialize, &ChatLogModel::StartArea);
    On(&DispatcherClient::A2C_block_change, &ChatLogModel::OnBlockChange);
    On(&DispatcherClient::A2C_send_chat_message, &ChatLogModel::OnSendAnswer);
    On(&DispatcherClient::A2C_response_get_chat_icon, &ChatLogModel::OnSelfIcon);
    // AddChatLog asks the blacklist only when a line arrives, so lines of somebody who is blocked
    // later have to be removed when the friend data changes.
    FriendModel::Get().OnUpdateFriendInfo.Add(this, &ChatLogModel::RemoveBlackListAccountLog);
}

const Zoz::ChatSetting& ChatLogModel::MasterChatSetting() {
    // Built at the first request and kept from then on, so later calls return the same object.
    if (!masterChatSetting_)
        masterChatSetting_.emplace();
    return *masterChatSetting_;
}

// ---- The settings that are kept on the device

static auto& Settings() {
    return Zoz::Config::GetGameConfig();
}
// Hands a copy of the saved whispers to the given function and writes the whole copy back. Several
// changes made in one call therefore cost one write.
template <class F>
static auto ChangeWhispers(F change) {
    auto whispers = Settings().DirectChatHistory.Value();
    change(whispers);
    Settings().DirectChatHistory.SetValue(whispers);
}

// ---- What was said

static bool IsStored(std::uint32_t chatType) {
    // These types go through Store. The list of norwendbattle is not among them because
    // AddNorwendBattleChatLog replaces it as a whole.
    switch (chatType) {
        case enum_chattype::shut:
        case enum_chattype::battle:
        case enum_chattype::raidbattle:
        case enum_chattype::normal:
        case enum_chattype::guild:
        case enum_chattype::party:
        case enum_chattype::recruitment:
        case enum_chattype::wargroup:
        case enum_chattype::events:
            return true;
        default:
            return false;
    }
}
static bool IsOnlyAnnounced(std::uint32_t chatType) {
    const auto& types = ChatLogModel::SystemChatTypes;
    // News belongs to the system types too, but AddChatLog hands it to ShowNews instead of
    // announcing it.
    return chatType != enum_chattype::news && Contains(types, chatType);
}

// A shut message that looks for party members is filed under party. OnSendAnswer finds a refused
// line by this same rule, so both have to go on using it.
static std::uint32_t KeptUnder(std::uint32_t chatType, const std::string& message) {
    const bool looksForParty = ChatLogModel::IsFieldPartyRecruitMessage(message);
    return chatType == enum_chattype::shut && looksForParty ? enum_chattype::party : chatType;
}

static void KeepLatest(Lines& lines, std::uint32_t chatType) {
    const auto limit =
        static_cast<std::size_t>(std::max(0, GameSettingsHelper::ChatLogLimit(static_cast<std::int32_t>(chatType))));
    // Cuts at the front, where the oldest lines stand: with a limit of 100 and 103 lines, the
    // first three go. A negative limit counts as 0 and empties the list.
    if (lines.size() > limit)
        lines.erase(lines.begin(), lines.end() - static_cast<std::ptrdiff_t>(limit));
}

// Decides by type what becomes of a line: it is stored, saved as a whisper, shown as news or only
// announced. A repeated line, news and a type that fits none of these end without OnSpeech.
void ChatLogModel::AddChatLog(std::uint32_t chat_type, const Icon& icon, std::uint32_t accountId,
                              std::uint32_t objectId, const std::string& nickName, const std::string& message,
                              std::uint64_t time, bool fromActionServer, std::uint32_t targetAccountId,
                              const std::string& targetName) {
    if (FriendModel::Get().IsInBlackList(accountId))
        return;
    // Has to come before Make, since Store picks the list by the type that the line itself bears.
    chat_type = KeptUnder(chat_type, message);
    const auto info = Info::Make(chat_type, icon, accountId, objectId, nickName, message, fromActionServer);
    // 0 means that no time was given, and the line keeps the date it was made with.
    if (time != 0)
        info->SetDate(time);
    if (IsStored(chat_type)) {
        if (!Store(info))
            return;
    } else if (chat_type == enum_chattype::wisper) {
        Whisper(*info, targetAccountId, targetName);
    } else if (chat_type == enum_chattype::news) {
        return ShowNews(message);
    } else if (IsOnlyAnnounced(chat_type)) {
        // Only makes sure that the type has a list. The line is not put into it and reaches
        // listeners through OnSpeech alone.
        ChatLogModelInfoDic[chat_type];
    } else {
        return;
    }
    OnSpeech.Raise(info);
}

bool ChatLogModel::Store(const Info& info) {
    Lines& lines = ChatLogModelInfoDic[info->ChatType];
    // A repeat has the same sender, date and text. Returning false keeps AddChatLog from
    // announcing it a second time; the same words said at another time are a new line.
    if (std::any_of(lines.begin(), lines.end(), [&](const Info& known) {
            return known->AccountId == info->AccountId && known->Date == info->Date && known->Message == info->Message;
        }))
        return false;
    // After a change of the channel the server tells once more what was said there before.
    lines.insert(std::ranges::upper_bound(lines, info->Date, {}, [](const Info& line) { return line->Date; }), info);
    // Cutting after the sorted insertion removes the oldest by date, not simply what came first.
    // Lines of equal date stay in the order of their arrival, as upper_bound puts the new one
    // behind them.
    KeepLatest(lines, info->ChatType);
    LogConfirmUpdated.Raise();
    // Recruiting lines in the normal chat are also kept by their tag, which is where
    // GetFieldPartyRecruitChatInfo looks for them.
    if (info->ChatType == enum_chattype::normal && info->SpcMsgType == SpecialChatMessageType::Recruit)
        AddSpcChatLogModelInfo(SpecialChatMessageType::Recruit, info);
    return true;
}

void ChatLogModel::Whisper(const ChatLogModelInfo& info, std::uint32_t targetAccountId, const std::string& targetName) {
    ChangeWhispers([&](Zoz::DirectChatSavedInfo& whispers) {
        // A target other than 0 is passed on with its name; with 0 the saved whispers have only
        // the line itself to go by.
        if (targetAccountId != 0)
            whispers.AddDerivedLog(info, targetAccountId, targetName);
        else
            whispers.AddLog(info);
    });
    WisperUpdated.Raise();
}

void ChatLogModel::AddNorwendBattleChatLog(const Lines& infos) {
    Lines& lines = ChatLogModelInfoDic[enum_chattype::norwendbattle];
    // The new lines take the place of the old ones. They don't pass AddChatLog, so the blacklist
    // is applied here, and they keep the order they came in, with the front taken for the oldest
    // when the list is cut.
    lines = infos;
    std::erase_if(lines, [](const Info& info) { return FriendModel::Get().IsInBlackList(info->AccountId); });
    KeepLatest(lines, enum_chattype::norwendbattle);
    LogConfirmUpdated.Raise();
    NorwendBattleLogUpdated.Raise();
}

const Lines& ChatLogModel::LinesOf(std::uint32_t chatType) const {
    // A type without lines gets this shared empty list, so asking doesn't create an entry.
    // Otherwise the caller gets a reference to the live list and has to copy it before changing
    // anything.
    static const Lines none;
    const auto found = ChatLogModelInfoDic.find(chatType);
    return found == ChatLogModelInfoDic.end() ? none : found->second;
}

Lines ChatLogModel::GetChatLogList(const ChatTypes& types, std::size_t count, std::uint32_t wisperAccountId) const {
    Lines lines;
    const auto append = [&](const Lines& more) { lines.insert(lines.end(), more.begin(), more.end()); };
    for (const std::int32_t type : types) {
        append(LinesOf(static_cast<std::uint32_t>(type)));
        // Whispers are not in the lists by type and have to be fetched from the settings for the
        // one partner.
        if (type == enum_chattype::wisper)
            append(WhisperLines(wisperAccountId, SelfIconData));
    }
    // Newest first, so that the cut keeps the latest lines; the reversal then restores reading
    // order. With times 1 to 5 and a count of 3, this leaves 5, 4, 3 and returns 3, 4, 5.
    std::stable_sort(lines.begin(), lines.end(), [](const Info& a, const Info& b) { return a->Date > b->Date; });
    lines.resize(std::min(lines.size(), count));
    std::reverse(lines.begin(), lines.end());
    return lines;
}

Lines ChatLogModel::WhisperLines(std::uint32_t accountId, const Icon& selfIcon) const {
    // A named copy, so that what GetUser finds in it stays valid through the loop.
    auto whispers = Settings().DirectChatHistory.Value();
    const auto partner = whispers.GetUser(accountId);
    if (!partner)
        return {};
    const UserInfoModel& self = UserInfoModel::Get();
    Lines lines;
    for (const auto& said : partner->Log) {
        // An id of 0 marks an error entry. It is tested first, so that it can't pass for the
        // player's own words while the player's account id is 0 as well.
        const bool isError = said.Id == 0, isSelf = !isError && said.Id == self.AccountId;
        const std::string name = isError  ? Zoz::TextOf("DIC_CHAT_WISPER_ERROR_NAME")
                                 : isSelf ? self.Name
                                          : partner->Name;
        const Icon icon = isError ? Icon() : isSelf ? selfIcon : partner->Icon;
        // The lines are made anew at each call, so GetDirectChatInfo can change their dates
        // without touching what is saved.
        lines.push_back(Info::Make(enum_chattype::wisper, icon, said.Id, 0, name, said.Msg, true));
        lines.back()->SetDate(said.Time);
    }
    return lines;
}

Lines ChatLogModel::GetDirectChatInfo(std::uint32_t accountId) const {
    const auto formation = BattleFormationModel::Get().BattleFormationInfo;
    const auto leader = formation ? formation->GetLeaderCharacter() : nullptr;
    const auto person = leader && leader->Data ? leader->Data->personData : nullptr;
    // Here the player's icon is that of the formation's leader and not SelfIconData. If there is
    // no formation, leader or person, it stays empty.
    Lines lines = WhisperLines(accountId, person ? NorwendData::OrEmpty(person->icon) : Icon());
    for (const Info& line : lines) {
        line->Date = GameTime::DateTimeNow();
        line->FromActionServer = false;
    }
    return lines;
}

void ChatLogModel::ResetLog() {
    // Empties the lists by type but keeps their entries. Tagged lines and saved whispers are left
    // alone.
    for (auto& [type, lines] : ChatLogModelInfoDic)
        lines.clear();
    Refresh();
}

void ChatLogModel::ClearSelfLocalChatLog() {
    const std::uint32_t self = UserInfoModel::Get().AccountId;
    // Takes the player's own lines that were entered on the device, because the server repeats
    // them after a change of area or channel. Store compares dates, so a local line with a
    // slightly different date would stand there twice. Of the party lines only those that look for
    // members go; the rest of the player's party talk stays.
    const auto comesAgain = [=](const Info& info) {
        return info->AccountId == self && !info->FromActionServer &&
               (info->ChatType != enum_chattype::party || IsFieldPartyRecruitMessage(info->Message));
    };
    for (const std::uint32_t type : {enum_chattype::shut, enum_chattype::party, enum_chattype::guild,
                                     enum_chattype::wargroup, enum_chattype::events})
        if (const auto found = ChatLogModelInfoDic.find(type); found != ChatLogModelInfoDic.end())
            std::erase_if(found->second, comesAgain);
    Refresh();
}

// What the player says stands there at once. Refused, it goes again.
void ChatLogModel::OnSendAnswer(std::uint32_t result, std::uint32_t chatType, const std::string& message) {
    // Goes on only when the answer is a refusal; otherwise the line stays where it is.
    if (!TellRefusal(result))
        return;
    const std::uint32_t self = UserInfoModel::Get().AccountId;
    std::string said = message;
    // Kept lines are compared with the text that TakeEvent leaves, while KeptUnder gets the
    // message as it was sent, just as in AddChatLog.
    ChatMarkup::TakeEvent(said);
    const auto known = ChatLogModelInfoDic.find(KeptUnder(chatType, message));
    if (known == ChatLogModelInfoDic.end())
        return;
    Lines& lines = known->second;
    // Searches from the end, so that of two equal messages the later one goes. Lines that came
    // from the server don't count.
    const auto found = std::find_if(lines.rbegin(), lines.rend(), [&](const Info& line) {
        return line->AccountId == self && !line->FromActionServer && line->Message == said;
    });
    if (found == lines.rend())
        return;
    // Held here because the erasure takes the line out of the list and makes the iterator invalid,
    // while the listeners still need it.
    const Info line = *found;
    // The base of a reverse iterator lies one place behind its element, so the next one's base is
    // the element itself. For a hit at index 3, found.base() is index 4 and
    // std::next(found).base() is index 3.
    lines.erase(std::next(found).base());
    OnRefused.Raise(line, chatType);
}

void ChatLogModel::RemoveBlackListAccountLog() {
    const FriendModel& friends = FriendModel::Get();
    if (friends.FriendInfoBlacklistDict.empty())
        return;
    // Adds up what went from the lists by type and by tag, so that Refresh runs only if something
    // did.
    std::size_t removed = 0;
    const auto clean = [&](auto& log) {
        for (auto& [type, lines] : log)
            removed += std::erase_if(lines, [&](const Info& info) { return friends.IsInBlackList(info->AccountId); });
    };
    clean(ChatLogModelInfoDic);
    clean(SpcChatLogModelInfoDic);
    auto whispers = Settings().DirectChatHistory.Value();
    // The settings are written only if a partner was really removed. One more in the count is
    // enough afterwards, because it is only compared with 0.
    if (std::erase_if(whispers.Users, [&](const auto& user) { return friends.IsInBlackList(user.Id); })) {
        Settings().DirectChatHistory.SetValue(whispers);
        WisperUpdated.Raise();
        ++removed;
    }
    if (removed)
        Refresh();
}

// ---- What a tab shows of it

template <class F>
static Lines Those(const Lines& list, F matches) {
    // Keeps the order of the list. The entries are the same line objects, so changing one of them
    // changes it in the model too.
    Lines found;
    for (const auto& info : list)
        if (matches(*info))
            found.push_back(info);
    return found;
}
static bool IsLookedFor(const ChatLogModelInfo& info) {
    return FieldPartyModel::Get().IsMatchFilter(info.partyPurposeType, info.partyMoodType);
}

bool ChatLogModel::IsMatchPartyChatInfoInCategory(const ChatLogModelInfo& info, CategoryType categoryType) {
    if (info.ChatType != enum_chattype::party)
        return false;
    const bool isRecruit = info.SpcMsgType == SpecialChatMessageType::Recruit;
    if (categoryType == CategoryType::PARTY_RECRUITMENT)
        return isRecruit && IsLookedFor(info);
    // The party tab leaves out recruiting lines, and a category that is neither of the two party
    // tabs takes every party line.
    return categoryType != CategoryType::PARTY || !isRecruit;
}
Lines ChatLogModel::GetSortedPartyLogList(const Lines& list, CategoryType categoryType) {
    // Other tabs get their list back whole, whatever its types; the two party tabs lose everything
    // that isn't party chat.
    if (categoryType != CategoryType::PARTY && categoryType != CategoryType::PARTY_RECRUITMENT)
        return list;
    return Those(list, [=](const auto& info) { return IsMatchPartyChatInfoInCategory(info, categoryType); });
}

bool ChatLogModel::IsMatchGuildChatInfoInCategory(const ChatLogModelInfo& info, CategoryType /*type*/) {
    if (info.ChatType != enum_chattype::guild)
        return false;
    // Plain guild talk is always shown. A recruiting message appears only if it names the player's
    // own guild and fits the filter, so without guild data it stays hidden.
    if (!IsFieldPartyRecruitForGuildMessage(info.Message))
        return true;
    const auto guild = GuildModel::Get().GuildInfo;
    return guild && guild->GuildId == GetFieldPartyRecruitForGuildSettingFromMessage(info.Message).hostGuildId &&
           IsLookedFor(info);
}
Lines ChatLogModel::GetGuildTabLogList(const Lines& list, CategoryType type) {
    return Those(list, [=](const auto& info) { return IsMatchGuildChatInfoInCategory(info, type); });
}

bool ChatLogModel::IsEvent(CategoryType type) {
    // Depends on the event categories standing next to each other in the enum.
    return type >= CategoryType::EVENT01 && type <= CategoryType::EVENT03;
}
bool ChatLogModel::IsEventOpen(CategoryType type) {
    // Events are numbered by their distance from NORWEND_BATTLE in the enum, and the flag's key
    // ends in that number: a category two places behind it asks for the flag ending in 2. Moving
    // the enum's values would ask for other flags.
    const int event = static_cast<int>(type) - static_cast<int>(CategoryType::NORWEND_BATTLE);
    return UserFlagModel::GetCategory(UserFlagKey::CategoryTutorial)
        ->GetFlag(UserFlagKey::IndexTutorialChatEvent + std::to_string(event));
}
Lines ChatLogModel::GetEraseEventLogList(const Lines& list, CategoryType categoryType) {
    if (!IsEvent(categoryType))
        return list;
    // A closed event shows nothing, and HasUnconfirmedLog, which filters through here, reports
    // nothing unread for it either.
    if (!IsEventOpen(categoryType))
        return {};
    const int tab = static_cast<int>(categoryType);
    return Those(list, [=](const auto& info) { return info.IsEventChat && info.EventChatIndex == tab; });
}

// ---- What the player hasn't read

void ChatLogModel::ConfirmChatCategory(CategoryType categoryType) {
    auto setting = Settings().ChatSetting.Value();
    if (const auto category = setting.GetCategory(categoryType))
        ConfirmChattype(category->ChatTypes, categoryType);
}
void ChatLogModel::ConfirmChattype(const ChatTypes& chattypes, CategoryType categoryType) {
    auto marks = Settings().ChatConfirmation.Value();
    for (const std::int32_t type : chattypes) {
        // HasUnconfirmedLog takes a line dated exactly at the mark for unread, so the mark has to
        // lie behind the last line. If that line is from 12:00:05 and the clock here says
        // 12:00:03, the mark becomes 12:00:05.001.
        DateTime read = GameTime::DateTimeNow();
        if (const Lines& lines = LinesOf(static_cast<std::uint32_t>(type)); !lines.empty())
            read = std::max(read, lines.back()->Date.AddSeconds(0.001));  // the server's clock may be ahead
        // The mark is set for the type together with the tab, and HasUnconfirmedLog asks for the
        // same pair.
        marks.ConfirmLog(type, read, categoryType);
    }
    Settings().ChatConfirmation.SetValue(marks);
    LogConfirmUpdated.Raise();
}

bool ChatLogModel::HasUnconfirmedLog(const Category& category) const {
    auto marks = Settings().ChatConfirmation.Value();
    return std::any_of(category.ChatTypes.begin(), category.ChatTypes.end(), [&](std::int32_t type) {
        Lines lines = LinesOf(static_cast<std::uint32_t>(type));
        // Filters as the tab itself does before looking at dates, so that a line the player can't
        // see there doesn't count as unread.
        if (category.Type == CategoryType::GUILD)
            lines = GetGuildTabLogList(lines, category.Type);
        else
            lines = GetEraseEventLogList(GetSortedPartyLogList(lines, category.Type), category.Type);
        if (lines.empty())
            return false;
        // A type that was never confirmed in this tab is unread as soon as it has a line. The last
        // line is enough to look at because it is the newest.
        const auto read = marks.GetLastConfirmDateTime(type, category.Type);
        return !read || lines.back()->Date >= *read;
    });
}
bool ChatLogModel::HasUnconfirmedLog(CategoryType categoryType) const {
    auto setting = Settings().ChatSetting.Value();
    const auto category = setting.GetCategory(categoryType);
    return category && HasUnconfirmedLog(*category);
}
bool ChatLogModel::HasUnconfirmedLog(const std::optional<std::vector<CategoryType>>& categories) const {
    // Categories that are named are checked even if their tabs are not active. An empty list gives
    // false; only a missing one means all active tabs apart from LINE.
    if (categories)
        return std::any_of(categories->begin(), categories->end(),
                           [this](CategoryType type) { return HasUnconfirmedLog(type); });
    const auto tabs = Settings().ChatSetting.Value().Categories;
    return std::any_of(tabs.begin(), tabs.end(), [this](const Category& tab) {
        return tab.Active && tab.Type != CategoryType::LINE && HasUnconfirmedLog(tab);
    });
}

bool ChatLogModel::ShouldShowBadgeAnyOne() const {
    const auto tabs = Settings().ChatSetting.Value().Categories;
    return std::any_of(tabs.begin(), tabs.end(), [this](const Category& tab) {
        // Differs from the check without categories in that tabs whose badge is turned off don't
        // count.
        return tab.Active && tab.ShowBadge && tab.Type != CategoryType::LINE && HasUnconfirmedLog(tab);
    });
}
static bool WantsBadge(ChatLogModel::CategoryType type) {
    auto setting = Settings().ChatSetting.Value();
    const auto category = setting.GetCategory(type);
    // A category that the settings don't have counts as wanting its badge. For ordinary tabs this
    // changes nothing, since HasUnconfirmedLog is false without a category, but whispers are then
    // still announced.
    return !category || category->ShowBadge;
}
bool ChatLogModel::ShouldShowBadgeCategory(CategoryType categoryType) const {
    return WantsBadge(categoryType) && HasUnconfirmedLog(categoryType);
}
bool ChatLogModel::ShouldShowBadgeWhisper() const {
    // Whispers are missing from the lists by type, so their badge goes by partners with something
    // unread and not by HasUnconfirmedLog.
    return WantsBadge(CategoryType::WISTPER) && GetNewWisperUserCount() > 0;
}

void ChatLogModel::ConfirmWisperUser(std::uint32_t accountId) {
    ChangeWhispers([=](auto& whispers) { whispers.ConfirmUser(accountId); });
    WisperUpdated.Raise();
}
std::size_t ChatLogModel::GetNewWisperUserCount() const {
    const auto users = Settings().DirectChatHistory.Value().Users;
    // Counts partners and not messages: five unread whispers from one account make 1.
    return static_cast<std::size_t>(
        std::count_if(users.begin(), users.end(), [](const auto& user) { return !user.Confirmed(); }));
}
std::size_t ChatLogModel::GetWisperUserCount() const {
    return Settings().DirectChatHistory.Value().Users.size();
}
bool ChatLogModel::HasNewWisper(std::uint32_t accountId) const {
    auto whispers = Settings().DirectChatHistory.Value();
    const auto user = whispers.GetUser(accountId);
    return user && !user->Confirmed();
}
void ChatLogModel::DeleteWhisperAccounts(const std::vector<std::uint32_t>& accountIdList) {
    // All the accounts are removed from one copy, so the settings are written once and listeners
    // hear of it once.
    ChangeWhispers([&](auto& whispers) {
        for (const std::uint32_t account : accountIdList)
            whispers.RemoveUser(account);
    });
    WisperUpdated.Raise();
    Refresh();
}

// ---- The player's icon

// Of a series, the player's own character or else the first one that can be had.
static Ptr<const NorwendData::PersonTableData> Representative(std::uint32_t series) {
    const auto persons = PersonTableHelper::GetablePersons(series);
    const auto own = ItemInventoryModel::Get().GetCharacterFromSeries(series);
    // A series in which nobody can be had gives null, even if the player has a character of it.
    // Otherwise the player's own character comes before the choice below.
    if (persons.empty() || own)
        return persons.empty() ? nullptr : own->Data->personData;
    // The lowest code makes the choice independent of the table's order: of 30, 12 and 21 it is
    // 12. The list can't be empty here, as the return above has dealt with that.
    return *std::min_element(persons.begin(), persons.end(),
                             [](const auto& a, const auto& b) { return a->code < b->code; });
}

// Icons may show characters that nobody can have: somebody of the same series takes their place. Null: it may stay.
Ptr<const NorwendData::PersonTableData> ChatLogModel::SubstituteOf(std::uint32_t iconCode) {
    const auto persons = PersonTableHelper::GetPersonsDataByIconCode(iconCode);
    const auto isGetable = [](const auto& person) {
        const auto character = Zoz::CharacterTableHelper::GetCharacterDataByPersonCode(person->code);
        return character && character->isGetCharacter;
    };
    // Several persons may share an icon, and one who can be had is enough for it to stay.
    if (std::any_of(persons.begin(), persons.end(), isGetable))
        return nullptr;
    // The first person stands for all who share the icon. If that series offers nobody, the search
    // goes on below.
    if (!persons.empty())
        if (const auto substitute = Representative(persons.front()->series))
            return substitute;
    // Reached when no person has this icon or their series had no substitute: the code is then
    // tried as a model id. If the person found has this very code as an icon, the answer is null
    // and the icon stays.
    const auto person = PersonTableHelper::GetPersonDataByModelId(iconCode);
    return person && NorwendData::OrEmpty(person->icon).code != iconCode ? Representative(person->series) : nullptr;
}

void ChatLogModel::OnSelfIcon(const Network::mission_protocol::chatmessage_icon_struct& icon) {
    SelfIconData = {icon.type, icon.code, icon.frame, icon.decoration};
    // Only type and code are exchanged, so the frame and decoration that the server sent remain.
    if (const auto person = SubstituteOf(icon.code)) {
        const Icon& substitute = NorwendData::OrEmpty(person->icon);
        SelfIconData.type = substitute.type;
        SelfIconData.code = substitute.code;
    }
    OnUpdateSelfIcon.Raise();
}
void ChatLogModel::SetSelfIcon(const Icon& iconData, std::uint64_t iconFrame, std::uint64_t iconDecoration) {
    // Takes effect here at once, without waiting for an answer from the server.
    SelfIconData = {iconData.type, iconData.code, iconFrame, iconDecoration};
    Send([&](SenderClient& sender) {
        sender.C2A_request_set_chat_icon({iconData.type, iconData.code, iconFrame, iconDecoration});
    });
}

bool ChatLogModel::Say(std::uint32_t type, const std::string& text, std::uint32_t toAccount) {
    return Send([&](SenderClient& sender) {
        // An account of 0 means that nobody in particular is addressed. Nothing is entered into
        // the log here; that is left to the caller.
        toAccount ? sender.C2A_send_chat_message_by_id(type, text, toAccount)
                  : sender.C2A_send_chat_message(type, text, "");
    });
}

// ---- Areas

void ChatLogModel::StartArea() {
    // The answer arrives later in OnSelfIcon.
    Send([](SenderClient& sender) { sender.C2A_request_get_chat_icon(1); });
    // Lets damage be counted again after FinalizeBattle has stopped it. Without this the next
    // battle would have neither sums nor a summary.
    isDamageNotifyCut_ = false;
    ClearSelfLocalChatLog();
}
void ChatLogModel::OnAreaInitialize() {
    StartArea();
}
void ChatLogModel::OnBlockChange() {
    // Only the player's local lines have to go. The icon and the counting of damage carry on
    // unchanged.
    ClearSelfLocalChatLog();
}

// ---- Messages with tags

// In whole seconds.
static std::int64_t AgeOf(const ChatLogModelInfo& info) {
    // The fraction is cut off, so a line that is 59.9 seconds old counts as 59.
    return static_cast<std::int64_t>(GameTime::DateTimeNow().SecondsSince(info.Date));
}

void ChatLogModel::AddSpcChatLogModelInfo(SpecialChatMessageType type, const Info& info) {
    Lines& lines = SpcChatLogModelInfoDic[type];
    // Expired lines go first, since otherwise an old one would keep the same account's new line
    // out below.
    std::erase_if(lines,
                  [](const Info& known) { return AgeOf(*known) > GameSettingsHelper::ChatCoolTimePartyRecruit(); });
    // One line per account: while an earlier one is still in the list, a further one from the same
    // sender is not added.
    if (std::none_of(lines.begin(), lines.end(),
                     [&](const Info& known) { return known->AccountId == info->AccountId; }))
        lines.push_back(info);
}
Lines ChatLogModel::GetSpcChatLogModelInfos(std::uint32_t chattype, SpecialChatMessageType spcType) const {
    // Looks the tag up without creating an entry, and a tag that was never used gives an empty
    // list.
    const auto found = SpcChatLogModelInfoDic.find(spcType);
    return found == SpcChatLogModelInfoDic.end()
               ? Lines()
               : Those(found->second, [=](const auto& info) { return info.ChatType == chattype; });
}
Lines ChatLogModel::GetFieldPartyRecruitChatInfo() const {
    // The age is checked again here because expired lines leave the list only when another tagged
    // line is added.
    return Those(GetSpcChatLogModelInfos(enum_chattype::normal, SpecialChatMessageType::Recruit),
                 [](const auto& info) { return AgeOf(info) < GameSettingsHelper::ChatCoolTimePartyRecruit(); });
}

}  // namespace Norwend::Models
