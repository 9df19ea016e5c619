/*
 * Holds the opening rules of each window type and checks, while compiling, that the enumeration
 * and its description agree. The check tries a range of numbers, counts those that have a name in
 * WindowType and compares this with the number of described names. FlagsOf is what runs in the
 * game: it looks a type up in a table of exceptions and gives the defaults to those that aren't
 * there.
 */
#include "WindowType.h"

#include <algorithm>
#include <map>
#include <string_view>
#include <utility>

namespace ui {

// The compiler writes a number where an enumeration has no name for it.
template <WindowType type>
static consteval bool IsWindow() {
  // The function's own signature contains its template argument. For 102 that is the name
  // TreasureHuntPromoWindow; for 103, which has no name, it is a cast such as (ui::WindowType)103,
  // and the result is false. The text searched for includes the namespace, so moving or renaming
  // the enumeration means changing it here too.
  return !std::string_view(__PRETTY_FUNCTION__).contains("(ui::WindowType)");
}
template <int... numbers>
static consteval int64_t CountWindows(std::integer_sequence<int, numbers...>) {
  // One entry for each number from 0 up. Casting a number without a name is allowed even in a
  // constant expression, because WindowType has a fixed underlying type.
  const bool areWindows[] = {IsWindow<WindowType(numbers)>()...};
  return std::ranges::count(areWindows, true);
}
// Numbers 0 to 1099 are tried: 0 to 102 and 1000 to 1008 have names, which makes 112. A window
// numbered 1100 or more would not be counted, so the limit has to grow with the enumeration. Two
// names with the same number would count as one. Only the totals are compared.
static_assert(CountWindows(std::make_integer_sequence<int, 1100>()) == std::ssize(NamedValues(WindowType())),
              "A window is missing in DESCRIBE_ENUM(WindowType, ...)");

// An entry names only what differs from the defaults in WindowFlags. WOF, for example, gets
// priority 97 but is not urgent, is single, is forgotten with its scene and waits for the next one
// to allow windows. Designated initializers must follow the order in which the fields are
// declared, so reordering WindowFlags breaks this table.
WindowFlags FlagsOf(WindowType type) {
  using enum WindowType;
  // The others wait for their turn.
  static const std::map<WindowType, WindowFlags> exceptions{
      {ResetGameWindow,
       {.isUrgent = true, .windowPriority = 100, .destroyOnSceneUnload = false, .showAfterSceneLoad = false}},
      {ThanksWindow,
       {.isUrgent = true,
        .windowPriority = 110,
        .destroyOnSceneUnload = false,
        .showAfterSceneLoad = false,
        .survivesReset = true}},
      {PromosWindow, {.windowPriority = 96, .isSingle = false, .destroyOnSceneUnload = false}},
      {BankWindow, {.isUrgent = true, .windowPriority = 100}},
      {MergeAccountsWindow,
       {.isUrgent = true, .windowPriority = 200, .destroyOnSceneUnload = false, .showAfterSceneLoad = false}},
      {ConnectSocNetworkWindow, {.isUrgent = true, .windowPriority = 8}},
      {WOFResult, {.isUrgent = true}},
      {MiniSlot, {.isUrgent = true}},
      {InviteFriendsWindow, {.isUrgent = true}},
      {WOF, {.windowPriority = 97}},
      {MessageBox, {.destroyOnSceneUnload = false, .survivesReset = true}},
      {News, {.windowPriority = 94, .showAfterSceneLoad = false}},
      {AdminBonusWindow, {.windowPriority = 99}},
      {TutorialWindow, {.isUrgent = true}},
      {AskNotificationWindow, {.isUrgent = true}},
      {VipStatusWindow, {.isUrgent = true, .windowPriority = 100}},
      {BuyVipStatusWindow, {.isUrgent = true, .windowPriority = 100}},
      {BuyVipStatusDiscountWindow, {.isUrgent = true, .windowPriority = 100}},
      {CrossPromoWindow, {.windowPriority = 92}},
      {ExpBusterWindow, {.windowPriority = 98}},
      {BuySpinsCancelWindow, {.isUrgent = true}},
      {FootballRewardWindow, {.isUrgent = true, .isSingle = false}},
      {ConnectMobileWindow, {.isUrgent = true}},
      {GiveawayRewardWindow, {.windowPriority = 98}},
      {VipRoomAvailableWindow, {.windowPriority = -1}},
      {VipRoomPlayWindow, {.windowPriority = -1}},
      {VipRoomNotEnoughForJackpotWindow, {.windowPriority = -1}},
      {VideoAdWindow, {.windowPriority = 1}},
      {VideoAdsClaimWindow, {.isUrgent = true, .windowPriority = 2}},
      {VideoAdsCongtrats, {.isUrgent = true, .windowPriority = 2}},
      {OneVsOneTutorialWindow, {.isUrgent = true}},
      {ReturnRewardWindow, {.isUrgent = true, .windowPriority = 10}},
      {ScratchCardEventWindow, {.windowPriority = 10}},
      {ScratchCardEventWelcomeWindow, {.windowPriority = 11}},
      {CashbackInfoWindow, {.isUrgent = true, .windowPriority = 9}},
      {CashbackRewardWindow, {.isUrgent = true, .windowPriority = 109}},
      {CashbackStampWindow, {.isUrgent = true, .windowPriority = 110}},
      {OpenToAllXEndWindow, {.isUrgent = true}},
      {OpenToAllXSelectQuestWindow, {.isUrgent = true}},
      {SupportPageWindow, {.isUrgent = true, .windowPriority = 92}},
      {DeleteUserWindow, {.isUrgent = true}},
      {ConnectSocialAtLoading,
       {.isUrgent = true, .windowPriority = 100, .destroyOnSceneUnload = false, .showAfterSceneLoad = false}},
      {GameIdInputWindow, {.isUrgent = true, .windowPriority = 101, .showAfterSceneLoad = false}},
      {GameIdPopup, {.isUrgent = true, .windowPriority = 1000, .showAfterSceneLoad = false}},
      {GameIdPromoWindow, {.showAfterSceneLoad = false}},
      {MiniGameEventWinWindow, {.isUrgent = true, .showAfterSceneLoad = false}},
      {MiniGameEventEndConfirmWindow, {.isUrgent = true, .showAfterSceneLoad = false}},
      {MiniGameEventConfirmLoseWindow, {.isUrgent = true, .windowPriority = 1, .showAfterSceneLoad = false}},
      {MiniGameEventLoseWindow, {.isUrgent = true, .showAfterSceneLoad = false}},
      {MiniGameEventEndedWindow, {.isUrgent = true, .showAfterSceneLoad = false}},
      {CommunityJoinWindow, {.isUrgent = true, .destroyOnSceneUnload = false}},
      {CommunityJoinRewardWindow, {.destroyOnSceneUnload = false}},
      {TreasureHuntEventWindow, {.windowPriority = 10}},
      {MiniGameWindow, {.isUrgent = true}},
      {TreasureHuntPromoWindow, {.windowPriority = 11}},
      {DWTasksWindow, {.showAfterSceneLoad = false}},
      {DWCollectionsWindow, {.isUrgent = true, .showAfterSceneLoad = false}},
      {DWQuestStartWindow, {.showAfterSceneLoad = false}},
      {DWQuestCompleteWindow, {.isUrgent = true, .showAfterSceneLoad = false}},
      {DWDialogueWindow, {.isUrgent = true, .showAfterSceneLoad = false}},
      {DWNewSlotWindow, {.isUrgent = true, .showAfterSceneLoad = false}},
      {DWPredictionsWindow, {.isUrgent = true, .showAfterSceneLoad = false}},
      {DWComingSoonWindow, {.isUrgent = true, .showAfterSceneLoad = false}},
      {DWDailyBonusWindow, {.isUrgent = true}},
  };
  // The table is built once, at the first call, and isn't changed afterwards.
  const auto found = exceptions.find(type);
  // Types without an entry, Undefined among them, get the defaults: not urgent, priority 0. The
  // result is a copy, so a caller may change it without touching the table.
  return found == exceptions.end() ? WindowFlags() : found->second;
}

}  // namespace ui
