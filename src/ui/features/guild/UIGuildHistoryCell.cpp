/*
 * Fills one row of the guild's history from an entry and lets the player act on it. Setup is the
 * way in: it stores the entry, words its text by log type, then switches icons, buttons, the item
 * request and the replay on or off. The private methods read the stored entry, so a Setup with a
 * real one has to come first. While an item request is open, OnFrame keeps its remaining time and
 * its button up to date. Clicks lead on to dialogs, other windows or a battle room.
 */
#include "UIGuildHistoryCell.h"

#include <algorithm>

#include "GuildInvitations.h"
#include "GuildPrivileges.h"
#include "UIGuildColosseumMenuWindow.h"
#include "UIGuildHistoryCommentDialog.h"
#include "UIGuildHistoryReplay.h"
#include "UIGuildItemSupportDetailWindow.h"
#include "core/GameTime.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "masterdata/ColosseumRankData.h"
#include "masterdata/GameSettings.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Colosseum.h"
#include "masterdata/lookups/Guilds.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "models/UITextAnalysis.h"
#include "models/guild/GuildModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_guild_log_type.h"
#include "ui/features/chat/ChatLinks.h"
#include "ui/widgets/LeaderIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(UIGuildHistoryCell);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::GameTime;
using Type = Norwend::Network::mission_protocol::enum_guild_log_type;

// ---- What an entry says

static std::string KeywordOf(const GuildHistoryInfo& entry, std::size_t index) {
    // Entries differ in how many keywords they carry, so a missing one reads as empty text instead
    // of reaching past the end of the list.
    return index < entry.Keywords.size() ? entry.Keywords[index] : "";
}
static std::uint32_t NumberOf(const std::string& text) {
    // Text that is no number counts as 0, for which PrivilegeOf adds nothing.
    return ParseNumber<std::uint32_t>(text).value_or(0);
}

// The first thing for which members pay less than before.
static std::string PrivilegeOf(std::uint32_t level) {
    const auto now = GuildPrivilegeTableHelper::Get(level), before = GuildPrivilegeTableHelper::Get(level - 1);
    // Level 1 has no level before it to compare with, and a level that the table lacks can't be
    // compared either.
    if (level < 2 || !now || !before)
        return "";
    // The search stops at the first rise and names the new percentage, not the difference. If the
    // first privilege stays at 5 and the second goes from 5 to 10, the line tells of the second,
    // with 10. The leading line break puts it below the sentence about the level.
    for (const GuildPrivilege& privilege : kGuildPrivileges)
        if (const std::uint32_t percent = (*now).*privilege.percent; percent > (*before).*privilege.percent)
            return "\n" + TextOf(privilege.key) + " " +
                   FormatText(TextOf("DIC_GUILD_LEVELUP_PRVILEGE_PERCENT"), percent);
    return "";
}

