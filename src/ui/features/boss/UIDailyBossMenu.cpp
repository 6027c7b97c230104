/*
 * Runs one menu for daily, weekly and legendary bosses and for challenges. SetUp finds the
 * schedule, hides the page and asks the server; the answer reaches OnDailyData or OnLegendaryData,
 * and Show fills the page from DailyBossManager. boss_ is empty between SetUp and Show, so what
 * may run meanwhile has to check it. OnFrame counts the time down and starts over when it is up.
 * Daily and weekly battles start straight from here, a daily one after buying a try if need be;
 * the others go through Prepare to the window where the party gets ready.
 */
#include "UIDailyBossMenu.h"

#include <algorithm>

#include "DropItems.h"
#include "LegendaryBossPartyPreparationWindow.h"
#include "UIDailyBossRankingHistoryWindow.h"
#include "UIDailyBossRankingList.h"
#include "UIDailyBossRewardDetailWindow.h"
#include "UILegendaryBossRewardWindow.h"
#include "core/GameTime.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Until.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldSelf.h"
#include "masterdata/AreaBossClearRewardData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DailyBossData.h"
#include "masterdata/DailyBossScheduleData.h"
#include "masterdata/GameSettings.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/IconData.h"
#include "masterdata/LegendaryBossScheduleData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/QuestData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Bosses.h"
#include "masterdata/lookups/Items.h"
#include "models/Answer.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "models/map/ChannelModel.h"
#include "models/party/FieldPartyModel.h"
#include "models/quest/QuestModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/enum_bosschallenge_multiplay_mode.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_legendaryboss_team_member_status.h"
#include "protocol/enum_pointitem_type.h"
#include "protocol/enum_quest_category.h"
#include "protocol/quest_clear_type.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/formation/UITeamCells.h"
#include "ui/features/library/UICharacterLibraryDetailWindow.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/CommonPurchaseDialog.h"
#include "ui/windows/CommunicationWaiting.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UIDailyBossMenu);

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using Norwend::GameTime;

void UIDailyBossMenu::OpenFor(BossType type, BossDifficulty difficulty, std::uint32_t legendaryBossCode,
                              std::uint32_t mode) {
    const auto setUp = [=](UIDailyBossMenu& window) {
        window.SetMultiPlayButtonState(mode);
        window.SetUp(type, difficulty, legendaryBossCode);
    };
    WindowManager::CreateAndOpen<UIDailyBossMenu>(setUp);
}
void UIDailyBossMenu::Open() {
    if (const auto menu = WindowManager::GetWindow<UIGameMenu>())
        menu->ReplaceCurrentWindow(*this);
    rankingList->BeginWithPlayers();
    WindowBase::Open();
}
void UIDailyBossMenu::OnShown() {
    Follow(BattleFormationModel::GetBattleFormationModel().OnReceiveInfo, &Me::OnReceiveInfo);
    const auto bosses = DailyBossManager::GetInstance();
    if (!bosses)
        return;
    Follow(bosses->OnCompleteRcvDailyBossPlayerData, &Me::OnDailyData);
    Follow(bosses->OnCompleteRcvLegendaryBossPlayerData, &Me::OnLegendaryData);
    Follow(bosses->OnBattleStarted, &Me::OnClickClose);
    Follow(bosses->OnError, &Me::OnError);
}

// ---- The boss

