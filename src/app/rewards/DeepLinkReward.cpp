/*
 * Looks for the link that opened the game, has the server track it and shows what comes back: an
 * error text, a gift, or the promos of an event. Process does so at once and, for players who have
 * spun, whenever the app resumes. Links that brought a reward or an error text are remembered for
 * each world, and ProcessDeepLink passes over them.
 */
#include "DeepLinkReward.h"

#include <set>

#include "AdminBonusController.h"
#include "IRewardsUI.h"
#include "app/connection/CommandReply.h"
#include "app/features/DeepLinkTrack.h"
#include "app/player/User.h"
#include "app/player/UserServices.h"
#include "app/services/ISlotGameInterface.h"
#include "engine/World.h"
#include "framework/device/AndroidJava.h"
#include "framework/frame/EventDispatcher.h"
#include "framework/log/Log.h"

namespace app {

namespace {

struct Links {
  std::set<std::string> used;  // each gives one reward a run
  engine::Connection paused;
};
const engine::PerWorld<Links> links;

}  // namespace

std::string LaunchURL::GetLaunchURL() {
  if (!framework::AndroidJava::IsAvailable()) return "";
  return std::string(
      framework::AndroidJava::CallStatic("Application", "getLastIntentDataString").AsText().value_or(""));
}

static void OnDeepLink(const std::string& link, const Bonus::Link& reward) {
  // Left before the link is noted, so one without a reward is tracked again at the next return to
  // the game.
  if (!reward) return;
  // An answer with an error uses up the link as well, so its message isn't repeated at each
  // return.
  if (!link.empty()) links->used.insert(link);
  if (!reward->error.empty())
    IRewardsUI::Current().ShowMessage(reward->error);
  else if (reward->promoEventId.empty())
    AdminBonusController::InformUserAboutReward(reward);
  else
    User::GetPromos(reward->promoEventId, "");
}

void DeepLinkReward::TestLink(const std::string& link) {
  ServiceProvider::slotGameInterface->Get<IDeepLinkTrack>().Track(
      link, [link](const Bonus::Link& reward) { OnDeepLink(link, reward); },
      [](const std::string& error) {
        framework::Log::Error(error);
        // The coins may have been booked all the same.
        if (auto* user = ServiceProvider::userServices.Find(); user && CommandReply::IsAnswerLost(error))
          user->RefreshUserData();
      });
}

static void ProcessDeepLink() {
  const std::string link = LaunchURL::GetLaunchURL();
  // The whole text is compared: the same link with a slash added counts as a new one.
  if (links->used.contains(link)) return;
  // Anybody can write one: what can't be read is no error of the lobby.
  engine::World::Current().Guard([&] { DeepLinkReward::TestLink(link); });
}

// Who has never played gets nothing.
static void OnAppPaused(bool paused) {
  if (!paused && User::HasSpun()) ProcessDeepLink();
}

void DeepLinkReward::Process() {
  links->paused = framework::EventDispatcher::Instance()->OnAppPaused.Connect(OnAppPaused);
  ProcessDeepLink();
}

}  // namespace app
