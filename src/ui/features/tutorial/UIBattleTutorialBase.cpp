#include "UIBattleTutorialBase.h"

#include "UITutorialControl.h"
#include "battle/party/BattleCourse.h"
#include "battle/party/BattleManager.h"
#include "battle/party/MobBattleData.h"
#include "battle/party/PlayerBattleData.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Until.h"
#include "field/scene/FieldScene.h"
#include "masterdata/CharacterData.h"
#include "protocol/DispatcherClient.h"
#include "ui/features/battle/UIActionButtons.h"
#include "ui/features/battle/UIActionSkillButton.h"
#include "ui/features/battle/UIBattleMain.h"
#include "ui/windows/WindowManager.h"

using Norwend::Zoz::FieldScene;
using Norwend::Zoz::NetworkManager;

COMPONENT(UIBattleTutorialBase);
COMPONENT(UIBattleSecondTryTutorial);

void UIBattleTutorialBase::Begin() {
    UITutorialContentsBase::Begin();
    if (const auto network = NetworkManager::GetInstance()) {
        Follow(network->GetReceiver().A2C_battle_damage, &UIBattleTutorialBase::OnDamage);
        Follow(network->GetReceiver().A2C_battle_skill_use, &UIBattleTutorialBase::OnSkill);
    }
    Start(CloseWithBattle());
}
// The fight waits for the player, and so do skills that are used by themselves.
class HiddenAutoSkills {
public:
    HiddenAutoSkills() {
        if (const auto display = UIBattleMain::GetInstance())
            if (const auto* button = display->GetObject().FindBelow<UIActionAutoSkillButton>(true))
                button_ = button->GetObject();
        Show(false);
    }
    HiddenAutoSkills(const HiddenAutoSkills&) = delete;
    ~HiddenAutoSkills() { Show(true); }

private:
    void Show(bool on) const {
        if (button_)
            button_->SetActive(on);
    }
    Ref<SceneObject> button_;
};

Routine UIBattleTutorialBase::CloseWithBattle() {
    const HiddenAutoSkills hidden;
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

bool UIBattleTutorialBase::IsIn(const Codes& codes, std::uint64_t code) {
    return Contains(codes, std::to_string(code));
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

bool UIBattleTutorialBase::IsOwn(std::uint32_t objectId) {
    const auto battle = BattleManager::GetInstance();
    const auto one = battle ? battle->FindCharacter(objectId) : nullptr;
    return one && one->IsSelf();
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

Routine UIBattleTutorialBase::GoOnWithout(std::string_view text) {
    constexpr float kReads = 3.5f;
    target->Leave();
    AllowAll();
    ShowMenuExplain(text, 380);
    co_await Seconds(kReads);
    HideMenuExplain();
}

Routine UIBattleTutorialBase::LetUse(Ref<PlayerBattleData> hero, std::size_t slot, Codes skills, std::string_view text,
                                     Ref<SceneObject> goal) {
    constexpr double kUntilButtons = 5, kUntilReady = 25, kPatience = 40;  // the fight waits for him
    Ref<UIActionSkillButton> button;
    co_await Until([&] { return static_cast<bool>(button = FindSkillButton(hero, slot)); }, kUntilButtons);
    if (!button)
        GiveUp("there is no such skill");
    const auto place = [this, hero, slot]() -> std::optional<Rect> {  // another one once the screen has been turned
        const auto shown = FindSkillButton(hero, slot);
        return shown ? target->PlaceOf(shown->GetObject())() : std::nullopt;
    };
    target->Show(place);
    if (!button->IsAvailableSkill())
        ShowMenuExplain("This skill is still getting ready...", 380);
    const bool isReady = co_await Until([&] { return !button || button->IsAvailableSkill(); }, kUntilReady);
    if (!isReady)
        GiveUp("the skill isn't ready");
    if (goal) {
        Allow({EventType::Pressed, EventType::Dragged, EventType::DragEnd});
        target->Show(place, PlaceInWorld(goal, 1));
    } else
        Allow({EventType::Pressed, EventType::Tapped});
    ShowMenuExplain(text, 380);
    Forget();
    const auto isUsed = [&] {
        return !hero || std::any_of(uses_.begin(), uses_.end(), [&](const SkillUse& use) {
            return use.objectid == hero->ObjectID && IsIn(skills, use.skillcode);
        });
    };
    const bool hasUsed = co_await Until([&] { return isUsed(); }, kPatience);
    const bool isUnderWay = !button || !button->IsAvailableSkill();  // he has tapped it at the last moment
    if (!hasUsed && !isUnderWay) {
        co_await GoOnWithout("Never mind! Skills wait here until you want them.");
        GiveUp("the player doesn't use the skill");
    }
    target->Leave();
    HideMenuExplain();
}

// ---- Second tries

// The server's next step takes this one's place.
Routine UIBattleSecondTryTutorial::TryAgain() {
    const auto control = WindowManager::GetWindow<UITutorialControl>();
    const std::uint32_t index = (control ? control->BattleTutorialCode : 0) + redoAddBattleTutorialCode;
    BattleCourse::SendSetSequenceIndex(index);
    AllowAll();
    constexpr double kUntilAnswer = 10;
    co_await Until([] { return false; }, kUntilAnswer);
}

BlockedSkills::BlockedSkills(std::vector<Ref<UIActionSkillButton>> buttons) : buttons_(std::move(buttons)) {
    Set(true);
}
BlockedSkills::~BlockedSkills() {
    Set(false);
}
void BlockedSkills::Set(bool on) const {
    for (const auto& button : buttons_)
        if (button)
            button->IsBlocked = on;
}
