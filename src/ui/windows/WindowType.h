/*
 * Names the windows and the rules by which they may open. A WindowType ties together a window's
 * class, its proxy in a scene and the requests for it, as WindowOf takes it as a template argument
 * and WindowProxy as a field. The enumeration is written twice, once for the compiler and once for
 * DESCRIBE_ENUM, and WindowType.cpp compares the two. WindowFlags holds the defaults that FlagsOf
 * returns unless a type has an entry in its table.
 */
#pragma once

#include <cstdint>

#include "engine/Describe.h"

namespace ui {

// All windows of the game, also those that aren't built yet: a new name here recompiles every window. The server
// and its statistics know them by these names.
enum class WindowType : int32_t {
  // Numbers follow from the position, starting at 0, so a name inserted in the middle moves those
  // after it up to TreasureHuntPromoWindow. Whatever stores or sends the number instead of the
  // name would then mean another window.
  Undefined, ResetGameWindow, ThanksWindow, PromosWindow, BankWindow, MergeAccountsWindow,
  ConnectSocNetworkWindow, WOFResult, MiniSlot, InviteFriendsWindow, WOF, WOFWithUpgrades, NewSlotWindow,
  PayTableWindow, AchievementsWindow, RateUs, MessageBox, News, MissionsWindow, AdminBonusWindow,
  CollectionsWindow, FriendsWindow, TutorialWindow, XMissionChooseWindow, XMissionCompletedWindow,
  DailyChallengeWindow, AskNotificationWindow, VipStatusWindow, BuyVipStatusWindow,
  BuyVipStatusDiscountWindow, CrossPromoWindow, PigBonusWindow, JourneyRewardWindow, BuySpinsWindow,
  NewJourneyWindow, ExpBusterWindow, BuySpinsCancelWindow, FootballWindow, FootballRewardWindow,
  OpenToAllWindow, OpenToAllEndWindow, GatchaWindow, ConnectMobileWindow, GiveawayWindow,
  GiveawayCompleteWindow, GiveawayRewardWindow, CustomBankEventWindow, BlackFridayWindow,
  ChallengeEventWindow, VipRoomAvailableWindow, VipRoomPlayWindow, VipRoomNotEnoughForJackpotWindow,
  DoNWindow, GiveawayLoseWindow, DoNStartWindow, VideoAdWindow, JackpotEventStartWindow, VideoAdsClaimWindow,
  VideoAdsCongtrats, OneVSOneStartWindow, OneVsOneResultWindow, OneVsOneTutorialWindow, DiscountEventWindow,
  CQProgressBoosterEventStartWindow, PaidChallengeEventWindow, CQProgressBoosterX3startWindow,
  ReturnRewardWindow, ScratchCardEventWindow, ScratchCardEventWelcomeWindow, CashbackInfoWindow,
  CashbackRewardWindow, CashbackStampWindow, OpenToAllXWindow, OpenToAllXEndWindow,
  OpenToAllXSelectQuestWindow, SupportPageWindow, SettingsWindow, DeleteUserWindow, ConnectSocialAtLoading,
  GameIdInputWindow, GameIdPopup, GameIdPromoWindow, EndlessSaleWindow, EmailChangeWindow,
  EmailSubscribeWindow, EmailActivationReminderWindow, EmailRewardWindow, MiniGameEventWindow,
  MiniGameEventWinWindow, MiniGameEventEndConfirmWindow, MiniGameEventConfirmLoseWindow,
  MiniGameEventLoseWindow, MiniGameEventEndedWindow, EmailSubscribeAfterPurchaseWindow,
  EmailSubscribeTimedWindow, PromocodeWindow, PromocodeClaimWindow, PromocodeWelcomeWindow,
  CommunityJoinWindow, CommunityJoinRewardWindow, TreasureHuntEventWindow, MiniGameWindow,
  // The first run ends here at 102 and the second starts at 1000, so additions to the first leave
  // the DW numbers alone. The first run has to stay below 1000: the language allows two names with
  // one number, and such windows could no longer be told apart.
  TreasureHuntPromoWindow, DWTasksWindow = 1000, DWCollectionsWindow, DWQuestStartWindow,
  DWQuestCompleteWindow, DWDialogueWindow, DWNewSlotWindow, DWPredictionsWindow, DWComingSoonWindow,
  DWDailyBonusWindow
};
DESCRIBE_ENUM(WindowType,
              Undefined, ResetGameWindow, ThanksWindow, PromosWindow, BankWindow, MergeAccountsWindow,
              ConnectSocNetworkWindow, WOFResult, MiniSlot, InviteFriendsWindow, WOF, WOFWithUpgrades,
              NewSlotWindow, PayTableWindow, AchievementsWindow, RateUs, MessageBox, News, MissionsWindow,
              AdminBonusWindow, CollectionsWindow, FriendsWindow, TutorialWindow, XMissionChooseWindow,
              XMissionCompletedWindow, DailyChallengeWindow, AskNotificationWindow, VipStatusWindow,
              BuyVipStatusWindow, BuyVipStatusDiscountWindow, CrossPromoWindow, PigBonusWindow,
              JourneyRewardWindow, BuySpinsWindow, NewJourneyWindow, ExpBusterWindow, BuySpinsCancelWindow,
              FootballWindow, FootballRewardWindow, OpenToAllWindow, OpenToAllEndWindow, GatchaWindow,
              ConnectMobileWindow, GiveawayWindow, GiveawayCompleteWindow, GiveawayRewardWindow,
              CustomBankEventWindow, BlackFridayWindow, ChallengeEventWindow, VipRoomAvailableWindow,
              VipRoomPlayWindow, VipRoomNotEnoughForJackpotWindow, DoNWindow, GiveawayLoseWindow,
              DoNStartWindow, VideoAdWindow, JackpotEventStartWindow, VideoAdsClaimWindow, VideoAdsCongtrats,
              OneVSOneStartWindow, OneVsOneResultWindow, OneVsOneTutorialWindow, DiscountEventWindow,
              CQProgressBoosterEventStartWindow, PaidChallengeEventWindow, CQProgressBoosterX3startWindow,
              ReturnRewardWindow, ScratchCardEventWindow, ScratchCardEventWelcomeWindow, CashbackInfoWindow,
              CashbackRewardWindow, CashbackStampWindow, OpenToAllXWindow, OpenToAllXEndWindow,
              OpenToAllXSelectQuestWindow, SupportPageWindow, SettingsWindow, DeleteUserWindow,
              ConnectSocialAtLoading, GameIdInputWindow, GameIdPopup, GameIdPromoWindow, EndlessSaleWindow,
              EmailChangeWindow, EmailSubscribeWindow, EmailActivationReminderWindow, EmailRewardWindow,
              MiniGameEventWindow, MiniGameEventWinWindow, MiniGameEventEndConfirmWindow,
              MiniGameEventConfirmLoseWindow, MiniGameEventLoseWindow, MiniGameEventEndedWindow,
              EmailSubscribeAfterPurchaseWindow, EmailSubscribeTimedWindow, PromocodeWindow,
              PromocodeClaimWindow, PromocodeWelcomeWindow, CommunityJoinWindow, CommunityJoinRewardWindow,
              TreasureHuntEventWindow, MiniGameWindow, TreasureHuntPromoWindow, DWTasksWindow,
              DWCollectionsWindow, DWQuestStartWindow, DWQuestCompleteWindow, DWDialogueWindow,
              DWNewSlotWindow, DWPredictionsWindow, DWComingSoonWindow, DWDailyBonusWindow)

// When a window may open.
struct WindowFlags {
  // A single request can ask for this too, through isUrgent in its info, whatever its type says.
  // BankWindow and ResetGameWindow are both urgent with priority 100, so they are equally
  // important and neither has a claim to cover the other.
  bool isUrgent = false;  // also over another window, unless that one is as important
  // Types without an entry have 0. The table goes from -1, which puts the VipRoom windows below
  // all unlisted ones, up to 1000 for GameIdPopup.
  int windowPriority = 0;
  // PromosWindow and FootballRewardWindow turn this off, so several requests for them can stand
  // side by side.
  bool isSingle = true;              // one request at a time
  // Independent of the next flag: a request for PromosWindow outlives the change of scene but
  // still waits for the new one, while News is forgotten with its scene but doesn't wait.
  bool destroyOnSceneUnload = true;  // the request is forgotten when another scene begins to load
  bool showAfterSceneLoad = true;    // the request waits until the scene lets windows open
};
// Works for any value, also for a type that has no entry, and doesn't fail. A new window needs an
// entry only if the defaults above don't suit it.
WindowFlags FlagsOf(WindowType type);

}  // namespace ui
