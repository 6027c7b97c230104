#include "UIBPRankingWindow.h"

#include <algorithm>

#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldSelf.h"
#include "masterdata/CharacterData.h"
#include "masterdata/LibraryData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Guilds.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/character/UISelectCharacterStyle.h"
#include "ui/features/library/UICharacterLibraryWindow.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIButtonExtentions.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIBPRankingCell);
COMPONENT(UIBPRankingWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Manager = BPRankingManager;
using Kind = Manager::RankingType;
using Category = Manager::RankingCategory;

static constexpr Kind kKinds[] = {Kind::Solo, Kind::Guild, Kind::Friend, Kind::Character};  // of the tabs
static constexpr Category kCategories[] = {Category::Total, Category::Team, Category::Character};

// ---- A place

void UIBPRankingCell::Initialize(const Place& place, const Color& labelColor, const Callback<const Place&>& onClick) {
    place_ = place;
    onClick_ = onClick;
    UIButtonExtentions::LetReact(*this, static_cast<bool>(onClick));
    rankLabel->text = FormatText(TextOf("DIC_BPRANKING_POSITION_FORMAT"), place.Rank);
    nameLabel->text = place.Name;
    bpLabel->text = AmountText(place.Bp);
    UIUtility::SetLabelText(detailLabel, place.CharacterName);
    GuildModel::SetupGuildFlagAndName(guildFlagIcon, guildLabel,
                                      place.GuildName.empty() ? nullptr : GuildFlagTableHelper::Get(place.GuildFlagId),
                                      place.GuildName);
    for (Label* label : {rankLabel.Get(), nameLabel.Get(), guildLabel.Get(), bpLabel.Get()})
        label->color = labelColor;
}

// ---- The window

void UIBPRankingWindow::OnShown() {
    if (!Manager::GetInstance()) {  // it stays from now on
        Manager::SetInstance(Shared<Manager>::Make());
        Manager::GetInstance()->InitializeManager();
    }
    auto& manager = *Manager::GetInstance();
    Follow(manager.OnCompleteRcvAllUserRankingData, &Me::OnRanking<Kind::Solo, &Manager::AllBPRankingInventoryList>);
    Follow(manager.OnCompleteRcvGuildRankingData, &Me::OnRanking<Kind::Guild, &Manager::GuildBPRankingInventoryList>);
    Follow(manager.OnCompleteRcvFriendRankingData,
           &Me::OnRanking<Kind::Friend, &Manager::FriendBPRankingInventoryList>);
    Follow(manager.OnCompleteRcvOwnRankingData, &Me::RcvBPOwnRankingData);
    Follow(manager.OnCompleteRcvCharacterRankingData, &Me::OnCompleteRcvCharacterRankingData);
}
void UIBPRankingWindow::SetUp() {
    kind_ = kKinds[0];
    category_ = kCategories[0];
    ShowTab(tabs, 0);
    ShowTab(categories, 0);
    FieldSelf::ReportPowers();
    ShowKind();
}
void UIBPRankingWindow::OnClickClose() {
    Close();
    OpenPreviousWindow();
}
void UIBPRankingWindow::OnClickHelp() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::BPRankingHelp),
                                {this, [this](UIWebViewWindow& page) {
                                     page.ActionOnClosed = {this, [this](WindowBase&) { SetUp(); }};
                                 }});
}

// ---- Whom it ranks, and by what

void UIBPRankingWindow::OnClickTab() {
    if (const auto tab = ChosenTab<std::size_t>(tabs)) {
        kind_ = kKinds[*tab];
        ShowKind();
    }
}
void UIBPRankingWindow::OnClickButton() {
    if (const auto category = ChosenTab<std::size_t>(categories)) {
        category_ = kCategories[*category];
        RequestRanking();
    }
}
void UIBPRankingWindow::ShowKind() {
    const bool isCharacter = kind_ == Kind::Character;
    characterSelectUIObjects->SetActive(isCharacter);
    bpSelectUIObjects->SetActive(!isCharacter);
    ownRankRoot->SetActive(!isCharacter);  // nobody tells whose the places with one character are
    if (!isCharacter)
        return RequestRanking();
    ShowCharacterRanking();
}
void UIBPRankingWindow::RequestRanking() {
    constexpr std::uint32_t kBegin = 1, kEnd = 100;
    SetupRanking({});
    UIUtility::SetActive(noRankDataLabel, false);  // nobody knows yet
    DrawOwnRankingLabel(0);
    if (kind_ == Kind::Guild) {
        Manager::RequestRanking(category_, kind_, GuildModel::Get().GetGuildMemberIds());
    } else if (kind_ == Kind::Friend) {
        auto ids = FriendModel::Get().GetFriendIdList();
        if (!ids.empty())
            ids.push_back(UserInfoModel::Get().AccountId);
        Manager::RequestRanking(category_, kind_, ids);
    } else {
        Manager::RequestRanking(category_, kind_, kBegin, kEnd);
        Manager::RequestOwnRanking(category_);
    }
}

// ---- Answers. Those to earlier questions are passed over.

