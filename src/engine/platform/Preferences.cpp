/*
 * Holds named values as text in memory and writes them to two files, each headed by a checksum
 * line. The map is filled once, when the store is made, from the main file or, if only the copy
 * passes its checksum, from the copy. Setting and deleting merely mark the map as unsaved; the
 * disk is written later, on a pause, on quitting or when asked. Numbers are parsed anew at each
 * reading.
 */
#include "Preferences.h"

#include <fmt/format.h>

#include <iomanip>
#include <map>
#include <sstream>

#include "Files.h"
#include "engine/Checksum.h"
#include "engine/Scalar.h"
#include "engine/World.h"

namespace engine {

namespace {

// The first line proves that the others are as they were written.
std::string WithProof(const std::string& lines) {
  // An empty name with sixteen hex digits, quoted like the other lines, so that Load can read it
  // as one of them and then drop it.
  return fmt::format("\"\" \"{:016x}\"\n", Checksum(lines)) + lines;
}
bool IsWhole(const std::optional<std::string>& text) {
  // Counts the characters of the proof with its line break. Without a line break, find gives npos,
  // and npos + 1 wraps to 0, so such a text is as little whole as a missing file.
  const size_t lines = text ? text->find('\n') + 1 : 0;
  return lines > 0 && *text == WithProof(text->substr(lines));
}

// Kept as texts: a line for each, its name and value in quotes. Who the player is stands here, too, so there
// is a second copy for the case that the disk damages the first.
class Store {
 public:
  Store() {
    const auto text = Files::Read(file), second = Files::Read(copy);
    // The main file is taken when it is whole, and also when neither is, to rescue what can be
    // read. If the copy is used, the store counts as unsaved, so the next Save writes the main
    // file anew.
    _isSaved = IsWhole(text) || !IsWhole(second);
    if (!_isSaved) _world.log.Write(Log::Level::Warning, "The preferences are damaged; their copy is used");
    Load(_isSaved ? text.value_or("") : *second);
  }

  const std::string* Find(std::string_view key) const {
    const auto found = _values.find(key);
    return found == _values.end() ? nullptr : &found->second;
  }
  void Set(std::string_view key, const Scalar& value) {
    std::string text = ToText(value);
    // An equal value leaves the flag alone, so setting it again costs no write.
    if (const std::string* old = Find(key); old && *old == text) return;
    _values[std::string(key)] = std::move(text);
    _isSaved = false;
  }
  void Delete(std::string_view key) {
    if (Find(key)) _values.erase(_values.find(key));
    _isSaved = false;
  }
  void DeleteAll() {
    _values.clear();
    _isSaved = false;
  }
  bool Save() {
    if (_isSaved || !_isKept) return true;
    std::ostringstream text;
    for (const auto& [key, value] : _values) text << std::quoted(key) << " " << std::quoted(value) << "\n";
    _world.Guard([&] {
      const std::string whole = WithProof(text.str());
      Files::Write(file, whole);
      // Stands between the two writes: if the first one throws, the store stays unsaved and the
      // old copy is untouched; if only the second does, the values are saved all the same.
      _isSaved = true;
      Files::WriteQuickly(copy, whole);
    });
    return _isSaved;
  }
  void StopSaving() {
    // Has to come first, since Save writes nothing once _isKept is false.
    Save();
    _isKept = false;
  }

 private:
  void Load(const std::string& content) {
    std::istringstream text(content);
    // Skipping blanks before the peek lets the last line break end the loop instead of counting as
    // damage. The quotes let names and values hold spaces and line breaks.
    for (std::string key, value; (text >> std::ws).peek() != EOF; _values[key] = value)
      if (!(text >> std::quoted(key) >> std::quoted(value)))
        return _world.log.Write(Log::Level::Error, "The preferences are damaged; some are lost");
    _values.erase("");  // the proof
  }

  static constexpr auto file = "preferences.txt", copy = "preferences.copy.txt";

  World& _world = World::Current();
  std::map<std::string, std::string, std::less<>> _values;
  bool _isSaved = true, _isKept = true;
  Connection _paused = _world.Paused.Connect([this](bool) { Save(); });
  Connection _quitting = _world.Quitting.Connect([this] { Save(); });
};

const PerWorld<Store> store;

}  // namespace

bool Preferences::Has(std::string_view key) { return store->Find(key); }

std::string Preferences::GetText(std::string_view key, std::string_view fallback) {
  const std::string* value = store->Find(key);
  return value ? *value : std::string(fallback);
}
int64_t Preferences::GetInteger(std::string_view key, int64_t fallback) {
  const std::string* value = store->Find(key);
  return value ? ToInteger(*value).value_or(fallback) : fallback;
}
double Preferences::GetFloat(std::string_view key, double fallback) {
  const std::string* value = store->Find(key);
  return value ? ToNumber(*value).value_or(fallback) : fallback;
}

void Preferences::SetText(std::string_view key, std::string_view value) {
  store->Set(key, std::string(value));
}
void Preferences::SetInteger(std::string_view key, int64_t value) { store->Set(key, value); }
void Preferences::SetFloat(std::string_view key, double value) { store->Set(key, value); }
void Preferences::Delete(std::string_view key) { store->Delete(key); }
void Preferences::DeleteAll() { store->DeleteAll(); }
bool Preferences::Save() { return store->Save(); }
void Preferences::StopSaving() { store->StopSaving(); }

}  // namespace engine
