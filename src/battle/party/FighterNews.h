#pragma once
#include <functional>
#include <map>
#include <utility>
#include <vector>

#include "world/objects/BattleObjectData.h"

// What the server tells of those who fight: each hears it at once, and whoever isn't there yet as soon as he is, in the
// same order.
template <class Fighter = BattleObjectData>
class FighterNews {
public:
    using Told = std::function<void(Fighter&)>;
    using Find = std::function<Ref<Fighter>(std::uint32_t objectId)>;
    explicit FighterNews(Find find) : find_(std::move(find)) {}  // who can act already

    void Tell(std::uint32_t objectId, const Told& told) {
        if (const auto one = early_.contains(objectId) ? nullptr : find_(objectId))
            told(*one);
        else
            early_[objectId].push_back(told);
    }
    // Each record to the one that it names.
    template <class Record, class Act>
    void Tell(const std::vector<Record>& records, std::uint32_t Record::*objectId, Act act) {
        for (const Record& record : records)
            Tell(record.*objectId, [act, record](Fighter& one) { act(one, record); });
    }
    void OnUpdate() {  // each frame
        std::vector<std::pair<Ref<Fighter>, std::vector<Told>>> there;
        std::erase_if(early_, [&](auto& waiting) {
            const auto one = find_(waiting.first);
            if (one)
                there.emplace_back(one, std::move(waiting.second));
            return static_cast<bool>(one);
        });
        for (const auto& [one, all] : there)
            for (const Told& told : all)
                if (one)
                    told(*one);
    }
    void Forget(std::uint32_t objectId) { early_.erase(objectId); }
    void Clear() { early_.clear(); }

private:
    const Find find_;
    std::map<std::uint32_t, std::vector<Told>> early_;
};
