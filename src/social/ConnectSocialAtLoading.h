#pragma once

#include "SocialNetworkManager.h"
#include "engine/touch/Grid.h"
#include "ui/menu/SocialNetworkObjects.h"
#include "ui/windows/WindowOf.h"

namespace social {

struct ConnectSocialAtLoadingInfo {
  engine::Ref<SocialNetworkManager> networks;
  std::function<void()> onEnd;  // the game may go on
};

// Lets players bring their account along before the lobby opens, in a part of the world where most have one
// in a network.
class ConnectSocialAtLoading
    : public ui::WindowOf<ui::WindowType::ConnectSocialAtLoading, ConnectSocialAtLoadingInfo> {
 public:
  // Until the game may go on, which it does at once where there is no offer to make.
  static engine::Task<> ShowWindowIfNeeded(engine::Ref<SocialNetworkManager> networks);

  void ConnectFb() { Connect(app::SocialNetworkNames::FB); }
  void ConnectVk() { Connect(app::SocialNetworkNames::VK); }
  void EnterGameId();
  void Cancel() { Close(); }

  std::vector<ui::SocialNetworkObjectsGroup> socialNetworkObjects;
  engine::Ref<engine::SceneObject> gameIdButton;
  engine::Ref<engine::Grid> layout;
  DESCRIBE(ConnectSocialAtLoading, (WindowOf), socialNetworkObjects, gameIdButton, layout, ConnectFb,
           ConnectVk, EnterGameId, Cancel)

 protected:
  void Fill(const ConnectSocialAtLoadingInfo& info) override;
  void OnClosed() override { engine::Fire(std::exchange(_onEnd, nullptr)); }

 private:
  engine::Task<> OfferGameId();
  void Connect(app::SocialNetworkNames network);

  std::function<void()> _onEnd;  // until the player has chosen a way that takes longer
};

}  // namespace social
