#include "Ref.h"

#include <vector>

namespace {

struct Lives {
    std::vector<std::uint32_t> generations{0};
    std::vector<std::uint32_t> freeSlots;
};

// Never destroyed: static objects may end their lives after it.
Lives& AllLives() {
    static auto* lives = new Lives;
    return *lives;
}

std::uint32_t nobody = 1;

}  // namespace

std::uint32_t* lifeGenerations = &nobody;

Tracked::Tracked() {
    Lives& lives = AllLives();
    if (lives.freeSlots.empty()) {
        lives.generations.push_back(1);
        life_.slot = static_cast<std::uint32_t>(lives.generations.size() - 1);
        lifeGenerations = lives.generations.data();
    } else {
        life_.slot = lives.freeSlots.back();
        lives.freeSlots.pop_back();
    }
    life_.generation = lives.generations[life_.slot];
}

void Tracked::EndLife() {
    if (!life_.slot)
        return;
    Lives& lives = AllLives();
    ++lives.generations[life_.slot];
    lives.freeSlots.push_back(life_.slot);
    life_ = {};
}

void ThrowNull(const char* where) {
    throw NullReference(where);
}
