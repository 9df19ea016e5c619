/*
 * Measures the allocations of a pool already in use, the writing of a growing number and the
 * filling in of a template. Each measurement makes its own World first.
 */
#include "LocaleExtension.h"
#include "engine/Bench.h"
#include "engine/World.h"
#include "framework/scene/Pool.h"

namespace framework {
namespace {

MEASURE(PooledObjectsAllocations, 0) {
  engine::World world;
  engine::SceneObject& model = world.Templates().AddChild("Icon");
  for (int i = 0; i < 5; ++i) model.AddChild("Part");
  Pool pool(&model);
  std::vector<engine::SceneObject*> icons(15);
  const auto spin = [&] {
    for (auto*& icon : icons) icon = &pool.Allocate();
    for (auto* icon : icons) pool.Free(icon);
  };
  // This round stays outside the measurement, so what the pool creates on first use isn't counted.
  spin();
  return engine::Allocations(spin);
}

// A balance that counts up is written in each frame.
MEASURE(NumberToText, 1) {
  engine::World world;
  const ILocale locale;
  int64_t balance = 1'234'567'890;
  // The number differs in each call, so a text kept from the last call can't serve again.
  return engine::Limit([&] { engine::Use(LocaleExtension::GetNumberToText(locale, ++balance)); }, 1e-6);
}

MEASURE(TemplateToText, 1) {
  engine::World world;
  const Culture& culture = Culture::Named("ru");
  return engine::Limit(
      [&] {
        // Built inside the measured call, so reading the template counts as well as filling it in.
        const StringTemplate text("{name} выиграл {coins:N0} {@coins:монету,монеты,монет}");
        engine::Use(text.ToString({{"name", "Ann"}, {"coins", 1234}}, culture));
      },
      5e-6);
}

}  // namespace
}  // namespace framework