std::optional<UIDailyBossMenu::Schedule> UIDailyBossMenu::CurrentSchedule() const {
    const std::uint32_t now = GameTime::UnixTimeNow();
    // The greatest possible time is its end: `now > endAt` in OnFrame can't come true, so a
    // challenge never runs out.
    if (IsChallenge())
        return Schedule{bossCode_, ~std::uint32_t{0}};  // it stays
    if (IsLegendary()) {
        const auto row = LegendaryBossTableHelper::GetCurrentScheduleData(now, bossCode_);
        return row ? std::optional(Schedule{bossCode_, row->endAt}) : std::nullopt;
    }
    // For daily and weekly bosses the kind is enough to find the row. The key is the code of that
    // row, not of the boss.
    const auto row = DailyBossTableHelper::GetCurrentScheduleData(now, type_);
    return row ? std::optional(Schedule{row->code, row->endAt}) : std::nullopt;
}
void UIDailyBossMenu::SetUp(BossType type, BossDifficulty difficulty, std::uint32_t legendaryBossCode) {
    type_ = type;
    difficulty_ = difficulty;
    // Must come before CurrentSchedule, which reads bossCode_. Code 0 keeps the boss from before,
    // and daily and weekly ones get their code in Show.
    if (!IsDaily() && legendaryBossCode)
        bossCode_ = legendaryBossCode;
    // Until Show has found the boss there is nothing to count down or edit, and the empty boss_
    // makes OnFrame, OnReceiveInfo and the team button return without doing anything.
    boss_.reset();
    content->SetActive(false);
    buttons->SetActive(false);
    const auto bosses = DailyBossManager::GetInstance();
    const auto schedule = CurrentSchedule();
    if (!schedule || !bosses)
        return GiveUp();
    schedule_ = *schedule;
    for (std::size_t i = 0; i < titles.size(); ++i)
        titles[i].SetActive(i == static_cast<std::size_t>(type));
    bosses->SetBossType(type);
    bosses->SetDifficulty(difficulty);
    // The request takes one bit for each inventory type, and the shift sets the one for stacks.
    ItemInventoryModel::Get().RequestItemInventory(1u << enum_inventory_type::stack);  // the hero points
    if (IsDaily())
        bosses->RequestDailyBossPlayerData(type);
    else
        bosses->RequestLegendaryBossPlayerData(bossCode_);
}
void UIDailyBossMenu::GiveUp() {
    WayBack::TurnAway(*this);
    CommonDialogManager::Open_Ok(TextOf("DIC_DAILYBOSS_ERROR_SCHEDULE"), {}, true);
}

