#include "UIGuildHistory.h"

#include <algorithm>

#include "UIGuildHistoryCommentDialog.h"
#include "UIGuildWindow.h"
#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Toggle.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "models/ResultTexts.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_guild_history_type.h"
#include "protocol/enum_guild_log_type.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIGuildHistory);

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using Type = enum_guild_log_type;

// ---- What is asked for

void UIGuildHistory::OnShown() {
    Follow(GuildModel::Get().OnUpdateGuildHistoryDict, &Me::SetHistoryInfo);
    if (!NetworkManager::ExistSender())
        return;
    auto& answers = NetworkManager::GetInstance()->GetReceiver();
    Follow(answers.A2C_request_guild_comment_result, &Me::OnChanged);
    Follow(answers.A2C_response_guild_history_delete, &Me::OnChanged);
    Follow(answers.A2C_response_enigma_board_add, &Me::OnChanged);
    Follow(answers.A2C_response_enigma_board_delete, &Me::OnChanged);
    Follow(answers.A2C_guild_response_item, &Me::OnAsked);
    Follow(answers.A2C_guild_response_item_assign, &Me::OnGiven);
}
void UIGuildHistory::Setup(ListType listType) {
    currentListType = listType;
    pageCount = 1;
    UIUtility::SetActive(writeButton, listType != ListType::notify);
    isEnigmaComment = false;
    RefleshFilterButton();
    Request();
}
void UIGuildHistory::SetupEnigma() {
    currentListType = ListType::comment;
    pageCount = 1;
    isEnigmaComment = true;
    RefleshFilterButton();
    Request();
}
void UIGuildHistory::Request() {
    GuildModel::RequestHistory(isEnigmaComment);
}
void UIGuildHistory::OnChanged(std::uint32_t result) {
    if (!TellRefusal(result))
        Request();
}

// The player has asked the guild for something; the window in which he did tells a refusal.
void UIGuildHistory::OnAsked(std::uint32_t result) {
    if (!result)
        Request();
}

// ---- Filters: each group has a bit, and comments pass them all

enum Filter : std::int32_t { kHistory = 1, kDuel = 2, kItem = 4 };

// 0 for what is never shown.
static std::int32_t FilterOf(const GuildHistoryInfo& entry) {
    switch (entry.LogType) {
        case Type::comment:
            return -1;
        case Type::duel:  // one's own can't be answered
            return entry.AccountId == UserInfoModel::Get().AccountId ? 0 : kDuel;
        case Type::duel_battle_end:
            return entry.Replay ? kDuel : 0;
        case Type::replay_share:
            return entry.ShareReplay ? kDuel : 0;
        case Type::norwendbattle:
            return kDuel;
        case Type::item_request:
            return kItem;
        default:
            return entry.LogType == Type::duel_end || entry.LogType > Type::norwendbattle ? 0 : kHistory;
    }
}

void UIGuildHistory::RefleshFilterButton() {
    const std::int32_t chosen = GuildModel::Get().HistoryTypeFilter;
    for (std::size_t i = 0; i < filters.size(); ++i)
        filters[i].Set(i ? chosen >> (i - 1) & 1 : !chosen, false);
    SetHistoryInfo();
}
void UIGuildHistory::OnClickFilter() {
    auto& chosen = GuildModel::Get().HistoryTypeFilter;
    for (std::size_t i = 0; i < filters.size(); ++i)
        if (Toggle::current == &filters[i])
            chosen = i ? chosen ^ 1 << (i - 1) : 0;
    RefleshFilterButton();
}

// ---- The list

std::vector<UIGuildHistory::Entry> UIGuildHistory::Wanted() const {
    const auto& model = GuildModel::Get();
    const auto& all = isEnigmaComment                        ? model.EnigmaCommentHistoryDict
                      : currentListType == ListType::comment ? model.GuildCommentHistoryDict
                      : currentListType == ListType::notify  ? model.GuildNotifyHistoryDict
                                                             : model.GuildHistoryDict;
    std::vector<Entry> wanted;
    for (const auto& [id, entry] : all) {
        const std::int32_t filter = FilterOf(*entry);
        if (filter && (!model.HistoryTypeFilter || filter & model.HistoryTypeFilter))
            wanted.push_back(entry);
    }
    return wanted;
}

