#pragma once
#include <mutex>
#include <set>
#include <string>

namespace LocalWorld {

// Who is a member of the portal: its page takes the tokens that the game servers have given to players.
class Portal {
public:
    static void Link(const std::string& token) {
        const std::lock_guard guard(lock_);
        linked_.insert(token);
    }
    static bool IsLinked(const std::string& token) {
        const std::lock_guard guard(lock_);
        return linked_.contains(token);
    }

private:
    static inline std::mutex lock_;
    static inline std::set<std::string> linked_;
};

}  // namespace LocalWorld
