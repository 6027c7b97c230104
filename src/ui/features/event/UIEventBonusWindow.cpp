/*
 * Plays the scene for one day of an event bonus, in which a presenter speaks beside a page of day
 * cells. Play stores the days and starts PlayResult, which waits for the avatar and the layout,
 * fades in, runs Give if the reward is being handed over, then ShowNextDay, and closes the window.
 * These routines move on by flags set from outside them: isTap and isSkip by the player,
 * isAvaterLoad and isLayoutLoad by the loading callbacks. Days count from zero in the data and are
 * shown one higher.
 */
#include "UIEventBonusWindow.h"

#include <algorithm>

#include "characters/actions/MotionController.h"
#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "engine/Tween.h"
#include "engine/Until.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/EventBonusData.h"
#include "masterdata/EventBonusItemData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Events.h"
#include "masterdata/lookups/Items.h"
#include "protocol/enum_item_code_token.h"
#include "ui/features/character/CharacterFraming.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIEffectPlace.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/FadeManager.h"

using namespace Norwend::Zoz;
using Norwend::EffectID;

COMPONENT(UIEventBonusItemCell);
COMPONENT(UIEventBonusWindow);

// ---- One day

void UIEventBonusItemCell::Setup(const Day& day, std::uint32_t today, bool hasToday) {
    using Token = Norwend::Network::mission_protocol::enum_item_code_token;
    // Kept so that CellOf can find this cell by its day later; day 6 is labelled as 7.
    ArriveNumber = day.arrivalNumber;
    UIUtility::SetLabelText(arrivalNumberLabel, FormatText(TextOf("DIC_EVENT_BONUS_CELL_FORMAT1"), ArriveNumber + 1));
    // With today at 3, days 0 to 2 carry the sprite of past days, day 3 carries its own once
    // hasToday is true, and day 4 and later carry none.
    const bool isPast = ArriveNumber < today, isToday = ArriveNumber == today;
    UIUtility::SetActive(achievementSprite, isPast || (isToday && hasToday));
    if (achievementSprite)
        achievementSprite->spriteName = isPast ? achievedSpriteName : achievementSpriteName;
    const bool isKnown = ItemTableHelper::ExistItemData(day.itemCode);
    UIUtility::SetActive(filter, !isKnown);
    UIUtility::SetActive(itemIcon, isKnown);
    if (isKnown)
        ItemDetails::ShowReward(*itemIcon, day.itemCode, day.itemCount);
    if (DataUtility::ToCodeToken(day.itemCode) == Token::costume)
        itemIcon->ShowReceiveCount = false;
    // A cell is set up anew for another day when the tab changes, so whatever still plays for the
    // former day has to stop. This also means that an effect must be started after Setup, not
    // before.
    KillEffect();
    pickupEffect->Stop();
    if (day.isPickup && !isPast)
        pickupEffect->Play(EffectID::EventBonusPickupEffect);
}
void UIEventBonusItemCell::PlayAnounceEffect() {
    dayEffect->Play(EffectID::EventBonusAnounceEffect);
}
void UIEventBonusItemCell::PlayGetEffect() {
    dayEffect->Play(EffectID::EventBonusGetEffect);
}
void UIEventBonusItemCell::PlayReserveEffect() {
    dayEffect->Play(EffectID::EventBonusReserveEffect);
}
void UIEventBonusItemCell::KillEffect() {
    dayEffect->Stop();
}

// ---- The scene

void UIEventBonusWindow::Play(Ptr<const NorwendData::EventBonusData> event, const Items& items,
                              std::uint32_t arrivalNumber, bool isGive) {
    // A running scene reads the members set below while it waits, so a second call must not
    // replace them under it.
    if (production_.IsRunning())
        return;
    nowEventItemDatas = items;
    nowItemData = EventBonusTableHelper::GetEventBonusItemData(nowEventItemDatas, arrivalNumber);
    noArrivalNumber = arrivalNumber;
    isSkip = false;
    LetChooseTab(false);
    // While the reward is still to be given, today isn't marked yet; Give sets this to true
    // between the first and the second line.
    hasToday_ = !isGive;
    UIUtility::SetLabelText(titleLabel, OrEmpty(event).name.Str());
    Open();
    if (event && nowItemData)
        production_ = Start(PlayResult(event->code, isGive));
    else
        Close();
}
// The routines are stopped before the avatar and the layout go, since both may be waiting in the
// middle of the scene. layout_ is emptied in the same step that deletes it, so a second call
// doesn't find the old object.
void UIEventBonusWindow::Close() {
    production_.Stop();
    motion_.Stop();
    load_ = {};
    avatarComponent->UnloadAvatar();
    UIUtility::DeleteObject(std::exchange(layout_, nullptr));
    WindowBase::Close();
}

