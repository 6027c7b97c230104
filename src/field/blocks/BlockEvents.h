#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "core/constants/EffectID.h"
#include "engine/Maths.h"

namespace Norwend::Zoz {

enum class BlockEventType { LOCATION, CHARACTER, MONSTER, BATTLE, BATTLE_FORMATION };

// What developers place in a block: somewhere that something happens, somebody who lives there, or an enemy in a
// battle. Game servers read it from a line of text.
struct BlockEventData {
    BlockEventType Type = BlockEventType::LOCATION;
    std::string Comment, BackObjectName;  // for developers alone
    bool IsCommentOut = false;            // it stays in its file, and nowhere else
    bool IsLockUniqueID = false;

    std::uint64_t UniqueID = 0;  // in its block; of an enemy: who it is
    Vector3 Position, Scale = Vector3::One();
    float RotationY = 0;
    std::int32_t EventType = 0;  // an enum_event_type

    // Of a place. What else it has depends on its event.
    std::int32_t BlockRectType = 1;  // an enum_blockrect_type
    bool IsActive = true;
    int AreaID = 0, BlockID = 0, DestinationID = 0, SeID = 0, EffectID = 0, TableID = 0, QuestID = 0, WallID = 0,
        Count = 0;
    float Incidence = 0;

    // Of people, monsters and enemies.
    int GroupID = 0, TypeID = 0, Level = 0;
    std::string UnitName = "Default", AI_FileName;
    bool TapMode = true;
    std::uint32_t ActionFileID = 0;
    int AttachInformationID = 0, PopInformationID = 0, EventIndex = 0;
    std::int32_t Role = 0;  // of an enemy: an enum_battleobject_attribute

    // A value of the line, by the name that developers know it by.
    struct Column {
        std::string_view name;
        std::string (*write)(const BlockEventData& entry);
        bool (*read)(BlockEventData& entry, std::string_view text);  // false: it says nothing of the kind
    };
    std::vector<Column> Columns() const;          // in their order
    const std::vector<Column>& Remarks() const;   // what else developers note
    std::vector<std::int32_t> Arguments() const;  // of a place's event, as clients are told them
    std::string ExportString(bool _firstExport) const;
    std::string Head(bool isFirst) const;  // what stands before its line
    std::string ObjectName() const;

    static const std::vector<std::string>& EventTypes();  // as lines name them, by their numbers
    static const std::vector<std::string>& Shapes();      // likewise
    static const std::vector<std::string>& Roles();       // likewise, in small letters
};

// The files of the game servers with what lies in a block or fights in a battle, one for each kind.
namespace BlockEvents {

using Entries = std::vector<BlockEventData>;
// What can't be read becomes a comment, and the log tells it.
Entries Read(std::string_view text, BlockEventType type);
std::string Write(const Entries& entries);

std::filesystem::path& ServerFolder();  // what the servers read of places; tests have one of their own
std::filesystem::path FolderOfBlock(std::uint32_t area, std::uint32_t block);
// Where a block without files of its own has them: it is like all others of its number, or like any dungeon, which is
// an area with a single block.
std::filesystem::path FolderFor(std::uint32_t area, std::uint32_t block, std::size_t blocksOfArea);
std::filesystem::path FolderOfBattle(std::uint32_t code);
Entries Load(const std::filesystem::path& folder);  // all kinds; nothing is where there are no files
void Save(const std::filesystem::path& folder, const Entries& entries);

}  // namespace BlockEvents

}  // namespace Norwend::Zoz
