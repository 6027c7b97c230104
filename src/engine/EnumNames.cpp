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

namespace {

// As the compiler writes it: "… V = Pivot::Left; …".
template <auto V>
constexpr std::string_view TextOf() {
    return __PRETTY_FUNCTION__;
}

struct Enumeration {
    const SettingMember::Operations* kind;  // the same for all settings of a type
    std::vector<std::string_view> texts;    // of its values, from 0 on
};

template <class E>
Enumeration Of() {
    return {&kSettingOperations<E>, []<int... I>(std::integer_sequence<int, I...>) {
                return std::vector{TextOf<static_cast<E>(I)>()...};
            }(std::make_integer_sequence<int, 16>())};
}

bool IsSameWord(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](unsigned char x, unsigned char y) {
        return std::tolower(x) == std::tolower(y);
    });
}

}  // namespace

bool ParseName(const SettingMember& setting, std::string_view name) {
    static const Enumeration known[] = {
        Of<Pivot>(),                 Of<Label::Effect>(),          Of<Label::Overflow>(),
        Of<Label::Alignment>(),      Of<Sprite::Type>(),           Of<Sprite::Fill>(),
        Of<ScrollView::Movement>(),  Of<ScrollView::DragEffect>(), Of<ProgressBar::Direction>(),
        Of<Arrangement::Sorting>(),  Of<Grid::Direction>(),        Of<Table::Direction>(),
        Of<InputField::Validation>(), Of<Tween::Method>(),         Of<Tween::Style>(),
        Of<Anchors::Mode>(),         Of<EffectLook>(),
    };
    const auto found = std::find_if(std::begin(known), std::end(known),
                                    [&](const Enumeration& kind) { return kind.kind == setting.operations; });
    if (found == std::end(known))
        return false;
    for (std::size_t i = 0; i < found->texts.size(); ++i) {
        const auto text = found->texts[i].substr(0, found->texts[i].find_first_of(";]"));
        if (const auto colon = text.rfind(':'); colon != text.npos && IsSameWord(text.substr(colon + 1), name))
            return setting.operations->parse(setting.value, std::to_string(i));
    }
    return false;
}
