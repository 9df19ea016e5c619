/*
 * Leads a player who can't pay for a spin through a fixed chain of offers. The constructor
 * registers them with the not-enough-money service, and HandleNoMoney gives that service a
 * context, a test for stopping early and a final callback. An offer receives a Next and calls it
 * when it is done; the wrapper around it then waits for the thanks window before control goes on.
 * The context is shared by the offers of a run and carries the finished flag and the way to the
 * lobby.
 */
#include "NoMoneyHandler.h"

#include "INoMoneyOffers.h"
#include "app/player/User.h"
#include "app/rewards/GetWofConfigurationCommand.h"
#include "app/rewards/SlotHourlyBonusCommand.h"
#include "app/services/Projects.h"
#include "engine/World.h"
#include "engine/touch/TouchItem.h"
#include "framework/frame/CoroutineHelper.h"
#include "framework/scene/LoadScene.h"
#include "framework/values/Errors.h"
#include "ui/windows/WindowManager.h"

namespace slot_machine {

using app::ProjectType;
using Context = app::INotEnoughMoneyHandler::Context;
using Next = std::function<void()>;
using Services = NoMoneyHandler::Services;

static constexpr auto hadNoMoney = "HadNoMoney";  // a fact that the server keeps about the player

// Coins that the player has just bought come with the thanks.
static engine::Task<> GoOnAfterThanks(Next next) {
  constexpr auto thanks = ui::WindowType::ThanksWindow;
  const ui::WindowManager& windows = ui::WindowManager::Current();
  // A thanks window that is still to open counts as well; otherwise the next offer could slip in
  // between a purchase and its thanks.
  co_await engine::Until(
      [&windows] { return !windows.IsWindowOpened(thanks) && !windows.WillOpenWindow(thanks); });
  engine::Fire(next);
}

static std::string ActiveScene() { return engine::World::Current().scenes.Active().name; }

namespace {

class NoMoneyContext : public app::INotEnoughMoneyHandlerContext {
 public:
  NoMoneyContext(engine::Ref<app::ISlotMachine> machine, std::function<bool()> cantSpin)
      : _machine(std::move(machine)), _cantSpin(std::move(cantSpin)) {}

  app::ISlotMachine& Machine() override { return *_machine; }
  void FinishProcessing() override { _isFinished = true; }
  void FinishProcessingAnGoToLobby() override {
    // The flag comes first, so the chain stops even when no way to the lobby is found or leaving
    // is not allowed.
    _isFinished = true;
    TryExitToLobby();
  }
  // The machine is tested before _cantSpin, so the callback isn't asked any more once the machine
  // is gone.
  bool ShouldInterruptProcess() const { return _isFinished || !_machine || !_cantSpin(); }

 private:
  // Nobody is taken away from a quest or an ad, and a player who has left the slot is elsewhere already.
  void TryExitToLobby() {
    if (!_machine) return;
    // A quest holds the player back only in this one project, an open ad in any.
    const bool isInQuest = app::CurrentProject() == ProjectType::VelmoraSlots && _machine->CurrentQuest();
    if (isInQuest || INoMoneyOffers::Current().IsVideoAdOpen()) return;
    // Uses the first tagged button that has a TouchItem, and returns even if that one has no
    // loader, so at most one load is started.
    for (engine::SceneObject* button : engine::World::Current().Root().FindTagged("LobbyButton")) {
      if (!button->Get<engine::TouchItem>()) continue;
      if (const auto loader = button->Get<framework::SceneLoaderComponent>()) loader->StartLoadScene();
      return;
    }
  }

  engine::Ref<app::ISlotMachine> _machine;
  std::function<bool()> _cantSpin;
  bool _isFinished = false;
};

// Makes a handler for the service out of two plain functions. They keep no state of their own and
// get what they need as arguments, so the same step can be registered twice with different
// conditions, as ShowBank is.
class NoMoneyHandlerWithCondition : public app::INotEnoughMoneyHandler {
 public:
  using Condition = bool (*)(const Services& services);
  using Step = void (*)(const Services& services, const Context& context, Next next);

