/*
 * Declares the dialog that sets old values beside new ones after experience was gained. Its two
 * public set-up methods share the same bound labels and a single cell, so each filling overwrites
 * the one before. Most labels come in before and after pairs, which the private template writes
 * together. The private flag carries the kind of subject from set-up to closing.
 */
#pragma once
#include "models/character/CharacterInventoryInfo.h"
#include "ui/windows/WindowBase.h"

class Label;
class ProgressBar;
class UICharacterCellLarge;

namespace NorwendData {
// A declaration is enough here, as the level rows are passed by reference; the source file
// includes the full type.
struct NorwendLevelTableData;
}

// What new experience has made of a character, or of the Norwend.
class UILevelUpResultDialog : public WindowBase {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;

    static void Create(const Shared<Character>& before, const Shared<Character>& after, bool isInParty);
    void SetUp(const Shared<Character>& before, const Shared<Character>& after, bool isInParty);
    void SetUpNorwend(const NorwendData::IconData& iconData, const std::string& name,
                      const NorwendData::NorwendLevelTableData& before, const NorwendData::NorwendLevelTableData& after,
                      std::uint32_t addExp);

protected:
    Bound<SceneObject> characterCellContainer{"characterCellContainer"};

private:
    // Defined in the source file, so it can be instantiated only there.
    template <class T>
    void SetupLabel(Label& before, Label& after, T beforeValue, T afterValue);
    UICharacterCellLarge& MakeCell();
    void ShowWhatCharactersHave(bool on);
    void OnClickClose();
    BackHandler onClickClose_{"OnClickClose", this, &UILevelUpResultDialog::OnClickClose};

    // The pattern that MakeCell copies for each filling.
    Template<UICharacterCellLarge> characterCellbase{"characterCellbase"};
    // An after value takes parameterUpColor if it has risen, else defaultColor.
    Setting<Color> defaultColor{"defaultColor"}, parameterUpColor{"parameterUpColor", {0, 0, 1, 1}};
    Bound<Label> beforeLevelLabel{"beforeLevelLabel"}, afterLevelLabel{"afterLevelLabel"},
        beforeMaxLevelLabel{"beforeMaxLevelLabel"}, afterMaxLevelLabel{"afterMaxLevelLabel"};
    Bound<ProgressBar> expGauge{"expGauge"};
    Bound<Label> nameLabel{"nameLabel"}, expGot{"expGot"};
    Bound<Label> beforeHpLabel{"beforeHpLabel"}, afterHpLabel{"afterHpLabel"},
        beforePhysicsAttackLabel{"beforePhysicsAttackLabel"}, afterPhysicsAttackLabel{"afterPhysicsAttackLabel"},
        beforeMagicAttackLabel{"beforeMagicAttackLabel"}, afterMagicAttackLabel{"afterMagicAttackLabel"},
        beforePhysicsDefenseLabel{"beforePhysicsDefenseLabel"}, afterPhysicsDefenseLabel{"afterPhysicsDefenseLabel"},
        beforeMagicDefenseLabel{"beforeMagicDefenseLabel"}, afterMagicDefenseLabel{"afterMagicDefenseLabel"},
        beforeSpeedLabel{"beforeSpeedLabel"}, afterSpeedLabel{"afterSpeedLabel"},
        beforeIntellectLabel{"beforeIntellectLabel"}, afterIntellectLabel{"afterIntellectLabel"};
    Bound<SceneObject> speedContainer{"speedContainer"}, intellectContainer{"intellectContainer"};

    // The cell on show, made and replaced by MakeCell alone.
    Ref<UICharacterCellLarge> characterCell_;
    // Set by SetUp and cleared by SetUpNorwend; decides whether closing runs the tutorial check.
    bool isCharacterLevelUp_ = false;
};
