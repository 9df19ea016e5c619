#pragma once

#include <string>

#include "engine/Describe.h"
#include "engine/Ref.h"

namespace app {

// Settings: the game's pages outside of it.
class SlotGameUrls : public engine::Object {
 public:
  // The addresses for this device, language and social network.
  const std::string& RateUsUrl() const;
  const std::string& MarketUrl() const;
  const std::string& SupportUrl() const;
  const std::string& PrivacyPolicy() const;
  std::string FunPageUrl() const;  // empty in a network without one
  std::string InvitePageUrl() const;
  const std::string& DeleteUserUrl() const { return deleteUserRelease; }

  // Where the pages are that have no server of their own.
  void SetServerUrl(const std::string& url);

  std::string funPageUrlFB, funPageUrlVK, funPageUrlOK;
  std::string marketUrlAndroid, marketUrlIOS;
  std::string rateUsUrlAndroid, rateUsUrlIOS;
  std::string supportUrl, ruSupportUrl;
  std::string privacyPolicyUrl, ruPrivacyPolicyUrl;
  std::string invitePageFB, invitePageVK, invitePageOK;
  std::string deleteUserRelease;
  std::string vkGamesUrl;  // all games of that network
  std::string defaultUrl;  // on devices without a store
  DESCRIBE(SlotGameUrls, (), funPageUrlFB, funPageUrlVK, funPageUrlOK, marketUrlAndroid, marketUrlIOS,
           rateUsUrlAndroid, rateUsUrlIOS, supportUrl, ruSupportUrl, privacyPolicyUrl, ruPrivacyPolicyUrl,
           invitePageFB, invitePageVK, invitePageOK, deleteUserRelease, vkGamesUrl, defaultUrl)
};

}  // namespace app
