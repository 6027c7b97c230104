/*
 * Draws one followed quest in the HUD's feed list, and the entry that stands in for a kind of
 * quest when there is none. Both take their icon and their badge of waiting rewards from one
 * table, kPlaces. For a quest, control runs from Setup through Show to ShowButton and ShowGlow,
 * and model events come back in through OnUpdateQuestInfo, which redraws no more than has changed.
 * The state last drawn, the glow and the ring at the goal are kept between calls, while OnFrame
 * sees to what changes without an event. Setup may run again on the same entry, so its steps
 * replace what they set before.
 */
#include "UIActiveQuestFeed.h"

#include <algorithm>

#include "core/assets/ResourcesManager.h"
#include "core/constants/EffectID.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "masterdata/QuestData.h"
#include "masterdata/QuestRewardData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Quests.h"
#include "models/TheField.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/quest/QuestTexts.h"
#include "models/quest/QuestTransitions.h"
#include "protocol/enum_feed_type.h"
#include "protocol/enum_quest_category.h"
#include "protocol/quest_clear_type.h"
#include "protocol/quest_list_flag.h"
#include "ui/features/map/FieldMapMarks.h"
#include "ui/features/quest/UIQuestWindow.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UINorwendButtonEvent.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/MoveLineEffectController.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Category = Norwend::Network::mission_protocol::enum_quest_category;
using State = Norwend::Network::mission_protocol::quest_list_flag;
using Type = Norwend::Network::mission_protocol::enum_feed_type;

COMPONENT(UIQuestFeedPlace);
COMPONENT(UIActiveQuestFeed);
COMPONENT(UIActiveFeedQuestEmpty);

// ---- Categories

namespace {

// One row joins what an entry of this kind needs: the two keys it is found by, the categories its
// badge adds up, the model event that tells of new rewards, and the icon. The event is a pointer
// to a member, so the table can exist without a QuestModel.
struct Place {
    std::uint32_t feedType;
    std::uint32_t category;
    QuestModel::Categories counted;
    Event<const std::vector<Shared<QuestInfo>>&> QuestModel::*updated;
    const char* icon;
};
// The last row is also the fallback, so a new one belongs above it. A board quest, for example,
// matches no row by category and gets feed_quest_icon01, with a badge that counts board quests
// too. The story_quest row has feed type 0 and is meant to be found by category.
const Place kPlaces[] = {
    {Type::active_main,
     Category::main_quest,
     {Category::main_quest},
     &QuestModel::OnUpdateReceivableRewardMainQuest,
     "feed_quest_icon06"},
    {Type::active_mission,
     Category::mission,
     {Category::mission},
     &QuestModel::OnUpdateReceivableRewardMission,
     "feed_quest_icon02"},
    {Type::active_daily,
     Category::daily,
     {Category::daily},
     &QuestModel::OnUpdateReceivableRewardDaily,
     "feed_quest_icon03"},
    {0,
     Category::story_quest,
     {Category::sub_quest, Category::story_quest},
     &QuestModel::OnUpdateReceivableRewardQuest,
     "feed_quest_icon04"},
    {Type::active_quest,
     Category::sub_quest,
     {Category::sub_quest, Category::story_quest, Category::board},
     &QuestModel::OnUpdateReceivableRewardQuest,
     "feed_quest_icon01"},
};

// Searches by whichever key the caller names, feedType or category. It never fails: an unknown
// value gives the last row.
const Place& PlaceWhere(std::uint32_t Place::*member, std::uint32_t value) {
    const auto* found = std::find_if(std::begin(kPlaces), std::end(kPlaces),
                                     [=](const Place& place) { return place.*member == value; });
    return found == std::end(kPlaces) ? std::end(kPlaces)[-1] : *found;
}

}  // namespace

