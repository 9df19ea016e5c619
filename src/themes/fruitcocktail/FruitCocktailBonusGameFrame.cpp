/*
 * Moves a light around a ring of cells. ShowData has to come first, as it fills the items that
 * Stop searches; Spin then starts an endless run, which Stop ends before it leads the light to the
 * wanted item.
 */
#include "FruitCocktailBonusGameFrame.h"

#include <set>

#include "engine/SceneObject.h"
#include "framework/values/Errors.h"
#include "ui/sound/AudioPlayer.h"

namespace themes::fruitcocktail {

REGISTER(FruitCocktailBonusGameFrame)

void FruitCocktailBonusGameFrame::ShowData(const std::vector<int>& edge) {
  // The corners of a ring eight cells wide and six high: 24 cells, which leaves 20 for fruit. The
  // corners keep exit.
  static const std::set<size_t> corners{0, 7, 12, 19};
  _items.assign(icons.size(), exit);
  auto fruit = edge.begin();
  for (size_t cell = 0; cell < icons.size(); ++cell) {
    if (corners.contains(cell) || fruit == edge.end()) continue;
    _items[cell] = *fruit++;
    icons[cell]->sprite = fruits.at(size_t(_items[cell] - 1));
  }
  Light(0);
}

void FruitCocktailBonusGameFrame::Light(size_t cell) {
  _lit = cell % icons.size();
  const auto place = icons[_lit]->Owner().transform.WorldPosition();
  select->transform.SetWorldPosition(engine::Vector2{place.x, place.y});
}

void FruitCocktailBonusGameFrame::Spin() {
  selectAnimator->SetTrigger("Run");
  _circling = Run(Circle());
}

engine::Task<> FruitCocktailBonusGameFrame::Circle() {
  while (true) {
    co_await engine::Seconds(spinUpdateFrequency);
    Light(_lit + 1);
  }
}

engine::Task<> FruitCocktailBonusGameFrame::Stop(int item) {
  constexpr size_t slowSteps = 4;
  _circling.Stop();
  // Without this check the search below would never end.
  if (!std::ranges::count(_items, item))
    throw framework::ArgumentError("The frame has no such fruit: " + std::to_string(item));
  // Starting at four leaves room for the slow steps. If the only match in 24 cells is 2 ahead, the
  // light takes 26 steps, the last 4 slowly.
  size_t steps = slowSteps;
  while (_items[(_lit + steps) % _items.size()] != item) ++steps;
  for (; steps > 0; --steps) {
    const bool isSlow = steps <= slowSteps;
    co_await engine::Seconds(isSlow ? intrigueUpdateFrequency : spinUpdateFrequency);
    if (isSlow) ui::AudioPlayer::PlayOneShot(intrigueSound);
    Light(_lit + 1);
  }
}

}  // namespace themes::fruitcocktail
