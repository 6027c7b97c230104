#pragma once
#include "engine/Component.h"

// The handler that the phone's back key calls, while its window lies on top:
//
//     BackHandler onClickClose{"OnClickClose", this, &UIShopWindow::OnClickClose};
class BackHandler : public Handler {
public:
    template <class... A>
    explicit BackHandler(const char* name, A... arguments) : Handler(name, arguments...) {
        Remember(true);
    }
    ~BackHandler() { Remember(false); }
    static const Handler* Of(const Component& component);  // null when it has none

private:
    void Remember(bool exists) const;
};
