// Plays for hours without ending the game, round after round: some slots by AUTO, all windows, the lobby, six
// hours in the background, all events beginning anew. Once the first rounds have loaded whatever there is,
// the game may need no more memory from round to round:
//
//   build/play/long_play [--project NAME] [--window] [ROUNDS [SLOT...]]
//
// With a window it also draws and sounds, in real time but for the game's own clock, which goes ten times as
// fast. It prints a line for each round. What it measures is counted, not timed, so a busy machine changes
// nothing.
#include <malloc.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <set>
#include <stdexcept>

#include "CloseAll.h"
#include "Scripts.h"
#include "Slots.h"
#include "events/kit/TimedEvent.h"
#include "game/FreshFolder.h"
#include "game/Showcase.h"

#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#endif

using namespace engine;
using Arguments = PlayScript::Arguments;
using slot_machine::SlotMachineDriver;
using ui::WindowManager;

namespace {

// What the game has taken and not given back.
size_t HeapInUse() {
#if __has_feature(address_sanitizer)
  return __sanitizer_get_current_allocated_bytes();
#else
  const auto heap = mallinfo2();
  return heap.uordblks + heap.hblkhd;
#endif
}

long Resident() {
  long all = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> all >> resident;
  return resident * sysconf(_SC_PAGESIZE) / 1'000'000;
}

size_t SizeOf(const std::string& folder) {
  size_t size = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
    if (file.is_regular_file()) size += file.file_size();
  return size;
}

struct Round {
  size_t heap, components, files;
  uint64_t requests;
};
std::vector<Round> rounds;
std::string folder;
uint64_t requests = 0;
double speed = 1;  // of the game's clock
play::CommandListener listener;

template <class Condition>
Task<> WaitFor(std::string what, Condition condition) {
  const FrameTime& now = World::Current().Now();
  for (const double end = now.game + 300; !condition(); co_await NextFrame())
    if (now.game > end) throw std::runtime_error(what);
}

Task<> Go(Arguments scene) {
  World::Current().timeScale = speed;
  const std::string name = scene.at(0) == "Lobby" ? app::LobbyOf(app::CurrentProject()).name : scene[0];
  co_await WaitFor("Nothing can be left", [] { return WindowManager::Current().CanOpenWindows(); });
  co_await play::CloseAll();
  play::LoadScene(scene[0]);
  co_await WaitFor(name + " doesn't open", [name] {
    return World::Current().scenes.Active().name == name && WindowManager::Current().CanOpenWindows();
  });
  co_await Seconds(3);  // events may open their windows with a new scene
  co_await play::CloseAll();
}

// AUTO for so many seconds, whatever comes between.
Task<> Spin(Arguments seconds) {
  World& world = World::Current();
  const double end = world.Now().game + std::stod(seconds.at(0));
  int calmFrames = 0;
  while (world.Now().game < end || calmFrames < 120) {
    if (world.Now().game > end + 600) throw std::runtime_error("The slot can't be played");
    const auto machine = world.Root().Find<SlotMachineDriver>();
    if (!machine) co_return;  // an event's scene has opened by itself
    if (!machine->IsAutoSpin()) {
      calmFrames = play::PlayOn() ? calmFrames + 1 : 0;
      if (calmFrames > 0 && world.Now().game < end) machine->Spin(true);
    } else if (world.Now().game >= end) {
      machine->Stop();
    } else if (WindowManager::Current().IsAnyWindowOpened()) {
      play::PlayOn();
    }
    co_await NextFrame();
  }
}

// Where one leads elsewhere, the rest waits for the next round.
Task<> OpenWindows(Arguments) {
  for (const ui::WindowClass& window : ui::WindowClasses()) {
    if (!app::IsInProject(window.where)) continue;
    co_await game::StartEventOf(window, game::BackendWord(play::server->Url()));
    World::Current().Guard(window.show);
    co_await Seconds(1);
    co_await play::CloseAll();
    if (!World::Current().Root().Find<SlotMachineDriver>()) co_return;
  }
}

Task<> Count(Arguments) {
  World& world = World::Current();
  listener.onSent = [](const std::string&) { ++requests; };
  listener.Join();
  const std::clock_t before = std::clock();
  const uint64_t frame = world.Now().frame;
  co_await Seconds(60);
  const double work = double(std::clock() - before) / CLOCKS_PER_SEC / double(world.Now().frame - frame);
  size_t components = 0;
  for (SceneObject* root : {&world.Root(), &world.Templates()})
    components += root->FindAll<Component>(SceneObject::Among::All).size();
  rounds.push_back({HeapInUse(), components, SizeOf(folder), std::exchange(requests, 0)});
  const Round& now = rounds.back();
  std::printf(
      "%3zu  %7.2f h  %8.3f MB  %zu components  %zu KB of files  %lu requests  %.3f ms a frame  %ld MB "
      "resident\n",
      rounds.size(), world.Now().real / 3600, double(now.heap) / 1e6, now.components, now.files / 1000,
      now.requests, work * 1000, Resident());
  std::fflush(stdout);
}

std::string WriteScript(int count, const Arguments& slots) {
  std::set<std::string> events{"holiday"};
  for (const ui::WindowClass& window : ui::WindowClasses())
    if (!window.eventSwitch.empty()) events.insert(window.eventSwitch);
  std::string script = "allow /./\nbackend set exp 300000000\nrestart\n";
  for (int i = 0; i < count; ++i) {
    script += "backend set money 100000000\n";
    for (const std::string& event : events) script += "backend set events." + event + " 86400\n";
    for (const std::string& slot : slots) script += "go " + slot + "\nspin 120\n";
    script += "windows\ngo Lobby\npause 21600\n";
    for (const std::string& event : events) script += "backend set events." + event + " 0\n";
    script += "go Lobby\ncount\n";
  }
  return script;
}

// From round to round, once the first two have loaded most of what there is. A round may still be the first to show
// the heroes of one slot or another, whose pictures then stay.
std::string FindGrowth() {
  constexpr size_t mostHeap = 800'000, mostComponents = 100;  // a round
  const Round &first = rounds.at(1), &last = rounds.back();
  const size_t passed = rounds.size() - 2;
  if (last.heap > first.heap + passed * mostHeap) return "The heap grows";
  if (last.components > first.components + passed * mostComponents) return "Components stay behind";
  return "";
}

}  // namespace

int main(int count, char** arguments) {
  Arguments words(arguments + 1, arguments + count);
  const auto take = [&](size_t many) { words.erase(words.begin(), words.begin() + ptrdiff_t(many)); };
  std::string project = "velmora";
  if (words.size() > 1 && words[0] == "--project") {
    project = words[1];
    take(2);
  }
  const bool hasWindow = !words.empty() && words[0] == "--window";
  if (hasWindow) {
    speed = 10;
    take(1);
  }
  const int howMany = words.empty() ? 6 : std::stoi(words[0]);
  if (!words.empty()) take(1);
  if (words.empty()) words = {"Starter", "Indians"};
  if (words[0] == "all") words = play::FindSlots();
  const game::FreshFolder fresh;
  folder = fresh.path;
  std::string error =
      play::Play(WriteScript(howMany, words), project, folder,
                 {{"go", Go}, {"spin", Spin}, {"windows", OpenWindows}, {"count", Count}}, 1, !hasWindow);
  if (error.empty() && rounds.size() > 2) error = FindGrowth();
  if (!error.empty()) std::fprintf(stderr, "%s\n", error.c_str());
  return error.empty() ? 0 : 1;
}
