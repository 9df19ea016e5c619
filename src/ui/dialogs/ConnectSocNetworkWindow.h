#pragma once

#include "app/accounts/ISocialNetworkManager.h"
#include "engine/touch/Grid.h"
#include "ui/menu/SocialNetworkObjects.h"
#include "ui/windows/WindowOf.h"

namespace ui {

struct ConnectSocNetworkWindowInfo {
  engine::Ref<app::ISocialNetworkManager> socialNetworkManager;
  std::function<void()> completed;  // the player is in, and yet to be thanked
};

// Lets the player log in to one of the networks that the game offers, and thanks them with coins.
class ConnectSocNetworkWindow
    : public WindowOf<WindowType::ConnectSocNetworkWindow, ConnectSocNetworkWindowInfo> {
 public:
  // Until the player is in, or has closed the window.
  static engine::Task<> ShowAsync();
  // The log-in by itself. Calls back when the player is in, or isn't, and thanks them once windows can open.
  static engine::Task<> ConnectAndThank(engine::Ref<app::ISocialNetworkManager> networks,
                                        app::SocialNetworkNames network, std::function<void()> completed);

  void ConnectFb() { Connect(app::SocialNetworkNames::FB); }
  void ConnectVk() { Connect(app::SocialNetworkNames::VK); }
  void ConnectOk() { Connect(app::SocialNetworkNames::OK); }
  void ConnectApple() { Connect(app::SocialNetworkNames::Apple); }
  void Cancel() { Close(); }

  std::vector<SocialNetworkObjectsGroup> socialNetworkObjects;
  std::vector<engine::Ref<engine::Grid>> layouts;
  engine::Ref<engine::SceneObject> progress;  // in place of the networks while the player logs in
  DESCRIBE(ConnectSocNetworkWindow, (WindowOf), socialNetworkObjects, layouts, progress, ConnectFb, ConnectVk,
           ConnectOk, ConnectApple, Cancel)

 protected:
  void Fill(const ConnectSocNetworkWindowInfo& info) override;

 private:
  void Connect(app::SocialNetworkNames network);
  void ShowProgress(bool isConnecting);

  engine::TaskHandle _connecting;
};

}  // namespace ui
