#pragma once

#include "engine/Task.h"
#include "engine/picture/ITextView.h"
#include "events/inventory/InventoryViews.h"

namespace events::mini_games {

// A board that comes over a game, tells what was won or asks something, and waits for the answer.
class MiniGamePanel : public engine::Component {
 public:
  void ShowCoins(int64_t coins) const;
  void ShowText(const std::string& text) const { textLabel->SetText(text); }
  void ShowPrice(int item, int64_t amount) const;  // and how many the player has

  void Open();
  engine::Task<bool> Answer();  // true for the button that goes on; the board stays
  engine::Task<> Close();
  engine::Task<bool> Ask();  // all three

  void Accept() { _answer = true; }
  void Refuse() { _answer = false; }

  engine::Ref<engine::ITextView> coinsLabel, textLabel;
  engine::Ref<inventory::InventoryItemView> priceView, currencyView;
  engine::Ref<engine::SceneObject> acceptButton;
  engine::Ref<engine::SceneObject> board;  // moves as it opens and closes
  void OnDisable() override { Owner().SetActive(false); }
  DESCRIBE(MiniGamePanel, (Component), coinsLabel, textLabel, priceView, currencyView, acceptButton, board,
           Accept, Refuse)

 private:
  std::optional<bool> _answer;
};

}  // namespace events::mini_games
