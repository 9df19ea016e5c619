#include "WOFXPresenter.h"
#include "lobby/tutorial/Tutor.h"
#include "lobby/tutorial/Tutorial.h"

namespace sibling {

using lobby::Tutor;

// The player has an upgrade and has never spent one.
static bool IsNewToUpgrades() {
  if (!Tutor::CanTap("wofx.upgrade")) return false;
  const auto& wheel = app::PresenterOf<WOFXPresenter>();
  const auto isAtStart = [](const WOFXConfig::PayTable& table) {
    return !table.payTable.empty() && table.payTable.front().level <= 1;
  };
  return wheel.Running() && wheel.Now().upgradesLeft > 0 &&
         std::ranges::all_of(wheel.Now().payTables, isAtStart);
}

static engine::Task<> ShowUpgrades() {
  co_await Tutor::Enter("tutorial/guide");
  co_await Tutor::Say("wofx_tutor_colors");
  co_await Tutor::Leave();
  co_await Tutor::Point("wofx.upgrade");  // any colour will do
}

// It comes back until a colour has been upgraded.
static const lobby::AddTutorial upgrades{
    {.name = "WOFUpTuttorial", .canStart = IsNewToUpgrades, .play = ShowUpgrades, .completes = {}}};

}  // namespace sibling