void UIGuildHistory::SetHistoryInfo() {
    if (!GuildModel::Get().IsBelongingGuild())
        return;
    MarkAsRead();
    auto rows = Wanted();
    UIUtility::SetActive(emptyLabel, rows.empty());
    const std::size_t most = GameSettingsHelper::GuildOneDrawHistoryListNum() * pageCount;
    isAddDraw = rows.size() > most;
    const std::size_t before = std::exchange(shown_, std::min(rows.size(), most));
    if (isAddDraw)
        rows.erase(rows.begin(), rows.end() - static_cast<std::ptrdiff_t>(most));
    if (isAddDraw)
        rows.insert(rows.begin(), nullptr);
    const std::size_t count = rows.size();
    rows_.Show(
        *uiTable, baseUIGuildHistoryCell, std::move(rows),
        [this](UIGuildHistoryCell& cell, const Entry& entry) {
            cell.onGive = {this, &Me::OnGive};
            cell.Setup(entry, isEnigmaComment);
        },
        false);
    if (pageCount == 1)
        rows_.Focus(count);  // the newest one
    else if (std::exchange(hasTurned_, false))
        rows_.Focus(shown_ - std::min(before, shown_), true);  // which was the first until now
    if (const auto window = UIGuildWindow::GetInstance(); window && contributed_)
        window->CreateContributeEffect(contributed_, contributed_, *effectPosRoot, *effectPosRoot);
    contributed_ = 0;
}
void UIGuildHistory::OnFrame() {
    if (!isAddDraw || !beginning_.IsReached(*scrollBar, true))
        return;
    ++pageCount;
    hasTurned_ = true;
    SetHistoryInfo();
}

// ---- What the player has seen. The menu's badge asks for the date, the tabs' ones for the two halves.

void UIGuildHistory::MarkAsRead() const {
    auto& model = GuildModel::Get();
    const auto window = UIGuildWindow::GetInstance();
    if (isEnigmaComment || !window)
        return;
    constexpr std::uint64_t kSecond = 1000;
    const auto now = static_cast<std::uint64_t>(Norwend::GameTime::Now().ConvertToServerTime());
    const auto lastOf = [](const GuildModel::History& entries) {
        std::uint64_t last = 0;
        for (const auto& [id, entry] : entries)
            last = std::max(last, entry->CreatedAtRoot * kSecond);
        return last;
    };
    if (currentListType != ListType::notify)
        model.CheckedGuildCommentLogDate = now;
    if (currentListType != ListType::comment)
        model.CheckedGuildNotifyLogDate = now;
    const bool hasComments = model.CheckedGuildCommentLogDate < lastOf(model.GuildCommentHistoryDict);
    const bool hasNotices = model.CheckedGuildNotifyLogDate < lastOf(model.GuildNotifyHistoryDict);
    window->SetBbsBadge(hasComments);
    window->SetHistoryBadge(hasNotices);
    auto& date = Config::GetGameConfig().CheckedGuildLogDate;
    if (!hasComments && !hasNotices && ParseNumber<std::uint64_t>(date.value()).value_or(0) < now / kSecond)
        date.SetValue(std::to_string(now / kSecond));
}

// ---- Writing and giving

void UIGuildHistory::OnClickCommentCreate() {
    UIGuildHistoryCommentDialog::Write(isEnigmaComment);
}
void UIGuildHistory::OnGive(const SceneObject& button) {
    if (effectPosRoot)  // in the middle of the list, where its words have room
        effectPosRoot->SetPosition({GetObject().Position().x, button.Position().y, button.Position().z});
}
// The list shows everything then, with what has been given.
void UIGuildHistory::OnGiven(std::uint32_t result, std::uint32_t contribute) {
    CommonDialogManager::Open_Ok(
        TextOf(result ? "DIC_GUILD_ITEM_DETAIL_PRESENT_MASSAGE_NG" : "DIC_GUILD_ITEM_DETAIL_PRESENT_MASSAGE_OK"));
    contributed_ = result || !effectPosRoot ? 0 : contribute;
    currentListType = ListType::all;
    Request();
}
