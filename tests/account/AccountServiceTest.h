#pragma once
#include "account/ZodoAuth.h"
#include "account/ZodoSystem.h"
#include "core/Crypt.h"
#include "engine/Http.h"
#include "tests/localworld/LocalWorldTest.h"

// A client of the account service beside the local world's. Answer waits for the one call of a callback.
class AccountServiceTest : public LocalWorldTest {
protected:
    AccountServiceTest() { QuorveZodo::ZodoSystem::Initialize(Config()); }

    QuorveZodo::ZodoConfig Config() const {
        return {.ZodoAccessToken = world.AccessToken(),
                .ZodoBaseUrl = world.AccountService(),
                .Base64PublicKey = world.store.PublicKey(),
                .EnableDeviceTracking = true};
    }
    // Starts the operation with a callback that notes what `describe` makes of its arguments.
    template <class C, class Start, class Describe>
    std::string Answer(Start start, Describe describe) {
        std::string answer;
        start(C(this, [&](const auto&... arguments) { answer += describe(arguments...); }));
        EXPECT_TRUE(Until([&] { return !answer.empty(); }));
        return answer;
    }
    std::string SignIn() {
        return Answer<QuorveZodo::ZodoAuth::LoginToZodoServerCallback>(
            [](const auto& callback) { QuorveZodo::ZodoAuth::LoginToZodoServer(callback); },
            [](const auto& result, const std::string&) { return result.CodeName(); });
    }
};
