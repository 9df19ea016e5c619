#include "TutorialStep1Window.h"

#include "app/connection/NetworkProblemByResponse.h"
#include "app/player/User.h"
#include "app/reports/InitializationFunnel.h"
#include "engine/Answer.h"
#include "engine/UntilOrAfter.h"
#include "engine/touch/Touches.h"
#include "ui/FeaturePlace.h"

namespace events::coin_gift {

using namespace engine;
using app::CommandReply::Ask, app::CommandReply::Tell;
using app::ServiceProvider::serverConnection;
using slot_machine::SlotMachineDriver;

REGISTER(TutorialStep1Window)
static const ui::PartOfPlace inSlot("Slot", "coin-gift/slot");

// Whoever has played on while the server was slow may still be owed the gift, at any level.
Task<> TutorialStep1Window::Teach() {
  const auto machine = SlotMachineDriver::FindSlotMachineInScene(*Owner().Scene());
  if (!app::User::UserData() || !machine || !machine->uIAggregator) co_return;
  _isWaiting = !app::User::HasSpun();
  const TaskHandle asking = Run(AskForMoney());
  co_await machine->uIAggregator->WaitForInitialization();
  _display = machine->uIAggregator->Instance()->Owner().Get<lobby::MainUI>();
  _display->tutorialElement = this;
  co_await Until([=] { return machine->GameState() == app::StateSwitcherState::Slot; });

  const double start = GetWorld().Now().real;
  shield->SetActive(_isWaiting && !_isAnswered);
  if (_isWaiting) co_await UntilOrAfter(showDelay, [this] { return _isAnswered; });
  _isWaiting = false;
  shield->SetActive(false);
  co_await asking;
  if (*_money <= 0) co_return;
  // They may have begun by now, and a finger that stays on the button would spin on behind the shield.
  co_await Until([=] { return machine->IsReady() && Touches::Count() == 0; });
  _isTeaching = true;
  shield->SetActive(true);
  co_await RealSeconds(std::max(0., start + showDelay - GetWorld().Now().real));
  co_await Run(Give());
  _isTeaching = false;
  shield->SetActive(false);
}

// Until the server answers, ever more rarely, though the player may have begun without it.
Task<> TutorialStep1Window::AskForMoney() {
  double pause = 5;
  const auto read = [](const framework::JsonObject& reply) { return reply.GetInt64("initMoney"); };
  while (true) {
    const Answer<int64_t> answer;
    Ask(*serverConnection, "user.getInitialMoney", {}, read, std::function<void(int64_t)>(answer.Success()),
        answer.Failure());
    _money = co_await answer;
    _isAnswered = true;
    if (_money) co_return;
    app::NetworkProblemByResponse::LogError(answer.Error());
    co_await RealSeconds(std::exchange(pause, 2 * pause));
  }
}

// Who is refused the coins may play all the same, and try it again; unless they have come, and only the
// answer was lost.
Task<> TutorialStep1Window::Give() {
  const SceneObject& shown = stage->Clone(Owner());
  const auto shade = shown.Find<DarkCover>();
  const auto claim = [money = *_money](const auto& onSuccess, const auto& onError) {
    Tell(
        *serverConnection, app::Change("user.applyInitialMoney"), {},
        [=] {
          onSuccess({{app::ResourceType::Coins, money}});
        },
        onError);
  };
  const auto gift = shown.Find<TutorialFirstBonusWindow>();
  while (*_money > 0 && !co_await gift->Offer(*_money, claim)) {
    _isTeaching = false;
    shield->SetActive(false);
    Tween::Fade(*shade, 0, 0.3);
    co_await AskForMoney();
  }
  gift->Leave();
  if (!funnelStep.empty()) app::InitializationFunnel::PostBreadcrumb("tutorial.step", funnelStep);
  shield->SetActive(false);
  while (_isTeaching && !app::User::HasSpun()) {
    PointToSpin(*shade);  // the phone may be turned meanwhile
    co_await NextFrame();
  }
  co_await Tween::Fade(*shade, 0, 0.3);
}

// Light falls on the button until the player has pressed it.
void TutorialStep1Window::PointToSpin(DarkCover& shade) const {
  const SceneObject* const button = _display->Owner().FindNamed("SpinButton");
  if (!button) return;
  constexpr float radius = 1.5f, softEdge = 0.8f;
  const Vector3 place = shade.Owner().transform.ToLocal(button->transform.WorldPosition());
  shade.holes = {{place.Flat(), radius * button->transform.WorldScale().x, softEdge}};
}

void TutorialStep1Window::StopTutorial() {
  TutorialElement::StopTutorial();
  _isTeaching = false;
}

void TutorialStep1Window::OnDisable() {
  _isWaiting = _isTeaching = false;
  shield->SetActive(false);
}

}  // namespace events::coin_gift
