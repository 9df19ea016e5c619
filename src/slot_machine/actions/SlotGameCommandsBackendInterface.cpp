/*
 * Sends the configuration, spin and choose commands of a slot and turns the replies into results,
 * while it keeps the quest being played up to date. A configuration request settles _quest, on
 * which the later commands build. Spins and choices advance _turns, by which a configuration reply
 * that play has overtaken is recognised and dropped. CacheSlotConfig can ask for a configuration
 * ahead, and Send then serves the matching request from it. When replies stop mentioning a quest
 * that the server used to report, the readers raise OnLateChange on the connection.
 */
#include "SlotGameCommandsBackendInterface.h"

#include "AlternativeBetsController.h"
#include "SlotGameContext.h"
#include "app/connection/CommandReply.h"
#include "app/services/ISlotGameInterface.h"
#include "app/services/Projects.h"
#include "engine/World.h"
#include "framework/log/Log.h"
#include "framework/values/Errors.h"

namespace slot_machine {

using engine::IfAlive;
using framework::JsonObject;
namespace CommandReply = app::CommandReply;

static const app::SharedCommands<app::ISlotGameCommands> slotGameCommands(
    [](app::IServerConnection& connection) {
      return std::make_shared<SlotGameCommandsBackendInterface>(connection,
                                                                std::make_shared<SlotGameContext>());
    });

SlotGameCommandsBackendInterface::SlotGameCommandsBackendInterface(app::IServerConnection& serverConnection,
                                                                   std::shared_ptr<ISlotGameContext> context)
    : _serverConnection(serverConnection), _context(std::move(context)) {}

// Takes the quest as an argument because a spin's progress belongs to the quest it was played for,
// which may no longer be _quest.
static void ApplyProgress(app::ISlotXQuest* quest, const JsonObject& reply) {
  if (!quest) return;
  if (const auto progress = reply.GetObject("questProgress")) quest->ApplyProgress(progress);
}
void SlotGameCommandsBackendInterface::ParseAndApplyQuestProgressIfNeeded(const JsonObject& reply) {
  ApplyProgress(_quest.get(), reply);
}

// --- Sending

// The sibling games' commands always name a quest, and for one that is finished there are only spins left.
void SlotGameCommandsBackendInterface::Send(std::string_view deed, JsonObject data, Ok ok, Fail fail) {
  const bool isSibling = app::CurrentProject() != app::ProjectType::VelmoraSlots;
  // Take a finished quest with the id 7: a sibling sends 7 with "spin" but 0 with "choose", while
  // the other project sends 7 with both. Without a quest the sibling sends 0 and the other leaves
  // quest_id out.
  const bool isPlayed = _quest && (!isSibling || deed == "spin" || !_quest->IsFinished());
  if (isPlayed || isSibling) data.Set("quest_id", isPlayed ? _quest->Id() : 0);
  const app::CommandName command(app::SlotCommand(deed), deed != "configuration");
  const std::function<void()> send =
      IfAlive(this, [=, this] { CommandReply::Send(_serverConnection, command, data, ok, fail); });
  // Any configuration request uses up the one asked ahead, even if it doesn't match and is sent
  // normally. If the matching reply is there, ok runs before Send returns; if it is still on its
  // way, the callbacks are attached to it, and a failure then leads to a normal request.
  const auto ahead = deed == "configuration" ? std::exchange(_askedAhead, nullptr) : nullptr;
  if (!ahead || ahead->hasFailed || ahead->arguments != data.ToString()) return send();
  if (ahead->reply) return ok(ahead->reply);
  ahead->onReply = ok;
  ahead->onFailure = send;
}

// It serves one question, and only the very same one.
void SlotGameCommandsBackendInterface::CacheSlotConfig(const std::string& slot,
                                                       const app::ISlotXQuest& quest) {
  // The members stand in the order in which CallSlotConfiguration and Send add them, since Send
  // compares the two as text.
  const JsonObject data{{"slot", slot}, {"initialRequest", true}, {"quest_id", quest.Id()}};
  const auto ahead = _askedAhead = std::make_shared<AskedAhead>(data.ToString());
  // Holds the record and not this, so the reply still finds its way after Send has taken the
  // record out of _askedAhead.
  const Ok ok = [ahead](const JsonObject& reply) {
    ahead->reply = reply;
    engine::Fire(ahead->onReply, reply);
  };
  const Fail fail = [ahead](const JsonObject&) {
    ahead->hasFailed = true;
    engine::Fire(ahead->onFailure);
  };
  CommandReply::Send(_serverConnection, app::SlotCommand("configuration"), data, ok, fail);
}

void SlotGameCommandsBackendInterface::CallSlotConfiguration(const std::string& slot,
                                                             std::shared_ptr<app::ISlotXQuest> quest,
                                                             bool initialRequest, Ok ok, Fail fail) {
  // A quest with the id 0 or a finished one counts as none. On a first request the context's own
  // choice then stays and is picked up below.
  if (quest && (quest->Id() == 0 || quest->IsFinished())) quest = nullptr;
  // Whether it is played for a quest was chosen when the slot began.
  if (quest || (!initialRequest && !_context->CurrentQuest())) _context->SetupQuest(quest);
  // The choice may take a while, so the object may be gone by then, and the current quest is read
  // only inside.
  _context->OnceQuestIsChosen(IfAlive(this, [=, this] {
    _quest = quest ? quest : _context->CurrentQuest();
    // The answer may come when the player has gone to another slot, whose quest it would change, or has
    // played on: it would take the quest back to where it was.
    const Ok unlessOld = [this, played = _quest, turns = _turns, ok](const JsonObject& reply) {
      // If this was asked at turn 4 and a spin has made it 5, the reply is dropped, and neither ok
      // nor fail is called. Quests are compared by pointer, not by id.
      if (played == _quest && turns == _turns) ok(reply);
    };
    Send("configuration", {{"slot", slot}, {"initialRequest", initialRequest}}, IfAlive(this, unlessOld),
         fail);
  }));
}

void SlotGameCommandsBackendInterface::CallSlotSpin(const Spin& spin, Ok ok, Fail fail) {
  // Counted before sending, so configurations asked for earlier are out of date from here on, even
  // if the spin fails.
  ++_turns;
  Send("spin",
       {{"slot", spin.slot},
        {"bet", spin.bet},
        {"choose_bet", spin.userChangeBet},
        {"auto_spin", spin.autoSpin},
        {"token", spin.token.empty() ? framework::Json() : framework::Json(spin.token)},
        {"extra", spin.extra}},
       std::move(ok), std::move(fail));
}

void SlotGameCommandsBackendInterface::CallSlotChoose(const Choice& choice, Ok ok, Fail fail) {
  ++_turns;
  Send("choose",
       {{"slot", choice.slotName}, {"key", choice.keyName}, {"value", choice.value}, {"token", choice.token}},
       std::move(ok), std::move(fail));
}

void SlotGameCommandsBackendInterface::GetSlotConfiguration(const std::string& slot,
                                                            std::shared_ptr<app::ISlotXQuest> quest,
                                                            bool initialRequest, OnConfiguration onSuccess,
                                                            OnError onError) {
  framework::Log::Trace("[Game] GetSlotConfiguration");
  using Result = std::shared_ptr<app::SlotConfigurationResult>;
  // Stays empty without onSuccess: binding an empty function would give one that looks set and
  // throws when called.
  std::function<void(Result)> deliver;
  if (onSuccess) deliver = std::bind_front(std::move(onSuccess), initialRequest);
  const auto read = [this](const JsonObject& reply) { return ParseSlotConfigurationResult(reply); };
  CallSlotConfiguration(slot, std::move(quest), initialRequest,
                        IfAlive(this, CommandReply::Success(read, deliver, onError)),
                        CommandReply::Failure(onError));
}

void SlotGameCommandsBackendInterface::SlotMakeSpin(const Spin& spin, OnSpin onSuccess, OnError onError) {
  // Keeps the quest of the moment of sending, so the reply is credited to it even if another has
  // been chosen meanwhile.
  const auto read = [this, played = _quest](const JsonObject& reply) {
    return ParseSlotSpinResponce(reply, played);
  };
  const Ok onReply = [this,
                      deliver = CommandReply::Success(read, onSuccess, onError)](const JsonObject& reply) {
    // Guarded, so that an error in the tutorial event doesn't keep the spin's reply from being
    // delivered.
    engine::World::Current().Guard([this] { OnSlotSpin(); });
    deliver(reply);
  };
  CallSlotSpin(spin, IfAlive(this, onReply), CommandReply::Failure(onError));
}

void SlotGameCommandsBackendInterface::SlotChoose(const Choice& choice, OnChoice onSuccess, OnError onError) {
  CallSlotChoose(choice, std::move(onSuccess), CommandReply::Failure(std::move(onError)));
}

// The player's very first spin.
void SlotGameCommandsBackendInterface::OnSlotSpin() {
  // An unset value doesn't equal any string, so nothing is fired before the profile is known.
  if (_context->LastPlayedSlot() == "") _context->FireFirstTutorialCompleteEvent();
}

// --- Reading

std::shared_ptr<app::SlotConfigurationResult> SlotGameCommandsBackendInterface::ParseSlotConfigurationResult(
    const JsonObject& reply) {
  const auto quest = reply.GetObject("quest");
  if (quest) {
    if (!_quest) throw framework::InvalidOperationError("Quest null in ParseSlotConfigurationResult");
    _quest->ApplyQuest(quest);
    // From now on a reply without a quest means that the quest is lost, not merely that the server
    // is silent about it.
    _tellsOfQuests = true;
  }
  // It has ended elsewhere. One that no rules were for before may have ended on the way here: all is asked
  // anew, and then the slot leads its player back.
  const bool isLost = !quest && _quest && _tellsOfQuests;
  // Known means that the configuration before this one was for the same quest. If a lost quest is
  // new here, OnLateChange is raised and the result still names it; if the next reply lacks it
  // too, it is known, and currentQuest becomes null.
  const bool isKnown = std::exchange(_lastQuest, _quest) == _quest;
  if (isLost && !isKnown) engine::World::Current().Raise(_serverConnection.OnLateChange);
  const auto state = reply.GetObject("state");
  auto result = std::make_shared<app::SlotConfigurationResult>();
  result->token = reply.GetString("token");
  result->configuration = ReadConfiguration(reply.GetObject("configuration"));
  result->state = std::make_shared<const app::SlotState>(state);
  result->choices = std::make_shared<const app::SlotSpinChoice>(state.GetObject("choices"));
  result->currentQuest = isLost && isKnown ? nullptr : _quest;
  return result;
}

std::shared_ptr<app::SlotConfiguration> SlotGameCommandsBackendInterface::ReadConfiguration(
    const JsonObject& data) const {
  auto configuration = std::make_shared<app::SlotConfiguration>(data);
  if (!_quest) configuration->alternativeBets = std::make_shared<AlternativeBetsController>(_context);

  const auto& slot = configuration->slotName;
  // The records must be updated before the lookup below, which may depend on them. The event's
  // jackpots are used only where the slot has none of its own.
  for (const JsonObject& jackpot : data.GetArray("jackpotConfiguration", {}).AsObjects())
    _context->UpdateJackpotData(jackpot);
  if (const auto jackpot = _context->GetJackpot(slot))
    configuration->jackpotData = {jackpot};
  else
    configuration->jackpotData = _context->GetEventJackpots(slot);
  return configuration;
}

std::shared_ptr<const app::SlotSpinResponse> SlotGameCommandsBackendInterface::ParseSlotSpinResponce(
    const JsonObject& reply, const std::shared_ptr<app::ISlotXQuest>& quest) {
  ApplyProgress(quest.get(), reply);
  // The quest has ended elsewhere, and this spin has counted for nothing. The next one mustn't. Where it goes
  // on, the server just has nothing to tell, and isn't asked again.
  const bool isDoubtful =
      _tellsOfQuests && quest && !quest->IsFinished() && !reply.GetObject("questProgress");
  // The first doubtful spin of a quest stores it in _doubted and raises the event; a second one
  // finds it there and stays quiet. Replies that aren't doubtful leave _doubted as it is.
  if (isDoubtful && std::exchange(_doubted, quest) != quest)
    engine::World::Current().Raise(_serverConnection.OnLateChange);
  return std::make_shared<const app::SlotSpinResponse>(reply);
}

}  // namespace slot_machine
