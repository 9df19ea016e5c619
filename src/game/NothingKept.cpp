#include "engine/Component.h"
#include "engine/World.h"
#include "framework/texts/LocaleProviderResource.h"

namespace game {

// The scene of that name stands alone: no service reads the texts for it.
class NothingKept : public engine::Component {
 public:
  void OnCreate() override {
    GetWorld().assets.Find<framework::LocaleProviderResource>("Texts")->Initialize();
  }
  DESCRIBE(NothingKept, (Component))
};
REGISTER(NothingKept)

}  // namespace game
