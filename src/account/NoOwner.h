#pragma once
#include "engine/Ref.h"

namespace QuorveZodo {

// The owner of callbacks that hold nothing but values and other callbacks: nothing they need can go before them.
inline Tracked* NoOwner() {
    static auto* nobody = new Tracked;
    return nobody;
}

}  // namespace QuorveZodo
