/*
 * Registers the challenge with its window, banner and reminders, and checks what the server sends
 * about it. A map without steps or a task is refused, and so is one whose current step lies
 * outside the path, because IsOnTask() indexes the steps without a check of its own.
 */
#include "ChallengeEvent.h"

#include "ChallengeEventWindow.h"
#include "app/connection/RequireMembers.h"
#include "app/services/Projects.h"

namespace events::challenge {

static const app::OnlyIn projects{app::ProjectType::VelmoraSlots, app::ProjectType::CobbletonSlots};

static const AddEvent<ChallengeEvent> challenge(4, {.configuration = "eventChallenge.configuration",
                                                    .bundle = "challenge_events/",
                                                    .window = "MapMain",
                                                    .upperBanner = "LobbyBanner",
                                                    .hint = "HintContentView",
                                                    .openWindow = ChallengeEventWindow::Open,
                                                    .news = "eventChallenge",
                                                    .isInEverySpin = true,
                                                    .reminder = "challenge_endingsoon_reminder",
                                                    .dailyReminder = "challenge_everyday_reminder"});

ui::Rewards ChallengeEvenReward::All() const {
  using enum app::ResourceType;
  ui::Rewards rewards{{Coins, money}, {X2HourlyBonus, x2HourlyBonus}, {X2Exp, x2Exp}, {WOFUp, upgrades}};
  // With 500 coins and zeros elsewhere only the coins remain; with nothing but zeros the list is
  // empty.
  std::erase_if(rewards, [](const auto& reward) { return reward.value < 1; });
  return rewards;
}

void ChallengeEventConfig::OnRead(const framework::JsonObject& reply) { app::RequireMembers(reply, {"map"}); }
// Progress of 10 with a goal of 10 marks the task as finished even if the server hasn't; a goal of
// 0 leaves the server's word as it is.
void ChallengeEventMap::OnRead(const framework::JsonObject& reply) {
  app::RequireMembers(reply, {"steps", "quest"});
  // With 5 points the steps 0 to 4 are valid. An empty path fails for any step.
  if (currentStep < 0 || currentStep >= int(steps.size()))
    throw framework::ArgumentError("There is no step " + std::to_string(currentStep), "currentStep");
  // A server may say so only later. What that brings is its word alone.
  quest.finished |= quest.goal > 0 && quest.progress >= quest.goal;
}

}  // namespace events::challenge
