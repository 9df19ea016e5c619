#pragma once

#include "PigBonusPresenter.h"
#include "engine/SceneObject.h"

namespace commerce {

// A piece of the piggy bank that comes from a bundle: it has a look for usual times and one for each sale.
class PigBonusLook {
 public:
  enum class Piece { Button, WindowContent };
  using OnShown = std::function<void(engine::SceneObject& view)>;

  // Shows the look that fits now, below the owner of the task that waits for it; tells each time when it is
  // there. Without its bundle nothing is shown.
  PigBonusLook(engine::SceneObject& place, Piece piece) : _place(&place), _piece(piece) {}
  void Show(const IPigBonusConfigResult& config, OnShown onShown, std::function<void()> onError = nullptr);
  const engine::Ref<engine::SceneObject>& View() const { return _view; }  // none while it loads

 private:
  engine::Ref<engine::SceneObject> _place;
  Piece _piece;
  std::string _name;                         // of the look that is shown or on its way
  engine::Ref<engine::SceneObject> _holder;  // keeps the bundle loaded
  engine::Ref<engine::SceneObject> _view;
};

}  // namespace commerce
