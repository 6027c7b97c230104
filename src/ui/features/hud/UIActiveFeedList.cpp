#include "UIActiveFeedList.h"

#include <algorithm>

#include "core/FrameBudget.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "field/managers/LocalPushManager.h"
#include "field/managers/RaidManager.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Offers.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/guide/BeginnerMissionProgressModel.h"
#include "models/login/UserFlagModel.h"
#include "models/map/AutoMoveModel.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "models/quest/QuestModel.h"
#include "protocol/enum_feed_type.h"
#include "protocol/quest_list_flag.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/colosseum/UIColosseumPopupMenuWindow.h"
#include "ui/features/hud/FieldNotice.h"
#include "ui/features/hud/UIActiveQuestFeed.h"
#include "ui/features/hud/UIActiveRaidFeed.h"
#include "ui/features/hud/UIBannerManager.h"
#include "ui/features/hud/UIDuelBannerManager.h"
#include "ui/features/hud/UIFieldMarks.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/ListPlace.h"
#include "ui/windows/FreeRoom.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Type = Norwend::Network::mission_protocol::enum_feed_type;

COMPONENT(UIActiveFeedList);

// Each battle makes the field's menu anew. A newcomer who has had a look at the rest sees the field again behind it.
void UIActiveFeedList::OnWake() {
    if (BeginnerMissionProgressModel::IsChallengingBeginnerMission())
        FeedModel::Get().IsRestShown = false;
    SetFeedButtonSprite();
}
void UIActiveFeedList::OnShown() {
    auto& model = FeedModel::Get();
    UpdateCheckFeedTimer = 0;  // raids are there once the server has answered
    model.Refresh();
    OnUpdateAllFeedInfo(model.FeedBaseInfos);
    Follow(model.OnUpdateFeedInfo, &UIActiveFeedList::OnUpdateAllFeedInfo);
    Follow(model.OnUpdateSelectedAutoFeed, &UIActiveFeedList::UpdateSelectedFeed);
    Follow(QuestModel::Get().OnUpdateAchievedQuest, &UIActiveFeedList::UpdateGetBountyFeed);
    Follow(AutoMoveModel::Get().OnAutoMoveStart, &UIActiveFeedList::OnAutoMoveStart);
    Follow(AutoMoveModel::Get().OnAutoMoveStop, &UIActiveFeedList::OnAutoMoveStop);
    Follow(Config::GetGameConfig().IsSmallFieldMenu.OnChange, &UIActiveFeedList::OnMenuSize);
    if (const auto windows = WindowManager::GetInstance()) {
        Follow(windows->OnFieldMenuOpen, &UIActiveFeedList::OnFieldMenuOpen);
        Follow(windows->OnFieldMenuClose, &UIActiveFeedList::OnFieldMenuClose);
    }
    ShowAutoButtonEffect(!WindowManager::IsWanted(FieldMenuPart::HideFieldUIElements));
}
// ---- All of it

void UIActiveFeedList::UpdateAllFeedInfo() {
    auto& model = FeedModel::Get();
    OnUpdateAllFeedInfo(model.FeedBaseInfos);
}
void UIActiveFeedList::OnUpdateAllFeedInfo(const Feeds& feeds) {
    createRoutine.Stop();
    if (!IsShown())
        return;  // it is built when it is shown
    if (std::exchange(isntStart, false))
        SetUpBanners();
    BeginAnew();
    MakeRaidFeed(feeds);
    ShowBanners();
    createRoutine = Start(Build(ListFeeds(feeds)));
}
// An entry that is listed again keeps its cell, and the others stay until the list is whole: a finger that is on its
// way to a button never meets the ground instead.
void UIActiveFeedList::BeginAnew() {
    activeRaidFeedManager->Clear();
    if (!AutoMoveModel::Get().IsAutoMoving())
        AutoBtnCancel();
    for (const auto& cell : std::exchange(activeFeedCells, {}))
        if (cell)
            former_.emplace_back(cell->GetObject());
    for (const auto& cell : std::exchange(emptyCells_, {}))
        former_.push_back(cell);
    rest_.clear();
}
void UIActiveFeedList::RemoveFormer() {
    for (const auto& cell : std::exchange(former_, {}))
        if (cell) {
            cell->SetActive(false);
            cell->Destroy();
        }
}

