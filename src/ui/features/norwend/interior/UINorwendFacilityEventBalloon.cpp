/*
 * Hangs a picture over a facility while it has something for the player, and turns a tap on it
 * into a request or a window. Set stores the record and table row that the other methods read;
 * before it, Refresh and taps do nothing. For the digging types Refresh picks the picture, while
 * the countdown, updated in each frame, decides whether root is visible; for the other types
 * Refresh decides both. Collecting goes in two steps: a tap sends the request, and the amount
 * appears when Set is later given the old record beside the new one.
 */
#include "UINorwendFacilityEventBalloon.h"

#include <algorithm>

#include "FacilityFloors.h"
#include "UINorwendFacilityEdit.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Tween.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/TextOf.h"
#include "models/character/AutoTrainingModel.h"
#include "models/hud/DailyBuffModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/story/BookshelfModel.h"
#include "models/story/SoundPlayerModel.h"
#include "models/story/UIHollowbardsModel.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "ui/features/story/UIBookShelfMainWindow.h"
#include "ui/features/story/UISoundPlayerWindow.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/UIWarningMessageWindow.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UINorwendFacilityEventBalloon);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Type = Norwend::Network::mission_protocol::enum_norwendfacility_effect_type;

static constexpr std::uint64_t kSecond = 1000;  // of the server's clock

// These two types fill up over time; the countdown, the limit check and the collected amount apply
// to them alone.
static bool IsDigging(const NorwendData::NorwendFacilityData& row) {
    return row.effectType == Type::gold_digging_expansion || row.effectType == Type::crystal_digging_expansion;
}

void UINorwendFacilityEventBalloon::OnWake() {
    remainingTimeCtrl_.Init({this, &UINorwendFacilityEventBalloon::OnUpdateRemainingTime});
    UIUtility::SetActive(root, false);
}
void UINorwendFacilityEventBalloon::OnShown() {
    using Me = UINorwendFacilityEventBalloon;
    // Both events can change what BookshelfPicture returns. The Refresh below catches up with what
    // changed before the balloon was shown.
    Follow(DailyBuffModel::Get().OnChangeShowState, &Me::Refresh);
    Follow(BookshelfModel::Get().onUpdateHistoryRewardList, &Me::Refresh);
    Refresh();
}

// The record is copied but the row is kept by address, so the row has to outlive its use here.
// Root is hidden first because Refresh leaves it alone for digging types, and a balloon from
// before the change would otherwise stay up.
void UINorwendFacilityEventBalloon::Set(const Record& record, const Facility& row, const Record* old) {
    record_ = record;
    row_ = &row;
    UIUtility::SetActive(root, false);
    if (IsDigging(row) && row.effectValue) {
        // With nothing left in store (basevalue 0) the balloon is due one interval after the
        // record's time, otherwise at that time itself. For a time of 1,000,000 and an interval of
        // 60 seconds, that is 1,060,000 or 1,000,000 milliseconds.
        const std::uint64_t interval = GameSettingsHelper::NorwendFacilityCollectionInterval();
        remainingTimeCtrl_.Set(record.time + (record.basevalue ? 0 : interval * kSecond), interval);
    }
    // Needs record_ to be the new record already, since the gain is reckoned from old to record_.
    if (IsDigging(row) && old)
        ShowCollected(*old);
    Refresh();
}

// ---- What it shows

void UINorwendFacilityEventBalloon::Refresh() {
    if (!row_)
        return;
    // Switched off for every type; the training case alone turns it on again.
    UIUtility::SetActive(icon, false);
    switch (row_->effectType) {
        case Type::gold_digging_expansion:
            return ShowOnly(goldSprite.Get());
        case Type::crystal_digging_expansion:
            return ShowOnly(crystalSprite.Get());
        case Type::sound_player:
            ShowOnly(soundPlayerSprite.Get());
            return UIUtility::SetActive(root, SoundPlayerModel::IsPlayingSoundTrack());
        case Type::bookshelf:
            ShowOnly(BookshelfPicture());
            return UIUtility::SetActive(root, BookshelfPicture());
        case Type::auto_training: {
            ShowOnly(nullptr);
            // Root follows the training and the icon follows the trainee, so a training whose
            // character isn't found still shows the balloon, without a face.
            const auto training = AutoTrainingModel::Get().GetTrainingInProgressInfo(record_.serial);
            const auto trainee =
                training ? ItemInventoryModel::Get().GetCharacterFromSerial(training->CharacterSerial) : nullptr;
            UIUtility::SetActive(root, static_cast<bool>(training));
            UIUtility::SetActive(icon, static_cast<bool>(trainee));
            if (trainee && trainee->Data)
                icon->Setup(*trainee->Data);
            return;
        }
        default:
            ShowOnly(nullptr);
            UIUtility::SetActive(root, false);
    }
}
// Null matches none of the pictures and so hides them all.
void UINorwendFacilityEventBalloon::ShowOnly(Sprite* picture) {
    for (Sprite* one : {goldSprite.Get(), crystalSprite.Get(), soundPlayerSprite.Get(), anniversarySprite.Get(),
                        worldHistorySprite.Get(), hollowBardsSprite.Get()})
        UIUtility::SetActive(one, one == picture);
}
// The first match wins: the daily buff, then new history, then the third kind of news; null means
// there is none. OnClickEvent compares against this result, so a tap leads to what the picture
// announces.
Sprite* UINorwendFacilityEventBalloon::BookshelfPicture() const {
    if (DailyBuffModel::Get().IsShow)
        return anniversarySprite.Get();
    if (BookshelfModel::Get().ExistNewHistory())
        return worldHistorySprite.Get();
    return UIHollowbardsModel::ExistNewDairy() ? hollowBardsSprite.Get() : nullptr;
}
void UINorwendFacilityEventBalloon::OnUpdateRemainingTime(double seconds) {
    // Set doesn't stop a running countdown when the row changes to another type, so the type is
    // checked here before root is touched.
    if (row_ && IsDigging(*row_))
        UIUtility::SetActive(root, seconds <= 0);
}

