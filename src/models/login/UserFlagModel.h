#pragma once
#include <map>

#include "models/Model.h"
#include "protocol/flag_struct.h"

namespace Norwend::Models {

// Numbers that the server keeps for the account, by index. In some categories a flag is one bit of them, as the
// settings tell: a key names the index, and the bit where there is one.
class UserFlagCategory : public Tracked {
public:
    explicit UserFlagCategory(std::uint64_t category);

    const std::uint64_t Category;
    const bool UseBitFlagValue;
    std::map<std::uint64_t, std::int64_t> Flags;
    bool IsKnown = false;                             // the server has told it since the login
    Event<UserFlagCategory&> OnUpdateFlags;           // the server has told the whole category
    Event<std::uint64_t, std::int64_t> OnUpdateFlag;  // and each flag of it

    std::int64_t GetValue(std::uint64_t index) const;  // 0 when the server has told none
    std::int64_t GetValue(std::string_view indexKey) const { return GetValue(KeyToIndex(indexKey)); }
    // The value with all other bits cleared.
    std::int64_t GetBitValue(std::uint64_t index, std::uint32_t bitCount) const {
        return GetValue(index) & std::int64_t{1} << (bitCount & 63);
    }
    std::int64_t GetBitValue(std::string_view indexKey) const {
        return GetBitValue(KeyToIndex(indexKey), KeyToBitCount(indexKey));
    }
    bool GetFlag(std::uint64_t index, std::uint32_t bitCount) const { return GetBitValue(index, bitCount) != 0; }
    bool GetFlag(std::string_view indexKey) const;
    bool IsBetweenValue(std::uint64_t index, std::int64_t from, std::int64_t to) const;
    void UpdateBit(std::uint64_t index, std::uint32_t bitCount, bool value);  // here alone

    static std::uint64_t KeyToIndex(std::string_view key);
    static std::uint32_t KeyToBitCount(std::string_view key);
};

// All categories that the server has told, or that somebody has asked for.
class UserFlagModel : public Model<UserFlagModel> {
public:
    UserFlagModel();

    Event<UserFlagCategory&> OnUpdateFlags, OnUpdateTutorialFlags, OnUpdateCostumeFlags;
    Event<const std::vector<Network::mission_protocol::flag_struct>&> OnReceiveCumulativeItems;

    // Never null.
    static Ptr<UserFlagCategory> GetCategory(std::uint64_t category);
    static Ptr<UserFlagCategory> GetCategory(std::string_view categoryKey) {
        return GetCategory(KeyToCategory(categoryKey));
    }
    static std::uint64_t KeyToCategory(std::string_view key) { return UserFlagCategory::KeyToIndex(key); }
    static bool IsBetweenValue(std::uint64_t category, std::uint64_t index, std::int64_t from, std::int64_t to);

    void InitializeData();  // asks for what is needed after the login
    void Request(std::uint64_t category);
    void Request(std::string_view categoryKey) { Request(KeyToCategory(categoryKey)); }
    // Here at once, and at the server.
    static void Set(std::string_view categoryKey, std::string_view indexKey, std::int64_t value);
    static void UpdateBit(std::string_view categoryKey, std::uint64_t index, std::uint32_t bitCount, bool value);
    static void UpdateBit(std::string_view categoryKey, std::string_view indexKey, std::uint32_t bitCount, bool value) {
        UpdateBit(categoryKey, UserFlagCategory::KeyToIndex(indexKey), bitCount, value);
    }
    static void UpdateBit(std::string_view categoryKey, std::string_view indexKey, bool value) {
        UpdateBit(categoryKey, indexKey, UserFlagCategory::KeyToBitCount(indexKey), value);
    }

    bool IsFishAvlaible();
    std::uint64_t GetCurrentFishExp() const;
    void SetBeginnerMissionDisplayEndTime();  // the first time that it is asked for

private:
    void OnFlags(std::uint64_t category, const std::vector<Network::mission_protocol::flag_struct>& flags);
    void SetDuvarGuideDisplayEndTime();

    std::map<std::uint64_t, std::unique_ptr<UserFlagCategory>> categories_;
    bool isFishAvailable_ = false;
};

// Which avatars the player has created, one for a species at most.
struct UserSenarioModel {
    static bool AlreadyCreatedAvatar(std::uint32_t species);
    static bool AlreadyCreatedAvatarBaseFourSpecies();
    static bool IsNotCreatedAvatarEvenOneSpecies();
};

}  // namespace Norwend::Models
