#include "EnumNames.h"

#include <algorithm>
#include <cctype>

#include "Anchors.h"
#include "Effects.h"
#include "Grid.h"
#include "InputField.h"
#include "Label.h"
#include "ScrollView.h"
#include "Slider.h"
#include "Sprite.h"
#include "Tween.h"

static bool IsSameWord(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
}

std::string_view EnumNames::NameIn(std::string_view text) {
    text = text.substr(0, text.find_first_of(";]"));
    const auto colon = text.rfind(':');
    return colon == text.npos ? std::string_view() : text.substr(colon + 1);
}
int EnumNames::Find(const std::vector<std::string_view>& names, std::string_view name) {
    for (std::size_t i = 0; i < names.size(); ++i)
        if (!names[i].empty() && IsSameWord(names[i], name))
            return static_cast<int>(i);
    return -1;
}

namespace {

struct Enumeration {
    const SettingMember::Operations* kind;  // the same for all settings of a type
    const std::vector<std::string_view>& names;
};
template <class E>
Enumeration Of() {
    return {&kSettingOperations<E>, EnumNames::NamesOf<E>()};
}

}  // namespace

bool ParseName(const SettingMember& setting, std::string_view name) {
    static const Enumeration known[] = {
        Of<Pivot>(),
        Of<Label::Effect>(),
        Of<Label::Overflow>(),
        Of<Label::Alignment>(),
        Of<Sprite::Type>(),
        Of<Sprite::Fill>(),
        Of<ScrollView::Movement>(),
        Of<ScrollView::DragEffect>(),
        Of<ProgressBar::Direction>(),
        Of<Arrangement::Sorting>(),
        Of<Grid::Direction>(),
        Of<Table::Direction>(),
        Of<InputField::Validation>(),
        Of<Tween::Method>(),
        Of<Tween::Style>(),
        Of<Anchors::Mode>(),
        Of<EffectLook>(),
    };
    const auto found = std::find_if(std::begin(known), std::end(known),
                                    [&](const Enumeration& kind) { return kind.kind == setting.operations; });
    if (found == std::end(known))
        return false;
    const int value = EnumNames::Find(found->names, name);
    return value >= 0 && setting.operations->parse(setting.value, std::to_string(value));
}
