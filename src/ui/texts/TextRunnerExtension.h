#pragma once

#include <cstdint>

#include "TextRunner.h"

// The usual ways to count, in the player's language. Without a label nothing happens.
namespace ui::TextRunnerExtension {

using Callback = std::function<void()>;
using Label = const engine::Ref<TextRunner>&;

void Animate(Label text, int64_t from, int64_t to, Callback callback = nullptr,
             float seconds = 1);  // 1,234,567
void Animate(Label text, int64_t from, int64_t to, std::function<std::string(int64_t)> getNumberToText,
             Callback callback = nullptr, float seconds = 1);
void Animate(Label text, float from, float to, std::function<std::string(float)> getNumberToText,
             Callback callback = nullptr, float seconds = 1);
void AnimateWithLetters(Label text, int64_t from, int64_t to, Callback callback = nullptr,
                        float seconds = 1);  // 1.23M
void AnimateTime(Label text, int64_t from, int64_t to, Callback callback = nullptr,
                 float seconds = 1);  // 01:02:03

int64_t Lerp(int64_t from, int64_t to, double value);  // a half goes to the even neighbour

}  // namespace ui::TextRunnerExtension
