#include "UIAutoSearchResult.h"

#include "engine/ComponentType.h"
#include "engine/NotBuilt.h"

void UIAutoSearchResult::Setup(const Norwend::Models::AutoSearchResultModel& /*result*/) {
    NOT_BUILT("UIAutoSearchResult::Setup");
}

COMPONENT(UIAutoSearchResult);
