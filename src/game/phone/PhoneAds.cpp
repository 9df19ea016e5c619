/*
 * Plays the ad networks without any network: the placement's id and the phone's memory decide
 * whether an ad loads, and a card of five seconds stands for the ad.
 */
#include "PhoneAds.h"

#include "Phone.h"
#include "framework/texts/Locale.h"

namespace game {

using namespace engine;
using commerce::AdEnd, commerce::AdKind, commerce::AdPlacement;
using framework::Locale;

Task<bool> PhoneAds::Load(AdPlacement placement) {
  co_await Seconds(1);
  co_return Phone::Get("ads") != "off" && !placement.id.starts_with("nofill");
}

Task<AdEnd> PhoneAds::Show(AdPlacement placement) {
  if (placement.id.starts_with("noshow")) co_return AdEnd::NotShown;
  const bool isRewarded = placement.kind == AdKind::Rewarded;
  const std::string answer =
      co_await Phone::Show({.title = Locale::GetText("phone_ad"),
                            .text = Locale::GetText(isRewarded ? "phone_ad_rewarded" : "phone_ad_plain"),
                            .buttons = {"Close"},
                            .seconds = 5,
                            .pausesGame = true});
  // The time running out gives "", a press or the back key "Close". So a rewarded ad closed after
  // 2 seconds is Left, a plain one Watched.
  const bool isWhole = answer.empty();
  co_return isWhole || !isRewarded ? AdEnd::Watched : AdEnd::Left;
}

}  // namespace game
