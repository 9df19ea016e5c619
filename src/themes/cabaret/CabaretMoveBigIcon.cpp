/*
 * Moves pooled dancers one place to the left at the start of a spin. The places come from the
 * answer parsed before it or from a restored state, and wait in _icons until OnSpinStart sends out
 * a dancer for each.
 */
#include "CabaretMoveBigIcon.h"

#include "app/slot/Actions.h"

namespace themes::cabaret {

REGISTER(CabaretMoveBigIcon)

void CabaretMoveBigIcon::ReadPlaces(const app::SpinInfo& info) {
  constexpr auto field = "girl_1.currentReel";
  _icons.clear();
  if (!app::ExtraContainerExtension::ContainsField(info.spin.get(), field)) return;
  // A dancer starts one place right of the named one, so both indices must exist. With 5
  // transforms, place 3 is kept as 4, while place 4 is dropped.
  for (const int place : info.spin->extra.GetIntArray(field))
    if (place >= 0 && size_t(place) + 1 < iconPositionsTransforms.size()) _icons.push_back(place + 1);
}

void CabaretMoveBigIcon::ApplyState(const app::SpinInfo& info) {
  ReadPlaces(info);
  const auto* state = dynamic_cast<const app::SlotState*>(info.spin.get());
  if (state && state->freeSpinsLeft <= 0) _icons.clear();
}

bool CabaretMoveBigIcon::TryParse(const app::SpinInfo& info, app::IExtraSpinActionsContext& context) {
  ReadPlaces(info);
  if (info.parameters->FreeSpinsLeft() <= 0) _icons.clear();
  // Without dancers on the stage there is nothing to take away, so no action is added.
  if (_iconsInstances.empty()) return false;
  context.AppendAction(std::make_shared<app::AnonymousAction>(engine::IfAlive(this, [this] { Leave(); })));
  return true;
}

bool CabaretMoveBigIcon::OnSpinStart(const app::SpinInfo&, app::IExtraSpinActionsContext&) {
  Leave();
  for (const int place : _icons) Dance(place);
  return false;
}

void CabaretMoveBigIcon::Dance(int from) {
  if (!_iconsPool) _iconsPool = std::make_unique<framework::Pool>(iconPrefab);
  auto& dancer = _iconsPool->Allocate();
  const auto place = [this](int index) {
    return iconPositionsTransforms[size_t(index)]->transform.WorldPosition();
  };
  dancer.transform.SetWorldPosition(place(from));
  dancer.SetActive(true);
  engine::Tween::Move(dancer, place(from - 1), iconMoveAnimLength, engine::Tween::Space::World)
      .SetEase(easeCurve);
  _iconsInstances.push_back(&dancer);
}

void CabaretMoveBigIcon::Leave() {
  // The list is emptied before the dancers go back to the pool, so a second call finds none to
  // free.
  for (const auto& dancer : std::exchange(_iconsInstances, {}))
    if (dancer) _iconsPool->Free(dancer);
}

}  // namespace themes::cabaret
