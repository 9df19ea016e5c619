/*
 * Shows the phone's cards and keeps its small memory of keys and values. Show puts up one overlay
 * at a time, fills its PhoneCard and waits until that has an answer. Get and Set share a JSON
 * object, one for each world, which Set writes back to the file.
 */
#include "Phone.h"

#include "PhoneCard.h"
#include "engine/Finally.h"
#include "engine/World.h"
#include "engine/platform/Files.h"
#include "engine/platform/Http.h"
#include "ui/screen/Overlay.h"

namespace game {

using namespace engine;

static const PerWorld<Ref<SceneObject>> shown;

Task<std::string> Phone::Show(Card card) {
  // Later callers wait here until the card before them is destroyed, so two never lie on each
  // other.
  co_await Until([] { return !*shown; });
  const Ref<SceneObject> screen = ui::MakeOverlay("phone");
  if (!screen) co_return "";
  *shown = screen;
  const Finally close([screen] {
    if (screen) screen->Destroy();
  });
  const auto sheet = screen->Find<PhoneCard>(SceneObject::Among::All);
  sheet->Fill(card);

  const bool pauses = card.pausesGame;
  if (pauses) World::Current().Pause(true);
  // Declared after `close` and so destroyed before it: the game goes on first, then the card goes
  // away. Both also run when the waiting task is dropped.
  const Finally resume([pauses] {
    if (pauses) World::Current().Pause(false);
  });
  // A sheet that is gone counts as done, with "" as its answer.
  co_await Until([sheet] { return !sheet || sheet->IsDone(); });
  co_return sheet ? sheet->Answer() : "";
}

constexpr std::string_view file = "phone.json";

// A phone that has lost its memory begins with a new one.
static framework::JsonObject ReadMemory() {
  const auto stored = framework::Json::Parse(Files::Read(file).value_or(""));
  return stored && stored->AsObject() ? stored->AsObject() : framework::JsonObject();
}

namespace {

// Read at the first use.
struct Memory {
  framework::JsonObject values = ReadMemory();
};

}  // namespace

static const PerWorld<Memory> memory;

std::string Phone::Get(const std::string& key, const std::string& otherwise) {
  return memory->values.GetString(key, otherwise);
}

void Phone::Set(const std::string& key, const std::string& value) {
  memory->values.SetString(key, value);
  Files::Write(file, memory->values.ToString());
}

PlayScript::Word Phone::Word() {
  return [](PlayScript::Arguments words) static->Task<> {
    Set(words.at(0), words.at(1));
    co_return;
  };
}

Task<framework::Json> Phone::AskServer(std::string server, std::string path, std::string body) {
  HttpRequest request{.address = server + "/phone/" + path, .timeLimit = 15};
  if (!body.empty()) request.body = body;
  const HttpReply reply = co_await Http::Send(request);
  // A bad status and a body that isn't JSON both end as null.
  co_return reply.IsGood() ? framework::Json::Parse(reply.body).value_or(framework::Json())
                           : framework::Json();
}

}  // namespace game
