#pragma once
#include "models/ServerManager.h"

namespace Norwend::Zoz {

// The way into the special area where a guild fights its enigma, and out of it, with the scenes that belong to it. What
// goes on there is in EnigmaModel.
class EnigmaManager : public Models::ServerManager<EnigmaManager> {
public:
    EnigmaManager();
    void InitializeManager() { OnSetupReceiver(); }
    void FinalizeManager() { OnRemoveReceiver(); }

    void RequestEnigmaStart(std::uint32_t enigmacode);
    void RequestEnigmaExit();
    void RequestEnigmaSkip(std::uint32_t enigmacode);

private:
    void PlayCoreBrokenCutScene(const Callback<>& onComplete);
    void SendRequestEnigmaExit();
    void OnReceivedResponseStartError(std::uint32_t result);
    void OnReceivedResponseSkipError(std::uint32_t result);
};

}  // namespace Norwend::Zoz
