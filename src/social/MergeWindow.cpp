/*
 * Makes the choice between two accounts a value to await. The window opens only when both are
 * worth keeping; each panel then passes its own account to onChoose, which is the answer's success
 * callback. The failure callback goes along with the window for the case that no choice is made.
 */
#include "MergeWindow.h"

#include "engine/platform/LocalTime.h"
#include "framework/texts/LocaleExtension.h"
#include "ui/texts/Number.h"

namespace social {

using namespace engine;
using app::ProgressInfo;
using framework::Locale;

REGISTER(MergeAccountInfo)
static void ShowForTrial() {
  const auto today = framework::DateTime::Now();
  MergeWindow::Show({.left = {app::SocialNetwork::VKontakte, "u2", 250'000, 12, today, 900},
                     .right = {app::SocialNetwork::None, "u1", 1'234'567, 3, today, 100},
                     .onChoose = {}});
}
REGISTER_WINDOW(MergeWindow, ShowForTrial())

Task<std::optional<ProgressInfo>> MergeWindow::ChooseBetweenAccounts(ProgressInfo left, ProgressInfo right) {
  // When neither is worth keeping, the right one wins; the log-in passes the current player there.
  if (!left.IsWorthKeeping()) co_return right;
  if (!right.IsWorthKeeping()) co_return left;
  const Answer<ProgressInfo> answer;
  Show({left, right, answer.Success()}, answer.Failure());
  co_return co_await answer;
}

void MergeWindow::Fill(const MergeWindowInfo& info) {
  const auto setup = [this, &info](MergeAccountInfo& panel, const ProgressInfo& account) {
    // Copies the callback and the account, since the button is pressed long after Fill has
    // returned.
    panel.Setup(account, [this, choose = info.onChoose, account] {
      // The choice goes out before the window closes, so the answer already has its account by
      // then.
      Fire(choose, account);
      Close();
    });
  };
  setup(*left, info.left);
  setup(*right, info.right);
}

void MergeAccountInfo::Setup(const ProgressInfo& info, std::function<void()> choose) {
  money->SetText(ui::Number(info.money));
  level->SetText(framework::LocaleExtension::GetText(Locale::CurrentLocale(), "merge_level", info.level));
  lastVisit->SetText(LocalTime::ShortDate(
      std::chrono::time_point_cast<std::chrono::microseconds>(info.lastVisit.ToLocalTime().time)));
  for (const auto& variant : socialNetworks) variant.view->SetActive(variant.network == info.socialNetwork);
  _choose = std::move(choose);
}

}  // namespace social
