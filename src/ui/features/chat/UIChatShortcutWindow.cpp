/*
 * Sends the player's ready words at a touch, or opens a second window where he adds words to a
 * link. The choice window first checks whether the link may be sent at all, and closes itself once
 * the next window is asked for; a refusal leaves it open. The link windows take the text from
 * Text, put the link before it and pass both to Say. Everything goes out through the chat window,
 * and without that nothing is sent.
 */
#include "UIChatShortcutWindow.h"

#include "core/settings/Config.h"
#include "core/settings/NorwendPlayerPrefs.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "field/scene/FieldScene.h"
#include "masterdata/TextOf.h"
#include "masterdata/WarpPointData.h"
#include "masterdata/lookups/Maps.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "models/party/FieldPartyModel.h"
#include "protocol/enum_chattype.h"
#include "ui/features/chat/UIChatWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_chattype;

COMPONENT(UIChatShortcutWindow);
COMPONENT(UIChatShortcutLocationWindow);
COMPONENT(UIChatShortcutFieldPartyRecruitWindow);
COMPONENT(UIChatShortcutGuildRecruitWindow);

static constexpr std::string_view kSaveRecruitMessage = "SAVE_GUILD_RECRUIT";

static auto ChatWindow() {
    return WindowManager::GetWindow<UIChatWindow>();
}

// ---- The choice

void UIChatShortcutWindow::SetUp() {
    words_ = Config::GetGameConfig().ChatShortcutWordSetting.Value().ShortcutWords;
    // Rows carry the place in words_, not their own number. If the second of three words is
    // inactive, the rows carry 0 and 2, and SendShortcutWord finds the right word with either.
    std::vector<std::size_t> active;
    for (std::size_t i = 0; i < words_.size(); ++i)
        if (words_[i].Active)
            active.push_back(i);
    rows_.Show(*wordListTable, baseChatShortcutWordCell, active,
               [this](UIChatShortcutWordCell& cell, std::size_t index) {
                   cell.SetUp(index, words_[index].Message, true, {this, &UIChatShortcutWindow::SendShortcutWord});
               });
}
void UIChatShortcutWindow::SendShortcutWord(std::size_t index) {
    if (const auto chat = ChatWindow())
        chat->OnSubmitChat(words_[index].Message);
    Close();
}

// The post that he stands at, else the first one of his block.
static Ptr<const NorwendData::WarpPointData> WarpPointHere() {
    const auto field = FieldManager::GetInstance();
    // The search needs the player's own object for his position; without a field or that object,
    // the area and block of the user data decide.
    if (field && field->Self)
        if (const auto near = field->Norwends->GetNearNorwendPost(field->Self->GetObject().Position()))
            return near;
    const auto& user = UserInfoModel::Get();
    for (const auto& point : WarpPointTableHelper::WarpPointDataByWorldAreaCode(user.MasterAreaCode()))
        if (point->areaBlockId == user.MasterAreaBlock)
            return point;
    // No post in his block either: the caller tells the player and opens nothing.
    return nullptr;
}
void UIChatShortcutWindow::SendShortcutLocation() {
    // Having no field scene is refused with the same words as a battle.
    if (!FieldScene::GetInstance() || ChatLinks::IsInBattle())
        return ChatLinks::Tell("DIC_CMN_FUNCTION_DEINE_IN_BATTLE");
    const auto warpPoint = WarpPointHere();
    if (!warpPoint)
        return ChatLinks::Tell("DIC_CHAT_ATTACHPOST_ERROR");
    WindowManager::CreateAndOpen<UIChatShortcutLocationWindow>(
        [warpPoint](UIChatShortcutLocationWindow& window) { window.SetUp(warpPoint); });
    Close();
}
void UIChatShortcutWindow::SendShortcutFieldPartyRecruit() {
    const auto& model = FieldPartyModel::Get();
    if (ChatLinks::IsInBattle())
        return ChatLinks::Tell("DIC_CMN_FUNCTION_DEINE_IN_BATTLE");
    // Asked before the tests below, which read the party's data. Instead of a plain refusal the
    // player is offered the party window, and this one stays open behind the question.
    if (!model.isJoiningParty())
        return CommonDialogManager::Open_OkCancel(
            TextOf("DIC_FIELD_PARTY_DIALOG_NOT_JOIN_CREATE"),
            +[] { WindowManager::CreateAndOpen(WindowIndex::FieldPartyWindow); }, {}, true);
    if (!model.IsLeader())
        return ChatLinks::Tell("DIC_CHAT_PT_RECRUIT_ERROR_4");
    if (!model.fieldPartyInfo->IsPublicParty())
        return ChatLinks::Tell("DIC_CHAT_PT_RECRUIT_ERROR_5");
    if (model.GetFieldPartyMemberCount() >= FieldPartyModel::FieldPartyMaxMembersCount())
        return ChatLinks::Tell("DIC_FIELD_PARTY_DIALOG_MEMBER_IS_FULL");
    WindowManager::CreateAndOpen<UIChatShortcutFieldPartyRecruitWindow>(
        [](UIChatShortcutFieldPartyRecruitWindow& window) { window.Setup(); });
    Close();
}
void UIChatShortcutWindow::SendShortcutGuildMemberRecruit() {
    const auto& model = GuildModel::Get();
    const auto self = model.SelfGuildMemberInfo();
    if (ChatLinks::IsInBattle())
        return ChatLinks::Tell("DIC_CMN_FUNCTION_DEINE_IN_BATTLE");
    // A player without member data gets the same answer as a member who is no maintainer.
    if (!self || !self->IsMaintainer())
        return ChatLinks::Tell("DIC_CHAT_GUILD_RECRUIT_ERROR_2");
    if (model.CheckMemberFull())
        return ChatLinks::Tell("DIC_GUILD_DIALOG_MEMBER_IS_FULL");
    WindowManager::CreateAndOpen<UIChatShortcutGuildRecruitWindow>(
        [](UIChatShortcutGuildRecruitWindow& window) { window.Setup(); });
    Close();
}

