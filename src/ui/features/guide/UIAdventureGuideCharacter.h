#pragma once
#include "GuideNews.h"
#include "UIAdventureGuideList.h"
#include "models/library/CharacterLibraryModel.h"

class Button;
class Label;
class RaceTabs;
class UIIcon;

// A hero, if the player has met him, with what waits among his goals.
class UIAdventureGuideCharacterCell : public NorwendBehaviour {
public:
    using Hero = Shared<Norwend::Models::CharacterLibraryData>;
    Callback<> ShowCharacterList;
    void InitializeCell(const Hero& hero);
    void UpdateBadgeStatus();

private:
    void OnShown() override;
    bool IsKnown() const;
    void OnTapCell();
    Bound<UIIcon> characterIcon{"characterIcon"};
    Bound<Label> nameLabel{"nameLabel"};
    Bound<SceneObject> unknownIcon{"unknownIcon"}, disabledMask{"disabledMask"}, progressIcon{"progressIcon"};
    Handler onTapCell_{"OnTapCell", this, &UIAdventureGuideCharacterCell::OnTapCell, Absent};
    Hero hero_;
};

// The heroes, people by people, and the goals of whoever is chosen. Goals that the player has seen here aren't new any
// more once he leaves them.
class UIAdventureGuideCharacter : public NorwendBehaviour {
public:
    using Hero = UIAdventureGuideCharacterCell::Hero;
    void ShowHeroCharacterLibrary();  // of the chosen people
    void ShowFirstPeople();           // whoever was chosen before
    void SetupTutorialAdventurerGuideSpeciesTab(std::uint32_t species);
    void UpdateAllReserveLookedInfoList();  // he knows the goals that he sees
    void UpdateBadges(const std::map<std::uint32_t, GuideNews>& newsBySpecies);

private:
    using Goals = UIAdventureGuideList::Goals;
    void OnWake() override;
    void OpenDetail(const Hero& hero);
    void OnClickBack();
    std::vector<std::uint64_t> Claimable() const;  // the goals that he sees whose reward waits
    void OnClickCollectiveReceiptButton();

    Bound<RaceTabs> races{"races"};
    Bound<SceneObject> heroList{"heroList"}, goalPage{"goalPage"};
    Bound<CarouselTableView> charaTable{"charaTable"};
    Template<UIAdventureGuideCharacterCell> charaTableCellTemplate{"charaTableCellTemplate"};
    Bound<Label> characterLabel{"characterLabel"};
    Bound<UIAdventureGuideList> adventureGuideList{"adventureGuideList"};
    Bound<Button> claimButton{"claimButton"};
    using Me = UIAdventureGuideCharacter;
    Handler onClickBack_{"OnClickBack", this, &Me::OnClickBack, Absent},
        onClickAll_{"OnClickCollectiveReceiptButton", this, &Me::OnClickCollectiveReceiptButton, Absent};
    TableRows<Hero, UIAdventureGuideCharacterCell> rows_;
    Goals seen_;
};
