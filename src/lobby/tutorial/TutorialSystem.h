#pragma once

#include <set>
#include <string>
#include <string_view>

#include "Tutor.h"
#include "Tutorial.h"
#include "app/services/ServiceProvider.h"

namespace lobby {

// Plays the game's tutorials, one at a time, each when it can start. The server remembers which have played.
class TutorialSystem : public engine::Object {
 public:
  TutorialSystem();
  ~TutorialSystem() override;

  // One runs or is about to. Whatever else comes by itself waits so long, but not while it only points to
  // something.
  static bool IsBusy();
  bool IsTutorialRunning() const { return !_running.empty(); }
  Tutor& Stage() const;  // of the one that runs

  bool IsCompleted(std::string_view name) const;  // an error when there is no such tutorial
  void MarkTutorialAsCompleted(const std::string& name);
  void MarkAllAsCompleted();  // also those that come again and again
  bool HasPlayed(std::string_view name) const { return _visit.played.contains(name); }
  double IdleTime() const;

  void DumpCurrentState();  // tells the log why each tutorial isn't played

 private:
  using Names = std::set<std::string, std::less<>>;

  engine::Task<> Follow();
  engine::Task<> Play(Tutorial tutorial);
  const Tutorial* FindNext();
  bool CanStart(const Tutorial& tutorial);
  bool IsOver(const Tutorial& tutorial) const;

  // What is known of a scene until another one comes.
  struct Visit {
    double lastTap = 0;  // or when the scene began
    Names played{};      // to their ends
    Names begun{};       // and since then their conditions have held
    Names failed{};      // at the question whether they can start
  };
  Visit _visit;
  std::string _running;
  engine::Ref<Tutor> _stage;
  engine::Connections _connections;
  engine::Tasks _tasks;
};

}  // namespace lobby

namespace app::ServiceProvider {
inline constexpr Service<lobby::TutorialSystem> tutorialSystem{"tutorialSystem"};
}
