/*
 * Adds gallery rows that open team editors and a window of team deck cells without entering a
 * battle. Open builds a new formation from the player's first teams and hands it to the character
 * window, where Show picks the call for the mode. TeamDeckGallery fills its four cells from the
 * player's active team instead. Both use SomeWounds for made-up HP, and both do nothing when the
 * player has no formation.
 */
#include "devtools/debugmenu/FeatureGallery.h"
#include "engine/ComponentType.h"
#include "models/formation/BattleFormationModel.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/formation/UITeamDeckViewCell.h"
#include "ui/windows/DefaultTemplates.h"
#include "ui/windows/WindowManager.h"

// The editors of teams that players only meet on the way into certain battles, with the player's own teams in them.

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Mode = TeamEditMode;

static constexpr std::uint32_t kFairFight = 1105;
static constexpr std::uint64_t kRules = 4;

// The first ones have been in a battle already.
static CharacterWindowTeams::HpData SomeWounds(const BattleFormation& formation) {
    CharacterWindowTeams::HpData wounds;
    const auto team = formation.GetActiveFormation();
    // Without an active team the loop runs over an empty vector, and the result has no wounds.
    for (const std::uint32_t serial : team ? team->GetCharacters() : std::vector<std::uint32_t>()) {
        auto& wound = wounds.emplace_back();
        wound.Serial = serial;
        // The new entry is already counted in size(), so the first character gets 100 - 25 = 75,
        // then 50 and 25. The cap of 4 keeps the fourth and all later ones at 0 instead of below
        // it.
        wound.HpRate = 100 - 25 * static_cast<float>(std::min<std::size_t>(wounds.size(), 4));
    }
    return wounds;
}

static void Show(Mode mode, CharacterWindowTeams& teams, const Shared<BattleFormation>& own) {
    using Entry = UITeamFormation::EntoryStatus;
    // There is no default, so a compiler that warns about unhandled enum values can point out a
    // new mode here.
    switch (mode) {
        case Mode::Regulation:
            return teams.ShowRegulationTeamFormation(own, kRules, Entry::Retry, 0, kFairFight, "A Fair Fight");
        case Mode::InstanceDungeon:
            return teams.ShowInstanceDungeonFormation(own, "Tide Crab", 0);
        case Mode::RegulationInstanceDungeon:
            // The same call as for the plain dungeon; only the last argument differs, kRules here
            // and 0 there.
            return teams.ShowInstanceDungeonFormation(own, "Tide Crab", kRules);
        case Mode::InstanceDungeonField:
            return teams.ShowInstanceDungeonFieldFormation(own, SomeWounds(*own));
        case Mode::DailyBoss:
        case Mode::LegendaryBoss:
        case Mode::AreaBoss:
        case Mode::ArenaAtk:
        case Mode::ArenaDefense:
        case Mode::Tower:
        case Mode::ElementTower:
        case Mode::Raid:
        case Mode::Normal:
        case Mode::Enigma:
        case Mode::EnemyView:
        case Mode::WarDefense:
        case Mode::WarAtk:
            // These modes open the ordinary party tab, and the formation passed in isn't used.
            return teams.ShowPartyFormationTab();
    }
}

// The mode is a template argument, so each instance is a function without parameters that a
// gallery row can hold, and the lambda below needn't capture it.
template <Mode mode, std::size_t count = 1>
static void Open() {
    const auto own = BattleFormationModel::GetBattleFormationModel().BattleFormationInfo;
    if (!own)
        return;
    // At most count teams are taken; the min keeps the end iterator within the list when the
    // player has fewer.
    BattleFormation::Teams teams(
        own->FormationTeams.begin(),
        own->FormationTeams.begin() + static_cast<std::ptrdiff_t>(std::min(count, own->FormationTeams.size())));
    const auto copy = std::make_shared<BattleFormation>(0u, 1u, teams);
    // Capturing the shared pointer by value keeps the new formation alive until the window runs
    // the callback, even after this function has returned.
    WindowManager::ShowCharacterWindow([copy](CharacterWindow& window) { Show(mode, *window.teams, copy); });
}

// As menus of battles between players show them: one that has fought, one that is attacked, one that has fallen.
class TeamDeckGallery : public WindowBase {
public:
    void Open() override {
        const auto own = BattleFormationModel::GetBattleFormationModel().BattleFormationInfo;
        const auto team = own ? own->GetActiveFormation() : nullptr;
        // Returning before WindowBase::Open means that no window appears when there is no active
        // team to show.
        if (!team)
            return;
        auto wounds = SomeWounds(*own);
        // The deck cells are given shares of 1, while the dungeon field editor gets the
        // percentages as they are: 75 becomes 0.75 here.
        for (auto& wound : wounds)
            wound.HpRate /= 100;
        decks[0].Setup(team, Mode::ArenaAtk);
        decks[1].Setup(team, Mode::EnemyView, wounds, 1234);
        decks[2].Setup(nullptr, Mode::EnemyView);
        decks[3].SetupAsEmpty();
        WindowBase::Open();
    }
    static void Show() {
        MakeBuiltIn<TeamDeckGallery>(WindowManager::GetInstance()->GetObject(), "UI/Gallery/TeamDecks.prefab").Open();
    }

private:
    void OnClickClose() { Close(); }
    BoundList<UITeamDeckViewCell> decks{"decks", 4};
    BackHandler onClickClose_{"OnClickClose", this, &TeamDeckGallery::OnClickClose};
};
COMPONENT(TeamDeckGallery);

static const FeatureGallery::Row kDecks{"Teams of others", &TeamDeckGallery::Show};
// Each row leaves count at 1, so its editor gets no more than the player's first team.
static const FeatureGallery::Row kTeams[] = {{"Team: with rules", Open<Mode::Regulation>},
                                             {"Team: dungeon", Open<Mode::InstanceDungeon>},
                                             {"Team: dungeon with rules", Open<Mode::RegulationInstanceDungeon>},
                                             {"Team: inside a dungeon", Open<Mode::InstanceDungeonField>}};
