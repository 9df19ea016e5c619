#pragma once

#include "events/kit/EventView.h"
#include "events/kit/EventWindow.h"
#include "events/kit/MissionView.h"
#include "ui/texts/BaseTimer.h"

namespace events::challenge {

// A chain of tasks, of which the player plays one at a time in any slot. The free challenge and the paid one
// are both one; a record's Quest() is the task that is next.
template <class Config>
class BaseChallenge : public EventOf<Config> {
 public:
  using EventOf<Config>::EventOf;
  const SlotXDailyMission* CurrentTask() const override {
    const Config* const now = this->GetState().get();
    return now && !now->isComplete && now->Quest().started ? &now->Quest() : nullptr;
  }
  bool HasHint() const override { return CurrentTask(); }
  // Begins the next task as soon as the server can be asked: the one after a finished task may not have come
  // yet.
  void PlayOn() { _tasks.Run(BeginNextTask()); }

 private:
  engine::Task<> BeginNextTask() {
    const uint64_t number = this->TakeNumber();
    if (this->Running() && (this->IsOld() || this->Now().Quest().finished)) co_await this->Refresh();
    co_await engine::Until([this] { return !this->IsBusy(); });
    if (!this->IsOfPlayer(number) || !this->Running()) co_return;
    if (this->Now().isComplete || this->Now().Quest().started) co_return;
    this->Do("startQuest", {}, nullptr);
  }

  engine::Tasks _tasks;
};

// In the lobby. It also tells who has been at the top.
template <class Event>
class BaseChallengeBanner : public EventViewOf<Event> {
  using View = EventViewOf<Event>;

 public:
  engine::Ref<engine::SceneObject> completeController;
  DESCRIBE(BaseChallengeBanner, (View), completeController)

 protected:
  void Update(const typename Event::Record& now) override { completeController->SetActive(now.isComplete); }
};

// Shows the next task, and lets the player begin it. Who closes the window plays on: the task begins.
template <ui::WindowType windowType, class Event>
class BaseChallengeWindow : public EventWindow<windowType, Event> {
  using Window = EventWindow<windowType, Event>;

 public:
  virtual void PushQuestButton() { this->Run(StartQuest()); }

  engine::Ref<ui::BaseTimer> timer;
  engine::Ref<MissionView> questView;
  engine::Ref<engine::SceneObject> questStartedController, startButton;
  DESCRIBE(BaseChallengeWindow, (Window), timer, questView, questStartedController, startButton,
           PushQuestButton)

 protected:
  void ShowTask() {
    const SlotXDailyMission& quest = this->Now().Quest();
    questView->Show(quest);
    questStartedController->SetActive(quest.started);
    startButton->SetActive(!quest.started);
    timer->StartTimer(this->Now().endIn);
  }

  void OnClosed() override {
    Window::OnClosed();
    this->TheEvent().PlayOn();
  }

 private:
  engine::Task<> StartQuest() {
    if (!this->Now().Quest().started) co_await this->TheEvent().Do("startQuest");
    this->Close();
  }
};

}  // namespace events::challenge
