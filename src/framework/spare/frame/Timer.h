#pragma once

#include <memory>
#include <vector>

#include "Singleton.h"
#include "engine/Event.h"
#include "framework/values/Callback.h"

namespace framework {

// Calls back after a time, once or again and again, by the game's clock. Adding a callback twice is an error;
// a callback that fails is dropped.
//
//   Timer::Instance().AddDelayCall({this, &Lobby::ShowHint}, 5);
class Timer : public Singleton<Timer> {
 public:
  // The first call comes after one period. Fewer than 0 calls mean for ever.
  void Add(Callback<> callback, double period, int callsCount = -1);
  void AddDelayCall(Callback<> callback, double delay) { Add(std::move(callback), delay, 1); }
  void AddTickTimer(Callback<> callback, double period) { Add(std::move(callback), period, -1); }
  bool Remove(const Callback<>& callback);
  bool HasCallback(const Callback<>& callback) const;

 private:
  struct WaitObject {
    Callback<> callback;
    double nextCallTime;
    double period;
    int callsCount;

    bool Call();  // true when it was the last one
  };
  using WaitObjects = std::vector<std::shared_ptr<WaitObject>>;

  void Update();
  WaitObjects::const_iterator Find(const Callback<>& callback) const;
  bool Remove(WaitObjects::const_iterator object);
  void Sort();

  WaitObjects _objects;        // sorted by time: the next call comes first
  engine::Connection _update;  // only while there are any
};

}  // namespace framework
