#pragma once
#include "masterdata/TextOf.h"
#include "ui/features/character/UICharacterCells.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/CarouselTableController.h"

// One place in a list of characters by species: somebody, the heading of a species, or nothing.
class UICharacterListCell : public UICharacterCellLarge {
public:
    using OnSelected = Callback<const Shared<Character>&>;
    struct CellContainer {
        Shared<Character> info{};                               // null for whom the player doesn't own
        Ptr<const NorwendData::CharacterData> characterData{};  // null: nobody
        bool isUnknown = false;                                 // the player hasn't met him yet
        std::string headerTitle{};
    };

    // Only those that are owned can be chosen; of others a tap says why not.
    void Setup(const CellContainer& place, const OnSelected& onSelectedCharacter);
    void ShowBadge(UINotificationBadge::BadgeType type);
    void ShowSaleBadge();  // takes turns with the other one

private:
    Bound<SceneObject> content{"content"};
    Bound<SceneObject> specialBadge{"specialBadge"};
    Bound<Label> headerLabel{"headerLabel"};
};

// The next species in a list of such places, below its heading, which has a row of its own.
template <class Place>
void AddSpecies(std::vector<Place>& places, int columns, std::int32_t species, const std::vector<Place>& group) {
    const auto endRow = [&places, row = static_cast<std::size_t>(columns)] {
        places.resize((places.size() + row - 1) / row * row);
    };
    if (species) {
        places.emplace_back().headerTitle = Norwend::Zoz::TextOf("DIC_SPECIES_TYPE_" + std::to_string(species));
        endRow();
    }
    places.insert(places.end(), group.begin(), group.end());
    endRow();
}

// Characters by species, each species under its own heading:
//
//     characterList->onShowCell = {this, &UIPickWindow::OnShowCell};  // for marks of its own
//     characterList->Show({{species, places}}, true);
class UISpeciesCharacterList : public NorwendBehaviour {
public:
    using Place = UICharacterListCell::CellContainer;
    struct Group {
        std::int32_t species = 0;  // 0: without a heading
        std::vector<Place> places{};
    };
    using Groups = std::vector<Group>;

    UICharacterListCell::OnSelected OnSelectedCharacter;
    Callback<UICharacterListCell&> onShowCell;

    void Show(const Groups& groups, bool fromStart);
    Ref<UICharacterListCell> BringIntoView(const Norwend::Models::CharacterInventoryInfo& character);  // null: not yet

private:
    void OnWake() override;
    void OnHidden() override;
    void OnRefreshCell(const Place& place, SceneObject* cell);
    void FitColumns();
    std::vector<Place> Places() const;  // for as many columns as there are

    Bound<ScrollView> scrollView{"scrollView"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UICharacterListCell> cellTemplate{"cellTemplate"};
    Shared<CarouselTableController<Place>> controller_;
    Groups groups_;
    Vector2 shownIn_;  // the view that the columns were counted for
};
