#include "CommunicationWaiting.h"

#include "engine/NotBuilt.h"

void CommunicationWaiting::OpenWnd(const std::string& /*text*/) {
    NOT_BUILT("CommunicationWaiting::OpenWnd");
}
void CommunicationWaiting::CloseWnd() {
    NOT_BUILT("CommunicationWaiting::CloseWnd");
}
void CommunicationWaiting::ForceClose() {
    NOT_BUILT("CommunicationWaiting::ForceClose");
}
unsigned CommunicationWaiting::Generation() {
    return NOT_BUILT("CommunicationWaiting::Generation");
}
bool CommunicationWaiting::IsWaiting() {
    return NOT_BUILT("CommunicationWaiting::IsWaiting");
}
void CommunicationWaiting::SetProgress(float /*progress*/, const std::string& /*text*/) {
    NOT_BUILT("CommunicationWaiting::SetProgress");
}
