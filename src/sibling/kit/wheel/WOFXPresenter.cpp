/*
 * Holds the wheel's state and decides when its window may open by itself. A state that is received
 * renews the reminders before the base class gets it. Two flags steer the opening: one is set when
 * the player is led here for want of coins and cleared when the window opens, the other is set as
 * soon as a slot machine opens.
 */
#include "WOFXPresenter.h"

#include "WOFXReminder.h"
#include "app/services/ISlotGameInterface.h"
#include "app/services/Projects.h"
#include "slot_machine/machine/SlotScreenEvents.h"

namespace sibling {

using namespace app;
static const OnlyIn projects{ProjectType::CobbletonSlots, ProjectType::DuskwaterSlots};
using events::wheel_of_fortune::WheelSpinType, events::wheel_of_fortune::WOFResult;

void WOFXConfig::OnRead(const framework::JsonObject& reply) {
  Product::OnRead(reply);
  endIn = always;
  // Must come before the extra second is added below: with 0 seconds left the test passes, but
  // afterwards the countdown would hold 1 and fail it.
  isAvailable = timeToNextSpin.Seconds() < 1;
  timeToNextSpin = timeToNextSpin.Left() + 1;  // the server is ready when it says so
}

const WOFXConfig::Color* WOFXConfig::FindColor(int color) const {
  const auto found = std::ranges::find(colors, color, &Color::color);
  return found == colors.end() ? nullptr : &*found;
}

const std::vector<int64_t>* WOFXConfig::FindSums(int color, int level) const {
  const auto table = std::ranges::find(payTables, color, &PayTable::color);
  if (table == payTables.end()) return nullptr;
  const auto row = std::ranges::find(table->payTable, level, &PayTable::Level::level);
  return row == table->payTable.end() ? nullptr : &row->sectors;
}

// Each of the two games has the wheel's commands under a name of its own.
static events::EventNames WithNamesOfGame(events::EventNames names) {
  names.configuration = SlotCommand(names.configuration);
  return names;
}

WOFXPresenter::WOFXPresenter(events::EventNames names) : WheelEvent(WithNamesOfGame(std::move(names))) {
  _slots =
      slot_machine::SlotScreenEvents::Current().Opened.Connect([this](ISlotMachine&) { _hasPlayed = true; });
}

// Others subscribe before the presenters are there.
engine::Event<>& WOFXPresenter::OnRewardTaken() {
  static const engine::PerWorld<engine::Event<>> taken;
  return *taken;
}

bool WOFXPresenter::IsPaidFirst() const { return ServiceProvider::ChooseForProject(false, false, true); }

engine::Task<std::optional<WOFResult>> WOFXPresenter::Spin(WheelSpinType type) {
  return WheelEvent::Spin(IsPaidFirst() ? std::nullopt : std::optional(type));
}

void WOFXPresenter::OnStateReceived(const State& state) {
  // An empty state leaves the reminders as they are, and still goes on to the base class.
  if (state) WOFXReminder::Install(*state);
  WheelEvent::OnStateReceived(state);
}

// By itself it opens once in a run, to whoever could use the coins.
bool WOFXPresenter::WantsToOpen() const {
  constexpr int64_t fewCoins = 99'999;
  if (!Running()) return false;
  // For a player without coins the checks below are skipped, and one turn is enough, be it free or
  // paid.
  if (_isForNoMoney) return Now().SpinCount() > 0;
  const UserServices& user = *ServiceProvider::userServices;
  if (!Now().isAvailable || !user.ShowFreeWOF()) return false;
  // Exactly 99,999 coins still count as few, and a player who has never spun isn't taken for one
  // in need.
  const bool isNeeded = user.Money() <= fewCoins && user.HasSpun();
  return ServiceProvider::ChooseForProject(false, isNeeded, !_hasPlayed);
}

void WOFXPresenter::OnOpened() {
  _isForNoMoney = false;
  ServiceProvider::userServices->SetShowWOF(false);
}

}  // namespace sibling
