#pragma once

#include "EmailPresenter.h"
#include "engine/picture/TextMesh.h"
#include "engine/touch/TextInput.h"
#include "ui/PressedLook.h"
#include "ui/StackedParts.h"
#include "ui/texts/BaseTimer.h"
#include "ui/widgets/AlignObjects.h"

namespace social {

// Shows what the player gets for reading the game's letters.
class EmailRewardView : public engine::Component {
 public:
  void ShowReward(const std::optional<EmailReward>& reward);  // hides its object when there is none

  engine::Ref<engine::SceneObject> coinsNode, boosterNode;
  engine::Ref<engine::TextMesh> coinsLabel, boosterLabel, boosterType;
  DESCRIBE(EmailRewardView, (Component), coinsNode, boosterNode, coinsLabel, boosterLabel, boosterType)
};

// The part of the e-mail windows in which the player writes down their address, reads what has become of it,
// and may change it. The window is as high as its parts need.
class EmailForm : public engine::Component {
 public:
  void SetEmail();
  void ChangeEmail();

  bool isPromo = false;  // subscribing by it gives the reward of the offer that runs out
  engine::Ref<EmailRewardView> rewardView;
  engine::Ref<ui::BaseTimer> timer;  // of that offer
  engine::Ref<engine::SceneObject> enterEmailView, confirmEmailView;
  engine::Ref<engine::TextInput> emailLabel;
  engine::Ref<engine::TextMesh> wrongEmailLabel, stateLabel;
  engine::Ref<ui::PressedLook> sendButton;
  engine::Ref<ui::StackedParts> parts;

  void OnEnable() override;
  void OnDisable() override { _connections.Clear(); }
  DESCRIBE(EmailForm, (Component), isPromo, rewardView, timer, enterEmailView, confirmEmailView, emailLabel,
           wrongEmailLabel, stateLabel, sendButton, parts, SetEmail, ChangeEmail)

 private:
  void Update();
  const char* TextOf(const EmailConfig& config) const;
  void ShowTrouble(const std::string& text);

  engine::Ref<EmailPresenter> _presenter;
  bool _isChanging = false;  // an address that the server has already
  bool _isBusy = false;
  engine::Connections _connections;
};

}  // namespace social