// Reminders ask, too, and not always for this kind.
void UIDailyBossMenu::OnDailyData() {
    // With code 0 the kind can't be told, so it is let through; Show then gives up if no boss is
    // found for it.
    const std::uint32_t code = DailyBossManager::GetInstance()->CurrentBossCode;
    if (IsDaily() && (!code || DailyBossTableHelper::TypeOf(code) == type_))
        Show();
}
void UIDailyBossMenu::OnLegendaryData() {
    if (!IsDaily())
        Show();
}
// Null while the player has never met it.
static CharacterLibraryModel::Entry LibraryEntryOf(const BossInfo& boss) {
    // An entry with Rarity 0 counts as not met and gives null as well, as do a missing library and
    // a boss without a character.
    const auto library = CharacterLibraryManager::GetInstance();
    const auto entry = library && boss.character
                           ? library->LibraryModel.GetCharacterLibrary(boss.character->baseCharacterCode)
                           : nullptr;
    return entry && entry->Rarity ? entry : nullptr;
}
void UIDailyBossMenu::Show() {
    const auto& bosses = *DailyBossManager::GetInstance();
    if (const auto library = CharacterLibraryManager::GetInstance())
        library->UpdateCharacterLibrary();  // the boss may have become known by it
    // The manager's code replaces the window's own, and for daily and weekly bosses this is where
    // it comes from. The boss, the team and the rewards are looked up by it, so it goes first.
    bossCode_ = bosses.CurrentBossCode;
    damagePoint_ = bosses.CurrentDamagePoint;
    boss_ = BossInfo::Find(type_, bossCode_, difficulty_);
    if (!boss_)
        return GiveUp();
    ShowBoss();
    ShowScore();
    ShowDeck();
    teamEditButton->SetActive(IsDaily());
    rankingHistoryButton->SetActive(IsDaily());
    buttonLibrary->GetObject().SetActive(type_ == BossType::Daily || IsLegendary());
    for (const auto* part : {&timePart, &scorePart, &rewardButton})
        (*part)->SetActive(!IsChallenge());
    // Who leads the party or goes alone picks one of the mode buttons for a challenge. A member
    // who doesn't lead gets the plain battle button instead, since the leader's mode counts.
    const bool choosesParty = IsChallenge() && IsFreeToChoose();
    partyBossPreparationContainer->SetActive(choosesParty);
    battleButton->GetObject().SetActive(!choosesParty);
    rankingList->GetObject().SetActive(!IsChallenge());
    areaBossRewardObject->SetActive(IsChallenge());
    ShowDrops();
    battleButtonLabel->text = TextOf(IsDaily() ? "DIC_DAILYBOSSMENU_BUTTON_START" : "DIC_LEGENDARYBOSS_BUTTON_START");
    WhyGrey::EnableButton(battleButton, CanFight(), "DIC_WHY_BOSS_NO_TRIES");
    rankingList->Show({.type = type_, .key = schedule_.key});
    content->SetActive(true);
    buttons->SetActive(true);
    // Fills in the points, the library button and the time left at once, so they don't show old
    // values until the next frame.
    OnFrame();
}
void UIDailyBossMenu::ShowBoss() {
    characterNameLabel->text = boss_->name;
    characterDescriptionLabel->text = boss_->description;
    const auto& character = boss_->character;
    const auto person = character ? character->personData : nullptr;
    elementIcon->GetObject().SetActive(static_cast<bool>(character));
    bossIcon->GetObject().SetActive(person && person->icon);
    if (character)
        elementIcon->SetAttribute(static_cast<int>(character->attribute));
    if (person && person->icon) {
        NorwendData::IconData picture = *person->icon;
        picture.type = GameSettingsHelper::DailyBossIconType();
        bossIcon->Set(picture);
    }
}
void UIDailyBossMenu::ShowScore() {
    const std::uint32_t tries = DailyBossManager::GetInstance()->CurrentTryCount;
    challengedIcon->SetActive(type_ == BossType::Daily && tries);
    damagePointtTitleLabel->text =
        TextOf(IsLegendary() ? "DIC_LEGENDARYBOSS_DAMAGEPOINT" : "DIC_DAILYBOSSMENU_DAMAGEPOINT");
    // A daily or weekly boss with no try yet shows the text for no points, but after one try even
    // 0 is shown as a number. A legendary one shows its number in any case.
    damagePointLabel->text = IsLegendary() || tries ? FormatText(TextOf("DIC_DAILYBOSSMENU_SCORE_FORMAT"), damagePoint_)
                                                    : TextOf("DIC_DAILYBOSSMENU_NO_POINT");
}
void UIDailyBossMenu::ShowPoints() {
    using Point = enum_pointitem_type;
    const auto& inventory = ItemInventoryModel::Get();
    heroPointBarObj->SetActive(!IsLegendary());
    legendaryHeroPointBarObj->SetActive(IsLegendary());
    heroPointLabel->text = AmountText(inventory.GetPossessionPoint(Point::trial));
    legendaryHeroPointLabel->text = AmountText(inventory.GetPossessionPoint(Point::legendary));
}
// What a challenge brings: once, and each time.
void UIDailyBossMenu::ShowDrops() {
    DropItems rewards;
    for (const auto& item : AreaBossClearRewardTableHelper::GetAllItems(bossCode_))
        rewards.Add(item.itemCode);
    rewards.ShowIn(areaBossRewardIcons);
    DropItems(boss_->battle).ShowIn(areaBossDropRewardIcons);
}
bool UIDailyBossMenu::CanFight() const {
    const auto& bosses = *DailyBossManager::GetInstance();
    const auto data = bosses.CurrentDailyBossData;
    // The limit holds for daily bosses alone and includes the tries that could still be bought:
    // with tryLimit 3 and tryLimitExtra 2 the button is on after 4 tries and grey after 5. Without
    // data a daily boss can't be fought.
    return type_ != BossType::Daily || (data && bosses.CurrentTryCount < data->tryLimit + data->tryLimitExtra);
}

// The last second still belongs to it.
void UIDailyBossMenu::OnFrame() {
    constexpr std::uint32_t kMinute = 60, kHour = 3600, kDay = 24 * kHour;
    if (!boss_)
        return;
    const std::uint32_t now = GameTime::UnixTimeNow();
    if (now > schedule_.endAt)
        return SetUpAgain();
    // Asked anew in each frame, so that points and a library entry that arrive later show up
    // without an event of their own.
    ShowPoints();
    WhyGrey::EnableButton(buttonLibrary, static_cast<bool>(LibraryEntryOf(*boss_)), "DIC_WHY_BOSS_NOT_MET");
    // Can't wrap below zero, since the check above has let `now` through only up to endAt.
    const std::uint32_t left = schedule_.endAt - now;
    // The largest unit that fits is shown, rounded down: 90000 seconds are 1 day, 86399 are 23
    // hours, and 59 stay seconds.
    remainingTimeLabel->text = left >= kDay      ? FormatText(TextOf("DIC_DAILYBOSSMENU_DAYS"), left / kDay)
                               : left >= kHour   ? FormatText(TextOf("DIC_DAILYBOSSMENU_HOURS"), left / kHour)
                               : left >= kMinute ? FormatText(TextOf("DIC_DAILYBOSSMENU_MINUTES"), left / kMinute)
                                                 : FormatText(TextOf("DIC_DAILYBOSSMENU_SECONDS"), left);
}

