#include "UIFieldDuelHeldNotification.h"

#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "core/ServerTime.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "field/managers/LocalPushManager.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/arena/ArenaModel.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/colosseum/ColosseumModel.h"
#include "models/hud/FieldNotificationModel.h"
#include "models/map/FieldMode.h"
#include "protocol/enum_colosseum_type.h"
#include "ui/features/colosseum/UIColosseumMenu.h"
#include "ui/features/hud/UIActiveFeedList.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIFieldDuelHeldNotification);

// ---- When

static bool IsBusyElsewhere() {
    const auto scene = FieldScene::GetInstance();
    using Gate = ConditionalExpressionTableHelper;
    return CurrentFieldMode() != FieldMode::Normal || !Gate::IsConditionalExpression(Gate::CODE_VIEW_NORWEND) ||
           ArenaModel::Get().ReopenArenaOpponentWnd || (scene && scene->IsPlayingEventScene());
}
static bool IsKnown(const Ref<ServerTime>& time) {
    return time && time->HasInitialized();
}
// Whether any of the times has come. Several are told once.
static bool TakeDue(std::vector<DateTime>& times) {
    const DateTime now = Norwend::GameTime::DateTimeNowUtc();
    return std::erase_if(times, [now](DateTime time) { return time <= now; }) != 0;
}
// Who was busy elsewhere may come back when they are over.
static bool IsAnyDuelOpen() {
    using Kind = Norwend::Network::mission_protocol::enum_colosseum_type;
    return ColosseumMenuModel::IsOpen(Kind::duel) || ColosseumMenuModel::IsOpen(Kind::duel_event) ||
           ColosseumMenuModel::IsOpen(Kind::duel_event2);
}

static constexpr float kTimeToRead = 10;  // seconds

void UIFieldDuelHeldNotification::OnFrame() {
    constexpr std::uint32_t kDuel = Norwend::Network::mission_protocol::enum_colosseum_type::duel;
    const auto network = NetworkManager::GetInstance();
    const auto times = LocalPushManager::GetInstance();
    if (IsBusyElsewhere() || !network || !IsKnown(network->ServerTime()) || !times)
        return;
    if (FieldNotificationModel::Get().First())  // he reads what else is new before
        return PutOff();
    if (renderRootObj->IsActive())
        times->SecondsToTellDuels -= Time::Delta();
    if ((updateTimer += Time::Delta()) < UPDATE_INTERVAL)
        return;
    updateTimer = 0;
    const bool isUnwanted = Config::GetGameConfig().IsDuelStartOnece.value();
    if (isUnwanted)
        times->DuelNotices.clear();
    const bool wereOpen = !std::exchange(times->HasToldOpenDuels, true) && ColosseumModel::IsDuelAvailable() &&
                          ColosseumMenuModel::IsOpen(kDuel);
    if (TakeDue(times->DuelNotices) || wereOpen)
        times->SecondsToTellDuels = kTimeToRead;
    const bool isOver = isUnwanted || !IsAnyDuelOpen();
    if (isOver)
        OnClickBtnNo();
    else if (times->SecondsToTellDuels > 0 && !notice_)
        Announce();
    const auto menu = WindowManager::GetWindow<UIFieldMenu>();
    if (TakeDue(times->DuelFeeds) && menu && menu->activeFeedList)
        menu->activeFeedList->UpdateAllFeedInfo();
}

void UIFieldDuelHeldNotification::Announce() {
    using Held = UINotificationManager::NotificationDuelHeld;
    const auto play = [this](const auto& data, const UINotificationManager::Finish& finish) {
        BeginNotification(data, finish);
        renderRootObj->SetActive(IsShown());
        checkSprite->SetActive(false);
        if (!IsShown())
            FinishNotification();
    };
    if (const auto notices = UINotificationManager::GetInstance())
        notice_ = notices->Add<Held>(Held::OnPlay(this, play), {this, &UIFieldDuelHeldNotification::Close});
}

void UIFieldDuelHeldNotification::PutOff() {
    updateTimer = 0;
    Close();
}

// ---- The player's answer

void UIFieldDuelHeldNotification::Close() {
    if (renderRootObj && renderRootObj->IsActive()) {
        Config::GetGameConfig().IsDuelStartOnece.SetValue(checkSprite->IsActive());
        renderRootObj->SetActive(false);
    }
    FinishNotification();
}
void UIFieldDuelHeldNotification::OnClickBtnNo() {
    if (const auto times = LocalPushManager::GetInstance())
        times->SecondsToTellDuels = 0;
    Close();
}
void UIFieldDuelHeldNotification::OnClickBtnYes() {
    OnClickBtnNo();
    FieldManager::ForceSelfMoveStop(false);
    WindowManager::CreateAndOpen<UIColosseumMenu>(
        [](UIColosseumMenu& menu) { menu.InitOpen(UIColosseumMenu::MenuType::Duel); });
}
void UIFieldDuelHeldNotification::OnClickCheckBox() {
    checkSprite->SetActive(!checkSprite->IsActive());
}
