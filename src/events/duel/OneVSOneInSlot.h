#pragma once

#include "OneVSOneSearch.h"
#include "app/slot/ExtraSpinActionsParserAbstract.h"

namespace events::duel {

// Lets the player choose what a duel costs, over a slot's reels.
class OneVSOneChooseFeeWindow : public OneVSOneBoard {
 public:
  // In a slot with so many lines. False when the player has thought better of it.
  engine::Task<bool> Choose(int lines);

  void IncreseFee() { Change(1); }
  void DecreaseFee() { Change(-1); }
  void StartMatching();
  void Cancel() override { _answer = false; }
  void OpenTutorial() { OneVsOneTutorialWindow::Show(); }

  engine::Ref<engine::ITextView> winCoinsLabel, betLabel;
  engine::Ref<engine::SceneObject> feeLabel, fees;  // the strip of all fees, and a model of one
  float cellWidth = 3, moveFeesDuration = 0.3f;
  engine::Ref<engine::SceneObject> leftButton, rightButton;
  DESCRIBE(OneVSOneChooseFeeWindow, (OneVSOneBoard), winCoinsLabel, betLabel, feeLabel, fees, cellWidth,
           moveFeesDuration, leftButton, rightButton, IncreseFee, DecreaseFee, StartMatching, OpenTutorial)

 private:
  void FillFees();
  void Change(int step);
  void Update();
  float PlaceOfFees() const;

  std::optional<bool> _answer;
  int _lines = 0;
  std::vector<engine::Ref<engine::SceneObject>> _labels;
};

// How a duel stands, over the slot's name: two towers, where each win hammers that player's puck higher.
class OneVsOneBattleWindow : public engine::Component {
 public:
  void Open(std::string slotName);
  void UpdateProgress();
  engine::Task<> PlayStart();  // of a new duel
  engine::Task<> PlayEnd();    // the winner's bell rings
  void Close();

  engine::Ref<OneVSOnePlayerView> userView, oponentView;
  engine::Ref<engine::ITextView> rewardLabel;
  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<engine::SceneObject> userTower, oponentTower;  // each has a "Puck" and a "Bell"
  float lowest = -0.5f, highest = 0.5f;                      // where the pucks move
  float progressChangeTime = 0.5f, startTime = 3;            // seconds
  engine::Ref<engine::SceneObject> start;                    // what opens a new duel
  engine::Ref<engine::AudioClip> startSound, hitSound, bellSound;
  DESCRIBE(OneVsOneBattleWindow, (Component), userView, oponentView, rewardLabel, timer, userTower,
           oponentTower, lowest, highest, progressChangeTime, startTime, start, startSound, hitSound,
           bellSound)

 private:
  void MovePucks(float oponentShare);

  std::string _slotName;
  float _share = 0.5f, _targetShare = 0.5f;  // of all that was won, what the opponent has
  engine::Tween _move;
};

// The duel's button above MAX BET.
class OneVSOneInSlotBtn : public EventViewOf<OneVsOnePresenter> {
 public:
  void OpenTournament();
  DESCRIBE(OneVSOneInSlotBtn, (EventViewOf), OpenTournament)

 protected:
  void Update(const OneVSOneConfig& now) override;
};

// All that a duel shows in a slot.
class OneVSOneViews : public engine::Component {
 public:
  engine::Ref<OneVSOneChooseFeeWindow> chooseFeeWindow;
  engine::Ref<OneVSOneChooseMatchingWindow> matchWindow;
  engine::Ref<OneVsOneBattleWindow> battleWindow;
  DESCRIBE(OneVSOneViews, (Component), chooseFeeWindow, matchWindow, battleWindow)
};

// Leads through a duel in a slot: fee, search, battle, result. A duel that goes on when the player comes back
// is taken up again.
class OneVSOneSlotController : public app::ExtraSpinActionsParserAbstract {
 public:
  void OpenTourney() { _wantsDuel = true; }

  bool TryParse(const app::SpinInfo&, app::IExtraSpinActionsContext&) override { return false; }
  bool OnSpinStart(const app::SpinInfo& info, app::IExtraSpinActionsContext&) override;
  bool OnSpinEnd(const app::SpinInfo&, app::IExtraSpinActionsContext& context) override;

  std::string piece;  // the views, in the event's bundle
  void OnStart() override;
  void OnUpdate() override;
  DESCRIBE(OneVSOneSlotController, (ExtraSpinActionsParserAbstract), piece)

 private:
  const OneVSOneTourney* Duel() const { return TheEvent().ActiveIn(_machine->Name()); }
  bool CanStop() const { return _machine->IsReady() && _machine->FreeSpinsLeft() < 1; }
  bool CanBegin() const;
  void ShowScores() const;
  engine::Task<> FollowDuels();
  engine::Task<> Announce();
  engine::Task<> Challenge();
  engine::Task<> Fight(bool isNew);
  engine::Task<> AskForScores();
  engine::Task<> ShowResult();

  engine::Ref<slot_machine::SlotMachineDriver> _machine;
  engine::Ref<OneVSOneViews> _views;
  bool _isIdle = false, _wantsDuel = false;
  bool _hadItsTurn = false;  // to be announced: in the lobby
  bool _isSpinSeen = true;   // with all that it has won
  engine::TaskHandle _scores;
  engine::Connection _change;
};

}  // namespace events::duel
