/*
 * Runs the feather choice from the opening of the fan to its closing. LetPick shows the feathers
 * and then sleeps until the state is Opened. Meanwhile a click reaches Pick through the feather,
 * and Ask sends the choice, shows the prizes and sets that state, which wakes LetPick. Free spins
 * that were won start last. The state field is what links these tasks and keeps a fan to one pick.
 */
#include "CabaretFanSelectController.h"

#include "CabaretBigIcons.h"
#include "app/connection/CommandReply.h"
#include "app/player/UserServices.h"
#include "app/slot/Actions.h"
#include "engine/Answer.h"
#include "engine/motion/Tween.h"
#include "framework/log/Log.h"
#include "slot_machine/bonus/ChooserUtils.h"
#include "slot_machine/machine/SlotMachineExtension.h"
#include "ui/flights/ResourcesAnimationManager.h"
#include "ui/sound/AudioPlayer.h"
#include "ui/texts/Number.h"

namespace themes::cabaret {

REGISTER(CabaretFeather)
REGISTER(CabaretFanSelectController)

void CabaretFeather::Open() { fan->Pick(*this); }

void CabaretFeather::ShowContent(const FeatherContent& content, bool isPicked) const {
  valueLabel->SetText(ui::Number(content.value));
  // Joins two words into the trigger name: a picked feather with free spins gets "OpenFreeSpins",
  // another one with coins "ShowCoins". The animator needs all four.
  animator->SetTrigger(std::string(isPicked ? "Open" : "Show") + (content.freespin ? "FreeSpins" : "Coins"));
}

std::shared_ptr<app::IAction> CabaretFanSelectController::CreateAction(
    engine::Ref<app::ISlotMachine> machine, std::vector<app::ItemLocation> peacocks, Parameters parameters) {
  return std::make_shared<app::CoroutineAction>([=, this] { return LetPick(machine, peacocks, parameters); },
                                                this);
}

engine::Task<> CabaretFanSelectController::LetPick(engine::Ref<app::ISlotMachine> machine,
                                                   std::vector<app::ItemLocation> peacocks,
                                                   Parameters parameters) {
  _parameters = std::move(parameters);
  // Cleared for each fan, or an earlier win would start free spins again after a pick that earns
  // none.
  _freeSpinsCount = 0;
  view->SetActive(true);
  loading->SetActive(false);
  for (const auto& feather : feathers) feather->Close();
  animator->SetTrigger("Open");
  std::vector<engine::Vector3> sources;
  for (const auto& cell : peacocks) {
    const auto icon = slot_machine::SlotMachineExtension::GetItem(*machine, cell);
    if (const auto peacock = icon->GameObject().Get<CabaretBigIcon3>())
      sources.push_back(peacock->PlaceOfSource());
    else
      framework::Log::Error("Icon on position {0} is not CabaretBigIcon3", cell.ToString());
  }
  Run(PlayOpenSound());
  Run(FlyOut(std::move(sources)));
  // Picks count from here on, even while later feathers are still flying out.
  _state = State::Waiting;
  // Has no time limit: the player may take as long as they like, and Ask must reach Opened for the
  // action to end.
  co_await engine::Until([this] { return _state == State::Opened; });
  co_await engine::Seconds(waitBeforeClose);
  _state = State::Closed;
  animator->SetTrigger("Close");
  for (const auto& feather : feathers) feather->Close();
  // Comes after the closing, so that the new spins do not begin under an open fan.
  if (_freeSpinsCount > 0) slotMachine->StartFreeSpins(_freeSpinsCount);
}

engine::Task<> CabaretFanSelectController::FlyOut(std::vector<engine::Vector3> sources) {
  co_await engine::Seconds(feathersSpawnDelay);
  for (size_t i = 0; i < feathers.size(); ++i) {
    auto& object = feathers[i]->Owner();
    // Read before the feather is moved to a peacock, since this is where its flight has to end.
    const auto place = object.transform.Position();
    feathers[i]->Show();
    // With no peacock found, the feathers simply appear in their places and can still be picked.
    if (!sources.empty()) {
      // Feathers take turns among the peacocks: with two of them, feathers 0, 2 and 4 leave the
      // first, 1 and 3 the second.
      const auto& from = sources[i % sources.size()];
      // Only x and y are the peacock's; the feather keeps its own depth.
      object.transform.SetWorldPosition({from.x, from.y, object.transform.WorldPosition().z});
      engine::Tween::Move(object, place, flyAnimLength).SetEase(feathersFlyingEase);
    }
    co_await engine::Seconds(delayBetweenFeathers);
  }
}

engine::Task<> CabaretFanSelectController::PlayOpenSound() {
  co_await engine::Seconds(openSoundDelay);
  ui::AudioPlayer::PlayOneShot(openSound);
}

void CabaretFanSelectController::Pick(CabaretFeather& feather) {
  // Drops clicks on a closed fan and further clicks while the server is being asked, so one fan
  // sends one choice.
  if (_state != State::Waiting) return;
  _state = State::Asking;
  loading->SetActive(true);
  Run(Ask(&feather));
}

// A pick that fails may have counted all the same: the profile, loaded anew, knows.
engine::Task<> CabaretFanSelectController::Ask(engine::Ref<CabaretFeather> feather) {
  // Turns the two callbacks of MakeChoice into something to wait for; the reply is empty after a
  // failure.
  const engine::Answer<framework::JsonObject> answer;
  _parameters->MakeChoice(choice, slotMachine->CurrentBetForLine(), answer.Success(), answer.Failure());
  const auto reply = co_await answer;
  loading->SetActive(false);
  if (!reply) framework::Log::Error("The fan stays closed: {0}", answer.Error());
  // Reads the reply without checking it, so it may run only when there is one; the order of the
  // condition below sees to that.
  const auto show = [&] {
    ShowPrizes(reply->GetObject("extra").GetObject("girl_3").GetObject("game"), *feather);
    _freeSpinsCount = reply->GetInt("freeSpinsEarned");
    slot_machine::ChooserUtils::ProcessQuest(slotMachine, *reply, _parameters);
  };
  if (!reply || !app::CommandReply::Succeeds(show, nullptr))
    slot_machine::ChooserUtils::LoadAnew(*slotMachine, answer.Error());
  // Set after a failure too, or LetPick would wait forever with the fan open.
  _state = State::Opened;
}

engine::Task<> CabaretFanSelectController::FlyCoins(engine::Ref<CabaretFeather> from,
                                                    std::function<void()> land) {
  co_await engine::Seconds(from->openCoinsAnimLength);
  ui::ResourcesAnimationManager::PlayAnimation(ui::ESlotResources::Money, from->Owner(), land);
}

void CabaretFanSelectController::ShowPrizes(const framework::JsonObject& game, CabaretFeather& picked) {
  const auto prize = game.GetObject("reward").ToObject<FeatherContent>();
  picked.ShowContent(prize, true);
  if (prize.freespin) {
    ui::AudioPlayer::PlayOneShot(freeSpinsFoundSound);
  } else {
    // ExpectMoney is called at once, before the coins start; what it returns is handed on as the
    // landing callback.
    Run(FlyCoins(&picked, app::ServiceProvider::userServices->ExpectMoney(prize.value)));
  }
  // The remaining prizes go to the other feathers in order. If feather 1 was picked, the first two
  // entries go to feathers 0 and 2. When the entries run out, the feathers left over show nothing.
  const auto others = game.GetArray("couldBe").AsObjects();
  auto other = others.begin();
  for (const auto& feather : feathers)
    if (feather.Get() != &picked && other != others.end())
      feather->ShowContent((*other++).ToObject<FeatherContent>(), false);
}

}  // namespace themes::cabaret
