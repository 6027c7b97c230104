#include "NeedsWords.h"

#include "WhyGrey.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"

COMPONENT(NeedsWords);

void NeedsWords::OnFrame() {
    if (isReady_ == field->Value().empty())
        Show();
}
void NeedsWords::Show() {
    isReady_ = !field->Value().empty();
    WhyGrey::EnableButton(GetObject().Find<Button>(), isReady_, "DIC_WHY_WRITE_FIRST");
}
