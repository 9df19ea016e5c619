/*
 * Keeps a fighter's health in two values: _health drops at once with a hit, while _shownHealth
 * follows it by a tween and feeds the bar and the label.
 */
#include "GladiatorsBonusGameGladiator.h"

#include <fmt/format.h>

#include <algorithm>

namespace themes::gladiators {

REGISTER(GladiatorsBonusGameGladiator)

void GladiatorsBonusGameGladiator::Setup(int initHealth, bool isPlayer) {
  // A tween left from an earlier fight would go on overwriting the new health.
  _sinking.Kill();
  _shownHealth = _maxHealth = _health = initHealth;
  playerMark->SetActive(isPlayer);
  opponentMark->SetActive(!isPlayer);
  if (isPlayer) animator->SetTrigger("glow");
  ShowData(_health);
}

void GladiatorsBonusGameGladiator::ShowData(int64_t health) const {
  // The casts matter: 70 / 100 in whole numbers would give an empty bar.
  progressBar->SetValue(_maxHealth > 0 ? float(health) / float(_maxHealth) : 0);
  label->SetText(fmt::format("{0}/{1}", health, _maxHealth));
}

// Another hit may come while the bar still sinks.
void GladiatorsBonusGameGladiator::DoDamage(int damage) {
  // Stops at zero: 30 less 50 leaves 0.
  _health = std::max(_health - damage, 0);
  if (sparks) sparks->Burst(14);
  _sinking.Kill();
  _sinking = engine::Tween::Value(*this, &GladiatorsBonusGameGladiator::_shownHealth, _health, animLength);
  _sinking.OnStep([this] { ShowData(_shownHealth); });
}

}  // namespace themes::gladiators
