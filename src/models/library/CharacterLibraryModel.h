#pragma once
#include <array>
#include <map>
#include <unordered_map>

#include "core/constants/UIRaceIconRace.h"
#include "engine/Event.h"
#include "masterdata/Rows.h"
#include "masterdata/Views.h"
#include "models/OrderedMap.h"
#include "protocol/directory_bitfield_struct.h"

namespace Norwend::Models {

class CharacterLibraryData;

// The collection: heroes, monsters, people, equipment, materials, bosses and cards, and which of them the player has
// seen or opened. The tables tell what there is, the server how far the player is.
class CharacterLibraryModel : public Tracked {
public:
    enum class LibraryDataStatus { Unknown, Close, Open, Undefined };  // Close: seen
    enum class LibraryCategory { Hero = 1, Beast, Npc, Equipment, Material, Boss, Card, NorwendParts };
    // Sections of heroes; those of beasts lie between the last two.
    enum class Species {
        Unknown,
        Human,
        Elf,
        Dwarf,
        Ork,
        LizzardMan,
        Fenlin,
        Ancient,
        Wajin,
        BeastMin = 20,
        BeastMax = 45
    };
    enum class MaterialType {  // sections of materials
        Stone = 1,
        Grass,
        Mushroom,
        Flower,
        Nut,
        Mineral,
        Crustaceous = 21,
        Scale,
        Cloth,
        Seed,
        SoulGem,
        Feather,
        Liquid,
        Bone,
        Skin,
        Nail,
        Fang,
        Horn,
        Tail,
        Beast,
        SacredGem = 80,
        FormationBook,
        SkillHandbook,
        Blueprint
    };

    using Entry = Shared<CharacterLibraryData>;
    using Entries = std::vector<Entry>;
    using Records = std::vector<Network::mission_protocol::directory_bitfield_struct>;

    OrderedMap<std::uint32_t, Entry> IndexedLibraryData;  // by serial
    std::map<std::uint32_t, Entries> CategorizedLibraryData;
    Event<const Entries&> OnUpdated;  // what has become open

    void Initialize();  // from the tables of the world
    void SetUpLocalLibraryData(const NorwendData::List<NorwendData::LibraryData>& rows);
    void Refresh(const Records& records);
    static std::array<LibraryDataStatus, 32> ParseLibraryDataStatusValue(std::uint64_t value);

    // An absent category has no entries.
    Entries GetCharacterLibrary(LibraryCategory category);
    Entry GetCharacterLibrary(std::uint64_t code);                  // null for an unknown one
    Entry FindLibraryDataByBaseCode(std::uint64_t baseCode) const;  // the same
    LibraryDataStatus GetStatus(const NorwendData::CharacterData& character) const;
    Entries GetCharacterLibraryDatasBySpecies(Species species);
    Entries GetCharacterEquipmentLibraryData(std::uint64_t characterCode);

    // What an entry shows; empty when its table has no such row. Throws for a category that no table stands behind.
    NorwendData::ILibraryData GetMasterData(const CharacterLibraryData& entry) const;

private:
    using Character = NorwendData::CharacterData;
    Ptr<const Character> GetBaseCharacter(std::uint64_t baseCode, std::uint32_t rarity) const;  // or of any rarity
    void UpdateData(CharacterLibraryData& entry) const;
    void Update(CharacterLibraryData& entry, std::uint32_t rarity, LibraryDataStatus status, Entries& opened) const;

    std::unordered_map<std::uint64_t, Zoz::Rows<Character>> charactersByBaseCode_;
};

// One entry of the collection.
class CharacterLibraryData {
public:
    using LibraryDataStatus = CharacterLibraryModel::LibraryDataStatus;
    explicit CharacterLibraryData(const NorwendData::LibraryData& row) : LibraryData(&row) {}

    LibraryDataStatus Status = LibraryDataStatus::Unknown;
    std::uint32_t Rarity = 0;  // the one that is shown; 0 until the server has told one
    bool HasAnyOpenedRarity = false;
    std::uint32_t OpenedRarity = 0;
    Ptr<const NorwendData::LibraryData> LibraryData;
    NorwendData::ILibraryData Data;  // a row of the table of its category, or none
    bool ForceLight = false;

    bool IsHero() const;
    bool IsMonster() const;
    template <class T>
    Ptr<const T> GetData() const {
        return Data.As<T>();
    }
};

struct CharacterLibraryModelSpeciesExtensions {
    using Species = CharacterLibraryModel::Species;
    static UIRaceIconRace ToUIRaceIconRace(Species species);  // None for beasts
    static int ToSpeciesOrder(Species species);               // 0 for beasts
};

}  // namespace Norwend::Models
