#pragma once
#include <string>

#include "engine/Ref.h"

class Texture;

// Hands a text and a picture to the application of a social service. Where it isn't installed, and it never is beside a
// client for this system, the service's page is shown.
struct SocialShareBridge {
    static void StartShareIntent(const std::string& packageName, const std::string& title,
                                 const std::string& description, const Shared<Texture>& texture);
};
