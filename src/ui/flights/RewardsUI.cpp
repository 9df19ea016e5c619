/*
 * Connects the rewards of the app with windows and flights: it shows a bonus, passes level-ups to
 * the hints of the active scene, lets a reward fly and shows messages. It keeps no state, and
 * looks up world, scene and camera in each call.
 */
#include "RewardsUI.h"

#include "ResourcesAnimationManager.h"
#include "engine/World.h"
#include "framework/texts/Locale.h"
#include "ui/dialogs/AdminBonusWindow.h"
#include "ui/hints/HintNotificationParsers.h"
#include "ui/windows/MessageBox.h"

namespace ui {

void RewardsUI::ShowBonus(app::Bonus::Link bonus, std::function<void(const engine::Vector3&)> onClaim) {
  auto rewards = app::ResourcesBonusReward::GetRewards(*bonus);
  // Plants are added here as a reward of their own, and only if there are any.
  if (bonus->plants > 0) rewards.push_back({app::ResourceType::Plant, 1, bonus->plants});
  AdminBonusWindow::Show({bonus->message, std::move(rewards), std::move(onClaim)});
}

std::shared_ptr<app::IAction> RewardsUI::ShowLevelUpHints(const app::LevelUpToProcess& level) {
  const auto hints = engine::World::Current().scenes.Active().Find<HintNotificationParsers>();
  // The caller gets null where the active scene has no such object.
  return hints ? hints->ParseLevelUp(level) : nullptr;
}

void RewardsUI::Fly(const app::ResourcesBonusReward& reward, const engine::Vector3& from,
                    std::function<void()> onLanded) {
  engine::World& world = engine::World::Current();
  const auto camera = engine::Camera::Showing(world, world.Layer("Windows"));  // the button is in one
  // Without a camera for the windows there is no point to start from, so the reward counts as
  // landed at once.
  if (!camera) return engine::Fire(onLanded);
  ResourcesAnimationManager::PlayAnimation(
      ResourcesAnimationManager::ResourceTypeToAnimResources(reward.type), camera->ToScreen(from),
      std::move(onLanded), int(reward.value));
}

void RewardsUI::ShowMessage(const std::string& text) {
  MessageBox::Parameters message{"", text, {framework::Locale::GetText("ok")}, nullptr, true};
  message.windowPriority = 150;  // over the window whose button the player has pressed
  MessageBox::Show(message);
}

}  // namespace ui
