#pragma once

#include "MiniGamePanel.h"
#include "app/shop/BankCard.h"
#include "engine/Answer.h"
#include "engine/sound/AudioClip.h"
#include "ui/windows/WindowOf.h"

namespace events::mini_games {

// A game as the server has described it, and the hunt that has led to it.
struct MiniGame {
  int id = 0;
  std::string eventName;
  framework::JsonObject config;
};

// A game that hides in the meadow of the treasure hunt. The server decides each step and pays at once what
// was won; the player sees the coins arrive when the game has told of them. A round that was left in the
// middle is found again as it was.
//
// Each game is a class of its own. Its template is in the bundle that the server names: one called
// "TreasureHuntWOF" is "mini_games/treasurehuntwof:TreasureHuntWOFWindow".
class MiniGameWindow : public ui::WindowOf<ui::WindowType::MiniGameWindow, MiniGame> {
 public:
  // Lets the player play until the window is closed. False where the game can't be had.
  static engine::Task<bool> Play(int game, std::string eventName);
  static void Try(int game);  // without the hunt
  static std::string Path();  // of the game that was opened last

  bool TryClose() override { return true; }  // the back key doesn't lead out of a game
  void Leave();

  engine::Ref<engine::SceneObject> closeButton;  // there only while the game can be left
  engine::Ref<engine::SceneObject> loading;
  engine::Ref<engine::AudioClip> openSound;
  DESCRIBE(MiniGameWindow, (WindowOf), closeButton, loading, openSound, Leave)

 protected:
  virtual void Read(const framework::JsonObject& config) = 0;  // an error where it makes no sense
  virtual void Begin() = 0;                                    // shows what was read, from the beginning
  virtual engine::Task<> AskToLeave();

  void Do(engine::Task<> task);  // nothing while another one runs
  // Sends a command. True once the game knows what has come of it. Otherwise nothing was done, and the player
  // knows why; they may try again or leave.
  engine::Task<bool> Ask(std::string command, framework::JsonObject arguments = {});

  using Price = app::BankCard::InventoryPrice;
  // Who hasn't got enough finds the bank.
  bool CanPay(const Price& price, const std::string& source) const;
  void Pay(const Price& price) const;  // what the server has taken
  // Offers a second try until the player has begun it or doesn't want it.
  engine::Task<bool> OfferSecondTry(engine::Ref<MiniGamePanel> panel, Price price, std::string source);

  // The server has paid, which the player doesn't see yet.
  void ExpectCoins(int64_t coins);
  engine::Task<> FlyCoins(engine::Ref<engine::SceneObject> from);
  engine::Task<> HandOver(engine::Ref<MiniGamePanel> panel, int64_t coins);  // when the player takes them
  void ForgetCoins();                                                        // the server has taken them back

  static void PlaySound(const engine::Ref<engine::AudioClip>& sound);

  void Fill(const MiniGame& game) override;
  void OnClosed() override;

 private:
  static engine::Task<> Open(MiniGame game);
  static engine::Task<> TryAlone(int game);
  engine::Task<> DoAlone(engine::Task<> task);
  engine::Task<> ShowLoading();
  void HideLoading();

  framework::JsonObject _config;
  bool _isBusy = false;
  bool _wasAnswerLost = false;    // the last one
  std::function<void()> _arrive;  // lets the player have what they haven't seen yet
};

}  // namespace events::mini_games
