#include "UINorwendBattleDifficultyIcon.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/TextOf.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendBattleDifficultyIcon);

using Norwend::Models::NorwendBattleModel;

void UINorwendBattleDifficultyIcon::Setup(const NorwendData::NorwendBattleGameData& game) {
    const bool isPvE = game.gameType == NorwendBattleModel::GameType::PvE;
    difficultyLabel->text =
        isPvE ? NorwendBattleModel::GetDifficultyText(game.difficulty) : Norwend::Zoz::TextOf("DIC_CMN_EMPTY_NUM");
    const Color outlines[] = {easyLabelOutlineColor, normalLabelOutlineColor, hardLabelOutlineColor,
                              extraLabelOutlineColor};
    const auto difficulty = static_cast<std::size_t>(game.difficulty);
    UIUtility::SetLableOutline(difficultyLabel, difficulty < std::size(outlines) ? outlines[difficulty] : Color());
    UIUtility::SetSprite(backSprite, NorwendBattleModel::GetDifficultySpriteName(game.difficulty), true);
}
