#pragma once
#include <optional>

#include "engine/Label.h"
#include "masterdata/Views.h"
#include "ui/windows/PlainWindow.h"

class UIItemDataIcon;

// What every window about one thing tells: what it looks like, its name, what it is good for, how many the player has.
// It leads back to the window that it was opened from.
class ItemDetailWindow : public PlainWindow {
public:
    Bound<UIItemDataIcon> itemIcon{"itemIcon"};
    Bound<Label> descriptionLabel{"descriptionLabel"}, possessionLabel{"possessionLabel"};

protected:
    void Show(const NorwendData::INorwendItemData& item, std::optional<int> possessionCount = {});
    void ShowWithPossession(const NorwendData::INorwendItemData& item);  // as many as the player has now
    void Closed() override;
};
