#pragma once
#include <array>
#include <functional>

#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class Toggle;

// A tab for each people that heroes belong to, with a mark where there is something new.
class RaceTabs : public NorwendBehaviour {
public:
    static constexpr std::array<std::uint32_t, 8> kSpecies{1, 2, 3, 4, 6, 5, 7, 8};
    Callback<> onChange;

    std::uint32_t Species() const { return kSpecies[chosen_]; }
    void Choose(std::uint32_t species);               // `onChange` isn't called
    SceneObject& TabOf(std::uint32_t species) const;  // for other marks
    void ShowNews(const std::function<bool(std::uint32_t species)>& hasNews);

private:
    void OnChangeRace();
    BoundList<Toggle> toggles{"toggles", kSpecies.size()};
    Handler onChangeRace_{"OnChangeRace", this, &RaceTabs::OnChangeRace, Absent};
    std::size_t chosen_ = 0;
};
