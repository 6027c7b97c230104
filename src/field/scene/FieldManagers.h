#pragma once

namespace Norwend::Zoz {

// The managers that live as long as the field. One table tells who is made, stepped and finalised when: whoever writes
// a new one adds its row.
struct FieldManagers {
    static void Make(bool forEventScenesAlone);
    static void Update();      // once a frame
    static void LateUpdate();  // after everything has moved
    static void Finalize();
};

}  // namespace Norwend::Zoz
