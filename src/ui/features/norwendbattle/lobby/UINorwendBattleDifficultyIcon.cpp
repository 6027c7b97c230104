/*
 * Shows the difficulty of a game as a coloured word on a plate in PvE, and a versus sign instead
 * in the other types.
 */
#include "UINorwendBattleDifficultyIcon.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/NorwendBattleGameData.h"
#include "masterdata/NorwendBattleGameType.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendBattleDifficultyIcon);

using Norwend::Models::NorwendBattleModel;

void UINorwendBattleDifficultyIcon::Setup(const NorwendData::NorwendBattleGameData& game) {
    const bool isPvE = game.gameType == NorwendBattleModel::GameType::PvE;
    difficultyLabel->text = isPvE ? NorwendBattleModel::GetDifficultyText(game.difficulty) : "";
    UIUtility::SetActive(versusSign, !isPvE);
    const Color outlines[] = {easyLabelOutlineColor, normalLabelOutlineColor, hardLabelOutlineColor,
                              extraLabelOutlineColor};
    const auto difficulty = static_cast<std::size_t>(game.difficulty);
    // The difficulty is the index into outlines, so their order must follow its values: 0 takes
    // the easy colour, 3 the extra one. A value of 4 or more, or a negative one made huge by the
    // cast, gets a default Color.
    UIUtility::SetLableOutline(difficultyLabel, difficulty < std::size(outlines) ? outlines[difficulty] : Color());
    UIUtility::SetSprite(backSprite, NorwendBattleModel::GetDifficultySpriteName(game.difficulty), true);
    UIUtility::SetActive(backSprite, isPvE);  // a plate without a word looks like a button
}
