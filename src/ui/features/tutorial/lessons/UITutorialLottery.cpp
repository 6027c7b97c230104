/*
 * Has the player draw from the lottery once. Teach goes to the facility for it, ChoosePack finds
 * the pack meant for the lesson and presses its buy button, and WatchResult waits until the result
 * has been seen. The last scene and the announcement come after that. Each step counts on the
 * window that the one before it leads to.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/announce/DailyAnnounceModel.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "ui/features/lottery/UILotteryProductCell.h"
#include "ui/features/lottery/UILotteryResult.h"
#include "ui/features/lottery/UILotteryWindow.h"
#include "ui/features/norwend/interior/UINorwendFacilityEdit.h"
#include "ui/features/tutorial/FacilityTutorial.h"
#include "ui/windows/WindowManager.h"

using Settings = Norwend::Zoz::GameSettingsHelper;
using Norwend::Network::mission_protocol::enum_norwendfacility_effect_type;

// The first summoning bell hangs: somebody is called.
class UITutorialLottery : public FacilityTutorial {
public:
    UITutorialLottery() : FacilityTutorial(Norwend::Models::UserFlagKey::IndexTutorialLottery, Seen::OnceOpened) {}

private:
    Routine Teach() override;
    Routine ChoosePack();
    Routine WatchResult();
};
COMPONENT(UITutorialLottery);

Routine UITutorialLottery::Teach() {
    constexpr std::uint32_t kBell = enum_norwendfacility_effect_type::pull_lottery;
    co_await UntilAllIsTold();
    co_await GoTo(kBell);
    co_await PlayDrama(0);
    co_await Use();
    co_await ChoosePack();
    co_await Press("LotteryPurchaseDialog.OnClickBuy");
    co_await WatchResult();
    co_await PlayDrama(1);
    Editor().Select(nullptr);
    // Started on the field and not awaited, so the lesson can end while the announcement runs.
    // Without a field it is left out.
    if (const auto field = Norwend::Zoz::FieldScene::GetInstance())
        field->Start(Norwend::Models::DailyAnnounceModel::GetInstance().AnnounceFlagGacha());
}

// All products may stand before it on the way there.
Routine UITutorialLottery::ChoosePack() {
    co_await Await([] {
        return WindowManager::IsActiveWindow(WindowIndex::LotteryWindow) ||
               WindowManager::IsActiveWindow(WindowIndex::LotteryListWindow);
    });
    if (!WindowManager::IsActiveWindow(WindowIndex::LotteryWindow))
        co_await Press("UILotteryListCell.OnClickCell");
    co_await AwaitWindow(WindowIndex::LotteryWindow);
    const auto window = WindowManager::GetWindow<UILotteryWindow>();
    co_await window->LoadCheckItemCell();
    const std::uint64_t first = Settings::TutorialLotteryPackCode(), step = Settings::TutorialLotteryPackAdd(),
                        most = Settings::TutorialLotteryPackAddMax();
    const UILotteryProductCell* cell = window->GetLotteryItemCell(first);
    // Tries further codes at a fixed distance until one has a cell. With first 100, step 10 and
    // most 30 these are 100, 110, 120 and 130. A step of 0 has to skip the loop, which would
    // otherwise ask for the same code without end.
    for (std::uint64_t added = step; !cell && step && added <= most; added += step)
        cell = window->GetLotteryItemCell(first + added);
    if (!cell)
        GiveUp("its pack isn't on offer");
    co_await Press(cell->GetObject());
    co_await Seconds(WaitSecond);
    // The window may have gone during the press and the pause, so it is tested again before its
    // button is asked for.
    const Button* buy = window ? window->GetBuyButton() : nullptr;
    if (!buy)
        GiveUp("nothing can be drawn");
    co_await Press(buy->GetObject());
}

namespace {

struct Viewer : Tracked {
    bool hasSeenAll = false;
    void OnFinish() { hasSeenAll = true; }
};

}  // namespace

Routine UITutorialLottery::WatchResult() {
    Viewer viewer;
    co_await AwaitWindow(WindowIndex::LotteryResult);
    const auto result = WindowManager::GetWindow<UILotteryResult>();
    result->isTutorial = true;
    result->OnFinish.Add(&viewer, &Viewer::OnFinish);
    Dim(0);
    // Any of three things ends the wait: the finish event, a window that is gone, or one that is
    // closed. With the event alone, a result closed before it fires would hold the lesson for
    // good.
    co_await Until([&] { return viewer.hasSeenAll || !result || !result->IsOpen(); });
    co_await Seconds(WaitSecond);
}