// What the first keyword means hangs on the type: a level for level_up, a whole invitation to be
// read for duel and norwendbattle. Types without a case give empty text, duel_battle_end among
// them.
static std::string TextOfEntry(const GuildHistoryInfo& entry) {
    const std::string first = KeywordOf(entry, 0);
    const auto say = [](const char* key, const auto&... arguments) { return FormatText(TextOf(key), arguments...); };
    switch (entry.LogType) {
        case Type::create:
            return say("DIC_GUILD_LOG_CREATE", first);
        case Type::comment:
            return UITextAnalysis::Analysis(first);
        case Type::system:
            return say("DIC_GUILD_LOG_SYSTEM", first);
        case Type::invite:
            return say("DIC_GUILD_LOG_INVITE", first);
        case Type::apply:
            return say("DIC_GUILD_LOG_APPLY", first);
        case Type::member_in:
            return say("DIC_GUILD_LOG_MEMBER_IN", first);
        case Type::member_leave:
            return say("DIC_GUILD_LOG_MEMBER_LEAVE", first);
        case Type::expulsion:
            return say("DIC_GUILD_LOG_EXPULSION", first);
        case Type::duel:
            return say("DIC_GUILD_LOG_COMMENT", GuildDuelInvitation::Read(first).words);
        case Type::auth:
            // The second keyword is the number of a rank, which has to be turned into its name.
            return say("DIC_GUILD_LOG_AUTH", first, GuildModel::GetRankName(NumberOf(KeywordOf(entry, 1))));
        case Type::master:
            return say("DIC_GUILD_LOG_MASTER", first);
        case Type::item_request: {
            // This type takes its data from ItemRequest and not from the keywords. An unknown item
            // leaves the name empty, but the counts still appear, such as 3 of 10.
            const auto item = ItemTableHelper::GetItemData(entry.ItemRequest.item_code);
            return say("DIC_GUILD_LOG_ITEM_ORDER", item ? item.Name.Str() : "", entry.ItemRequest.now_count,
                       entry.ItemRequest.request_count);
        }
        case Type::level_up:
            return say("DIC_GUILD_LOG_LEVEL_UP", first) + PrivilegeOf(NumberOf(first));
        case Type::replay_share: {
            // Without share data the text is made from an empty record, and a rank that the table
            // lacks gives an empty name, so the row can still be shown.
            const auto share = entry.ShareReplay.value_or(GuildHistoryInfo::ShareReplayData());
            constexpr std::uint32_t kRanks = 3;
            const auto rank = ColosseumRankingTableHelper::Get(kRanks, share.replayRank);
            return say("DIC_GUILD_ITEM_SHARE_REPLAY_RANK_TITLE", OrEmpty(rank).name.Str()) + "\n" +
                   UITextAnalysis::Analysis(share.comment);
        }
        case Type::norwendbattle:
            return say(
                "DIC_GUILD_LOG_KVB_INVITE",
                OrEmpty(NorwendBattleTableHelper::GetNorwendBattleGameData(GuildBattleInvitation::Read(first).gameCode))
                    .gameName.Str());
        default:
            return "";
    }
}

// Which of the icons it has; comments have none.
static std::optional<std::size_t> GroupOf(std::uint32_t type) {
    // The numbers are positions in groupIcons, so a new group needs an icon there too.
    switch (type) {
        case Type::comment:
            return std::nullopt;
        case Type::duel:
        case Type::duel_battle_end:
        case Type::replay_share:
            return 1;
        case Type::item_request:
            return 2;
        case Type::norwendbattle:
            return 3;
        default:
            return 0;
    }
}

static std::string AgeText(DateTime created) {
    constexpr double kDay = 86'400;
    // The cast drops the fraction: 90,000 seconds are 1.04 days and show as 1, while 80,000 give 0
    // and so the clock time at which the entry was made.
    const auto days = static_cast<std::int64_t>(GameTime::DateTimeNow().SecondsSince(created) / kDay);
    return days ? FormatText(TextOf("DIC_PLAYER_DETAIL_LAST_LOGIN_DAY"), days) : FormatText("{0:HH:mm}", created);
}

// ---- Setting up. A cell shows another entry at any time, so each one sets all of it.

