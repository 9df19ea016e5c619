/*
 * Waits for a web page to report how its video ended. The page calls a receiver found by its name,
 * the receiver raises Ended, and ShowAd turns that into its result.
 */
#include "PageVideoProvider.h"

#include <optional>

#include "engine/During.h"
#include "engine/World.h"
#include "framework/log/Log.h"

namespace commerce {

using namespace engine;

REGISTER(VideoPageReceiver)

VideoPageReceiver& VideoPageReceiver::Named(const std::string& name) {
  World& world = World::Current();
  // An object that is there already is used again, so providers of the same name share one
  // receiver.
  if (SceneObject* known = world.Root().FindNamed(name))
    if (const auto receiver = known->Get<VideoPageReceiver>()) return *receiver;
  SceneObject& object = world.scenes.Active().AddChild(name);
  world.scenes.Keep(object);
  return object.Add<VideoPageReceiver>();
}

void VideoPageReceiver::OnInterstitialFail(const std::string& error) {
  framework::Log::Error(error);
  Tell(AdKind::Interstitial, false);
}

void VideoPageReceiver::Tell(AdKind kind, bool isWatched) { GetWorld().Raise(Ended, kind, isWatched); }

Task<AdEnd> PageVideoProvider::ShowAd() {
  // Two shows at once would both take the first report for their own.
  if (_watchInProgress) co_return AdEnd::NotShown;
  const During watching(_watchInProgress);
  // Empty until the page reports, which tells "no answer yet" from "not watched".
  std::optional<bool> isWatched;
  const Connection ended = VideoPageReceiver::Named(_providerId + "GOReceiver")
                               .Ended.Connect([&, kind = _kind](AdKind endedKind, bool wasWatched) {
                                 // Rewarded ads and interstitials of one page report to the same
                                 // receiver.
                                 if (endedKind == kind) isWatched = wasWatched;
                               });
  co_await Until([&] { return isWatched.has_value(); });
  // A failure that the page reports comes out as Left, too, since the event carries just a yes or
  // no.
  co_return *isWatched ? AdEnd::Watched : AdEnd::Left;
}

}  // namespace commerce
