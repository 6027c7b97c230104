#include "battle/colosseum/ColosseumManager.h"
#include "direction/cameras/CameraControl.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "protocol/colosseum_deck_struct.h"
#include "protocol/enum_result_state.h"
#include "ui/features/colosseum/battle/UIColosseumBattleMainOnline.h"
#include "ui/features/colosseum/battle/UIColosseumCardsController.h"
#include "ui/features/colosseum/battle/UIColosseumElixirGaugeOnline.h"
#include "ui/features/tutorial/UITutorialContentsBase.h"
#include "ui/windows/WindowManager.h"

// The first battle of cards. It stands still until he has played one.
class UIColosseumBattleTutorial : public UITutorialContentsBase {
private:
    using Card = Norwend::Network::mission_protocol::colosseum_deck_struct;
    Routine Teach() override;
    void OnCreateCharacterSuccess(std::uint32_t result, std::uint32_t handNum, const Card& next, float remaining);
    Setting<int> dramaCode{"dramaCode"};
    bool hasPlayed_ = false;
};
COMPONENT(UIColosseumBattleTutorial);

namespace {

struct StoppedBattle {
    explicit StoppedBattle(UIColosseumBattleMainOnline& battle) : battle(battle) { battle.StopTime(true); }
    ~StoppedBattle() {
        if (battle)
            battle->StopTime(false);
        if (auto* camera = CameraUtil::GetCameraControl())
            camera->EnableInteractive = true;  // a battle that teaches begins without
    }
    const Ref<UIColosseumBattleMainOnline> battle;
};

}  // namespace

Routine UIColosseumBattleTutorial::Teach() {
    const auto battle = WindowManager::GetWindow<UIColosseumBattleMainOnline>(WindowIndex::ColosseumBattleMainOnline);
    const auto manager = Norwend::Zoz::ColosseumManager::GetInstance();
    if (!battle || !manager)
        co_return;
    const StoppedBattle stopped(*battle);
    const Ref<SceneObject> card = battle->GetCardsController().GetCard(0)->GetObject();
    co_await PlayDrama(dramaCode, 0);
    co_await TapAt(card);
    co_await PlayDrama(dramaCode, 1);
    co_await TapAt(battle->GetElixirGauge()[0]->GetObject());
    co_await PlayDrama(dramaCode, 2);
    Dim(0);
    hasPlayed_ = false;
    Follow(manager->OnCreateCharacterSuccess, &UIColosseumBattleTutorial::OnCreateCharacterSuccess);
    target->Show(target->PlaceOf(card), [] {
        return std::optional(Rect{-90, -30, 60, 60});
    });  // on his side of the map
    co_await Until([this] { return hasPlayed_; });
    target->Leave();
    co_await PlayDrama(dramaCode, 3);
}
void UIColosseumBattleTutorial::OnCreateCharacterSuccess(std::uint32_t result, std::uint32_t, const Card&, float) {
    hasPlayed_ |= result == Norwend::Network::mission_protocol::enum_result_state::success;
}
