#include <cmath>
#include <limits>
#include <tuple>

#include "battle/party/BattleManager.h"
#include "battle/party/BattleOrders.h"
#include "battle/party/BattlePointer.h"
#include "battle/party/MobBattleData.h"
#include "battle/party/PlayerBattleData.h"
#include "core/LayerUtility.h"
#include "direction/cameras/BattleCameraControl.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Panel.h"
#include "engine/PointerRouter.h"
#include "engine/Until.h"
#include "ui/features/battle/UIActionTargetButton.h"
#include "ui/features/battle/UIBattleCharacterHP.h"
#include "ui/features/battle/UIBattleMain.h"
#include "ui/features/tutorial/UIBattleTutorialBase.h"

namespace LayerUtility = Norwend::Zoz::LayerUtility;

// The first order: from one of the player's people to a monster.
class UIBattleAttackTutorial : public UIBattleTutorialBase {
private:
    Routine Teach() override;
    Ref<MobBattleData> FindInPlainView() const;
    std::optional<Rect> PlaceOfGoal();
    Setting<Codes> playerBaseCharacterCodeList{"playerBaseCharacterCodeList"}, targetMobCodeList{"targetMobCodeList"};
    Ref<MobBattleData> goal_;  // of the hand
};
COMPONENT(UIBattleAttackTutorial);

// His face at the lower edge of the screen: that is where orders begin.
static Ref<SceneObject> FaceOf(const Ref<PlayerBattleData>& hero) {
    if (const auto display = UIBattleMain::GetInstance())
        for (auto* face : display->GetObject().FindAllBelow<UIActionTargetButton>())
            if (face->Owner() == hero.Get())
                return face->GetObject();
    return nullptr;
}

// On the screen, up to the next one of the player's people.
static float RoomBeside(const MobBattleData& mob) {
    const auto* camera = Camera::Main();
    float room = std::numeric_limits<float>::max();
    for (const auto& [id, one] : BattleManager::GetInstance()->CharacterList)
        if (camera && one && !one->IsEnemy() && !one->IsDead())
            room = std::min(room, std::abs(camera->WorldToViewportPoint(one->GetObject().Position()).x -
                                           camera->WorldToViewportPoint(mob.GetObject().Position()).x));
    return room;
}
static Vector3 MiddleOf(const MobBattleData& mob) {
    return mob.GetObject().Position() + Vector3(0, mob.Height / 2, 0);
}
// A finger at his middle means him, and nobody who stands before him. At the sides the view would run away from it.
static bool IsWithinReach(const MobBattleData& mob) {
    const auto* camera = Camera::Main();
    const Vector3 seen = camera ? camera->WorldToViewportPoint(MiddleOf(mob)) : Vector3();
    const bool isOnScreen = seen.z > 0 && !BattleCameraControl::IsAtEdge(seen.x) && seen.y > 0 && seen.y < 1;
    const Vector2 screen = Display::Size(), pixels{seen.x * screen.x, seen.y * screen.y};
    const auto* top = isOnScreen ? PointerRouter::ObjectAt(pixels) : nullptr;
    const bool isCovered = top && top->FindAbove<Panel>() && !top->FindAbove<UIBattleCharacterHP>();
    return isOnScreen && !isCovered &&
           BattlePointer::GetPressedBattleObjectData(pixels, LayerUtility::Enemy.Mask() | LayerUtility::Friend.Mask())
                   .Get() == &mob;
}

// Some of them stand behind each other, or behind the player's people.
Ref<MobBattleData> UIBattleAttackTutorial::FindInPlainView() const {
    Ref<MobBattleData> found;
    std::tuple<bool, bool, float> best;
    if (const auto battle = BattleManager::GetInstance())
        for (const auto& [id, one] : battle->CharacterList)
            if (auto* mob = dynamic_cast<MobBattleData*>(one.Get()); mob && mob->IsEnemy() && !mob->IsDead()) {
                const std::tuple rank(IsWithinReach(*mob), IsIn(targetMobCodeList, mob->MobCode()), RoomBeside(*mob));
                if (found && rank <= best)
                    continue;
                found = *mob;
                best = rank;
            }
    return found;
}
// They walk about: the hand stays with one for as long as a finger can reach him.
std::optional<Rect> UIBattleAttackTutorial::PlaceOfGoal() {
    const bool isThere = goal_ && !goal_->IsDead();
    if (!isThere || !IsWithinReach(*goal_))
        if (const auto other = FindInPlainView(); !isThere || (other && IsWithinReach(*other)))
            goal_ = other;
    return goal_ ? PlaceInWorld(MiddleOf(*goal_)) : std::nullopt;
}

// Whoever of the player's people it is, and whichever monster.
static bool HasOrderedAttack() {
    const auto battle = BattleManager::GetInstance();
    return battle && battle->CharacterList.First([](const auto& one) {
        return one && one->IsSelf() && one->IsActiveTarget && one->Target && one->Target->IsEnemy();
    });
}

Routine UIBattleAttackTutorial::Teach() {
    constexpr double kPatience = 40, kUntilHit = 5;
    const auto hero = FindBattlePlayer(playerBaseCharacterCodeList);
    goal_ = FindInPlainView();
    if (!hero || !goal_)
        co_return;
    Allow({EventType::Pressed, EventType::Dragged, EventType::DragEnd});
    target->Show(target->PlaceOf(FaceOf(hero)), [this] { return PlaceOfGoal(); });
    ShowMenuExplain("Drag from this face to the monster to attack it.", 380);
    const bool hasOrdered = co_await Until([] { return HasOrderedAttack(); }, kPatience);
    if (!hasOrdered) {
        if (const auto battle = BattleManager::GetInstance(); battle && hero && goal_)
            battle->Orders->SendObjectMoveRequest(*hero, goal_->GetObject().Position(), goal_.Get());
        co_await GoOnWithout("Never mind, your friends know what to do! You can send them to a monster at any time.");
        co_return;
    }
    Forget();
    target->Leave();
    ShowMenuExplain("Well done! There they go.", 380);
    co_await Until([this] { return HasHit([](const Damage& damage) { return IsOwn(damage.fromobjectid); }); },
                   kUntilHit);
}
