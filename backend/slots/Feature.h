#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Round.h"

namespace backend {

// One thing that several slots do beyond plain spins. A slot's file lists its own, with their settings, in
// the order in which they work:
//
//   "features": [{"type": "sticky", "icon": 10}, {"type": "cascade"}]
//
// Each type stands in a file of its own in backend/slots/features, which tells its settings and registers it:
//
//   static const Feature::Registration<Cascade> registration("cascade");
//
// What a feature has to remember stands in the turn's state.
class Feature {
 public:
  virtual ~Feature() = default;

  // The reels have stopped. A feature may change icons and let them be evaluated anew, add respins, ask
  // something.
  virtual void OnSpin(Turn&, Round&) const {}
  // The slot is opened: what its client must know, in configuration["extra"] and savedState["extra"].
  virtual void OnOpen(Turn&, Json& configuration, Json& savedState) const;
  // Nothing for a choice that isn't its own.
  virtual std::optional<Json::Object> Choose(Turn&, const std::string& key, int64_t value) const;

  using Maker = std::function<std::shared_ptr<const Feature>(const Json& settings)>;
  template <class T>
  struct Registration {
    explicit Registration(std::string_view type) {
      Register(type, [](const Json& settings) { return std::make_shared<const T>(settings); });
    }
  };
  // An error (std::invalid_argument) for an unknown type.
  static std::shared_ptr<const Feature> Make(const Json& settings);

 private:
  static void Register(std::string_view type, Maker maker);
};

// A bonus game whose outcome comes whole with the spin, and is paid with it.
//
//   "key": "classic.bonusGame"   tells the client
class BonusGame : public Feature {
 public:
  explicit BonusGame(const Json& settings) : _key(settings["key"].Text()) {}
  void OnSpin(Turn&, Round&) const final;

 protected:
  virtual Json Play(Turn&) const = 0;  // its "reward" is in coins

 private:
  const std::string _key;
};

Json WriteCells(const std::vector<Cell>& cells);
std::vector<Cell> ReadCells(const Json& cells);
std::vector<Cell> FindIcon(const Stop& stop, int icon);
std::vector<Cell> Without(std::vector<Cell> cells, const std::vector<Cell>& others);
std::vector<int> FullReels(const Stop& stop, int icon);  // that show nothing else
std::vector<Cell> WinningCells(const Slot& slot, const Stop& stop);
// Puts another icon on these places. The stop has to be evaluated anew.
void SetIcons(Stop& stop, const std::vector<Cell>& cells, int icon);
// Lets the stop win what these icons would in place of its own, which stay.
void WinAs(const Slot& slot, Stop& stop, Stop changed);
// A respin whose icons are given. What the round has won already, free spins or a bonus game, the same icons
// don't win again.
void AddRespin(const Slot& slot, Round& round, Stop next);

}  // namespace backend