void UIQuestFeedPlace::ShowCategory(std::uint32_t category) {
    const Place& place = PlaceWhere(&Place::category, category);
    category_ = category;
    typeSprite->spriteName = place.icon;
    // An entry can be given another category, so the former subscription goes first; otherwise the
    // badge would answer to both events.
    rewards_.End();
    rewards_.Add(QuestModel::Get().*place.updated, this, &UIQuestFeedPlace::UpdateBadge);
    // The event tells of later changes, so the first number has to be fetched here, after
    // category_ is set.
    UpdateBadge();
}
// Counts afresh from the model instead of keeping a tally. With one side quest, one story quest
// and one board quest waiting to be rewarded, the sub_quest row shows 3 and the story_quest row 2.
void UIQuestFeedPlace::UpdateBadge() {
    const auto quests = QuestModel::Get().GetInfoByCategories(PlaceWhere(&Place::category, category_).counted);
    badgeCtrl->SetNumber(static_cast<int>(std::count_if(
        quests.begin(), quests.end(), [](const auto& quest) { return quest->Stateflag() == State::get_bounty; })));
}

// Types other than the three named, 0 among them, open the side quests.
void OpenQuestsOf(std::uint32_t feedType) {
    UIQuestWindow::OpenFor(feedType == Type::active_main      ? UIQuestWindow::CategoriesMainQuest
                           : feedType == Type::active_mission ? UIQuestWindow::CategoriesMission
                           : feedType == Type::active_daily   ? UIQuestWindow::CategoriesDaily
                                                              : UIQuestWindow::CategoriesSubQuest);
}

// ---- A quest

void UIActiveQuestFeed::Setup(const Record& record) {
    UIActiveFeed::Setup(record);
    const auto* feed = dynamic_cast<const FeedQuestInfo*>(record.get());
    // A record of another kind leaves quest_ null. Event and frame handlers can still run then,
    // which is why they test it before use.
    quest_ = feed ? feed->questInfo : nullptr;
    if (!quest_)
        return;
    ShowCategory(quest_->Category());
    Show();
    DrawRewards();
}
// New pictures take a moment: those of what he will get are ready by then.
void UIActiveQuestFeed::DrawRewards() {
    rewardPictures_.clear();
    const Callback<Shared<Texture>> keep(
        this, [this](Shared<Texture> picture) { rewardPictures_.push_back(std::move(picture)); });
    for (const auto& reward : QuestRewardTableHelper::GetRewards(quest_->QuestData->rewardCode))
        if (const auto item = ItemTableHelper::GetItemData(reward.itemCode); item && item.Icon)
            ResourcesManager::GetInstance().LoadIconTex(*item.Icon, keep);
}
void UIActiveQuestFeed::Show() {
    // Remembered so that OnUpdateQuestInfo can tell a change of state, which needs all of this
    // again, from mere progress.
    shownState_ = quest_->Stateflag();
    UIActiveFeedLabel::Lines lines{QuestTexts::Overview(*quest_->QuestData)};
    if (quest_->Stateflag() == State::get_bounty)
        lines.push_back(TextOf("DIC_FEED_QUEST_GET_BOUNTY"));
    uiActiveFeedlabel->Setup(lines, true);
    // A quest without a number to reach has its counter hidden; the 0 written to the label is then
    // not seen.
    const auto count = QuestDataExtensions::ClearParamCount(*quest_->QuestData);
    countGo->SetActive(count.has_value());
    maxCountLabel->text = AmountText(count.value_or(0));
    UpdateCurrentCount();
    ShowButton();
}

