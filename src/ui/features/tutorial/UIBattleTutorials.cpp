#include "UIBattleTutorials.h"

#include <algorithm>

#include "UITutorialControl.h"
#include "battle/colosseum/ColosseumManager.h"
#include "battle/party/MobBattleData.h"
#include "battle/party/PlayerBattleData.h"
#include "core/Constants.h"
#include "direction/cameras/CameraControl.h"
#include "direction/cameras/CameraUtil.h"
#include "engine/ComponentType.h"
#include "engine/Until.h"
#include "models/login/UserFlagModel.h"
#include "protocol/Enums.h"
#include "ui/features/battle/UIActionSkillButton.h"
#include "ui/features/battle/UIActionTargetButton.h"
#include "ui/features/battle/UIBattleMain.h"
#include "ui/features/colosseum/battle/UIColosseumBattleMainOnline.h"
#include "ui/features/colosseum/battle/UIColosseumCardsController.h"
#include "ui/features/colosseum/battle/UIColosseumElixirGaugeOnline.h"
#include "ui/windows/WindowManager.h"

using Norwend::Models::UserFlagKey;
using Norwend::Models::UserFlagModel;

COMPONENT(UIBattleAttackTutorial);
COMPONENT(UIBattleSkillTutorial);
COMPONENT(UIBattleSecondTryTutorial);
COMPONENT(UIBattleHealingTutorial);
COMPONENT(UIBattleAttackSkillTutorial);
COMPONENT(UIColosseumBattleTutorial);