void UIGuildHistoryCell::Setup(const Entry& entry, bool isEnigma) {
    entry_ = entry;
    isEnigma_ = isEnigma;
    // This comes before the check for null because OnFrame would otherwise go on counting for a
    // row without an entry, and ShowRemainingTime reads the entry.
    isCounting_ = false;
    addDrawCell->SetActive(!entry);
    content->SetActive(entry != nullptr);
    if (!entry)
        return;
    const std::uint32_t type = entry->LogType;
    timeLabel->text = AgeText(entry->CreatedAt);
    commentLabel->text = TextOfEntry(*entry);
    // A finished duel is told by the replay part alone, so both the text and the member are
    // hidden.
    UIUtility::SetActive(commentLabel, type != Type::duel_battle_end);
    memberRoot->SetActive(type != Type::duel_battle_end);
    // A comment's group is nullopt, which equals no index, so all its icons go off.
    for (std::size_t i = 0; i < groupIcons.size(); ++i)
        groupIcons[i].SetActive(GroupOf(type) == i);
    ShowMember();
    changeButton->SetActive(type == Type::comment && IsOwn() && !isEnigma);  // that board takes no changes
    deleteButton->SetActive(type == Type::comment && MayDelete());
    colosseumButton->SetActive(type == Type::duel || type == Type::norwendbattle);
    // Types other than duel get the words for joining, which are seen only for norwendbattle, as
    // the button is hidden for the rest.
    buttonLabel->text = TextOf(type == Type::duel ? "DIC_FRIEND_CELL_BUTTON_BATTLE" : "DIC_KVB_MENU_ITEM_TAB_JOIN");
    itemPresentRoot->SetActive(type == Type::item_request);
    if (type == Type::item_request)
        ShowRequest();
    const bool hasReplay = type == Type::duel_battle_end || type == Type::replay_share;
    UIUtility::SetActive(uiGuildHistoryReplayCell, hasReplay);
    // The data decides which replay is filled in, and Replay goes first if an entry holds both.
    if (entry->Replay)
        uiGuildHistoryReplayCell->Show(*entry->Replay);
    else if (entry->ShareReplay)
        uiGuildHistoryReplayCell->Show(*entry->ShareReplay);
}

void UIGuildHistoryCell::ShowMember() {
    // An account that is no longer in the guild gives no member: the name becomes "----", the rank
    // stays empty and the level is 0.
    const auto member = GuildModel::Get().GetGuildMember(entry_->AccountId);
    const bool hasGone = entry_->LogType == Type::member_leave || entry_->LogType == Type::expulsion;
    leftIcon->SetActive(entry_->LogType == Type::member_leave);
    expelledIcon->SetActive(entry_->LogType == Type::expulsion);
    // After leaving or expulsion no leader is passed, even if the account is found in the guild
    // again, since leftIcon or expelledIcon tells what has happened.
    ShowLeader(*memberIcon, member && !hasGone ? member->LeaderCharacterData : nullptr, member ? member->Level : 0,
               entry_->AccountId);
    const bool isDuel = entry_->LogType == Type::duel_battle_end;  // which shows both who have fought
    memberNameLabel->text = isDuel ? "" : member ? member->Name : "----";
    memberRankLabel->text = member && !isDuel ? GuildModel::GetRankName(member->AuthLevel) : "";
}
bool UIGuildHistoryCell::IsOwn() const {
    return entry_->AccountId == UserInfoModel::Get().AccountId;
}
bool UIGuildHistoryCell::MayDelete() const {
    const auto self = GuildModel::Get().SelfGuildMemberInfo();
    // Maintainers may remove what others have written; without member data for the player, only
    // his own entries pass.
    return IsOwn() || (self && self->IsMaintainer());
}

// ---- What somebody asks for

