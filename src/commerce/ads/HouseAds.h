#pragma once

#include <memory>
#include <string>
#include <vector>

#include "BkAdProvider.h"
#include "engine/Event.h"

namespace commerce {

// Our own videos for this player. One of them, drawn by lot, is played in the run.
class HouseAds {
 public:
  // It lies in this file until it has been seen, or another one takes its place.
  explicit HouseAds(std::string file) : _file(std::move(file)) {}

  // The first list counts for the whole run.
  void Use(const std::vector<std::string>& entries);
  engine::Event<> Ready;
  bool IsReady() const { return _chosen && _chosen->IsAdAvailable(); }
  // None when it isn't there yet: another one is fetched then.
  std::shared_ptr<BkAdProvider> Take();

 private:
  void Choose();
  engine::Task<> Fetch();

  const std::string _file;
  bool _isFilled = false;
  std::vector<std::shared_ptr<BkAdProvider>> _videos;
  std::shared_ptr<BkAdProvider> _chosen;
  engine::TaskHandle _fetching;
  engine::Tasks _tasks;
};

}  // namespace commerce