namespace {

struct Blocked {  // some skills can't be used meanwhile
    explicit Blocked(std::vector<Ref<UIActionSkillButton>> buttons) : buttons(std::move(buttons)) { Set(true); }
    ~Blocked() { Set(false); }
    void Set(bool on) const {
        for (const auto& button : buttons)
            if (button)
                button->IsBlocked = on;
    }
    std::vector<Ref<UIActionSkillButton>> buttons;
};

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

// ---- Orders

// His face at the lower edge of the screen: that is where orders begin.
static Ref<SceneObject> FaceOf(const Ref<PlayerBattleData>& hero) {
    if (const auto display = UIBattleMain::GetInstance())
        for (auto* face : display->GetObject().FindAllBelow<UIActionTargetButton>())
            if (face->Owner() == hero.Get())
                return face->GetObject();
    return nullptr;
}

Routine UIBattleAttackTutorial::Teach() {
    const auto hero = FindBattlePlayer(playerBaseCharacterCodeList);
    const auto mob = FindBattleMob(targetMobCodeList);
    if (!hero || !mob)
        co_return;
    Allow({EventType::Pressed, EventType::Dragged, EventType::DragEnd});
    Forget();
    target->Show(target->PlaceOf(FaceOf(hero)), PlaceInWorld(mob->GetObject(), mob->Height / 2));
    ShowMenuExplain("DIC_TUTORIAL_BATTLE_ATTACK", 380);
    co_await Until([&] {
        return std::any_of(Damages().begin(), Damages().end(),
                           [&](const Damage& damage) { return !mob || damage.targetobjectid == mob->ObjectID; });
    });
}

// ---- Skills

Routine UIBattleSkillTutorial::Teach() {
    UserFlagModel::Set(UserFlagKey::CategoryMenuItem, UserFlagKey::IndexMenuItemBattleSKilles, 0);
    UserFlagModel::Get().Request(UserFlagKey::CategoryMenuItem);
    co_await Seconds(WaitSecond);  // the buttons come
    const auto hero = FindBattlePlayer(playerBaseCharacterCodeList);
    if (!hero)
        co_return;
    const auto button = FindSkillButton(hero, static_cast<std::size_t>(targetSkillSlot));
    Allow({});
    PointAt(button);
    co_await Until([&] { return button && button->IsAvailableSkill(); });
    Allow({EventType::Pressed, EventType::Tapped});
    ShowMenuExplain("DIC_TUTORIAL_BATTLE_SKILL", 380);
    Forget();
    co_await Until([&] { return !hero || HasUsed(hero, skillCodeList); });
}

void UIBattleSecondTryTutorial::Show(const Ref<UIActionSkillButton>& button, const Ref<SceneObject>& goal) {
    if (isDragUse) {
        Allow({EventType::Pressed, EventType::Dragged, EventType::DragEnd});
        target->Show(target->PlaceOf(button->GetObject()), PlaceInWorld(goal, 1));
    } else {
        Allow({EventType::Pressed, EventType::Tapped});
        PointAt(button);
    }
}
// The server's next step takes this one's place.
Routine UIBattleSecondTryTutorial::TryAgain() {
    const auto control = WindowManager::GetWindow<UITutorialControl>(WindowIndex::TutorialControl);
    SendSetSequenceIndex((control ? control->BattleTutorialCode : 0) + redoAddBattleTutorialCode);
    AllowAll();
    co_await Until([] { return false; });
}

Routine UIBattleHealingTutorial::Teach() {
    const auto healer = FindBattlePlayer(healerBaseCharacterCodeList);
    Codes others = targetBaseCharacterCodeList;
    std::erase_if(others, [&](const auto& code) {
        const Codes& healers = healerBaseCharacterCodeList;
        return std::find(healers.begin(), healers.end(), code) != healers.end();
    });
    const auto wounded = FindBattlePlayer(others);
    if (!healer || !wounded)
        co_return;
    const auto button = FindSkillButton(healer, 0);
    const Blocked blocked({FindSkillButton(wounded, 0)});
    PointAt(button);
    co_await Until([&] { return button && button->IsAvailableSkill(); });
    Show(button, wounded->GetObject());
    ShowMenuExplain("DIC_TUTORIAL_BATTLE_HEALING", 380);
    Forget();
    co_await Until([&] { return !healer || HasUsed(healer, healSkillCodeList); });
    target->Leave();
    HideMenuExplain();
    const auto isHealed = [&] {
        return std::any_of(Damages().begin(), Damages().end(), [&](const Damage& damage) {
            return IsOneOf(damage.targetobjectid, targetBaseCharacterCodeList) &&
                   IsIn(healSkillCodeList, damage.skillcode) &&
                   damage.damagetype == Norwend::Network::mission_protocol::enum_damage_type::recover;
        });
    };
    const bool isDone = co_await Until([&] { return isHealed(); }, skillDecisionSecond);
    if (!isDone)
        co_await TryAgain();
}

Routine UIBattleAttackSkillTutorial::Teach() {
    const auto hero = FindBattlePlayer(playerBaseCharacterCodeList);
    const auto mob = FindBattleMobFirst();
    if (!hero || !mob)
        co_return;
    const auto button = FindSkillButton(hero, 0);
    auto buttons = SkillButtons();
    std::erase(buttons, button);
    const Blocked others(std::move(buttons));
    PointAt(button);
    co_await Until([&] { return button && button->IsAvailableSkill(); });
    Show(button, mob->GetObject());
    ShowMenuExplain("DIC_TUTORIAL_BATTLE_ATTACK_SKILL", 380);
    Forget();
    co_await Until([&] { return !hero || HasUsed(hero, attackSkillCodeList); });
    target->Leave();
    HideMenuExplain();
    const auto hits = [&](bool isDeadly) {
        return std::any_of(Damages().begin(), Damages().end(), [&](const Damage& damage) {
            return hero && damage.fromobjectid == hero->ObjectID && IsIn(attackSkillCodeList, damage.skillcode) &&
                   (!isDeadly || !damage.targetobjecthp);
        });
    };
    constexpr double kPatience = 10, kLastHit = 2;  // seconds until it hits, and until its actions are over
    const bool hasHit = co_await Until([&] { return hits(false); }, kPatience);
    const bool hasBeaten = hasHit && co_await Until([&] { return hits(true); }, kLastHit);
    if (!hasBeaten)
        co_await TryAgain();
}

// ---- Cards

Routine UIColosseumBattleTutorial::Teach() {
    const auto battle = WindowManager::GetWindow<UIColosseumBattleMainOnline>(WindowIndex::ColosseumBattleMainOnline);
    const auto manager = Norwend::Zoz::ColosseumManager::GetInstance();
    if (!battle || !manager)
        co_return;
    const StoppedBattle stopped(*battle);
    const Ref<SceneObject> card = battle->GetCardsController().GetCard(0)->GetObject();
    co_await PlayDrama(dramaCode, 0, ScreenWishes());
    co_await TapAt(card);
    co_await PlayDrama(dramaCode, 1, ScreenWishes());
    co_await TapAt(battle->GetElixirGauge()[0]->GetObject());
    co_await PlayDrama(dramaCode, 2, ScreenWishes());
    Dim(0);
    hasPlayed_ = false;
    Follow(manager->OnCreateCharacterSuccess, &UIColosseumBattleTutorial::OnCreateCharacterSuccess);
    target->Show(target->PlaceOf(card), [] {
        return std::optional(Rect{-90, -30, 60, 60});
    });  // on his side of the map
    co_await Until([this] { return hasPlayed_; });
    target->Leave();
    co_await PlayDrama(dramaCode, 3, ScreenWishes());
}
void UIColosseumBattleTutorial::OnCreateCharacterSuccess(std::uint32_t result, std::uint32_t, const Card&, float) {
    hasPlayed_ |= result == Norwend::Network::mission_protocol::enum_result_state::success;
}