// ---- The team. Who has none for this boss yet takes the one that he walks with.

void UIDailyBossMenu::ShowDeck() {
    const auto deck = DailyBossManager::GetInstance()->GetFormationData(bossCode_);
    // With no valid team the player's own is asked for. OnReceiveInfo saves it through SetupDeck,
    // which then calls ShowDeck again.
    if (!deck || !deck->IsValid())
        return BattleFormationModel::GetBattleFormationModel().RequestInfo();
    myDeckNameLabel->text = DailyBossManager::GetDeckName(boss_->name);
    formation->Show(*deck);
}
void UIDailyBossMenu::SetupDeck(const Formation& formation) {
    const auto team = formation.GetActiveFormation();
    if (!team || !boss_)
        return;
    DailyBossManager::GetInstance()->SaveFormationData(bossCode_, boss_->name, *team);
    ShowDeck();
}
void UIDailyBossMenu::OnReceiveInfo(const Shared<Formation>& formation) {
    const auto bosses = DailyBossManager::GetInstance();
    const auto deck = bosses && boss_ ? bosses->GetFormationData(bossCode_) : std::nullopt;
    // News of the formation may also come after a team has been saved for this boss. A valid one
    // is not overwritten.
    if (formation && boss_ && !(deck && deck->IsValid()))
        SetupDeck(*formation);
}
void UIDailyBossMenu::OnClickTeamEditButton() {
    const auto deck = DailyBossManager::GetInstance()->GetFormationData(bossCode_);
    if (!deck || !boss_ || !boss_->battle)
        return;
    DailyBossManager::GetInstance()->BeginEditing(bossCode_, boss_->name);
    const auto formation = Shared<Formation>::Make(DailyBossManager::PlayerPrefsFormationToBattleFormation(*deck));
    // No boss code goes along: the team button is shown for daily and weekly bosses, and those are
    // found by their schedule. The values are copied because this window closes below.
    const auto comeBack = [type = type_, difficulty = difficulty_] { OpenFor(type, difficulty); };
    WindowManager::ShowCharacterWindow([=, name = boss_->name, battle = boss_->battle](CharacterWindow& window) {
        window.teams->ShowDailyBossFormation(formation, name, battle);
        window.ActionOnClose = WayBack::To({&window, comeBack});
    });
    Close();
}

// ---- The battle. The window closes once the server leads into it.

void UIDailyBossMenu::OnClickBattleStartButton() {
    // Off at once against a second click. Prepare and BuyTry turn it on again when nothing comes
    // of it.
    UIUtility::EnableButton(battleButton, false);
    // Weekly bosses count as daily in IsDaily, which is why the second branch sorts them out. They
    // start without a look at the tries.
    if (!IsDaily())
        Start(Prepare(enum_bosschallenge_multiplay_mode::none));
    else if (type_ == BossType::Weekly)
        BattleStart();
    else
        DailyBossBattleStart();
}
void UIDailyBossMenu::BattleStart() {
    const auto bosses = DailyBossManager::GetInstance();
    // The manager may have been given another boss since Show, for instance by a reminder. Then
    // the page is loaded anew rather than starting a battle that isn't the one shown. The same
    // goes for a missing team.
    if (bosses->CurrentBossCode != bossCode_ || !bosses->GetFormationData(bossCode_))
        return SetUpAgain();
    bosses->BattleStart();
}
void UIDailyBossMenu::OnError(const std::string& message) {
    CommonDialogManager::Open_Ok(message, {}, true);
    SetUpAgain();
}

