/*
 * Collects rows that register themselves through the Row constructor, and turns them into cells
 * sorted by name when the page wakes. A row constructed after OnWake gets no cell on that page.
 */
#include "FeatureGallery.h"

#include <algorithm>
#include <cstring>

#include "art/Things.h"
#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(FeatureGalleryCell);
COMPONENT(FeatureGallery);

std::vector<FeatureGallery::Row>& FeatureGallery::Rows() {
    // Local to the function so that it exists before its first use, even when a static Row in
    // another file is constructed earlier.
    static std::vector<Row> rows;
    return rows;
}

FeatureGallery::Row::Row(const char* name, void (*action)()) : name(name), action(action) {
    Rows().push_back(*this);
}

void FeatureGallery::OnWake() {
    auto rows = Rows();
    std::sort(rows.begin(), rows.end(), [](const Row& a, const Row& b) { return std::strcmp(a.name, b.name) < 0; });
    for (const Row& row : rows) {
        auto& cell = *UIUtility::Instantiate(rows_, cell_);
        UIUtility::SetActive(cell, true);
        cell.GetObject().name = row.name;  // play scripts press it by that
        cell.nameLabel->text = row.name;
        if (const auto thing = Things::ByName(row.name); thing && cell.thing)
            cell.thing->spriteName = thing->file;
        // The action is copied, since row belongs to a local list that is gone by the time of a
        // click.
        cell.onChosen = Callback<>(this, [this, action = row.action] {
            CloseWindow();
            action();
        });
    }
}
