/*
 * Scrolls the materials of a mesh below its object; the offset wraps at 2, which at a speed of 0.4
 * takes 5 seconds.
 */
#include "RiverMaterialHolder.h"

#include "engine/ComponentType.h"
#include "engine/Rendering.h"
#include "engine/Time.h"

COMPONENT(RiverMaterialHolder);

void RiverMaterialHolder::OnFrame() {
    constexpr float kWholeWay = 2;
    if (auto* river = GetObject().FindBelow<MeshRenderer>())
        for (const auto& material : river->Materials())
            if (material)
                material->Set("_uv_scroll", uv_scroll_);
    uv_scroll_ = Maths::Repeat(uv_scroll_ + Time::Delta() * uv_scroll_speed, kWholeWay);
}
