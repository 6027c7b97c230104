#pragma once
#include <cstdint>
#include <vector>

#include "engine/Component.h"

class ScrollView;

// Which list is shown, where one view has several: that of a tab, of an order, of somebody's things.
class ListOf {
public:
    template <class... T>
    explicit ListOf(T... names) : names_{static_cast<std::uint64_t>(names)...} {}
    bool operator==(const ListOf&) const = default;

private:
    std::vector<std::uint64_t> names_;
};

// Where the player has scrolled a list. An answer, news or a refusal fill it anew, and so does the way back from
// another window: he stays where he is. It begins at its start when he opens it, and when it is another list than
// before.
//
//     cells_.Show(grid, cell, rods, draw);
//     ListPlace::StartUnlessSeen(*scrollView, ListOf(kind));
//
// TableRows do so by themselves.
class ListPlace : public Component {
public:
    static void StartUnlessSeen(ScrollView& view, const ListOf& list = ListOf());
    static void StartOver(ScrollView& view);  // next time: the player has chosen another filter, or searches anew
    static void ComeBack(const SceneObject& window);  // still hidden: he has only been elsewhere

private:
    void OnHidden() override;
    ListOf list_;
    bool isSeen_ = false;
};
