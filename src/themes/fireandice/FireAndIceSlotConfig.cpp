/*
 * Translates between the server's words and the state, and wraps the slot's rules so that pay
 * lines and free-spin reels follow what plays. ModifyConfig wraps the rules that arrive, settles
 * the state and applies it with PlayIn before passing them on.
 */
#include "FireAndIceSlotConfig.h"

#include "framework/values/Errors.h"

namespace themes::fireandice {

REGISTER(FireAndIceSlotConfigModifier)

FireAndIceSlotState ToClientSlotState(const std::string& text) {
  using enum FireAndIceSlotState;
  if (text.empty() || text == "0" || text == "both") return Middle;
  if (text == "left") return Fire;
  if (text == "right") return Ice;
  throw framework::ArgumentError("Wrong slot state: " + text, "text");
}

std::string ToServerSlotState(FireAndIceSlotState state) {
  using enum FireAndIceSlotState;
  // Undefined has no word, so GetExtra of the state controller throws until a state has been set.
  if (state == Undefined) throw framework::InvalidOperationError("Slot in in wrong state");
  return state == Middle ? "both" : state == Fire ? "left" : "right";
}

// The strips are named crosswise: those of fire stand under "right".
FireAndIceSlotConfigWrapper::FireAndIceSlotConfigWrapper(const app::SlotConfiguration& rules)
    : SlotConfiguration(rules), _lines(rules.payLines), _linesFreeSpin(rules.payLinesFreeSpin) {
  const auto strips = extra.GetObject("reels");
  _fireReels = std::make_shared<app::SlotReels>(strips.GetArray("right"));
  _iceReels = std::make_shared<app::SlotReels>(strips.GetArray("left"));
  const auto ranges = extra.GetObject("bonus_game", framework::JsonObject());
  // Not crosswise like the strips: here "left" is fire. A missing range stays 0 to 0.
  fire = ranges.GetObject("left", framework::JsonObject()).ToObject<Range>();
  ice = ranges.GetObject("right", framework::JsonObject()).ToObject<Range>();
}

void FireAndIceSlotConfigWrapper::PlayIn(FireAndIceSlotState state) {
  // Starts again from the lines of one half, so calls don't pile up: with 20 lines Middle gives
  // 40, and a second call gives 40 again, not 60.
  payLines = _lines;
  payLinesFreeSpin = _linesFreeSpin;
  if (state == FireAndIceSlotState::Middle) {
    payLines.insert(payLines.end(), _lines.begin(), _lines.end());
    payLinesFreeSpin.insert(payLinesFreeSpin.end(), _linesFreeSpin.begin(), _linesFreeSpin.end());
  }
  // Middle gets the reels of fire as well.
  reelsFreeSpin = state == FireAndIceSlotState::Ice ? _iceReels : _fireReels;
}

// Rules that come again, as after a failed spin, leave the lever to the player, unless there are free spins.
void FireAndIceSlotConfigModifier::ModifyConfig(app::SlotConfigurationResult& result) {
  const auto rules = std::make_shared<FireAndIceSlotConfigWrapper>(*result.configuration);
  auto state = result.state->extra;  // the lever reads it, too
  const int freeSpins = result.state->freeSpinsLeft + slotMachine->FreeSpinsLeft();
  // On the first load, or with free spins left, the server's "direct" stands. Without extra data
  // the text below is empty, which means Middle.
  if (state && slotMachine->HasConfiguration() && freeSpins == 0)
    state.Set("direct", slotMachine->makeSpinExtraProvider->GetExtra()["direct"]);
  rules->PlayIn(ToClientSlotState(state ? state.GetString("direct") : ""));
  result.SetNewConfiguration(rules);
}

}  // namespace themes::fireandice
