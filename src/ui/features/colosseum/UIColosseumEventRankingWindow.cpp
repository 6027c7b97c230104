#include "UIColosseumEventRankingWindow.h"

#include "engine/ComponentType.h"

COMPONENT(UIColosseumEventRankingWindow);
