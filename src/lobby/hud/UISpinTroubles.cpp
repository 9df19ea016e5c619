/*
 * Shows three notices about spins that don't happen. Lack of coins is checked on each spin and
 * when auto-spin ends, failures come from a screen-wide event, and the wait for the server is read
 * on every update.
 */
#include "UISpinTroubles.h"

#include "app/connection/CommandReply.h"
#include "app/features/FeatureManagersContainer.h"
#include "framework/texts/ToolkitTextLocalizeView.h"
#include "slot_machine/machine/SlotScreenEvents.h"

namespace lobby {

REGISTER(UISpinTroubles)

// It goes by itself; one that still lies there begins anew.
static void Show(engine::SceneObject& notice) {
  notice.SetActive(false);
  notice.SetActive(true);
}

void UISpinTroubles::Init(Presenter presenter) {
  BaseUIComponent::Init(std::move(presenter));
  _connections += _presenter->OnSpin.Connect([this] { WarnIfPoor(); });
  _connections += slot_machine::SlotScreenEvents::Current().SpinFailed.Connect(
      [this](const app::ISlotMachine& machine, const std::string& error) {
        // The event isn't bound to one machine, so those of others are dropped.
        if (&machine != _presenter->SlotMachine().Get()) return;
        // A lost answer falls back on a different text from a refused command.
        failure->SetText(app::CommandReply::Explain(
            error, app::CommandReply::IsAnswerLost(error) ? "answer_lost" : "command_error"));
        Show(*failure->Owner().Parent());
      });
}

void UISpinTroubles::WarnIfPoor() {
  const bool costs = _presenter->SlotMachine()->FreeSpinsLeft() <= 0;
  // Free spins need no coins, and a balance equal to the bet is still enough.
  if (!costs || _presenter->Money() >= _presenter->CurrentBet()) return;
  auto* gift = app::FindPresenter<TimeBonusPresenter>();
  WriteNoCoins(gift ? gift->GetState() : nullptr);
  Show(*noCoins);
  // The notice is up already with the plain text; the state, once it arrives, may change it to the
  // one about the gift.
  if (gift && !gift->GetState()) gift->RequestConfig(IfAlive(this, &UISpinTroubles::WriteNoCoins), nullptr);
}

// The gift in the lobby is the shortest way to more.
void UISpinTroubles::WriteNoCoins(const TimeBonusPresenter::State& gift) {
  // WarnIfPoor writes before it shows, so the notice may still be inactive here.
  const auto text = noCoins->Find<framework::ToolkitTextLocalizeView>(engine::SceneObject::Among::All);
  text->SetKey(gift && gift->TimeLeft() <= 0 ? "slot_no_coins_gift" : "slot_no_coins");
}

// Auto-spin ends when the coins do.
void UISpinTroubles::OnUpdate() {
  if (!_presenter || !_presenter->SlotMachine()) return;
  app::ISlotMachine& machine = *_presenter->SlotMachine();
  // True only on the update where auto-spin goes from on to off. A player who stops it with enough
  // coins gets no notice, as WarnIfPoor checks the balance again.
  if (std::exchange(_isAutoSpin, machine.IsAutoSpin()) && !machine.IsAutoSpin()) WarnIfPoor();
  trouble->SetEnabled(machine.ServerLock().IsLocked());
}

}  // namespace lobby
