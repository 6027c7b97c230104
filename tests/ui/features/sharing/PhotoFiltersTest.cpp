/*
 * Hides parts of the field for a photo and checks that the filters give back just what they took.
 * The filters are undone when their object goes.
 */
#include "engine/Rendering.h"
#include "field/weather/WeatherManager.h"
#include "tests/field/FieldGame.h"
#include "ui/features/sharing/PhotoFilters.h"

using namespace Norwend::Zoz;
using Type = PhotoFilters::FilterType;

struct PhotoFiltersTest : FieldGame {
    static std::size_t Seen(const SceneObject& object) {
        const auto shapes = object.FindAllBelow<Renderer>(true);
        return static_cast<std::size_t>(
            std::count_if(shapes.begin(), shapes.end(), [](const Renderer* shape) { return shape->IsEnabled(); }));
    }
};

TEST_F(PhotoFiltersTest, WhatAFilterHidesComesBackAndNothingElse) {
    Enter();
    auto& self = field->Self->GetObject();
    auto &hat = self.AddChild("Hat").Add<MeshRenderer>(), &veil = self.AddChild("Veil").Add<MeshRenderer>();
    // Off before the filter, so it must stay off afterwards.
    veil.SetEnabled(false);  // for another reason
    const std::size_t before = Seen(self);
    {
        PhotoFilters filters;
        filters.Toggle(Type::Owner);
        EXPECT_EQ(Seen(self), 0u);
        auto& late = self.AddChild("Late").Add<MeshRenderer>();
        // What was added since is hidden by Refresh.
        filters.Refresh();
        EXPECT_FALSE(late.IsEnabled());
        filters.Toggle(Type::Mob);
        EXPECT_TRUE(WeatherManager::IsForceVisiable);
        filters.Toggle(Type::Owner);
        // One more than before, because the late shape is shown too.
        EXPECT_EQ(Seen(self), before + 1);
        // Hidden again, so the end of the block has something to bring back.
        filters.Toggle(Type::Owner);
    }
    EXPECT_TRUE(hat.IsEnabled());
    EXPECT_FALSE(veil.IsEnabled());
    EXPECT_FALSE(WeatherManager::IsForceVisiable);
}