Routine UIActiveFeedList::Build(std::vector<ListedFeed> feeds) {
    FrameBudget budget;
    bool isWarRewardWaiting = false;
    for (const ListedFeed& feed : feeds) {
        AddActiveFeedCell(feed);
        isWarRewardWaiting |= feed.Record && (feed.Record->FeedType == Type::info_war_round_result ||
                                              feed.Record->FeedType == Type::info_war_season_result);
        if (budget.IsSpent()) {
            co_await NextFrame();
            budget = FrameBudget();
        }
    }
    RemoveFormer();
    ShowRest();
    SelectMoving();
    if (auto* scroll = activeFeedGrid->Find<ScrollView>())
        ListPlace::StartUnlessSeen(*scroll);
    const auto tell = [isWarRewardWaiting](UIColosseumPopupMenuWindow& hub) { hub.SetupWarReward(isWarRewardWaiting); };
    WindowManager::PerformedToWindow<UIColosseumPopupMenuWindow>(WindowIndex::ColosseumPopupMenuWindow, tell);
}

Template<UIActiveFeed>& UIActiveFeedList::TemplateOf(const UIActiveFeed::Record& record) {
    if (std::dynamic_pointer_cast<FeedQuestInfo>(record))
        return record->FeedType == Type::active_main ? uiActiveMainFeed : uiActiveQuestFeed;
    return std::dynamic_pointer_cast<FeedTimeFacilityBaseInfo>(record) ? uiActiveTimerFeed : uiActiveSimpleFeed;
}

// The phone reminds the player of nothing that he sees here.
static void TellPhone(const FeedTimeFacilityBaseInfo& job) {
    const auto phone = LocalPushManager::GetInstance();
    if (!phone)
        return;
    const std::uint64_t now = Norwend::GameTime::Now().ConvertToServerTime(), end = job.FeedTimerInfo.ExpiredAt;
    const auto seconds = static_cast<std::uint32_t>((end - std::min(now, end)) / 1000);
    const bool isRunning = !job.FeedTimerInfo.IsCompleted;
    if (job.FeedType == Type::equip_product)
        phone->SetCreateWeapon(isRunning, seconds);
    else if (job.FeedType == Type::educate_character)
        phone->SetExperience(isRunning, seconds);
    else
        phone->SetNorwendUp(isRunning, seconds);
}

void UIActiveFeedList::PlaceLast(SceneObject& cell) {
    cell.SetSiblingIndex(static_cast<int>(activeFeedCells.size() + emptyCells_.size()));
}
UIActiveFeed* UIActiveFeedList::FormerCellOf(const UIActiveFeed::Record& record) {
    for (auto& object : former_) {
        auto* cell = object ? object->Find<UIActiveFeed>() : nullptr;
        const auto before = cell ? cell->BaseInfo : nullptr;
        if (!before || before->FeedType != record->FeedType || before->Code != record->Code ||
            before->Serial != record->Serial)
            continue;
        object = nullptr;
        return cell;
    }
    return nullptr;
}
UIActiveFeed& UIActiveFeedList::MakeCell(const UIActiveFeed::Record& record) {
    auto& cell = TemplateOf(record).Copy(*activeFeedGrid);
    cell.OnActiveFeedButton.Add(this, &UIActiveFeedList::OnClickActiveFeedButton);
    cell.OnClickBackGroundButton.Add(this, &UIActiveFeedList::OnClickBackGroundButton);
    FeedOpenAction.Add(&cell, &UIActiveFeed::BackGroundAnimation);
    return cell;
}
void UIActiveFeedList::AddActiveFeedCell(const ListedFeed& feed) {
    if (!feed.Record) {
        auto& empty = uiActiveFeedQuestEmpty.Copy(*activeFeedGrid);
        PlaceLast(empty.GetObject());
        empty.Set(feed.EmptyType);
        empty.SetFeedOpenState(State());
        FeedOpenAction.Add(&empty, &UIActiveFeed::BackGroundAnimation);
        emptyCells_.emplace_back(&empty.GetObject());
        if (feed.EmptyType != Type::active_quest)
            AddToRest(empty.GetObject());
        return;
    }
    auto* former = FormerCellOf(feed.Record);
    auto& cell = former ? *former : MakeCell(feed.Record);
    PlaceLast(cell.GetObject());
    cell.Setup(feed.Record);
    cell.SetFeedOpenState(State());
    activeFeedCells.emplace_back(&cell);
    const auto job = std::dynamic_pointer_cast<FeedTimeFacilityBaseInfo>(feed.Record);
    if (job)
        TellPhone(*job);
    if (job || feed.Record->FeedType == Type::active_mission || feed.Record->FeedType == Type::active_daily)
        AddToRest(cell.GetObject());
}