void UIGuildHistoryCell::ShowRequest() {
    constexpr double kHour = 3600;
    const auto hours = GameSettings::Get<std::uint32_t>("GUILD_ITEM_REQUEST_WAIT_HOUR", 0, "0");
    // The end is reckoned from the entry's creation and kept in the entry, where ShowRemainingTime
    // reads it, so it must be set before that call. A setting of 8 hours adds 8 * 3600 = 28,800
    // seconds.
    entry_->itemRequestCoolTime = entry_->CreatedAt.AddSeconds(hours * kHour);
    haveItemNumLabel->text = AmountText(ItemInventoryModel::Get().GetPossessionCount(entry_->ItemRequest.item_code));
    isCounting_ = ShowRemainingTime();
}
void UIGuildHistoryCell::OnFrame() {
    constexpr float kInterval = 0.5f;
    // The pause runs down even while nothing is counted, so after a long rest the first refresh
    // comes on the next frame, and later ones about every half second.
    pause_ -= Time::Delta();
    if (!isCounting_ || pause_ > 0)
        return;
    pause_ = kInterval;
    isCounting_ = ShowRemainingTime();
}
// False once nobody can give any more.
bool UIGuildHistoryCell::ShowRemainingTime() {
    constexpr int kMinute = 60;
    // The clamp keeps the value within what an int can hold and turns a time already past into 0.
    // For 7,500 seconds the label gets 7500 / 60 / 60 = 2 hours and 125 % 60 = 5 minutes.
    const auto left = static_cast<int>(
        std::clamp(GuildModel::Get().GetRemainingItemRequestTime(entry_->itemRequestCoolTime), 0.0, 1e6));
    const auto& request = entry_->ItemRequest;
    // A request ends in two ways: its time runs out or the full amount has been given.
    const bool isOpen = left >= 1 && request.now_count < request.request_count;
    presentTimeLabel->text =
        left >= 1 ? FormatText(TextOf("DIC_CMN_REMAINING_TIME_HM"), left / kMinute / kMinute, left / kMinute % kMinute)
                  : TextOf("DIC_FIELDKEYBIND_KEYCODE_NONE");
    // The reasons are tried in this order, so a player's own request that has ended is called over
    // and not his own. Possession is read anew at each refresh, so the button follows what the
    // player holds.
    WhyGrey::EnableButton(itemPresentButton,
                          isOpen && !IsOwn() && ItemInventoryModel::Get().GetPossessionCount(request.item_code) > 0,
                          !isOpen   ? "DIC_WHY_REQUEST_OVER"
                          : IsOwn() ? "DIC_WHY_OWN_REQUEST"
                                    : "DIC_WHY_OWN_NONE");
    return isOpen;
}
void UIGuildHistoryCell::OnClickItemOrder() {
    const auto request = entry_->ItemRequest;
    const auto item = ItemTableHelper::GetItemData(request.item_code);
    // The second check also protects the subtraction below, which is unsigned: with 10 asked for
    // and 7 given, 3 remain, but a count above the request would wrap round to a huge number.
    if (!item || request.now_count >= request.request_count)
        return;
    using Window = UIGuildItemSupportDetailWindow;
    const Callback<> onSent{this, [this] { onGive(itemPresentButton->GetObject()); }};
    // The window takes copies of the request and the id, so it keeps to this entry even if the
    // cell is set up with another.
    WindowManager::CreateAndOpen<Window>([=, id = entry_->HistoryId](Window& window) {
        window.SetUpPresent(item, request.request_count - request.now_count, id, onSent);
    });
}

// ---- Other buttons

void UIGuildHistoryCell::OnClickChange() {
    // The raw keyword is handed over, not the analysed text that the label shows, so the player
    // edits what was stored.
    UIGuildHistoryCommentDialog::Change(entry_->HistoryId, KeywordOf(*entry_, 0));
}
void UIGuildHistoryCell::OnClickDelete() {
    // The id and the board are copied now because the answer comes later, when the cell may
    // already show another entry.
    const auto send = [id = entry_->HistoryId, isEnigma = isEnigma_] { GuildModel::DeleteComment(isEnigma, id); };
    CommonDialogManager::Open_OkCancel(TextOf("DIC_GUILD_DIALOG_HISTORY_DELETE_CONFIRM"), {this, send});
}
void UIGuildHistoryCell::OnClickGuildColosseum() {
    const std::string text = KeywordOf(*entry_, 0);
    // This type joins an existing room by game code and key, so the colosseum check further down
    // doesn't apply to it.
    if (entry_->LogType == Type::norwendbattle) {
        const auto invitation = GuildBattleInvitation::Read(text);
        return ChatLinks::AskJoinRoom(invitation.gameCode, invitation.roomKey);
    }
    // The check is made only while there is a FieldManager; without one the window opens directly.
    if (FieldManager::GetInstance() && !SelfPlayerFieldData::CanPlayColosseum())
        return CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUM_CAN_NOT_START"));
    using Window = UIGuildColosseumMenuWindow;
    // The invitation is read here, before the window is set up, and supplies the map and season,
    // while the opponent is the account that made the entry.
    WindowManager::CreateAndOpen<Window>(
        [account = entry_->AccountId, invitation = GuildDuelInvitation::Read(text)](Window& window) {
            window.initialize(account, invitation.mapId, invitation.seasonId);
        });
}
