/*
 * Feeds status words and inventory changes into the character library and checks which codes it
 * reports as newly open. The fixture loads small tables and attaches a handler to the model; Tell
 * packs one status into the word that Refresh takes apart, and the handler collects the codes in
 * opened. They arrive before Refresh returns, so they can be compared right after the call. The
 * last test goes through the manager instead, with inventory events as its input.
 */
#include "masterdata/CardData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/LibraryData.h"
#include "models/library/CharacterLibraryManager.h"
#include "models/library/CharacterLibraryModel.h"
#include "models/library/CharacterLibraryProtocol.h"
#include "tests/GameTest.h"
#include "tests/TestServer.h"
#include "tests/masterdata/MasterDataTest.h"

using namespace Norwend::Models;
using Status = CharacterLibraryModel::LibraryDataStatus;
using Category = CharacterLibraryModel::LibraryCategory;
using Species = CharacterLibraryModel::Species;

namespace {

// Serial 69 stands twice, but no character has baseCharacterCode 99, so code 5 alone is expected
// as a hero. Codes 6 and 701 have no row behind them either. The three characters share base 5 and
// differ in rarity, 3 to 5, which lets one entry move from row to row.
constexpr const char* kTables = R"({
    "LibraryTable": [{"code": 5, "serial": 69, "category": 1}, {"code": 99, "serial": 69, "category": 1},
                     {"code": 6, "serial": 2, "category": 2}, {"code": 700, "serial": 3, "category": 4},
                     {"code": 701, "serial": 4, "category": 4}, {"code": 800, "serial": 5, "category": 7},
                     {"code": 1, "serial": 6, "category": 9}],
    "CharacterTable": {"50": {"code": 50, "baseCharacterCode": 5, "rarity": 3, "species": 2,
                              "defaultSlot1EquipItem": 700},
                       "51": {"code": 51, "baseCharacterCode": 5, "rarity": 4, "species": 2},
                       "52": {"code": 52, "baseCharacterCode": 5, "rarity": 5, "species": 2}},
    "ItemTable": {"700": {"code": 700, "equipBaseCharacterCode": 5}},
    "PartialData2": {"CardTable": [{"code": 1, "libraryCode": 800}, {"code": 2, "libraryCode": 800}]}})";

class CharacterLibraryTest : public GameTest, public Tracked {
public:
    // Public because a test body, being a derived class, couldn't take
    // &CharacterLibraryTest::OnUpdated if it were protected. It appends, so codes pile up until
    // opened is cleared.
    void OnUpdated(const CharacterLibraryModel::Entries& entries) {
        for (const auto& entry : entries)
            opened.push_back(entry->LibraryData->code);
    }

protected:
    CharacterLibraryTest() {
        library.OnUpdated.Add(this, &CharacterLibraryTest::OnUpdated);
        library.Initialize();
    }
    // Tells the status of the entry with that serial; gives what became open.
    std::vector<std::uint64_t> Tell(std::uint32_t serial, std::uint32_t rarity, std::uint64_t status) {
        opened.clear();
        // A word holds 32 statuses of two bits each. Serial 69 lies in word 69 / 32 = 2 at place
        // 69 % 32 = 5, so status 2 is sent as 2 << 10.
        library.Refresh({{rarity, serial / 32, status << serial % 32 * 2}});
        return opened;
    }
    using Codes = std::vector<std::uint64_t>;

    // Declared before library, so the tables are there when the constructor body initializes it,
    // and outlive it at the end.
    const MasterData data{kTables};
    CharacterLibraryModel library;
    Codes opened;
};

}  // namespace

TEST_F(CharacterLibraryTest, RaritiesAndStatusesOnlyRise) {
    EXPECT_EQ(Tell(69, 0, 2), Codes());  // heroes have a rarity
    EXPECT_EQ(Tell(69, 4, 2), Codes{5});
    // Rarity 4 is open by now, so neither a higher status at rarity 3 nor a lower one at rarity 4
    // may change the entry.
    EXPECT_EQ(Tell(69, 3, 3), Codes());
    EXPECT_EQ(Tell(69, 4, 1), Codes());
    const auto hero = library.GetCharacterLibrary(std::uint64_t{5});
    EXPECT_EQ(hero->Status, Status::Open);
    EXPECT_EQ(hero->GetData<NorwendData::CharacterData>()->code, 51u);
    // A higher rarity reports the same code again. The entry is changed in place, so the pointer
    // taken above now shows character 52.
    EXPECT_EQ(Tell(69, 5, 2), Codes{5});
    EXPECT_EQ(hero->GetData<NorwendData::CharacterData>()->code, 52u);
    EXPECT_EQ(hero->GetData<NorwendData::ItemData>(), nullptr);
    Tell(69, 9, 1);  // there is none of it: the first one
    EXPECT_EQ(hero->Rarity, 3u);
}

