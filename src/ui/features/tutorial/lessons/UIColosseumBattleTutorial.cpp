#include <algorithm>
#include <optional>

#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumManager.h"
#include "direction/cameras/CameraControl.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/ComponentType.h"
#include "engine/Panel.h"
#include "engine/Until.h"
#include "engine/WidgetBounds.h"
#include "masterdata/ColosseumPlacementData.h"
#include "masterdata/DatabaseAsset.h"
#include "protocol/enum_result_state.h"
#include "ui/features/colosseum/battle/UIColosseumBattleMainOnline.h"
#include "ui/features/colosseum/battle/UIColosseumCardsController.h"
#include "ui/features/colosseum/battle/UIColosseumElixirGaugeOnline.h"
#include "ui/features/drama/UIDrama.h"
#include "ui/features/drama/UIDramaTalkBalloon.h"
#include "ui/features/tutorial/UITutorialContentsBase.h"
#include "ui/windows/WindowManager.h"

// The first battle of cards. It stands still until he has played one.
class UIColosseumBattleTutorial : public UITutorialContentsBase {
private:
    Routine Teach() override;
    void OnCreateCharacterSuccess(std::uint32_t result);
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

// Where the hand lies under the words that speak of it, they stand above it, and who says them with them.
struct WordsAbove {
    WordsAbove(const UIDrama& drama, const SceneObject& hand)
        : words(drama.talkBalloon->GetObject()), place(words->LocalPosition()) {
        constexpr float kHalfBalloon = 110;
        const float lift = WidgetBounds(drama.GetObject(), hand).Max().y + kHalfBalloon - place.y;
        words->SetLocalPosition(place + Vector3(0, std::max(lift, 0.0f), 0));
    }
    ~WordsAbove() {
        if (words)
            words->SetLocalPosition(place);
    }
    const Ref<SceneObject> words;
    const Vector3 place;
};

// On his own side, not far from its front.
Vector3 PlaceForCard(const Norwend::Zoz::ColosseumIDAndFlag& match) {
    const auto zones =
        Norwend::Zoz::DatabaseAsset::GetInstance().GetColosseumPlacementDataList(match.BattleCode, match.TeamID);
    const auto own =
        std::min_element(zones.begin(), zones.end(), [](const auto& a, const auto& b) { return a->score < b->score; });
    if (own == zones.end())
        return {};
    const auto& zone = **own;
    constexpr float kFromFront = 0.1f;  // the hand lies over the rest
    const float front = match.TeamID == 2 ? zone.posZ1 : zone.posZ2, back = match.TeamID == 2 ? zone.posZ2 : zone.posZ1;
    return {(zone.posX1 + zone.posX2) / 2, zone.posY, front + (back - front) * kFromFront};
}

}  // namespace

Routine UIColosseumBattleTutorial::Teach() {
    const auto battle = WindowManager::GetWindow<UIColosseumBattleMainOnline>();
    const auto manager = Norwend::Zoz::ColosseumManager::GetInstance();
    if (!battle || !manager)
        co_return;
    const StoppedBattle stopped(*battle);
    Follow(manager->OnBattleResult, &UIColosseumBattleTutorial::Close);  // nothing lies over how it has ended
    const Ref<SceneObject> card = battle->GetCardsController().GetCard(0)->GetObject();
    co_await PlayDrama(dramaCode, 0);
    co_await TapAt(card, "DIC_TUTORIAL_COLOSSEUM_CARD");
    std::optional<WordsAbove> above;
    if (const auto drama = WindowManager::GetWindow<UIDrama>())
        above.emplace(*drama, battle->GetElixirGauge()[0]->GetObject());
    co_await PlayDrama(dramaCode, 1);
    co_await TapAt(battle->GetElixirGauge()[0]->GetObject(), "DIC_TUTORIAL_COLOSSEUM_COST");
    co_await PlayDrama(dramaCode, 2);
    Dim(0);
    hasPlayed_ = false;
    Follow(manager->OnCreateCharacterSuccess, &UIColosseumBattleTutorial::OnCreateCharacterSuccess);
    const Vector3 place = PlaceForCard(*manager->IDAndFlag);
    ShowMenuExplain("Drag this card to your side of the pier.", 380);
    target->Show(target->PlaceOf(card), [this, place] { return PlaceInWorld(place); });
    constexpr double kPatience = 40;
    constexpr float kReads = 3.5f;
    const bool hasPlayed = co_await Until([this] { return hasPlayed_; }, kPatience);
    target->Leave();
    HideMenuExplain();
    if (!hasPlayed) {
        ShowMenuExplain("Never mind! The battle goes on. Play a card whenever you like.", 380);
        co_await Seconds(kReads);
        co_return;
    }
    co_await PlayDrama(dramaCode, 3);
}
void UIColosseumBattleTutorial::OnCreateCharacterSuccess(std::uint32_t result) {
    hasPlayed_ |= result == Norwend::Network::mission_protocol::enum_result_state::success;
}
