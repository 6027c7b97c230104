#pragma once
#include <algorithm>
#include <cstdint>

// A damage as a record holds it. What the player sees comes from the server: nothing here works that out.
class DamageInfo {
public:
    static constexpr std::uint32_t DamageMax = 0xFFFFFF;

    explicit constexpr DamageInfo(std::uint32_t damage) : damage_(std::min(damage, DamageMax)) {}
    constexpr std::uint32_t Damage() const { return damage_; }
    void SetDamage(std::uint32_t damage) { *this = DamageInfo(damage); }

private:
    std::uint32_t damage_;
};