void UIActiveQuestFeed::OnShown() {
    auto& quests = QuestModel::Get();
    Follow(quests.OnUpdateQuestInfos, &UIActiveQuestFeed::OnUpdateQuestInfo);
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIActiveQuestFeed::OnUpdateInventory);
    if (BaseInfo)  // much may have happened meanwhile
        Setup(BaseInfo);
}
void UIActiveQuestFeed::OnHidden() {
    glow_.End();
    // The ring must be put to rest while the handle still has it, so this comes before End.
    if (auto* ring = ring_.Get())
        ring->Dormancy();  // without its ending: a scene may begin there, with nobody under it
    ring_.End();
    UIQuestFeedPlace::OnHidden();
}
void UIActiveQuestFeed::OnUpdateQuestInfo() {
    // Going from 3 to 4 of 10 touches just the counter; reaching get_bounty changes the words and
    // the button as well.
    if (quest_ && quest_->Stateflag() != shownState_)
        Show();
    else
        UpdateCurrentCount();
}
void UIActiveQuestFeed::UpdateCurrentCount() {
    if (quest_)
        currentCountLabel->text = AmountText(QuestModel::Get().GetAchievementCount(*quest_).value_or(0));
}

// ---- Its button

UIActiveQuestFeed::ButtonKind UIActiveQuestFeed::KindOfButton() const {
    using Transition = QuestTransitionType;
    // The order decides: a reward at hand wins over everything below, even for a quest that would
    // otherwise have no button. Callers must have a quest_.
    if (quest_->IsRewardAtHand())
        return ButtonKind::Reward;
    constexpr std::uint32_t kOddStory = Norwend::Network::mission_protocol::quest_clear_type::play_irregular_drama;
    const bool isOddStory = quest_->ClearType() == kOddStory && !quest_->isAutoMoveRegardlessOfClearType();
    if (quest_->Stateflag() == State::cleared || isOddStory)
        return ButtonKind::None;
    switch (QuestTransitions::GetQuestTransitionType(*quest_)) {
        case Transition::AutoMove:
            // Both must agree: the transition asks for a walk and the quest's own data allows it.
            // Otherwise there is no button.
            return quest_->QuestData->IsAutoMove() ? ButtonKind::AutoMove : ButtonKind::None;
        case Transition::FacilityEditWindow:
        case Transition::CharacterWindow:
        case Transition::InventoryWindow:
        case Transition::LotteryWindow:
        case Transition::FriendWindow:
        case Transition::NorwendBattle:
            return ButtonKind::Menu;
        case Transition::ChatWindow:
            return ButtonKind::Execute;
        default:
            return ButtonKind::None;
    }
}

void UIActiveQuestFeed::ShowButton() {
    const ButtonKind kind = KindOfButton();
    // OnClickWords reads this same active flag to decide what a press on the words does.
    activeFeedButton->GetObject().SetActive(kind != ButtonKind::None);
    switch (kind) {
        case ButtonKind::AutoMove:
            SetLocalizedFeedTexture(dispAutoButtonEffect ? "feed_auto_on01" : "feed_auto_off01");
            break;
        case ButtonKind::Reward:
            SetLocalizedFeedTexture("feed_reward_btn01");
            activeFeedButton->GetObject().Require<UINorwendButtonEvent>().ChangeSe(rewardSeID);
            break;
        case ButtonKind::Menu:
            SetLocalizedFeedTexture("feed_menu_off01");
            break;
        case ButtonKind::Execute:
            SetLocalizedFeedTexture("feed_execute_btn01");
            break;
        case ButtonKind::None:
            break;
    }
    // Needed for every kind, since a quest that has just turned from AutoMove to Reward must lose
    // its glow.
    ShowGlow();
}
void UIActiveQuestFeed::SwitchDispAutoButtonEffect(bool disp) {
    // Kept even without a quest, so that a later Setup draws the button in the right state.
    dispAutoButtonEffect = disp;
    if (quest_)
        ShowButton();
}

