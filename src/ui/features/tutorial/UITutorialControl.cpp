#include "UITutorialControl.h"

#include "engine/ComponentType.h"
#include "tutorial/TutorialManager.h"
#include "ui/features/tutorial/TutorialWindow.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UITutorialControl);

static std::optional<WindowIndex> WindowOfType(UITutorialControl::TutorialType type) {
    using enum WindowIndex;
    using Control = UITutorialControl;
    static constexpr std::pair<Control::TutorialType, WindowIndex> kWindows[] = {
        {Control::FieldCamera, TutorialFieldCamera},
        {Control::FieldMove, TutorialFieldMove},
        {Control::FieldMob1, TutorialFieldMob1},
        {Control::FieldNpc, TutorialFieldNpc},
        {Control::FieldMob2, TutorialFieldMob2},
        {Control::BattleAttack, TutorialBattleAttack},
        {Control::BattleSkill, TutorialBattleSkill},
        {Control::BattleHealing, TutorialBattleHealing},
        {Control::BattleSkillAttack, TutorialBattleAttackSkill},
        {Control::FieldMenu, TutorialFieldMenu},
        {Control::QuestAuto, TutorialQuestAuto},
        {Control::WarpPoint, TutorialWarpPoint},
        {Control::SellGold, TutorialSellGold},
        {Control::Shop, TutorialShop},
        {Control::Guild, TutorialGuild},
        {Control::StaminaEmpty, TutorialStaminaEmpty},
        {Control::Map, TutorialMap},
        {Control::Duel, TutorialDuel},
        {Control::NorwendFacility, TutorialNorwendFacility},
        {Control::NorwendExterior, TutorialNorwendExterior},
        {Control::Smithing, TutorialSmithing},
        {Control::Kibidango, TutorialKibidango},
        {Control::Lottery, TutorialLottery},
        {Control::evolutionLevel, TutorialEvolutionLevel},
        {Control::EquipStrengthening, TutorialEquipStrengthening},
        {Control::NorwendFacilityLevelUp, TutorialNorwendFacilityLevelUp},
        {Control::SkillStrengthening, TutorialSkillStrengthening},
        {Control::Autopilot, TutorialAutopilot},
        {Control::ReviewFirst, TutorialReviewFirst},
        {Control::ReviewSecond, TutorialReviewSecond},
        {Control::Friend, TutorialFriend},
        {Control::HighRarityEquipStrengthening, TutorialHighRarityEquipStrengthening},
        {Control::LotteryFacilitySetting, TutorialLotterySetting},
        {Control::Colosseum, TutorialBattleColosseum},
        {Control::ColosseumMenu, TutorialMenuColosseum},
        {Control::AnimaEnhance, TutorialAnimaEnhance},
        {Control::Card, TutorialCardFirst}};
    for (const auto& [known, window] : kWindows)
        if (known == type)
            return window;
    return {};
}
// Only those that teach something.
static bool CanTeach(WindowIndex window) {
    const auto* type = FindType(Game::NewResources::EntryOf(window).windowClass);
    return type && type->create;
}

// ---- What is asked for

void UITutorialControl::With(const std::function<void(UITutorialControl&)>& ask) {
    WindowManager::PerformedToCreateAndWindow<UITutorialControl>(ask);
}

std::optional<WindowIndex> UITutorialControl::WindowOf(const TutorialSettings& settings, std::uint32_t code) {
    return code && code <= settings->size() ? Game::NewResources::FindWindowIndex(settings->at(code - 1))
                                            : std::nullopt;
}
void UITutorialControl::RequestFieldTutorial(std::uint32_t tutorialCode, const Callback<>& onComplate) {
    With([=](UITutorialControl& control) {
        control.Ask({WindowOf(control.fieldTutorialSettingList, tutorialCode), onComplate, true});
    });
}
void UITutorialControl::RequestBattleTutorial(const std::string& eventName, std::uint32_t tutorialCode,
                                              const Callback<>& onComplate) {
    With([=](UITutorialControl& control) {
        control.BattleTutorialCode = tutorialCode;
        Request request{{}, onComplate, true};
        for (const BattleTutorialSetting& battle : control.battleTutorialSettingList)
            if (battle.battleEventName == eventName)
                request.window = WindowOf(battle.settings, tutorialCode);
        control.Ask(request);
    });
}
void UITutorialControl::RequestMenuTutorial(std::string_view key, const Callback<>& onComplate) {
    With([window = Norwend::Zoz::TutorialManager::MenuWindowOf(key), onComplate](UITutorialControl& control) {
        control.Ask({window, onComplate});
    });
}
void UITutorialControl::RequestColosseumTutorial(TutorialType type, const Callback<>& onComplate) {
    With([=](UITutorialControl& control) { control.Ask({WindowOfType(type), onComplate, true}); });
}
void UITutorialControl::RequestTutorialType(TutorialType tutorialType, const Callback<>& onComplate) {
    With([=](UITutorialControl& control) { control.Ask({WindowOfType(tutorialType), onComplate}); });
}

bool UITutorialControl::HoldsWorld() {
    const auto control = WindowManager::GetWindow<UITutorialControl>();
    if (!control || !control->IsOpen())
        return false;
    const auto window = control->current_ ? control->current_->window : std::nullopt;
    const auto lesson = window ? WindowManager::GetWindow<TutorialWindow>(*window) : nullptr;
    return !lesson || lesson->HoldsWorld();
}

// ---- One at a time

void UITutorialControl::Ask(const Request& request) {
    if (current_ && IsOpen() && !request.isServers) {
        waiting_.push_back(request);
        return;
    }
    showing_.Stop();
    if (const auto before = std::exchange(current_, request); before && before->window)
        WindowManager::Delete(*before->window);
    if (!request.window || !CanTeach(*request.window))
        return Close();
    Open();
    showing_ = Start(Show(*request.window));
}

Routine UITutorialControl::Show(WindowIndex window) {
    WindowManager::CreateAndOpen(window);
    co_await WindowManager::UntilClosed(window);
    const auto lesson = WindowManager::GetWindow<TutorialWindow>(window);
    if (current_ && lesson && lesson->IsPutOff())
        current_->onComplate = {};  // the player hasn't learnt it
    Close();
}

// Whoever has asked hears of it last: he may want the next one.
void UITutorialControl::Close() {
    const auto ended = std::exchange(current_, std::nullopt);
    showing_.Stop();
    if (ended && ended->window)
        WindowManager::Close(*ended->window);
    WindowBase::Close();
    if (ended)
        ended->onComplate();
    if (current_ || waiting_.empty())
        return;
    const Request next = waiting_.front();
    waiting_.pop_front();
    Ask(next);
}