// ---- A link and a few words

std::string ChatLinkWindow::Text(const char* missing) const {
    // The text is tested after cleaning, so input of which nothing remains counts as missing. The
    // callers take the empty result as a sign to stop and stay open.
    const std::string text = UIChatInput::CleanText(*input);
    if (text.empty())
        ChatLinks::Tell(missing);
    return text;
}
void ChatLinkWindow::Say(const std::string& message, std::optional<std::uint32_t> type) {
    // Without a type the choice of where it goes is left to the chat window.
    if (const auto chat = ChatWindow())
        chat->OnSubmitChat(message, type);
}

void UIChatShortcutLocationWindow::SetUp(Ptr<const NorwendData::WarpPointData> warpPoint) {
    // OnClickSendButton reads this without a test, so SetUp must come first, with a post that
    // exists.
    currentWarpPointData = warpPoint;
    input->SetValue("", false);
    areaNameLabel->text = FormatText(TextOf("DIC_CHAT_ATTACHPOST_CURRENT_LOCATION_FORMAT"), warpPoint->name.Str());
}
void UIChatShortcutLocationWindow::OnClickSendButton() {
    const std::string text = Text("DIC_CHAT_ATTACHPOST_ERROR_3");
    if (text.empty())
        return;
    // A post may name another to be linked in its place; then both the id and the name in the link
    // are of that one, while the label still shows the first.
    const auto instead = WarpPointTableHelper::Get(currentWarpPointData->insteadWarpPointId);
    const auto& warpPoint = instead ? *instead : *currentWarpPointData;
    const ChatMarkup::Location here{UserInfoModel::Get().MasterAreaCode(), warpPoint.id};
    Say(ChatMarkup::GetLocationInputKey(here, warpPoint.name.Str()) + text);
    Close();
}

void UIChatShortcutFieldPartyRecruitWindow::Setup() {
    input->SetValue("", false);
}
void UIChatShortcutFieldPartyRecruitWindow::OnClickSendButton() {
    const std::string text = Text("DIC_CHAT_PT_RECRUIT_ERROR_3");
    const auto party = FieldPartyModel::Get().fieldPartyInfo;
    const auto chat = ChatWindow();
    if (text.empty())
        return;
    // The party may be gone since the window was opened; then nothing is sent, but the window
    // still closes. The chat is needed here itself, for its selected category.
    if (party && chat) {
        const bool isInGuild = chat->SelectedCategoryType() == UIChatWindow::CategoryType::GUILD;
        // With the guild category selected the call goes out without a type, otherwise as shut.
        // The notice after it goes to the party either way.
        Say(ChatMarkup::GetFieldPartyRecruitInputKey(party->PartyId, party->PartyPurposeType, party->PartyMoodType) +
                text,
            isInGuild ? std::optional<std::uint32_t>() : enum_chattype::shut);
        Say(TextOf("DIC_FIELD_PARTY_RECUITED_MSG"), enum_chattype::party);
    }
    Close();
}

void UIChatShortcutGuildRecruitWindow::Setup() {
    // Unlike the other two, this window starts with the text that was last sent from it.
    input->SetValue(NorwendPlayerPrefs::GetString(kSaveRecruitMessage), false);
}
void UIChatShortcutGuildRecruitWindow::OnClickSendButton() {
    const std::string text = Text("DIC_CHAT_GUILD_RECRUIT_ERROR");
    const auto guild = GuildModel::Get().GuildInfo;
    if (text.empty())
        return;
    // Kept before the guild is looked at, so the words are there next time even if there is no
    // guild to send them for.
    NorwendPlayerPrefs::SetString(kSaveRecruitMessage, text);
    if (guild) {
        Say(ChatMarkup::GetGuildMemberRecruitInputKey(guild->GuildId, guild->GuildName) + text);
        Say(TextOf("DIC_GUILD_MEMBER_RECRUITED_GUILD_MSG"), enum_chattype::guild);
    }
    Close();
}
