#include "UITutorialContentsBase.h"

#include <algorithm>

#include "battle/party/BattleManager.h"
#include "battle/party/MobBattleData.h"
#include "battle/party/PlayerBattleData.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/Panel.h"
#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "masterdata/Records.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "ui/features/battle/UIActionSkillButton.h"
#include "ui/features/battle/UIBattleMain.h"
#include "ui/features/battle/WorldPlace.h"
#include "ui/windows/WindowManager.h"

using Norwend::Zoz::FieldScene;
using Norwend::Zoz::InputControl;
using Norwend::Zoz::NetworkManager;

COMPONENT(UITutorialContentsBase);
COMPONENT(UIBattleTutorialBase);

void UITutorialContentsBase::Begin() {
    Dim(0);
    if (const auto input = InputControl::GetInstance())
        Follow(input->Validator, &UITutorialContentsBase::Validate);
}
void UITutorialContentsBase::Validate(EventType type, Vector2, bool& isValid) {
    isValid &= !allowed_ || std::find(allowed_->begin(), allowed_->end(), type) != allowed_->end();
}

TutorialTarget::Place UITutorialContentsBase::PlaceInWorld(Ref<SceneObject> thing, float height) const {
    return [this, thing, height]() -> std::optional<Rect> {
        if (!thing)
            return std::nullopt;
        constexpr float kSize = 60;
        const WorldPlace place(thing->Position() + Vector3(0, height, 0));
        if (!place.IsSeen())
            return std::nullopt;
        const Vector2 at = place.At(frontObjectsPanel->GetObject());
        return Rect{at.x - kSize / 2, at.y - kSize / 2, kSize, kSize};
    };
}

// ---- Battles

void UIBattleTutorialBase::Begin() {
    UITutorialContentsBase::Begin();
    if (const auto network = NetworkManager::GetInstance()) {
        Follow(network->GetReceiver().A2C_battle_damage, &UIBattleTutorialBase::OnDamage);
        Follow(network->GetReceiver().A2C_battle_skill_use, &UIBattleTutorialBase::OnSkill);
    }
    Start(CloseWithBattle());
}
Routine UIBattleTutorialBase::CloseWithBattle() {
    co_await Until([] {
        const auto field = FieldScene::GetInstance();
        const auto battle = BattleManager::GetInstance();
        return !field || !field->IsBattleScene() || !battle || battle->IsBattleResult;
    });
    Close();
}

void UIBattleTutorialBase::Forget() {
    damages_.clear();
    uses_.clear();
}
void UIBattleTutorialBase::OnDamage(const std::vector<Damage>& damages) {
    damages_.insert(damages_.end(), damages.begin(), damages.end());
}
void UIBattleTutorialBase::OnSkill(const std::vector<SkillUse>& uses) {
    uses_.insert(uses_.end(), uses.begin(), uses.end());
}
void UIBattleTutorialBase::SendSetSequenceIndex(std::uint32_t index) {
    NetworkManager::SenderCL([index](auto& sender) { sender.C2A_battle_request_set_sequence_index(index); });
}

bool UIBattleTutorialBase::IsIn(const Codes& codes, std::uint64_t code) {
    return std::find(codes.begin(), codes.end(), std::to_string(code)) != codes.end();
}
bool UIBattleTutorialBase::HasUsed(const Ref<PlayerBattleData>& hero, const Codes& skills) const {
    return hero && std::any_of(uses_.begin(), uses_.end(), [&](const SkillUse& use) {
               return use.objectid == hero->ObjectID && IsIn(skills, use.skillcode);
           });
}

template <class T, class F>
static Ref<T> FindIn(F matches) {
    if (const auto battle = BattleManager::GetInstance())
        for (const auto& [id, one] : battle->CharacterList)
            if (auto* found = dynamic_cast<T*>(one.Get()); found && matches(*found))
                return *found;
    return nullptr;
}
Ref<PlayerBattleData> UIBattleTutorialBase::FindBattlePlayer(const Codes& baseCodes) {
    return FindIn<PlayerBattleData>([&](const PlayerBattleData& one) {
        return one.IsSelf() && one.CharacterData && IsIn(baseCodes, one.CharacterData->baseCharacterCode);
    });
}
Ref<MobBattleData> UIBattleTutorialBase::FindBattleMob(const Codes& codes) {
    return FindIn<MobBattleData>([&](const MobBattleData& one) {
        return one.IsEnemy() && !one.IsDead() && (codes.empty() || IsIn(codes, one.MobCode()));
    });
}

bool UIBattleTutorialBase::IsOneOf(std::uint32_t objectId, const Codes& baseCodes) {
    const auto battle = BattleManager::GetInstance();
    const auto one = battle ? battle->FindCharacter(objectId) : nullptr;
    return one && one->charaData() && IsIn(baseCodes, one->charaData()->baseCharacterCode);
}

std::vector<Ref<UIActionSkillButton>> UIBattleTutorialBase::SkillButtons() {
    std::vector<Ref<UIActionSkillButton>> buttons;
    if (const auto display = UIBattleMain::GetInstance())
        for (auto* button : display->GetObject().FindAllBelow<UIActionSkillButton>())
            buttons.emplace_back(button);
    return buttons;
}
Ref<UIActionSkillButton> UIBattleTutorialBase::FindSkillButton(const Ref<PlayerBattleData>& hero, std::size_t slot) {
    for (const auto& button : SkillButtons())
        if (hero && button->Owner() == hero.Get() && !slot--)
            return button;
    return nullptr;
}
// Touches go on to it: it is pressed, dragged and held as always.
void UIBattleTutorialBase::PointAt(const Ref<UIActionSkillButton>& button) {
    if (button)
        target->Show(target->PlaceOf(button->GetObject()));
}
