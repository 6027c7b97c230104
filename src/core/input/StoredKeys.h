#pragma once
#include <map>

#include "core/settings/Config.h"
#include "engine/KeyCode.h"

// The keys that the player has chosen, on the device: a list of actions beside one of their keys.
namespace StoredKeys {

template <class Action>
std::map<Action, KeyCode> Load(const std::string& name) {  // empty: nothing has been stored
    using Norwend::Zoz::Config;
    const auto actions = Config::GetULongArray(name + "Actions"), keys = Config::GetULongArray(name + "Keys");
    std::map<Action, KeyCode> stored;
    if (actions.size() == keys.size())
        for (std::size_t i = 0; i < actions.size(); ++i)
            stored[static_cast<Action>(actions[i])] = static_cast<KeyCode>(keys[i]);
    return stored;
}

template <class Action>
void Save(const std::string& name, const std::map<Action, KeyCode>& chosen) {
    std::vector<std::uint64_t> actions, keys;
    for (const auto& [action, key] : chosen) {
        actions.push_back(static_cast<std::uint64_t>(action));
        keys.push_back(static_cast<std::uint64_t>(key));
    }
    Norwend::Zoz::Config::SetArray(name + "Actions", actions);
    Norwend::Zoz::Config::SetArray(name + "Keys", keys);
}

}  // namespace StoredKeys
