#include "engine/ComponentType.h"
#include "masterdata/DatabaseAsset.h"
#include "models/formation/BattleFormationModel.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/formation/UITeamDeckViewCell.h"
#include "ui/features/menu/FeatureGallery.h"
#include "ui/windows/DefaultTemplates.h"
#include "ui/windows/WindowManager.h"

// Teams for battles whose menus aren't there yet, out of the player's own.

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Mode = TeamEditMode;

static constexpr std::uint32_t kBoss = 1101, kLegend = 1102, kFairFight = 1105;
static constexpr std::uint64_t kRules = 4;

static Ptr<const NorwendData::BattleTableData> Battle(std::uint32_t code) {
    return &DatabaseAsset::GetInstance().GetBattleData(code);
}

// The first ones have been in a battle already.
static CharacterWindowTeams::HpData SomeWounds(const BattleFormation& formation) {
    CharacterWindowTeams::HpData wounds;
    const auto team = formation.GetActiveFormation();
    for (const std::uint32_t serial : team ? team->GetCharacters() : std::vector<std::uint32_t>()) {
        auto& wound = wounds.emplace_back();
        wound.Serial = serial;
        wound.HpRate = 100 - 25 * static_cast<float>(std::min<std::size_t>(wounds.size(), 4));
    }
    return wounds;
}

static void Show(Mode mode, CharacterWindowTeams& teams, const Shared<BattleFormation>& own) {
    using Entry = UITeamFormation::EntoryStatus;
    switch (mode) {
        case Mode::DailyBoss:
            return teams.ShowDailyBossFormation(own, "The Old Crab", Battle(kBoss));
        case Mode::LegendaryBoss:
            return teams.ShowLegendaryBossFormation(own, "Legend", Battle(kLegend));
        case Mode::AreaBoss:
            return teams.ShowAreaBossFormation(own, "The Old Crab", Battle(kBoss));
        case Mode::Regulation:
            return teams.ShowRegulationTeamFormation(own, kRules, Entry::Retry, 0, kFairFight, "A Fair Fight");
        case Mode::InstanceDungeon:
            return teams.ShowInstanceDungeonFormation(own, "Tide Crab", 0);
        case Mode::RegulationInstanceDungeon:
            return teams.ShowInstanceDungeonFormation(own, "Tide Crab", kRules);
        case Mode::InstanceDungeonField:
            return teams.ShowInstanceDungeonFieldFormation(own, SomeWounds(*own));
        case Mode::WarDefense:
            return teams.ShowWarDefenseFormation(own, 0);
        case Mode::WarAtk:
            return teams.ShowWarAttackFormation(own);
        case Mode::ArenaAtk:
        case Mode::ArenaDefense:
        case Mode::Tower:
        case Mode::ElementTower:
        case Mode::Raid:
        case Mode::Normal:
        case Mode::Enigma:
        case Mode::EnemyView:
            return teams.ShowPartyFormationTab();
    }
}

template <Mode mode, std::size_t count = 1>
static void Open() {
    const auto own = BattleFormationModel::GetBattleFormationModel().BattleFormationInfo;
    if (!own)
        return;
    BattleFormation::Teams teams(
        own->FormationTeams.begin(),
        own->FormationTeams.begin() + static_cast<std::ptrdiff_t>(std::min(count, own->FormationTeams.size())));
    const auto copy = std::make_shared<BattleFormation>(0u, 1u, teams);
    WindowManager::ShowCharacterWindow([copy](CharacterWindow& window) { Show(mode, *window.teams, copy); });
}

// As menus of battles between players show them: one that has fought, one that is attacked, one that has fallen.
class TeamDeckGallery : public WindowBase {
public:
    void Open() override {
        const auto own = BattleFormationModel::GetBattleFormationModel().BattleFormationInfo;
        const auto team = own ? own->GetActiveFormation() : nullptr;
        if (!team)
            return;
        decks[0].Setup(team, Mode::ArenaAtk);
        decks[1].Setup(team, Mode::EnemyView, SomeWounds(*own), 1234);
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
static const FeatureGallery::Row kTeams[] = {{"Team: daily boss", Open<Mode::DailyBoss>},
                                             {"Team: legend", Open<Mode::LegendaryBoss>},
                                             {"Team: area boss", Open<Mode::AreaBoss>},
                                             {"Team: with rules", Open<Mode::Regulation>},
                                             {"Team: dungeon", Open<Mode::InstanceDungeon>},
                                             {"Team: dungeon with rules", Open<Mode::RegulationInstanceDungeon>},
                                             {"Team: inside a dungeon", Open<Mode::InstanceDungeonField>},
                                             {"Team: war, attack", Open<Mode::WarAtk>},
                                             {"Team: war, defence", Open<Mode::WarDefense, 2>}};
