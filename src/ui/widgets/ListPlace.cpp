#include "ListPlace.h"

#include "engine/ComponentType.h"
#include "engine/ScrollView.h"
#include "engine/ShortAbsence.h"

COMPONENT(ListPlace);

void ListPlace::StartUnlessSeen(ScrollView& view, const ListOf& list) {
    auto& place = view.GetObject().Require<ListPlace>();
    if (!place.isSeen_ || place.list_ != list)
        view.ResetPosition();
    place.isSeen_ = true;
    place.list_ = list;
}
void ListPlace::StartOver(ScrollView& view) {
    view.GetObject().Require<ListPlace>().isSeen_ = false;
}
void ListPlace::ComeBack(const SceneObject& window) {
    for (auto* place : window.FindAllBelow<ListPlace>(true))
        place->isSeen_ = true;
}
void ListPlace::OnHidden() {
    if (!ShortAbsence::IsOf(&GetObject()))
        isSeen_ = false;
}
