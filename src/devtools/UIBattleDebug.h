/*
 * Declares a window of debug buttons, nearly all of which end in a few shared methods. Templates
 * such as ShowPage, OnClickSkill and OnClickHit turn a page, place or state into a method without
 * arguments, which is what a Handler is given here. The handlers stand in arrays grouped by
 * purpose, and what they do mostly concerns the one Target.
 */
#pragma once
#include "ui/windows/WindowBase.h"
#include "world/states/ObjectStateController.h"

class BattleObjectData;
class Button;
class InputField;
class Label;

// Drives those who fight by hand, for developers: whoever is chosen uses his skills, plays actions, is hit and falls.
class UIBattleDebug : public WindowBase {
public:
    void Open() override;
    void SetTarget(Ref<BattleObjectData> target);
    // May be empty. SetTarget also renews the label with id and name, so a direct assignment would
    // leave the old text standing.
    Ref<BattleObjectData> Target;

private:
    using Me = UIBattleDebug;
    using State = Norwend::ObjectState::OBJECT_STATE;
    void OnClickClose() { Close(); }

    // The values index pages and tabs, and kPages, being last, is their count: 4. A new page
    // belongs before kPages and needs an object, a tab and a handler of its own.
    enum Page { DEFAULT, COLOR, CREATE, PERSONAL1, kPages };
    template <Page page>
    void ShowPage() {
        UpdatePage(page);
    }
    // Remembers the page, shows its object and disables its tab, so the tab of the open page
    // cannot be pressed again.
    void UpdatePage(Page page);

    // Moves one step through the fighters, with a stop at nobody between the last and the first.
    void FindTarget(bool reversed);
    void OnClickFindNextTarget() { FindTarget(false); }
    void OnClickFindPrevTarget() { FindTarget(true); }
    void OnClickSetFocusedCharacter();

    // ---- Skills, by their places
    static std::uint64_t FindSkill(const BattleObjectData& one, std::size_t index);
    // Does nothing if the fighter has no skill at that place or no state controller, so callers
    // need not ask first.
    static void PlaySkill(BattleObjectData& one, std::size_t index);
    void PlayOwnSkill(std::size_t index);
    // Static, for it goes through the whole battle and needs no Target.
    static void PlaySkills(std::size_t index);
    template <std::size_t index>
    void OnClickSkill() {
        PlayOwnSkill(index);
    }
    template <std::size_t index>
    void OnClickAllSkill() {
        PlaySkills(index);
    }

    // ---- Actions and states
    void OnClickPlayAction();
    // States that need no further data leave extend out and send an empty one; hits fill it in.
    void PlayState(State state, const Norwend::ObjectState::ObjectStateExtend& extend = {});
    template <State state>
    void OnClickState() {
        PlayState(state);
    }
    template <State state, bool isBehind>
    void OnClickHit() {
        Hit(state, isBehind);
    }
    // Picks the extend data by state: only a side for DAMAGE, and a direction and times as well
    // for the others.
    void Hit(State state, bool isBehind);
    void OnClickStateReset();
    // Relative to where the Target faces now, so repeated clicks add up: three to the right make
    // 60 degrees.
    void Turn(int degrees);
    void OnClickRotateRight() { Turn(20); }
    void OnClickRotateLeft() { Turn(-20); }

    // ---- The other pages
    void OnClickAddColor();
    void OnClickDeleteColor();
    void OnClickCreateCharacter();
    void OnClickCreateMob();
    void OnClickAllCharacterMove();

    // Both lists are as long as Page has values and must keep its order, because UpdatePage walks
    // them with a single index.
    BoundList<SceneObject> pages{"pages", kPages};
    BoundList<Button> tabs{"tabs", kPages};
    Bound<Label> targetInfoLabel{"targetInfoLabel"};
    Bound<InputField> actionIdInput{"actionIdInput"}, colorCodeInput{"colorCodeInput"},
        createCharacterCodeInput{"createCharacterCodeInput"}, createMobCodeInput{"createMobCodeInput"},
        personal1MoveDistanceInput{"personal1MoveDistanceInput"};

