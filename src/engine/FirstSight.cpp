#include "FirstSight.h"

#include <algorithm>

#include "ComponentType.h"
#include "Scene.h"

COMPONENT(FirstSight);

void FirstSight::OnWake() {
    GetScene().onInput.Add(this, &FirstSight::Step);
}

void FirstSight::Begin(const SceneObject& shown) {
    auto& news = shown.GetScene().Root().Require<FirstSight>().news_;
    std::erase_if(news, [&](const News& one) { return one.object == &shown; });
    news.push_back({shown, shown.GetScene().GetClock().frame, {}});
}

// However long the frame has taken that drew it.
void FirstSight::Step() {
    const Clock& clock = GetScene().GetClock();
    for (News& one : news_)
        if (!one.seenAt && clock.frame > one.frame)
            one.seenAt = clock.unscaledNow;
    std::erase_if(news_, [now = clock.unscaledNow](const News& one) {
        return !one.object || now - one.seenAt.value_or(now) >= kSeconds;
    });
}

bool FirstSight::IsOf(const SceneObject& touched) {
    const auto* sight = touched.GetScene().Root().Find<FirstSight>();
    if (!sight)
        return false;
    const auto* object = &touched;
    while (object && std::ranges::none_of(sight->news_, [&](const News& one) { return one.object == object; }))
        object = object->GetParent();
    return object;
}
