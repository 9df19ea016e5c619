#pragma once

#include <cstdint>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>

#include "framework/json/Json.h"

namespace framework {

class ISequentalIdGenerator {
 public:
  virtual ~ISequentalIdGenerator() = default;
  virtual int64_t GetNextId() = 0;
};

// One command for the server, as it goes over the wire. The command carries the time at which it was made. An
// argument "sign" is a secret that both sides know: the server gets a proof in its place, which only holds
// with this time.
class Command : public JsonObject {
 public:
  // The arguments are a described record or a JSON object; without any, the server gets an empty one.
  explicit Command(std::string_view command, const Json& args = {});

  std::string Name() const { return GetString("cmd"); }
  int64_t Id() const { return GetInt64("id"); }
  std::string Time() const { return GetString("time"); }
  JsonObject Data() const { return GetObject("data"); }

  // Where commands made from now on get their ids from.
  static void SetupIdGenerator(std::shared_ptr<ISequentalIdGenerator> generator);
};

// The commands that travel in one request, in their order.
class CommandsPack : public JsonArray {
 public:
  CommandsPack() = default;
  CommandsPack(const Command& command) { Add(command); }
  CommandsPack(std::initializer_list<Command> commands);

  void Add(const Command& command) { JsonArray::Add(command); }
  CommandsPack Range(int startIndex, int count) const;  // the same commands, not copies
  void RemoveRange(int startIndex, int count);

  // The app's own files. A missing or unreadable file gives an empty pack.
  static CommandsPack Load(std::string_view file);
  bool Save(std::string_view file) const;
  static CommandsPack Read(std::string_view text);

 private:
  void CheckRange(int startIndex, int count) const;
};

}  // namespace framework
