#include "BattleCameraFocus.h"

#include <algorithm>
#include <array>

#include "engine/Random.h"
#include "world/objects/BattleObjectData.h"

void BattleCameraFocus::Set(People characters, People norwends) {
    characters_ = std::move(characters);
    norwends_ = std::move(norwends);
    hp_.clear();
    for (const auto& norwend : norwends_)
        hp_[norwend.Get()] = norwend->NowHp();
    readySkills_.clear();
    special_ = nullptr;
}

void BattleCameraFocus::Add(BattleObjectData& character) {
    std::erase(characters_, nullptr);
    const bool isFriend = !characters_.empty() && characters_[0]->PlayerID == character.PlayerID;
    if (isFriend && character.IsPlayer() && !character.IsNorwendParts())
        characters_.emplace_back(character);
}
void BattleCameraFocus::Remove(const BattleObjectData& character) {
    std::erase(characters_, &character);
}

const BattleObjectData* BattleCameraFocus::FallenNorwend() const {
    const auto found =
        std::find_if(norwends_.begin(), norwends_.end(), [](const auto& one) { return one && one->NowHp() < 1; });
    return found == norwends_.end() ? nullptr : found->Get();
}

BattleCameraFocus::People BattleCameraFocus::Living() const {
    People living;
    std::copy_if(characters_.begin(), characters_.end(), std::back_inserter(living),
                 [](const auto& one) { return one && !one->IsDead(); });
    return living;
}

Vector3 BattleCameraFocus::MiddleOf(const People& people, Vector3 otherwise) {
    Vector3 sum;
    for (const auto& one : people)
        sum += one->GetObject().Position();
    return people.empty() ? otherwise : sum / static_cast<float>(people.size());
}
Vector3 BattleCameraFocus::MiddleOfAll(Vector3 otherwise) const {
    return MiddleOf(Living(), otherwise);
}

void BattleCameraFocus::ChooseSpecial(float seconds) {
    constexpr float kLongest = 5, kDanger = 0.1f;
    constexpr std::uint32_t kFirstSkill = 10, kLastSkill = 13;
    specialTime_ += seconds;
    if (special_ && special_->NowHp() >= 1 && specialTime_ < kLongest)
        return;
    special_ = nullptr;
    specialTime_ = 0;
    for (const auto& norwend : norwends_) {
        if (!norwend)
            continue;
        const int before = std::exchange(hp_[norwend.Get()], norwend->NowHp());
        if (norwend->NowHp() < before) {
            special_ = norwend;
            return;
        }
    }
    People candidates;
    for (const auto& one : Living()) {
        bool isInteresting = static_cast<float>(one->NowHp()) <= kDanger * static_cast<float>(one->MaxHp);
        for (std::uint32_t slot = kFirstSkill; slot <= kLastSkill; ++slot)
            if (const auto* skill = one->GetSkill(slot); skill && skill->ExistSkill()) {
                const std::uint64_t id = std::uint64_t{one->ObjectID} << 32 | slot;
                if (!skill->IsUsable())
                    readySkills_.erase(id);
                else if (readySkills_.insert(id).second)
                    isInteresting = true;
            }
        if (isInteresting)
            candidates.push_back(one);
    }
    if (!candidates.empty())
        special_ = candidates[static_cast<std::size_t>(Random::Range(0, static_cast<int>(candidates.size())))];
}

// Those of the ninth of the map that has most of them.
BattleCameraFocus::People BattleCameraFocus::Densest(const People& living, Vector2 third) {
    std::array<People, 9> cells;
    const auto part = [](float at, float border) { return at < -border ? 0u : at >= border ? 2u : 1u; };
    for (const auto& one : living) {
        const Vector3 place = one->GetObject().Position();
        cells[part(place.z, third.y) * 3 + part(place.x, third.x)].push_back(one);
    }
    return *std::max_element(cells.begin(), cells.end(),
                             [](const auto& a, const auto& b) { return a.size() < b.size(); });
}

Vector3 BattleCameraFocus::Find(float seconds, Vector2 third, Vector3 otherwise) {
    constexpr int kWeightOfNorwend = 10;
    People seen = Living();
    if (third == Vector2())
        return MiddleOf(seen, otherwise);
    ChooseSpecial(seconds);
    if (!special_)
        return MiddleOf(Densest(seen, third), otherwise);
    if (!special_->IsNorwend())
        return special_->GetObject().Position();
    seen.insert(seen.end(), kWeightOfNorwend, special_);
    return MiddleOf(seen, otherwise);
}