// ---- What he needs only now and then

static constexpr float kNewsTime = 30;  // seconds

void UIActiveFeedList::AddToRest(SceneObject& cell) {
    rest_.emplace_back(&cell);
    cell.SetActive(FeedModel::Get().IsRestShown);
}
static bool IsDone(const UIActiveFeed& cell) {
    using State = Norwend::Network::mission_protocol::quest_list_flag;
    if (const auto* quest = dynamic_cast<const UIActiveQuestFeed*>(&cell))
        return quest->Quest() && quest->Quest()->Stateflag() == State::get_bounty;
    const auto job = std::dynamic_pointer_cast<FeedTimeFacilityBaseInfo>(cell.BaseInfo);
    if (job)  // nobody counts while it is out of sight
        job->FeedTimerInfo.CheckComplite(Norwend::GameTime::Now().ConvertToServerTime());
    return job && job->FeedTimerInfo.IsCompleted;
}
// Beside other rows a banner is one, however many events take turns in it.
std::size_t UIActiveFeedList::CountRest() const {
    std::size_t count = rest_.size();
    for (const auto& [group, banner] : bannerGroups_)
        if (banner->IsActive() && banner->IsBelow(*bannerGrid))
            count += rest_.empty() ? banner->Get<UIActiveFeedBannerBase>().Count() : 1;
    return count;
}
void UIActiveFeedList::ShowRest() {
    const bool isRestShown = FeedModel::Get().IsRestShown;
    for (auto& cell : rest_)
        if (cell)
            cell->SetActive(isRestShown);
    bannerGrid->SetActive(isRestShown);
    PlaceNews();
    shownCount_ = CountRest();
    restButton->SetActive(shownCount_ > 0);
    const char* text = !rest_.empty()     ? "DIC_QUEST_ACTIVE_FEED_MORE"
                       : shownCount_ == 1 ? "DIC_QUEST_ACTIVE_FEED_EVENT"
                                          : "DIC_QUEST_ACTIVE_FEED_EVENTS";
    restCountLabel->text = FormatText(TextOf(text), shownCount_);
    moreWords->SetActive(!isRestShown);
    lessWords->SetActive(isRestShown);
    sizeButton->SetActive(isRestShown || FeedModel::Get().FeedOpenState != FeedModel::eFeedOpenState::Open);
    const SceneObject& raids = activeRaidFeedManager->GetObject();
    const bool isUrgent = (raids.IsActive() && raids.IsBelow(*bannerGrid)) ||
                          std::any_of(rest_.begin(), rest_.end(), [](const auto& object) {
                              const auto* cell = object ? object->template Find<UIActiveFeed>() : nullptr;
                              return cell && cell->BaseInfo && IsDone(*cell);
                          });
    restNotificationControler->SetVisible(isUrgent && !isRestShown);
}
void UIActiveFeedList::OnClickRest() {
    FeedModel::Get().IsRestShown ^= true;
    CountNews(kNewsTime);
    ShowRest();
    MakeRoom();
}
void UIActiveFeedList::GiveWay() {
    if (FeedModel::Get().IsRestShown && givesWayTo && givesWayTo->IsActiveInHierarchy() &&
        FreeRoom::Overlap(FreeRoom::PlaceOf(restButton->Get<RectWidget>()),
                          FreeRoom::PlaceOf(givesWayTo->Get<RectWidget>())))
        OnClickRest();
}

// ---- Banners, in the order of their groups. Each is there by a condition of its own.

void UIActiveFeedList::SetUpBanners() {
    const auto setUp = [this](UIActiveFeedBannerBase& banner, const char* key, const char* otherwise) {
        banner.Setup(*this);
        banner.GetObject().SetActive(false);
        Place({GameSettings::Get<std::uint32_t>(key, 0, otherwise), true}, banner.GetObject());
    };
    setUp(*duelBannerManager, "BANNER_GROUP_ID_DUEL", "20");
    setUp(*activeRaidFeedManager, "BANNER_GROUP_ID_RAID", "30");
    setUp(*localSpecialWeatherBanner, "BANNER_GROUP_ID_SPECIALWEATHER", "40");
    setUp(*localNorwendBattleBanner, "BANNER_GROUP_ID_NORWENDBATTLE", "50");
}
void UIActiveFeedList::Place(const BannerGroup& group, SceneObject& banners) {
    bannerGroups_.emplace(group, banners);
    SortBanners();
}
void UIActiveFeedList::SortBanners() {
    int index = 0;
    for (const auto& [_, placed] : bannerGroups_)
        if (placed->IsBelow(*bannerGrid))
            placed->SetSiblingIndex(index++);
}

