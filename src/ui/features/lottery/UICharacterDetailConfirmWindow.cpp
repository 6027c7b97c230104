#include "UICharacterDetailConfirmWindow.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/CharacterData.h"
#include "masterdata/IntroductionData.h"
#include "masterdata/lookups/Characters.h"
#include "ui/widgets/UIItemDataIcon.h"

COMPONENT(UICharacterDetailConfirmWindow);

using namespace Norwend::Zoz;

void UICharacterDetailConfirmWindow::Setup(std::uint64_t characterCode) {
    const auto character = CharacterTableHelper::GetCharacterData(characterCode);
    const auto& row = OrEmpty(character);
    nameLabel->text = row.name.Str();
    descriptionLabel->text = OrEmpty(Tables().IntroductionTable.Find(row.baseCharacterCode)).colosseumOperation.Str();
    scrollView->ResetPosition();
    if (character)
        icon->Setup(*character);
}