Routine UIEventBonusWindow::PlayResult(std::uint32_t eventCode, bool isGive) {
    constexpr float kPatience = 5;  // seconds: nobody waits any longer for a body or a picture
    // Cleared before either loading starts, so flags left from an earlier scene can't end the wait
    // below.
    isAvaterLoad = isLayoutLoad = false;
    messageLabel->text = "";
    // ShowTab and not ChangeTab, which would return without filling the cells if this week were
    // already the current one.
    ShowTab(WeekOf(noArrivalNumber));
    // A layout that couldn't be loaded also counts as loaded, so the scene goes on without it and
    // doesn't sit out the whole wait.
    load_ = LoadHandle<Prefab>::Make(Callback<Shared<Prefab>>(this, [this](const Shared<Prefab>& layout) {
        layout_ = layout ? layout->Make(*createRoot) : Ref<SceneObject>();
        isLayoutLoad = true;
    }));
    ResourcesManager::GetInstance().LoadEventBonusTemplate(eventCode, load_);
    UpdateAvatar();
    co_await Until([&] { return isAvaterLoad && isLayoutLoad; }, kPatience);
    co_await FadeManager::FadeInAndWait();
    if (isGive)
        co_await Give();
    // A skip up to this point leaves out the outlook and the fade. One that comes during the
    // outlook only ends its line, and the fade still follows.
    if (!isSkip) {
        co_await ShowNextDay();
        co_await FadeManager::FadeOutAndWait();
    }
    Close();
}

Routine UIEventBonusWindow::Give() {
    constexpr float kMoment = 0.5f;
    // May be null if no visible cell has this day. The pointer stays good after MakeCell, which
    // fills the same cells again; the tabs are locked meanwhile, so the cell keeps its day.
    auto* cell = CellOf(noArrivalNumber);
    if (cell)
        cell->PlayAnounceEffect();
    co_await Say(nowItemData->message1.Str(), nowItemData->motion1);
    if (!isSkip) {
        // The order matters: the flag makes MakeCell mark today as received, and as MakeCell stops
        // the effects of the cells, the new effect can only start after it.
        hasToday_ = true;
        MakeCell();
        if (cell)
            cell->PlayGetEffect();
        co_await Say(nowItemData->message2.Str(), nowItemData->motion2);
    }
    // After a skip during either line the picture stays for half a second before the scene ends.
    if (isSkip)
        co_await Seconds(kMoment);
}

Routine UIEventBonusWindow::ShowNextDay() {
    // With seven cells to a page and today at 6, day 7 isn't on the page, so the second one is
    // opened. If 6 is the last day, the page stays and no cell is found for the effect.
    const std::uint32_t next = noArrivalNumber + 1;
    if (next <= LastDay() && !CellOf(next))
        ChangeTab(WeekOf(next));
    if (auto* cell = CellOf(next))
        cell->PlayReserveEffect();
    LetChooseTab(true);
    co_await Say(nowItemData->message3.Str(), nowItemData->motion3);
}

Routine UIEventBonusWindow::Say(std::string message, std::uint32_t motion) {
    RequestMotion(motion);
    messageLabel->text = message;
    typeWriter->ResetToBeginning();
    // A tap made before this line began must not dismiss it. isSkip is left alone, so one skip
    // also ends the lines that follow.
    isTap = false;
    co_await Until([&] { return isTap || isSkip; });
}

// ---- Who presents it

void UIEventBonusWindow::UpdateAvatar() {
    const Day& day = *nowItemData;
    // Each bit hides one hand's weapon, bit 0 the left and bit 1 the right: a value of 2 hides
    // only the right one.
    const auto hides = [&](std::uint32_t bit) { return (day.equipmentHide >> bit & 1) != 0; };
    // Set before the building starts, so that an avatar that is ready at once is noticed too.
    avatarComponent->OnAvatarLoaded = {this, &UIEventBonusWindow::OnAvatarLoaded};
    avatarComponent->BuildEventBonusCharacter(
        {.Index = 1,
         .CharacterCode = day.charaCode,
         .Avatar = {day.gender, day.face, day.eyeColor, day.hairColor, day.hairStyle, day.uniform, day.equipment1,
                    day.equipment2, 0, 0, 0}},
        {.isHideWeponLeft = hides(0), .isHideWeponRight = hides(1)}, true);
}
void UIEventBonusWindow::OnAvatarLoaded() {
    isAvaterLoad = true;
    const Day& day = *nowItemData;
    auto& view = *avatarComponent->View;
    view.AddCharacterRootController();
    view.UsePostEffect(false);
    const auto character =
        CharacterTableHelper::GetCharacterData(day.charaCode, static_cast<NorwendData::GENDER>(day.gender));
    // A place of all zeros means that the day sets none, and the character's own framing is used
    // instead. The window's offset is added on top in either case.
    const Vector3 place{day.modelViewSide, day.modelViewHeight, day.modelViewDistance};
    if (place != Vector3())
        view.ModelRoot->SetLocalPosition(place);
    else if (character)
        FrameCharacter(*avatarComponent, *character, character->personData);
    view.ModelRoot->SetLocalPosition(view.ModelRoot->LocalPosition() + avaterViewPosition);
    avatarComponent->Refresh();
}

