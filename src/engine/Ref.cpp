#include "Ref.h"

#include <string_view>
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

// References give the name of their function, which ends with "[T = Button]" or "[with T = Button]".
void ThrowNull(const char* missing) {
    constexpr std::string_view kType = "T = ";
    const std::string name = missing;
    const std::size_t type = name.find(kType);
    if (type == std::string::npos)
        throw NullReference("there is no " + name);
    throw NullReference("an empty reference to " +
                        name.substr(type + kType.size(), name.rfind(']') - type - kType.size()));
}