static bool CanSpecialWeatherFeed() {
    return TutorialManager::IsTutorialEnd(UserFlagKey::IndexTutorialWarpPoint) &&
           UserFlagModel::GetCategory(UserFlagKey::CategorySnario)
                   ->GetValue(UserFlagKey::IndexSinarioNewStoryStarted) == 0;
}
void UIActiveFeedList::ShowBanners() {
    for (const std::uint32_t id : InfoBannerTableHelper::GroupIdList())
        if (const BannerGroup group{id, false}; !bannerGroups_.contains(group) && UIBannerManager::CanView(id)) {
            auto& events = eventBanner.Copy(*bannerGrid);
            events.Setup(*this, id);
            Place(group, events.GetObject());
        }
    duelBannerManager->ShowOpenDuels();
    localSpecialWeatherBanner->GetObject().SetActive(CanSpecialWeatherFeed() && UIBannerSpecialWeather::CanView());
    localNorwendBattleBanner->GetObject().SetActive(ConditionalExpressionTableHelper::HasCompany() &&
                                                    NorwendBattleModel::Get().IsNorwendBattleAvailable() &&
                                                    localNorwendBattleBanner->CanView());
}

// ---- What has just begun. One is seen at a time, the first of these.

std::array<SceneObject*, 3> UIActiveFeedList::LimitedBanners() const {
    return {&activeRaidFeedManager->GetObject(), &localNorwendBattleBanner->GetObject(),
            &localSpecialWeatherBanner->GetObject()};
}
void UIActiveFeedList::PlaceNews() {
    const auto& model = FeedModel::Get();
    const auto banners = LimitedBanners();
    const SceneObject* news = nullptr;
    for (std::size_t i = 0; i < banners.size() && !model.IsRestShown && !news; ++i)
        if (banners[i]->IsActive() && model.SecondsTold[i] < kNewsTime)
            news = banners[i];
    bool isMoved = false;
    for (SceneObject* banner : banners) {
        SceneObject& place = banner == news ? *newsGrid : *bannerGrid;
        if (banner->IsBelow(place))
            continue;
        banner->SetParent(place, false);
        isMoved = true;
    }
    newsGrid->SetActive(news);
    if (isMoved)
        SortBanners();
}
// He has had so much time to read what he sees.
void UIActiveFeedList::CountNews(float seconds) {
    auto& told = FeedModel::Get().SecondsTold;
    const auto banners = LimitedBanners();
    for (std::size_t i = 0; i < banners.size(); ++i)
        told[i] = banners[i]->IsActive() ? told[i] + (banners[i]->IsActiveInHierarchy() ? seconds : 0) : 0;
}

static bool CanRaid() {
    return ConditionalExpressionTableHelper::IsConditionalExpression(
               ConditionalExpressionTableHelper::CODE_VIEW_NORWEND) &&
           UserFlagModel::GetCategory(UserFlagKey::CategoryGameSetting)
                   ->GetBitValue(UserFlagKey::IndexGameSettingCanRaid) != 0;
}

