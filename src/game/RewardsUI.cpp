/*
 * Connects the player's rewards with the windows, messages and flights that show them, and with
 * the features that a reward may change. What belongs to a new level is returned as an action for
 * the caller, or as null when there is nothing to show; bonuses, messages and flights are started
 * right here. After a reward, AskAnew waits for the features and then has those that the resource
 * type concerns ask for their state again.
 */
#include "RewardsUI.h"

#include "app/player/User.h"
#include "commerce/vip/VipStatusPresenter.h"
#include "commerce/vip_room/VipRoomPresenter.h"
#include "engine/World.h"
#include "events/collections/CollectionsPresenter.h"
#include "events/exp_booster/ExpBusterPresenter.h"
#include "events/garden/PlantsPresenter.h"
#include "events/journey/NewJourneyWindow.h"
#include "events/wheel_of_fortune/WOFPresenter.h"
#include "lobby/gifts/TimeBonusPresenter.h"
#include "lobby/tiles/PlayLockAnimationData.h"
#include "lobby/windows/NewSlotWindow.h"
#include "sibling/canal/quests/DwBoosters.h"
#include "sibling/kit/wheel/WOFXPresenter.h"
#include "sibling/quest_map/booster/CobbletonProgressBoosterEventPresenter.h"
#include "ui/dialogs/AdminBonusWindow.h"
#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/hints/HintNotificationParsers.h"
#include "ui/windows/MessageBox.h"
#include "ui/windows/OpenWindowAction.h"

namespace game {

void RewardsUI::UnlockInLobby(const std::string& slot) { lobby::PlayLockAnimationData::Add(slot); }

// Lists one window per slot and then the journey's, if the level brings one: two slots and a
// journey make three. Null means that there is nothing to open. The level must not be null, even
// without slots, as its journey is looked up in either case.
std::shared_ptr<app::IAction> RewardsUI::ShowNewSlots(const std::vector<std::string>& slots,
                                                      std::shared_ptr<const app::LevelUpData> level,
                                                      bool hasQuest) {
  std::vector<std::shared_ptr<ui::BaseWindowInfo>> windows;
  for (const std::string& slot : slots)
    windows.push_back(std::make_shared<lobby::NewSlotWindow::Info>(
        lobby::NewSlotWindowInfo{*app::User::Slots().GetSlotInfo(slot), hasQuest, level}));
  if (level->journeyData) windows.push_back(std::make_shared<events::journey::NewJourneyWindow::Info>(level));
  if (windows.empty()) return nullptr;
  return std::make_shared<ui::OpenWindowAction>(std::move(windows));
}

void RewardsUI::ShowBonus(app::Bonus::Link bonus, std::function<void(const engine::Vector3&)> onClaim) {
  auto rewards = app::ResourcesBonusReward::GetRewards(*bonus);
  // Plants are added by hand, and only when there are some, so that the window has no entry for
  // zero plants from here.
  if (bonus->plants > 0) rewards.push_back({app::ResourceType::Plant, 1, bonus->plants});
  ui::AdminBonusWindow::Show({bonus->message, std::move(rewards), std::move(onClaim)});
}

std::shared_ptr<app::IAction> RewardsUI::ShowLevelUpHints(const app::LevelUpToProcess& level) {
  // The parsers are looked up in the active scene at each call, since another scene may have its
  // own or none; without them there are no hints.
  const auto hints = engine::World::Current().scenes.Active().Find<ui::HintNotificationParsers>();
  return hints ? hints->ParseLevelUp(level) : nullptr;
}

void RewardsUI::Fly(const app::ResourcesBonusReward& reward, const engine::Vector3& from,
                    std::function<void()> onLanded) {
  engine::World& world = engine::World::Current();
  const auto camera = engine::Camera::Showing(world, world.Layer("Windows"));  // the button is in one
  // Without a camera there is no point on the screen to fly from. The callback is still fired, so
  // that whatever waits for the landing goes on.
  if (!camera) return engine::Fire(onLanded);
  // The flight starts from a screen position, while the button's is in the world, so the camera
  // converts it. The cast to int drops any fraction of the value.
  ui::ResourcesAnimationManager::PlayAnimation(
      ui::ResourcesAnimationManager::ResourceTypeToAnimResources(reward.type), camera->ToScreen(from),
      std::move(onLanded), int(reward.value));
}

void RewardsUI::ShowMessage(const std::string& text) { ui::MessageBox::Tell("", text); }

// The answers that start the game may bring a reward, too. Whoever has got more coins may have enough for the
// VIP room.
engine::Task<> RewardsUI::AskAnew(app::ResourceType type) {
  using enum app::ResourceType;
  co_await app::ServiceProvider::featureManagersContainer.WaitForInitialization();
  // These are separate checks and no else-chain, because a type may concern several features:
  // CollectionPacks reaches the collections, the DwBoosters and the VIP room, and X2Exp reaches
  // three presenters as well. A type that no check names asks for nothing. The requests are not
  // awaited, so the end of this task doesn't mean that their answers are there.
  if (type == CollectionPacks) events::collections::CollectionsPresenter::Current().RequestConfig();
  if (type == Plant) events::garden::TheEvent().RequestConfig();
  if (type == WOFUp) {
    events::wheel_of_fortune::TheEvent().RequestConfig();
    app::PresenterOf<sibling::WOFXPresenter>().RequestConfig();
  }
  if (type == VipStatus) commerce::VipStatusPresenter::Current().RequestConfig();
  if (type == X2Exp) {
    events::exp_booster::TheEvent().RequestConfig(nullptr, nullptr);
    sibling::quest_map::CobbletonProgressBoosterEventPresenter::Current().UpdateConfigAndCheckBoosters();
  }
  if (type == X2Exp || type == CollectionPacks) sibling::canal::DwBoosters::Current().Update();
  if (type == X2HourlyBonus) app::PresenterOf<lobby::TimeBonusPresenter>().RequestConfig();
  if (type == Coins || type == CollectionPacks) commerce::VipRoomPresenter::Current().RequestConfig();
}

}  // namespace game
