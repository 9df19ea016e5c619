/*
 * Turns two numbers and a way to write them into a generator from progress to text, which
 * TextRunner::Animate then plays. The whole-number variants all go through the first Animate and
 * differ in the writer they hand it; the one for fractions interpolates by itself. Where the
 * runner is null, the callback isn't called either.
 */
#include "TextRunnerExtension.h"

#include <cmath>

#include "Number.h"
#include "framework/texts/LocaleExtension.h"
#include "framework/texts/StringUtils.h"

namespace ui {

using namespace framework;

// From 0 to 7 at 0.5 gives 3.5 and so 4, in the default rounding mode. The distance passes through
// a double, which holds whole numbers exactly up to 2^53.
int64_t TextRunnerExtension::Lerp(int64_t from, int64_t to, double value) {
  return from + std::llrint(double(to - from) * value);
}

void TextRunnerExtension::Animate(Label text, int64_t from, int64_t to,
                                  std::function<std::string(int64_t)> getNumberToText, Callback callback,
                                  float seconds) {
  // The lambda copies what it needs, for the tween calls it in later frames, when these parameters
  // are gone.
  if (text)
    text->Animate([=](float progress) { return getNumberToText(Lerp(from, to, progress)); },
                  std::move(callback), seconds);
}

void TextRunnerExtension::Animate(Label text, float from, float to,
                                  std::function<std::string(float)> getNumberToText, Callback callback,
                                  float seconds) {
  if (text)
    text->Animate([=](float progress) { return getNumberToText(std::lerp(from, to, progress)); },
                  std::move(callback), seconds);
}

void TextRunnerExtension::Animate(Label text, int64_t from, int64_t to, Callback callback, float seconds) {
  Animate(text, from, to, Number, std::move(callback), seconds);
}

void TextRunnerExtension::AnimateWithLetters(Label text, int64_t from, int64_t to, Callback callback,
                                             float seconds) {
  const auto write = [](int64_t value) {
    return LocaleExtension::GetNumberToTextWithLetters(Locale::CurrentLocale(), value);
  };
  Animate(text, from, to, write, std::move(callback), seconds);
}

void TextRunnerExtension::AnimateTime(Label text, int64_t from, int64_t to, Callback callback,
                                      float seconds) {
  const auto write = [](int64_t value) { return StringUtils::TimeToString(value); };
  Animate(text, from, to, write, std::move(callback), seconds);
}

}  // namespace ui
