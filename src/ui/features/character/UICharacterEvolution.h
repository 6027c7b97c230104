#pragma once
#include "engine/Event.h"
#include "models/inventory/ItemInventoryModel.h"

class Button;
class Label;
class SkillCategoryIcon;
class Sprite;
class UICampaignBand;
class UICharacterEvolutionResult;
class UIIcon;
class UIItemDataIcon;
class UIMaterialCell;

// A character becomes more than it was: what it would be, what that costs, and the way there.
class UICharacterEvolution : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    enum class EvoluableState { Level, Gold, Materials, NextNone, others, evoluable };  // what is missing

    Bound<Button> evolutionConfirmButton{"evolutionConfirmButton"};
    bool IsEvolving = false;        // until its scene is over
    bool IsMutationEvolve = false;  // into somebody else
    Event<> OnClickOk;              // it has been asked for

    void SetUp(const Shared<Character>& characterInfo);
    bool isEvoluable() const { return evolvableState_ == EvoluableState::evoluable; }
    std::uint64_t RequiredGold() const { return requiredGold_; }
    void OnClickEvolve();

private:
    void OnShown() override;
    void OnHidden() override;
    void OnInventoryUpdated();

    void ShowNext(const NorwendData::CharacterData& next);
    void ShowMutation();
    void ShowNewSkill(const NorwendData::CharacterData& next);
    void ShowCosts();
    void ShowButton();
    void OnClickPassiveSkillDetailButton();
    void OnClickMutation();

    // ---- Evolving
    void OnConfirmed();
    void Send();
    Routine Evolve();
    bool HasEvolved(const Character& before) const;
    Shared<Character> TakeEvolved(const Character& before);
    void OnSceneOver();

    Bound<UIItemDataIcon> evolveNowItemIcon{"evolveNowItemIcon"}, evolveNextItemIcon{"evolveNextItemIcon"},
        mutationNextMutateItemIcon{"mutationNextMutateItemIcon"};  // what it may become instead
    Bound<Label> evolveNowLevelLabel{"evolveNowLevelLabel"}, evolveNowMaxLevelLabel{"evolveNowMaxLevelLabel"},
        evolveNextLevelLabel{"evolveNextLevelLabel"}, evolveNextMaxLevelLabel{"evolveNextMaxLevelLabel"};
    Bound<SceneObject> evolveNextCharacterIconObject{"evolveNextCharacterIconObject"}, mutateObject{"mutateObject"},
        nextLevelObj{"nextLevelObj"}, nextNoneObj{"nextNoneObj"}, nextArrow{"nextArrow", Absent};
    Bound<Sprite> unknownSprite{"unknownSprite"};  // in place of several
    Setting<std::vector<std::string>> unknownRarityTextureNames{"unknownRarityTextureNames", {"chara_unknown"}};
    Bound<Label> nextNoneLabel{"nextNoneLabel"}, unevolableLabel{"unevolableLabel"};
    Bound<SceneObject> newSkillAreaObj{"newSkillAreaObj"}, materialsAreaObj{"materialsAreaObj"};
    Bound<Label> newSkillNameLabel{"newSkillNameLabel"};
    Bound<UIIcon> newskillIconCell{"newskillIconCell"};
    Bound<SkillCategoryIcon> skillCategoryIcon{"skillCategoryIcon"};
    Bound<SceneObject> evolutionMaterialTable{"evolutionMaterialTable"};
    Template<UIMaterialCell> evolutionMaterialCell{"evolutionMaterialCell"};
    Bound<Label> requiredGoldLabel{"requiredGoldLabel"}, evolutionConfirmButtonLabel{"evolutionConfirmButtonLabel"};
    Setting<Color> goldLabelDefaultColor{"goldLabelDefaultColor"};
    Bound<UICampaignBand> campaignBand{"campaignBand", Absent};
    Handler onClickEvolve_{"OnClickEvolve", this, &UICharacterEvolution::OnClickEvolve, Absent},
        onClickSkill_{"OnClickPassiveSkillDetailButton", this, &UICharacterEvolution::OnClickPassiveSkillDetailButton,
                      Absent},
        onClickMutation_{"OnClickMutation", this, &UICharacterEvolution::OnClickMutation, Absent};

    Shared<Character> characterInfo_;
    Ptr<const NorwendData::PassiveSkillData> passiveSkillData_;
    EvoluableState evolvableState_ = EvoluableState::evoluable;
    std::uint64_t requiredGold_ = 0;
    std::uint32_t campaignCode_ = 0;
    std::vector<Ref<UIMaterialCell>> materialCells_;

    Shared<Character> evolvedCharacterInfo_;  // as it was before
    Ref<UICharacterEvolutionResult> evolutionResult_;
    bool isAsking_ = false;
};
