#include "UIFieldDuelHeldNotification.h"

#include "core/GameTime.h"
#include "core/NetworkManager.h"
#include "core/ServerTime.h"
#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "models/arena/ArenaModel.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/colosseum/ColosseumModel.h"
#include "models/map/FieldMode.h"
#include "protocol/Enums.h"
#include "ui/features/colosseum/UIColosseumMenu.h"
#include "ui/features/hud/UIActiveFeedList.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIFieldDuelHeldNotification);

static DateTime Now() {
    return Norwend::GameTime::DateTimeNowUtc();
}

void UIFieldDuelHeldNotification::ReserveDuelTime(std::uint32_t totalSecond) {
    updateTimerList.push_back(Now().AddSeconds(totalSecond));
}
void UIFieldDuelHeldNotification::ReserveFeedDuelTime(std::uint32_t totalSecond) {
    updateFeedTimerList.push_back(Now().AddSeconds(totalSecond));
}

// ---- When

static bool IsBusyElsewhere() {
    const auto scene = FieldScene::GetInstance();
    return CurrentFieldMode() != FieldMode::Normal || ArenaModel::Get().ReopenArenaOpponentWnd ||
           (scene && scene->IsPlayingEventScene());
}
static bool IsKnown(const Ref<ServerTime>& time) {
    return time && time->HasInitialized();
}
// Whether the player has been told of those that were open when he came: he comes back after each battle.
static bool& IsInitialized() {
    struct Told {
        bool value = false;
    };
    static Told& told = Instances::Slot<Told>();
    return told.value;
}
// The first of the times, once it has come.
static bool TakeDue(std::vector<DateTime>& times) {
    const bool isDue = !times.empty() && times.front() <= Now();
    if (isDue)
        times.erase(times.begin());
    return isDue;
}

void UIFieldDuelHeldNotification::OnFrame() {
    constexpr float UPDATE_INTERVAL = 2;
    constexpr std::uint32_t kDuel = Norwend::Network::mission_protocol::enum_colosseum_type::duel;
    const auto network = NetworkManager::GetInstance();
    if (IsBusyElsewhere() || !network || !IsKnown(network->ServerTime()))
        return;
    const bool isUnwanted = Config::GetGameConfig().IsDuelStartOnece.value();
    if (!std::exchange(IsInitialized(), true) && !isUnwanted && ColosseumModel::IsDuelAvailable() &&
        ColosseumMenuModel::IsOpen(kDuel))
        Announce();
    if ((updateTimer += Time::Delta()) < UPDATE_INTERVAL)
        return;
    updateTimer = 0;
    if (isUnwanted)
        updateTimerList.clear();
    if (TakeDue(updateTimerList))
        Announce();
    const auto menu = WindowManager::GetWindow<UIFieldMenu>(WindowIndex::FieldMenu);
    if (TakeDue(updateFeedTimerList) && menu && menu->activeFeedList)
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
        notices->Add<Held>(Held::OnPlay(this, play), {this, &UIFieldDuelHeldNotification::Close});
}

// ---- The player's answer

void UIFieldDuelHeldNotification::Close() {
    if (renderRootObj && renderRootObj->IsActive()) {
        Config::GetGameConfig().IsDuelStartOnece.SetValue(checkSprite->IsActive());
        renderRootObj->SetActive(false);
    }
    FinishNotification();
}
void UIFieldDuelHeldNotification::OnClickBtnYes() {
    Close();
    FieldManager::ForceSelfMoveStop(false);
    WindowManager::CreateAndOpen<UIColosseumMenu>(
        WindowIndex::ColosseumMenu, {}, [](UIColosseumMenu& menu) { menu.InitOpen(UIColosseumMenu::MenuType::Duel); });
}
void UIFieldDuelHeldNotification::OnClickCheckBox() {
    checkSprite->SetActive(!checkSprite->IsActive());
}