    // The template argument decides which page opens, not the place in the array.
    Handler toPages_[kPages]{{"OnClickDefaultPageOpen", this, &Me::ShowPage<DEFAULT>},
                             {"OnClickColorPageOpen", this, &Me::ShowPage<COLOR>},
                             {"OnClickCreatePageOpen", this, &Me::ShowPage<CREATE>},
                             {"OnClickPersonalPageOpen", this, &Me::ShowPage<PERSONAL1>}};
    Handler toTargets_[3]{{"OnClickFindNextTarget", this, &Me::OnClickFindNextTarget},
                          {"OnClickFindPrevTarget", this, &Me::OnClickFindPrevTarget},
                          {"OnClickSetFocusedCharacter", this, &Me::OnClickSetFocusedCharacter}};
    // Names count from 1, places from 0: OnClickSkill1Attack plays place 0. For a player that is
    // the default skill, and buttons 2 to 8 reach his first seven active skills.
    Handler skills_[8]{
        {"OnClickSkill1Attack", this, &Me::OnClickSkill<0>}, {"OnClickSkill2Attack", this, &Me::OnClickSkill<1>},
        {"OnClickSkill3Attack", this, &Me::OnClickSkill<2>}, {"OnClickSkill4Attack", this, &Me::OnClickSkill<3>},
        {"OnClickSkill5Attack", this, &Me::OnClickSkill<4>}, {"OnClickSkill6Attack", this, &Me::OnClickSkill<5>},
        {"OnClickSkill7Attack", this, &Me::OnClickSkill<6>}, {"OnClickSkill8Attack", this, &Me::OnClickSkill<7>}};
    // The same shift as above, but each button drives all fighters of the battle.
    Handler allSkills_[8]{{"OnClickAllCharacterSkill1Attack", this, &Me::OnClickAllSkill<0>},
                          {"OnClickAllCharacterSkill2Attack", this, &Me::OnClickAllSkill<1>},
                          {"OnClickAllCharacterSkill3Attack", this, &Me::OnClickAllSkill<2>},
                          {"OnClickAllCharacterSkill4Attack", this, &Me::OnClickAllSkill<3>},
                          {"OnClickAllCharacterSkill5Attack", this, &Me::OnClickAllSkill<4>},
                          {"OnClickAllCharacterSkill6Attack", this, &Me::OnClickAllSkill<5>},
                          {"OnClickAllCharacterSkill7Attack", this, &Me::OnClickAllSkill<6>},
                          {"OnClickAllCharacterSkill8Attack", this, &Me::OnClickAllSkill<7>}};
    // OnClickPlayStateIdle requests IDLE, while OnClickStateReset forces it. NO_MOTION_KNOCKBACK
    // is the one hit offered only from the front. The array's length is written out, so it has to
    // grow with each entry added.
    Handler states_[13]{
        {"OnClickPlayStateAdvent", this, &Me::OnClickState<State::ADVENT>},
        {"OnClickPlayStateIdle", this, &Me::OnClickState<State::IDLE>},
        {"OnClickPlayStateDamageFront", this, &Me::OnClickHit<State::DAMAGE, false>},
        {"OnClickPlayStateDamageBack", this, &Me::OnClickHit<State::DAMAGE, true>},
        {"OnClickPlayStateKnockBackFront", this, &Me::OnClickHit<State::KNOCKBACK, false>},
        {"OnClickPlayStateKnockBackBack", this, &Me::OnClickHit<State::KNOCKBACK, true>},
        {"OnClickPlayStateNoMotionKnockBackFront", this, &Me::OnClickHit<State::NO_MOTION_KNOCKBACK, false>},
        {"OnClickPlayStateBlowFront", this, &Me::OnClickHit<State::BLOWOFF, false>},
        {"OnClickPlayStateBlowBack", this, &Me::OnClickHit<State::BLOWOFF, true>},
        {"OnClickPlayStateDead", this, &Me::OnClickState<State::DEAD>},
        {"OnClickPlayStateVictory", this, &Me::OnClickState<State::VICTORY>},
        {"OnClickStateReset", this, &Me::OnClickStateReset},
        {"OnClickPlayAction", this, &Me::OnClickPlayAction}};
    // Turning and colours concern the Target; creating and moving work on the battle and need
    // none.
    Handler others_[7]{{"OnClickRotateRight", this, &Me::OnClickRotateRight},
                       {"OnClickRotateLeft", this, &Me::OnClickRotateLeft},
                       {"OnClickAddColor", this, &Me::OnClickAddColor},
                       {"OnClickDeleteColor", this, &Me::OnClickDeleteColor},
                       {"OnClickCreateCharacter", this, &Me::OnClickCreateCharacter},
                       {"OnClickCreateMob", this, &Me::OnClickCreateMob},
                       {"OnClickAllCharacterMove", this, &Me::OnClickAllCharacterMove}};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    // Empty until a page has been shown, which is how Open knows to begin with DEFAULT.
    std::optional<Page> nowPage_;
};
