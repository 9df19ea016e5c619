/*
 * Builds commands as JSON objects and packs as JSON arrays, so that both can be sent or saved as
 * they stand. A command is complete once constructed: it has drawn its id, noted its time and
 * replaced a secret by its proof. Packs come from commands or, through Load and Read, from saved
 * text, and Range and RemoveRange let a sender work through them piece by piece. Load and Save
 * report trouble to the log instead of throwing, while Read and the range checks throw.
 */
#include "Command.h"

#include "engine/World.h"
#include "engine/platform/Files.h"
#include "framework/log/Log.h"
#include "framework/values/DateTime.h"
#include "framework/values/Digest.h"
#include "framework/values/Errors.h"
#include "framework/values/StringConverter.h"

namespace framework {

namespace {

class DefaultSequentalIdGenerator : public ISequentalIdGenerator {
 public:
  // Raised before it is returned, so the first id is 1. A new generator counts from the start
  // again.
  int64_t GetNextId() override { return ++_id; }

 private:
  int64_t _id = 0;
};

struct Ids {
  std::shared_ptr<ISequentalIdGenerator> generator = std::make_shared<DefaultSequentalIdGenerator>();
};
const engine::PerWorld<Ids> ids;

}  // namespace

void Command::SetupIdGenerator(std::shared_ptr<ISequentalIdGenerator> generator) {
  if (!generator) throw ArgumentNullError("generator");
  ids->generator = std::move(generator);
}

static JsonObject CopyOf(const JsonObject& object) {
  JsonObject copy;
  for (const auto& [key, value] : object) copy.Add(key, value);
  return copy;
}

Command::Command(std::string_view command, const Json& args) {
  JsonObject data = args.IsNull() ? JsonObject() : FromObject(args);
  const std::string time = StringConverter::ServerDateToString(DateTime::Now());
  if (data.Contains("sign")) {
    data = CopyOf(data);  // the caller may use the arguments again
    // The digest covers the secret followed by the time, as in MD5("secret" + time). It must be
    // the same string that goes out as "time" below, or the server could not work out the same
    // proof.
    data.SetString("sign", Digest::MD5(data.GetString("sign") + time));
  }
  SetString("cmd", command);
  SetInt64("id", ids->generator->GetNextId());
  SetString("time", time);
  SetObject("data", data);
}

CommandsPack::CommandsPack(std::initializer_list<Command> commands) {
  for (const Command& command : commands) Add(command);
}

void CommandsPack::CheckRange(int startIndex, int count) const {
  if (startIndex < 0) throw OutOfRangeError(std::to_string(startIndex), "startIndex");
  if (startIndex > Count())
    throw OutOfRangeError(std::to_string(startIndex) + " > " + std::to_string(Count()), "startIndex");
  // Subtracting can't overflow where startIndex + count could: with 5 commands, start 3 and the
  // largest int, this compares with 2. The message adds in 64 bits for the same reason.
  if (count > Count() - startIndex)
    throw OutOfRangeError("startIndex + count = " + std::to_string(int64_t(startIndex) + count) + " > " +
                              std::to_string(Count()),
                          "count");
}

CommandsPack CommandsPack::Range(int startIndex, int count) const {
  CheckRange(startIndex, count);
  CommandsPack range;
  // The pack's own Add hides the base's and takes a Command, but the elements here are plain Json.
  for (int i = startIndex; i < startIndex + count; ++i) range.JsonArray::Add(GetAt(i));
  return range;
}

void CommandsPack::RemoveRange(int startIndex, int count) {
  CheckRange(startIndex, count);
  // Each removal moves the rest down, so the index stays: removing 2 from 1 on in [a b c d] takes
  // b, then c.
  for (int i = 0; i < count; ++i) RemoveAt(startIndex);
}

CommandsPack CommandsPack::Load(std::string_view file) {
  CommandsPack pack;
  try {
    if (const auto text = engine::Files::Read(file).value_or(""); !text.empty()) pack = Read(text);
  } catch (...) {  // reported later: the report is a command for the queue that may just be reading its file
    engine::World::Current().Post([error = std::current_exception()] { Log::WriteException(error); });
  }
  return pack;
}

CommandsPack CommandsPack::Read(std::string_view text) {
  const auto value = Json::Parse(text);
  if (!value || !value->AsArray()) throw FormatError("Not a list of commands");
  CommandsPack pack;
  // Elements that aren't objects are passed over without an error; only a text that is no list at
  // all throws.
  for (const Json& command : value->AsArray())
    if (command.AsObject()) pack.JsonArray::Add(command);
  return pack;
}

bool CommandsPack::Save(std::string_view file) const {
  try {
    engine::Files::WriteQuickly(file, ToString());
    return true;
  } catch (...) {
    Log::WriteException();
    return false;
  }
}

}  // namespace framework
