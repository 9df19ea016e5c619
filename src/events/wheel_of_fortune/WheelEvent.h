#pragma once

#include <algorithm>
#include <array>

#include "WOFMakeSpinCommand.h"
#include "app/accounts/ISocialNetworkManager.h"
#include "app/player/UserServices.h"
#include "commerce/ads/SlotsVideoAdController.h"
#include "engine/Answer.h"
#include "engine/UntilOrAfter.h"
#include "events/kit/TimedEvent.h"

namespace events::wheel_of_fortune {

// The arms of a wheel beside its main one, by the numbers that the server has for them. Each must be
// unlocked, and then points to coins of its own.
enum class Arm { Payments = 1, Social = 2 };
inline bool IsActive(const std::vector<int>& activeSectors, Arm arm) {
  return std::ranges::count(activeSectors, int(arm)) > 0;
}

// A free turn costs a video where there is one. Who has paid needn't watch any.
inline bool CostsVideo() {
  return app::ServiceProvider::userServices->CurrentProfile().donate <= 0 &&
         app::ServiceProvider::slotVideoAdController->IsVideoAvailable();
}
// One may still be looked for. Until then a wheel that opens doesn't say what the turn costs.
inline engine::Task<> UntilPriceIsKnown() {
  constexpr double patience = 2;
  co_await engine::UntilOrAfter(patience, [] {
    return CostsVideo() || !app::ServiceProvider::slotVideoAdController->IsVideoOnItsWay();
  });
}

// What each arm has won: the main one, that of payers and that of who is logged in. The server tells it in
// their order on the wheel, and only of those that are unlocked.
template <class Coins>
std::array<Coins, 3> CoinsOfArms(const IWOFMakeSpinResult& spin, const std::vector<Coins>& coinsOfSectors) {
  const auto coinsAt = [&](size_t place) {
    return place < spin.sectors.size() ? coinsOfSectors.at(size_t(spin.sectors[place])) : 0;
  };
  const bool hasPayments = IsActive(spin.activeSectors, Arm::Payments);
  const bool hasSocial = IsActive(spin.activeSectors, Arm::Social);
  const size_t main = hasPayments ? 1 : 0;
  return {coinsAt(main), hasPayments ? coinsAt(0) : 0, hasSocial ? coinsAt(main + 1) : 0};
}

// What a spin has brought. The server has booked the coins; the balance shows them once they have landed.
struct WOFResult {
  std::shared_ptr<IWOFMakeSpinResult> spin;
  commerce::BookedCoins coins{};
};

// Tells the player why no result comes: its answer got lost, or nothing was done.
void ExplainFailedSpin(const std::string& error, bool hasTurned);

// A wheel that turns for nothing from time to time, and whenever the player has paid for it. Its record tells
// whether the free turn "isAvailable" or else the TimeToNextSpin(), and the SpinCount() of all turns that
// wait.
template <std::derived_from<EventState> Config>
class WheelEvent : public EventOf<Config> {
 public:
  using State = typename EventOf<Config>::State;

  // Friends and days away change what the wheel gives.
  explicit WheelEvent(EventNames names) : EventOf<Config>(std::move(names)) {
    _connections += app::ServiceProvider::socialNetworkManager->OnStateChange.Connect([this] {
      constexpr double untilServerKnows = 1;
      _tasks.Run(AskAfter(untilServerKnows));
    });
    _connections += engine::World::Current().Paused.Connect([this](bool isPaused) {
      if (!isPaused) this->RequestConfig();
    });
  }

  // None after a failure, which has been explained to the player. The coins are the player's, whoever still
  // waits for them. After a long video the state is old: whoever has watched it gets their turn once there is
  // a new one, however long that takes.
  engine::Task<std::optional<WOFResult>> Spin(std::optional<WheelSpinType> type) {
    while (this->IsOld()) co_await this->Refresh();
    if (this->IsBusy() || !this->Running()) co_return std::nullopt;
    this->SetBusy(true);
    const engine::Answer<WOFResult> answer;
    const uint64_t number = this->TakeNumber();
    const auto onSuccess = [=, this, end = answer.Success(),
                            leave = answer.Failure()](std::shared_ptr<IWOFMakeSpinResult> spin) {
      if (!this->IsOfPlayer(number)) return leave("");
      this->SetBusy(false);
      this->MarkAsOld();  // the same turn mustn't be offered again
      const int64_t coins = spin->totalReward;
      auto arrive = app::ServiceProvider::userServices->ExpectMoney(coins);
      const WOFResult result{std::move(spin), commerce::BookedCoins(coins, std::move(arrive))};
      this->RequestConfig();
      end(result);
    };
    const auto onError = [=, this, end = answer.Failure(),
                          spins = this->Now().SpinCount()](const std::string& error) {
      if (!this->IsOfPlayer(number)) return end(error);
      _tasks.Run(Explain(error, spins, number, end));
    };
    WOFMakeSpinCommand(*app::ServiceProvider::serverConnection, this->Id() + ".spin")
        .WOFMakeSpin(type, engine::IfAlive(this, onSuccess), engine::IfAlive(this, onError));
    co_return co_await answer;
  }

  bool HandsOver() const override { return true; }

 protected:
  // The answer says nothing to who has no wheel yet.
  framework::JsonObject RecordIn(const framework::JsonObject& reply) const override {
    return reply.ContainsNonNullValue("sectors") ? reply : nullptr;
  }
  framework::JsonObject Arguments() const override { return {}; }
  void OnStateReceived(const State& state) override {
    _nextDay.Stop();
    if (state && !state->isAvailable) _nextDay = _tasks.Run(AskOnNextDay());
    EventOf<Config>::OnStateReceived(state);
  }

 private:
  engine::Task<> AskAfter(double seconds) {
    co_await engine::RealSeconds(seconds);
    this->RequestConfig();
  }
  engine::Task<> AskOnNextDay() {
    co_await engine::Until([this] { return this->Now().TimeToNextSpin() <= 0; });
    co_await this->Refresh();
  }
  // After a failure only the server knows whether the wheel has turned. Until it tells, nobody turns it again.
  engine::Task<> Explain(std::string error, int spinsBefore, uint64_t number, app::CommandReply::OnError end) {
    constexpr double patience = 6;  // seconds
    this->MarkAsOld();
    this->SetBusy(false);
    co_await this->RefreshSoon(patience);
    if (!this->IsOfPlayer(number)) co_return end(error);
    ExplainFailedSpin(error, this->Running() && this->Now().SpinCount() < spinsBefore);
    end(error);
  }

  engine::Connections _connections;
  engine::TaskHandle _nextDay;
  engine::Tasks _tasks;
};

}  // namespace events::wheel_of_fortune