static std::optional<std::uint32_t> OwnChannel() {  // by which the server knows it; none: it hasn't told
    const auto& channels = ChannelModel::Get();
    for (const auto& channel : channels.ChannelList)
        if (channel.ChannelNo == channels.CurrentChannel)
            return channel.channelDetailStructs.instanceid;
    return {};
}
void UIDailyBossMenu::DailyBossBattleStart() {
    const auto bosses = DailyBossManager::GetInstance();
    // Without a known channel there is nowhere to enter again, so the battle is tried in the usual
    // way even after the day has ended.
    if (HasDayEnded() && OwnChannel())
        CommonDialogManager::Open_Ok(TextOf("DIC_KVB_ROOM_BATTLE_START_ERROR_SCHEDULE"), &EnterChannelAnew);
    else if (bosses->CurrentTryCount < OrEmpty(bosses->CurrentDailyBossData).tryLimit + bosses->CurrentExtraTryLimit)
        BattleStart();
    else
        BuyTry();
}
// Since the player came here. His quest for today's boss would still be that of yesterday.
bool UIDailyBossMenu::HasDayEnded() {
    // The first quest of that kind without a subCategory decides. A LimitTime of 0 is no end at
    // all, and at the very second of LimitTime the day is over.
    for (const auto& quest : QuestModel::Get().GetInfoByCategories({enum_quest_category::daily}))
        if (quest->ClearType() == quest_clear_type::play_dailyboss && !quest->QuestData->subCategory)
            return quest->LimitTime && GameTime::UnixTimeNow() >= quest->LimitTime;
    return false;
}
void UIDailyBossMenu::EnterChannelAnew() {
    if (const auto channel = OwnChannel())
        ChannelModel::Get().RequestChannelMove(*channel);
}
void UIDailyBossMenu::BuyTry() {
    const auto& bosses = *DailyBossManager::GetInstance();
    const auto& data = OrEmpty(bosses.CurrentDailyBossData);
    // `left` is what remains with all extra tries included: tryLimit 3 and tryLimitExtra 2 with 4
    // made leave 1. It can't wrap below zero as long as CanFight has let the player through.
    const std::uint32_t price = GameSettings::Get<std::uint32_t>("DIRECTBUY_SHOPCODE_DAILYBOSS_EXTRACOUNT", 1, "0"),
                        stones = ItemInventoryModel::Get().GetStoneCount(),
                        left = data.tryLimit + data.tryLimitExtra - bosses.CurrentTryCount;
    // Undoes the switching off in OnClickBattleStartButton, both when stones are short and when
    // the purchase is called off.
    const auto stay = [this] { WhyGrey::EnableButton(battleButton, CanFight(), "DIC_WHY_BOSS_NO_TRIES"); };
    if (stones < price) {
        CommonDialogManager::Open_StoneCharge(FormatText(TextOf("DIC_CMN_STONE_NOT_ENOUGH_FORMAT"), stones, price), {},
                                              {}, true);
        return stay();
    }
    const auto setUp = [=, this](CommonPurchaseDialog& dialog) {
        const auto buy = [] { DailyBossManager::GetInstance()->RequestAddTryLimit(); };
        dialog.CommmonStoneSetUp(price, LayerUtility::GuiFront, {this, buy}, {this, stay},
                                 FormatText(TextOf("DIC_DAILYBOSSMENU_REMATCH_CONFIRM"), left));
    };
    WindowManager::CreateAndOpen<CommonPurchaseDialog>({this, setUp});
}

// ---- Legends are fought with a party, which gets ready first. Its leader chooses the boss; the server wants to know
// how strong everybody is.