TEST_F(CharacterLibraryTest, EntriesShowRowsOfTheirTables) {
    EXPECT_EQ(library.GetCharacterLibrary(Category::Hero).size(), 1u);
    EXPECT_EQ(library.GetCharacterLibrary(Category::Card)[0]->GetData<NorwendData::CardData>()->code, 1u);
    EXPECT_TRUE(library.GetCharacterLibrary(Category::Material).empty());
    EXPECT_EQ(library.GetCharacterLibrary(std::uint64_t{12345}), nullptr);
    EXPECT_EQ(library.GetCharacterLibraryDatasBySpecies(Species::Elf).size(), 1u);
    EXPECT_TRUE(library.GetCharacterLibraryDatasBySpecies(Species::Ork).empty());
    EXPECT_EQ(library.GetCharacterEquipmentLibraryData(5).size(), 1u);
}

TEST_F(CharacterLibraryTest, WhatNoTableHasStaysUnknown) {
    EXPECT_EQ(Tell(4, 0, 2), Codes());
    EXPECT_EQ(library.GetCharacterLibrary(std::uint64_t{701})->Status, Status::Unknown);
    EXPECT_EQ(Tell(3, 0, 2), Codes{700});
    library.Refresh({{0, 0, 0xAAAA}, {0, UINT32_MAX, ~0ull}});  // all at once, with a kind that is unknown here
    // The 700 is left from the Tell above, as opened isn't cleared in between. The word 0xAAAA
    // holds status 2 for serials 0 to 7 and adds only 800.
    EXPECT_EQ(opened, (Codes{700, 800}));
}

TEST_F(CharacterLibraryTest, ACharacterBelowTheShownRarityIsOpen) {
    const auto status = [this](std::uint64_t code) {
        return library.GetStatus(*Norwend::Zoz::Tables().CharacterTable.Find(code));
    };
    EXPECT_EQ(status(50), Status::Unknown);
    Tell(69, 4, 1);
    // The entry now has rarity 4 and status 1: character 50, of rarity 3, counts as open, while 51
    // gets the entry's own status.
    EXPECT_EQ(status(50), Status::Open);
    EXPECT_EQ(status(51), Status::Close);
}

TEST_F(CharacterLibraryTest, SpeciesHaveAnOrderAndAnIcon) {
    using Extensions = CharacterLibraryModelSpeciesExtensions;
    EXPECT_LT(Extensions::ToSpeciesOrder(Species::Fenlin), Extensions::ToSpeciesOrder(Species::LizzardMan));
    EXPECT_EQ(Extensions::ToSpeciesOrder(Species::BeastMin), 0);
    EXPECT_EQ(Extensions::ToUIRaceIconRace(Species::Wajin), UIRaceIconRace::Wajin);
    EXPECT_EQ(Extensions::ToUIRaceIconRace(Species::BeastMin), UIRaceIconRace::None);
}

TEST_F(CharacterLibraryTest, TheServerIsHeardWhileSomebodyAsks) {
    TestServer server;
    CharacterLibraryProtocol protocol;
    protocol.OnCharacterLibraryLoaded.Add(&library, &CharacterLibraryModel::Refresh);
    server.sender.A2C_response_dictionaries({{4, 2, 2 << 10}});
    EXPECT_EQ(opened, Codes{5});
}

TEST_F(CharacterLibraryTest, WhatThePlayerGetsIsOpenAtOnce) {
    using Manager = Norwend::Zoz::CharacterLibraryManager;
    Manager::SetInstance(Shared<Manager>::Make());
    const auto manager = Manager::GetInstance();
    manager->InitializeManager();
    manager->OnChangeCharacterLibraryStatus.Add(this, &CharacterLibraryTest::OnUpdated);
    manager->EnableObservingItemInventory();
    const auto get = [this](std::uint64_t code) {
        const auto character = std::make_shared<CharacterInventoryInfo>();
        character->Data = Norwend::Zoz::Tables().CharacterTable.Find(code);
        opened.clear();
        ItemInventoryModel::Get().OnUpdateCharacterInventoryInfo.Raise({}, {}, {character});
        return opened;
    };
    EXPECT_FALSE(Manager::IsOpen(700));
    EXPECT_EQ(get(50), (Codes{700, 5}));  // with its equipment
    EXPECT_TRUE(Manager::IsOpen(700));
    EXPECT_EQ(get(50), Codes());
    // 51 has rarity 4 and raises the entry from 3; after that 50 is below it and brings nothing
    // new.
    EXPECT_EQ(get(51), Codes{5});
    EXPECT_EQ(get(50), Codes());
    EXPECT_TRUE(manager->IsOpenedRarity(*Norwend::Zoz::Tables().CharacterTable.Find(51)));
    EXPECT_FALSE(manager->IsOpenedRarity(*Norwend::Zoz::Tables().CharacterTable.Find(52)));
    manager->FinalizeManager();
    // 52 would raise the rarity to 5, so the empty result shows that the manager no longer
    // listens.
    EXPECT_EQ(get(52), Codes());
}
