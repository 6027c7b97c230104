/*
 * Opens one of two pages from the deployment's settings in the web view; a package name containing
 * "twitter", such as com.twitter.android, chooses the first.
 */
#include "SocialShareBridge.h"

#include "core/settings/Deployment.h"
#include "ui/windows/UIWebViewWindow.h"

void SocialShareBridge::StartShareIntent(const std::string& packageName, const std::string&, const std::string&,
                                         const Shared<Texture>&) {
    const auto& deployment = Deployment::Current();
    const bool isTwitter = packageName.find("twitter") != packageName.npos;
    UIWebViewWindow::OpenWindow(isTwitter ? deployment.twitterPage : deployment.sharePage);
}
