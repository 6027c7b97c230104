/*
 * Fills one dialog with a before-and-after comparison, either for a character or for the Norwend.
 * Create opens the window and hands it to SetUp, while SetUpNorwend fills the same labels from two
 * level rows. Both paths first replace the cell through MakeCell, then write label pairs through
 * SetupLabel, and use ShowWhatCharactersHave to show or hide the parts that only a character uses.
 * The flag isCharacterLevelUp_ remembers which path ran, and OnClickClose reads it.
 */
#include "UILevelUpResultDialog.h"

#include "UICharacterCells.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/TextOf.h"
#include "models/character/LevelGauge.h"
#include "ui/features/hud/UIFieldMenu.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::CharacterParameterInfo;

COMPONENT(UILevelUpResultDialog);

// The lambda captures by value, so both shared pointers stay alive until the dialog exists and
// SetUp has run.
void UILevelUpResultDialog::Create(const Shared<Character>& before, const Shared<Character>& after, bool isInParty) {
    WindowManager::CreateAndOpen<UILevelUpResultDialog>(
        [=](UILevelUpResultDialog& dialog) { dialog.SetUp(before, after, isInParty); });
}

// Only a strict rise gets parameterUpColor: 120 to 135 is highlighted, while 80 to 80, or a drop,
// gets defaultColor. The colour is written in both cases, so a highlight from an earlier filling
// does not stay behind. Both values must deduce to the same T.
template <class T>
void UILevelUpResultDialog::SetupLabel(Label& before, Label& after, T beforeValue, T afterValue) {
    before.text = AmountText(beforeValue);
    after.text = AmountText(afterValue);
    after.color = beforeValue < afterValue ? parameterUpColor : defaultColor;
}

// Deletes the cell of an earlier filling before it makes the next, so repeated set-ups do not pile
// cells up in the container. The returned reference is good until the next call, which deletes
// that cell.
UICharacterCellLarge& UILevelUpResultDialog::MakeCell() {
    UIUtility::DeleteObject(characterCell_);
    characterCell_ = UIUtility::Instantiate(characterCellContainer, characterCellbase);
    characterCell_->GetObject().SetActive(true);
    characterCell_->ShowNameLabel(false);  // which stands below it
    UIUtility::SetActive(characterCell_->stanimaContainer, false);
    return *characterCell_;
}

void UILevelUpResultDialog::SetUp(const Shared<Character>& before, const Shared<Character>& after, bool isInParty) {
    isCharacterLevelUp_ = true;
    auto& cell = MakeCell();
    cell.Setup(after, isInParty);
    cell.UpdateIconShowStatus(UICharacterCellBase::eIconDisp::Attribute);

    const std::string most = TextOf("DIC_CMN_MAX_FORMAT");
    SetupLabel(*beforeLevelLabel, *afterLevelLabel, before->Level, after->Level);
    beforeMaxLevelLabel->text = FormatText(most, before->MaxLevel());
    afterMaxLevelLabel->text = FormatText(most, after->MaxLevel());
    nameLabel->text = before->Name;
    // Experience is kept as a total, so the gain is the difference: 1200 before and 1500 after
    // gives "+ 300".
    expGot->text = "+ " + AmountText(after->Expericence - before->Expericence);
    const float gauge = Norwend::Models::LevelGauge(OrEmpty(after->Data).expCode, after->Expericence);
    // At the level cap the gauge is shown full, whatever share the experience table gives.
    expGauge->SetValue(after->Level >= after->MaxLevel() ? 1 : gauge, false);

    ShowWhatCharactersHave(true);
    // Either parameter set may be missing. A default-constructed one then stands in, so the label
    // pairs below can be filled without further checks.
    const auto old = before->ParameterInfo(), grown = after->ParameterInfo();
    const CharacterParameterInfo was = old ? *old : CharacterParameterInfo(),
                                 is = grown ? *grown : CharacterParameterInfo();
    SetupLabel(*beforeHpLabel, *afterHpLabel, was.Hp, is.Hp);
    SetupLabel(*beforePhysicsAttackLabel, *afterPhysicsAttackLabel, was.PhysicsAttack, is.PhysicsAttack);
    SetupLabel(*beforeMagicAttackLabel, *afterMagicAttackLabel, was.MagicAttack, is.MagicAttack);
    SetupLabel(*beforePhysicsDefenseLabel, *afterPhysicsDefenseLabel, was.PhysicsDefense, is.PhysicsDefense);
    SetupLabel(*beforeMagicDefenseLabel, *afterMagicDefenseLabel, was.MagicDefense, is.MagicDefense);
    SetupLabel(*beforeSpeedLabel, *afterSpeedLabel, was.Speed, is.Speed);
    SetupLabel(*beforeIntellectLabel, *afterIntellectLabel, was.Intellect, is.Intellect);
}

void UILevelUpResultDialog::SetUpNorwend(const NorwendData::IconData& iconData, const std::string& name,
                                         const NorwendData::NorwendLevelTableData& before,
                                         const NorwendData::NorwendLevelTableData& after, std::uint32_t addExp) {
    // Keeps OnClickClose from running the tutorial check, which belongs to characters.
    isCharacterLevelUp_ = false;
    auto& cell = MakeCell();
    cell.SetUpIconData(iconData, name);
    cell.ClearBadge();
    cell.UpdateIconShowStatus(UICharacterCellBase::eIconDisp::Off);

    SetupLabel(*beforeLevelLabel, *afterLevelLabel, before.level, after.level);
    // The Norwend's rows are shown without a level cap. Clearing both labels also removes what a
    // character's set-up may have left there.
    beforeMaxLevelLabel->text = afterMaxLevelLabel->text = "";
    nameLabel->text = name;
    expGot->text = AmountText(addExp);
    SetupLabel(*beforeHpLabel, *afterHpLabel, before.hp, after.hp);
    SetupLabel(*beforePhysicsAttackLabel, *afterPhysicsAttackLabel, before.physicsAttack, after.physicsAttack);
    SetupLabel(*beforeMagicAttackLabel, *afterMagicAttackLabel, before.magicAttack, after.magicAttack);
    SetupLabel(*beforePhysicsDefenseLabel, *afterPhysicsDefenseLabel, before.physicsDefense, after.physicsDefense);
    SetupLabel(*beforeMagicDefenseLabel, *afterMagicDefenseLabel, before.magicDefense, after.magicDefense);
    // Speed and intellect get no values on this path, so their containers are hidden along with
    // the gauge.
    ShowWhatCharactersHave(false);
}

// The Norwend has neither, and its gauge was seen before.
void UILevelUpResultDialog::ShowWhatCharactersHave(bool on) {
    UIUtility::SetActive(expGauge, on);
    UIUtility::SetActive(speedContainer, on);
    UIUtility::SetActive(intellectContainer, on);
}

void UILevelUpResultDialog::OnClickClose() {
    // The check runs before Close, and only if SetUp was the last to fill the dialog.
    if (isCharacterLevelUp_)
        UIFieldMenu::CheckTutorialEvolutionLevel();
    Close();
}
