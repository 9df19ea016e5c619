#pragma once

#include "app/features/NewsItem.h"
#include "engine/Component.h"

namespace lobby {

// Tells players at the start of a newer version of the game. Some versions they have to get before they can
// play.
class UpdateGameCheck : public engine::Component {
 public:
  bool InProgress() const { return _inProgress; }

  // The window with the news. Without one, players go on as they are.
  using Show =
      std::function<void(app::NewsItem::Link news, bool closingProhibited, std::function<void()> cancel)>;
  static Show& NewsWindow();

  void OnStart() override { Run(Check()); }
  DESCRIBE(UpdateGameCheck, (Component))

 private:
  engine::Task<> Check();
  void OnUpdateCancel();

  bool _inProgress = true;
};

}  // namespace lobby
