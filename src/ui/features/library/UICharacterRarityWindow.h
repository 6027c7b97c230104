#pragma once
#include "core/WindowIndex.h"
#include "engine/Event.h"
#include "models/library/CharacterLibraryModel.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Grid;
class ScrollView;
class UIItemDataIcon;

class UICharacterRarityCell : public NorwendBehaviour {
public:
    using Character = Ptr<const NorwendData::CharacterData>;
    Bound<UIItemDataIcon> icon{"icon"};
    Callback<Character> OnTapCell;

    void Setup(Character character);

private:
    void OnClickMe() { OnTapCell(character_); }
    Handler onClickMe_{"OnClickMe", this, &UICharacterRarityCell::OnClickMe};
    Character character_;
};

// One character at each of its rarities, for whoever wants the player to choose.
class UICharacterRarityWindow : public WindowBase {
public:
    using Character = UICharacterRarityCell::Character;
    Bound<::Grid> charaGrid{"charaGrid"};
    Bound<ScrollView> charaScrollView{"charaScrollView"};
    Template<UICharacterRarityCell> raritySmallCharacterCellBase{"raritySmallCharacterCellBase"};
    Template<UIItemDataIcon> costumeIconBase{"costumeIconBase"};
    Event<Character> OnTapCell;  // whoever opens the window asks anew each time
    Event<Ptr<const NorwendData::CostumeTableData>> OnTapCostumeCell;

    // The rarities that the player has opened, in every style. Closes again when nothing may be chosen: somebody of
    // them is up for trade, or isn't owned and would have no gender.
    void Setup(const Norwend::Models::CharacterLibraryModel::Entry& charaLibData, bool showCostume);
    // All rarities that there are, or those of the list.
    void Setup(std::uint64_t baseCharacterCode, const std::optional<std::vector<std::uint32_t>>& showRarities,
               bool showCostume);
    void Close() override;

private:
    void Show(const Norwend::Zoz::Rows<NorwendData::CharacterData>& characters, std::uint64_t baseCharacterCode,
              bool showCostume);
    void AddCell(Character character);
    void SetCostumeCell(std::uint64_t baseCharacterCode);
    void Clear();
    void OnClickClose() { Close(); }
    BackHandler onClickClose_{"OnClickClose", this, &UICharacterRarityWindow::OnClickClose};
    WhileShown screen_{this, {WindowIndex::CharacterTradeRegister}};
    std::vector<Ref<SceneObject>> cells_;
};
