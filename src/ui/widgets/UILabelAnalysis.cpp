/*
 * On waking, hands the label a callback that passes its text through UITextAnalysis::Analysis.
 */
#include "UILabelAnalysis.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "models/UITextAnalysis.h"

COMPONENT(UILabelAnalysis);

void UILabelAnalysis::OnWake() {
    targetUILabel->onRequestChangeText = {this, [](const std::string& text) { return UITextAnalysis::Analysis(text); }};
}