void UIActiveQuestFeed::ShowGlow() {
    constexpr float kSize = 0.4f;  // of one that has the screen for itself
    const bool glows = dispAutoButtonEffect && KindOfButton() == ButtonKind::AutoMove;
    if (!glows)
        return glow_.End();
    // ShowButton comes here at each redraw; a glow already asked for is left to run instead of
    // being started twice.
    if (!glow_ && IsShown())
        glow_.PlayOnScreen(
            {.id = Norwend::EffectID::QuestAutoButtonEffect, .loop = true, .target = activeFeedButton->GetObject()},
            {this, [](EffectController& effect) {
                 effect.GetObject().SetLocalScale(effect.GetObject().LocalScale() * kSize);
             }});
}
// It is gone as soon as its button is scrolled away, and while the field's menu is closed.
void UIActiveQuestFeed::OnFrame() {
    // Stands before the early return because the ring doesn't depend on there being a glow.
    ShowGoal();
    auto* glow = glow_.Get();
    if (!glow)
        return;
    const auto* panel = GetObject().FindAbove<Panel>();
    // With no panel above it, nothing can scroll the button away, so it counts as seen. The glow
    // is switched off, not ended, and can come back when the button does.
    const bool isSeen =
        isTemporarilyShowAutoButtonEffect && (!panel || panel->Covers(activeFeedButton->GetObject().Position()));
    glow->SetEffectEnable(isSeen, EffectController::HiddenWithTarget);
}

// While the story goes on here, its goal alone has a ring.
static bool IsBesideStory(const QuestInfo& quest) {
    // A story quest is never beside itself. For others, a followed story quest counts only if
    // GoalOf finds its goal; if it finds none, their rings stay.
    constexpr std::uint32_t kStory = Norwend::Network::mission_protocol::enum_quest_category::main_quest;
    const auto followed = QuestModel::Get().GetActiveQuestInfo();
    return quest.Category() != kStory && std::any_of(followed.begin(), followed.end(), [](const auto& other) {
               return other->Category() == kStory && FieldMapMarks::GoalOf(*other);
           });
}
// The line on the ground has one of its own.
void UIActiveQuestFeed::ShowGoal() {
    constexpr double kPause = 0.25;
    const double now = Time::UnscaledNow();
    if (now < nextLook_)
        return;
    // Looks for goals at most four times a second: after a look at 10.0 the next comes at 10.25 or
    // later. Unscaled time keeps this going when the game's time is slowed or stopped.
    nextLook_ = now + kPause;
    const auto self = TheField::Self();
    // Without the player or his line controller this is true as well, so no ring appears until
    // both are there.
    const bool isLed = !self || !self->MoveLineEffectCtrl || self->MoveLineEffectCtrl->IsInUse();
    // The null test has to come first, and the walk through the followed quests comes late, so
    // that it is skipped when a cheaper test has already said no.
    const auto* goal = quest_ && !quest_->QuestData->fieldSearchType && !isLed && !IsBesideStory(*quest_)
                           ? FieldMapMarks::GoalOf(*quest_)
                           : nullptr;
    if (!goal)
        return ring_.End();
    // A goal may have moved since the last look, so a ring that exists is shifted. If the handle
    // is in use but has no effect to give yet, nothing is done, which avoids a second ring.
    if (auto* ring = ring_.Get())
        ring->GetObject().SetPosition(goal->Position());
    else if (!ring_)
        ring_.Play({.id = Norwend::EffectID::CharacterMoveLastPoint, .loop = true, .position = goal->Position()});
}

// Where there is no button they open the list, as all around them does.
void UIActiveQuestFeed::OnClickWords() {
    activeFeedButton->GetObject().IsActive() ? OnClickActiveFeedButton() : OnClickBackGround();
}

// ---- No quest

void UIActiveFeedQuestEmpty::Set(std::uint32_t type) {
    feedType = type;
    ShowCategory(PlaceWhere(&Place::feedType, type).category);
}
void UIActiveFeedQuestEmpty::OnShown() {
    // 0 means that no type has been set yet. Passing it on would match the story_quest row and
    // show its icon.
    if (feedType)
        Set(feedType);
}
void UIActiveFeedQuestEmpty::OnClickQuestOpen() {
    OpenQuestsOf(feedType);
}
