/*
 * Holds which boosters come with which purchase and in which quests they are active. The full list
 * comes by the configuration request; later commands bring only the info part, which AskForInfo
 * merges into a copy of the current state. The questions other classes ask read that state and
 * answer "no" or 0 while the event isn't running.
 */
#include "DwBoosters.h"

#include <algorithm>

#include "app/connection/AskServer.h"
#include "app/connection/RequireMembers.h"
#include "app/player/UserServices.h"
#include "app/services/SlotGlobalEvents.h"

namespace sibling::canal {

using framework::JsonObject;

static const events::AddEvent<DwBoosters> boosters(app::PresenterInitializer::behindAll,
                                                   {.configuration = "booster.config", .answer = ""});

void DwBoostersInfo::OnRead(const JsonObject& reply) { app::RequireMembers(reply, {"activeInQuests"}); }

void DwBoosterList::OnRead(const JsonObject& reply) {
  app::RequireMembers(reply, {"bankCards", "info"});
  // No end is read from the reply: the list counts as valid for good.
  endIn = always;
}

void DwBoosters::RequestInitialConfig() {
  _purchases = app::ServiceProvider::globalEvents->OnPurchaseComplete.Connect(
      [this](const std::string&, float) { Update(); });
  DuskwaterServiceWithServer::RequestInitialConfig();
}

bool DwBoosters::IsAttachedTo(int questId) const {
  return Running() && std::ranges::count(Now().boostersInfo.activeInQuests, questId) > 0;
}

int DwBoosters::CountIn(const std::string& productId) const {
  if (!Running()) return 0;
  const auto& gifts = Now().boostersForPayment;
  const auto gift = std::ranges::find(gifts, productId, &DwBoosterGiftForPayment::productId);
  return gift == gifts.end() ? 0 : gift->boosters;
}

engine::Task<bool> DwBoosters::AttachToQuest(int questId) {
  co_await Run(AskForInfo(app::Change("booster.attach"), {{"questId", questId}}));
  // If the state doesn't show the quest after the change, the info is asked for once more, and the
  // result follows the state rather than the command's success.
  if (!IsAttachedTo(questId)) co_await Run(AskForInfo("booster.info"));
  co_return IsAttachedTo(questId);
}

static DwBoostersInfo ReadInfo(const JsonObject& reply) { return reply.ToObject<DwBoostersInfo>(); }

engine::Task<> DwBoosters::AskForAll() {
  if (!Running()) co_return;
  const engine::TaskHandle asking = Run(AskForInfo("booster.info"));
  co_await asking;
  // If the info request was cut short, the whole list is fetched instead, before the profile
  // updates the player's boosters.
  if (asking.WasCutShort()) co_await Refresh();
  const auto read = [](const JsonObject& reply) { return reply.ToObject<app::SlotUserProfile>(); };
  const app::SlotUserProfile profile =
      co_await app::AskServer<app::SlotUserProfile>("user.profile", {}, read);
  app::ServiceProvider::userServices->UpdateBoosters(profile);
}

engine::Task<> DwBoosters::AskForInfo(app::CommandName command, JsonObject arguments) {
  if (!Running()) co_return;
  // The number is taken before the request, so that SetState can tell the order in which requests
  // were made, whatever the order of their answers.
  const uint64_t number = TakeNumber();
  DwBoostersInfo info = co_await app::AskServer(command, arguments, ReadInfo);
  // Copied only after the answer is there, so that changes to the gifts during the wait are kept.
  const auto state = std::make_shared<DwBoosterList>(Now());
  state->boostersInfo = std::move(info);
  SetState(std::shared_ptr<const DwBoosterList>(state), number);
}

}  // namespace sibling::canal
