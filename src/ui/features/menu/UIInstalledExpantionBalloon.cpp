/*
 * Fills a balloon with a title and rows cloned from three templates, then fades it in by a
 * routine. Balloons with the same nonzero group id find each other through a static list, and
 * setting one up hides the others of its group at once. The list holds Refs that may have gone
 * empty, which the next SetUp sweeps out.
 */
#include "UIInstalledExpantionBalloon.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Tween.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIInstalledExpantionBaloonLabel);
COMPONENT(UIInstalledExpantionBalloon);

using namespace Norwend::Zoz;

void UIInstalledExpantionBaloonLabel::SetUp(const std::string& left, const std::string& right) {
    UIUtility::SetLabelText(leftLabel, left);
    UIUtility::SetLabelText(rightLabel, right);
    UIUtility::SetActive(*this, true);
}

void UIInstalledExpantionBalloon::SetUp(const std::string& title, const std::vector<ContentsLine>& contents,
                                        std::uint32_t toggleGroupId) {
    titleLable->text = title;
    UIUtility::DeleteChildren(table, true);
    balloonToggleGroupId_ = toggleGroupId;
    // The predicate also acts: it hides rivals while it drops them. Dropping this balloon too
    // keeps one that is set up first for group 5 and then for 0 from staying listed.
    std::erase_if(playingBalloonList, [&](const Ref<UIInstalledExpantionBalloon>& other) {
        const bool gives = other && other != this && toggleGroupId && other->balloonToggleGroupId_ == toggleGroupId;
        if (gives)
            other->HideBalloonImmediately();
        return !other || other == this || gives;
    });
    if (toggleGroupId)
        playingBalloonList.emplace_back(this);
    for (const auto& line : contents) {
        // Lines of type Empty take the item template too.
        auto& source = line.type == LineType::Title        ? titleBase
                       : line.type == LineType::TotalLabel ? totalLabelBase
                                                           : itemLabelBase;
        UIUtility::Instantiate(table, source)->SetUp(line.leftStr, line.rightStr);
    }
    showBalloon.Stop();
    showBalloon = Start(ShowBalloon());
}

// It is seen once its lines have found their places.
Routine UIInstalledExpantionBalloon::ShowBalloon() {
    fade->Set(0);
    co_await NextFrame();
    co_await NextFrame();
    fade->SetFactor(0);
    fade->PlayForward();
}
void UIInstalledExpantionBalloon::HideBalloonImmediately() {
    showBalloon.Stop();
    fade->SetEnabled(false);
    fade->Set(0);
}
