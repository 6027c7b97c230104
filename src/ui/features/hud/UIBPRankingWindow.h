#pragma once
#include "core/WindowIndex.h"
#include "field/managers/BPRankingManager.h"
#include "models/library/CharacterLibraryModel.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class Toggle;
class UIIcon;

// A place in the ranking of battle powers.
class UIBPRankingCell : public NorwendBehaviour {
public:
    using Place = Norwend::Zoz::BPRankingInventory;
    void Initialize(const Place& place, const Color& labelColor, const Callback<const Place&>& onClick);

private:
    void OnClickCell() { onClick_(*place_); }

    Bound<Label> rankLabel{"rankLabel"}, nameLabel{"nameLabel"}, guildLabel{"guildLabel"}, bpLabel{"bpLabel"},
        detailLabel{"detailLabel", Absent};
    Bound<UIIcon> guildFlagIcon{"guildFlagIcon"};
    Handler onClickCell_{"OnClickCell", this, &UIBPRankingCell::OnClickCell, Absent};
    std::optional<Place> place_;
    Callback<const Place&> onClick_;
};

// Who has the highest battle power: of all, in the guild, among friends, or with one character. The last ones can be
// looked at.
class UIBPRankingWindow : public WindowBase {
public:
    void SetUp();  // from the first tab on

private:
    using Manager = Norwend::Zoz::BPRankingManager;
    using Kind = Manager::RankingType;
    using Category = Manager::RankingCategory;
    using Place = UIBPRankingCell::Place;
    using LibraryEntry = Norwend::Models::CharacterLibraryModel::Entry;

    void OnShown() override;
    void OnClickTab();
    void OnClickButton();
    void ShowKind();
    void ShowCharacterRanking();
    void RequestRanking();
    template <Kind kind, Manager::Ranking Manager::*rows>
    void OnRanking();
    void RcvBPOwnRankingData();
    void OnCompleteRcvCharacterRankingData(std::uint32_t baseCode);
    void SetupRanking(const Manager::Ranking& rows);
    void DrawOwnRankingLabel(std::uint32_t rank);

    void OnClickSelectCharacter();
    void OnChooseCharacter(const LibraryEntry& entry);
    void RequestCharacterRanking(std::uint64_t baseCode);
    void OpenCharacter(const Place& place);

    void OnClickHelp();
    void OnClickClose();

    BoundList<Toggle> tabs{"tabs", 4}, categories{"categories", 3};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UIBPRankingCell> InventoryCell{"InventoryCell"};
    Setting<Color> RankingLabelDefaultColor{"RankingLabelDefaultColor", Color::White()},
        RankingLabelHighlightColor{"RankingLabelHighlightColor", Color::White()};
    Bound<Label> myRankLabel{"myRankLabel"}, RankingNameLabel{"RankingNameLabel"}, noRankDataLabel{"noRankDataLabel"};
    Bound<SceneObject> bpSelectUIObjects{"bpSelectUIObjects"}, characterSelectUIObjects{"characterSelectUIObjects"},
        ownRankRoot{"ownRankRoot"};
    using Me = UIBPRankingWindow;
    Handler onTab_{"OnClickTab", this, &Me::OnClickTab}, onCategory_{"OnClickButton", this, &Me::OnClickButton},
        onSelect_{"OnClickSelectCharacter", this, &Me::OnClickSelectCharacter},
        onHelp_{"OnClickHelp", this, &Me::OnClickHelp};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{
        this,
        {ScreenState::EffectBlur, WindowIndex::GameMenu, WindowIndex::CharacterWindow, FieldMenuPart::SwitchHomeButton,
         FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar}};

    Kind kind_ = Kind::Solo;
    Category category_ = Category::Character;
    std::uint64_t characterBaseCode_ = 0;  // whose ranking was asked for last; 0: nobody's yet
    bool isCharacterAnswered_ = false;     // the manager outlives the window, with its last list
    TableRows<Place, UIBPRankingCell> rows_;
    ScreenHold characterButtons_;  // of the window that shows somebody's character
};
