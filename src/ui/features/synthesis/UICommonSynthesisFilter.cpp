#include "UICommonSynthesisFilter.h"

#include <algorithm>

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "masterdata/LibraryTabData.h"
#include "masterdata/lookups/Library.h"
#include "ui/widgets/UIButtonExtentions.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UICommonSynthesisFilter);

using Norwend::Models::SynthesisModel;

void UICommonSynthesisFilter::OnWake() {
    constexpr std::uint32_t kBeasts = 2;
    const auto add = [&](std::uint32_t kind, Ptr<const NorwendData::IconData> picture) {
        auto& button = *UIUtility::Instantiate(objRootRaceBeast, beastButton);
        auto* icon = button.GetObject().FindBelow<UIIcon>(true);
        UIUtility::SetActive(icon, picture != nullptr);
        if (icon && picture)
            icon->Set(*picture);
        beastButtons_.emplace_back(kind, button);
    };
    add(0, nullptr);
    for (const auto& tab : Norwend::Zoz::LibraryTableHelper::GetSpeciesTabs(kBeasts))
        add(tab->species, tab->icon);
}

void UICommonSynthesisFilter::Setup(const IFilter& filter) {
    const auto& chosen = dynamic_cast<const Filter&>(filter);
    const bool isHero = SynthesisModel::Get().PopupType == SynthesisModel::ePopupType::hero;
    UIUtility::SetActive(objRootRaceHero, isHero);
    UIUtility::SetActive(objRootRaceBeast, !isHero);
    CopyGroups(chosen, *this);
    beastFilter_ = chosen.BeastFilter;
    RefreshButtonAll();
    RefreshBeastButton();
}
UICommonSynthesisFilter::Filter UICommonSynthesisFilter::Chosen() const {
    Filter filter;
    CopyGroups(*this, filter);
    filter.BeastFilter = beastFilter_;
    return filter;
}

void UICommonSynthesisFilter::RefreshBeastButton() {
    for (const auto& [kind, button] : beastButtons_)
        UIButtonExtentions::ShowChosen(*button, kind ? Contains(beastFilter_, kind) : beastFilter_.empty());
}

// The button for all clears the choice, or chooses each of them.
void UICommonSynthesisFilter::OnClickBeastIcon() {
    const auto clicked = std::find_if(beastButtons_.begin(), beastButtons_.end(),
                                      [](const auto& entry) { return entry.second.Get() == Button::current.Get(); });
    if (clicked == beastButtons_.end())
        return;
    const std::uint32_t kind = clicked->first;
    if (kind) {
        if (!std::erase(beastFilter_, kind))
            beastFilter_.push_back(kind);
    } else if (!beastFilter_.empty()) {
        beastFilter_.clear();
    } else {
        for (const auto& entry : beastButtons_)
            if (entry.first)
                beastFilter_.push_back(entry.first);
    }
    std::sort(beastFilter_.begin(), beastFilter_.end());
    RefreshBeastButton();
}
