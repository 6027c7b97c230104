#include "UIEnigmaSeasonTime.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/enigma/EnigmaModel.h"
#include "ui/widgets/UIRemainingTime.h"

COMPONENT(UIEnigmaSeasonTime);

void UIEnigmaSeasonTime::Show() {
    const auto show = [this](const char* text) {
        return Callback<std::uint64_t>(this, [=, this](std::uint64_t time) { Show(text, time); });
    };
    Norwend::Models::EnigmaModel::Get().SetRemainingTime(show("DIC_ENIGMA_UNTIL_START_TIME"),
                                                         show("DIC_ENIGMA_UNTIL_END_TIME"),
                                                         {this, [this] { GetObject().SetActive(false); }});
}
void UIEnigmaSeasonTime::Show(const char* text, std::uint64_t time) {
    GetObject().SetActive(true);
    remainingTimeLabel->text = Norwend::Zoz::TextOf(text);
    UIRemainingTimeExtend::SafeSet(remainingTime, time);
}
