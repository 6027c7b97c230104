#pragma once

namespace QuorveZodo {

// Shows that something goes on which takes its time.
struct ZodoActivityIndicator {
    static void Start();
    static void Stop();
};

}  // namespace QuorveZodo
