#pragma once
#include "core/WindowIndex.h"
#include "ui/features/character/UISpeciesCharacterList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

// Who can make equipment of a material: those that the player has, and those that he could have.
class UIEquipSmithingFromMaterialSelectCharacterWindow : public WindowBase {
public:
    void Setup(const NorwendData::StackItem& itemData);

private:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Groups = UISpeciesCharacterList::Groups;
    void MakeCellData(const std::vector<std::uint64_t>& baseCodes);
    void DrawCharacterList();
    void OnShowCell(UICharacterListCell& cell);
    void OnSelectedCharacter(const Shared<Character>& character);
    void OnHidden() override;
    void OnClickClose() {
        Close();
        OpenPreviousWindow();
    }

    Bound<UIItemDataIcon> materialIcon{"materialIcon"};
    Bound<Label> materialNameLabel{"materialNameLabel"}, emptyLabel{"emptyLabel"};
    Bound<Toggle> heroTab{"heroTab"}, beastTab{"beastTab"};
    Bound<UISpeciesCharacterList> characterList{"characterList"};
    using Me = UIEquipSmithingFromMaterialSelectCharacterWindow;
    Handler onChangeTab_{"DrawCharacterList", this, &Me::DrawCharacterList, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this, {WindowIndex::CharacterLibraryWindow, WindowIndex::NorwendPartsEvolutionConfirmation}};

    Groups heroes_, beasts_;
};