// Null while no avatar is built, or if its controller is of another type. The avatar may go during
// a wait, so PlayMotion asks again after each one and doesn't keep the pointer.
MotionController* UIEventBonusWindow::Motions() const {
    const auto& built = avatarComponent->BuildedAvatarModel;
    return built ? dynamic_cast<MotionController*>(built->MotionController.Get()) : nullptr;
}
void UIEventBonusWindow::RequestMotion(std::uint32_t motion) {
    // Otherwise the former routine would still be waiting, and could send the presenter back to
    // idle in the middle of the new motion.
    motion_.Stop();
    motion_ = Start(PlayMotion(motion));
}
// Then he stands idle.
Routine UIEventBonusWindow::PlayMotion(std::uint32_t number) {
    const auto motion = static_cast<MOTION_ID>(number);
    const MotionIds motions{motion, MOTION_ID::F_IDLE};
    if (Motions())
        co_await Motions()->LoadMotions(motions);
    if (Motions())
        Motions()->RequestMotion(motion);
    if (motion == MOTION_ID::F_IDLE)
        co_return;
    // Also ends when the avatar is gone, as there is then no motion left to wait for.
    co_await Until([&] { return !Motions() || !Motions()->IsNowPlayingMotion(motion); });
    if (Motions())
        Motions()->RequestMotion(MOTION_ID::F_IDLE);
}

// ---- The days

std::uint32_t UIEventBonusWindow::LastDay() const {
    std::uint32_t last = 0;
    for (const Day& day : nowEventItemDatas)
        last = std::max(last, day.arrivalNumber);
    return last;
}
std::size_t UIEventBonusWindow::WeekOf(std::uint32_t day) const {
    // With seven cells, days 0 to 6 give page 0 and days 7 to 13 page 1. The lower bound of 1
    // avoids a division by zero when the layout has no cells.
    return day / std::max<std::size_t>(resultItemCells.size(), 1);
}
void UIEventBonusWindow::ShowTab(std::size_t week) {
    nowWeek = week;
    // With seven cells, a last day of 13 makes two pages and shows two tabs; a last day of 6 makes
    // one page, and then no tab is shown at all.
    const std::size_t weeks = WeekOf(LastDay()) + 1;
    for (std::size_t i = 0; i < objTabRoots.size(); ++i)
        UIUtility::SetActive(objTabRoots.Get(i), i < weeks && weeks > 1);
    if (week < objTabRoots.size())
        objTabRoots[week].Set(true, false);
    MakeCell();
}
void UIEventBonusWindow::MakeCell() {
    for (std::size_t i = 0; i < resultItemCells.size(); ++i) {
        // This is a position in the list, while WeekOf and CellOf go by arrivalNumber; they agree
        // as long as entry n holds day n. Cells past the end of the list are hidden.
        const std::size_t day = nowWeek * resultItemCells.size() + i;
        const bool isThere = day < nowEventItemDatas.size();
        resultItemCells[i].GetObject().SetActive(isThere);
        if (isThere)
            resultItemCells[i].Setup(nowEventItemDatas[day], noArrivalNumber, hasToday_);
    }
}
// Hidden cells keep the number of the day they last showed, so only active ones may match.
UIEventBonusItemCell* UIEventBonusWindow::CellOf(std::uint32_t day) const {
    for (auto& cell : resultItemCells)
        if (cell.GetObject().IsActive() && cell.ArriveNumber == day)
            return &cell;
    return nullptr;
}

// Until he may look around, a tap on them is one on the screen behind.
void UIEventBonusWindow::LetChooseTab(bool canChoose) {
    for (Toggle& tab : objTabRoots)
        tab.GetObject().Get<HitBox>().SetEnabled(canChoose);
}
void UIEventBonusWindow::OnClickTabs() {
    if (const auto week = ChosenTab<std::size_t>(objTabRoots))
        ChangeTab(*week);
}
void UIEventBonusWindow::ChangeTab(std::size_t week) {
    // A tap on the open tab neither fills the cells again nor restarts the tweens.
    if (week == nowWeek)
        return;
    ShowTab(week);
    for (Tween& tween : tweenTabStarts) {
        tween.PlayForward();
        tween.ResetToBeginning();
    }
}
