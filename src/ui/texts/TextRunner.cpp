/*
 * Writes the texts of a generator to a label while a tween runs, then writes the last one and
 * calls back. Animate stores generator and callback; the tween's end or the disabling of the
 * component leads to End, which takes both out again.
 */
#include "TextRunner.h"

#include "engine/World.h"
#include "framework/values/Errors.h"

namespace ui {

using engine::ITextView;

REGISTER(TextRunner)

TextRunner& TextRunner::AttachTo(const Component& component, engine::Ref<ITextView> label) {
  const auto known = component.Owner().Get<TextRunner>();
  TextRunner& runner = known ? *known : component.Owner().Add<TextRunner>();
  runner.label = std::move(label);
  return runner;
}

ITextView& TextRunner::Label() const {
  if (label) return *label;
  if (const auto own = ITextView::On(Owner())) return *own;
  throw framework::InvalidOperationError("Text mesh not set in:" + Owner().name);
}

void TextRunner::Animate(Generator generator, std::function<void()> callback, float seconds) {
  if (!generator) throw framework::ArgumentNullError("generator");
  // A tween left running would call End later and finish the new count early.
  _counting.Kill();
  _generator = std::move(generator);
  _callback = std::move(callback);
  if (!IsActiveAndEnabled()) return End();
  const auto show = [this](float progress) { SetValue(_generator(progress)); };
  show(interpolation.Evaluate(0));
  _counting = engine::Tween::Run(*this, seconds, show).SetEase(interpolation).OnEnd([this] { End(); });
}

// Both fields are emptied before their contents are called, so a second call returns at once and
// the callback may start a new count.
void TextRunner::End() {
  const Generator generator = std::exchange(_generator, nullptr);
  if (!generator) return;
  SetValue(generator(1));
  engine::Fire(std::exchange(_callback, nullptr));
}

void TextRunner::OnDisable() {
  _counting.Kill();
  End();
}

}  // namespace ui
