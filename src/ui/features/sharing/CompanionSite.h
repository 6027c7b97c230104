#pragma once
#include <vector>

#include "engine/Http.h"
#include "engine/Ref.h"
#include "engine/Routine.h"

// The site on which players write of their travels. Each question to it takes a token of the player's account.
class CompanionSite : public Tracked {
public:
    using Form = std::vector<HttpFormPart>;
    struct Answer {
        std::string code, message, url;  // the message says what is wrong
        bool IsSuccess() const { return code == "success"; }
    };
    Answer Last;

    Routine Ask(std::string path, Form form);  // always ends with an answer
    static HttpFormPart World();               // that the player is in
    static HttpFormPart Picture(std::string name, std::string png);
};
