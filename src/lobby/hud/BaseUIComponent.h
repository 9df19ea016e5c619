#pragma once

#include "app/slot/IMainUIPresenter.h"
#include "engine/Component.h"
#include "engine/SceneObject.h"

namespace lobby {

// One thing on the display: a number, a button. It shows what the presenter knows and hears of its changes.
class BaseUIComponent : public engine::Component {
 public:
  using Presenter = engine::Ref<app::IMainUIPresenter>;

  // Once. In the lobby there is no machine, and the player may be known only later.
  virtual void Init(Presenter presenter) { _presenter = std::move(presenter); }
  DESCRIBE(BaseUIComponent, (Component))

 protected:
  Presenter _presenter;
  engine::Connections _connections;
};

}  // namespace lobby
