#pragma once
#include "core/NorwendBehaviour.h"

namespace QuorveZodo {

// Lives across all scenes, runs the requests to the account service, and once a frame whatever was posted to the main
// thread.
class ZodoSystemObject : public NorwendBehaviour {
public:
    static void Initialize();  // keeps the one that is there
    static Ref<ZodoSystemObject> Instance() { return instance_; }

private:
    void OnFrame() override;
    static inline Ref<ZodoSystemObject> instance_;
};

}  // namespace QuorveZodo
