#pragma once
#include <iterator>

#include "engine/DateTime.h"
#include "engine/OrNull.h"
#include "engine/Random.h"

namespace Norwend {

enum class SlotSwitchType { Main, Sub, All };

// Small helpers of characters, battles, the field and the library.
struct Utility {
    static constexpr std::uint32_t ShowAllEquipment = 255;
    static constexpr std::uint32_t ShowNoEquipment = 0;

    // ---- Scene objects. A missing one gives nothing.
    template <class T>
    static T* AddSingleComponent(ObjectOrNull object) {
        return object ? &object->Require<T>() : nullptr;
    }
    static SceneObject* FindChild(ObjectOrNull parent, std::string_view path) {
        return parent ? parent->FindChild(path) : nullptr;
    }
    static SceneObject* FindSceneObject(ObjectOrNull target, std::string_view name) {
        return target ? target->FindDescendant(name) : nullptr;
    }
    static void ZodoObject(SceneObject& parent, SceneObject& child);          // puts the child at its parent's place
    static void ZodoObjectAndLayer(SceneObject& parent, SceneObject& child);  // and on its layer

    // ---- Characters disappear by their scale, so that their routines go on.
    static void AppearCharachter(ObjectOrNull character, bool isAppear, float modelScale = 1);
    static bool IsVisibleCharachter(const SceneObject& character);

    // ---- Equipped positions as bits
    static constexpr std::uint32_t SetFlags(std::uint32_t nowFlags, std::uint32_t addFlags, std::uint32_t mask) {
        return (addFlags & mask) | (nowFlags & ~mask);
    }
    static constexpr bool IsShowEquippedPosition(std::uint32_t flags, std::int32_t position) {
        return flags >> (position & 31) & 1;
    }
    static constexpr std::uint32_t SetShowEquipmentFlags(std::uint32_t flags, std::int32_t position, bool enable) {
        return SetFlags(flags, enable ? ~0u : 0, 1u << (position & 31));
    }

    // ---- What the account wants to see in the character library
    static std::string GetSlotShowStateKey(std::uint64_t baseCharacterCode, SlotSwitchType slotType);
    static void SetCharacterSlotShowState(std::uint64_t baseCharacterCode, SlotSwitchType slotType, bool isShow);
    static bool GetCharacterSlotShowState(std::uint64_t baseCharacterCode, SlotSwitchType slotType);
    static void SetLibraryPlayMotionState(bool isPlay);
    static bool GetLibraryPlayMotionState();

    static std::string GetURLScheme();
    static DateTime EndOfDay(DateTime date) { return date.Date().AddSeconds(86399); }
    // Any entry of a map with the same chance; an empty one of an empty map.
    template <class Map>
    static std::pair<typename Map::key_type, typename Map::mapped_type> GetRandomDictionaryItem(const Map& dic) {
        if (dic.empty())
            return {};
        return *std::next(dic.begin(), Random::Range(0, static_cast<int>(dic.size())));
    }
};

}  // namespace Norwend