  NoMoneyHandlerWithCondition(Services services, Condition canHandleNow, Step tryHandle)
      : _services(std::move(services)), _canHandleNow(canHandleNow), _tryHandle(tryHandle) {}
  bool CanHandleNow(const Context&) override { return _canHandleNow(_services); }
  // An offer that fails is passed over: the player's spin waits for the end.
  void TryHandle(const Context& context, Next next) override {
    // goOn takes the Next out of this shared place, so it is passed on only once, even if an offer
    // calls back and then throws.
    const auto waiting = std::make_shared<Next>(std::move(next));
    const Next goOn = [waiting] {
      framework::CoroutineHelper::Start(GoOnAfterThanks(std::exchange(*waiting, nullptr)));
    };
    try {
      // Only errors thrown before the step returns are caught here. A step that answers later has
      // to call next from its own error callback.
      _tryHandle(_services, context, goOn);
    } catch (...) {
      engine::World::Current().ReportError();
      goOn();
    }
  }

 private:
  const Services _services;
  const Condition _canHandleNow;
  const Step _tryHandle;
};

}  // namespace

// --- When

static bool Always(const Services&) { return true; }
// The key counts by being there, whatever its value. It is written when a run ends, so both
// ShowBank entries of a first run see the same answer: the bank comes before the promo then, and
// after it in later runs.
static bool IsFirstTime(const Services& services) {
  return !services.preferences->AllValues().contains(hadNoMoney);
}
static bool IsLaterTime(const Services& services) { return !IsFirstTime(services); }
template <ProjectType type>
static bool Is(const Services&) {
  return app::CurrentProject() == type;
}

// --- What

static engine::Task<> Wait(double seconds, Next next) {
  co_await engine::Seconds(seconds);
  next();
}

// The display has just said why there is no spin.
static void LetThemRead(const Services&, const Context&, Next next) {
  constexpr double secondsToRead = 1.5;
  framework::CoroutineHelper::Start(Wait(secondsToRead, std::move(next)));
}

static void TryOpenPiggyBank(const Services&, const Context&, Next next) {
  INoMoneyOffers::Current().TryOpenPiggyBank(std::move(next));
}

static void ShowBank(const Services&, const Context&, Next next) {
  // In a scene named "Slot" the source is "bank.Slot.no_money".
  INoMoneyOffers::Current().ShowBank("bank." + ActiveScene() + ".no_money", std::move(next));
}

static void ShowNoCoinsPromo(const Services&, const Context&, Next next) {
  // When no promo is shown, the chain goes on from here. Otherwise it waits for the second
  // callback, which goes on whatever the result is.
  const auto onFinish = [next](bool isShown) {
    if (!isShown) next();
  };
  app::User::GetPromos("no_coins", ActiveScene(), onFinish, [next](bool) { next(); });
}

static void PromoteEmail(const Services&, const Context&, Next next) {
  INoMoneyOffers::Current().PromoteEmail(std::move(next));
}
static void PromoteGameId(const Services&, const Context&, Next next) {
  INoMoneyOffers::Current().PromoteGameId(std::move(next));
}

// Calls next in both cases: the service has to get control back to end the run, and its stop test
// then finds the finished flag.
static void GoToLobbyIf(bool somethingWaits, const Context& context, const Next& next) {
  if (somethingWaits) context->FinishProcessingAnGoToLobby();
  next();
}

static void CheckAchievements(const Services&, const Context& context, Next next) {
  INoMoneyOffers::Current().AskForAchievements([=](int count) { GoToLobbyIf(count > 0, context, next); });
}

static void CheckTimeBonus(const Services& services, const Context& context, Next next) {
  // The bonus is ready at zero seconds left or fewer; with one second left the chain goes on. A
  // failed request counts as no bonus, so that the player isn't stuck.
  app::SlotHourlyBonusCommand(*services.connection)
      .GetInfo([=](const auto& bonus) { GoToLobbyIf(bonus->TimeLeft() <= 0, context, next); },
               [next](const std::string&) { next(); });
}

static void CheckWof(const Services& services, const Context& context, Next next) {
  const auto onWheel = [=](const std::shared_ptr<app::IWOFConfiguration>& wheel) {
    // Paid spins count even while the wheel is not available: false with two paid spins still
    // leads to the lobby.
    GoToLobbyIf(wheel->isAvailable || wheel->paidSpinsCount > 0, context, next);
  };
  app::GetWofConfigurationCommand(*services.connection)
      .GetWOFConfiguration(&app::IPurchases::Current(), onWheel, [next](const std::string&) { next(); });
}

static void CheckSiblingWof(const Services&, const Context& context, Next next) {
  INoMoneyOffers::Current().AskForSiblingWheel([=](bool hasSpin) { GoToLobbyIf(hasSpin, context, next); });
}

static void CheckAdStatus(const Services&, const Context& context, Next next) {
  // Nobody waits for the ad to end: next is called while it may still be playing, and the flag
  // ends the run.
  if (INoMoneyOffers::Current().TryShowVideoAd("no_money")) context->FinishProcessing();
  next();
}

// --- In this order

NoMoneyHandler::NoMoneyHandler(Services services) : _services(std::move(services)) {
  struct Offer {
    NoMoneyHandlerWithCondition::Condition canHandleNow;
    NoMoneyHandlerWithCondition::Step tryHandle;
  };
  using enum ProjectType;
  // The place in this table is the priority, from 0 for LetThemRead to 12 for CheckAdStatus, so
  // moving a row changes what the player sees first. The checks that lead to the lobby come after
  // the offers, and a hit there skips the rows below it.
  const Offer offers[] = {
      {Always, LetThemRead},
      {Always, TryOpenPiggyBank},
      {IsFirstTime, ShowBank},
      {Always, ShowNoCoinsPromo},
      {IsLaterTime, ShowBank},
      {Always, PromoteEmail},
      {Always, PromoteGameId},
      {Is<VelmoraSlots>, CheckAchievements},
      {Is<VelmoraSlots>, CheckTimeBonus},
      {[](const Services& s) { return Is<DuskwaterSlots>(s) && IsFirstTime(s); }, CheckSiblingWof},
      {Is<VelmoraSlots>, CheckWof},
      {Is<CobbletonSlots>, CheckSiblingWof},
      {Always, CheckAdStatus}};
  int priority = 0;
  for (const Offer& offer : offers)
    _services.notEnoughMoney->RegisterHandler(
        std::make_shared<NoMoneyHandlerWithCondition>(_services, offer.canHandleNow, offer.tryHandle),
        priority++);
}

static const engine::PerWorld<std::unique_ptr<NoMoneyHandler>> current;

// A reset makes the services anew.
NoMoneyHandler& NoMoneyHandler::Current() {
  const engine::Ref<app::INotEnoughMoneyService> service = &*app::ServiceProvider::notEnoughMoneyService;
  // The handlers are registered with one particular service. After a reset the new service has
  // none, so a handler made for the old one must be replaced.
  if (!*current || (*current)->_services.notEnoughMoney != service) {
    *current = std::make_unique<NoMoneyHandler>(Services{service, &*app::ServiceProvider::serverConnection,
                                                         &*app::ServiceProvider::serverKeyValueStorage});
  }
  return **current;
}

void NoMoneyHandler::HandleNoMoney(engine::Ref<app::ISlotMachine> machine, std::function<bool()> cantSpin,
                                   std::function<void()> onComplete) {
  if (!machine) throw framework::ArgumentNullError("machine");
  if (!cantSpin) throw framework::ArgumentNullError("cantSpin");
  if (!onComplete) throw framework::ArgumentNullError("onComplete");
  const auto context = std::make_shared<NoMoneyContext>(std::move(machine), std::move(cantSpin));
  // The lambdas own the context and a copy of the preferences and don't use this object, so a run
  // can outlive a handler that Current() replaces.
  _services.notEnoughMoney->HandleNoMoney(
      context, [context] { return context->ShouldInterruptProcess(); },
      [preferences = _services.preferences, onComplete] {
        // Guarded so that a failure to save the fact doesn't keep onComplete from being called.
        engine::World::Current().Guard([&] { preferences->SetValue(hadNoMoney, "true"); });
        onComplete();
      });
}

}  // namespace slot_machine
