#include <iterator>
#include <utility>

#include "../Feature.h"

namespace backend {

namespace {

// In free spins a tall icon that fills its reel walks on: with each spin one reel to the left, until it has
// left them.
//
//   "icon": 22
//   "key": "girl_1.currentReel"   tells the client on which reels it walks
class Stroll : public Feature {
 public:
  explicit Stroll(const Json& settings)
      : _icon(int(settings["icon"].Integer(-1))), _key(settings["key"].Text()) {}

  void OnSpin(Turn& turn, Round& round) const override {
    const auto walking = std::as_const(turn.state)["strolling"].Integers();
    turn.state.Remove("strolling");
    if (!round.free) return;
    Stop& stop = round.spin.back();
    for (const int reel : walking)
      if (reel > 0) PutOn(turn.slot, stop, size_t(reel - 1));
    turn.slot.Evaluate(stop);
    if (const auto reels = FullReels(stop, _icon); !reels.empty())
      stop.extra[_key] = turn.state["strolling"] = reels;
  }

  void OnOpen(Turn& turn, Json&, Json& savedState) const override {
    const Json& walking = std::as_const(turn.state)["strolling"];
    if (!walking.IsNull() && turn.HasFreeSpins()) savedState["extra"][_key] = walking;
  }

 private:
  // The reel stops where its strip shows the icon whole.
  void PutOn(const Slot& slot, Stop& stop, size_t reel) const {
    const auto& strip = slot.freeStrips.at(reel);
    const auto isWhole = [&](int offset) {
      for (int row = 0; row < slot.rows; ++row)
        if (strip[size_t(offset + row) % strip.size()] != _icon) return false;
      return true;
    };
    for (int offset = 0; offset < std::ssize(strip); ++offset)
      if (isWhole(offset)) stop.offsets.at(reel) = offset;
    for (int& icon : stop.icons.at(reel)) icon = _icon;
  }

  const int _icon;
  const std::string _key;
};

}  // namespace

static const Feature::Registration<Stroll> registration("stroll");

}  // namespace backend
