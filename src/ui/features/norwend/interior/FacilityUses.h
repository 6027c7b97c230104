#pragma once
#include <string>
#include <vector>

class FacilityObjectData;

// Something that a facility is for: a button of its menu.
struct FacilityUse {
    std::uint32_t effectType;
    const char* textKey;
    const char* thing;  // its picture, unless the tables name another one
    void (*run)(FacilityObjectData& facility);
    std::string (*sprite)() = nullptr;       // what the server wants in its place
    std::uint32_t (*fromLevel)() = nullptr;  // of the facility
    const char* (*reason)(const FacilityObjectData& facility) =
        nullptr;                // the key of why it can't be used now, or null
    bool isTravel = false;      // not while somebody waits for the player
    bool whileWorking = false;  // also while the facility is at work

    std::string SpriteFor(const FacilityObjectData& facility) const;
    void Use(FacilityObjectData& facility) const;  // or tells why not
    // Those of a facility as it is, in the order of its buttons; none while it is built up.
    static std::vector<const FacilityUse*> Of(const FacilityObjectData& facility);
    // What it has made is taken, if it is done with something.
    static bool TakeResult(const FacilityObjectData& facility);
};
