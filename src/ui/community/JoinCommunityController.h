#pragma once

#include "CommunityCommands.h"
#include "app/features/EventPresenter.h"
#include "app/slot/NotificationsActionsAbstractParser.h"

namespace ui {

// Knows what the player gets for joining the game's community on a social network.
class IJoinCommunityController {
 public:
  virtual ~IJoinCommunityController() = default;
  virtual bool HasReward() const = 0;  // for a player of this level
  virtual int ForceShowLevel() const = 0;
  virtual int64_t Reward() const = 0;
  virtual void OnJoined() = 0;  // and the server has given the reward
  virtual void RequestConfig() = 0;
};

class JoinCommunityController : public app::EventPresenter<CommunityConfiguration>,
                                public IJoinCommunityController {
 public:
  explicit JoinCommunityController(CommunityCommands& commands) : _commands(commands) {}

  using EventPresenter::RequestConfig;

  bool HasReward() const override;
  int ForceShowLevel() const override { return GetState() ? GetState()->forceShowLevel : 0; }
  int64_t Reward() const override { return GetState() ? GetState()->reward : 0; }
  void OnJoined() override;
  void RequestConfig() override { EventPresenter::RequestConfig(); }
  void ShowCommunityReward();

 protected:
  void GetConfigApi(OnConfig onSuccess, OnFailure onError) override;
  void ProcessError(const std::string& error) override;

 private:
  CommunityCommands& _commands;
};

// Opens the invitation when the player reaches its level.
class CommunityJoinNotificationParser : public app::INotificationsActionsParser {
 public:
  explicit CommunityJoinNotificationParser(engine::Ref<IJoinCommunityController> presenter)
      : _presenter(std::move(presenter)) {}
  std::shared_ptr<app::IAction> TryParse(const app::INotificationsContainer& notifications,
                                         engine::Ref<app::ISlotMachine> slotMachine) override;

 private:
  engine::Ref<IJoinCommunityController> _presenter;
};

}  // namespace ui
