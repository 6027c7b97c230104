#pragma once
#include "core/NorwendBehaviour.h"
#include "models/card/CardSorting.h"

class Button;
class CostGoldView;
class UICardListCell;
class UICardParameters;

// Makes a card better with others, which are used up; and once it can get no better, raises its rarity.
class UICardRefine : public NorwendBehaviour {
public:
    using CardInventoryInfo = Norwend::Models::CardInventoryInfo;
    using Card = Shared<CardInventoryInfo>;
    using Cards = Norwend::Models::CardSorting::Cards;
    enum class Mode { SelectTarget, SelectMaterial, WaitResult };

    Callback<> onChangeMode;  // the list of cards means something else now
    Callback<> onRarityUp;    // has just happened

    void Setup(const Card& card);                    // null: there is none. Nothing changes once materials are chosen
    void UpdateRefineParam(const Cards& materials);  // in the order in which they were chosen
    Mode mode() const { return mode_; }
    Card Target() const;
    static CardInventoryInfo Refined(const CardInventoryInfo& target, const Cards& materials);

private:
    void OnShown() override { SetMode(Mode::SelectTarget); }
    void OnHidden() override;
    void SetMode(Mode mode);
    void ShowTarget();
    void OnClickRefine() { SetMode(Mode::SelectMaterial); }
    void OnClickRarityUp();
    void OnClickDecideMaterials();
    void OnClickCancelMaterials() { SetMode(Mode::SelectTarget); }
    Routine Refine();
    Routine RarityUp();

    Bound<SceneObject> selectTargetObject{"selectTargetObject"}, selectMaterialObject{"selectMaterialObject"},
        notSelectedCardObject{"notSelectedCardObject"};  // one of them is seen
    Bound<UICardListCell> cellSelectedTargetCard{"cellSelectedTargetCard"}, cellTargetCard{"cellTargetCard"};
    Bound<UICardParameters> selectedTarget{"selectedTarget"}, targetBefore{"targetBefore"}, targetAfter{"targetAfter"};
    Bound<Button> refineButton{"refineButton"}, rarityupButton{"rarityupButton"},
        materialDicisionButton{"materialDicisionButton"};
    Bound<CostGoldView> goldLabel{"goldLabel"};

    Handler onClickRefine_{"OnClickRefine", this, &UICardRefine::OnClickRefine, Absent};
    Handler onClickRarityUp_{"OnClickRarityUp", this, &UICardRefine::OnClickRarityUp, Absent};
    Handler onClickDecideMaterials_{"OnClickDecideMaterials", this, &UICardRefine::OnClickDecideMaterials, Absent};
    Handler onClickCancelMaterials_{"OnClickCancelMaterials", this, &UICardRefine::OnClickCancelMaterials};

    Mode mode_ = Mode::SelectTarget;
    std::uint32_t targetSerial_ = 0;
    Cards materials_;
};
