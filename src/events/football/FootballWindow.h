#pragma once

#include "FootballEvent.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/touch/Grid.h"
#include "engine/touch/ProgressBar.h"
#include "engine/touch/ScrollArea.h"
#include "events/kit/EventWindow.h"
#include "ui/PressedLook.h"
#include "ui/texts/BaseTimer.h"

namespace events::football {

// A country with its flag.
class FootballCountryView : public engine::Component {
 public:
  void Show(const FootballTeamInfo& team, bool enabled);

  engine::Ref<engine::SpriteRenderer> flag;
  engine::Ref<engine::ITextView> countryNameLabel;
  DESCRIBE(FootballCountryView, (Component), flag, countryNameLabel)
};

// A country in a match that can be bet on.
class FootballWindowTeamView : public FootballCountryView {
 public:
  enum class ViewState { ReadyToVote, Voted, Disabled, Deferred };
  void ShowData(const FootballTeamInfo& team, ViewState state, const std::string& price);

  engine::Ref<engine::ProgressBar> teamProgressBar;
  engine::Ref<engine::ITextView> teamProgressLabel, progressHintLabel, priceLabel;
  engine::Ref<engine::SceneObject> check, deferredPayHint;
  engine::Ref<ui::PressedLook> button;
  DESCRIBE(FootballWindowTeamView, (FootballCountryView), teamProgressBar, teamProgressLabel,
           progressHintLabel, priceLabel, check, deferredPayHint, button)
};

// A match: who plays, how long bets are open, and what they bring.
class FootballWindowSlot : public engine::Component {
 public:
  void ShowData(const MatchData& match);
  void ShowTeams();  // with the price of a bet
  void VoteTeam1() { Vote(_match.team1); }
  void VoteTeam2() { Vote(_match.team2); }

  engine::Ref<FootballWindowTeamView> team1View, team2View;
  engine::Ref<engine::SceneObject> makeBetTitle, betWasMadeTitle, betWasNotMadeTitle;
  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<engine::ITextView> winRewardLabel, loseRewardLabel;
  DESCRIBE(FootballWindowSlot, (Component), team1View, team2View, makeBetTitle, betWasMadeTitle,
           betWasNotMadeTitle, timer, winRewardLabel, loseRewardLabel, VoteTeam1, VoteTeam2)

 private:
  void Vote(const FootballTeamInfo& team) const;

  MatchData _match;
};

// All matches, side by side. A bet is placed by buying it.
class FootballWindow : public EventWindow<ui::WindowType::FootballWindow, FootballEvent> {
 public:
  static constexpr auto seenKey = "FootballEvent";  // among the preferences
  static std::string Path() { return "football:FootballWindow"; }
  void Vote(const MatchData& match, const FootballTeamInfo& team);
  void UpdateConfig() { Run(TheEvent().Refresh()); }
  void ScrollLeft() { ScrollBy(-1); }  // by a match
  void ScrollRight() { ScrollBy(1); }

  engine::Ref<FootballWindowSlot> slotPrefab;
  engine::Ref<engine::Grid> grid;
  engine::Ref<engine::ScrollArea> scroll;
  engine::Ref<engine::SceneObject> arrowLeft, arrowRight;  // show where there are more
  void OnUpdate() override;
  DESCRIBE(FootballWindow, (EventWindow), slotPrefab, grid, scroll, arrowLeft, arrowRight, ScrollLeft,
           ScrollRight)

 protected:
  void OnOpen() override;
  void Update(const FootballEventConfig& now) override;
  void OnPrices() override;

 private:
  void ScrollBy(int matches);
  engine::Task<> PlaceBet(int id, std::string country, std::string productId);
};

// What has come of a match that the player has bet on. They leave by taking the reward.
class FootballRewardWindow : public ui::WindowOf<ui::WindowType::FootballRewardWindow, MatchResultData> {
 public:
  static std::string Path() { return "football:FootballRewardWindow"; }
  static void ShowTrial();
  bool TryClose() override { return true; }
  void Claim();

  engine::Ref<FootballCountryView> team1View, team2View;
  engine::Ref<engine::ITextView> rewardLabel, scoreResultLabel;
  engine::Ref<engine::SceneObject> winView, loseView;
  engine::Ref<ui::PressedLook> claimBtn;
  DESCRIBE(FootballRewardWindow, (WindowOf), team1View, team2View, rewardLabel, scoreResultLabel, winView,
           loseView, claimBtn, Claim)

 protected:
  void Fill(const MatchResultData& result) override;

 private:
  engine::Task<> LetGo();
};

// Tells in the lobby of each match that is over, once at each visit until the player has taken the reward.
class FootballEventController : public engine::Component {
 public:
  void OnStart() override;
  DESCRIBE(FootballEventController, (Component))

 private:
  void ShowResults();

  std::set<int> _shown;
  engine::Connection _offer;
};

}  // namespace events::football
