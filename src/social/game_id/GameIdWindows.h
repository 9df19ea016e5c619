#pragma once

#include "app/accounts/IGameIdService.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/TextInput.h"
#include "ui/PressedLook.h"
#include "ui/texts/BaseTimer.h"
#include "ui/windows/WindowOf.h"

namespace social {

// Lets the player go on with an account from elsewhere, by its code.
class GameIdInputWindow : public ui::WindowOf<ui::WindowType::GameIdInputWindow> {
 public:
  void UseGameId();

  engine::Ref<engine::TextInput> textInput;
  engine::Ref<ui::PressedLook> confirm;
  engine::Ref<engine::SceneObject> hint, progress, idIsNotAccepted;  // one of them is shown
  engine::Ref<engine::SceneObject> warning;  // the present game can't be reached again
  DESCRIBE(GameIdInputWindow, (WindowOf), textInput, confirm, hint, progress, idIsNotAccepted, warning,
           UseGameId)

 protected:
  void Fill(const ui::Nothing&) override;

 private:
  void ShowOnly(const engine::Ref<engine::SceneObject>& message);
  void Refuse(const std::string& reason);
  static engine::Task<> Use(engine::Ref<GameIdInputWindow> window, std::string gameId);

  engine::Connections _typing;
  engine::TaskHandle _use;
};

// The player's own code, for as long as it is valid.
class GameIdView : public engine::Component {
 public:
  // Calls back when the code's time is over.
  void Show(const app::GameIdResult& gameId, std::function<void()> onExpired);
  void CopyIdToClipboard();

  engine::Ref<engine::TextMesh> gameIdLabel;
  engine::Ref<ui::BaseTimer> timerView;
  engine::Ref<engine::SceneObject> copyButton;
  DESCRIBE(GameIdView, (Component), gameIdLabel, timerView, copyButton, CopyIdToClipboard)

 private:
  std::string _gameId;
};

class GameIdPopup : public ui::WindowOf<ui::WindowType::GameIdPopup, app::GameIdResult> {
 public:
  engine::Ref<GameIdView> code;
  DESCRIBE(GameIdPopup, (WindowOf), code)

 protected:
  void Fill(const app::GameIdResult& gameId) override;
};

// Tells the player that there are such codes, and what they bring.
class GameIdPromoWindow : public ui::WindowOf<ui::WindowType::GameIdPromoWindow, app::GameIdResult> {
 public:
  engine::Ref<GameIdView> code;
  engine::Ref<engine::SceneObject> reward;  // only where there is one
  engine::Ref<engine::TextMesh> rewardLabel;
  DESCRIBE(GameIdPromoWindow, (WindowOf), code, reward, rewardLabel)

 protected:
  void Fill(const app::GameIdResult& gameId) override;
};

}  // namespace social