// Takes what was dug between the records plus what lay there before, cut at the stack limit, less
// what remains. With 10 per 60 seconds, 120,000 ms passed, 5 before, a limit of 100 and 3
// remaining: 20 + 5 - 3 = 22.
std::int64_t UINorwendFacilityEventBalloon::CollectedAmount(const Facility& row, const Record& old, const Record& now) {
    // The times are unsigned, so a newer record with an earlier time counts as 0 instead of
    // wrapping round to a huge span.
    const std::uint64_t time = now.time > old.time ? now.time - old.time : 0;
    const std::uint64_t dug = row.effectTime ? row.effectValue * time / (row.effectTime * kSecond) : 0;
    return static_cast<std::int64_t>(std::min<std::uint64_t>(dug + old.basevalue, row.effectStackLimit)) -
           static_cast<std::int64_t>(now.basevalue);
}
void UINorwendFacilityEventBalloon::ShowCollected(const Record& old) {
    const std::int64_t amount = CollectedAmount(*row_, old, record_);
    // Without a gain there is no number, and OnCollect isn't raised either.
    if (amount <= 0)
        return;
    UIUtility::SetLabelText(incomeNumberLabel, FormatText("+{0:#,0}", amount));
    UIUtility::SetActive(incomeNumberTween, true);
    incomeNumberTween->PlayForward();
    incomeNumberTween->ResetToBeginning();
    OnCollect.Raise();
}

// ---- What a tap does

bool UINorwendFacilityEventBalloon::IsEffectLimit() const {
    if (!row_ || !IsDigging(*row_) || !remainingTimeCtrl_.IsComplete() || !row_->effectTime)
        return false;
    // After a record with no basevalue the countdown ends one interval late, so adding the
    // interval gives the time since the record. With 10 per 60 seconds, a limit of 100 and an
    // interval of 60, it is full at 540 seconds over: 600 / 60 * 10 = 100.
    const double seconds = remainingTimeCtrl_.GetOverTime() + GameSettingsHelper::NorwendFacilityCollectionInterval();
    return seconds / row_->effectTime * row_->effectValue >= row_->effectStackLimit;
}
// Names the currency that has reached its limit; an empty result means there is room, or that the
// type yields neither. The caller must have checked row_.
std::string UINorwendFacilityEventBalloon::FullInventory() const {
    const auto& inventory = ItemInventoryModel::Get();
    if (row_->effectType == Type::gold_digging_expansion && inventory.GetGoldCount() >= inventory.GoldLimit())
        return TextOf("DIC_CMN_GOLD");
    if (row_->effectType == Type::crystal_digging_expansion && inventory.GetCrystalCount() >= inventory.CrystalLimit())
        return TextOf("DIC_CMN_CRYSTAL");
    return "";
}

void UINorwendFacilityEventBalloon::EventExecution() {
    if (!row_)
        return;
    const std::string full = FullInventory();
    if (full.empty())
        return NorwendFacilityInstallModel::RequestReceiveEvent({record_.serial});
    UIWarningMessageWindow::OpenWarningMessageWindow(
        FormatText(TextOf("DIC_NORWEND_MENU_LIMIT_WARING_MESSAGE_FORMAT1"), full),
        UIWarningMessageWindow::Type::Warning);
}

// Types without a branch of their own fall through to EventExecution. The training branch captures
// the serial by value, so its callback doesn't depend on this balloon.
void UINorwendFacilityEventBalloon::OnClickEvent() {
    if (!row_)
        return;
    if (row_->effectType == Type::sound_player)
        UISoundPlayerWindow::OpenSoundPlayerWindow(UISoundPlayerWindow::OPEN_VIEW_MODE::TRACK);
    else if (row_->effectType == Type::auto_training)  // whose picture covers it
        WindowManager::PerformedToWindow<UINorwendFacilityEdit>(
            WindowIndex::NorwendFacilityEdit,
            [serial = record_.serial](UINorwendFacilityEdit& editor) { editor.Select(editor.floors->Find(serial)); });
    else if (row_->effectType != Type::bookshelf)
        EventExecution();
    else if (const Sprite* news = BookshelfPicture(); news != anniversarySprite.Get())
        WindowManager::CreateAndOpen<UIBookShelfMainWindow>({this, [this, news](UIBookShelfMainWindow& window) {
                                                                 // The news was looked up once at the tap, so the
                                                                 // window opens on that page even if the news has
                                                                 // changed since. With no news it stays on its first
                                                                 // view.
                                                                 if (news == worldHistorySprite.Get())
                                                                     window.OnClickHistory();
                                                                 else if (news)
                                                                     window.OnClickHollowbards();
                                                             }});
    else
        WindowManager::CreateAndOpen<WindowBase>(WindowIndex::AnniversaryInfoWindow, {}, [](WindowBase& window) {
            // The bookshelf comes up after the anniversary window closes, so the tap still ends
            // there.
            window.ActionOnClose = WayBack::To(+[] { WindowManager::CreateAndOpen(WindowIndex::BookShelfMainWindow); });
        });
}
