#include "ArenaParts.h"

#include "engine/ComponentType.h"
#include "masterdata/CharacterData.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIItemDataIcon.h"

COMPONENT(UIArenaCharacterCell);

void UIArenaCharacterCell::Setup(const Character& character, bool isLeader) {
    const auto& data = NorwendData::OrEmpty(character.CharacterData);
    charaIcon->ShowLeaderIcon = isLeader;
    charaIcon->SetupWithLevel(data, static_cast<int>(character.Level));
    elementIcon->SetAttribute(static_cast<int>(data.attribute));
}