bool UIDailyBossMenu::IsFreeToChoose() {
    // Who is in no party decides for himself, like a leader.
    const auto& party = FieldPartyModel::Get();
    return !party.isJoiningParty() || party.IsLeader();
}
bool UIDailyBossMenu::IsLeaderWaiting() const {
    const auto& bosses = *DailyBossManager::GetInstance();
    const auto& party = FieldPartyModel::Get().fieldPartyInfo;
    // The leader's entry decides: he must be waiting, and for the very boss and difficulty on this
    // page. Without a party, or with no entry of its leader, the answer is no.
    for (const auto& member : bosses.LegendaryBossTeamInfoList)
        if (party && member.accountid == party->LeaderId)
            return member.status == enum_legendaryboss_team_member_status::ready_wait &&
                   bosses.CurrentPartySelectedBossCode == bossCode_ &&
                   bosses.CurrentPartySelectedDifficulty == difficulty_;
    return false;
}
void UIDailyBossMenu::SetMultiPlayButtonState(std::uint32_t mode) {
    // Button i belongs to mode i + 1. Mode 2 leaves the second one on and greys the others; mode 0
    // leaves all of them on.
    for (std::uint32_t i = 0; i < multiPlayButtons.size(); ++i)
        WhyGrey::EnableButton(multiPlayButtons.Get(i), !mode || mode == i + 1, "DIC_WHY_BOSS_OTHER_MODE");
}
void UIDailyBossMenu::OnClickBattleStartSolo() {
    ChallengeWith(enum_bosschallenge_multiplay_mode::solo);
}
void UIDailyBossMenu::OnClickBattleStartDuo() {
    ChallengeWith(enum_bosschallenge_multiplay_mode::duo);
}
void UIDailyBossMenu::OnClickBattleStartTrio() {
    ChallengeWith(enum_bosschallenge_multiplay_mode::multi);
}
// Each mode has the number of its players.
void UIDailyBossMenu::ChallengeWith(std::uint32_t mode) {
    // A party may be smaller than the mode but not larger: three members can't choose mode 2,
    // while one may choose 3.
    if (FieldPartyModel::Get().GetFieldPartyMemberCount() > mode)
        CommonDialogManager::Open_Ok(TextOf("DIC_PARTYBOSS_ERROR_OVER_LIMIT_MEMBER"));
    else
        Start(Prepare(mode));
}
Routine UIDailyBossMenu::Prepare(std::uint32_t mode) {
    constexpr double kPatience = 5;
    CommunicationWaiting::Hold wait;
    wait.Begin();
    const auto power = SendFor(&DispatcherClient::A2C_response_update_battlepower, [](SenderClient&) {
        if (const auto field = FieldManager::GetInstance())
            field->SelfPlayer->UpdateBattlePower();
    });
    // Goes on after five seconds even if no answer has come, so a lost answer doesn't hold the
    // player here. With the second wait below it is about ten at most.
    co_await Until([&] { return power.Heard(); }, kPatience);
    // IsLeaderWaiting reads the team list, so a member who doesn't lead has it refreshed first.
    if (!IsFreeToChoose()) {
        const auto team = SendFor<kNoResult>(&DispatcherClient::A2C_response_legendaryboss_teamdata, [](SenderClient&) {
            DailyBossManager::GetInstance()->RequestLegendaryBossTeamData();
        });
        co_await Until([&] { return team.Heard(); }, kPatience);
    }
    wait.End();
    // Asked anew after the waits, because the party may have changed meanwhile. A member takes the
    // mode that the manager holds for the party, not the one passed in.
    if (IsFreeToChoose() || IsLeaderWaiting()) {
        LegendaryBossPartyPreparationWindow::OpenFor(
            bossCode_, difficulty_, IsFreeToChoose() ? mode : DailyBossManager::GetInstance()->CurrentPartyBossType);
        Close();
    } else {
        CommonDialogManager::Open_Ok(TextOf("DIC_LEGENDARYBOSS_ERROR_CANT_PREPARATION"), {}, true);
        // The window stays open in this case, so the button that the click switched off comes
        // back.
        UIUtility::EnableButton(battleButton, true);
    }
}

// ---- Other windows

void UIDailyBossMenu::OnClickLibraryButton() {
    using Library = UICharacterLibraryDetailWindow;
    const auto entry = boss_ ? LibraryEntryOf(*boss_) : nullptr;
    if (!entry)
        return;
    WindowManager::CreateAndOpen<Library>(
        [entry](Library& window) {
            window.SetUp(entry, 0);
            window.ToggleToTab(Library::Tab::Attribute);
        },
        WindowIndex::DailyBossMenu);
}
void UIDailyBossMenu::OnClickPointShopButton() {
    constexpr std::uint32_t kHeroes = 45, kLegends = 52;  // categories of the shop
    UIShopWindow::OpenShopWindow(
        IsLegendary() ? GameSettingsHelper::LegendaryHeroShopCode() : GameSettingsHelper::HeroShopCode(),
        IsLegendary() ? kLegends : kHeroes, {}, {this, &Me::SetUpAgain});
}
void UIDailyBossMenu::OnClickRewardButton() {
    // Challenges have no branch here, since Show hides the reward button for them.
    if (IsLegendary())
        UILegendaryBossRewardWindow::OpenFor(bossCode_, damagePoint_);
    else
        UIDailyBossRewardDetailWindow::OpenFor(bossCode_, type_, damagePoint_);
}
void UIDailyBossMenu::OnClickRankingHistoryButton() {
    using History = UIDailyBossRankingHistoryWindow;
    WindowManager::CreateAndOpen<History>([](History& window) { window.Setup(); });
}
void UIDailyBossMenu::OpenPage(UIWebViewUrlType page) {
    const auto comeBack = [this](UIWebViewWindow& window) {
        // What the player does on the page may change what the menu shows, so it is set up again
        // once the page is closed.
        window.ActionOnClosed = {this, [this](WindowBase&) { SetUpAgain(); }};
    };
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(page), {this, comeBack});
}
