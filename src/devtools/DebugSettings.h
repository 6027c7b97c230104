#pragma once

// What developers switch on before they start the game.
struct DebugSettings {
    static inline bool IsDebugBlockRectShow = false;  // the edges of the field's blocks
    static inline bool DebugShowTimeoutDisplay = false;
    static inline bool DebugPurchaseForceTrip = false;  // a purchase breaks off after the payment
    static inline bool IsDebugWorldEntrance = false;
};
