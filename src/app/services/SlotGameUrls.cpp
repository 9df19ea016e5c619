/*
 * Picks the address of an outside page by platform, language or social network from the fields of
 * the settings. SetServerUrl() completes the relative ones, so it has to come before the getters
 * are used for those.
 */
#include "SlotGameUrls.h"

#include "app/accounts/ISocialNetworkManager.h"
#include "engine/content/Settings.h"
#include "engine/platform/Device.h"
#include "framework/texts/Locale.h"

namespace app {

REGISTER_SETTINGS(SlotGameUrls)

static const std::string& ForDevice(const std::string& iPhone, const std::string& android,
                                    const std::string& other) {
  switch (engine::Device::Facts().platform) {
    case engine::Platform::IPhone:
      return iPhone;
    case engine::Platform::Android:
      return android;
    default:
      return other;
  }
}

static const std::string& ForLanguage(const std::string& english, const std::string& russian) {
  // Only exactly "ru" selects the Russian page; any other locale gets the English one.
  return framework::Locale::CurrentLocale().locale == "ru" ? russian : english;
}

// Returns a copy, unlike its neighbours, because the empty text of the default case is a
// temporary. Until there is a network manager, the FB page is used.
static std::string ForNetwork(const std::string& fb, const std::string& vk, const std::string& ok) {
  const auto* networks = ServiceProvider::socialNetworkManager.Find();
  if (!networks) return fb;
  switch (networks->DefaultNetworkName()) {
    case SocialNetworkNames::FB:
      return fb;
    case SocialNetworkNames::VK:
      return vk;
    case SocialNetworkNames::OK:
      return ok;
    default:
      return "";
  }
}

const std::string& SlotGameUrls::RateUsUrl() const {
  return ForDevice(rateUsUrlIOS, rateUsUrlAndroid, defaultUrl);
}
const std::string& SlotGameUrls::MarketUrl() const {
  return ForDevice(marketUrlIOS, marketUrlAndroid, defaultUrl);
}
const std::string& SlotGameUrls::SupportUrl() const { return ForLanguage(supportUrl, ruSupportUrl); }
const std::string& SlotGameUrls::PrivacyPolicy() const {
  return ForLanguage(privacyPolicyUrl, ruPrivacyPolicyUrl);
}
// Only addresses that begin with a slash change: "/help" becomes the url followed by "/help".
// Empty and full ones stay as they are, and so does an address completed by an earlier call, as
// long as that url didn't begin with a slash itself.
void SlotGameUrls::SetServerUrl(const std::string& url) {
  for (std::string* address :
       {&funPageUrlFB, &funPageUrlVK, &funPageUrlOK, &marketUrlAndroid, &marketUrlIOS, &rateUsUrlAndroid,
        &rateUsUrlIOS, &supportUrl, &ruSupportUrl, &privacyPolicyUrl, &ruPrivacyPolicyUrl, &invitePageFB,
        &invitePageVK, &invitePageOK, &deleteUserRelease, &vkGamesUrl, &defaultUrl})
    if (address->starts_with('/')) *address = url + *address;
}

std::string SlotGameUrls::FunPageUrl() const { return ForNetwork(funPageUrlFB, funPageUrlVK, funPageUrlOK); }
std::string SlotGameUrls::InvitePageUrl() const {
  return ForNetwork(invitePageFB, invitePageVK, invitePageOK);
}

}  // namespace app
