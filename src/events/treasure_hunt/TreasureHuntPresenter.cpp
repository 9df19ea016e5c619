#include "TreasureHuntPresenter.h"

#include "TreasureHuntPromo.h"
#include "app/player/UserServices.h"
#include "commerce/purchases/SlotGamePurchasesInterface.h"
#include "engine/Answer.h"
#include "events/inventory/InventoryPresenter.h"
#include "framework/values/Digest.h"
#include "slot_machine/actions/SendRequestSpinParser.h"
#include "ui/windows/WindowService.h"

namespace events::treasure_hunt {

using namespace engine;
using framework::JsonObject;
using inventory::InventoryPresenter;

TreasureHuntPresenter::TreasureHuntPresenter(EventNames names) : EventOf(std::move(names)) {
  slot_machine::SendRequestSpinParser::OnCommand(this->names.configuration,
                                                 IfAlive(this, [this] { RequestConfig(); }));
}

JsonObject TreasureHuntPresenter::RecordIn(const JsonObject& reply) const {
  const std::string code = reply.GetString("config");
  return code.empty() || code == "0" ? nullptr : JsonObject(framework::Digest::SafeBase64Decode(code));
}

// A spin only tells how far the bar is, and how many items there are. Where the rest isn't known, or is old,
// all is asked for.
void TreasureHuntPresenter::TakeNews(const JsonObject& news, uint64_t number) {
  if (!Running() || IsOld()) return RequestConfig();
  auto next = std::make_shared<TreasureHuntEventConfig>(Now());
  next->exp = news.GetObject("exp").ToObject<TreasureHuntInfoHintConfig>();
  SetState(State(std::move(next)), number);
}

// Each state tells how many items there are to dig with. At the start the inventory is on its way itself.
static void CountItems(const TreasureHuntEventConfig& now) {
  auto* const inventory = app::FindPresenter<InventoryPresenter>();
  if (!inventory) return;
  if (const int64_t more = now.exp.items - inventory->AmountOf(now.mainCurrencyId))
    inventory->Add(now.mainCurrencyId, more);
}

// Its offer has a button as long as it runs.
static void TellOffer() {
  if (auto* const promo = app::FindPresenter<TreasureHuntPromo>()) World::Current().Raise(promo->OnChange);
}

// It begins with a gift of other items, too, and sells more.
static void AskForItems() {
  auto* const inventory = app::FindPresenter<InventoryPresenter>();
  if (!inventory || !inventory->GetState()) return;
  inventory->RequestConfig();
  app::PresenterOf<TreasureHuntPromo>().RequestConfig();
}

void TreasureHuntPresenter::OnStateReceived(const State& state) {
  if (state) CountItems(*state);
  if (!std::exchange(_hasBegun, bool(state)) && state) AskForItems();
  EventOf::OnStateReceived(state);
  TellOffer();
}

void TreasureHuntPresenter::OpenTile(Cell cell) {
  if (!Now().level || Now().level->At(cell) != CLOSED_ID) return;
  const uint64_t number = TakeNumber();
  SetState(std::make_shared<const TreasureHuntEventConfig>(Now().AfterStep(cell)), number);
  _steps.push_back({cell, number});
  if (!_sending.IsRunning()) _sending = _tasks.Run(Send());
}

// The server's clock decides whether a level was won in time, so its state holds once a level is over.
Task<> TreasureHuntPresenter::Send() {
  while (!_steps.empty()) {
    const Step step = _steps.front();
    const JsonObject reply = co_await Send(step.cell);
    if (!reply) {
      _steps.clear();
      if (Running()) ui::WindowService::ShowResetWindow("error_smth_goes_wrong", "");
      co_return;
    }
    if (Running() && Now().level && Now().level->levelFinished)
      World::Current().Guard([&] { SetState(Read(reply), step.number); });
    _steps.pop_front();
  }
}

// A step that is repeated takes nothing more. The pauses outlast a short hole in the network.
Task<JsonObject> TreasureHuntPresenter::Send(Cell cell) {
  constexpr int attempts = 4;
  for (int i = 0; i < attempts; ++i) {
    if (i > 0) co_await RealSeconds(i);
    const Answer<JsonObject> answer;
    app::CommandReply::Ask(*app::ServiceProvider::serverConnection, app::Change("eventTreasureHunt.makeStep"),
                           {{"col", cell.x}, {"row", cell.y}}, std::identity(),
                           std::function<void(JsonObject)>(answer.Success()), answer.Failure());
    if (const auto reply = co_await answer) co_return *reply;
    framework::Log::Error("The step at {0},{1} didn't arrive: {2}", cell.x, cell.y, answer.Error());
  }
  co_return nullptr;
}

Until TreasureHuntPresenter::UntilSent() {
  return Until([this] { return _steps.empty(); });
}

void TreasureHuntPresenter::UpdateUser() { _tasks.Run(UpdateUserWhenSent()); }
Task<> TreasureHuntPresenter::UpdateUserWhenSent() {
  co_await UntilSent();
  app::ServiceProvider::userServices->RequestUserData();
}

void TreasureHuntPresenter::GetConfigApi(OnConfig onSuccess, OnFailure onError) {
  if (_steps.empty()) return EventOf::GetConfigApi(std::move(onSuccess), std::move(onError));
  _tasks.Run(AskWhenSent(std::move(onSuccess), std::move(onError)));
}
Task<> TreasureHuntPresenter::AskWhenSent(OnConfig onSuccess, OnFailure onError) {
  co_await UntilSent();
  EventOf::GetConfigApi(std::move(onSuccess), std::move(onError));
}

void TreasureHuntPresenter::OnPlayerChanged() {
  EventOf::OnPlayerChanged();
  _sending.Stop();
  _steps.clear();
}

// What a lost answer has taken all the same, only the server knows.
Task<bool> TreasureHuntPresenter::OpenChest() {
  co_await UntilSent();
  if (!Running() || !Now().chest) co_return false;
  const auto price = Now().chest->price;
  auto& inventory = InventoryPresenter::Current();
  const bool isOpen = bool(co_await Do("chest"));
  if (isOpen)
    inventory.Spend(price.currency, price.value);
  else
    inventory.RequestConfig();
  co_return isOpen;
}

// Nothing is left to dig up, so nobody needs spades.
static void StopSelling() {
  app::PresenterOf<TreasureHuntPromo>().RequestConfig();
  commerce::SlotGamePurchasesInterface::RefreshCards();
}

Task<bool> TreasureHuntPresenter::CollectLevelReward(Ref<SceneObject> button) {
  co_await UntilSent();
  if (!Running() || !Now().level || !Now().level->levelFinished) co_return false;
  const TreasureHuntLevelReward reward = Now().level->levelReward;
  const ui::ResourcesAnimationManager::Start from(*button);
  if (!co_await Do("claimReward")) co_return false;
  if (Running() && !Now().level) StopSelling();
  ui::FlyRewards(from, {{app::ResourceType::Coins, reward.coins + reward.fastFortune},
                        {app::ResourceType::X2Exp, reward.booster.duration, reward.booster.xp}});
  co_return true;
}

}  // namespace events::treasure_hunt
