/*
 * Orders the booster views once, then on each presenter update or timer end shows only the
 * strongest one that still runs.
 */
#include "UIX2Component.h"

#include <algorithm>

#include "engine/World.h"

namespace lobby {

REGISTER(UIX2Component)

void UIX2Component::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  // Highest multiplier first, so the first running booster that UpdateData finds is also the
  // strongest: with 2 and 3 both running, 3 is shown.
  std::ranges::stable_sort(views, std::greater(), &ViewsData::mode);
  _connections += _presenter->OnUpdate.Connect([this] { UpdateData(); });
  UpdateData();
}

void UIX2Component::UpdateData() {
  const auto& user = _presenter->GetUser();
  if (!user) return;
  const auto secondsOf = [&](const ViewsData& booster) {
    const auto end = user->WhenExpBonusExpired(booster.mode);
    return end ? int64_t(*end - GetWorld().Now().utc) : 0;
  };
  const auto strongest =
      std::ranges::find_if(views, [&](const ViewsData& booster) { return secondsOf(booster) > 0; });
  // When none runs, strongest is the end iterator, which equals no element, so each controller is
  // switched off.
  for (auto each = views.begin(); each != views.end(); ++each) each->controller->SetActive(each == strongest);
  view->SetActive(strongest != views.end());
  if (strongest != views.end())
    timer->StartTimer(app::Countdown(secondsOf(*strongest)),
                      engine::IfAlive(this, &UIX2Component::UpdateData));
}

}  // namespace lobby
