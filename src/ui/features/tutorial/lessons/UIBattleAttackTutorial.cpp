#include <cmath>
#include <limits>

#include "battle/party/BattleManager.h"
#include "battle/party/MobBattleData.h"
#include "battle/party/PlayerBattleData.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "ui/features/battle/UIActionTargetButton.h"
#include "ui/features/battle/UIBattleMain.h"
#include "ui/features/tutorial/UIBattleTutorialBase.h"

// The first order: from one of the player's people to a monster.
class UIBattleAttackTutorial : public UIBattleTutorialBase {
private:
    Routine Teach() override;
    Ref<MobBattleData> FindInPlainView() const;
    float RoomBeside(const MobBattleData& mob) const;
    Setting<Codes> playerBaseCharacterCodeList{"playerBaseCharacterCodeList"}, targetMobCodeList{"targetMobCodeList"};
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
float UIBattleAttackTutorial::RoomBeside(const MobBattleData& mob) const {
    const auto place = PlaceInWorld(mob.GetObject(), mob.Height / 2)();
    if (!place)
        return -1;
    float room = std::numeric_limits<float>::max();
    for (const auto& [id, one] : BattleManager::GetInstance()->CharacterList)
        if (one && !one->IsEnemy() && !one->IsDead())
            if (const auto other = PlaceInWorld(one->GetObject(), 1)())
                room = std::min(room, std::abs(other->x - place->x));
    return room;
}
// Some of them stand behind the player's people.
Ref<MobBattleData> UIBattleAttackTutorial::FindInPlainView() const {
    Ref<MobBattleData> found = FindBattleMob(targetMobCodeList);
    if (found)
        for (const auto& [id, one] : BattleManager::GetInstance()->CharacterList)
            if (auto* mob = dynamic_cast<MobBattleData*>(one.Get()); mob && mob->IsEnemy() && !mob->IsDead() &&
                                                                     IsIn(targetMobCodeList, mob->MobCode()) &&
                                                                     RoomBeside(*mob) > RoomBeside(*found))
                found = *mob;
    return found;
}

Routine UIBattleAttackTutorial::Teach() {
    const auto hero = FindBattlePlayer(playerBaseCharacterCodeList);
    const auto mob = FindInPlainView();
    if (!hero || !mob)
        co_return;
    Allow({EventType::Pressed, EventType::Dragged, EventType::DragEnd});
    Forget();
    target->Show(target->PlaceOf(FaceOf(hero)), PlaceInWorld(mob->GetObject(), mob->Height / 2));
    ShowMenuExplain("Drag from this face to the monster to attack it.", 380);
    co_await Until(
        [&] { return HasHit([&](const Damage& damage) { return !mob || damage.targetobjectid == mob->ObjectID; }); });
}
