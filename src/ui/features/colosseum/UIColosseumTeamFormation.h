#pragma once
#include "core/NorwendBehaviour.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/features/colosseum/UIColosseumMenu.h"

class UIColosseumTeamFormationCharacterList;

// The editor of teams for the colosseum.
class UIColosseumTeamFormation : public NorwendBehaviour {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    enum class Mode { Nomal, NpcColosseum, SelectDuel };
    using MenuType = UIColosseumMenu::MenuType;
    using Characters = std::vector<Shared<Character>>;
    std::uint32_t DefaultSelectCharacter = 0;  // a serial
    Shared<Character> SelectedCharacter;
    void Setup(UIColosseumTeamFormationCharacterList& list, std::uint64_t regulationId, MenuType menuType, Mode mode,
               const Characters& selectable);  // only of these, if there are any
    void SetupColosseumNpcId(std::uint32_t id);
    void EndEdit();
};
