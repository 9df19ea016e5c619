#pragma once

#include <string>
#include <vector>

#include "engine/Event.h"
#include "engine/picture/Camera.h"

namespace ui {

// Shows windows, and nobody else does. They are as large as the screen allows, whatever the game behind them
// needs: there is always room for one of 16 by 9.4, or 9.4 by 16 where the screen is higher than wide.
class WindowCamera : public engine::Component {
 public:
  float longSide = 16.4f, shortSide = 10;
  std::vector<std::string> layers{"Windows"};

  void OnCreate() override;
  void OnUpdate() override;
  DESCRIBE(WindowCamera, (Component), longSide, shortSide, layers)

 private:
  void ClaimLayers();

  engine::Connection _newScenes;  // whose cameras would show windows, too
};

}  // namespace ui
