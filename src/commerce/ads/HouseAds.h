#pragma once

#include <memory>
#include <string>
#include <vector>

#include "BkAdProvider.h"

namespace commerce {

// Our own videos for this player. One of them, drawn by lot, is played in the run.
class HouseAds {
 public:
  // The first list counts for the whole run.
  void Use(const std::vector<std::string>& entries);
  bool IsReady() const { return _chosen && _chosen->IsAdAvailable(); }
  // None when it isn't there yet: another one is fetched then.
  std::shared_ptr<BkAdProvider> Take();

 private:
  void Choose();
  static engine::Task<> Fetch(std::shared_ptr<BkAdProvider> video);

  bool _isFilled = false;
  std::vector<std::shared_ptr<BkAdProvider>> _videos;
  std::shared_ptr<BkAdProvider> _chosen;
  engine::Tasks _tasks;
};

}  // namespace commerce
