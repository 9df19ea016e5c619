#pragma once

#include "CrossPromoCommands.h"
#include "app/features/ILobbyStartConrtoller.h"
#include "engine/picture/TextMesh.h"
#include "ui/PressedLook.h"
#include "ui/WebPicture.h"
#include "ui/windows/WindowOf.h"

namespace social {

// Invites the player to another game, with coins for a look at it.
class CrossPromoWindow
    : public ui::WindowOf<ui::WindowType::CrossPromoWindow, std::shared_ptr<ICrossPromoConfig>> {
 public:
  void PressBtn();

  engine::Ref<engine::TextMesh> messageLabel, rewardLabel;
  engine::Ref<engine::SceneObject> rewardView;
  engine::Ref<ui::WebPicture> imageView;
  engine::Ref<ui::PressedLook> button;
  DESCRIBE(CrossPromoWindow, (WindowOf), messageLabel, rewardLabel, rewardView, imageView, button, PressBtn)

 protected:
  void Fill(const std::shared_ptr<ICrossPromoConfig>& promo) override;
};

// Opens it once a run, when the lobby comes. Who is still being taught isn't led away.
class CrossPromoController : public engine::Component, public app::ILobbyStartConrtoller {
 public:
  bool InProgress() const override { return _inProgress; }
  void OnStart() override { Run(Begin()); }
  DESCRIBE(CrossPromoController, (Component))

 private:
  engine::Task<> Begin();

  bool _inProgress = true;
};

}  // namespace social