// The effect with which a special raid appears is played once, before the list tells of it.
void UIActiveFeedList::MakeRaidFeed(const Feeds& feeds) {
    const auto first = [&feeds](std::uint32_t type) {
        const auto found = std::find_if(feeds.begin(), feeds.end(),
                                        [type](const auto& entry) { return entry.second->FeedType == type; });
        return found == feeds.end() ? nullptr : found->second;
    };
    const auto plain = first(Type::info_raid_appearance), doom = first(Type::info_doom_raid_appearance),
               event = first(Type::info_event_raid_appearance);
    auto& settings = Config::GetGameConfig();
    const auto raids = RaidManager::GetInstance();
    const bool canRaid = CanRaid();
    const auto follow = [&](const auto& raid, auto& status, bool RaidManager::*isViewed) {
        const bool isThere = raid && canRaid, isOver = plain && !raid;
        if (!isThere && !isOver)
            return;
        if (isOver || status.value() == 0)
            status.SetValue(isThere ? 1 : 0);
        if (raids)
            (*raids).*isViewed = isThere;
    };
    follow(doom, settings.SpecialRaidEffectStatus, &RaidManager::IsViewFeedDoom);
    follow(event, settings.EventRaidEffectStatus, &RaidManager::IsViewFeedEvent);
    if (!canRaid)
        return;
    const auto add = [this](const UIActiveFeed::Record& raid, Template<UIActiveRaidFeed>& banner) {
        if (!raid)
            return;
        auto& cell = banner.Copy(*activeRaidFeedManager->bannerRoot);
        cell.Setup(raid);
        cell.SetFeedOpenState(State());
        cell.OnClickBackGroundButton.Add(this, &UIActiveFeedList::OnClickBackGroundButton);
        FeedOpenAction.Add(&cell, &UIActiveFeed::BackGroundAnimation);
        activeRaidFeedManager->AddBanner(cell);
    };
    add(plain, uiActiveRaidBannerFeed);
    add(doom, uiActiveSpRaidBannerFeed);
    add(event, uiActiveEvRaidBannerFeed);
}

void UIActiveFeedList::OnFrame() {
    MakeRoomForBoss();
    GiveWay();
    if (CountRest() != shownCount_)  // some banners come later
        ShowRest();
    constexpr float CHECK_FEED_TIME = 3;
    if ((UpdateCheckFeedTimer += Time::Delta()) < CHECK_FEED_TIME)
        return;
    UpdateCheckFeedTimer = 0;
    if (isntStart)
        return;
    ShowBanners();
    if (!IsViewTaken())
        CountNews(CHECK_FEED_TIME);
    ShowRest();
}

// ---- Its size

UIActiveFeed::OpenState UIActiveFeedList::State() const {
    return makesRoom_ ? UIActiveFeed::OpenState::Close : FeedModel::Get().FeedOpenState;
}
void UIActiveFeedList::MakeRoomForBoss() {
    const auto marks = UIFieldMarks::GetInstance();
    const bool isBefore = marks && Display::IsUpright() && marks->IsBeforeRaidBoss();
    if (std::exchange(isBeforeBoss_, isBefore) != isBefore)
        MakeRoom();
}
// Whoever has opened the rest wants to read it.
void UIActiveFeedList::MakeRoom() {
    const bool makesRoom = isBeforeBoss_ && !FeedModel::Get().IsRestShown;
    if (std::exchange(makesRoom_, makesRoom) == makesRoom)
        return;
    if (State() == UIActiveFeed::OpenState::Middle)  // which is told to those that are open
        FeedOpenAction.Raise(UIActiveFeed::OpenState::Open);
    FeedOpenAction.Raise(State());
    SetFeedButtonSprite();
}
// In a small menu the texts are as small as anybody can read: there is no size between the list with all its texts and
// the one without.
UIActiveFeed::OpenState UIActiveFeedList::NextState() const {
    using Size = FeedModel::eFeedOpenState;
    const Size now = State();
    if (now == Size::Open && !Config::GetGameConfig().IsSmallFieldMenu.value())
        return Size::Middle;
    return now == Size::Close ? Size::Open : Size::Close;
}
void UIActiveFeedList::SetFeedButtonSprite() {
    const bool isClosed = State() == FeedModel::eFeedOpenState::Close;
    feedOpenCloseButton->spriteName = isClosed ? "feed_btn03" : "feed_btn01";
    static constexpr const char* kTexts[] = {"DIC_QUEST_ACTIVE_FEED_LARGER", "DIC_QUEST_ACTIVE_FEED_SMALLER",
                                             "DIC_QUEST_ACTIVE_FEED_SIGNS"};
    sizeLabel->text = TextOf(kTexts[static_cast<std::size_t>(NextState())]);
}
void UIActiveFeedList::OnClickActiveFeedOpenAndClose() {
    auto& model = FeedModel::Get();
    model.FeedOpenState = NextState();
    makesRoom_ = false;
    model.SaveFeedOpenState();
    FeedOpenAction.Raise(model.FeedOpenState);
    SetFeedButtonSprite();
    ShowRest();
}
void UIActiveFeedList::OnMenuSize() {
    FeedOpenAction.Raise(State());
    SetFeedButtonSprite();
}