template <Kind kind, Manager::Ranking Manager::*rows>
void UIBPRankingWindow::OnRanking() {
    const auto& manager = *Manager::GetInstance();
    if (kind != kind_ || manager.AnsweredCategory != category_)
        return;
    const auto& places = manager.*rows;
    SetupRanking(places);
    const auto own = std::find_if(places.begin(), places.end(),
                                  [](const Place& one) { return one.AccountId == UserInfoModel::Get().AccountId; });
    if (kind != Kind::Solo)
        DrawOwnRankingLabel(own == places.end() ? 0 : own->Rank);
}
void UIBPRankingWindow::RcvBPOwnRankingData() {
    const auto& manager = *Manager::GetInstance();
    const auto own = manager.OwnRank();
    if (kind_ == Kind::Solo && manager.AnsweredCategory == category_)
        DrawOwnRankingLabel(own ? own->Rank : 0);
}
void UIBPRankingWindow::OnCompleteRcvCharacterRankingData(std::uint32_t baseCode) {
    if (baseCode != characterBaseCode_)
        return;
    if (const auto character = CharacterTableHelper::GetBaseCharacterData(baseCode))
        RankingNameLabel->text = FormatText(TextOf("DIC_BPRANKING_CHARACTER_RANKING"), character->name.Str());
    isCharacterAnswered_ = true;
    if (kind_ == Kind::Character)
        ShowCharacterRanking();
}
void UIBPRankingWindow::ShowCharacterRanking() {
    SetupRanking(isCharacterAnswered_ ? Manager::GetInstance()->CharacterBPRankingInventoryList : Manager::Ranking{});
}

void UIBPRankingWindow::SetupRanking(const Manager::Ranking& places) {
    UIUtility::SetActive(noRankDataLabel, places.empty());
    noRankDataLabel->text = kind_ == Kind::Guild && !GuildModel::Get().IsBelongingGuild()
                                ? "The members of your guild are ranked here. You're in none yet."
                            : kind_ == Kind::Character && !characterBaseCode_
                                ? "Choose a hero to see who has the strongest."
                                : "Nobody's ranked here yet.";
    rows_.Show(*tableView, InventoryCell, places, [this](UIBPRankingCell& cell, const Place& place) {
        const bool isOwn = place.AccountId && place.AccountId == UserInfoModel::Get().AccountId;
        cell.Initialize(
            place, isOwn ? RankingLabelHighlightColor : RankingLabelDefaultColor,
            kind_ == Kind::Character ? Callback<const Place&>(this, &Me::OpenCharacter) : Callback<const Place&>());
    });
}
void UIBPRankingWindow::DrawOwnRankingLabel(std::uint32_t rank) {
    myRankLabel->text =
        rank ? FormatText(TextOf("DIC_BPRANKING_MYRANK_FORMAT"), rank) : TextOf("DIC_BPRANKING_NO_POINT");
}

// ---- The best with one character

void UIBPRankingWindow::OnClickSelectCharacter() {
    using Library = UICharacterLibraryWindow;
    const auto choose = [this](Library& library) {
        for (const ObjectOrNull part :
             {ObjectOrNull(library.fieldAvatarUseDeckLeaderRoot), ObjectOrNull(library.fieldServantRoot),
              ObjectOrNull(library.tabBeast), ObjectOrNull(library.tabVIP), ObjectOrNull(library.tabMaterial),
              ObjectOrNull(library.tabEquipment), ObjectOrNull(library.tabBoss), ObjectOrNull(library.tabCard)})
            UIUtility::SetActive(part, false);
        UIUtility::SetActive(library.tabHero, true);
        library.OnTapCell.Clear();
        library.OnTapCell.Add(this, &Me::OnChooseCharacter);
        library.ActionOnClosed = {&library, [](WindowBase& closed) { closed.ClearAction(); }};
        library.ShouldForceLight = library.ShouldExclusionUnplayable = true;
        library.Setup(Library::LibraryCategory::Hero);
    };
    WindowManager::CreateAndOpen<Library>({this, choose});
}
// Of somebody with several styles the player chooses one.
void UIBPRankingWindow::OnChooseCharacter(const LibraryEntry& entry) {
    const std::uint64_t baseCode = entry->LibraryData->code;
    const std::uint64_t original = OrEmpty(CharacterTableHelper::GetBaseCharacterData(baseCode)).originalBaseCode;
    if (!CharacterTableHelper::IsShowStyleIcon(original))
        return RequestCharacterRanking(baseCode);
    const auto onStyle = [this](const LibraryEntry& style) {
        if (style)
            RequestCharacterRanking(style->LibraryData->code);
    };
    UISelectCharacterStyle::AskInLibrary(*this, original, {this, onStyle});
}
void UIBPRankingWindow::RequestCharacterRanking(std::uint64_t baseCode) {
    characterBaseCode_ = baseCode;
    isCharacterAnswered_ = false;
    SetupRanking({});
    RankingNameLabel->text = TextOf("DIC_BPRANKING_CHARACTER_RANKING_NO_CHARACTER");
    Manager::RequestCharacterRanking(baseCode);
    WindowManager::Close(WindowIndex::CharacterLibraryWindow);
}

// Shows it until the player comes back to the ranking.
void UIBPRankingWindow::OpenCharacter(const Place& place) {
    const auto character = Shared<CharacterInventoryInfo>::Make(place.BpCharacterData);
    WindowManager::ShowCharacterWindow(
        {this, [=, this](CharacterWindow& window) {
             window.lists->SetupCharacterRanking(character);
             characterButtons_.Want({CharacterWindowPart::HideFilterButton, CharacterWindowPart::HideSortButton});
             window.ToggleToStatsTab();
             window.ActionOnClose = {this, [this](WindowBase&) { characterButtons_.End(); }};
             window.ActionOnClose += WayBack::To(+[] { WindowManager::Open(WindowIndex::BPRankingWindow); });
         }});
    Close();
}
