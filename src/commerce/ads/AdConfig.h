#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "framework/json/Json.h"

namespace commerce {

// The coins that so many watched videos are worth.
struct AdViewCheckPoint {
  int show = 0;
  int64_t money = 0;
  DESCRIBE(AdViewCheckPoint, (), show, money)
};

// What the server says about video ads: where they come from and what they pay.
struct AdConfig {
  using Link = std::shared_ptr<const AdConfig>;

  static std::shared_ptr<AdConfig> ParseAdConfig(
      const framework::JsonObject& data);  // none when the reply has none

  size_t StepsReached() const;   // of the ladder, by the videos watched
  std::string ToString() const;  // for testers

  std::string fallOffProvider;  // for an app that came from another store; may be empty
  int unusedShow = 0;           // videos watched since the last claim
  int minBetsCount = 0;         // a player with fewer of the smallest bets left is offered a video
  std::string id;
  unsigned question = 0;  // that it answers; a later one's answer is newer, even if it comes first
  std::vector<AdViewCheckPoint> checkPoints;
  std::vector<std::string> providers;
  std::vector<std::string> providersInterstitial;
  DESCRIBE(AdConfig, (), (fallOffProvider, fallOffId), unusedShow, (minBetsCount, numberMinBet),
           (checkPoints, points), providers, providersInterstitial)
};

}  // namespace commerce
