/*
 * Fills a window of sample widgets when it wakes and keeps two of them moving. OnWake sets up the
 * bound widgets, then FillList and FillPages build the content of the two scroll views in code.
 * Changes to the tabs, check box, slider, input field and popup list meet in OnChange, which
 * writes one line of text from their present values.
 */
#include "WidgetGallery.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/Polygon.h"
#include "engine/PopupList.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/Texture.h"
#include "engine/Time.h"
#include "engine/Toggle.h"
#include "engine/Tween.h"

static Shared<Texture> MakeRainbow(int size) {
    std::vector<std::uint32_t> pixels;
    // Row by row, x grows in bits 16 to 23 and y in bits 8 to 15. With size 100, x = 50 gives 127
    // and the last column 252, so the scale stops short of 255.
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x)
            pixels.push_back(0xff000080u | static_cast<std::uint32_t>(x * 255 / size) << 16 |
                             static_cast<std::uint32_t>(y * 255 / size) << 8);
    return Shared<Texture>::Make(size, size, std::move(pixels));
}

void WidgetGallery::OnWake() {
    GetObject().Require<Panel>();
    titleLabel->text = "[FFD060]Widgets[-], [u]all[/u] of them";
    greyButton->SetClickable(false, true);
    greyButton->GetObject().FindBelow<Label>(true)->text = "can't be clicked";
    for (Toggle& tab : tabs) {
        tab.group = 1;
        tab.onChange.Add(this, &WidgetGallery::OnChange);
    }
    tabs[0].startsActive = true;
    for (const char* item : {"Sword", "Bow", "Wand"})
        popupList->AddItem(item);
    // Chosen before OnChange is added to the list below, so this first value doesn't come as a
    // change.
    popupList->SetValue("Sword", false);
    checkBox->onChange.Add(this, &WidgetGallery::OnChange);
    slider->onChange.Add(this, &WidgetGallery::OnChange);
    inputField->onChange.Add(this, &WidgetGallery::OnChange);
    popupList->onChange.Add(this, &WidgetGallery::OnChange);
    inputField->characterLimit = 12;

    clock->type = Sprite::Type::Filled;
    picture->texture = MakeRainbow(100);
    // Needs the texture set first, as the size comes from it: 100 by 100.
    picture->MakeNativeSize();
    // The last point repeats the second, {0, 50}, and so closes the outline around {0, 0}.
    chart->points = {{0, 0}, {0, 50}, {40, 15}, {20, -40}, {-25, -35}, {-45, 10}, {0, 50}};
    grid->cellWidth = grid->cellHeight = 28;
    for (int i = 0; i < 12; ++i)
        grid->GetObject().AddChild("Cell").Add<Sprite>().SetSize(24, 24);
    FillList();
    FillPages();
}

void WidgetGallery::FillList() {
    scrollBar->fillDirection = ProgressBar::Direction::TopToBottom;
    list->verticalScrollBar.Set(&scrollBar->GetObject());
    auto& tableObject = list->GetObject().AddChild("Table");
    auto& table = tableObject.Add<Table>();
    table.columns = 2;
    table.pivot = Pivot::Top;
    table.padding = {4, 4};
    // 40 rows in two columns make 20 lines, numbered from 1.
    for (int i = 1; i <= 40; ++i) {
        auto& cell = row.Copy(tableObject).GetObject();
        cell.FindBelow<Label>(true)->text = "Row " + std::to_string(i);
        cell.Add<DragForwarder>();
    }
}

void WidgetGallery::FillPages() {
    pages->movement = ScrollView::Movement::Horizontal;
    // As wide as one grid cell, 300, so that one page fills the view.
    pages->GetPanel().SetClipRegion({}, {300, 120});
    auto& gridObject = pages->GetObject().AddChild("Pages");
    gridObject.Add<Grid>().cellWidth = 300;
    for (const char* name : {"one", "two", "three"}) {
        auto& label = gridObject.AddChild(name).Add<Label>();
        label.SetSize(280, 100);
        label.fontSize = 60;
        label.text = name;
    }
    gridObject.Add<CenterOnChild>();
}

void WidgetGallery::OnFrame() {
    const auto seconds = static_cast<float>(Time::Now());
    // Goes round in 5 seconds, the bar in 10: after 12 seconds 2.4 wraps to 0.4 here, and 1.2 to
    // 0.2 there.
    clock->fillAmount = Maths::Repeat(seconds / 5, 1);
    progressBar->SetValue(Maths::Repeat(seconds / 10, 1));
}

// Reads the widgets anew instead of asking which one changed. Tabs count from 1 and a slider at
// 0.456 shows as 46 %, for example "tab 2, checked, 46 %, Bow for Ann".
void WidgetGallery::OnChange() {
    std::string report = "tab ";
    for (std::size_t i = 0; i < tabs.size(); ++i)
        if (tabs[i].IsOn())
            report += std::to_string(i + 1);
    report += checkBox->IsOn() ? ", checked" : ", not checked";
    report += ", " + std::to_string(Maths::RoundToInt(slider->Value() * 100)) + " %, ";
    reportLabel->text = report + popupList->Value() + " for " + inputField->Value();
}

void WidgetGallery::OnClickFade() {
    auto& object = clock->GetObject();
    // 0.5 lies between the two ends, 0.2 and 1, so the present alpha tells which way to go, even
    // when clicked halfway.
    TweenAlpha::Begin(object, 0.5f, clock->Alpha() > 0.5f ? 0.2f : 1);
    TweenScale::Begin(object, 0.5f, clock->Alpha() > 0.5f ? Vector3{0.5f, 0.5f, 1} : Vector3::One());
}

void WidgetGallery::OnClickClose() {
    GetObject().SetActive(false);
}

COMPONENT(WidgetGallery);
